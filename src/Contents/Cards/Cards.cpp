#include "Cards/Cards.h"

#include "Cards/CardLook.h"
#include "Cards/UxCardEquipmentUI.h"
#include "Cards/UxCardIllustUI.h"
#include "Cards/UxCardInvenUI.h"
#include "Cards/UxCardMixUI.h"
#include "Cards/UxCardSellUI.h"
#include "Cards/UxCardUnitUI.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Play/Items/ItemDetail.h"
#include "Support/At.h"

#include <numeric>

using CardLook::Words;

namespace {

constexpr TextId FirstSetChosen{Words, 3}, OtherColour{Words, 43}, OneVariant{Words, 44}, HasGone{Words, 16};
constexpr TextId SwitchName{323, 22}, ButtonName{323, 24};
constexpr TextId CardWord{Words, 18}, LevelWord{Words, 13}, LowGrade{Words, 10}, EnhancementWord{Words, 62},
    NoSeries{CardLook::Series, 0};

} // namespace

Cards::Cards(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {16, 1, &Cards::RecvProto},
        {16, 2, &Cards::RecvSetEffectInfo},
        {16, 3, &Cards::RecvCharStatus},
        {16, 4, &Cards::RecvCharPossess},
        {16, 6, &Cards::RecvMoveRes},
        {16, 8, &Cards::RecvSetEffectRes},
        {16, 10, &Cards::RecvBlackWhiteStatus},
        {16, 11, &Cards::RecvRemove},
        {16, 18, &Cards::RecvInventoryCountRes},
        {16, 20, &Cards::RecvEnhanceSetEffectData},
        {189, 11, &Cards::RecvItemDataView},
    });
    m_places.Attach({{ResetPlace::Collections, &Cards::Clear}});
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<UxCardMixUI>(game, *this),
        windows.Provide<UxCardEquipmentUI>(game, *this),
        windows.Provide<UxCardUnitUI>(game, *this),
        windows.Provide<UxCardSetEffectUI>(game, *this),
        windows.Provide<UxCardInvenUI>(game, *this),
        windows.Provide<UxCardIllustUI>(game, *this),
        windows.Provide<UxCardSellUI>(game, *this),
        windows.AddRows(WindowId::WellPaper, "CardSets", [this](Controls& bar) { AddSetSwitch(bar); }),
        windows.AddRows(WindowId::WellPaper, "Cards", [this](Controls& bar) { AddOpener(bar); }),
        mixer.OnStart.Add([this] { Select(0); }),
    };
    for (Hook& tabs : AddCardTabs(game, *this)) m_hooks.push_back(std::move(tabs));
}

void Cards::AddSetSwitch(Controls& bar) {
    CardLook::LoadSigns(m_game.ui);
    bar.Buttons({{BarButtonId::CardSet,
                  {80, 3},
                  CardLook::Button(112, 112, 113),
                  [this] { SwitchSet(3 - m_activeSet); },
                  {.checked = [this] { return m_activeSet == 2; }, .hoverText = SwitchName}}});
}

void Cards::AddOpener(Controls& bar) {
    bar.onEdge = true;
    bar.Buttons({{BarButtonId::Cards,
                  {377, 2},
                  CardLook::Button(186, 187, 188),
                  [this] { ToggleAll(); },
                  {.hoverText = ButtonName}}});
}

// Windows.

void Cards::Select(std::int32_t serial) {
    m_selected = serial;
    m_game.ui.windows.ShowWindow(serial != 0, UxCardUnitUI::Id);
}

void Cards::Sort(int order) {
    m_order = order;
    m_book.Sort(order);
}

void Cards::Open(int window) {
    m_game.ui.windows.ShowWindow(1, window);
    m_game.ui.playSound(CardSound::Turned);
}

void Cards::ShowPage(int window) {
    for (const int page : CardPages)
        if (page != window) m_game.ui.windows.ShowWindow(0, page);
    Open(window);
}

void Cards::ToggleAll() {
    auto& windows = m_game.ui.windows;
    const bool isOpen = windows.IsPanelOpen(Panel::Cards);
    windows.close_window_kind(Panel::Any);
    if (isOpen) return;
    ShowPage(UxCardInvenUI::Id);
    windows.close_all_windows();
    windows.ShowWindow(1, UxCardEquipmentUI::Id);
}

