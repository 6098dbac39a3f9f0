/*
 * Keeps the hero's letters, buddies and blocked names in step with the server and decides which
 * page of the Letter window is shown. AskForLists sends two requests, and the Recv methods fill
 * the lists until ShowLists can open the window. Read shows a text that is already stored or
 * requests it; its pieces gather in m_arriving until RecvEnd puts them into the heading. The open
 * letter is remembered by its number in m_open, because rows are replaced and erased while the
 * window is in use.
 */
#include "Letters/Letters.h"

#include "Letters/Letter.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"

namespace {

constexpr TextId ButtonName{323, 4};
enum Command { Write = 2, Open = 4, List, Delete = 12 };
void SendCharMessenger(CFenNetMngr& net, Command command, int letter) {
    net.game().Send(PacketWriter{191, command}.u8(static_cast<unsigned>(letter)));
}
void SendCharMessengerWrite(CFenNetMngr& net, std::uint32_t mark, const std::string& to,
                            const std::string& text) {
    net.game().Send(PacketWriter{191, Write}.u32(mark).name(to).text(text, Letters::LongestText + 1));
}
void SendCharBuddyGetList(CFenNetMngr& net, XLog& log) {
    net.game().Send({192, 1});
    log.Write("SEND::P_CHAR_BUDDY_GET_LIST");
}

} // namespace

Acquaintance Acquaintance::Read(PacketReader in) {
    const bool blocked = in.u8() != 0;
    return {blocked, in.name()};
}

Letters::Letters(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // A text comes as 6, 7 and 8 of group 191: empty the buffer, add a piece, finish. The list of
    // letters follows the same pattern with 9, 10 and 11, and the buddies with 2, 3 and 4 of group
    // 192.
    m_packets.Attach({
        {191, 6, [](Letters& letters) { letters.m_arriving.clear(); }},
        {191, 7, &Letters::RecvMsg},
        {191, 8, &Letters::RecvEnd},
        {191, 9, [](Letters& letters) { letters.m_letters.Begin(); }},
        {191, 10, &Letters::RecvList},
        {191, 11, &Letters::RecvListEnd},
        {191, 14, &Letters::RecvAlram},
        {191, 15, &Letters::RecvXmasCard},
        {192, 2, &Letters::RecvBuddyListBegin},
        {192, 3, &Letters::RecvBuddyList},
        {192, 4, &Letters::RecvBuddyListEnd},
        {192, 6, &Letters::RecvBuddyReq},
    });
    m_places.Attach({
        {ResetPlace::Letters, &Letters::Reset},
    });
    m_invitation = game.invitations.Add({.box = WindowId::BuddyAgree,
                                         .option = RequestKind::Buddies,
                                         .whileSelling = true,
                                         .closes = Closes::Nothing});
    m_hooks = {game.ui.windows.Provide<Letter>(*this), ProvideDialog(game.ui, {WindowId::BuddyAgree}),
               game.ui.windows.AddRows(WindowId::WellPaper, "Letters", [this](Controls& bar) {
                   bar.Buttons({{BarButtonId::Letters,
                                 {178, 83},
                                 BarButton(9),
                                 [this] { Toggle(); },
                                 {.hoverText = ButtonName}}});
               })};
}

// The cast relies on Letter::Mode and Letters::Mode giving Lists, Writing and Reading the same
// numbers (1, 2, 3), so change both enums together. Closed is 0, the number with which Show closes
// the window.
Letters::Mode Letters::mode() const {
    const auto shown = m_game.ui.windows.GetWindow(Letter::Id);
    return shown && shown->IsOpenFlag() ? static_cast<Mode>(shown->mode()) : Closed;
}

void Letters::Show(Mode mode) { m_game.ui.windows.ShowWindow(mode, Letter::Id); }

void Letters::Reset() {
    Show(Closed);
    m_letters.Clear();
    m_buddies.Clear();
    m_blocked.Clear();
    m_arriving.clear();
    m_open = -1;
    m_alarm = false;
    m_lists.Forget();
}

// The pointer holds until the rows change, so look the letter up again for each packet.
Letters::Heading* Letters::Find(int number) {
    const auto found = std::ranges::find(m_letters.rows, number, &Heading::number);
    return found == m_letters.rows.end() ? nullptr : &*found;
}
// Numbers are read from one unsigned byte, so an m_open of -1 matches no letter and gives null.
const Letters::Heading* Letters::open() const {
    const auto found = std::ranges::find(letters(), m_open, &Heading::number);
    return found == letters().end() ? nullptr : &*found;
}

void Letters::AskForLists() {
    // Two answers are awaited: one ends in RecvListEnd, the other in RecvBuddyListEnd, which
    // covers both buddies and blocked names. Each of them calls ShowLists once.
    for (int list = 0; list < 2; ++list) m_lists.Ask(m_game.world.now());
    m_game.net.game().Send({191, List});
    SendCharBuddyGetList(m_game.net, m_game.world.log);
}

// The window opens when all lists have arrived. The same button closes it.
void Letters::Toggle() {
    if (mode() == Closed)
        AskForLists();
    else
        Show(Closed);
}

void Letters::Read(std::size_t letter) {
    if (letter >= letters().size()) return;
    auto& heading = m_letters.rows[letter];
    // Set before the text is there, so that RecvEnd can tell whether the player still wants it. If
    // two letters are picked in quick succession, the first text is stored but not shown.
    m_open = heading.number;
    if (heading.text) return Show(Reading);
    const auto now = m_game.world.now();
    if (heading.answer.IsOnItsWay(now)) return;
    heading.answer.Ask(now);
    SendCharMessenger(m_game.net, Open, heading.number);
}

