/*
 * Keeps the list of points, the chosen place in it and the two requests that may be waiting for
 * the server. Choose asks for a point's next step; RecvHardPulseInfo reads the answer and Learn
 * stores it in the list, which is what makes CanDrill true. Drill then asks for the step, and
 * RecvDrillMeridianPoint counts it as done, drops the used step and asks for the following one if
 * the point is still chosen. Info that arrives unasked goes through Show and may open the window.
 */
#include "Meridians/Meridians.h"

#include "Data/Tables/ReadTable.h"
#include "Meridians/HardPulseFront.h"
#include "Meridians/HardPulseInterface.h"
#include "Play/Chat/Chat.h"
#include "Play/ServerRefusals.h"
#include "Support/At.h"

#include <cstdlib>

namespace {

// Higher grades come in pairs. In the second of a pair the steps are harder and teach another skill.
void FitTo(int grade, MeridianPoint& point) {
    constexpr int lastSingle = 7;
    // Only odd grades from 9 up go on: 8 leaves the step as sent, 9 changes it. The caller must
    // have filled point.next, which is dereferenced below.
    if (grade <= lastSingle || grade % 2 == 0) return;
    if (point.IsAt(1, 3)) ++point.next->skill;
    if (point.IsAt(2, 1)) ++point.next->condition.value;
}

} // namespace

Meridians::Meridians(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {8, 2, &Meridians::RecvHardPulseInfo},
        {8, 4, &Meridians::RecvDrillMeridianPoint},
    });
    // Both waits are dropped along with the points, so that a drill of the last hero doesn't hold
    // up the next one.
    m_places.Attach({{ResetPlace::Collections, [](Meridians& meridians) {
                          meridians.m_points.clear(); // the next hero has other points
                          meridians.m_chosen = -1;
                          meridians.m_asked.Forget();
                          meridians.m_drills.Forget();
                      }}});
    auto& windows = game.ui.windows;
    m_hooks = {windows.Provide<HardPulseInterface>(game.world, *this), windows.Provide<HardPulseFront>(*this),
               windows.Provide<HardPulseFrontError>(),
               game.chat.commands.Add({
                   {"setpulsedata", [this](const auto& typed) { SetPulseData(typed); }, ForWhom::Developers},
                   {"pulsedrilldone",
                    [this](const auto&) {
                        // Changes only the local count; nothing is sent, and the known next step
                        // stays.
                        if (m_chosen >= 0) ++At(m_points, m_chosen).done;
                    },
                    ForWhom::Developers},
               })};
}

void Meridians::LoadPoints() {
    // Appends to the list, so callers check first that it is empty; a second load would double the
    // points.
    ReadTable(m_game.world.files.folder, "hard_pulse_serial",
              [this](int group, int index, std::uint32_t first, std::uint32_t second) {
                  m_points.push_back({.group = group, .index = index, .items = {first, second}});
              });
}

const MeridianStep* Meridians::next() const {
    if (m_chosen < 0) return nullptr;
    const auto& step = At(m_points, m_chosen).next;
    // Points into the list, so the result mustn't be kept across a packet, a new choice or a
    // reset.
    return step ? &*step : nullptr;
}

std::int64_t Meridians::Held(std::uint32_t item) const {
    const Items& items = m_game.world.items;
    return items.CountSerial(ItemContainer::Inventory, item) + items.CountSerial(ItemContainer::Worn, item);
}

std::string Meridians::NameOf(int skill) const {
    const auto* info = m_game.world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill));
    // An unknown skill gives an empty name.
    return info ? info->name : std::string{};
}

bool Meridians::CanDrill() const { return next() && !m_drills.IsOnItsWay(m_game.world.now()); }

// The server's packets about a point can open the window, too.
void Meridians::Begin() {
    if (m_points.empty()) LoadPoints();
    // A choice made earlier, or by Show just before the window opens, is kept. If the table gave
    // no points, nothing is chosen.
    if (m_chosen < 0 && !m_points.empty()) Choose(0);
}

void Meridians::Choose(int place) {
    m_chosen = place;
    // Asks even if the step is already known, so the shown price is renewed. The old step stays
    // visible until the answer comes.
    SendHardPulseInfo(At(m_points, place));
}

void Meridians::Drill() {
    // Checked again because the state may have changed while the question was open.
    if (!CanDrill()) return;
    m_drills.Ask(m_game.world.now());
    const MeridianPoint& point = At(m_points, m_chosen);
    // Sends the number of the step to reach, not the count of finished ones: with 2 done it asks
    // for step 3.
    SendDrillMeridianPoint(point, point.done + 1);
}

void Meridians::SendHardPulseInfo(const MeridianPoint& point) {
    m_asked.Ask(m_game.world.now());
    m_game.world.log.Print("SEND::T_HARD_PULSE_INFO %d %d", point.group, point.index);
    m_game.net.game().Send(PacketWriter{8, 1}.u8(point.group).u8(point.index));
}

