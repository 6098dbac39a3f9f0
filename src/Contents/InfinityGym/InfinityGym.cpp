/*
 * Holds the state of the gym on the client: the current match, the rooms, the entry counts and two
 * rankings. The constructor routes the packets of group 10 to handlers, which fill this state and
 * open or close the windows that show it. RecvStart begins a match, RecvScore updates its points,
 * and packet 32 ends it and shows the result from the same m_match. Requests go the other way
 * through the small Send functions, often after a yes-or-no question. Forget puts everything back
 * to its first state when the arenas are reset.
 */
#include "InfinityGym/InfinityGym.h"

#include "InfinityGym/CInfinityGymUI.h"
#include "InfinityGym/GymMatchWindows.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Play/Chat/Chat.h"
#include "Support/Lines.h"
#include "Support/TextCode.h"

namespace {

constexpr int Words = 451; // group of texts
// The questions count on from 71, so WaitQuestion is 72 and EnterQuestion 73. A new name between
// them would shift the texts that follow.
enum { HeadlineForms = 21, GiveUpQuestion = 71, WaitQuestion, EnterQuestion };

// WaitForTurn is 6 and GoIn 7. The numbers 3 and 4 are left out because SendInfinityGymRank
// calculates them from the list.
enum Request { AskRooms = 2, GiveUp = 5, WaitForTurn, GoIn };

void SendInfinityGymCommand(CFenNetMngr& net, Request what) { net.game().Send({10, what}); }
// The list selects the request: ThisWeek gives 3 and Overall gives 4, so the order of
// InfinityGym::List is part of the protocol. `known` is the number of the list that is already
// here.
void SendInfinityGymRank(CFenNetMngr& net, InfinityGym::List list, std::uint32_t known) {
    constexpr int firstRanking = 3;
    net.game().Send(PacketWriter{10, firstRanking + static_cast<int>(list)}.u32(known));
}
void SendInfinityGymEnter(CFenNetMngr& net, bool comes) { net.game().Send(PacketWriter{10, GoIn}.u8(comes)); }

} // namespace

InfinityGym::InfinityGym(const GameTools& game, FightItems& items)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // Two packet numbers in braces share a handler, which then tells the lists apart by in.sub().
    m_packets.Attach({
        {10, 21, &InfinityGym::RecvUseCount},
        {10, 22, &InfinityGym::RecvGym},
        {10, {23, 25}, &InfinityGym::RecvRank},
        {10, {24, 26}, &InfinityGym::RecvRankList},
        {10, 27, &InfinityGym::RecvStart},
        {10, 28, &InfinityGym::RecvScore},
        {10, 29, [](InfinityGym& gym, PacketReader in) { gym.m_match.aroused = in.u8() == 1; }},
        {10, 30, [](InfinityGym& gym, PacketReader in) { gym.AskWait(in.i32()); }},
        {10, 31, &InfinityGym::AskEnter},
        {10, 32,
         [](InfinityGym& gym) {
             // EndMatch clears only `runs`, so the points and the needed points are still there
             // for the result window. It comes before OnMatch so that the contest hook already
             // answers None.
             gym.EndMatch();
             gym.m_game.world.OnMatch();
             gym.m_game.ui.windows.ShowWindow(1, CInfinityGymUIEnd::Id);
         }},
    });
    m_places.Attach({{ResetPlace::Arenas, &InfinityGym::Forget}});
    // The last two hooks answer from m_match.runs each time they are asked, so changing that flag
    // is enough to switch the contest and the fight kits on or off.
    m_hooks = {
        game.ui.windows.Provide<CInfinityGymUI>(*this),
        game.ui.windows.Provide<CInfinityGymUIEnd>(*this),
        game.ui.windows.Provide<CInfinityGymUIPlay>(*this),
        game.world.ask.contest.Add([this] { return m_match.runs ? Contest::InfinityGym : Contest::None; }),
        items.kits.Add([this] { return m_match.runs ? FightKits::Gym : FightKit{}; }),
    };
    // This must follow the assignment to m_hooks: AddWords appends to the same vector, and the
    // assignment would discard hooks that were added earlier.
    AddWords();
}

std::string InfinityGym::Text(int index) const { return m_game.world.texts.GetGameText(Words, index); }

void InfinityGym::EndMatch() {
    m_match.runs = false;
    m_game.ui.windows.ShowWindow(0, CInfinityGymUIPlay::Id);
}

