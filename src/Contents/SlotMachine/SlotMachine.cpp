/*
 * Draws the slot machine from the state of Gamble and passes the player's presses on to it.
 * DrawContent paints the machine, the lamp and the reels. DrawOver adds the texts, and once a
 * prize is known the lit symbols and, for the best one, the coins. No result is kept here, so the
 * picture follows the game by itself.
 */
#include "SlotMachine/SlotMachine.h"

namespace {

// Numbers of the pictures.
constexpr std::string_view Set = "gamein";
constexpr int Group = 20;
constexpr PictureId Machine{Set, Group, 0}, Owner{"quest", 0, 138};
// Each is the first picture of a run. The lamp's values 0 to 5 use pictures 1 to 6, and the coins
// use 23 to 46, eight frames for each of three kinds.
enum First { Lamp = 1, Symbols = 7, Light = 22, CoinFrames = 23 };

// Positions on the screen.
constexpr Point OwnerAt{222, 66}, LampAt{553, 172}, FirstReel{266, 205}, WordsAt{300, 60}, PrizeAt{210, 384},
    PlayAt{300, 338}, LeaveAt{400, 338}, CrossAt{606, 38};
constexpr Size Reel{77, SlotReels::Height};

constexpr int Prizes = 378, SpecialPrizes = 15; // group of texts, and how far the special ones follow

// Reels are numbered row by row, three to a row, with a gap of one pixel. Reel 4 is in the second
// column and second row, so its x is 266 + 78 = 344.
Point PlaceOf(int reel) {
    return FirstReel + Point{(Reel.width + 1) * (reel % 3), (Reel.height + 1) * (reel / 3)};
}

} // namespace

SlotMachine::SlotMachine(Ui& ui, Gamble& gamble)
    : window{ui,
             {.id = Id,
              .images = {{"quest", "data\\quest\\quest.dat", ImageFile::TextureList}},
              .size = Screen}},
      m_gamble{gamble} {
    // The button, the cross and Escape all go through Gamble::Leave, which may ask first. The
    // window itself is closed later by Gamble::End.
    const auto leave = [this] { m_gamble.Leave(); };
    Buttons({{478,
              PlayAt,
              {"btn_game", 10, {104, 105, 106, 107}},
              [this] { m_gamble.Play(); },
              {.enabled = [this] { return m_gamble.mayPlay(); }}},
             {479, LeaveAt, {"btn_game", 10, {108, 109, 110, 111}}, leave},
             {480, CrossAt, CloseButton, leave, {.key = Key::Escape}}});
}

// The hold lasts as long as m_held has a value, so OnClose has to reset it.
void SlotMachine::OnOpen(int) { m_held = m_ui.held.Hud({.windows = {Id}}); }
void SlotMachine::OnClose() { m_held.reset(); }

void SlotMachine::DrawContent(const Canvas& canvas) {
    canvas.Picture({Screen.width / 2, Floor / 2}, m_ui.Picture(Machine), {.anchor = Anchor::Centre});
    canvas.Picture(OwnerAt, m_ui.Picture(Owner));
    canvas.Picture(LampAt, m_ui.Picture({Set, Group, Lamp + m_gamble.lamp()}));
    for (int number = 0; const SlotReels::Reel& reel : m_gamble.reels().all()) {
        const Point at = PlaceOf(number++);
        // Two symbols are drawn, the next one a reel's height above the current one. Clipping
        // hides what is outside the slit, so as the offset grows, one slides out below while the
        // other comes in from above.
        const Canvas slit = canvas.Clipped(Rect::at(at, Reel));
        slit.Picture(at + Point{0, reel.offset}, m_ui.Picture({Set, Group, Symbols + reel.symbol}));
        slit.Picture(at + Point{0, reel.offset - Reel.height},
                     m_ui.Picture({Set, Group, Symbols + reel.next()}));
    }
}

void SlotMachine::DrawOver(const Canvas& canvas) {
    DrawTexts(canvas);
    const auto prize = m_gamble.prize();
    if (!prize) return;
    for (int number = 0; const SlotReels::Reel& reel : m_gamble.reels().all()) {
        const Point at = PlaceOf(number++);
        if (m_gamble.isLit() && reel.symbol == prize->symbol)
            canvas.Picture(at, m_ui.Picture({Set, Group, Light}));
    }
    if (prize->symbol != SlotReels::Best) return;
    for (const Coins::Coin& coin : m_gamble.coins().all()) {
        if (!coin.shines) continue;
        // Kind 2 in frame 3 is picture 23 + 16 + 3 = 42.
        const ImgRecord picture =
            m_ui.Picture({Set, Group, CoinFrames + coin.kind * Coins::Frames + coin.frame});
        // The coin's size is its width on the screen: size 150 with a picture 100 wide gives 1.5.
        // The lower limit of 1 prevents a division by zero if the picture has no width.
        const float scale =
            static_cast<float>(coin.size) / static_cast<float>(std::max(picture.size.width, 1));
        DrawImgRecordAlpha(canvas.target(), canvas.OnScreen(coin.at), picture, coin.alpha, {scale, scale});
    }
}

void SlotMachine::DrawTexts(const Canvas& canvas) const {
    const auto& words = m_gamble.words();
    // More lines start lower: three lines begin at y = 60 + 18 = 78 and go on at 94 and 110.
    Point at = WordsAt + Point{0, 6 * static_cast<int>(words.size())};
    for (const std::string& line : words) {
        canvas.Text(at, line);
        at.y += 16;
    }
    if (const auto prize = m_gamble.prize()) {
        // In the special mode symbol 2 uses text 17 instead of 2.
        const int text = prize->symbol + (m_gamble.mode() == Gamble::Special ? SpecialPrizes : 0);
        canvas.Text(PrizeAt, Text({Prizes, text}, prize->name, prize->amount));
    }
}