void Meridians::SendDrillMeridianPoint(const MeridianPoint& point, int step) {
    m_game.world.log.Print("SEND::T_DRILL_MERIDIAN_POINT %d %d %d", point.group, point.index, step);
    m_game.net.game().Send(PacketWriter{8, 3}.u8(point.group).u8(point.index).u8(step));
}

void Meridians::RecvHardPulseInfo(PacketReader in) {
    // Taken before the result is checked, so that a refusal ends the wait too.
    const bool answers = m_asked.Take().has_value();
    if (!CashShopResultCheck(m_game.ui, in.i8())) return;
    // The braces matter: they fix the reading order from left to right, which the packet's layout
    // needs. Function arguments wouldn't promise that.
    MeridianPoint told{.group = in.u8(), .index = in.u8(), .done = in.u8()};
    MeridianStep& step = told.next.emplace();
    step.condition = {in.u8(), in.i16()};
    step.price = in.i16();
    step.skill = in.i16();
    for (MeridianStep::Value& effect : step.effects) effect = {in.u8(), in.i16()};
    // Works on the fresh copy, so a repeated packet doesn't raise the stored values twice.
    FitTo(m_game.world.hero().identity.step, told);
    const int place = Learn(told);
    if (!answers) Show(place);
}

// For packets that nobody has asked for: an answer to a request doesn't open a closed window. In an open one the
// player's choice stays, as a step may be about to be paid.
void Meridians::Show(int place) {
    const bool isOpen = m_game.ui.windows.IsShown(HardPulseInterface::Id);
    if (isOpen && m_chosen >= 0) return;
    // Must be set before the window opens: Begin then finds a choice and doesn't replace it with
    // point 0.
    m_chosen = place;
    if (!isOpen && m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(1, HardPulseInterface::Id);
}

int Meridians::Learn(const MeridianPoint& told) {
    const auto& [condition, price, skill, effects] = *told.next;
    m_game.world.log.Print("RECV::F_HARD_PULSE_INFO %d-%d point %d (조건:type %d, value %d), 필요경맥 %d, "
                           "특수무공 %d, (효과1: type %d, value %d), (효과2: type %d, value %d)",
                           told.group, told.index, told.done, condition.type, condition.value, price, skill,
                           effects[0].type, effects[0].value, effects[1].type, effects[1].value);
    // The table comes first because it holds the needed items, which the packet lacks. A point
    // that the table doesn't have is added with both items 0.
    if (m_points.empty()) LoadPoints();
    auto known = std::ranges::find_if(
        m_points, [&](const MeridianPoint& point) { return point.IsAt(told.group, told.index); });
    if (known == m_points.end()) known = m_points.insert(known, told);
    // Copies only these two fields, as told.items is empty and would wipe the items from the
    // table.
    known->done = told.done;
    known->next = told.next;
    return static_cast<int>(known - m_points.begin());
}

void Meridians::RecvDrillMeridianPoint(PacketReader in) {
    // Taken before the result is checked, so the hero can try again after a failure.
    m_drills.Take();
    if (!CashShopResultCheck(m_game.ui, in.i8())) return;
    const int group = in.u8(), index = in.u8(), step = in.u8();
    m_game.world.log.Print("RECV::F_DRILL_MERIDIAN_POINT %d-%d num %d", group, index, step);
    const auto drilled =
        std::ranges::find_if(m_points, [=](const MeridianPoint& point) { return point.IsAt(group, index); });
    // Accepts only the step right after the known count. With 2 done, step 3 passes, while a
    // repeated 2 or an early 4 is ignored.
    if (drilled == m_points.end() || step != drilled->done + 1) return;
    drilled->done = step;
    // The price belonged to the finished step. Without it CanDrill is false until the server sends
    // the next one.
    drilled->next.reset();
    // Another point is updated when the player chooses it.
    if (drilled - m_points.begin() == m_chosen) SendHardPulseInfo(*drilled);
}

// A developer's command that acts like the server's packet.
void Meridians::SetPulseData(const CClientCommand::Words& typed) {
    // Word 0 is the command, so ten words reach as far as the first effect's value. The second
    // effect may be left out: number gives 0 for missing words, and type 0 means none.
    constexpr std::size_t least = 10;
    if (typed.size() < least)
        return m_game.world.notices.add_notice_line(
            "/setpulsedata [MainMenu] [SubMenu] [count] [conditiontype] [conditionvalue] [price] "
            "[skillserial] "
            "[effecttype1] [effectvalue1] [effecttype2] [effectvalue2]",
            NoticeColour::Blue);
    const auto number = [&typed](std::size_t word) {
        return word < typed.size() ? std::atoi(typed[word].c_str()) : 0;
    };
    // Goes past FitTo, so the values are stored just as typed whatever the hero's grade.
    Show(Learn({.group = number(1),
                .index = number(2),
                .done = number(3),
                .next = MeridianStep{.condition = {number(4), number(5)},
                                     .price = number(6),
                                     .skill = number(7),
                                     .effects = {{{number(8), number(9)}, {number(10), number(11)}}}}}));
}
