/*
 * Turns the player's wishes about received letters into packets of group 114, and the server's
 * answers into the state that the mail window shows. Headings gather in m_arriving and replace the
 * visible list when its end is announced. Reading, taking gold, returning and deleting share
 * m_wish, which remembers the row because the answers don't name it; items are awaited slot by
 * slot in m_taking. A letter counts as open only when the answer for the wanted row has come, and
 * m_open then guards its gold and items. Rows count from 0 here and from 1 in the packets.
 */
#include "Letters/PostBox.h"

#include "Letters/Mail.h"
#include "Play/Items/ItemDetail.h"
#include "Play/NpcServices.h"
#include "Play/PlayController.h"
#include "Support/GameText.h"
#include "World/Items/ItemKinds.h"

#include <bit>
#include <chrono>
#include <cmath>

namespace {

using Refusal::NoRoom;

constexpr ItemContainer Things = ItemContainer::Letter;

// Days since the end of 1899. The fraction is the time of day.
std::string DateOf(double days) {
    using namespace std::chrono;
    constexpr double latest = 200'000;
    // The negated form also turns away NaN, which fails both comparisons. The limits keep the cast
    // to int within range; anything outside gives an empty date.
    if (!(days >= 1 && days < latest)) return {};
    // For 2.75 the whole part is 2 and the rest 0.75 * 1440 = 1080 minutes, so the result is
    // 1900-01-01 18:00.
    const int whole = static_cast<int>(days), minutes = static_cast<int>((days - whole) * 24 * 60);
    const year_month_day day{sys_days{year{1899} / December / 30} + std::chrono::days{whole}};
    return Sprintf("%04d-%02d-%02d %02d:%02d", static_cast<int>(day.year()),
                   static_cast<unsigned>(day.month()), static_cast<unsigned>(day.day()), minutes / 60,
                   minutes % 60);
}

int CategoryOf(int kind) {
    constexpr int moreGoods = 5, charm = 9;
    return CategoryOfKind(kind, kind == moreGoods ? ItemCategory::Goods
                                : kind == charm   ? ItemCategory::Charm
                                                  : ItemCategory::Supplies);
}

} // namespace

PostBox::PostBox(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {114, 2, &PostBox::RecvListAns},
        {114, 3, &PostBox::RecvListEnd},
        {114, 4, &PostBox::RecvRecvDetail},
        {114, 6, &PostBox::RecvItemMoveSuccess},
        {114, 7, &PostBox::RecvItemMoveFail},
        {114, 9,
         [](PostBox& post) {
             // The gold disappears only if the answer belongs to the letter that is still open.
             // Two empty values are equal as well, but without an open letter the gold is already
             // 0.
             if (post.End(Gold) == post.m_open) post.m_content.gold = 0;
         }},
        {114, 10, [](PostBox& post) { post.End(Gold); }},
        {114, 12, [](PostBox& post) { post.parcel.RecvSendSuccess(); }},
        {114, 13, [](PostBox& post, PacketReader in) { post.parcel.RecvSendFail(in); }},
        {114, 14, &PostBox::RecvSendOk},
        {114, 15, [](PostBox& post) { post.m_alarm = post.m_game.world.now(); }},
        {114, {17, 20}, &PostBox::RecvGone},
        {114, 18, &PostBox::RecvDeleteFail},
        {114, 21, &PostBox::RecvReturnFail},
        {114, 22, &PostBox::RecvDetailItem},
        {114, 23, &PostBox::RecvMsg},
    });
    // Regular work hangs on this place: the parcel's own waiting, and the repeated request for a
    // letter whose answer was mixed up with another.
    m_places.Attach({
        {MovePlace::HeroDone, [](PostBox& post) { post.parcel.Update(), post.AskAgain(); }},
        {ResetPlace::Letters, &PostBox::Reset},
    });
    auto& windows = game.ui.windows;
    m_hooks = {windows.Provide<Mail>(game, *this), game.moves.Add(Ways()),
               game.services.Provide(NpcService::PostBox, [this](const NpcCall&) { AskForList(); }),
               game.controller.steps.Add(HeroStep::CloseWindows, [this](HeroFrame& frame) {
                   if (frame.steps) m_game.ui.windows.ShowWindow(0, Mail::Id);
               })};
    AddSign();
}

// A sign beside the button for letters, which blinks at first.
void PostBox::AddSign() {
    m_hooks.push_back(m_game.ui.windows.AddRows(WindowId::WellPaper, "PostBox", [this](Controls& rows) {
        const auto shown = [this] {
            // The sign is visible from 0 to 499 ms, hidden from 500 to 999, and so on. After ten
            // seconds it stays on until a complete list arrives or the post box is reset.
            constexpr Milliseconds blinks = 10'000, blink = 500;
            if (!m_alarm) return false;
            const auto since = m_game.world.now() - *m_alarm;
            return since > blinks || since / blink % 2 == 0;
        };
        rows.onTop = true; // otherwise the chat's last line would hide half of the sign
        rows.Pictures({{{"btn_game_ex2", 0, 10}, {196, 83}, {.when = shown}}});
    }));
}

