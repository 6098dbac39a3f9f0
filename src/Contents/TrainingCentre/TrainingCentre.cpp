/*
 * Keeps the client's picture of the training centres up to date and sends the player's requests
 * about them. The constructor ties everything together: it attaches the packet handlers, offers
 * the windows, and hooks into drawing, reset, escape and travel. Handlers write what the server
 * tells into `book`, from which the drawing and the requests read. A window such as the one for
 * admission opens when its packet has made a centre the current one, and requests like Pay then
 * act on that centre. Questions take another path: a packet becomes an invitation, whose reply
 * sends the player's answer back.
 */
#include "TrainingCentre/TrainingCentre.h"

#include "Data/PixelFormat.h"
#include "Graphic/DrawImage.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/TextLines.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "TrainingCentre/AuctionWindows.h"
#include "TrainingCentre/GuestWindows.h"
#include "TrainingCentre/OwnerPages.h"
#include "TrainingCentre/OwnerWindows.h"
#include "World/DrawObjects.h"
#include "World/HeroTravel.h"
#include "World/MapObjects.h"

namespace {

constexpr int Doorplate = 27;               // picture of the object
constexpr std::uint64_t Large = 10'000'000; // questions give prices in this unit
// The three kinds of questions share this box, so hiding this one id on departure and on arrival
// is enough for all of them.
constexpr int QuestionBox = WindowId::UxPTC_Trade;
constexpr int Asked = 464; // group of texts
constexpr TextId WantsToBuy{Asked, 53}, WantsToSell{Asked, 54};

} // namespace