// Clearing the rankings also sets their numbers to 0, so the next AskForRanking reports no known
// list. The fresh Match needs 1 point and has 0, so it counts as not passed.
void InfinityGym::Forget() {
    EndMatch();
    for (const int id : {CInfinityGymUI::Id, CInfinityGymUIEnd::Id}) m_game.ui.windows.ShowWindow(0, id);
    m_match = {};
    m_entries = {};
    m_rooms.clear();
    m_rankings = {};
}

std::string InfinityGym::headline(List list, int line) const {
    constexpr int sunday = 28, days = 7, seconds = 26, over = 27, minute = 60, hour = 3600;
    const Ranks& of = m_rankings.at(list);
    auto forms = SplitLines(Text(HeadlineForms));
    // The text may have fewer than two lines; the missing forms become empty strings, so both
    // indexes below exist.
    forms.resize(2);
    if (!of.ends) return {};
    // Days 0 to 6 use texts 28 to 34. A day outside that range takes the nearest one, so 9 also
    // gives text 34.
    if (line == 0) return Sprintf(forms[0], Text(sunday + std::clamp(of.day, 0, days - 1)), of.value);
    const int left = of.ends->Seconds(m_game.world.now());
    // Below a minute the seconds are shown, otherwise hours and minutes: 45 gives 45 seconds, and
    // 3725 gives 1 hour and 2 minutes, because 125 seconds remain after the hour.
    return left == 0       ? Text(over)
           : left < minute ? Sprintf(Text(seconds), left)
                           : Sprintf(forms[1], left / hour, left % hour / minute);
}

// What the player can do.

void InfinityGym::AskForRooms() { SendInfinityGymCommand(m_game.net, AskRooms); }
void InfinityGym::AskForRanking(List list) {
    SendInfinityGymRank(m_game.net, list, m_rankings.at(list).number);
}
void InfinityGym::Enter(bool comes) { SendInfinityGymEnter(m_game.net, comes); }

// Only questions asked by the server are marked as surprising. In this class that is the one from
// AskEnter.
void InfinityGym::Ask(AskedBy whom, std::vector<std::string> lines, const std::function<void(bool)>& answer) {
    auto question = Question::YesOrNo(std::move(lines), answer);
    question.surprises = whom == AskedBy::Server;
    m_game.ui.windows.ShowMessageBox(GameMessageBox::Confirm, std::move(question));
}

// A yes only sends the request. The match goes on here until a packet or Forget ends it, and a no
// sends nothing.
void InfinityGym::AskGiveUp() {
    Ask(AskedBy::Player, SplitString(Text(GiveUpQuestion), "\n", true), [this](bool yes) {
        if (yes) SendInfinityGymCommand(m_game.net, GiveUp);
    });
}

void InfinityGym::AskWait(int number) {
    auto lines = SplitString(Text(WaitQuestion), "\n", true);
    // The number belongs in the second line. A text with a single line is shown without it.
    if (lines.size() > 1) lines[1] = Sprintf(lines[1], number);
    Ask(AskedBy::Player, std::move(lines), [this](bool yes) {
        if (yes) SendInfinityGymCommand(m_game.net, WaitForTurn);
    });
}

// Unlike the other questions, this one sends both answers: a no goes to the server as 0.
void InfinityGym::AskEnter() {
    Ask(AskedBy::Server, SplitString(Text(EnterQuestion), "\n", true), [this](bool yes) { Enter(yes); });
}

// Registers the words after "ig" as commands for developers. They ignore further arguments and
// open the windows and questions without waiting for a packet.
void InfinityGym::AddWords() {
    const auto add = [this](const char* word, std::function<void()> does) {
        m_hooks.push_back(
            m_game.chat.commands.Add({{{"ig", word},
                                       [does = std::move(does)](const CClientCommand::Words&) { does(); },
                                       ForWhom::Developers}}));
    };
    const auto toggle = [this](int id) { return [this, id] { m_game.ui.windows.Toggle(id); }; };
    add("", [this] {
        m_game.world.notices.add_notice_line("/ig [end, gu, wa, re, play]", NoticeColour::Blue);
        m_game.ui.windows.Toggle(CInfinityGymUI::Id);
    });
    add("end", toggle(CInfinityGymUIEnd::Id));
    add("play", toggle(CInfinityGymUIPlay::Id));
    add("gu", [this] { AskGiveUp(); });
    add("wa", [this] { AskWait(56); });
    add("re", [this] { AskEnter(); });
    add("test", [this] {
        // With number 0, the next request reports no known list, and the next RecvRank with
        // another number empties the rows.
        for (Ranks& ranks : m_rankings) ranks.number = 0;
    });
}

