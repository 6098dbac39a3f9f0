#include "World/ServersChoice.h"

#include "World/World.h"

void ServersChoice::Await() {
    const Moment now = m_world.now();
    m_steps.Ask(now, now.steps);
}

// Several windows can follow one another, so the first one that is in time is the answer.
bool ServersChoice::Arrives() {
    if (!m_steps.MayOpen(m_world.now())) return false;
    Forget();
    return true;
}

// A hero who hasn't walked to the journey was sent on it, and it is the answer.
void ServersChoice::OnJourney() {
    if (const int* steps = m_steps.question(); steps && *steps == m_world.now().steps) Forget();
}
