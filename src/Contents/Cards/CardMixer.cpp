/*
 * Runs the mixer between the player, the card book and the server. Cards lie in the book's mixer
 * places and materials in three borrowed item slots; verdict() gathers both, with the server's
 * bonus and costs, for JudgeMix. Start checks that verdict, asks the player about risky mixes, and
 * SendMix sends the selection. The answer becomes m_outcome, which hides the judged state until
 * the selection changes. Materials of a sent mix are tracked in m_mixed, then in m_used, until
 * they are reported as spent or Update takes them.
 */
#include "Cards/CardMixer.h"

#include "Cards/CardLook.h"
#include "Cards/Cards.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "World/Items/ItemRules.h"

namespace {

constexpr TextId SureToMix{CardLook::Words, 92}, UsesEnhanced{CardLook::Words, 91},
    IsUnlikely{CardLook::Words, 103};

} // namespace

CardMixer::CardMixer(const GameTools& game, CardBook& book)
    : m_game{game}, m_book{book}, m_things{game.world.items.Lend(3)}, m_packets{game.net.game(), *this},
      m_places{game.places, *this} {
    m_packets.Attach({
        {16, 19, &CardMixer::RecvEnhanceChargeRes},
        {16, 22, &CardMixer::RecvGetRevisionRateAck},
        {16, 23, &CardMixer::RecvFusionAck},
    });
    m_places.Attach({
        {MovePlace::Items, &CardMixer::Update},
        {EnterPlace::MainBar,
         [](CardMixer& mixer) { mixer.m_excluded.LoadCardSystemData(mixer.m_game.world.files.folder); }},
    });
    m_hooks = {
        game.moves.Add(Ways()),
        game.world.items.OnSpent.Add([this](std::int32_t id) {
            // The report can come before or after UseThings, so the id is in one list or the
            // other. Crossing it off keeps Update from taking the same thing a second time.
            if (const auto mixed = std::ranges::find(m_mixed, id); mixed != m_mixed.end())
                m_mixed.erase(mixed);
            else if (const auto used = std::ranges::find(m_used, id, &UsedThing::id); used != m_used.end())
                m_used.erase(used);
        }),
    };
}

void CardMixer::PutIn(const Card& card) {
    constexpr int highest = 5;
    World& world = m_game.world;
    if (!world.data.quests.IsZoneRuleValueZero(static_cast<std::uint32_t>(world.zones.number()))) return;
    const auto laid = m_book.InMixer();
    // For an advance, only cards with the highest enhancement get in, so JudgeMix doesn't check
    // this again.
    if (kind == Mix::None || laid.size() >= CardsFor(kind) ||
        (kind == Mix::Advance && card.enhancement != highest))
        return;
    // The old bonus belonged to an earlier selection.
    if (laid.empty()) m_bonus = 0;
    m_outcome.reset();
    m_book.LayInMixer(card.serial);
    m_game.ui.playSound(CardSound::CardLaid);
    // Asks for the bonus after each card, with the level of the first card and not of the new one.
    // The card must be laid before this, or front() would have nothing to return for the first
    // one.
    if (kind == Mix::Enhance)
        m_game.net.game().Send(
            PacketWriter{16, 21}.u8(static_cast<std::uint64_t>(m_book.InMixer().front()->level())));
}

void CardMixer::TakeOut(const Card& card) {
    m_book.Move(card.serial, CardPlace::Bag);
    m_outcome.reset();
    m_bonus = 0; // the server tells it for the cards that are there, and is asked again with the next one
    m_game.ui.playSound(CardSound::CardTaken);
}

// Clears the selection but keeps the costs and any answer that is awaited; Forget drops those too.
void CardMixer::Empty() {
    m_book.EmptyMixer();
    m_game.world.items.GiveBackAll(m_things);
    m_outcome.reset();
    m_bonus = 0;
}

// Leaves the cards in the book alone, unlike Empty.
void CardMixer::Forget() {
    m_game.world.items.GiveBackAll(m_things);
    shines = false;
    // New costs are appended, so old ones would shift them to the wrong levels.
    m_costs.clear();
    m_bonus = 0;
    m_outcome.reset();
    m_answer.Forget();
    m_mixed.clear();
    m_used.clear();
}

std::vector<ItemWay> CardMixer::Ways() {
    Items& items = m_game.world.items;
    // An enhancement takes no materials.
    const auto takes = [this] { return kind == Mix::Advance || kind == Mix::Exchange; };
    return {
        {.from = ItemContainer::Inventory,
         .to = m_things,
         .open = takes,
         .refuses = [this, takes, &items](const ItemTransfer& t) -> std::optional<TextId> {
             constexpr std::uint32_t forAdvance = 16, forExchange = 14;
             // Wrong items are refused silently and first, so the message about the zone only
             // appears for a material that would otherwise fit.
             if (!takes() || t.item.type != (kind == Mix::Advance ? forAdvance : forExchange) ||
                 !items.Fits(m_things, t.item))
                 return Refusal::Silently;
             constexpr int firstDungeon = 853, lastDungeon = 892;
             const int zone = m_game.world.zones.number();
             if (zone < firstDungeon || zone > lastDungeon) return {};
             return NotHere(m_game.world);
         },
         .send =
             [this](const ItemTransfer&) {
                 // Nothing is sent to the server here; SendMix names the materials later. A
                 // changed selection only ends the display of the last result.
                 m_outcome.reset();
                 m_game.ui.playSound(CardSound::ThingLaid);
             }},
        {.from = m_things,
         .to = m_things,
         .move = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); }},
        {.from = m_things,
         .to = ItemContainer::Inventory,
         .send = [this](const ItemTransfer&) { m_outcome.reset(); }},
    };
}

