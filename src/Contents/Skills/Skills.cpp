/*
 * Keeps the hero's skill book in step with the server and offers it to the windows and the main
 * bar. Laying a skill in a slot or taking it out only sends a request; m_book changes when the
 * matching answer arrives. m_listed is derived from the learned skills and rebuilt by ListAnew
 * whenever skills come or go. When the server sends its list again, RecvSkillListClear empties the
 * book's list, RecvSkillList fills it one skill per packet, and TidySets cleans the sets once the
 * packets have stopped coming.
 */
#include "Skills/Skills.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "Skills/SkillInfoInterface.h"
#include "Skills/SkillRegistration.h"
#include "World/HeroGrowth.h"

namespace {

constexpr TextId CantBeForgotten{571, 10};

constexpr int Mastered = 259, Laid = 286; // sounds

// Subtypes of packet 71 that SendSlot sends. The answer to each has the next number: 36, 38, 101
// and 103 in the table of handlers.
enum PlaceRequest { LayInSet = 35, TakeFromSet = 37, LayInPair = 100, TakeFromPair = 102 };

} // namespace

Skills::Skills(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {71, 11, &Skills::RecvSkillLearn},
        {71, {12, 14}, &Skills::RecvSkillOfOther},
        {71, 13, &Skills::RecvSkillLevelup},
        {71, 21, &Skills::RecvSkillList},
        {71, 22, &Skills::RecvSkillListClear},
        {71, 34, &Skills::RecvSkillAppointDel},
        {71, 36, &Skills::RecvSkillSlotInsertAck},
        {71, 38, &Skills::RecvSkillSlotDeleteAck},
        {71, 55, &Skills::RecvSkillDelAsk},
        {71, 101, &Skills::RecvSkillCombSetAck},
        {71, 103, &Skills::RecvSkillCombDelAck},
        {71, {105, 106, 107}, [](Skills&) {}}, // results for a pair, which need no reaction
    });
    m_places.Attach({
        {KeyPlace::SkillSets, &Skills::OnKey},
        {ResetPlace::SkillSets, &Skills::ForgetAll},
        {MovePlace::HeroDone, &Skills::TidySets},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        m_world.ask.skillLevel.Add([this](int skill) {
            // Levels are stored from 0, so one is added here: a skill stored with level 0 is
            // reported as 1, and 0 means that the hero has not learned it.
            const auto* learned = m_book.Find(skill);
            return learned ? learned->level + 1 : 0;
        }),
        m_world.OnIntroduced.Add([this] { RecvSkillListClear(); }),
        m_world.OnArrived.Add([this] { ObeyZone(); }),
        windows.Provide<SkillRegistration>(*this),
        windows.Provide<SkillInfoInterface>(*this),
        windows.AddRows(WindowId::WellPaper, "WellPaper", [this](Controls& bar) { AddToMainBar(bar); })};
}

// Unlike RecvSkillListClear, this empties the sets too. m_relisted is reset with them, so that no
// cleanup from an earlier list is still due.
void Skills::ForgetAll() {
    m_book = {};
    m_relisted.reset();
    m_use.SwitchAllOff();
    ListAnew();
}

// The server lists all skills again, also in the middle of a fight. What the hero is using goes on meanwhile.
void Skills::RecvSkillListClear() {
    // The sets are left as they are, because the hero may be using a skill from them.
    // RecvSkillList confirms or corrects each place later, and TidySets removes what never came
    // back.
    m_book.learned.clear();
    m_book.pairs = {};
    m_relisted = m_world.now();
    ListAnew();
}

