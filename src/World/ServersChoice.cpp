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

// A hero who hasn't walked to the journey was sent on it, and it is the answer. So it is when somebody has used a charm
// and walks on, but not when the hero has left the person who was asked, or has gone through an exit.
void ServersChoice::OnJourney() {
    const Moment now = m_world.now();
    const int* steps = m_steps.question();
    if ((steps && *steps == now.steps) || m_steps.MayOpen(now)) Forget();
}