// Clears everything that refers to cards or effects that no longer exist.
void Cards::Changed() {
    if (m_selected != 0 && !selected()) Select(0);
    if (m_book.CountWorn(m_activeSet) < CardBook::SetSize) m_effect.reset();
    if (!m_effect) m_game.ui.windows.ShowWindow(0, UxCardSetEffectUI::Id);
}

void Cards::Clear() {
    Select(0);
    mixer.Forget();
    m_book.Clear();
    m_book.Sort(m_order);
    m_activeSet = 1;
    m_effect.reset();
    m_furtherEffects = {};
    m_enhanced = false;
    m_lights.Clear();
    m_sells.Forget();
}

// What the player can do with a card.

void Cards::Use(std::int32_t serial) {
    const Card* card = m_book.Find(serial);
    if (!card) return;
    auto& windows = m_game.ui.windows;
    if (CardPlace::IsWorn(card->place)) return TakeOff(*card);
    if (card->place != CardPlace::Bag) return mixer.TakeOut(*card);
    if (windows.IsShown(UxCardMixUI::Id)) return mixer.PutIn(*card);
    if (!windows.IsShown(UxCardEquipmentUI::Id)) windows.ShowWindow(1, UxCardEquipmentUI::Id);
    Wear(*card);
}

void Cards::Drop(const Carried& what, Source to) {
    const Card* card = m_book.Find(static_cast<std::int32_t>(what.id));
    // The card is gone, or something else is being dragged.
    if (!card || what.source < InBag || what.source > InMixer || what.source == to) return;
    if (to == InSet && what.source == InBag) Wear(*card);
    if (to == InMixer && what.source == InBag) mixer.PutIn(*card);
    if (to == InBag) Use(card->serial);
}

void Cards::Wear(const Card& card) {
    World& world = m_game.world;
    if (!world.data.quests.IsZoneRuleValueZero(static_cast<std::uint32_t>(world.zones.number()))) return;
    const int colour = CardCode::ColourOf(card.code());
    if (card.code() > CardCode::Variants && m_book.WearsVariant(m_activeSet))
        return world.Tell(OneVariant, NoticeColour::BrightRed);
    if (colour != 0 && colour != m_activeSet) return world.Tell(OtherColour, NoticeColour::BrightRed);
    const auto place = m_book.FreePlace(m_activeSet);
    if (!place) return;
    SendMove(card, *place);
    m_game.ui.playSound(CardSound::CardLaid);
}

void Cards::TakeOff(const Card& card) {
    if (m_book.CountInBag() >= m_book.room) return;
    SendMove(card, CardPlace::Bag);
    m_game.ui.playSound(CardSound::CardTaken);
}

void Cards::SendMove(const Card& card, int place) {
    m_game.net.game().Send(PacketWriter{16, 5}
                               .u32(static_cast<std::uint32_t>(card.serial))
                               .u8(static_cast<std::uint64_t>(card.place))
                               .u8(static_cast<std::uint64_t>(place)));
}

void Cards::SendUse(int sub, std::int32_t serial) {
    Select(0);
    m_game.net.game().Send(PacketWriter{16, sub}.u32(static_cast<std::uint32_t>(serial)));
}

void Cards::SwitchSet(int set) {
    constexpr Milliseconds pause = 2000;
    const auto now = m_game.world.now();
    if (set == m_activeSet || (m_switched && now < *m_switched + pause)) return;
    m_switched = now;
    m_game.net.game().Send(PacketWriter{16, 9}.u8(static_cast<std::uint64_t>(set)));
    m_game.ui.playSound(CardSound::Turned);
}

void Cards::AskForEffect(int place) {
    if (!CardPlace::IsWorn(place) || m_book.CountWorn(CardPlace::SetOf(place)) < CardBook::SetSize) return;
    m_effect.reset();
    m_game.net.game().Send(PacketWriter{16, 7}.u8(0));
}

// Selling.

void Cards::MarkForSale(std::int32_t serial) {
    if (const Card* card = m_book.Find(serial)) m_book.MarkForSale(serial, !card->forSale);
}

bool Cards::canSell() const { return !m_book.ForSale().empty() && !m_sells.IsOnItsWay(m_game.world.now()); }

