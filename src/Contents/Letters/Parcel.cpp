/*
 * Takes a letter with its items and gold through the steps of sending. The form lends its slots to
 * the item moves described in Ways, and m_stage goes from Closed to Open, Examined (the server
 * checks), Asked (the player decides) and Agreed (the server sends). RecvSendOk then removes the
 * items, while a refusal or a long silence leads back to Open through GoOn. Stages change through
 * Become, which also starts or drops the wait for the server. Update has to be called regularly
 * for that wait to end.
 */
#include "Letters/Parcel.h"

#include "Interface/Dialog.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/Items/ShopFrontWin.h"
#include "Support/GameText.h"
#include "World/Items/ItemKinds.h"

namespace {

constexpr int Texts = 386;
using namespace Refusal;
constexpr TextId NotNow{260, 11}, CantBeSent{Texts, 2};

enum Command { Send = 11, Refuse = 13, Agree, Text = 23 };

void SendPostBoxMsg(const GameTools& game, std::uint32_t letter, std::string_view text) {
    // Pieces are numbered from 1. A text of 200 bytes goes out as 80, 80 and 40 with the numbers
    // 1, 2 and 3; one of 160 bytes gives two pieces and no empty third.
    constexpr std::size_t piece = 80;
    for (std::size_t i = 0; i * piece < text.size(); ++i) {
        const auto part = text.substr(i * piece, piece);
        game.world.log.Write("[::SEND::] [P_POST_BOX - P_POST_BOX_MSG]");
        game.world.log.Print("[::SEND::] id : %d, CurrentCount: %d", letter, i);
        game.net.game().Send(
            PacketWriter{114, Text}.u32(letter).u8(i + 1).bytes(std::as_bytes(std::span{part})).upTo(91));
    }
}

void SendPostBoxSend(const GameTools& game, const Parcel::Words& words, std::span<const equip_data> goods) {
    PacketWriter packet{114, Send};
    packet.name(words.to).chars(words.title, Parcel::LongestTitle);
    // All ids come first, then all amounts in the same order. An empty slot is sent as id 0
    // instead of being left out, so that both rows keep their positions.
    for (const auto& item : goods) packet.u32(item.empty() ? 0u : static_cast<std::uint32_t>(item.id));
    for (const auto& item : goods) packet.u32(static_cast<std::uint32_t>(item.amount));
    game.world.log.Write("[::SEND::] [P_POST_BOX - P_POST_BOX_SEND]");
    game.world.log.Print("[::SEND::] Name : %s, Gold : %I64u", GameText{words.to}, words.gold);
    game.net.game().Send(packet.u64(words.gold));
}

} // namespace

// Ways() uses m_place, so m_place has to be declared before m_hooks in the class. When invitations
// are cancelled, the dialog closes, which counts as a no.
Parcel::Parcel(const GameTools& game)
    : m_game{game}, m_place{game.world.items.Lend(Slots)},
      m_hooks{ProvideDialog(game.ui, {WindowId::MailFrontWin}), game.moves.Add(Ways()),
              game.invitations.OnCancelled.Add(
                  [this] { m_game.ui.windows.ShowWindow(0, WindowId::MailFrontWin); })} {}

std::vector<ItemWay> Parcel::Ways() {
    Items& items = m_game.world.items;
    const auto open = [this] { return isOpen(); };
    // Turns a condition into a refusal: nothing when it holds, otherwise the reason.
    const auto unless = [](bool right, TextId why) { return right ? std::nullopt : std::optional{why}; };
    return {
        {.from = ItemContainer::Inventory,
         .to = m_place,
         .open = open,
         .refuses = [this](const ItemTransfer& t) { return WhyNotIn(t); },
         .countBox = CountBox::Letter,
         .move = [this](const ItemTransfer& t) { PutIn(t); }},
        {.from = ItemContainer::Worn, .to = m_place, .closed = WornThing},
        {.from = m_place,
         .to = m_place,
         .refuses = [this, unless](const ItemTransfer&) { return unless(isOpen(), Silently); },
         .move = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); }},
        {.from = m_place,
         .to = ItemContainer::Inventory,
         .open = open,
         .refuses =
             [this, &items, unless](const ItemTransfer& t) {
                 return isOpen() ? unless(items.Fits(ItemContainer::Inventory, t.item), NoRoom) : Silently;
             }},
    };
}

