/*
 * Keeps the player's choice of numbers and the results of past draws, and connects them to the
 * server's packets, the NPC and the lottery windows. Calling the NPC starts a wait and sends a
 * request; an offer or a list of winners opens its window only if that wait is met. Results come
 * one row per packet and are collected until an end packet has them sorted. The windows read
 * choice, price and rows from here, so those outlive a closed window.
 */
#include "Lottery/Lotto.h"

#include "Lottery/Lottery.h"
#include "Lottery/LotteryInfo.h"
#include "Play/Chat/Chat.h"
#include "Play/NpcServices.h"

namespace {

constexpr int Main = 115;
constexpr int Errors = 392; // group of texts

// Places past count stay 0, which means none: a count of 3 gives three numbers and a 0. The count
// must not exceed OnTicket.
Lotto::Numbers ReadNumbers(PacketReader& in, std::size_t count = Lotto::OnTicket) {
    Lotto::Numbers numbers{};
    for (std::size_t i = 0; i < count; ++i) numbers[i] = in.u8();
    return numbers;
}

} // namespace

Lotto::Lotto(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {Main, 1, [](Lotto& lotto, PacketReader in) { lotto.Offer(in.u64()); }},
        {Main, 4, &Lotto::RecvWinner},
        {Main, 5, &Lotto::RecvWinnersEnd},
        {Main, 6, &Lotto::RecvDraw},
        {Main, 7, [](Lotto& lotto) { End(lotto.m_draws); }},
        {Main, 8, &Lotto::RecvError},
    });
    // The windows close before the rows are dropped, because LotteryInfo reads them by reference.
    m_places.Attach({{ResetPlace::MiniGames, [](Lotto& lotto) {
                          lotto.m_game.ui.windows.ShowWindow(0, Lottery::Id);
                          lotto.m_game.ui.windows.ShowWindow(0, LotteryInfo::Id);
                          lotto.ForgetResults();
                      }}});
    // Fewer than two words show the usage, "1" as the second word runs the command, and any other
    // word does nothing.
    const auto command = [this](const char* usage, auto does) {
        return [this, usage, does](const CClientCommand::Words& typed) {
            if (typed.size() < 2)
                m_game.world.notices.add_notice_line(usage, NoticeColour::Blue);
            else if (typed[1] == "1")
                does();
        };
    };
    constexpr std::uint64_t testPrice = 10'000;
    auto& windows = game.ui.windows;
    m_hooks = {windows.Provide<Lottery>(*this), windows.Provide<LotteryFront>(*this),
               windows.Provide<LotteryInfo>(*this),
               game.services.Provide(NpcService::Lottery,
                                     [this](const NpcCall&) {
                                         if (m_game.ui.windows.IsShown(LotteryInfo::Id)) return;
                                         // The wait starts before the request is sent, so that an
                                         // answer finds it. Offer and ShowWinners both check it.
                                         m_game.world.choice.Await();
                                         m_game.net.game().Send({Main, 3});
                                     }),
               game.chat.commands.Add(
                   {{"Lotto", command("/Lotto [value]", [this] { Offer(testPrice); }), ForWhom::Developers},
                    {"Win", command("/Win [value]", [this] { ShowTestResults(); }), ForWhom::Developers}})};
}

void Lotto::Offer(std::uint64_t price) {
    // The price is stored even when the window stays shut or is already open.
    m_price = price;
    auto& windows = m_game.ui.windows;
    if (!m_game.world.choice.Arrives() || windows.IsShown(Lottery::Id)) return;
    // This comes before ShowWindow, or it would close the ticket window as well.
    windows.close_all_windows();
    m_game.services.OnLeave();
    windows.ShowWindow(1, Lottery::Id);
}

// Numbers run from 1 to 24 and are stored one lower, so 24 is at index 23. More than four can be
// chosen at a time; IsComplete is then false until the surplus is taken back.
void Lotto::Choose(int number) {
    bool& chosen = At(m_chosen, number - 1);
    chosen = !chosen;
}

bool Lotto::IsComplete() const { return std::ranges::count(m_chosen, true) == OnTicket; }

// The numbers go out in rising order, whatever the order of choice: 20, 2, 18, 1 is sent as 1, 2,
// 18, 20. Clearing the choice makes a second call do nothing.
void Lotto::Buy() {
    if (!IsComplete()) return;
    PacketWriter ticket{Main, 2};
    for (int number = 1; number <= MostNumbers; ++number)
        if (IsChosen(number)) ticket.u8(number);
    m_game.net.game().Send(ticket);
    Clear();
}

// The newest draw first, and its highest prize before the others.
std::vector<Lotto::Row>& Lotto::End(Results& results) {
    auto& rows = results.End();
    // Year and draw are swapped between the tuples to sort downwards, rank is not. Draw 5 rank 2
    // comes before draw 4 rank 1 of the same year. Equal rows keep the order in which they came.
    std::ranges::stable_sort(rows, [](const Row& a, const Row& b) {
        return std::tuple{b.year, b.draw, a.rank} < std::tuple{a.year, a.draw, b.rank};
    });
    return rows;
}

void Lotto::ForgetResults() { m_winners = m_draws = {}; }

void Lotto::RecvWinner(PacketReader in) {
    // Braced initialisers are evaluated from left to right, so the order of the fields here is the
    // order in the packet.
    Row row{.year = in.u16(), .draw = in.u16(), .rank = in.u8(), .amount = in.u64()};
    row.name = in.name();
    m_winners.Add(std::move(row));
}

void Lotto::RecvWinnersEnd(PacketReader in) {
    constexpr std::size_t forOthers = 3; // so many numbers win a smaller prize
    Summary summary{.amount = in.u64(), .earlierAmount = in.u64(), .draw = in.u16()};
    summary.first = ReadNumbers(in);
    summary.others = ReadNumbers(in, forOthers);
    ShowWinners(summary);
}

void Lotto::ShowWinners(const Summary& summary) {
    m_summary = summary;
    // Winners arrive without numbers. Rank 1 gets the four of the first prize, the others get
    // three and a 0.
    for (Row& row : End(m_winners)) row.numbers = row.rank == 1 ? summary.first : summary.others;
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(LotteryInfo::Winners, LotteryInfo::Id);
}

void Lotto::RecvDraw(PacketReader in) {
    Row row{.year = in.u16(), .draw = in.u16(), .rank = in.u8(), .amount = in.u64()};
    row.numbers = ReadNumbers(in);
    m_draws.Add(std::move(row));
}

void Lotto::RecvError(PacketReader in) {
    // Errors 1 and 2 select texts 0 and 1 of the group; other values are ignored.
    if (const int error = in.u8(); error == 1 || error == 2) m_game.world.Tell({Errors, error - 1});
}

void Lotto::ShowTestResults() {
    // Add appends, so the old rows go first. After sorting, draw 19 is on top and draw 0 at the
    // bottom.
    m_winners = {};
    for (int draw = 0; draw < 20; ++draw)
        m_winners.Add({.year = 2016, .draw = draw, .rank = 1, .amount = 10'000, .name = "hi"});
    ShowWinners({.amount = 100'000,
                 .earlierAmount = 10'000,
                 .draw = 1,
                 .first = {1, 2, 18, 20},
                 .others = {2, 18, 20}});
}