// Skills that the new list no longer has leave their places.
void Skills::TidySets() {
    // Until five seconds have passed without a new skill, one that is missing from the book may
    // simply not have arrived yet. If the last packet came at 20000, the sets are tidied at 25000
    // at the earliest.
    constexpr Milliseconds pause = 5000;
    if (!m_relisted || m_world.now() < *m_relisted + pause) return;
    // Without this the cleanup would run again at each later call.
    m_relisted.reset();
    for (auto& places : m_book.sets)
        std::ranges::replace_if(
            places, [this](int skill) { return !m_book.Find(skill); }, 0);
    // The choice is asked of m_use separately, since it may still name a skill that has just left
    // the sets.
    for (const SkillClass of : SkillClasses)
        if (const int skill = m_use.chosen(of); skill != 0 && !m_book.Find(skill)) m_use.Lose(skill);
}

// Follows the order of the game's links, not the order of learning. Call it after each change to
// the learned skills, because SkillAt finds a listed skill by its position here. Deleted skills
// are left out, and a skill with several links is listed once.
void Skills::ListAnew() {
    m_listed.clear();
    for (const auto& link : m_world.data.skills.links) {
        const int skill = static_cast<int>(link.skill);
        if (m_book.Find(skill) && !m_world.data.skillData.IsSkillDeleted(link.skill) &&
            std::ranges::count(m_listed, skill) == 0)
            m_listed.push_back(skill);
    }
}

std::string Skills::TextOf(int skill) const {
    const auto* info = m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill));
    return info ? info->text : std::string{};
}

// There are two pictures for each skill, in the order of the game's list: normal and ready.
ImgRecord Skills::IconOf(int skill, bool ready) const {
    const auto& links = m_world.data.skills.links;
    const auto link = std::ranges::find(links, static_cast<std::uint32_t>(skill), &SkillProfile::Link::skill);
    // An empty place holds 0, which gets an empty picture, as does a skill without a link.
    if (skill == 0 || link == links.end()) return {};
    // The link at index 7 has picture 14 for normal and 15 for ready.
    return m_game.ui.Picture({"btn_game_ex4", 0, 2 * static_cast<int>(link - links.begin()) + ready});
}

// Builds the three places, one for each skill class, with the place number cast to the class. The
// pictures and texts are given as functions that read the book and the gauges when called, so
// later changes need no rebuilding of the bar.
void Skills::AddToMainBar(Controls& bar) {
    constexpr Point places{677, 69}, step{40, 0};
    constexpr Size placeSize{28, 28};
    const auto of = [](int place) { return static_cast<SkillClass>(place); };
    const auto icon = [this, of](bool ready) {
        return [this, of, ready](int place) { return IconOf(m_book.current()[of(place)], ready); };
    };
    const auto gauge = [this, of](int place) -> const ChargeGauge& { return m_use.gauge(of(place)); };
    const RowOptions three{.count = 3, .step = step};
    // The three copies share count and step with the plain row, so everything drawn for one place
    // lines up. The ready picture rises over the normal one with the charge, and the frame appears
    // when the gauge is full.
    auto charging = three, full = three, number = three;
    charging.alpha = [gauge](int place) { return gauge(place).alpha(); };
    charging.risen = [gauge](int place) { return gauge(place).shown(); };
    full.when = [gauge](int place) { return gauge(place).isFull(); };
    // Both ends are left out, so an empty and a full gauge show no number. In between the fraction
    // is cut off: 0.456 is written as 45.
    number.when = [gauge](int place) { return gauge(place).shown() > 0 && gauge(place).shown() < 1; };
    bar.Pictures({{icon(false), places, three},
                  {icon(true), places, charging},
                  {ChosenFrame, places - Point{2, 2}, full}});
    bar.Texts({{[gauge](int place) { return std::to_string(static_cast<int>(100 * gauge(place).shown())); },
                places + Point{14, 9}, Align::Centre, "$P$9", number}});
    for (const SkillClass each : SkillClasses) {
        const int place = static_cast<int>(each);
        // Three pictures belong to each button: 12 to 14 for place 0, 15 to 17 for place 1, 18 to
        // 20 for place 2. The fourth look uses the first picture again.
        const int look = 12 + 3 * place;
        bar.Buttons({{"MainF" + std::to_string(2 + place),
                      Point{683, 101} + Point{step.x * place, 0},
                      {"btn_game", 0, {look, look + 1, look + 2, look}},
                      [this, each] { m_use.Toggle(each); },
                      {.enabled = [this, each] { return !m_use.IsLocked(each); },
                       .checked = [this, each] { return m_use.IsOn(each); }}}});
        // Skills can be dropped here.
        const auto hole = bar.AddButton("Place" + std::to_string(place), places + Point{step.x * place, 0},
                                        {.size = placeSize, .clickSound = -1});
        // Lay does not send the place number for a set, so it makes no difference over which of
        // the three places the skill is dropped.
        hole->onDrop = [this, place](const Carried& what) { Lay(what, InSet, place); };
    }
}

