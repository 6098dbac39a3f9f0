/*
 * Handles both sides of a visit between buddies over packet 90. For the traveller the server sends
 * a list between Begin and End, the window opens, and GoTo or Leave answers. For the host a
 * request opens a dialog whose answer goes back as Ok or Cancel. Both sides share m_limit, which
 * Update watches, while m_chooses and m_requester tell which side still owes an answer. They are
 * cleared before a window closes wherever its closing must not send one.
 */
#include "Letters/BuddyVisits.h"

#include "Interface/Dialog.h"
#include "Letters/BudyWarp.h"
#include "Letters/Letters.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Support/GameText.h"
#include "World/Items/ItemRequests.h"

namespace {

constexpr int Texts = 257, ComesToYou = 4, IsNotOnline = 6;
// The same as the longest time a Timelimit packet can set: one byte of seconds, 255 * 1000.
constexpr Milliseconds LongestLimit = 255'000;

// Sub commands for both directions.
enum Sub {
    // The values go over the network and count up from 1 to 18 for Houseless, so a new entry in
    // the middle would shift all that follow.
    Begin = 1,
    List,
    End,
    Name,
    Request,
    Ok,
    Cancel,
    Timeover,
    Disable,
    Fail,
    Exit,
    Ans,
    Timelimit,
    Check,
    Logout,
    Levellimit,
    PkCancel,
    Houseless
};

void SendBuddyWarp(const GameTools& game, const PacketWriter& packet, const char* name) {
    game.net.game().Send(packet);
    game.world.log.Print("SEND::P_BUDDY_WARP_%s", name);
}

} // namespace

BuddyVisits::BuddyVisits(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // The seven outcomes share one handler, which tells them apart by the packet's sub command.
    // Timelimit carries seconds: a byte of 30 sets the limit 30,000 milliseconds from now.
    m_packets.Attach({
        {90, Begin, &BuddyVisits::RecvBegin},
        {90, List, &BuddyVisits::RecvList},
        {90, End, &BuddyVisits::RecvEnd},
        {90, Request, &BuddyVisits::RecvRequest},
        {90, {Ok, Cancel, Timeover, Disable, Fail, PkCancel, Houseless}, &BuddyVisits::RecvOutcome},
        {90, Timelimit,
         [](BuddyVisits& visits, PacketReader in) {
             visits.m_limit = visits.m_game.world.now() + in.u8() * 1000;
         }},
        {90, Check, &BuddyVisits::RecvCheck},
        {90, Logout, [](BuddyVisits& visits) { visits.Tell(IsNotOnline); }},
        {90, Levellimit, &BuddyVisits::RecvLevellimit},
    });
    m_places.Attach({
        {MovePlace::HeroDone, &BuddyVisits::Update},
        {ResetPlace::Letters, &BuddyVisits::Reset},
    });
    m_visit = game.invitations.Add(
        {.box = WindowId::BudyWarpAgree,
         .withdraws = {WindowId::ItemTradeAgree, WindowId::PartyAgree, WindowId::AllianceAgree,
                       WindowId::MatchAgree, WindowId::BuddyAgree, WindowId::RaidPartyAgree,
                       WindowId::GuildFrontWin},
         .whileSelling = true,
         .closes = Closes::Windows});
    m_hooks = {game.ui.windows.Provide<BudyWarp>(*this), ProvideDialog(game.ui, {WindowId::BudyWarpAgree})};
}

// The request is dropped without an answer, but if the player is still choosing, closing the
// window leads to Leave, which sends EXIT.
void BuddyVisits::Reset() {
    CloseRequest();
    m_game.ui.windows.ShowWindow(0, BudyWarp::Id);
    m_buddies.Clear();
    m_limit.reset();
}

void BuddyVisits::Tell(int text) { m_game.world.Tell({Texts, text}); }

// The player wants to travel to a buddy.

void BuddyVisits::GoTo(const std::string& name) {
    constexpr std::uint32_t scroll = 45626;
    // Cleared before the window closes below, since closing calls Leave, which would otherwise
    // send EXIT right after the choice.
    m_chooses = false;
    // The byte before the name is 1 only if the scroll is still the item used last.
    SendBuddyWarp(m_game, PacketWriter{90, Name}.u8(m_game.itemRequests.lastUsed == scroll).name(name),
                  "NAME");
    SendBuddyWarp(m_game, {90, Ans}, "ANS");
    m_game.ui.windows.ShowWindow(0, BudyWarp::Id);
}

void BuddyVisits::Leave() {
    // Leave runs on every closing of the window, so the flag makes sure that EXIT goes out once
    // and not after a choice.
    if (!std::exchange(m_chooses, false)) return;
    SendBuddyWarp(m_game, {90, Exit}, "EXIT");
    m_limit.reset();
}

