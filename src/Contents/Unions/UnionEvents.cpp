/*
 * Keeps the state of the union events and exchanges it with the server. Meet asks for the data at
 * a desk, and the answers fill the fields and open a page of TheLeaderEvent. The board edits plan
 * and halls directly, and its submit methods check the input, build a packet and pass it to Send,
 * which lets one order wait at a time. An answer then opens the next page, frees the order or ends
 * the planning. Contest scores and notices arrive independently of the board.
 */
#include "Unions/UnionEvents.h"

#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "Unions/Membership.h"
#include "Unions/TheLeaderEvent.h"

#include <charconv>
#include <chrono>

namespace {

constexpr TextId UnionChannel{358, 0}, WrongTime{332, 0}, WritePrizesFirst{334, 4};

constexpr int Contents = 333, Fees = 347; // groups of texts that are numbers; there are fees for each ability

// Sub numbers of packet 76. PlanFunds is 33 only because it follows PlanContent, so a new entry
// between them would change what is sent.
enum Request {
    AskInfo = 19,
    PlanEvent = 30,
    PlanContent = 32,
    PlanFunds,
    ChooseUnion = 40,
    PlanPrizeEvent = 50,
    PlanExercise = 73,
    PlanHalls = 82,
    AskAnnouncements = 91
};
constexpr int ContestBegins = 64; // unlike a packet that only tells its score

// Accepts a text only if all of it is a number that fits an int. An empty text, "12a", a leading
// space or an overflow gives nothing; "-5" does parse, so callers check the range themselves.
std::optional<int> Number(std::string_view typed) {
    int number = 0;
    const auto* end = typed.data() + typed.size();
    const auto [last, error] = std::from_chars(typed.data(), end, number);
    if (error != std::errc{} || last != end) return {};
    return number;
}

} // namespace

UnionEvents::UnionEvents(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    const auto shows = [](int page) { return [page](UnionEvents& events) { events.Open(page); }; };
    const auto ends = [](TextId told) { return [told](UnionEvents& events) { events.Finish(told); }; };
    // 35 and 72 free the order but leave the board as it is, while 36, 74 and 83 tell the player
    // and close it. Announcements arrive as a begin, single texts and an end, and the page opens
    // only after the end.
    m_packets.Attach({
        {45, 116, [](UnionEvents& events, PacketReader in) { events.m_year = in.u16(); }},
        {76, 20, &UnionEvents::RecvCharUnionShowInfo},
        {76, 34, &UnionEvents::RecvCharUnionEventTimeOk},
        {76, {35, 72}, [](UnionEvents& events) { events.m_order.Forget(); }},
        {76, 36, ends({332, 1})},
        {76, 41, [](UnionEvents& events, PacketReader in) { events.m_content = in.skip(1).text(80); }},
        {76, 60, &UnionEvents::RecvCharUnionNotice},
        {76, {63, 64}, &UnionEvents::RecvCharUnionGuildevent},
        {76, 65, [](UnionEvents& events) { events.m_contestRuns = false; }},
        {76, 71, shows(Exercise)},
        {76, 74, ends({342, 0})},
        {76, 81, shows(Halls)},
        {76, 83, ends({343, 0})},
        {76, 92, [](UnionEvents& events) { events.m_announced.Begin(); }},
        {76, 93, [](UnionEvents& events, PacketReader in) { events.m_announced.Add(in.skip(1).text(80)); }},
        {76, 94,
         [](UnionEvents& events) {
             events.m_announced.End();
             events.Open(Announced);
         }},
    });
    // The first place merely closes the board; the second also drops everything learned about the
    // union.
    m_places.Attach(
        {{TransientPlace::UnionPanels,
          [](UnionEvents& events) { return events.m_game.ui.windows.ShowWindow(0, TheLeaderEvent::Id); }},
         {ResetPlace::GuildWindows, &UnionEvents::Forget}});
    m_hooks = {game.ui.windows.Provide<TheLeaderEvent>(*this),
               game.services.Provide(NpcService::UnionSide, [this](const NpcCall& call) { Meet(call); })};
}

// Turning the page drops the pending order, so the new page can send its own at once.
void UnionEvents::Show(int page) {
    m_order.Forget();
    m_game.ui.windows.ShowWindow(page, TheLeaderEvent::Id);
}

void UnionEvents::Open(int page) {
    // Arrives is asked only if MayOpen agrees. An answer that fails here has still stored its
    // data, but the board doesn't open.
    if (m_order.MayOpen(m_game.world.now()) && m_game.world.choice.Arrives()) Show(page);
}

void UnionEvents::Finish(TextId told) {
    m_game.world.Tell(told);
    Show(0);
}

// The plan isn't cleared here because the board resets it in its own OnClose.
void UnionEvents::Forget() {
    Show(0);
    halls = {};
    m_info = {};
    m_content.clear();
    m_announced.Clear();
    m_contestRuns = false;
}

