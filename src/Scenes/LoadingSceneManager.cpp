/*
 * Plays a fixed table of five scenes in order. Draw first lets Update decide whether the current
 * scene is over, then paints whichever scene is current after that. SetScene makes the change: it
 * restarts the time and the fading and loads the new pictures. Once the index equals the size of
 * the table the sequence is finished; Update indexes the table unchecked, so it must not run after
 * that.
 */
#include "Scenes/LoadingSceneManager.h"

#include <array>

namespace {

enum class Shows { Picture, Progress, Sign };
enum class Ends { AfterTime, AfterFading, WhenLoaded };

struct Scene {
    std::string_view images;
    Shows shows;
    Ends ends;
    // Left at 0 for WhenLoaded, whose end doesn't depend on time.
    Milliseconds time = 0; // until the scene ends or fades
};

// clang-format off
constexpr std::array<Scene, 5> Scenes = {{
    {"data\\inter\\Loading002.dat", Shows::Picture,  Ends::AfterTime,    800},
    {"data\\inter\\Loading003.dat", Shows::Progress, Ends::WhenLoaded},
    {"data\\inter\\Loading002.dat", Shows::Picture,  Ends::AfterTime,    500},
    {"data\\inter\\Loading004.dat", Shows::Sign,     Ends::AfterFading, 1800},
    {"data\\inter\\Loading002.dat", Shows::Picture,  Ends::AfterTime,    300},
}};
// clang-format on

constexpr int Background = 0;
constexpr int Foreground = 1;
constexpr int Bar = 1; // number of the bar among the foreground pictures

constexpr int Opaque = 255;
// 21 steps give 252 and the 22nd is cut to 255, which the test for the end of fading compares with
// exactly.
constexpr int FadeStep = 12; // per frame

} // namespace

LoadingSceneManager::LoadingSceneManager(const ImageSource& source, const FrameClock& clock,
                                         LoadingProgress& progress)
    : m_source{source}, m_clock{clock}, m_progress{progress} {
    SetScene(0);
}

bool LoadingSceneManager::finished() const { return m_current == Scenes.size(); }

void LoadingSceneManager::SetScene(std::size_t number) {
    m_current = number;
    m_start = m_clock.GetElapsedMs();
    m_fade = 0;
    // The index is now one past the table, so the lines below must not use it.
    if (finished()) return;
    // If loading fails, the scene keeps its place and its duration, with a default CImageData.
    m_images = load_scene(m_source, Scenes[number].images).value_or(CImageData{});
    if (Scenes[number].shows == Shows::Progress) m_progress.ScreenShown();
}

void LoadingSceneManager::Update() {
    const auto& scene = Scenes[m_current];
    const bool elapsed = m_clock.GetElapsedMs() - m_start > scene.time;
    bool over = false;
    switch (scene.ends) {
    case Ends::AfterTime:
        over = elapsed;
        break;
    case Ends::WhenLoaded:
        over = m_progress.stepsLeft() == 0;
        break;
    case Ends::AfterFading:
        // Tested before the step, so the frame with m_fade at 255 is still drawn before the next
        // scene begins.
        over = m_fade == Opaque;
        if (elapsed) m_fade = std::min(m_fade + FadeStep, Opaque);
        break;
    }
    if (over) SetScene(m_current + 1);
}

void LoadingSceneManager::Draw(const Canvas& screen) {
    if (!finished()) Update();
    if (finished()) return;

    const auto shows = Scenes[m_current].shows;
    // The sign fades in front of a background that stays opaque. In the other scenes m_fade stays
    // 0, so the subtraction changes nothing.
    DrawGroup(screen, Background, shows == Shows::Sign ? Opaque : Opaque - m_fade);
    if (shows != Shows::Picture) DrawGroup(screen, Foreground, Opaque - m_fade);
    if (shows == Shows::Progress) screen.Text({400, 548}, m_progress.text(), Align::Centre);
}

void LoadingSceneManager::DrawGroup(const Canvas& screen, int group, int alpha) const {
    if (group >= m_images.count()) return;
    const bool hasBar = group == Foreground && Scenes[m_current].shows == Shows::Progress;
    const auto& pictures = m_images.Getimgdata(group);
    for (int i = 0; i < pictures.count(); ++i) {
        const auto& picture = pictures.Getdata(i);
        DrawImgRecordAlpha(screen.target(), screen.OnScreen(picture.offset), picture, alpha,
                           {.x = hasBar && i == Bar ? m_progress.fraction() : 1});
    }
}