// Lets items go from the letter into the inventory, but not back. The way exists only while a
// letter is open, and a full inventory is refused before any packet is sent.
std::vector<ItemWay> PostBox::Ways() {
    const Items& items = m_game.world.items;
    return {{.from = Things,
             .to = ItemContainer::Inventory,
             .open = [this] { return m_open.has_value(); },
             .refuses =
                 [&items](const ItemTransfer& t) {
                     return items.Fits(ItemContainer::Inventory, t.item) ? std::nullopt
                                                                         : std::optional{NoRoom};
                 },
             .move = [this](const ItemTransfer& t) { TakeThing(t.from.slot); }}};
}

// Requests of the player. Only one is sent at a time, as the answers don't say to which letter they belong.

bool PostBox::IsBusy() const { return m_wish.IsOnItsWay(m_game.world.now()); }

void PostBox::Begin(Request what, int row, const PacketWriter& packet) {
    m_wish.Ask(m_game.world.now(), {what, row});
    m_game.net.game().Send(packet);
}

// Takes the wish only if it is of the given kind, so an answer to one request can't finish
// another. Without a match the result is empty, and the callers then change no letter.
std::optional<int> PostBox::End(Request what) {
    const auto wish = m_wish.Take([what](const Wish& one) { return one.what == what; });
    return wish ? std::optional{wish->row} : std::nullopt;
}

void PostBox::AskForList() {
    if (m_game.ui.windows.IsShown(Mail::Id)) return Refuse(AlreadyOpen);
    m_game.itemDetail.Close();
    // The window isn't opened here: RecvListEnd does it, and only if this request is still awaited
    // when the list is complete.
    m_list.Ask(m_game.world.now());
    m_game.world.log.Write("[::SEND::] [P_POST_BOX - P_POST_BOX_LIST_REQ]");
    m_game.net.game().Send({114, List});
    m_game.ui.windows.close_all_windows();
}

void PostBox::Choose(int row) {
    const bool again = m_chosen == row;
    // Clearing first covers three cases at once: with row 3 chosen, choosing 3 again or choosing
    // an empty row leaves nothing chosen, and choosing a filled row 5 moves the choice there.
    m_chosen.reset();
    if (!again && !letter(row).empty()) m_chosen = row;
}

void PostBox::Read(int row) {
    if (!letter(row).empty() && !IsBusy()) AskForContent(row);
}

void PostBox::AskAgain() {
    // m_again is set only while m_wanted has a value, and StopReading clears both, so the row can
    // be read here. It is passed by value and survives that clearing.
    if (m_again && m_again->IsOver(m_game.world.now())) AskForContent(*m_wanted);
}

void PostBox::AskForContent(int row) {
    // This has to come first, as it empties the content and the letter's item slots. Sender and
    // title are then filled in from the list, before the server has answered.
    StopReading();
    m_wanted = row;
    m_content = {.sender = letter(row).sender, .title = letter(row).title};
    m_game.world.log.Print("[::SEND::] [P_POST_BOX - P_POST_BOX_RECV_DETAIL] Index : %d ", row + 1);
    Begin(Detail, row, PacketWriter{114, Detail}.u8(static_cast<unsigned>(row + 1)));
}

void PostBox::TakeGold() {
    if (!m_open || m_content.gold == 0 || IsBusy()) return;
    m_game.world.log.Print("[::SEND::] [P_POST_BOX - P_POST_BOX_GOLD_MOVE] Gold : %I64u ", m_content.gold);
    // The whole amount is asked for. It stays in m_content until the server confirms, so a refusal
    // needs no undoing.
    Begin(Gold, *m_open, PacketWriter{114, Gold}.u8(static_cast<unsigned>(*m_open + 1)).u64(m_content.gold));
}

void PostBox::TakeThing(int slot) {
    // Each slot waits for its own answer, so several items can be on their way together, while a
    // second click on the same slot does nothing.
    auto& taken = At(m_taking, slot);
    const auto now = m_game.world.now();
    const auto id = m_game.world.items[{Things, slot}].id;
    if (!m_open || taken.IsOnItsWay(now)) return;
    taken.Ask(now);
    m_game.world.log.Print(
        "[::SEND::] [P_POST_BOX - P_POST_BOX_ITEM_MOVE] ListIndex : %d, ItemIndex : %d, Local_Serial : %d ",
        *m_open + 1, slot, id);
    // Only the letter's row is raised by one; the slot is sent as it is. The first item of row 2
    // goes out as 3 and 0.
    m_game.net.game().Send(PacketWriter{114, Thing}
                               .u8(static_cast<unsigned>(*m_open + 1))
                               .u8(static_cast<unsigned>(slot))
                               .u32(static_cast<std::uint32_t>(id)));
}

