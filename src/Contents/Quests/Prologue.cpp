/*
 * Shows five pictures in a storm, then asks whether the player wants the tutorial. Fade() runs on
 * a timer and drives the stages: Shows lasts until Skip() is called or the last picture is passed,
 * Darkens until the darkness reaches Night, and Asks until the question is closed. Only then does
 * the window hide and hand over to the Newcomer. OnClose() restores the weather and gives up the
 * hold that OnOpen() took.
 */
#include "Quests/Prologue.h"

#include "Graphic/Quads.h"
#include "Quests/Newcomer.h"

namespace {

constexpr ButtonLook Small{"btn_game", 0, {53, 54, 55, 53}};
constexpr TextId NextText{608, 1};
constexpr int Notice = 304; // number of a sound
constexpr int Last = 5;
constexpr int Sunshine = 1, Storm = 11; // orders for the weather
constexpr int Night = 255, Dusk = 88, Step = 8;
constexpr int Right = 693; // position of the buttons

} // namespace

// `weather` is kept as a reference and read only in OnClose(), so an order that changes it during
// the prologue still counts. It must outlive the window.
Prologue::Prologue(Ui& ui, const GameTools& game, const int& weather, Newcomer& newcomer)
    : window{ui, {.id = Id, .size = Screen}}, m_game{game}, m_weather{weather},
      m_newcomer{newcomer}, m_files{game.world.files} {
    const auto shows = [this] { return m_stage == Shows; };
    const auto place = [&ui](const ButtonLook& look, int y) {
        return Point{Right - ui.Pictures(look).size().width, y};
    };
    Buttons({{"Next",
              place(Small, 450),
              Small,
              [this] { Turn(m_number + 1); },
              {.when = shows, .key = Key::Enter}},
             {"Exit", place(Cross, 40), Cross, [this] { Skip(); }, {.when = shows, .key = Key::Escape}}});
    Every(40, [this] { Fade(); });
    Every(8000, [this] { m_game.world.OnWeather(Storm); });
}

void Prologue::OnOpen(int) {
    m_held = m_ui.held.Everything(
        {.windows = {Id, WindowId::TutorialStart, WindowId::GameMessageBox, WindowId::CMessageCheck}});
    m_stage = Shows;
    m_darkness = Night;
    Turn(1);
}

void Prologue::OnClose() {
    m_picture = {};
    m_held.reset();
    for (const int order : {Sunshine, m_weather}) m_game.world.OnWeather(order);
}

void Prologue::Turn(int picture) {
    if (picture > Last) return Skip();
    m_number = picture;
    m_picture = m_files.Prologue(picture);
}

void Prologue::Skip() {
    // Further calls must not start the darkening again while the question is open.
    if (m_stage != Shows) return;
    m_stage = Darkens;
    m_picture = {};
}

void Prologue::Fade() {
    switch (m_stage) {
    case Shows:
        // From 255 in steps of 8 the value would go from 95 to 87, so the 21st call stops it at
        // 88.
        m_darkness = std::max(m_darkness - Step, Dusk);
        break;
    case Darkens:
        m_darkness = std::min(m_darkness + Step, Night);
        if (m_darkness < Night) return;
        m_stage = Asks;
        m_ui.playSound(Notice);
        m_newcomer.OfferTutorial(Newcomer::ConfirmsYes);
        break;
    case Asks: // ends with the player's answer, or when something else closes the question
        if (m_ui.windows.IsShown(WindowId::TutorialStart)) return;
        Hide();
        m_newcomer.LeadOn();
    }
}

void Prologue::DrawContent(const Canvas& canvas) {
    // The darkness is drawn first so that it doesn't dim the picture.
    draw_screen_fade(canvas.target(), m_darkness);
    canvas.Picture({100, 36}, m_picture);
}

void Prologue::DrawOver(const Canvas& canvas) {
    const button_type& next = Button("Next");
    if (next.seen())
        canvas.Text(next.at + Point{next.size.width / 2, next.size.height / 2 - 5},
                    m_ui.texts.GetGameText(NextText), Align::Centre);
}
