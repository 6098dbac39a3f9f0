/*
 * Shows the hero's deeds one page at a time. An NPC or the page buttons call Ask, which only sends
 * the request; the window opens when the server's first packet arrives. That packet empties the
 * list and sets the page numbers, and then each further packet adds one row. Closing the window
 * gives up the request, so a late answer doesn't open it again.
 */
#include "EventGames/Archives.h"

#include "Play/NpcServices.h"
#include "Support/At.h"

#include <bit>
#include <chrono>

namespace {

constexpr int Main = 193, Kinds = 237; // group of texts
constexpr int Rows = 15;               // on a page

// Numbers of the pictures. Each button has four.
constexpr std::string_view Set = "event_order";
enum Picture { Board, CrossButton, CloseWord = 5, BackButton = 9, NextButton = 13 };

// The server counts days from the end of 1899. The time of day follows the point.
std::string DateText(double days) {
    using namespace std::chrono;
    constexpr double last = 2'958'465; // the end of the year 9999
    // Written as a negation so that NaN is refused too; it would pass a test for days < 0 || days
    // > last. The check must come before the cast to int, which is undefined for values that don't
    // fit. For example, 45292.75 gives 2024/01/01, and the .75 is dropped.
    if (!(days >= 0 && days <= last)) return {};
    const year_month_day date{sys_days{1899y / 12 / 30} + std::chrono::days{static_cast<int>(days)}};
    return Sprintf("%d/%02d/%02d", static_cast<int>(date.year()), static_cast<unsigned>(date.month()),
                   static_cast<unsigned>(date.day()));
}

} // namespace

Archives::Archives(const GameTools& game)
    : EventScreen{game,
                  {.id = Id,
                   .images = {{std::string{Set}, "data\\Event\\event_order.dat", ImageFile::List}},
                   .size = Screen}},
      m_packets{game.net.game(), *this}, m_service{game.services.Provide(
                                             NpcService::Archives, [this](const NpcCall& call) {
                                                 // The choice made at the NPC is used as the number
                                                 // of the page.
                                                 Ask(static_cast<std::uint32_t>(call.choice));
                                             })} {
    m_packets.Attach({{Main, 2, &Archives::RecvCharArchivesPutBegin},
                      {Main, 3, &Archives::RecvCharArchivesPutList},
                      {Main, 4, [](Archives&) {}}}); // nothing follows the last row
    AddControls();
}

void Archives::AddControls() {
    const auto close = [this] { Hide(); };
    // For -1 the cast wraps round, and so does the unsigned sum: page 3 plus 4294967295 is page 2.
    // MayTurn keeps Back disabled on page 1, so page 0 isn't asked for.
    const auto turn = [this](int by) { return [this, by] { Ask(m_page + static_cast<std::uint32_t>(by)); }; };
    const auto mayTurn = [this](int by) { return RowOptions{.enabled = [this, by] { return MayTurn(by); }}; };
    Pictures({{{Set, 0, Board}, {260, 0}}});
    Buttons({{"Exit", {513, 3}, Look(Set, CrossButton), close, {.key = Key::Escape}},
             {"Close", {481, 411}, Look(Set, CloseWord), close},
             {"Back", {370, 419}, Look(Set, BackButton), turn(-1), mayTurn(-1)},
             {"Next", {451, 419}, Look(Set, NextButton), turn(1), mayTurn(1)}});
    // The return type is spelled out because the lambda would otherwise copy a whole deed for
    // every text.
    const auto deed = [this](int row) -> const Deed& { return At(m_deeds, row); };
    // A short last page leaves rows empty. The condition hides them and so keeps the texts from
    // reading past the end of m_deeds.
    const RowOptions rows{.count = Rows, .step = {0, 19}, .when = [this](int row) {
                              return static_cast<std::size_t>(row) < m_deeds.size();
                          }};
    constexpr auto centre = Align::Centre;
    Texts({{[deed](int row) { return deed(row).date; }, {300, 119}, centre, "$3", rows},
           {[deed](int row) { return deed(row).name; }, {385, 119}, centre, "$0", rows},
           {[this, deed](int row) {
                return Text(TextId{Kinds, deed(row).kind});
            },
            {461, 119},
            centre,
            "",
            rows},
           {[deed](int row) { return std::to_string(deed(row).value); }, {504, 119}, centre, "$0", rows},
           {[this] { return Sprintf("$6 %d$0 / %d", m_page, m_pages); }, {415, 422}, centre}});
}

void Archives::OnClose() {
    EventScreen::OnClose();
    m_asked.GiveUp(m_game.world.now());
    m_deeds.clear();
}

void Archives::Ask(std::uint32_t page) {
    m_asked.Ask(m_game.world.now());
    m_game.net.game().Send(PacketWriter{Main, 1}.u32(page).u32(Rows));
}

bool Archives::MayTurn(int by) const {
    // While an answer is on its way both buttons are disabled, so quick clicks don't ask for
    // several pages. Pages count from 1: on page 3 of 3 only Back works.
    return !m_asked.IsOnItsWay(m_game.world.now()) && (by < 0 ? m_page > 1 : m_page < m_pages);
}

void Archives::RecvCharArchivesPutBegin(PacketReader in) {
    if (!m_asked.Arrives(m_game.world.now())) return;      // the player has closed the list meanwhile
    if (!IsOpen() && m_ui.ask.gameOnScreen() != 0) return; // or has been invited to a game
    m_deeds.clear();
    m_page = in.u32();
    m_pages = in.u32();
    // Must happen before the rows arrive, because they are dropped while the window is closed.
    if (!IsOpen()) m_ui.windows.ShowWindow(1, Id);
}

void Archives::RecvCharArchivesPutList(PacketReader in) {
    // Also drops the rows of an answer that was turned down above, and any beyond the 15 that fit
    // on a page.
    if (!IsOpen() || m_deeds.size() == Rows) return;
    Deed deed;
    deed.kind = in.skip(1).u8();
    deed.value = in.u32();
    deed.name = in.name();
    // The eight bytes are the bit pattern of a double, so they are reinterpreted and not converted
    // as a number.
    deed.date = DateText(std::bit_cast<double>(in.u64()));
    m_deeds.push_back(std::move(deed));
}
