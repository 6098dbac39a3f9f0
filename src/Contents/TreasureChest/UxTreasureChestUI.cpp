/*
 * Draws the chest's window with its three reels and turns clicks into calls on the chest. The
 * window keeps no game state: the callbacks for its texts and buttons ask the chest when they run,
 * so they follow its state. DrawContent drives each frame in a fixed order: the chest moves on
 * first, then the reels are drawn from the offsets it reports, and the lights come last, while it
 * runs.
 */
#include "TreasureChest/UxTreasureChestUI.h"

#include "Interface/DrawFrame.h"

namespace {

constexpr std::string_view Layout = "TreasureChestInter", Locks = "TreasureChestBtn";
constexpr int Words = 448;
constexpr TextId FirstLock{Words, 0}, SecondLock{Words, 1};
constexpr Point FirstReel{27, 96};
constexpr int ReelStep = 145;
// Each x is the middle of a centred text, and DrawLights builds its frames around the same points.
constexpr std::array Labels = {Point{90, 68}, Point{236, 68}, Point{380, 68}};
constexpr Colour Light = Argb(0xC0FBFF83);

} // namespace

UxTreasureChestUI::UxTreasureChestUI(Ui& ui, TreasureChest& chest)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Layout}, "data\\inter\\TreasureChestInter.dat", ImageFile::Interface},
                         {std::string{Locks}, "data\\inter\\TreasureChestBtn.dat"}},
              .background = {Layout, 0, 20},
              .at = {{0, -60}, 1, 1}}},
      m_chest{chest}, m_symbol{ui.Picture({Layout, 0, 14}).size} {
    // The callbacks outlive the constructor, so they copy the number. Capturing the parameter
    // chest by reference is sound, because it refers to the chest itself. The numbers 0 to 2 give
    // the buttons 830 to 832.
    const auto slot = [&](int number, Point at) {
        Buttons({{830 + number,
                  at,
                  {Locks, 0, {0, 0, 1, 2}},
                  [&chest, number] { chest.Choose(number); },
                  {.enabled = [&chest, number] { return !chest.runs() && chest.HasKeyFor(number); },
                   .checked = [&chest, number] { return chest.IsChosen(number); }}}});
    };
    slot(0, {66, 226});
    slot(1, {212, 226});
    slot(2, {356, 226});
    Buttons({
        {833,
         {114, 277},
         {"btn_game", 11, {8, 9, 10, 11}},
         [&chest] { chest.Go(); },
         {.enabled = [&chest] { return chest.MayGo(); }}},
        {834,
         {260, 277},
         {"btn_game", 11, {12, 13, 14, 15}},
         [this] { Hide(); },
         {.enabled = [&chest] { return chest.MayClose(); }}},
    });
    Texts({
        {[this] { return m_chest.name().empty() || m_chest.runs() ? Text(Words, 5) : m_chest.name(); },
         {119, 32},
         Align::Left,
         "$6"},
        {[this] { return Sprintf("$8%s : %d", Text(Words, 4), m_chest.keys()); }, {341, 32}},
        {FirstLock, Labels[0], Align::Centre},
        {SecondLock, Labels[1], Align::Centre},
        {[this] { return Text(Words, m_chest.isUpgraded() ? 3 : 2); }, Labels[2], Align::Centre},
    });
}

// The second reel has no symbol 0 and shows the next one instead.
ImgRecord UxTreasureChestUI::Symbol(int reel, int symbol) const {
    // The first reel's pictures are not in order, so they need a table: symbol 2 is picture 17.
    constexpr std::array first = {14, 15, 17, 16, 18};
    constexpr int others = 11, zero = 19;
    if (reel == 0) return m_ui.Picture({Layout, 0, At(first, symbol)});
    if (reel == 1) symbol = std::max(symbol, 1);
    // On the other reels the pictures run backwards: symbol 1 is picture 10, symbol 3 is picture
    // 8. Symbol 0 breaks the pattern and has a picture of its own.
    return m_ui.Picture({Layout, 0, symbol == 0 ? zero : others - symbol});
}

void UxTreasureChestUI::DrawContent(const Canvas& canvas) {
    m_chest.Update(m_symbol.height);
    for (int reel = 0; reel < Reels::Count; ++reel) DrawReel(canvas, reel);
    if (m_chest.runs()) DrawLights(canvas);
}

void UxTreasureChestUI::DrawReel(const Canvas& canvas, int reel) const {
    constexpr int ready = 11;
    const auto& shown = m_chest.reels()[reel];
    // A negative symbol draws nothing, so the background stays visible.
    if (shown.symbol < 0) return;
    const Point at = FirstReel + Point{ReelStep * reel, 0};
    // The clip is one symbol high and cuts off whatever slides past the reel's edges.
    const Canvas strip = canvas.Clipped(Rect::at(at, m_symbol));
    if (shown.isReady) return strip.Picture(at, m_ui.Picture({Layout, 0, ready + reel}));
    strip.Picture(at + Point{0, shown.offset}, Symbol(reel, shown.symbol));
    // With a height of 100 and an offset of 30, the current symbol starts 30 pixels down and the
    // next one at -70, so its last 30 rows fill the gap.
    if (shown.offset > 0)
        strip.Picture(at + Point{0, shown.offset - m_symbol.height},
                      Symbol(reel, Reels::Next(reel, shown.symbol)));
}

// Lights up the labels one after the other, and each reel that has stopped.
void UxTreasureChestUI::DrawLights(const Canvas& canvas) const {
    constexpr Size label{120, 24};
    constexpr int border = 3;
    // With a blink of 200 ms, 500 ms light label 2 and 600 ms start again at label 0.
    const auto lit = static_cast<std::size_t>(m_ui.clock.GetElapsedMs() / m_chest.blink() % Labels.size());
    DrawFrame(canvas, Rect::at(Labels[lit] - Point{label.width / 2, 6}, label), Light, border);
    for (int reel = 0; reel < Reels::Count; ++reel)
        if (m_chest.IsChosen(reel) && !m_chest.reels()[reel].turns)
            DrawFrame(canvas,
                      Rect::at(FirstReel + Point{ReelStep * reel - 7, -7},
                               {m_symbol.width + 14, m_symbol.height + 14}),
                      Light, border);
}
