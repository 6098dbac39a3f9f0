/*
 * Carries the talk with the server about warping to a buddy, for the one who travels and the one
 * who is asked. The traveller's part runs from Begin over List to End, then GoTo sends a name or
 * Leave gives up. The other part runs from RecvRequest to Answer, with a time limit in between. A
 * single m_limit serves both parts and is tested in Update, and an outcome from the server clears
 * it whichever part is under way.
 */
#include "Letters/BuddyWarp.h"

#include "Interface/Dialog.h"
#include "Letters/BudyWarp.h"
#include "Letters/Letters.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Support/GameText.h"
#include "World/Items/ItemRequests.h"

namespace {

constexpr int Texts = 257, ComesToYou = 4, IsNotOnline = 6;
// In milliseconds, and equal to the highest value of the one byte that Timelimit brings, 255
// seconds.
constexpr Milliseconds LongestLimit = 255'000;

// Sub commands for both directions.
enum Sub {
    // Sent and received as numbers, from 1 for Begin to 18 for Houseless; their order here is part
    // of the protocol.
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

BuddyWarp::BuddyWarp(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // RecvOutcome is attached to seven sub commands and asks the packet which one came. The
    // handler for Timelimit turns seconds into milliseconds, so 10 becomes 10,000, and replaces a
    // limit that already runs.
    m_packets.Attach({
        {90, Begin, &BuddyWarp::RecvBegin},
        {90, List, &BuddyWarp::RecvList},
        {90, End, &BuddyWarp::RecvEnd},
        {90, Request, &BuddyWarp::RecvRequest},
        {90, {Ok, Cancel, Timeover, Disable, Fail, PkCancel, Houseless}, &BuddyWarp::RecvOutcome},
        {90, Timelimit,
         [](BuddyWarp& warp, PacketReader in) { warp.m_limit = warp.m_game.world.now() + in.u8() * 1000; }},
        {90, Check, &BuddyWarp::RecvCheck},
        {90, Logout, [](BuddyWarp& warp) { warp.Tell(IsNotOnline); }},
        {90, Levellimit, &BuddyWarp::RecvLevellimit},
    });
    m_places.Attach({
        {MovePlace::HeroDone, &BuddyWarp::Update},
        {ResetPlace::Letters, &BuddyWarp::Reset},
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

// CloseRequest comes first and forgets the requester, so a player who is waiting gets no answer
// from a reset.
void BuddyWarp::Reset() {
    CloseRequest();
    m_game.ui.windows.ShowWindow(0, BudyWarp::Id);
    m_buddies.Clear();
    m_limit.reset();
}

void BuddyWarp::Tell(int text) { m_game.world.Tell({Texts, text}); }

// The player wants to travel to a buddy.

void BuddyWarp::GoTo(const std::string& name) {
    constexpr std::uint32_t scroll = 45626;
    // The choice is over before the window closes, so a Leave during the closing finds nothing to
    // give up and sends no EXIT.
    m_chooses = false;
    // Tells the server with a 1 or 0 whether the scroll was the last item used, then the buddy's
    // name; ANS follows as a packet of its own.
    SendBuddyWarp(m_game, PacketWriter{90, Name}.u8(m_game.itemRequests.lastUsed == scroll).name(name),
                  "NAME");
    SendBuddyWarp(m_game, {90, Ans}, "ANS");
    m_game.ui.windows.ShowWindow(0, BudyWarp::Id);
}

void BuddyWarp::Leave() {
    // Reads and clears the flag in one step. A second call, or one after GoTo, returns here and
    // leaves m_limit alone.
    if (!std::exchange(m_chooses, false)) return;
    SendBuddyWarp(m_game, {90, Exit}, "EXIT");
    m_limit.reset();
}

void BuddyWarp::RecvBegin() {
    m_buddies.Begin();
    m_game.ui.windows.ShowWindow(0, WindowId::Letter);
}

void BuddyWarp::RecvList(PacketReader in) {
    auto [blocked, name] = Acquaintance::Read(in);
    // Only names that are neither blocked nor empty can be chosen.
    if (!blocked && !name.empty()) m_buddies.Add(std::move(name));
}

void BuddyWarp::RecvEnd() {
    m_buddies.End();
    // Leave needs this flag to send EXIT, so it is set even when the next line gives up at once.
    m_chooses = true;
    if (!m_game.world.choice.Arrives() || !m_game.ui.windows.ShowWindow(1, BudyWarp::Id)) Leave();
    m_game.world.log.Print("RECV::P_BUDDY_WARP_END list_num %d", buddies().size());
}

// A buddy wants to come to the hero.

void BuddyWarp::RecvRequest(PacketReader in) {
    const int kind = in.u8();
    const auto name = in.name();
    m_game.world.log.Print("RECV::P_BUDDY_WARP_REQUEST name %s", GameText{name});
    SendBuddyWarp(m_game, {90, Ans}, "ANS");
    // m_requester keeps the first player's kind; the newcomer gets ANS and then CANCEL, and the
    // hero reads that text too.
    if (m_requester) return SendCancel(); // only one request at a time
    // Stored before the invitation is shown, because Answer ignores an answer while no requester
    // is set.
    m_requester = kind;
    const auto answer = [this](bool yes) { Answer(yes); };
    // Without an accepted invitation no limit starts, so Update has nothing to time out.
    if (!m_game.invitations.Receive(m_visit, {name, m_game.chat.Text(Texts, ComesToYou)}, answer)) return;
    m_limit = m_game.world.now() + LongestLimit;
}

void BuddyWarp::Answer(bool yes) {
    // The exchange lets one answer through for each request; later ones, such as the no of a
    // closing dialog, find it empty.
    const auto kind = std::exchange(m_requester, std::nullopt);
    if (!kind) return;
    m_limit.reset();
    if (yes)
        SendBuddyWarp(m_game, PacketWriter{90, Ok}.u8(static_cast<unsigned>(*kind)), "OK");
    else
        SendCancel();
}

void BuddyWarp::SendCancel() {
    constexpr int stayed = 2;
    SendBuddyWarp(m_game, {90, Cancel}, "CANCEL");
    Tell(stayed);
}

void BuddyWarp::CloseRequest() {
    // Must come before the dialog closes: its closing counts as a no, which would send CANCEL if a
    // requester were still set.
    m_requester.reset();
    m_game.ui.windows.ShowWindow(0, WindowId::BudyWarpAgree);
}

void BuddyWarp::Update() {
    // The limit has passed as soon as now equals it. Without a limit nothing happens.
    if (!m_limit || m_game.world.now() < *m_limit) return;
    // Clearing it keeps the next call from sending TIMEOVER again.
    m_limit.reset();
    SendBuddyWarp(m_game, {90, Timeover}, "TIMEOVER");
    m_game.ui.windows.ShowWindow(0, WindowId::BudyWarpAgree); // closing the dialog answers no
}

void BuddyWarp::RecvCheck() {
    // Closing comes first, so the no to a pending request reaches the server ahead of CHECK.
    m_game.ui.windows.ShowWindow(0, WindowId::BudyWarpAgree);
    SendBuddyWarp(m_game, {90, Check}, "CHECK");
}

void BuddyWarp::RecvLevellimit(PacketReader in) {
    constexpr int tooLow = 7;
    const int level = in.u16();
    m_game.world.log.Print("RECV::P_BUDDY_WARP_LEVELLIMIT level = %d", level);
    m_game.world.Tell({Texts, tooLow}, NoticeColour::Red, level);
}

// The end of the request, for both players.
void BuddyWarp::RecvOutcome(PacketReader in) {
    // Pairs of sub command and text number. An outcome that isn't listed, such as Ok, shows
    // nothing from here.
    constexpr std::pair<int, int> texts[] = {{Timeover, 0}, {Fail, 1}, {Cancel, 3}, {Disable, 5}};
    const int outcome = in.sub();
    for (const auto& [sub, text] : texts)
        if (sub == outcome) Tell(text);
    m_limit.reset();
    // The server already knows that the time is over, so the dialog closes without an answer.
    if (outcome == Timeover) CloseRequest();
    // These two are answered with CANCEL, which also tells the hero; CloseRequest then keeps the
    // closing dialog from sending a second one.
    if (outcome == PkCancel || outcome == Houseless) {
        SendCancel();
        CloseRequest();
    }
    if (outcome == Fail) {
        // Lowered before the window closes, for the same reason as in GoTo.
        m_chooses = false;
        m_game.ui.windows.ShowWindow(0, BudyWarp::Id);
    }
}