// Packets of the server.

void InfinityGym::RecvUseCount(PacketReader in) {
    // The values in braces are read from left to right, so the first byte becomes entry 0.
    m_entries = {in.i8(), in.i8()};
    // The counts are stored even if the board stays closed. Whatever the choice, the result window
    // closes and a running match ends.
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(1, CInfinityGymUI::Id);
    m_game.ui.windows.ShowWindow(0, CInfinityGymUIEnd::Id);
    EndMatch();
}

// The packet holds a count, one unused byte and two bytes for each room. The new list replaces the
// old one completely.
void InfinityGym::RecvGym(PacketReader in) {
    const int count = in.i8();
    in.skip(1);
    m_rooms.clear();
    for (PacketReader room : in.entries(count, 2)) m_rooms.push_back(room.u16());
}

void InfinityGym::RecvRank(PacketReader in) {
    Ranks& ranks = m_rankings[in.sub() == 23 ? ThisWeek : Overall];
    const auto number = in.u32();
    ranks.day = in.i8();
    ranks.value = in.i8();
    const int hours = in.i8(), minutes = in.i8(), seconds = in.i8();
    // The time left arrives as three bytes and becomes a deadline: 1, 30 and 0 give 5400 seconds
    // from now.
    ranks.ends = Deadline::In((hours * 60 + minutes) * 60 + seconds, m_game.world.now());
    ranks.expected = in.i8();
    // The old rows stay until the first new one arrives, even when the number is unchanged. If no
    // rows follow, the list remains as it was.
    ranks.begins = true;
    // Rows of a list with another number are dropped at once, so they never stand under the new
    // headline.
    if (std::exchange(ranks.number, number) != number) ranks.ranking = {};
}

// The packet has the hero's own row, or another player's.
void InfinityGym::RecvRankList(PacketReader in) {
    constexpr std::size_t row = 20;
    const List list = in.sub() == 24 ? ThisWeek : Overall;
    Ranks& ranks = m_rankings[list];
    // `expected` is read once, before the loop counts it down. What is left over is the number of
    // rows that a later packet may still bring.
    for (PacketReader entry : in.entries(ranks.expected, row)) {
        --ranks.expected;
        if (std::exchange(ranks.begins, false)) ranks.ranking = {};
        RankedPlayer player{.rank = entry.i8()};
        const int second = entry.i8(), third = entry.u8();
        // The layouts differ here. This week has rank, fame and the own mark; overall has rank,
        // grade, calling and the own mark, so the fourth byte is read only for that list.
        const bool own = (list == ThisWeek ? third : entry.u8()) == 1;
        if (list == ThisWeek)
            player.fame = second;
        else
            player.grade = second, player.calling = static_cast<std::int8_t>(third);
        player.name = entry.at(4).name();
        // The weekly score is unsigned and the overall score signed. The 64-bit field holds both,
        // so a weekly 3,000,000,000 does not turn negative.
        player.score = list == ThisWeek ? std::int64_t{entry.u32()} : entry.i32();
        Ranking& all = ranks.ranking;
        // The own row is kept apart only if it is the first of the list. Once another row is
        // stored, a marked row is added like the rest, at its place in the ranking.
        if (own && !all.own && all.others.empty())
            all.own = std::move(player);
        else
            all.Add(std::move(player));
    }
}

// The packet already contains the result, which is shown later. It can also come during a match, and then the
// hero's arousal goes on.
void InfinityGym::RecvStart(PacketReader in) {
    // Must be read before m_match is replaced below, since the new match always has `runs` set.
    const bool goesOn = m_match.runs;
    m_match = {.runs = true, .second = in.i32(), .need = in.i32(), .aroused = goesOn && m_match.aroused};
    // RecvScore gets its own copy of the reader, so `in` still stands before the points; that is
    // why four bytes are skipped next.
    RecvScore(in);
    const int seconds = in.skip(4).u16();
    m_match.room = in.u8();
    // A packet during a match renews the figures and the countdown, but does not announce the
    // match again or reopen its window.
    if (!goesOn) {
        m_game.world.OnMatch();
        m_game.ui.windows.ShowWindow(1, CInfinityGymUIPlay::Id);
    }
    CTimerBox::ShowCountdown(m_game.ui, seconds, CTimerBox::BelowEachOther);
}

// Serves packet 28 and also the points inside the start packet, so both are logged in the same
// way.
void InfinityGym::RecvScore(PacketReader in) {
    m_match.point = in.i32();
    m_game.world.log.Print("[C] [IG] Point : %u", m_match.point);
}
