#include "Scenes/LoadingSceneManager.h"

#include <array>

namespace {

enum class Shows { Picture, Progress, Sign };
enum class Ends { Never, AfterTime, AfterFading, WhenLoaded };

struct Scene {
    std::string_view images;
    Shows shows;
    Ends ends;
    Milliseconds time; // until the scene ends or fades
    Milliseconds rest; // after it has faded
    int next;          // number of the next scene; 0: the login screen
};

// The files contain three older scenes, but the game starts with the fourth.
// clang-format off
constexpr std::array<Scene, 8> Scenes = {{
    {"data\\inter\\Loading000.dat",   Shows::Picture,  Ends::AfterFading, 1500, 500, 3},
    {"data\\inter\\Loading000_1.dat", Shows::Picture,  Ends::AfterFading, 1500, 500, 3},
    {"data\\inter\\Loading001.dat",   Shows::Picture,  Ends::Never,          0,   0, 4},
    {"data\\inter\\Loading002.dat",   Shows::Picture,  Ends::AfterTime,    800,   0, 5},
    {"data\\inter\\Loading003.dat",   Shows::Progress, Ends::WhenLoaded,     0,   0, 6},
    {"data\\inter\\Loading002.dat",   Shows::Picture,  Ends::AfterTime,    500,   0, 7},
    {"data\\inter\\Loading004.dat",   Shows::Sign,     Ends::AfterFading, 1800,   0, 8},
    {"data\\inter\\Loading002.dat",   Shows::Picture,  Ends::AfterTime,    300,   0, 0},
}};
// clang-format on
constexpr int FirstShown = 4;

constexpr int Background = 0;
constexpr int Foreground = 1;
constexpr int Bar = 1; // number of the bar among the foreground pictures

constexpr int Opaque = 255;
constexpr int FadeStep = 12; // per frame

const Scene& SceneAt(int number) { return Scenes.at(static_cast<std::size_t>(number - 1)); }

} // namespace

LoadingSceneManager::LoadingSceneManager(const ImageSource& source, const FrameClock& clock,
                                         LoadingProgress& progress)
    : m_source{source}, m_clock{clock}, m_progress{progress} {
    SetScene(FirstShown);
}

void LoadingSceneManager::SetScene(int number) {
    m_current = number;
    m_start = m_clock.GetElapsedMs();
    m_fade = 0;
    m_faded.reset();
    if (finished()) return;
    m_images = load_scene(m_source, SceneAt(number).images).value_or(CImageData{});
    if (SceneAt(number).shows == Shows::Progress) m_progress.ScreenShown();
}

void LoadingSceneManager::Update() {
    const auto& scene = SceneAt(m_current);
    const auto now = m_clock.GetElapsedMs();
    const bool elapsed = now - m_start > scene.time;
    bool over = false;
    switch (scene.ends) {
    case Ends::Never:
        break;
    case Ends::AfterTime:
        over = elapsed;
        break;
    case Ends::WhenLoaded:
        over = m_progress.stepsLeft() == 0;
        break;
    case Ends::AfterFading:
        if (elapsed && !m_faded) {
            if (m_fade == Opaque) m_faded = now;
            m_fade = std::min(m_fade + FadeStep, Opaque);
        }
        over = m_faded && now - *m_faded >= scene.rest;
        break;
    }
    if (over) SetScene(scene.next);
}

void LoadingSceneManager::Draw(const Canvas& screen) {
    if (!finished()) Update();
    if (finished() || m_faded) return;

    const auto shows = SceneAt(m_current).shows;
    DrawGroup(screen, Background, shows == Shows::Sign ? Opaque : Opaque - m_fade);
    if (shows != Shows::Picture) DrawGroup(screen, Foreground, Opaque - m_fade);
    if (shows == Shows::Progress) screen.Text({400, 548}, m_progress.text(), Align::Centre);
}

void LoadingSceneManager::DrawGroup(const Canvas& screen, int group, int alpha) const {
    if (group >= m_images.count()) return;
    const bool hasBar = group == Foreground && SceneAt(m_current).shows == Shows::Progress;
    const auto& pictures = m_images.Getimgdata(group);
    for (int i = 0; i < pictures.count(); ++i) {
        const auto& picture = pictures.Getdata(i);
        DrawImgRecordAlpha(screen.target(), screen.OnScreen(picture.offset), picture, alpha,
                           {.x = hasBar && i == Bar ? m_progress.fraction() : 1});
    }
}