void Letters::ReadNext(int direction) {
    const auto* current = open();
    if (!current) return;
    // Signed on purpose: place 0 with -1 gives -1, and place 2 of 3 with 1 gives 3. Both fail the
    // test below, so the open letter stays.
    const auto next = current - letters().data() + direction;
    if (next >= 0 && next < std::ssize(letters())) Read(static_cast<std::size_t>(next));
}

bool Letters::Send(const std::string& to, const std::string& text) {
    constexpr int noRecipient = 0, noText = 1;
    if (to.empty() || text.empty()) {
        m_game.world.Tell({290, to.empty() ? noRecipient : noText});
        return false;
    }
    // Each factor is below 32768, so the product is at most 32767 * 32767 = 1073676289 and fits
    // into 32 bits.
    const auto mark = static_cast<std::uint32_t>(m_game.world.random.Below(32'768)) *
                      static_cast<std::uint32_t>(m_game.world.random.Below(32'768));
    SendCharMessengerWrite(m_game.net, mark, to, text);
    Show(Lists);
    return true;
}

void Letters::GoBack() {
    // After an alarm the lists are out of date. The window has to close before they are requested,
    // because ShowLists opens it only from Closed.
    if (!std::exchange(m_alarm, false)) return Show(Lists);
    Show(Closed);
    AskForLists();
}

void Letters::DeleteOpen() {
    const auto* letter = open();
    if (!letter) return;
    SendCharMessenger(m_game.net, Delete, letter->number);
    m_game.ui.presses.Changed(); // the second half of a double click would delete the next letter, unread
    auto& rest = m_letters.rows;
    // Worked out before erase, which invalidates the pointer. The letter that moves up becomes the
    // open one, or the new last one if the end was deleted: of 3 letters, deleting place 2 gives
    // min(2, 1) = 1.
    const auto place = letter - rest.data();
    rest.erase(rest.begin() + place);
    m_open = rest.empty() ? -1 : rest[std::min<std::size_t>(place, rest.size() - 1)].number;
}

void Letters::Forget(const std::string& name) {
    m_game.chat.SubmitChatLine("/buddy del " + name);
    // The name goes from both lists at once, without waiting for an answer to the chat command.
    std::erase(m_buddies.rows, name);
    std::erase(m_blocked.rows, name);
}

// Packets of the server.

void Letters::RecvMsg(PacketReader in) {
    // The buffer never grows past this size, so the subtraction below can't wrap. With 500 bytes
    // stored, a piece of 80 adds only 12.
    constexpr std::size_t longest = 512;
    const auto length = in.skip(1).u8();
    const auto part = in.bytes(length);
    m_arriving.append(reinterpret_cast<const char*>(part.data()),
                      std::min(part.size(), longest - m_arriving.size()));
}

// The player may have closed the window meanwhile, or started to write.
void Letters::RecvEnd(PacketReader in) {
    constexpr std::size_t longest = 107;
    // The buffer is emptied even when the letter has been deleted meanwhile.
    const auto text = std::exchange(m_arriving, {});
    auto* letter = Find(in.u8());
    if (!letter) return;
    letter->text = CutText(std::string_view{text}.substr(0, text.find('\0')), longest);
    letter->unread = false;
    if (letter->number == m_open && (mode() == Lists || mode() == Reading)) Show(Reading);
}

void Letters::RecvList(PacketReader in) {
    // Braced initialisers run from left to right, so the number is read before the unread flag, as
    // the packet has them.
    Heading heading{.number = in.u8(), .unread = in.u8() != 0};
    heading.sender = in.name();
    if (std::ranges::count(m_letters.arriving, heading.number, &Heading::number) == 0)
        m_letters.Add(std::move(heading));
}

void Letters::RecvListEnd() {
    m_letters.End();
    ShowLists();
}

void Letters::ShowLists() {
    // Arrives stands first so that the answer is registered even while the window is open. In that
    // case the page stays as it is.
    if (m_lists.Arrives(m_game.world.now()) && mode() == Closed) Show(Lists);
}

void Letters::RecvAlram() {
    constexpr int bell = 304;
    m_game.ui.playSound(bell);
    // On the lists page the rows are refreshed in place. While reading or writing, the news waits
    // for GoBack; a closed window needs no mark, since Toggle asks for the lists anyway.
    if (mode() == Lists)
        AskForLists();
    else
        m_alarm = mode() != Closed;
}

void Letters::RecvXmasCard() {
    if (!m_game.world.choice.Arrives()) return;
    AskForLists();
    // The window is already open when the lists arrive, so ShowLists doesn't replace the writing
    // page.
    if (mode() != Writing) Show(Writing);
}

void Letters::RecvBuddyListBegin() {
    m_buddies.Begin();
    m_blocked.Begin();
}

void Letters::RecvBuddyList(PacketReader in) {
    auto [isBlocked, name] = Acquaintance::Read(in);
    auto& list = isBlocked ? m_blocked : m_buddies;
    if (!name.empty()) list.Add(std::move(name));
}

void Letters::RecvBuddyListEnd() {
    m_buddies.End();
    m_blocked.End();
    ShowLists();
}

void Letters::RecvBuddyReq(PacketReader in) {
    // Copied into the callback below, because the player answers after this packet has been
    // handled.
    const auto character = in.u32();
    auto lines = GameLines(m_game.ui, {356, 0}, 3);
    lines[0] = Sprintf(lines[0], in.name());
    m_game.invitations.Receive(m_invitation, std::move(lines), [this, character](bool yes) {
        m_game.net.game().Send(PacketWriter{192, 7}.u32(character).u8(yes));
        m_game.world.log.Print("SEND::P_CHAR_BUDDY_ANS %d flag %d", character, yes);
    });
}