void PostBox::ReturnChosen() {
    if (!m_chosen || IsBusy()) return;
    // Official letters are refused without asking the server. Deleting has no such check.
    if (letter(*m_chosen).official) return Refuse(IsOfficial);
    m_game.world.log.Print("[::SEND::] [P_POST_BOX - P_POST_BOX_RETURN] Index : %d ", *m_chosen + 1);
    Begin(Return, *m_chosen, PacketWriter{114, Return}.u8(static_cast<unsigned>(*m_chosen + 1)));
}

void PostBox::DeleteChosen() {
    if (!m_chosen || IsBusy()) return;
    m_game.world.log.Print("[::SEND::] [P_POST_BOX - P_POST_BOX_DELETE] Index : %d ", *m_chosen + 1);
    Begin(Delete, *m_chosen, PacketWriter{114, Delete}.u8(static_cast<unsigned>(*m_chosen + 1)));
}

void PostBox::StopReading() {
    // With a letter open, m_wish can hold a request for gold, return or deletion, whose answer is
    // still needed. It must therefore not be given up just because reading ends.
    if (m_wanted && !m_open) m_wish.GiveUp(m_game.world.now());
    m_wanted.reset();
    m_again.reset();
    m_open.reset();
    m_content = {};
    m_text.clear();
    m_taking = {};
    // The container serves whichever letter is being read, so items left in it would appear in the
    // next one.
    m_game.world.items.Clear(Things);
}

void PostBox::Reset() {
    parcel.Forget();
    m_game.ui.windows.ShowWindow(0, Mail::Id);
    // Headings that came without the end of their list are dropped too; otherwise they would slip
    // into the next hero's list.
    m_letters = m_arriving = {};
    m_alarm.reset();
    m_list.Forget();
    m_wish.Forget();
}

// Packets of the server.

void PostBox::RecvListAns(PacketReader in) {
    constexpr std::size_t titleLength = 24;
    const int number = in.u8();
    Heading heading{.sender = in.name(), .title = in.text(titleLength)};
    heading.thing = in.u32();
    heading.days = in.u8();
    heading.official = in.skip(1).u8() == 1;
    m_game.world.log.Print("[::RECV::] Index : %d, Name : %s, ItemSerial : %d, Period : %d", number,
                           GameText{heading.sender}, heading.thing, heading.days);
    // Valid numbers are 1 to 20 and fill rows 0 to 19. Other headings are logged and dropped, as
    // they would lie outside the array.
    if (number >= 1 && number <= Most) At(m_arriving, number - 1) = std::move(heading);
}

void PostBox::RecvListEnd() {
    // The whole list is replaced, so rows that the server didn't send become empty, and m_arriving
    // starts empty for the next list.
    m_letters = std::exchange(m_arriving, {});
    // The same row may now hold another letter, so an old choice could return or delete the wrong
    // one.
    m_chosen.reset();
    m_alarm.reset();
    // A list that nobody asked for still updates the rows, but doesn't open the window.
    if (m_list.Arrives(m_game.world.now()) && !m_game.ui.windows.IsShown(Mail::Id))
        m_game.ui.windows.ShowWindow(Mail::List, Mail::Id);
}

// The things and the text don't say to which letter they belong. When another letter was asked for before, this one is
// asked for again as soon as everything of the other is there.
void PostBox::RecvRecvDetail(PacketReader in) {
    constexpr Milliseconds restFollows = 300;
    // The server sends the eight bytes of a double; they are reinterpreted, not converted from an
    // integer.
    const auto days = std::bit_cast<double>(in.u64());
    const auto gold = in.u64();
    m_game.world.log.Print("[::RECV::] Time : %f, Gold : %I64u", days, gold);
    // The wish ends before the checks below, so that even an unwanted answer makes room for the
    // next request.
    const auto row = End(Detail);
    if (!row || !m_wanted) return; // the player no longer wants to read it
    // If row 5 answers while row 2 is wanted, nothing opens. After 300 ms AskAgain requests row 2
    // afresh, which also clears whatever items and text of row 5 have come in between.
    if (row != m_wanted) m_again = Deadline{m_game.world.now() + restFollows};
    if (m_again) return;
    m_open = row;
    m_content.date = DateOf(days);
    m_content.gold = gold;
    m_game.ui.windows.ShowWindow(Mail::Reading, Mail::Id);
}

