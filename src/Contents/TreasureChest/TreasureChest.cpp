/*
 * Runs the chest's game from the choice of reels to the result. Choose marks reels, Go turns them
 * and sends the choice, and RecvAnswer stores the prize and gives the reels their targets. Update
 * then waits until they stand still and calls ShowResult, or Stop when no answer came. `m_level`
 * links one turn to the next: when it isn't 0, the third reel is held and the next turn costs no
 * keys.
 */
#include "TreasureChest/TreasureChest.h"

#include "TreasureChest/UxTreasureChestUI.h"

#include "Graphic/Quads.h"
#include "Play/Chat/Chat.h"
#include "Play/NpcServices.h"

namespace {

constexpr int Words = 448;
enum Text { Found = 6, NeedsFirst, NeedsSecond, NoKeys, Jackpot = 11 };
constexpr Colour Yellow = Argb(0xFF808000);
constexpr int Last = Reels::Count - 1;
constexpr int Most = Reels::Symbols[Last] - 1;

} // namespace

TreasureChest::TreasureChest(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {173, {2, 4}, &TreasureChest::RecvAnswer},
        {85, 164, &TreasureChest::RecvOpen},
    });
    const auto isOpen = [](TreasureChest& chest) {
        return chest.m_game.ui.windows.IsShown(UxTreasureChestUI::Id);
    };
    m_places.Attach({
        {KeyPlace::TreasureChest, isOpen},
        {RightPressPlace::TreasureChest, isOpen},
        {ExitMenuPlace::TreasureChest, isOpen},
        {ScenePlace::TreasureChest,
         [isOpen](TreasureChest& chest, const RenderTarget& view) {
             if (isOpen(chest)) draw_solid_quad(view, {0, 0, 800, 480}, Argb(0x80000000));
         }},
        {ResetPlace::MiniGames, &TreasureChest::Forget},
    });
    m_hooks = {game.ui.windows.Provide<UxTreasureChestUI>(*this)};
}

void TreasureChest::RecvOpen(PacketReader in) {
    const int mode = in.u8();
    // Has to come before the new values are set, because it resets `m_upgraded`. It leaves
    // `m_keys` alone.
    Forget();
    m_keys = std::max(in.i32(), 0);
    m_upgraded = mode != 0;
    if (!m_game.world.choice.Arrives()) return;
    m_game.services.OnLeave();
    if (mode <= 1) m_game.ui.windows.ShowWindow(1, UxTreasureChestUI::Id);
}

void TreasureChest::Forget() {
    m_reels.Clear();
    m_chosen = {};
    m_name.clear();
    m_level = 0;
    m_upgraded = m_runs = m_failed = m_jackpot = false;
    m_blink = 500;
    // An answer that comes after this finds no request and is dropped by RecvAnswer.
    m_answer.Forget();
}

// Reels are chosen from the left, and a choice can't be undone.
void TreasureChest::Choose(int slot) {
    if (m_runs || IsChosen(slot)) return;
    if (slot > 0 && !IsChosen(slot - 1)) return Tell(slot == Last ? NeedsSecond : NeedsFirst);
    if (!HasKeyFor(slot)) return Tell(NoKeys);
    At(m_chosen, slot) = true;
    m_reels.SetReady(slot);
}

void TreasureChest::Tell(int text) const {
    const std::string& words = m_game.world.texts.GetGameText(Words, text);
    m_game.chat.lines.Add(words, LineKind::System);
    m_game.world.notices.add_notice_line(words, Yellow);
}

// In the packet the first reel is the highest bit.
void TreasureChest::Go() {
    if (!MayGo()) return;
    int slots = 0;
    // Choosing the first two reels gives 1, 3, 6, so 6 is sent.
    for (const bool chosen : m_chosen) slots = slots * 2 + chosen;
    Turn();
    m_answer.Forget();
    // A copy of the choice is kept with the request, since Stop may clear `m_chosen` before a late
    // answer arrives.
    m_answer.Ask(m_game.world.now(), m_chosen);
    m_game.net.game().Send(PacketWriter{173, m_upgraded ? 3 : 1}.u8(static_cast<std::uint64_t>(slots)));
}

void TreasureChest::Turn() {
    for (int slot = 0; slot < Reels::Count; ++slot)
        if (IsChosen(slot)) m_reels.Turn(slot);
    // Must follow the loop, as it overrides the turn of the third reel. Level 4 shows symbol 11 -
    // 4 = 7.
    if (m_level > 0) m_reels.Fix(Last, Most - m_level);
    m_runs = true;
    m_failed = m_jackpot = false;
    m_stopped = 0;
}

