#pragma once
// One frame of the client. It only knows the order of the steps. What is moved and drawn is added by the
// features at their places.

#include "Places/ClientState.h"
#include "Places/Places.h"
#include "Support/Clock.h"

class MainFrame {
public:
    MainFrame(Places& places, const ClientState& state, FrameClock& clock)
        : m_places{places}, m_state{state}, m_clock{clock} {}

    void FrameMove();
    void Render(const RenderTarget& screen);

private:
    void RenderWorld(const RenderTarget& screen);

    Places& m_places;
    const ClientState& m_state;
    FrameClock& m_clock;
};
