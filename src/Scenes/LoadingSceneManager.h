#pragma once
// The screens that are shown until the login: one with a progress bar while the game is loading, then its logo.
//
//     LoadingSceneManager scenes{images, clock, progress};
//     scenes.Draw(canvas);                // in each frame
//     if (scenes.finished()) ...

#include "Data/Images.h"
#include "Data/LoadingThread.h"
#include "Interface/Canvas.h"
#include "Support/Clock.h"

class LoadingSceneManager {
public:
    LoadingSceneManager(const ImageSource& source, const FrameClock& clock, LoadingProgress& progress);

    void Draw(const Canvas& screen);
    bool finished() const;

private:
    void SetScene(std::size_t number);
    void Update();
    void DrawGroup(const Canvas& screen, int group, int alpha) const;

    ImageSource m_source;
    const FrameClock& m_clock;
    LoadingProgress& m_progress;

    std::size_t m_current = 0; // index of the scene
    CImageData m_images;
    Milliseconds m_start = 0;
    int m_fade = 0; // 255: the scene has completely faded
};