// Changes sets without telling the server. The book must name the new set before FollowSet is
// called.
void Skills::UseSet(int set) {
    if (set == m_book.set) return;
    m_book.set = set;
    m_use.FollowSet();
}

// Unlike UseSet, this informs the server, and does so even if the pair is already in use.
void Skills::UsePair(int pair) {
    m_book.pair = pair;
    m_game.net.game().Send(PacketWriter{71, 104}.u8(CodeOfSet(pair)));
}

bool Skills::OnKey(const KeyEvent& key) {
    // Alt+1 gives 0 and so the first set. Keys before Digit1 give a negative number, and those
    // past the last set are too large; both are ignored.
    const int digit = static_cast<int>(key.key) - static_cast<int>(Key::Digit1);
    if (key.pressed && m_game.input.key_alt && digit >= 0 && digit < SkillBook::Sets) UseSet(digit);
    return false;
}

// Nothing is forgotten here. Yes sends the request, and the skill leaves the book in
// RecvSkillDelAsk. The answer function keeps the skill's number instead of the pointer, because
// the book may change while the box is open.
void Skills::AskToForget(int skill) {
    const auto* learned = m_book.Find(skill);
    if (!learned) return;
    m_game.ui.windows.ShowMessageBox(
        GameMessageBox::Confirm,
        {.lines = {learned->name, FromUtf8("要遗忘这门武功吗？")}, .yes = [this, skill] {
             m_world.log.WriteOnce(skill, "[::SEND::] [P_SKILL_COMMAND - P_SKILL_DEL_REQ] id %d", skill);
             m_game.net.game().Send(PacketWriter{71, 54}.u16(skill));
         }});
}

// A place past the end of the list gives 0, so a window may have more slots than there are skills.
// A place in the pairs must exist, since at() throws otherwise.
int Skills::SkillAt(Source source, int place) const {
    const auto at = static_cast<std::size_t>(place);
    if (source == InSet) return m_book.current()[static_cast<SkillClass>(place)];
    if (source == InPairs) return m_book.pairs.at(at);
    return at < m_listed.size() ? m_listed[at] : 0;
}

// The content is looked up on demand, so a row follows the book by itself. A place whose skill is
// not in the book looks empty, which also happens to set places while the server is listing anew.
// The source travels with a dragged skill and tells Lay where it came from.
SlotRow Skills::SlotsOf(Source source, const SkillSlots& slots) {
    return {.at = slots.at,
            .content = [this, source](int place) -> std::optional<SlotContent> {
                const int skill = SkillAt(source, place);
                const auto* learned = m_book.Find(skill);
                if (!learned) return {};
                return SlotContent{.id = skill, .icon = IconOf(skill), .name = learned->name};
            },
            .source = source,
            .onClick = slots.onClick,
            .onDrop = [this, source](const Carried& what, int to) { Lay(what, source, to); },
            .scroll = slots.scroll,
            .size = {28, 28},
            .options = slots.options};
}

void Skills::SendSlot(int request, int skill, int code) {
    m_game.net.game().Send(PacketWriter{71, request}.u16(skill).u8(code));
}