void PostBox::RecvDetailItem(PacketReader in) {
    constexpr std::size_t nameLength = 25;
    const int slot = in.u8();
    equip_data thing;
    thing.serial = in.u32();
    thing.id = in.i32();
    const int kind = in.u8();
    thing.weight = in.u16();
    // An amount of 0 becomes 1, and anything above the largest int is cut to it, so the cast can't
    // give a negative amount.
    thing.amount = static_cast<int>(std::clamp(in.u32(), 1u, 0x7FFFFFFFu));
    thing.name = in.text(nameLength);
    thing.endurance = std::min<std::uint8_t>(in.u8(), 4);
    thing.category = CategoryOf(kind);
    thing.icon_index = m_game.world.data.itemImages.IconOf(thing.serial);
    m_game.world.log.Print("[::RECV::] index : %d, serial : %d, local_serial : %d, type : %d, amount : %d, "
                           "weight : %d, name : %s, endurance : %d",
                           slot, thing.serial, thing.id, kind, thing.amount, thing.weight,
                           GameText{thing.name}, thing.endurance);
    // Items are dropped when no letter is wanted or the slot is beyond the five of a letter. They
    // may come before m_open is set, so m_wanted is what counts.
    if (m_wanted && slot < Parcel::Slots) (void)m_game.world.items.Put({Things, slot}, thing);
}

void PostBox::RecvMsg(PacketReader in) {
    constexpr std::size_t piece = 80, pieces = 3;
    const std::size_t number = in.skip(4).u8();
    const auto part = in.bytes(piece);
    if (number >= pieces) return;
    // Piece 0 starts a new text. A later piece that came before it is lost with the old one.
    if (number == 0) m_text.clear();
    // Three pieces of 80 bytes make up the 240 of the longest text. Piece 2 needs a length of 240
    // and is written from byte 160; the resizing fills a gap with zeros.
    m_text.resize(std::max(m_text.size(), (number + 1) * piece));
    std::ranges::copy(part, std::as_writable_bytes(std::span{m_text}).subspan(number * piece).begin());
    // The text is rebuilt after every piece and ends at the first zero byte. If piece 1 is still
    // to come, piece 2 therefore stays hidden behind the gap.
    m_content.text = CutText(std::string_view{m_text}.substr(0, m_text.find('\0')), Parcel::LongestText);
}

// The item itself arrives in another packet.
void PostBox::RecvItemMoveSuccess(PacketReader in) {
    const auto id = in.i32();
    auto& items = m_game.world.items;
    m_game.world.log.Print("[::RECV::] [P_POST_BOX - P_POST_BOX_ITEM_MOVE_SUCCESS] local_serial : %d", id);
    while (const auto spot = items.Find(Things, id)) {
        // Row 0 only keeps the index valid when no letter is open; the next line changes nothing
        // in that case.
        auto& stands = At(m_letters, m_open.value_or(0)).thing;
        // The heading loses its icon only if the icon shows this very item. The comparison must
        // come before the item is taken out below.
        if (m_open && stands == items[*spot].serial) stands = 0;
        At(m_taking, spot->slot).Take();
        items.Take(*spot);
    }
}

void PostBox::RecvItemMoveFail() {
    // The failure doesn't say which item it means, so every slot stops waiting and can be tried
    // again.
    m_taking = {};
    Refuse(CantTakeNow);
}

void PostBox::RecvGone(PacketReader in) {
    constexpr int deleted = 17;
    if (const auto row = End(in.sub() == deleted ? Delete : Return)) {
        // The row is emptied in place. Moving the others up would break the match between rows and
        // the server's numbers.
        At(m_letters, *row) = {};
        if (m_chosen == row) m_chosen.reset();
    }
}

void PostBox::RecvDeleteFail() {
    End(Delete);
    Refuse(NotYetEmpty);
}

void PostBox::RecvReturnFail(PacketReader in) {
    constexpr std::array reasons = {15, 18, int{IsOfficial}};
    const int flag = in.u8();
    m_game.world.log.Print("[::RECV::] [P_POST_BOX - P_POST_BOX_RETURN_FAIL] flag : %d", flag);
    End(Return);
    // Flags 1, 2 and 3 give the texts 15, 18 and 21. Any other flag ends the request without a
    // message.
    if (flag >= 1 && flag <= std::ssize(reasons)) Refuse(At(reasons, flag - 1));
}

void PostBox::RecvSendOk() {
    parcel.RecvSendOk();
    // Only the form for writing is closed. If the player has meanwhile turned to the list or to
    // another letter, that stays open.
    const auto form = m_game.ui.windows.GetWindow(Mail::Id);
    if (form && form->mode() == Mail::Writing) m_game.ui.windows.ShowWindow(0, Mail::Id);
}