// Sends ten cards in each packet. The last packet has fewer, or none.
void Cards::Sell() {
    constexpr std::size_t atOnce = 10;
    if (!canSell()) return;
    Select(0);
    const auto cards = m_book.ForSale();
    for (std::size_t first = 0; first <= cards.size(); first += atOnce) {
        const auto page = std::span{cards}.subspan(first, std::min(atOnce, cards.size() - first));
        const auto worth = std::accumulate(page.begin(), page.end(), std::int64_t{},
                                           [](auto sum, auto* card) { return sum + card->design->worth; });
        PacketWriter packet{16, 13};
        packet.u64(static_cast<std::uint64_t>(worth)).u32(page.size());
        for (const Card* card : page) packet.u32(static_cast<std::uint32_t>(card->serial));
        m_game.net.game().Send(packet.upTo(58));
    }
    m_sells.Ask(m_game.world.now());
    m_game.ui.playSound(CardSound::Sent);
}

// Packets of the server.

void Cards::RecvProto(PacketReader in) {
    constexpr int firstOfOneLevel = 1000, levels = 10, valueCount = 8;
    CardDesign design;
    design.picture = in.i32();
    design.code = in.u16();
    const int stat = in.u8();
    design.name = in.text(13);
    const std::int64_t worth = in.i32(), growth = in.i32();
    const auto add = [&](int level) {
        design.level = level;
        const double whole =
            static_cast<double>(worth) * static_cast<double>(100 + growth * (level - 1)) / 100;
        design.worth = static_cast<int>(std::clamp(whole, 0.0, 2e9));
        m_book.AddDesign(design);
    };
    if (design.code < firstOfOneLevel) {
        const int variant = in.i32(), level = in.u8();
        in.skip(3);
        if (variant < 0 || variant > 2) return;
        design.code += variant * CardCode::Variants;
        for (int i = 0; i < valueCount; ++i) design.base.push_back({stat, in.i32()});
        for (CardStat& value : design.base) value.percent = in.u8() == 1;
        return add(level);
    }
    std::array<std::array<int, levels>, 2> values{};
    for (auto& all : values)
        for (int& value : all) value = in.i32();
    const bool percent = in.u8() == 1;
    for (std::size_t level = 0; level < levels; ++level) {
        design.base = {{stat, values[0][level], percent}};
        design.top = {{stat, values[1][level], percent}};
        add(static_cast<int>(level) + 1);
    }
}

namespace {

void ReadStat(std::vector<CardStat>& stats, int id, int value, bool percent) {
    if (id != 0) stats.push_back({id, value, percent});
}

} // namespace

void Cards::RecvSetEffectInfo(PacketReader in) {
    const int code = in.u16(), level = in.u8();
    in.skip(1);
    std::vector<CardStat> effects;
    for (PacketReader entry : in.entries(4, 6)) {
        const int id = entry.u8(), value = entry.i32();
        ReadStat(effects, id, value, entry.u8() == 1);
    }
    m_book.AddSet(code, level, std::move(effects));
}

void Cards::RecvCharStatus(PacketReader in) {
    if (const int open = in.u8(); open >= 1 && open <= CardBook::SetSize) m_book.openPlaces = open;
    m_activeSet = in.u8() == 1 ? 1 : 2;
    m_effect.reset();
    Changed();
}

void Cards::RecvCharPossess(PacketReader in) {
    enum Origin { New = 1, FirstMixed, LastMixed = 4 };
    constexpr int firstWithColour = 1000;
    Card card{.serial = in.i32()};
    int code = in.u16();
    const int level = in.u8();
    card.place = in.u8();
    card.rank = in.u32();
    const int origin = in.u8();
    card.enhancement = in.u8();
    if (code < firstWithColour) code += CardCode::Variants * CardPlace::SetOf(card.place);
    card.design = m_book.FindDesign(code, level);
    if (!card.design || card.serial == 0 || card.place > CardPlace::LastWorn) return;
    const auto inBag = [this] {
        auto cards = m_book.cards();
        std::erase_if(cards, [](const Card& known) { return known.place != CardPlace::Bag; });
        return cards;
    };
    const auto before = inBag();
    m_book.Add(card);
    if (HaveMoved(before, inBag(), &Card::serial))
        m_game.ui.presses.OnRows(UxCardSellUI::Id, UxCardSellUI::Goods);
    if (origin >= FirstMixed && origin <= LastMixed) mixer.UseThings();
    if (origin >= New && origin <= LastMixed) Select(card.serial);
    Changed();
    AskForEffect(card.place);
}

