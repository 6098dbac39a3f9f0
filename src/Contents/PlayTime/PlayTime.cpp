/*
 * Reminds the player of the time played, at intervals that depend on the level sent by the server.
 * The first periodic call with a limited level shows the rules; later ones repeat the notices
 * whenever the interval has passed since m_told. A new level restarts that interval.
 */
#include "PlayTime/PlayTime.h"

#include "Interface/Dialogs/GameMessageBox.h"

namespace {

constexpr int Words = 560;
constexpr TextId Rules{Words, 1}, PlayedForHours{Words, 3}, TiredAdvice{Words, 8}, ExhaustedAdvice{Words, 12};
constexpr Milliseconds Minute = 60000;

// Fresh waits 61 minutes, Tired 31 and Exhausted 16.
Milliseconds Interval(int level) { return (level == 1 ? 61 : level == 2 ? 31 : 16) * Minute; }

} // namespace

PlayTime::PlayTime(const GameTools& game)
    : m_ui{game.ui}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{188, 1, &PlayTime::RecvPlaytimeLevel}});
    m_places.Attach({{MovePlace::PeriodicNotice, &PlayTime::UpdatePeriodicNotice},
                     {ResetPlace::PlayTime, &PlayTime::Forget}});
}

void PlayTime::RecvPlaytimeLevel(PacketReader in) {
    m_level = in.u8();
    m_told = m_ui.clock.GetElapsedMs();
    // Before the rules have been shown, a new level stays silent.
    if (m_welcomed) Warn(150 * Minute);
}

void PlayTime::UpdatePeriodicNotice() {
    if (m_level == Unlimited) return;
    const auto now = m_ui.clock.GetElapsedMs();
    if (!m_welcomed) {
        m_welcomed = true;
        m_told = now;
        Tell(GameLines(m_ui, Rules, 2));
    } else if (now - m_told > Interval(m_level)) {
        m_told = now;
        // Counts the notices, not the clock: the first says 1, the next 2.
        if (m_level == Fresh) Tell({Sprintf(m_ui.texts.GetGameText(PlayedForHours), m_hours++)});
        Warn(100000);
    }
}

// Another player has logged in, who isn't tired.
void PlayTime::Forget() {
    m_level = Unlimited;
    m_welcomed = false;
    m_hours = 1;
}

void PlayTime::Warn(Milliseconds shown) {
    if (m_level != Tired && m_level != Exhausted) return;
    Tell(GameLines(m_ui, m_level == Tired ? TiredAdvice : ExhaustedAdvice, 4), shown);
}

void PlayTime::Tell(std::vector<std::string> lines, Milliseconds shown) {
    Question notice{.lines = std::move(lines), .closeAfter = shown};
    // Notices without a closing time get a fixed place.
    if (shown == 0) {
        notice.x = 200;
        notice.y = 300;
    }
    m_ui.windows.ShowMessageBox(GameMessageBox::Notice, std::move(notice));
}
