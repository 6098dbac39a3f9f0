#pragma once
// Everything between the start of the client and the world: the loading screen, then name and password, the
// servers and the characters.

#include "Frame/ClientState.h"
#include "Frame/InputState.h"
#include "Frame/Places.h"
#include "Scenes/LoadingSceneManager.h"
#include "Scenes/LoginScreens.h"

class FrontEnd {
public:
    struct Services {
        Places& places;
        ClientState& state;
        const InputState& input;
        Ui& ui;
        CFontMng& fonts;
        ImageSource images;
        LoadingProgress& progress;
        std::function<bool()> loaded;       // all that the loading thread loads
        const CImageData& worldEntryScreen; // once that is so
        ClientExit& exit;
        bool inHouse = false;
    };
    explicit FrontEnd(Services services);

    void ShowLoginScreen();

private:
    void HangIn();
    void FillActions();
    void CreateLoginScenes();
    void DrawLoadingPhase(const RenderTarget& target);
    void DrawFrontEnd(const RenderTarget& target);
    void DrawWorldEntry(const Canvas& screen) const;
    void Show(Screen screen);
    bool OnMouse(const MouseInput& mouse);

    const Services m_services;
    SceneActions m_actions;
    std::optional<LoadingSceneManager> m_loading;
    std::unique_ptr<LoginScreens> m_screens; // none in the world
    std::vector<Hook> m_hooks;
};
