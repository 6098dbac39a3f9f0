/*
 * Takes in the server's packets about the hero and about characters that appear around him.
 * RecvCharInfo must come first, because it stores the id by which RecvCharData tells the hero from
 * others. Both kinds of character go through Fill, which sets position, pictures and identity; the
 * hero also moves the camera, while others may fade in and show a running skill.
 */
#include "World/Arrivals.h"

#include "Support/GameText.h"
#include "World/Appearance.h"
#include "World/CharacterChanges.h"
#include "World/Effects/Blows.h"
#include "World/Movement.h"

Arrivals::Arrivals(World& world, CFenNetMngr& net, const ClientState& state)
    : m_world{world}, m_state{state}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {4, 0, &Arrivals::RecvCharData},
        {5, 0, &Arrivals::RecvNpcInfo},
        {210, 0, &Arrivals::RecvCharInfo},
    });
}

// This comes before the hero's own P_CHAR_DATA, and tells the id by which that one is recognised.
void Arrivals::RecvCharInfo(PacketReader in) {
    m_world.items.Clear(); // the items follow in the next packets
    m_world.OnIntroduced();
    auto& own = m_world.own;
    own.user_id = in.u32();
    // The length of each array decides how many bytes are read, so changing one shifts all the
    // fields after it.
    for (auto& value : own.stats) value = in.u16();
    own.level = in.u16();
    own.hit = in.u32();
    own.max_hit = in.u32();
    own.mana = in.u32();
    own.max_mana = in.u32();
    own.gold = in.u64();
    for (auto& value : own.stats2) value = in.u16();
    own.points = in.skip(1).u64();
    own.own_weight = in.u32();
    own.own_max_weight = in.u32();
    for (auto& value : own.attribute_values) value = in.u8();
    own.info_byte = in.u8();
    m_world.log.Print("RECV::P_CHAR_INFO User ID %d", own.user_id);
}

// Holds a whole packet, so that reading and checking are done before anything in the world
// changes. The first four members are initialised in the order of their declaration, which has to
// match the order in the packet.
struct Arrivals::CharData {
    Cell at;
    std::uint32_t id;
    int colours;
    std::string name;
    PlayerLook look;
    int pkLevel, direction, skill;
    std::uint16_t guild;
    std::string guildName;
    std::uint32_t serial;
    std::optional<int> rank;
    bool party, special;
    int costume, last;

    explicit CharData(PacketReader in)
        : at{in.u16(), in.u16()}, id{in.u32()}, colours{in.skip(1).u8()}, name{in.name()} {
        // Each byte holds two values. A form of 0x13 means class 3 and look 1; a body of 0x21
        // means sex 1 and level 2.
        const int form = in.u8(), body = in.u8();
        look.cls = form & 15;
        look.form = form >> 4 & 1;
        look.sex = body & 15;
        pkLevel = body >> 4;
        look.grade = Grade(in.u16());
        // The mask keeps the direction within 0 to 7.
        direction = in.u8() & 7;
        skill = in.u16();
        guild = in.u16();
        guildName = in.name();
        serial = in.u32();
        look.code = in.u16();
        const int step = in.u8();
        rank = GetRankStepLevel(look.grade, step);
        // Below grade 8 there is no counted rank, and the step itself chooses the pictures.
        look.rank = rank.value_or(step);
        party = in.u8();
        look.figure = in.skip(1).u8() == 1;
        look.special = in.u8();
        costume = in.u8();
        last = in.u8();
    }
};

void Arrivals::RecvCharData(PacketReader in) {
    const bool choosing =
        m_state.ScreenState == Screen::EnteringWorld || m_state.ScreenState == Screen::SecondPassword;
    // In the front end this packet is accepted only on the two screens that lead into the world.
    if (m_state.app == AppState::Loading || (m_state.app == AppState::FrontEnd && !choosing))
        throw KtMsgDispatch::E_Error::WrongState;

    const CharData data{in};
    m_world.log.Print("RECV::P_CHAR_DATA ID = %d, name = %s, x = %d, y = %d", data.id, GameText{data.name},
                      data.at.x, data.at.y);
    // Id 0 is logged and dropped without an error, before the checks that throw.
    if (data.id == 0) {
        m_world.log.Print("CharData>> [Zero ID] name = %s, party_flag = %d", GameText{data.name}, data.party);
        return;
    }
    if (IsLocalObject(data.id))
        throw KtMsgDispatch::E_Error::BadField; // the client gives such numbers itself
    if (data.last > 1) throw KtMsgDispatch::E_Error::BadField;

    if (data.id == m_world.own.user_id) {
        // This is read before the hero is entered and filled anew, because it asks about the
        // action he had until now.
        const bool rises = m_world.hero().animation.action == Action::Dying;
        // The server may give the hero the number of somebody who has left unnoticed.
        if (char_type* old = m_world.characters.find_char_index(data.id)) m_world.characters.reset_char(*old);
        Fill(m_world.characters.Enter(m_world.hero(), data.id), data);
        if (rises) m_world.hero().fade.In();
        m_world.own.guild_name = data.guildName;
        m_world.view.camera = CellOrigin(data.at) - HeroOnScreen;
        // Listeners are told last, when the hero, the guild's name and the camera are all in
        // place.
        m_world.OnHero();
    } else if (char_type* character = m_world.characters.Enter(data.id)) {
        // If Enter returns null there is nobody to fill, and the packet changes nothing more here.
        Fill(*character, data);
        MaskInBattle(m_world, *character);
        if (m_world.view.get_disappear_fade(data.at, m_world.now())) character->fade.In();
        ShowRunningSkill(*character, data.skill);
    }
}

// The hero sees others' running skill only after having learned it.
void Arrivals::ShowRunningSkill(char_type& character, int skill) {
    constexpr int shown[] = {108, 119, 138, 210};
    if (std::ranges::find(shown, skill) == std::end(shown)) return;
    // The level is the hero's own in that skill, not the other character's; at 0 nothing is shown.
    if (const int level = m_world.ask.skillLevel(ShownAs(skill)))
        start_char_effect(m_world, skill, level, character);
}

// The order matters at one point: WearCostume reads the sex from the identity, so it follows that
// assignment. The identity keeps the player's real sex, class and grade even when a disguise
// supplies the pictures, which lets LookOf describe the undisguised player later.
void Arrivals::Fill(char_type& character, const CharData& data) {
    character.motion.StandOn(data.at);
    character.animation.dir = data.direction;
    Wear(character, AppearanceOf(data.look, m_world.sprites, m_world.data.npcs));
    auto& who = character.identity;
    who.plain_name = data.name;
    who.label = ShownName(data.name, data.guildName, data.colours);
    who.sex = data.look.sex;
    who.agi = data.look.form;
    who.cls = data.look.cls;
    who.step = data.look.grade;
    who.rank = data.rank.value_or(0);
    who.pk_level = data.pkLevel;
    who.guild = data.guild;
    who.serial = data.serial;
    who.party = data.party;
    who.bSpecialChar = data.look.special;
    WearCostume(character, data.costume, m_world.sprites);
    // A skill without a speed of its own leaves both speeds as they were.
    if (auto speed = SpeedOfSkill(data.skill)) character.motion.speed = character.motion.base_speed = *speed;
}
