#pragma once
// Passes on the player's input: remembers which keys are held, and offers the rest to the places in order.

#include "Places/ClientState.h"
#include "Places/InputState.h"
#include "Places/Places.h"
#include "Support/Clock.h"
#include "World/World.h"

// The hero's state, which decides what keys and clicks do.
struct HeroView {
    bool locked = false; // the hero can't act for a while
    int action = Action::Standing;
    int phase = Phase::Idle;
    int zone = 0;
    bool pointsAtSomebody = false;
};

HeroView LookAtHero(const World& world);

// Closes what shows the house of a union. After its auction the hero stands still for a moment.
void CloseUnionHouse(TransientPlaces& places, InputState& input, Milliseconds now);

class InputRouter {
public:
    struct Surroundings {
        const FrameClock& clock;
        bool inHouse = false;
        std::function<HeroView()> hero = [] { return HeroView{}; };
        std::function<bool(Point)> overWindow = [](Point) { return false; };
        std::function<void()> close = [] {}; // closes the client
    };
    InputRouter(Places& places, ClientState& state, InputState& input, Surroundings surroundings);

    void KeyProc(const KeyEvent& key);
    void MouseProc(const InputEvent& event);
    void ResetKeyState(); // when the window loses the focus, as it then doesn't see keys being released

private:
    void ButtonKeys(ButtonKey key, bool pressed);
    void OnEnter(bool pressed);
    void OnAltF4();
    void FrontKeyProc(const KeyEvent& key);
    void GameKeyProc(const KeyEvent& key);
    void GameEscapeUp();
    bool ActionModes(const KeyEvent& key);

    void FrontMouseProc(const MouseInput& mouse);
    void GameMouseProc(const MouseInput& mouse);
    void GameMove(const MouseInput& mouse);
    void GameWheel(const MouseInput& mouse);
    void LockedPress(const MouseInput& press);
    void GameLButtonDown(const MouseInput& press);
    bool OfferPress(const MouseInput& press);
    bool IgnoreMiss(const MouseInput& press);
    bool GameLButtonUp(const MouseInput& release);
    void GameRButtonDown(const MouseInput& press);
    void GameRButtonUp(const MouseInput& release);
    void CloseTransientWindows();
    void UpdateAttackPermission();

    Places& m_places;
    ClientState& m_state;
    InputState& m_input;
    const Surroundings m_around;
    std::optional<Point> m_somebodyAt; // where the last click in the world has hit a character
    Hook m_modes;
};