void BuddyVisits::RecvBegin() {
    m_buddies.Begin();
    m_game.ui.windows.ShowWindow(0, WindowId::Letter);
}

void BuddyVisits::RecvList(PacketReader in) {
    auto [blocked, name] = Acquaintance::Read(in);
    // Blocked players and empty names are left out, so the window can show fewer names than the
    // server sent.
    if (!blocked && !name.empty()) m_buddies.Add(std::move(name));
}

void BuddyVisits::RecvEnd() {
    m_buddies.End();
    // Set before the window is tried, because Leave does nothing without it. If the hero can't
    // choose now or the window doesn't open, the server gets EXIT at once.
    m_chooses = true;
    if (!m_game.world.choice.Arrives() || !m_game.ui.windows.ShowWindow(1, BudyWarp::Id)) Leave();
    m_game.world.log.Print("RECV::P_BUDDY_WARP_END list_num %d", buddies().size());
}

// A buddy wants to come to the hero.

void BuddyVisits::RecvRequest(PacketReader in) {
    const int kind = in.u8();
    const auto name = in.name();
    m_game.world.log.Print("RECV::P_BUDDY_WARP_REQUEST name %s", GameText{name});
    // ANS goes out for each request, even for one that is refused in the next line.
    SendBuddyWarp(m_game, {90, Ans}, "ANS");
    // The second request is cancelled, while the first keeps its kind, its dialog and its limit.
    if (m_requester) return SendCancel(); // only one request at a time
    m_requester = kind;
    const auto answer = [this](bool yes) { Answer(yes); };
    if (!m_game.invitations.Receive(m_visit, {name, m_game.chat.Text(Texts, ComesToYou)}, answer)) return;
    // Holds until a Timelimit packet replaces it.
    m_limit = m_game.world.now() + LongestLimit;
}

void BuddyVisits::Answer(bool yes) {
    // Taking the kind out first makes a second answer do nothing, for example when the dialog
    // closes after a button was pressed.
    const auto kind = std::exchange(m_requester, std::nullopt);
    if (!kind) return;
    m_limit.reset();
    if (yes)
        SendBuddyWarp(m_game, PacketWriter{90, Ok}.u8(static_cast<unsigned>(*kind)), "OK");
    else
        SendCancel();
}

void BuddyVisits::SendCancel() {
    constexpr int stayed = 2;
    SendBuddyWarp(m_game, {90, Cancel}, "CANCEL");
    Tell(stayed);
}

void BuddyVisits::CloseRequest() {
    // The order matters: closing the dialog answers no, and without a requester Answer returns
    // before it sends CANCEL.
    m_requester.reset();
    m_game.ui.windows.ShowWindow(0, WindowId::BudyWarpAgree);
}

void BuddyVisits::Update() {
    if (!m_limit || m_game.world.now() < *m_limit) return;
    // Cleared first, so TIMEOVER is sent once and not on each further call. The requester stays,
    // so an open dialog also sends CANCEL as it closes.
    m_limit.reset();
    SendBuddyWarp(m_game, {90, Timeover}, "TIMEOVER");
    m_game.ui.windows.ShowWindow(0, WindowId::BudyWarpAgree); // closing the dialog answers no
}

void BuddyVisits::RecvCheck() {
    // A request that is still open is answered with CANCEL by this, before CHECK goes out.
    m_game.ui.windows.ShowWindow(0, WindowId::BudyWarpAgree);
    SendBuddyWarp(m_game, {90, Check}, "CHECK");
}

void BuddyVisits::RecvLevellimit(PacketReader in) {
    constexpr int tooLow = 7;
    const int level = in.u16();
    m_game.world.log.Print("RECV::P_BUDDY_WARP_LEVELLIMIT level = %d", level);
    m_game.world.Tell({Texts, tooLow}, NoticeColour::Red, level);
}

// The end of the request, for both players.
void BuddyVisits::RecvOutcome(PacketReader in) {
    constexpr std::pair<int, int> texts[] = {{Timeover, 0}, {Fail, 1}, {Cancel, 3}, {Disable, 5}};
    const int outcome = in.sub();
    // Ok, PkCancel and Houseless have no text here; the last two get theirs from SendCancel.
    for (const auto& [sub, text] : texts)
        if (sub == outcome) Tell(text);
    m_limit.reset();
    if (outcome == Timeover) CloseRequest();
    if (outcome == PkCancel || outcome == Houseless) {
        SendCancel();
        CloseRequest();
    }
    if (outcome == Fail) {
        // As in GoTo, cleared before closing so that no EXIT follows a journey the server has
        // already ended.
        m_chooses = false;
        m_game.ui.windows.ShowWindow(0, BudyWarp::Id);
    }
}