MixVerdict CardMixer::verdict() const {
    MixSelection selection{.kind = kind,
                           .cards = m_book.InMixer(),
                           .money = m_game.world.own.gold,
                           .bonus = m_bonus,
                           .costs = m_costs,
                           .excludes = [this](int code) {
                               return m_excluded.IsCardCodeListed(static_cast<std::uint16_t>(code));
                           }};
    // Judging uses `serial`, which ThingFor's numbers are compared with, while SendMix sends `id`.
    // Empty slots count as 0.
    for (std::size_t slot = 0; const equip_data& thing : m_game.world.items[m_things])
        selection.things.at(slot++) = thing.empty() ? 0 : thing.serial;
    MixVerdict verdict = JudgeMix(selection);
    // Done or Failed replaces Ready, so the next mix can't start until the selection changes.
    // Chance and cost are still those of the cards that lie there.
    if (m_outcome && kind != Mix::None) verdict.state = *m_outcome;
    return verdict;
}

bool CardMixer::MayStart(const MixVerdict& now) const {
    return now.state == MixState::Ready && !m_answer.IsOnItsWay(m_game.world.now());
}

void CardMixer::Start() {
    constexpr int small = 10;
    const MixVerdict now = verdict();
    // The kind is checked as well, because JudgeMix answers Ready for Mix::None.
    if (!MayStart(now) || kind == Mix::None) return;
    const bool isUnlikely = kind == Mix::Enhance && now.chance + now.bonus < small;
    if (!isUnlikely && !now.usesEnhanced) return SendMix();
    const auto line = [this](TextId text) { return m_game.ui.texts.GetGameText(text); };
    // When both warnings apply, only the one about the small chance is shown.
    m_game.ui.windows.ShowMessageBox(
        GameMessageBox::Confirm,
        {.lines = {line(SureToMix), line(isUnlikely ? IsUnlikely : UsesEnhanced)}, .yes = [this] {
             // Judged again, because cards, money or a pending answer may have changed while the
             // box was open.
             if (MayStart(verdict())) SendMix();
         }});
}

void CardMixer::SendMix() {
    const auto cards = m_book.InMixer();
    PacketWriter packet{16, 12};
    // The kind's place in the enum goes to the server, so the order of Mix must not change. Five
    // cards and three materials follow in fixed places, with 0 for each empty one.
    packet.u8(static_cast<std::uint64_t>(kind));
    for (std::size_t i = 0; i < 5; ++i)
        packet.u32(i < cards.size() ? static_cast<std::uint32_t>(cards[i]->serial) : 0);
    // From here on the list holds only the materials of this mix.
    m_mixed.clear();
    for (const equip_data& thing : m_game.world.items[m_things]) {
        packet.u32(thing.empty() ? 0 : static_cast<std::uint32_t>(thing.id));
        if (!thing.empty()) m_mixed.push_back(thing.id);
    }
    OnStart();
    m_answer.Ask(m_game.world.now());
    m_game.net.game().Send(packet);
    m_game.ui.playSound(CardSound::Sent);
}

void CardMixer::End() {
    shines = true;
    m_answer.Take();
}

void CardMixer::UseThings() {
    constexpr Milliseconds patience = 1000;
    // Each material gets a second to be reported as spent. The exchange empties m_mixed, so a
    // second call adds nothing.
    for (const std::int32_t id : std::exchange(m_mixed, {}))
        m_used.push_back({id, m_game.world.now() + patience});
    m_game.world.items.GiveBackAll(m_things);
}

void CardMixer::Update() {
    Items& items = m_game.world.items;
    std::erase_if(m_used, [&](const UsedThing& used) {
        if (m_game.world.now() < used.due) return false;
        // Takes one piece of a material that wasn't reported in time. The entry goes even when the
        // item can't be found, so it is tried once.
        if (const auto spot = items.find_item_by_id(used.id)) items.Take(*spot, 1);
        return true;
    });
}

void CardMixer::RecvEnhanceChargeRes(PacketReader in) {
    constexpr std::size_t highestLevel = 255;
    // The first entry is the cost for level 1. Entries beyond 255 are dropped.
    for (PacketReader cost : in.entries(10, 4))
        if (m_costs.size() < highestLevel) m_costs.push_back(cost.i32());
}

// Replaces the old bonus; the next verdict() uses it.
void CardMixer::RecvGetRevisionRateAck(PacketReader in) { m_bonus = in.u16(); }

void CardMixer::RecvFusionAck(PacketReader in) {
    constexpr int success = 1;
    m_outcome = in.u8() == success ? MixState::Done : MixState::Failed;
    // Ends the wait, but MayStart still says no while m_outcome is set.
    m_answer.Take();
}