// The symbols of the second and the third reel are in reverse order.
void TreasureChest::RecvAnswer(PacketReader in) {
    constexpr std::array seconds = {1, 2, 3, 4, 10};
    constexpr std::array thirds = {0, 1, 2, 3, 4, Most};
    constexpr int ignored = 255, success = 1;
    const int result = in.u8();
    const std::size_t first = in.u8(), second = in.u8(), third = in.u8();
    const std::uint32_t item = in.u32();
    const std::string name = in.rest(64);
    const auto asked = m_answer.Take();
    if (!asked) return;
    if (!m_runs) { // the answer is so late that the reels have stopped
        m_chosen = *asked;
        Turn();
    }
    // For a reel that doesn't turn the server can send anything.
    const std::array<std::size_t, Reels::Count> counts = {Reels::Symbols[0], seconds.size(),
                                                          result == success ? thirds.size() : Most + 1};
    const std::array values = {first, second, third};
    bool isKnown = result != ignored;
    // A reel that turns needs a value within its range, or it would never reach its target.
    for (std::size_t reel = 0; reel < values.size(); ++reel)
        isKnown &= values[reel] < counts[reel] || !m_reels[static_cast<int>(reel)].turns;
    if (!isKnown) return Stop();

    // On success the third value is an index, so 5 means symbol 11; otherwise it is the symbol
    // itself.
    const int symbol = third >= counts[Last] ? 0
                       : result == success   ? thirds[third]
                                             : static_cast<int>(third);
    // Noted before `m_level` changes. A free turn takes no keys; otherwise each chosen reel takes
    // one, so 5 keys and 3 reels leave 2.
    const bool wasFixed = m_level > 0;
    if (!wasFixed) m_keys = std::max(m_keys - static_cast<int>(std::ranges::count(m_chosen, true)), 0);
    // Symbol 4 without success makes the next turn free. Success, symbol 0 or symbol 11 ends the
    // series.
    m_level = result == success || symbol == Most ? 0 : symbol;
    m_upgraded = result == success;
    m_found = seconds[second < seconds.size() ? second : 0];
    m_item = item;
    m_name = name;
    m_jackpot = third == static_cast<std::size_t>(Most);
    m_blink = first == 3 || m_found == 4 || symbol == Most ? 100 : 500;
    // With 10 items the second reel stops at 11 - 10 = 1. A held third reel at 7 stays there if
    // the symbol is 4 again.
    const std::array targets = {static_cast<int>(first), Most - m_found, Most - symbol};
    // The third reel leaves its place only for another symbol.
    const bool leavesPlace = wasFixed && third < counts[Last] && m_reels[Last].symbol != targets[Last];
    for (int reel = 0; reel < Reels::Count; ++reel)
        if (m_reels[reel].turns || (reel == Last && leavesPlace)) m_reels.StopAt(reel, At(targets, reel));
}

void TreasureChest::Update(int symbolHeight) {
    constexpr Milliseconds pause = 1000;
    const Milliseconds now = m_game.world.now();
    if (!m_runs) return;
    if (m_answer.IsMissing(now)) return Stop();
    // Compared after the update, so the jackpot is announced only in the frame in which the third
    // reel stops.
    const bool turned = m_reels[Last].turns;
    m_reels.Update(symbolHeight);
    if (turned && !m_reels[Last].turns && m_jackpot && m_item != 0)
        m_game.world.notices.add_notice_line(m_game.world.data.items.GetItemName(m_item) +
                                                 m_game.world.texts.GetGameText(Words, Jackpot),
                                             Yellow);
    // Moves along while anything is pending, so the result appears a full second after the last
    // reel has stopped.
    if (m_reels.IsTurning() || m_answer.IsOnItsWay(now))
        m_stopped = now;
    else if (now >= m_stopped + pause)
        ShowResult();
}

void TreasureChest::ShowResult() {
    const auto& texts = m_game.world.texts;
    m_game.chat.lines.Add(Sprintf("[ $1%s $0] %s", m_name, Sprintf(texts.GetGameText(Words, Found), m_found)),
                          LineKind::System);
    m_runs = false;
    // With a free turn ahead the choice stays, and Go can send it again.
    if (m_level == 0) m_chosen = {};
}

// Ends the turn without a message. A free turn can be tried again.
void TreasureChest::Stop() {
    m_reels.Clear();
    if (m_level == 0) m_chosen = {};
    m_runs = false;
    // Lets MayClose allow closing even when a free turn is left.
    m_failed = true;
}