// `book` has to be built before `desk` and `auction`, which are given a reference to it. The
// packet handlers, hooks and places are declared after the data, so they are destroyed before it.
TrainingCentre::TrainingCentre(const GameTools& game)
    : book{game.world.texts}, desk{game, book}, auction{game, book}, m_game{game},
      m_buyer{game.invitations.Add({.box = QuestionBox, .whileBusy = true, .closes = Closes::Nothing})},
      m_seller{game.invitations.Add(
          {.box = QuestionBox, .whileBusy = true, .closes = Closes::Nothing, .closeAfter = 10'000})},
      m_owner{game.invitations.Add({.box = QuestionBox,
                                    .option = RequestKind::Groups,
                                    .windows = {WindowId::Lottery, WindowId::Fabrication},
                                    .closes = Closes::Nothing})},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // Makes a handler for packets that name a centre and only have to open a window for it. The
    // window's id is captured by value because the handler outlives this call.
    const auto opens = [](int window) {
        return [window](TrainingCentre& centres, PacketReader in) { centres.Open(window, in); };
    };
    // Packets 20, 24 and 46 all change the current centre, but 24 doesn't open a window.
    m_packets.Attach({
        {177, 1, &TrainingCentre::RecvPtcInfoBasic},
        {177, {4, 6}, [](TrainingCentre&) {}}, // other packets show whether the request was successful
        {177, 13, &TrainingCentre::RecvPtcLevelUp},
        {177, 16, &TrainingCentre::RecvPtcMarkDataStart},
        {177, 17, &TrainingCentre::RecvPtcMarkData},
        {177, 18, &TrainingCentre::RecvPtcMarkDataEnd},
        {177, 19, &TrainingCentre::RecvPtcStaticData},
        {177, 20, opens(WindowId::UxPTCAdmissionUI)},
        {177, 22, &TrainingCentre::RecvPtcDoorplateObject},
        {177, 24, [](TrainingCentre& centres, PacketReader in) { centres.book.Choose(in.u8()); }},
        {177, 27, &TrainingCentre::RecvPtcInfoTitle},
        {177, 28, &TrainingCentre::RecvPtcInfoBoard},
        {177, 30, &TrainingCentre::RecvPtcInfoOptimizeAck},
        {177, 35, &TrainingCentre::RecvPtcMembershipJoinQuestion},
        {177, 38, &TrainingCentre::RecvPtcSellWindow},
        {177, 40, &TrainingCentre::RecvPtcBuyWindow},
        {177, 42, &TrainingCentre::RecvPtcThreeFlowerInfo},
        {177, 44, &TrainingCentre::RecvPtcThreeFlowerUseResult},
        {177, 45, &TrainingCentre::RecvPtcThreeFlowerEnd},
        {177, 46, opens(WindowId::UxPTC_TimeExtend_Entry)},
    });
    m_places.Attach({
        {CharacterPlace::Emblem, &TrainingCentre::DrawDoorplateMark},
        {ResetPlace::Collections, &TrainingCentre::Clear},
        {EscapePlace::TrainingCentre, &TrainingCentre::CloseWindows},
    });
    m_hooks = {
        game.services.Provide(NpcService::TrainingCentre, [this](const NpcCall& call) { OpenBoard(call); }),
        ProvideDialog(game.ui, {QuestionBox}),
        // When the hero leaves the zone, open questions are refused while the server still accepts the
        // answer.
        game.travel.OnDeparture.Add([this](int zone) {
            // The notes have to be sent for the zone that is being left, so this uses the zone
            // passed to the hook.
            SendPtcInfoOptimize(zone);
            m_game.ui.windows.ShowWindow(0, QuestionBox);
        }),
        game.world.OnArrived.Add([this] { m_game.ui.windows.ShowWindow(0, QuestionBox); }),
    };
    // The hooks are moved into `m_hooks`, so that they live as long as this object and not just
    // for one round of the loop.
    for (auto provide : {ProvideGuestWindows, ProvideOwnerPages, ProvideOwnerWindows, ProvideAuctionWindows})
        for (auto& hook : provide(game, *this)) m_hooks.push_back(std::move(hook));
}

// Closes one range of ids and then four windows that are named one by one. The counts are added
// up, so finding an open window doesn't keep the later ones from being closed.
bool TrainingCentre::CloseWindows() {
    auto& windows = m_game.ui.windows;
    int closed = windows.CloseWindowRange(WindowId::UxPTCAdmissionUI, WindowId::UxPTCAuctionChecknPayment);
    for (const int other : {WindowId::UxPTCMemoBoard, WindowId::UxPTCMembership,
                            WindowId::UxPTC_ThreeFlowerEffect, WindowId::UxPTC_TimeExtend_Entry})
        closed += windows.CloseWindowRange(other, other);
    return closed > 0;
}

// The wait for the flower request is dropped too; otherwise a request from before the reset could
// still block SendPtcThreeFlowerUse.
void TrainingCentre::Clear() {
    book.Clear();
    desk.Clear();
    auction.Clear();
    m_flowers.Forget();
}

// When Describe gives no centre, the rest of the packet is left unread. Otherwise the fields must
// be read in exactly this order, because the packet has no names for them.
void TrainingCentre::RecvPtcInfoBasic(PacketReader in) {
    Centre* centre = book.Describe(in.u8());
    if (!centre) return;
    centre->state = in.u8();
    centre->balance = in.u64();
    centre->savings = in.u64();
}

void TrainingCentre::RecvPtcInfoTitle(PacketReader in) {
    constexpr std::size_t longest = 120;
    if (Centre* centre = book.Describe(in.u8())) centre->title = in.text(longest);
}

void TrainingCentre::RecvPtcInfoBoard(PacketReader in) {
    Centre* centre = book.Describe(in.u8());
    if (!centre) return;
    centre->level = in.u8();
    centre->fee = in.u64();
    centre->owner = in.text(13);
    centre->blooms = in.u8() != 0;
}

// The note is only kept here. SendPtcInfoOptimize returns it to the server when the hero leaves
// this zone.
void TrainingCentre::RecvPtcInfoOptimizeAck(PacketReader in) {
    Centre* centre = book.Describe(in.u8());
    if (!centre) return;
    centre->zone = in.u16();
    centre->zoneNote = in.u8();
}

// The packet is sorted by column, not by level: with two levels it would be rate, rate, cost,
// cost, yield, yield. The three loops therefore can't be merged into one.
void TrainingCentre::RecvPtcStaticData(PacketReader in) {
    for (auto& level : book.levels) level.rate = in.u8();
    for (auto& level : book.levels) level.costs = in.u64();
    for (auto& level : book.levels) level.yields = in.u64();
}

void TrainingCentre::RecvPtcLevelUp(PacketReader in) {
    if (Centre* centre = book.Find(in.u8())) centre->level = in.u8();
}

// The packet also has the mark's size, but that is always the same.
void TrainingCentre::RecvPtcMarkDataStart(PacketReader in) {
    // A mark comes as a start, numbered pieces and an end. The start empties the old mark,
    // including its `complete` flag, so pieces of two pictures don't mix.
    if (Centre* centre = book.Find(in.u8())) centre->mark = {};
}

void TrainingCentre::RecvPtcMarkData(PacketReader in) {
    Centre* centre = book.Find(in.u8());
    // Read in a statement of its own, because C++ doesn't fix the order in which the arguments of
    // a call are evaluated. Inside the call to Take, the bytes could be read before the piece's
    // number.
    const std::size_t piece = in.u8();
    if (centre) centre->mark.Take(piece, in.bytes(CentreMark::Piece));
}

void TrainingCentre::RecvPtcMarkDataEnd(PacketReader in) {
    if (Centre* centre = book.Find(in.u8())) centre->mark.complete = true;
}

void TrainingCentre::RecvPtcDoorplateObject(PacketReader in) {
    const int number = in.u8();
    // Braces evaluate from left to right, so the two skipped bytes and x are read before y. With
    // parentheses that order wouldn't be guaranteed.
    const Cell at{in.skip(2).u16(), in.u16()};
    const Centre* centre = book.Find(number);
    if (!centre) return;
    World& world = m_game.world;
    world.log.Print("RECV::P_PTC_DOORPLATE_OBJECT Object >>ID %d, x = %d, y = %d", number, at.x, at.y);
    // The id is made from the centre's number, so a repeated packet finds the earlier object and
    // replaces it instead of adding a second one. DrawDoorplateMark gets the number back from the
    // same id.
    const auto id = LocalObjectBit | static_cast<std::uint32_t>(number);
    if (char_type* old = world.characters.find_char_index_mask29(id)) world.characters.reset_char(*old);
    // Levels count from 1 but the object's variants from 0: a centre of level 1 passes 0.
    if (world.zones.current()) create_map_object(world, id, at, book.NameOf(number), centre->level - 1);
}

void TrainingCentre::DrawDoorplateMark(const RenderTarget& view, const DrawObject& plate) {
    constexpr int head = 55, mostAlpha = 230;
    const char_type& object = *plate.character;
    // The hook also gets other characters. Both tests are needed before the id may be read as a
    // centre's number.
    if (!IsLocalObject(object.id()) || object.identity.pos != Doorplate) return;
    const Centre* centre = book.Find(static_cast<int>(PlainId(object.id())));
    if (!centre || centre->mark.picture.empty()) return;
    // A plate that is fading takes its mark along, and the mark never gets more opaque than 230: a
    // fade at 100 draws with 100, a plate without a fade with 230 instead of 255.
    const int alpha = object.fade.running() ? object.fade.alpha : 255;
    const Size size = CentreMark::PictureSize;
    DrawImgRecordAlpha(view, object.screen() - Point{size.width, head + size.height}, centre->mark.picture,
                       std::min(alpha, mostAlpha), {2, 2});
}

void TrainingCentre::SendPtcInfoOptimize(int zone) {
    // Goes through the whole book, since more than one centre can have the same zone. Each gets a
    // packet with its own note.
    for (const auto& [number, centre] : book.all())
        if (centre.zone == zone)
            m_game.net.game().Send(PacketWriter{177, 29}.u8(number).u16(zone).u8(centre.zoneNote));
}

void TrainingCentre::OpenBoard(const NpcCall& call) {
    // Argument 0 leads to the auction and doesn't open the board. With any other argument the
    // board is shown at once, without waiting for the answer to packet 26.
    if (call.argument == 0) return auction.SendPtcAuctionListRequest();
    m_game.net.game().Send({177, 26});
    m_game.ui.windows.ShowWindow(1, WindowId::UxPTCMemoBoard);
}

void TrainingCentre::Open(int window, PacketReader in) {
    // The order matters: when the centre can't be chosen, && skips Arrives, and the window stays
    // closed.
    if (book.Choose(in.u8()) && m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(1, window);
}

// Entering (3) and staying longer (47) differ only in a zero byte before the hours. The price is
// the fee times the hours, so a fee of 50,000 for 3 hours sends 150,000. `hours` is used as it is,
// so callers must keep it between 1 and MostHours.
void TrainingCentre::Pay(int sub, int hours) {
    const Centre* centre = book.current();
    if (!centre) return;
    PacketWriter packet{177, sub};
    packet.u8(centre->number);
    if (sub == 3) packet.u8(0);
    m_game.net.game().Send(packet.u8(hours).u64(centre->fee * static_cast<unsigned>(hours)));
}

void TrainingCentre::SendPtcMemoRequest(int number) {
    // Starts the wait that Open later checks through Arrives, before the request is sent.
    m_game.world.choice.Await();
    m_game.net.game().Send(PacketWriter{177, 25}.u8(number));
}

// Questions.

void TrainingCentre::Ask(const Invitation& from, std::string_view question, const Invitations::Reply& reply) {
    // Breaks the question into lines for the box. The texts can contain a real line break or a
    // backslash followed by n, and both split. Each part is then wrapped to the columns; `last` is
    // one past the end, so 0 and 30 give 30 characters.
    constexpr int columns = 34;
    std::vector<std::string> lines;
    for (const auto& part : SplitStringMulti(question, {"\n", "\\n"}))
        for (const auto& [first, last] : BreakLines(part, columns))
            lines.push_back(part.substr(first, last - first));
    m_game.invitations.Receive(from, std::move(lines), reply);
}

// Asks the owner, who would receive the money. Rounding down is right here: 29,999,999 is shown as
// 2 units, so the question doesn't promise more than the price.
void TrainingCentre::RecvPtcSellWindow(PacketReader in) {
    const auto name = in.text(13);
    const auto price = in.u64() / Large;
    Ask(m_buyer, Sprintf(m_game.world.texts.GetGameText(WantsToBuy), name, price), [this](bool yes) {
        m_game.net.game().Send(PacketWriter{177, 39}.u32(yes));
    });
}

// Here this player is the one who pays, so 20,000,001 is shown as 3 units and exactly 20,000,000
// as 2. The reply runs after this handler has returned, which is why it captures the number by
// value.
void TrainingCentre::RecvPtcBuyWindow(PacketReader in) {
    const int number = in.u8();
    const auto price = in.u64();
    // Rounded down, the question could hide almost ten million from the player who pays.
    const auto most = price / Large + (price % Large != 0);
    Ask(m_seller, Sprintf(m_game.world.texts.GetGameText(WantsToSell), book.NameOf(number), most),
        [this, number](bool yes) {
            m_game.net.game().Send(PacketWriter{177, 41}.u8(number).u32(yes));
        });
}

void TrainingCentre::RecvPtcMembershipJoinQuestion(PacketReader in) {
    constexpr TextId whether{Asked, 66}, advice{Asked, 67};
    const int question = in.u8();
    if (question == 0) return;
    // The name is whatever is left of the packet, so it has to be read last. These lines don't go
    // through Ask and aren't wrapped there.
    std::vector<std::string> lines{Sprintf(m_game.world.texts.GetGameText(whether), in.rest())};
    for (auto& line : GameLines(m_game.ui, advice, 3)) lines.push_back(std::move(line));
    m_game.invitations.Receive(m_owner, std::move(lines), [this, question](bool yes) {
        m_game.net.game().Send(PacketWriter{177, 36}.u8(question).u8(yes));
    });
}

// The effect for all guests.

void TrainingCentre::RecvPtcThreeFlowerInfo(PacketReader in) {
    Centre* centre = book.current();
    if (!centre) return;
    // The packet's first byte is skipped, and the count goes to the current centre.
    centre->flowers = in.skip(1).u8();
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(1, WindowId::UxPTC_ThreeFlowerEffect);
}

void TrainingCentre::RecvPtcThreeFlowerUseResult(PacketReader in) {
    // Comes before the checks, so that a refusal also ends the wait and the player can try again.
    m_flowers.Take();
    Centre* centre = book.Find(in.u8());
    // Only result 0 counts as success. If the player has moved on to another centre since, nothing
    // is changed.
    if (in.u8() != 0 || !centre || centre != book.current()) return;
    centre->flowers = std::max(0, centre->flowers - 1);
    centre->blooms = true;
}

void TrainingCentre::RecvPtcThreeFlowerEnd(PacketReader in) {
    if (Centre* centre = book.Find(in.u8())) centre->blooms = false;
}

void TrainingCentre::SendPtcThreeFlowerUse() {
    constexpr TextId alreadyThere{575, 9};
    const Centre* centre = book.current();
    if (!centre || centre->blooms) return m_game.world.Tell(alreadyThere, NoticeColour::Blue);
    const auto now = m_game.world.now();
    // A second press while the first request is on its way is ignored, so it can't use up two
    // flowers.
    if (m_flowers.IsOnItsWay(now)) return;
    m_flowers.Ask(now);
    m_game.ui.presses.Changed();
    m_game.net.game().Send(PacketWriter{177, 43}.u8(centre->number));
}
