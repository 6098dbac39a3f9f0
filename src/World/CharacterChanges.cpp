/*
 * Applies the server's changes to characters who are already in the table. Each handler looks its
 * character up by number and does nothing if it isn't there. Changes of form and class rebuild the
 * look in the same way: LookOf takes the present look, some of its values are replaced,
 * AppearanceOf turns it into pictures and Wear puts them on. MaskInBattle and ChangeCharClass are
 * free functions, so that other code can use them too.
 */
#include "World/CharacterChanges.h"

#include "World/Appearance.h"
#include "World/Effects/EffectNumbers.h"

CharacterChanges::CharacterChanges(World& world, CFenNetMngr& net)
    : m_world{world}, m_packets{net.game(), *this} {
    // The first number of a row is the packet's main command, the second tells apart packets that
    // share it, as with 212.
    m_packets.Attach({
        {85, 121, &CharacterChanges::RecvCharQuestNpcAlterAtt},
        {203, 0, &CharacterChanges::RecvCharChangeClassOther},
        {207, 0, &CharacterChanges::RecvCharGuildSerial},
        {212, 5, &CharacterChanges::RecvCharInfoExtCnameChange},
        {212, 7, &CharacterChanges::RecvCharInfoExtAttackMode},
        {212, 15, &CharacterChanges::RecvCharInfoSetForm},
        {212, 22, &CharacterChanges::RecvCharInfoGoodstate},
        {212, 25, &CharacterChanges::RecvCharInfoCollectionstate},
    });
}

// A peaceful character can now be attacked, or the other way round.
void CharacterChanges::RecvCharQuestNpcAlterAtt(PacketReader in) {
    // The packet gives the number without its kind, so both kinds are tried. Since the kind is
    // part of the number, a change of attitude is a change of number: a hostile 0x40000007 becomes
    // 0x80000007.
    const std::uint32_t number = in.u16();
    const bool hostile = in.u8() != 0;
    auto& characters = m_world.characters;
    char_type* npc = characters.find_char_index(number | NpcBit);
    if (!npc) npc = characters.find_char_index(number | MonsterBit);
    if (npc) characters.Renumber(*npc, number | (hostile ? MonsterBit : NpcBit));
}

void CharacterChanges::RecvCharInfoExtCnameChange(PacketReader in) {
    char_type* character = Find(in.u32());
    const int colours = in.u8();
    const auto name = in.name(), guild = in.name();
    if (!character) return;
    character->identity.plain_name = name;
    character->identity.label = ShownName(name, guild, colours);
}

void CharacterChanges::RecvCharInfoExtAttackMode(PacketReader in) {
    // The mode sits in the upper two bits, and the lower 30 are kept when it changes: 0x80000005
    // with mode 2 becomes 0x40000005. Mode 0 clears the lower bits as well, and modes from 3 on
    // are ignored.
    constexpr std::uint32_t modes[] = {0, 0x80000000, 0x40000000}, kept = 0x3FFFFFFF;
    char_type* character = Find(in.u32());
    const std::size_t mode = in.u8();
    if (!character || mode >= std::size(modes)) return;
    auto& mark = character->identity.attack_mode;
    mark = mode == 0 ? 0 : (mark & kept) | modes[mode];
}

void CharacterChanges::RecvCharInfoSetForm(PacketReader in) {
    const auto id = in.u32();
    const auto code = in.u16();
    // One byte between the figure and the costume is passed over.
    const int rank = in.u8(), figure = in.u8(), costume = in.skip(1).u8();
    // The log shows just the lower 12 bits of a code, so 0x801A appears as 26; 0 and 0xFFFF are
    // printed whole. The look gets the full code in either case.
    const bool plain = code == 0 || code == 0xFFFF;
    m_world.log.Print("RECV::P_CHAR_INFO_SET_FORM  ID : %d, ImageID : %d, pData->avatar_img : %d", id,
                      plain ? code : code & 0xFFF, figure);
    char_type* character = Find(id);
    if (!character) return;
    PlayerLook look = LookOf(*character);
    if (look.rank == 0) look.rank = rank; // the grade alone doesn't tell the rank
    look.code = code;
    look.figure = figure == 1;
    Wear(*character, AppearanceOf(look, m_world.sprites, m_world.data.npcs));
    WearCostume(*character, costume, m_world.sprites);
    // Comes last, because the Wear and WearCostume above would otherwise undo the mask.
    MaskInBattle(m_world, *character);
    if (m_world.characters.IsHero(*character)) character->trail.reset();
}

void CharacterChanges::RecvCharInfoGoodstate(PacketReader in) {
    char_type* character = Find(in.u32());
    if (character && in.u32() != 0)
        m_world.effects.spawn_effect({.effect = EffectNumber::Blessing, .on = *character});
}

// The character repeats the action until the server ends it, for example when gathering.
void CharacterChanges::RecvCharInfoCollectionstate(PacketReader in) {
    const auto id = in.u32();
    const int state = in.u8();
    m_world.log.Print("RECV::P_CHAR_INFO_COLLECTIONSTATE ID %d flag %d", id, state);
    char_type* character = Find(id);
    if (!character) return;
    auto& look = character->animation;
    const bool hurt = look.action == Action::Flinching && look.phase == Phase::Hurt;
    // Starts the action only on the change from 0 to 1, so a repeated 1 doesn't restart it. The
    // old state has to be compared before the line below overwrites it. A character who is being
    // hurt isn't interrupted, but the state is stored all the same.
    if (look.attack_kind == 0 && state == 1 && !hurt) m_world.animator.begin_char_attack(*character, true);
    look.attack_kind = state;
}

void CharacterChanges::RecvCharGuildSerial(PacketReader in) {
    char_type* character = Find(in.u32());
    const auto guild = in.u16();
    if (character) character->identity.guild = guild;
}

void CharacterChanges::RecvCharChangeClassOther(PacketReader in) {
    const int cls = in.u8(), grade = in.u8();
    // The id follows the class and grade in this packet, so it must be read after them.
    if (char_type* character = Find(in.u32())) ChangeCharClass(m_world, *character, cls, grade);
}

// Replaces the code and figure of the present look, takes off the costume and empties the label.
// The plain_name is kept.
void MaskInBattle(World& world, char_type& character) {
    constexpr std::uint16_t fighter = 0x801A;
    if (world.characters.IsHero(character) || world.ask.contest() != Contest::BattleOfTheWarrior) return;
    PlayerLook look = LookOf(character);
    look.code = fighter;
    look.figure = true;
    Wear(character, AppearanceOf(look, world.sprites, world.data.npcs));
    WearCostume(character, 0, world.sprites);
    character.identity.label.clear();
}

void ChangeCharClass(World& world, char_type& character, int cls, int grade) {
    constexpr int classes = 4, lastPlain = 6;
    if (cls >= classes) return;
    auto& who = character.identity;
    who.cls = cls;
    // Class and step must be stored before LookOf, which is given nothing but the character to
    // build the look from.
    who.step = Grade(grade);
    const bool changes = who.step <= lastPlain;
    if (changes) Wear(character, AppearanceOf(LookOf(character), world.sprites, world.data.npcs));
    // A pos of 0 in the log means that the look was left alone, as the step is above 6.
    world.log.Print("RECV:P_CHAR_CHANGE_CLASS class %d pos %d grade %d", cls, changes ? who.pos : 0, grade);
}
