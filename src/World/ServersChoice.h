#pragma once
// The player has used something, or has asked a person for something, and the server decides what follows: a window of
// any kind, a text, or a journey with a window at its end.
//
//     world.choice.Await();                 // with the request
//     if (!world.choice.Arrives()) return;  // a window comes, but the hero is doing something else by now

#include "Support/Awaited.h"

struct World;

class ServersChoice {
public:
    explicit ServersChoice(const World& world) : m_world{world} {}

    void Await();
    bool Arrives();
    void Forget() { m_steps.Forget(); } // the server has answered with a text
    void OnJourney();

private:
    const World& m_world;
    Awaited<int> m_steps; // the hero's steps until then
};
