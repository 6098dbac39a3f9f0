#pragma once
// The window and the main loop: it hands on what the player does and plays a frame whenever one is due.

#include "Framework/Client.h"
#include "Framework/FramePace.h"

class Application {
public:
    explicit Application(Client& client);
    ~Application();

    bool Create(); // opens the window and begins to load; false when that isn't possible
    void Run();    // until the player or the client itself wants an end

private:
    void PlayFrames();
    void Handle(const InputEvent& event);
    void DrawFrame();
    void Close();

    Client& m_client;
    FramePace m_pace;
    std::atomic<bool> m_mayChangeScreenMode = false; // once the game's buttons are there
    Hook m_sounds, m_buttonsCreated;
};