std::optional<TextId> Parcel::WhyNotIn(const ItemTransfer& t) const {
    constexpr std::uint32_t changesHero = 42141;
    const Items& items = m_game.world.items;
    const auto form = m_game.world.hero().identity.pos;
    if (!isOpen()) return Silently;
    if (t.item.serial == changesHero && (form == 489 || form == 490)) return NotNow;
    if (!(t.item.flags & ItemFlag::MayBeSent)) return CantBeSent;
    // A stackable item joins the stack of its kind that is already in the parcel, and no second
    // stack is begun when that one is full. Other items need a free slot.
    const auto like =
        IsStackableItemType(t.item.type) ? items.FindSerial(m_place, t.item.serial) : std::nullopt;
    const bool fits = like ? items[*like].amount < MostOfOne : items.FindFree(m_place).has_value();
    return fits ? std::nullopt : std::optional{Silently};
}

// What doesn't fit stays where it was.
void Parcel::PutIn(const ItemTransfer& t) {
    Items& items = m_game.world.items;
    const auto like =
        IsStackableItemType(t.item.type) ? items.FindSerial(m_place, t.item.serial) : std::nullopt;
    // Takes no more than the stack can still hold: if 20 are offered and there is room for 5, then
    // 5 move and 15 stay.
    const auto moved =
        items.Take(t.from, std::min(t.item.amount, MostOfOne - (like ? items[*like].amount : 0)));
    // The slot the player aimed at is used only for a new item and only if it is empty. The range
    // is tested before the slot is looked up. Otherwise Add looks for a place, and if it finds
    // none the items go back.
    if (!like && t.to.slot >= 0 && t.to.slot < Slots && items[t.to].empty())
        (void)items.Put(t.to, moved);
    else if (!items.Add(m_place, moved))
        items.GiveBack(moved);
}

// Only Examined and Agreed wait for the server, so only they start the clock that Update watches.
// Asked waits for the player without a limit.
void Parcel::Become(Stage stage) {
    m_stage = stage;
    m_answer.Forget();
    if (stage == Stage::Examined || stage == Stage::Agreed) m_answer.Ask(m_game.world.now());
}

void Parcel::Open() {
    // Opening the form again doesn't disturb an attempt that is under way.
    if (m_stage == Stage::Closed) Become(Stage::Open);
}

void Parcel::Close() {
    auto& windows = m_game.ui.windows;
    const auto& counted = m_game.moves.asked();
    // A count box that is still asking how many to put in here would outlast the form, so it
    // closes too.
    if (counted && counted->to.container == m_place) windows.ShowWindow(0, ShopFrontWin::Id);
    // Closing the dialog answers no.
    if (m_stage == Stage::Asked) windows.ShowWindow(0, WindowId::MailFrontWin);
    // The items stay in the parcel until the outcome is known. m_closed makes GoOn finish the
    // closing if the attempt fails.
    if (isLeaving()) {
        m_closed = true;
        return;
    }
    Become(Stage::Closed);
    m_game.world.items.GiveBackAll(m_place);
}

void Parcel::Forget() {
    // The stage changes before the dialog closes, so Answer finds it is no longer Asked and sends
    // no refusal.
    Become(Stage::Closed);
    m_closed = false;
    m_sent.clear();
    m_game.ui.windows.ShowWindow(0, WindowId::MailFrontWin);
}

void Parcel::Send(const Words& words) {
    constexpr int missing = 1, half = 32'768;
    if (!isOpen()) return;
    if (words.to.empty() || words.title.empty() || words.text.empty())
        return m_game.world.Tell({Texts, missing});
    // Kept for the question in RecvSendSuccess, by which time the boxes of the form may have
    // changed.
    m_words = words;
    auto& random = m_game.world.random;
    const auto first = static_cast<std::uint32_t>(random.Below(half));
    SendPostBoxMsg(m_game, first * static_cast<std::uint32_t>(random.Below(half)), words.text);
    SendPostBoxSend(m_game, words, m_game.world.items[m_place]);
    Become(Stage::Examined);
}

