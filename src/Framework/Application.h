#pragma once
// The client's window and main loop: passes on the player's input and shows a frame whenever one is due.

#include "Framework/Client.h"
#include "Framework/FramePace.h"
#include "Support/Beat.h"

class Application {
public:
    explicit Application(Client& client);
    ~Application();

    bool Create(); // opens the window and starts loading; false when that isn't possible
    void Run();    // returns when the player or the client itself ends the game

private:
    void PlayFrames();
    void Handle(const InputEvent& event);
    void DrawFrame();
    void Close();

    Client& m_client;
    FramePace m_pace;
    Beat m_soundCheck{5000};
    std::atomic<bool> m_mayChangeScreenMode = false; // true once the game's buttons exist
    Hook m_sounds, m_buttonsCreated;
};