// In a set a skill always goes to the place of its class. Dropped on the list, it is removed.
void Skills::Lay(const Carried& what, Source to, int place) {
    const int skill = static_cast<int>(what.id);
    if (what.source < Listed || what.source > InPairs) return; // the player is dragging an item
    // No branch changes the book. Dragging within the set or within the list sends nothing. When a
    // skill is taken from a pair, the place is the one it was dragged from, what.index, because
    // the parameter place is where it was dropped.
    if (to == InPairs)
        SendSlot(LayInPair, skill, CodeOfPairPlace(place));
    else if (to == InSet && what.source != InSet)
        SendSlot(LayInSet, skill, CodeOfSet(m_book.set));
    else if (to == Listed && what.source == InSet)
        SendSlot(TakeFromSet, skill, CodeOfSet(m_book.set));
    else if (to == Listed && what.source == InPairs)
        SendSlot(TakeFromPair, skill, CodeOfPairPlace(what.index));
}

// In zones without running, running skills are removed from the sets.
void Skills::ObeyZone() {
    const int zone = m_world.zones.number();
    if (zone < 264 || zone > 266) return;
    // All sets are searched, not just the one in use, and each find sends its own request: skill
    // 110 in two sets means two packets. The places are emptied when the answers arrive.
    for (const int skill : {110, 141})
        for (int set = 0; set < SkillBook::Sets; ++set)
            if (At(m_book.sets, set)[SkillClass::Other] == skill)
                SendSlot(TakeFromSet, skill, CodeOfSet(set));
}

// Accepts null, so that RecvSkillOfOther can pass on the result of its search unchecked.
void Skills::Glow(char_type* character) {
    if (character) m_world.effects.AddCharEffect(*character, Gain::NewSkill);
}

// Only shows the event. The skill enters the book through RecvSkillList.
void Skills::RecvSkillLearn(PacketReader in) {
    Glow(&m_world.hero());
    add_notice_message(m_world, Gain::NewSkill, in.u16());
}

void Skills::RecvSkillOfOther(PacketReader in) {
    constexpr int levelup = 14;
    const auto id = in.u32();
    if (id == NoCharacter) return;
    Glow(m_world.characters.find_char_index(id));
    // Subtypes 12 and 14 share this handler, and only 14 has the sound.
    if (in.sub() == levelup) m_world.sound.PlaySound(Mastered);
}

void Skills::RecvSkillLevelup(PacketReader in) {
    const int skill = in.u16(), level = in.u8();
    Glow(&m_world.hero());
    add_notice_message(m_world, Gain::BetterSkill);
    // The highest stored level is 4, as in RecvSkillList. A skill that is not in the book is not
    // added, though the glow, notice and sound still come.
    if (const auto learned = m_book.learned.find(skill); learned != m_book.learned.end())
        learned->second.level = std::min(level, 4);
    m_world.sound.PlaySound(Mastered);
}

// Each packet describes one skill and replaces what the book knew about it. The reads follow the
// packet's layout, so their order and the skipped bytes must stay.
void Skills::RecvSkillList(PacketReader in) {
    constexpr int mostLevel = 5, mostGrade = 3;
    // Turns a number counted from 1 into one counted from 0. With most = 5, 1 becomes 0 and 5
    // becomes 4; values out of range, such as 0 or 9, also become 4.
    const auto step = [](int value, int most) { return (value < 1 || value > most ? most : value) - 1; };
    LearnedSkill learned;
    // Each skill of a new list puts off TidySets again. A skill that comes outside of a new list
    // starts no cleanup.
    if (m_relisted) m_relisted = m_world.now();
    const int skill = in.u16();
    learned.level = step(in.u8(), mostLevel);
    learned.charge = in.u8();
    learned.range = in.u8();
    learned.percent = in.skip(2).u8();
    const int sets = in.u8();
    learned.mana = in.u16();
    const int pairPlace = in.skip(1).u8();
    learned.grade = step(in.skip(1).u8(), mostGrade);
    if (learned.percent > 100) {
        m_world.log.Print("RECV::P_SKILL_LIST serial %d PercentGageOver %d 100으로 값을 변경합니다.", skill,
                          learned.percent);
        learned.percent = 100;
    }
    const auto* info = m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill));
    if (info) learned.name = info->name;
    m_book.learned[skill] = learned;
    // The mask says in which sets the skill lies. Where its bit is missing, the place is emptied
    // only if this very skill is in it, so another skill of the same class stays.
    if (const auto of = ClassOf(info))
        for (int set = 0; set < SkillBook::Sets; ++set) {
            int& place = At(m_book.sets, set)[*of];
            if (sets & CodeOfSet(set))
                place = skill;
            else if (place == skill)
                place = 0;
        }
    // Removing the skill first keeps it in one pair place at most.
    std::ranges::replace(m_book.pairs, skill, 0);
    if (const auto place = PairPlaceOf(pairPlace)) At(m_book.pairs, *place) = skill;
    ListAnew();
}