// Opens the board of one of the unions. At union 1 the hero is also asked whether to join.
void UnionEvents::Meet(const NpcCall& desk) {
    const int whose = desk.argument;
    if (!RequireUnion(m_game.world, whose, {330, 1})) return;
    // This comes before the requests, as Open asks the same choice whether the answers may still
    // show a page.
    m_game.world.choice.Await();
    for (const int sub : {ChooseUnion, AskInfo, AskAnnouncements})
        m_game.net.game().Send(PacketWriter{76, sub}.u32(whose));
    if (whose == 1)
        m_game.services.Serve(NpcService::Ask,
                              {.npc = desk.npc, .argument = static_cast<int>(NpcQuestion::JoinUnion)});
}

void UnionEvents::RecvCharUnionShowInfo(PacketReader in) {
    // The fields must be read in this order, with one byte left out between the name and the
    // money.
    m_info.whose = in.i32();
    m_info.name = in.name();
    m_info.money = in.skip(1).u32();
    Open(Schedule);
}

// The player may have chosen the other kind of event meanwhile, or closed the board.
void UnionEvents::RecvCharUnionEventTimeOk() {
    // m_kind is the kind that was sent with the accepted times, so the next page fits them.
    plan.kind = m_kind;
    Open(m_kind == 0 ? Content : Funds);
}

void UnionEvents::RecvCharUnionNotice(PacketReader in) {
    constexpr std::size_t longest = 255;
    const auto from = in.u32();
    const auto name = in.skip(1).name();
    auto text = InOneLine(in.rest(longest));
    auto& chat = m_game.chat;
    // The hero's own notices are shown even if the name is blocked.
    if (from != m_game.world.hero().id() && chat.IsBlocked(name)) return;
    if (m_game.options.Refuses(RequestKind::Whispers)) return;
    // The words are filtered before the text is used, so the chat line, the log and the notice all
    // get the filtered text.
    m_game.world.data.words.FilterText(text);
    const auto line = Sprintf("%s $0:$M%s", chat.Text(UnionChannel), text);
    chat.lines.Add(line);
    chat.log.WriteChatLog(text, name, ChatLogKind::Union);
    m_game.world.notices.add_notice_message(line);
}

void UnionEvents::RecvCharUnionGuildevent(PacketReader in) {
    for (auto& guild : m_contest.guilds) {
        guild.name = in.text(13);
        guild.count = in.u16();
        // The remaining time stands in the packet after the first guild only, so it has to be read
        // inside the loop, before the second name.
        if (&guild == &m_contest.guilds[0]) m_contest.ends = Deadline::In(in.u32(), m_game.world.now());
    }
    // A score packet never starts a contest, and it doesn't end a running one either: only 64 sets
    // the flag, and 65 clears it.
    m_contestRuns |= in.sub() == ContestBegins;
}

int UnionEvents::secondsLeft() const { return m_contest.ends.Seconds(m_game.world.now()); }

UnionEvents::Times UnionEvents::Suggested() const {
    using namespace std::chrono;
    const LocalTime now = m_game.chat.calendar.GetLocalTime();
    const sys_days today{year{now.year} / now.month / now.day};
    // Counting from a real date lets midnight and the end of a month or year carry over: 31
    // December 22:30:00 plus 10,783 seconds is 1 January 01:29:43, which gives 1, 1, 1, 29.
    const auto today_now = today + hours{now.hour} + minutes{now.minute} + seconds{now.second};
    Times times{};
    // The offsets are 2:59:43 and 3:59:37, just under three and four hours from now.
    for (std::size_t at = 0; const seconds later : {10'783s, 14'377s}) {
        const auto then = today_now + later;
        const auto day = floor<days>(then);
        const year_month_day date{day};
        const hh_mm_ss time{then - day};
        times[at++] = static_cast<int>(static_cast<unsigned>(date.month()));
        times[at++] = static_cast<int>(static_cast<unsigned>(date.day()));
        times[at++] = static_cast<int>(time.hours().count());
        times[at++] = static_cast<int>(time.minutes().count());
    }
    return times;
}

bool UnionEvents::IsValidMonthDay(int month, int day) const {
    // The range is checked first because the chrono types for month and day don't hold arbitrary
    // ints reliably. The calendar then rules out dates such as 30 February, and 29 February
    // outside a leap year.
    if (month < 1 || month > 12 || day < 1 || day > 31) return false;
    return (std::chrono::year{m_year} / month / day).ok();
}

// Writes the union as 32 bits. The packets for exercises and halls carry it as 8 bits, so they
// don't begin here.
PacketWriter UnionEvents::Begin(int sub) const {
    return PacketWriter{76, sub}.u32(UnionOf(m_game.world.hero()));
}