// The player has to accept the fee.
void Parcel::RecvSendSuccess() {
    constexpr int price = 7, whom = 9;
    // A letter that was sent again after a long silence is checked twice.
    if (m_stage == Stage::Asked || isLeaving()) return;
    const auto box = m_game.ui.windows.Find<Dialog>(WindowId::MailFrontWin);
    if (m_stage != Stage::Examined || !box) {
        m_game.net.game().Send({114, Refuse}); // the player has cancelled meanwhile
        return;
    }
    // Has to precede the question, because Answer ignores replies in other stages.
    Become(Stage::Asked);
    m_game.ui.edits.focus_edit(EditControlTable::Chat); // so that keys answer the question
    const auto things = std::ranges::count_if(m_game.world.items[m_place],
                                              [](const equip_data& item) { return !item.empty(); });
    box->Ask(Question::YesOrNo({Sprintf(m_game.chat.Text(Texts, price), m_words.gold, things),
                                Sprintf(m_game.chat.Text(Texts, whom), m_words.to)},
                               [this](bool yes) { Answer(yes); }));
}

void Parcel::Answer(bool yes) {
    constexpr int withoutPrice = 424; // in this zone letters have no fee
    if (m_stage != Stage::Asked) return;
    Become(yes ? Stage::Agreed : Stage::Open);
    if (yes) {
        const auto goods = m_game.world.items[m_place];
        // A copy of what was agreed to, as the slots may have been emptied by the time RecvSendOk
        // needs it. The recipient is copied as well, since another Send would overwrite m_words.
        m_sent.assign(goods.begin(), goods.end());
        m_sentTo = m_words.to;
        const bool flag = m_game.world.zones.number() == withoutPrice;
        m_game.world.log.Print("[::SEND::] [P_POST_BOX - P_POST_BOX_SEND_OK] flag : %d", flag);
        m_game.net.game().Send(PacketWriter{114, Agree}.u8(flag));
    } else {
        m_game.world.log.Write("[::SEND::] [P_POST_BOX - P_POST_BOX_SEND_FAIL]");
        m_game.net.game().Send({114, Refuse});
    }
}

void Parcel::GoOn() {
    // Noted before Become changes the stage. The dialog closes afterwards, so its no has no
    // effect. If the window was closed meanwhile, Close now returns the items.
    const bool asked = m_stage == Stage::Asked;
    if (m_stage != Stage::Closed) Become(Stage::Open);
    if (asked) m_game.ui.windows.ShowWindow(0, WindowId::MailFrontWin);
    if (std::exchange(m_closed, false)) Close();
}

void Parcel::RecvSendFail(PacketReader in) {
    constexpr int first = 3, reasons = 4;
    const int flag = in.u8();
    m_game.world.log.Print("[::RECV::] [P_POST_BOX - P_POST_BOX_SEND_FAIL] Flag : %d", flag);
    GoOn();
    m_sent.clear();
    // Flags 1 to 4 select texts 3 to 6; flag 2 gives 3 + 2 - 1 = 4. Other values show no message.
    if (flag >= 1 && flag <= reasons) m_game.world.Tell({Texts, first + flag - 1});
}

// The answer may come so late that the items have already been returned.
void Parcel::RecvSendOk() {
    constexpr int sent = 16;
    Items& items = m_game.world.items;
    // Single items are found by id. Stackable ones are searched by serial, first in the parcel and
    // then in the inventory, where they may have merged with others.
    const auto find = [&](const equip_data& item) {
        if (!IsStackableItemType(item.type)) return items.find_item_by_id(item.id);
        const auto here = items.FindSerial(m_place, item.serial);
        return here ? here : items.FindSerial(ItemContainer::Inventory, item.serial);
    };
    // Emptying m_sent first means that a repeated answer takes nothing more.
    for (const auto& item : std::exchange(m_sent, {}))
        if (const auto spot = item.empty() ? std::nullopt : find(item)) items.Take(*spot, item.amount);
    Become(Stage::Closed);
    m_closed = false;
    m_game.world.Tell({Texts, sent}, NoticeColour::Red, m_sentTo);
}

void Parcel::Update() {
    // Silence reopens the form but keeps m_sent, unlike RecvSendFail, so a late success can still
    // remove the items.
    if (m_answer.IsMissing(m_game.world.now())) GoOn();
}