void Cards::RecvMoveRes(PacketReader in) {
    const auto serial = in.i32();
    in.skip(1);
    const int place = in.u8();
    const Card* card = m_book.Find(serial);
    if (!card) return;
    const bool isNew =
        !CardPlace::IsWorn(card->place) || CardPlace::SetOf(card->place) != CardPlace::SetOf(place);
    if (serial == m_selected) Select(0);
    m_book.Move(serial, place);
    Changed();
    if (isNew) AskForEffect(place);
}

void Cards::RecvSetEffectRes(PacketReader in) {
    const int code = in.u16(), level = in.u8(), grade = in.u8();
    const auto* set = m_book.FindSet(CardCode::ColourOf(code),
                                     CardCode::IndexOfSeries(CardCode::SeriesOf(code)), GradeOf(level));
    const bool enhanced = grade != 0;
    if (std::exchange(m_enhanced, enhanced) != enhanced) m_lights.Flash(enhanced);
    m_effect.reset();
    if (set || enhanced) m_effect = set ? set->effects : std::vector<CardStat>{};
    if (enhanced)
        for (const CardStat& stat : At(m_furtherEffects, GradeOf(grade))) m_effect->push_back(stat);
    Changed();
}

void Cards::RecvBlackWhiteStatus(PacketReader in) {
    m_activeSet = in.u8() == 1 ? 1 : 2;
    m_game.world.Tell(FirstSetChosen + (m_activeSet - 1), NoticeColour::BrightRed);
    m_effect.reset();
    Changed();
    AskForEffect(CardPlace::FirstOf(m_activeSet));
}

// The cards can be in any place.
void Cards::RecvRemove(PacketReader in) {
    enum Reason { Gone, Mixed, Sold, TakenAway, TakenSilently };
    const int reason = in.i32();
    if (reason < Gone || reason > TakenSilently) return;
    for (PacketReader entry : in.entries(reason >= TakenAway ? 1 : 5, 4)) {
        const auto serial = entry.i32();
        const Card* card = m_book.Find(serial);
        if (serial == 0) break;
        if (!card) continue;
        if (reason == TakenAway) m_game.world.Tell(HasGone, NoticeColour::BrightRed, card->design->name);
        m_book.Remove(serial);
    }
    if (reason == Mixed) mixer.End();
    if (reason == Sold) m_sells.Take();
    Changed();
}

void Cards::RecvInventoryCountRes(PacketReader in) {
    const int room = in.i32();
    if (room < 200 || room > CardBook::MostCards) throw KtMsgDispatch::E_Error::BadField;
    m_book.room = room;
}

void Cards::RecvEnhanceSetEffectData(PacketReader in) {
    for (auto& effects : m_furtherEffects) {
        effects.clear();
        for (int i = 0; i < 2; ++i) {
            const int id = in.u8(), value = in.u16();
            ReadStat(effects, id, value, in.u8() == 1);
        }
    }
}

// A card that is an item in the inventory.
void Cards::RecvItemDataView(PacketReader in) {
    const int number = in.u16(), level = in.u8(), enhancement = in.u8();
    const int code = number < 1000 ? number + CardCode::Variants : number;
    const TextDeal& texts = m_game.ui.texts;
    const auto word = [&](TextId text) { return texts.GetGameText(text); };
    const CardDesign* design = m_book.FindDesign(code, level);
    if (!design) return m_game.itemDetail.Tell(Sprintf("error : %d:%d\n", code, level));
    const std::string set = word(design->isVariant() ? NoSeries : TextId{Words, CardCode::ColourOf(code)});
    m_game.itemDetail.Tell("$P$9+ " + word(CardWord) + "(" + set + ")+\n$P$5[ " + design->name + " ]\n" +
                           word(LevelWord) + " : " + word(LowGrade + static_cast<int>(GradeOf(level))) + "(" +
                           CardLook::LevelText(*design) + ")\n" +
                           CardLook::StatText(texts, *design, enhancement) + "\n" + word(EnhancementWord) +
                           Sprintf("+$1%d\n", enhancement));
}