// Returns false without sending while an earlier order waits. Callers must not record or log a
// submission in that case.
bool UnionEvents::Send(const PacketWriter& page) {
    const World::Offer offer{m_game.world}; // the board is at a desk
    if (m_order.IsOnItsWay(m_game.world.now())) return false;
    m_order.Ask(m_game.world.now());
    m_game.net.game().Send(page);
    return true;
}

// The event ends in the same minute of an hour in which it begins, so the player types no minute for the end.
void UnionEvents::SubmitUnionEventSchedule(const std::array<std::string, 7>& typed) {
    Times times{};
    const auto within = [](int value, int end) { return value >= 0 && value < end; };
    // A box that isn't a number becomes -1, which fails each of the checks below.
    for (std::size_t i = 0; i < typed.size(); ++i) times[i] = Number(typed[i]).value_or(-1);
    times[7] = times[3];
    if (!IsValidMonthDay(times[0], times[1]) || !within(times[2], 24) || !within(times[3], 60) ||
        !IsValidMonthDay(times[4], times[5]) || !within(times[6], 24))
        return m_game.world.Tell(WrongTime);
    const bool wide = plan.kind == 0;
    // The kind decides both the request and the width of its parts: 16 bits each for kind 0, 8
    // bits otherwise.
    PacketWriter packet = Begin(wide ? PlanEvent : PlanPrizeEvent).u8(plan.kind);
    for (const int part : times) wide ? packet.u16(part) : packet.u8(part);
    if (!Send(packet)) return;
    // Stored only once the packet is out, so the next pages show the times the server was asked
    // for, and its answer finds the matching kind.
    m_times = times;
    m_kind = plan.kind;
}

int UnionEvents::NumberOf(int group, int text) const {
    return Number(m_game.ui.texts.GetGameText(group, text)).value_or(0);
}

void UnionEvents::SubmitUnionEventContent() {
    PacketWriter packet = Begin(PlanContent);
    for (int row = 0; const int chosen : plan.content) {
        // Each row sends its two numbers as shown on the board, and the index of the choice: the
        // second row reads texts 2 and 3.
        packet.u16(NumberOf(Contents, row)).u16(NumberOf(Contents, row + 1)).u16(chosen);
        row += 2;
    }
    Send(packet);
}

void UnionEvents::SubmitUnionEventFunds(const std::array<std::string, 3>& typed) {
    // The largest accepted amount is 429,496, which makes 4,294,960,000; one more would overflow
    // 32 bits.
    constexpr std::uint32_t unit = 10'000, most = UINT32_MAX / unit;
    PacketWriter packet = Begin(PlanFunds);
    for (const auto& text : typed) {
        const int amount = Number(text).value_or(0);
        // One empty, unreadable or excessive amount stops the whole submission, and the packet
        // begun above is dropped.
        if (amount <= 0 || static_cast<std::uint32_t>(amount) > most)
            return m_game.world.Tell(WritePrizesFirst);
        packet.u32(static_cast<std::uint32_t>(amount) * unit);
    }
    Send(packet);
}

void UnionEvents::SendCharUnionSub73() {
    constexpr std::array least{800'000, 780'000, 760'000, 740'000, 730'000},
        step{100'000, 100'000, 100'000, 100'000, 50'000};
    PacketWriter packet{76, PlanExercise};
    packet.u8(UnionOf(m_game.world.hero())).u8(plan.exerciseKind);
    // The selectors give choices 0 to 2, so the first exercise ranges from 800,000 to 1,000,000
    // and the last from 730,000 to 830,000.
    for (std::size_t i = 0; i < least.size(); ++i) packet.u32(least[i] + step[i] * plan.exercise[i]);
    Send(packet);
}

// The fee depends on the highest ability.
std::uint32_t UnionEvents::FeeOf(const Hall& hall) const {
    // Each ability has its own group of fees, and the grade is the text in it: abilities 2, 5 and
    // 1 with grade 1 read text 1 of group 347 + 5 = 352. A text that isn't a number, or is
    // negative, gives 0.
    return static_cast<std::uint32_t>(
        std::max(NumberOf(Fees + std::ranges::max(hall.abilities), hall.grade), 0));
}

void UnionEvents::SendCharUnionUnderSet() {
    PacketWriter packet{76, PlanHalls};
    packet.u8(UnionOf(m_game.world.hero()));
    for (const Hall& hall : halls) {
        // A copy is sorted, so the order chosen on the board stays. Abilities 1, 5 and 2 go out as
        // 5, 2, 1, followed by the same fee that the board shows.
        auto sorted = hall.abilities;
        std::ranges::sort(sorted, std::greater{});
        for (const int ability : sorted) packet.u8(ability);
        packet.u32(FeeOf(hall));
    }
    if (Send(packet)) m_game.world.log.Write("SEND::P_CHAR_UNION_UNDER_SET");
}