// Does the same as a successful RecvSkillDelAsk, but this packet has no result to check.
void Skills::RecvSkillAppointDel(PacketReader in) {
    const int skill = in.u16();
    m_use.Lose(skill);
    m_book.Forget(skill);
    ListAnew();
}

namespace {

// The first set in a packet's bit mask.
std::optional<std::size_t> SetOf(int mask) {
    for (int set = 0; set < SkillBook::Sets; ++set)
        if (mask & CodeOfSet(set)) return static_cast<std::size_t>(set);
    // Without a known set the callers leave the book unchanged.
    return {};
}

} // namespace

void Skills::RecvSkillSlotInsertAck(PacketReader in) {
    const int skill = in.u16();
    const auto set = SetOf(in.u8());
    const bool refused = in.u8() != 0;
    const auto of = ClassOf(m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill)));
    // A skill that is not in the book is turned down, so an answer that comes after it was
    // forgotten cannot bring it back into a set.
    if (refused || !set || !of || !m_book.Find(skill)) return;
    m_world.sound.PlaySound(Laid);
    // The packet names only the set. The place follows from the skill's class, and whatever was
    // there is replaced.
    m_book.sets[*set][*of] = skill;
    m_use.FollowSet();
}

void Skills::RecvSkillSlotDeleteAck(PacketReader in) {
    const int skill = in.u16();
    const auto set = SetOf(in.u8());
    if (in.u8() != 0 || !set) return;
    // Searches the whole set instead of asking for the class, so this also works for a skill
    // without skill info.
    std::ranges::replace(m_book.sets[*set], skill, 0);
    m_use.FollowSet();
}

// Result 0 means success. Result 1 has a text of its own, and a higher one is shown with its
// number, such as 3; both leave the book unchanged.
void Skills::RecvSkillDelAsk(PacketReader in) {
    const int skill = in.u16(), result = in.u8();
    const auto refuse = [this](std::string_view why) {
        m_world.notices.add_notice_line(why, Argb(0xFFFF0000));
    };
    if (result == 1) return refuse(m_world.texts.GetGameText(CantBeForgotten));
    if (result > 1) return refuse("$P$5Skill Delete Error : " + std::to_string(result));
    m_use.Lose(skill);
    m_book.Forget(skill);
    ListAnew();
}

void Skills::RecvSkillCombSetAck(PacketReader in) {
    const int skill = in.u16();
    m_world.sound.PlaySound(Laid);
    const auto place = PairPlaceOf(in.u8());
    if (!place || !m_book.Find(skill)) return;
    // Dragging a skill from one pair place to another sends only the request to lay it, so the old
    // place has to be emptied here.
    std::ranges::replace(m_book.pairs, skill, 0);
    At(m_book.pairs, *place) = skill;
}

void Skills::RecvSkillCombDelAck(PacketReader in) {
    const int skill = in.u16();
    // The place only has to be valid. As a skill is in one pair place at most, replacing it
    // everywhere empties the right one.
    if (PairPlaceOf(in.u8())) std::ranges::replace(m_book.pairs, skill, 0);
}
