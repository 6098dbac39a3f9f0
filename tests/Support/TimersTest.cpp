/*
 * Drives repeating, single and named timers with a clock that is moved by hand. A test advances
 * the clock, begins a frame, updates once and counts the callbacks in m_fired. The expected counts
 * fix how late updates are caught up, what pausing does to the time, and what a callback may do to
 * its own timer or to the set of timers that is just being updated.
 */
#include "Support/Timers.h"
#include "Support/NamedTimers.h"

#include <gtest/gtest.h>
#include <optional>

namespace {

class TimersTest : public testing::Test {
protected:
    void Advance(Milliseconds by) {
        m_clock.Advance(by);
        m_frame.BeginFrame();
    }
    // The answer is read when the timer fires, so a test can change m_answer for a timer that
    // already exists. The callback holds the fixture's address and must not outlive it.
    CTimerBase::Callback Count() {
        return [this] {
            ++m_fired;
            return m_answer;
        };
    }
    // How often a timer fires in a single update after this time.
    int FiredAfter(CTimerBase& timer, Milliseconds later) {
        Advance(later);
        m_fired = 0;
        timer.Update();
        return m_fired;
    }

    // The clock doesn't start at 0, so a timer that counted from 0 instead of from its creation
    // would fire too early in these tests.
    ManualClock m_clock{5000};
    FrameClock m_frame{m_clock};
    int m_fired = 0;
    bool m_answer = true;
};

TEST_F(TimersTest, RepeatsAndCatchesUp) {
    CMultiTimer timer{m_frame, 1000, Count()};
    EXPECT_EQ(FiredAfter(timer, 999), 0);
    EXPECT_EQ(FiredAfter(timer, 1), 1);
    // The time is now 3500 after the start: the firings due at 2000 and 3000 are made up for, and
    // the next stays due at 4000.
    EXPECT_EQ(FiredAfter(timer, 2500), 2);
    EXPECT_EQ(FiredAfter(timer, 499), 0);
    EXPECT_EQ(FiredAfter(timer, 1), 1) << "a late update must not shift the rhythm";
}

TEST_F(TimersTest, AFalseAnswerLeavesTheRestForLater) {
    CMultiTimer timer{m_frame, 1000, Count()};
    Advance(3000);
    m_answer = false;
    // Three firings are due, but the first one answers false, which ends the update. The other two
    // come with the next update, although no more time passes.
    EXPECT_FALSE(timer.Update());
    EXPECT_EQ(m_fired, 1);
    m_answer = true;
    EXPECT_EQ(FiredAfter(timer, 0), 2);
}

TEST_F(TimersTest, FiresOnce) {
    COneTimer timer{m_frame, 3000, Count()};
    // More than three intervals have passed, yet nothing is caught up here.
    EXPECT_EQ(FiredAfter(timer, 10000), 1);
    EXPECT_EQ(FiredAfter(timer, 10000), 0);
    // This makes a timer due at once even when it has already fired, while Restart below waits for
    // a whole interval again.
    timer.FireNext();
    EXPECT_EQ(FiredAfter(timer, 0), 1);
    EXPECT_EQ(FiredAfter(timer, 10000), 0);
    timer.Restart();
    EXPECT_EQ(FiredAfter(timer, 2999), 0);
    EXPECT_EQ(FiredAfter(timer, 1), 1);
}

TEST_F(TimersTest, StandsStillWhilePaused) {
    CMultiTimer timer{m_frame, 1000, Count()};
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(FiredAfter(timer, 500), 0);
        timer.Pause();
        EXPECT_EQ(FiredAfter(timer, 9000), 0);
        // Pausing again must not move the beginning of the pause, or the 9000 before it would
        // count as running time. Likewise the second Resume changes nothing: 500 had passed before
        // the pause, so 500 are still missing.
        timer.Pause();
        Advance(1000);
        timer.Resume();
        timer.Resume();
        EXPECT_EQ(FiredAfter(timer, 499), 0);
        EXPECT_EQ(FiredAfter(timer, 1), 1);
    }
}

TEST_F(TimersTest, AnIntervalOfZeroFiresOnceAnUpdate) {
    // Catching up with an interval of zero would never end, so there is one firing for each
    // update, even when no time has passed.
    CMultiTimer timer{m_frame, 0, Count()};
    EXPECT_EQ(FiredAfter(timer, 0), 1);
    EXPECT_EQ(FiredAfter(timer, 20), 1);

    std::optional<COneTimer> again;
    again.emplace(m_frame, 0, [&] {
        ++m_fired;
        // The timer is due again while it is still firing, but that has to wait for the next
        // update; otherwise this one would never end.
        again->FireNext();
        return true;
    });
    EXPECT_EQ(FiredAfter(*again, 0), 1);
}

TEST_F(TimersTest, ACallbackMayEndItsTimer) {
    std::optional<CMultiTimer> timer;
    // Belongs to the callback, so that using it after its destruction would be noticed.
    auto text = std::string(100, 'x');
    timer.emplace(m_frame, 10, [&, text] {
        // A hundred firings are due, and the first destroys the timer. The update must neither go
        // on with the other 99 nor destroy the running callback with its copy of the text.
        timer.reset();
        m_fired += text == std::string(100, 'x');
        return true;
    });
    EXPECT_EQ(FiredAfter(*timer, 1000), 1);

    timer.emplace(m_frame, 10, [&, text] {
        // The new timer counts from this frame, so it fires 500 later and inherits none of the
        // firings that the old one still owed.
        timer = CMultiTimer{m_frame, 500, Count()};
        m_fired += text == std::string(100, 'x');
        return true;
    });
    EXPECT_EQ(FiredAfter(*timer, 1000), 1);
    EXPECT_EQ(FiredAfter(*timer, 500), 1);

    CMultiTimer stopped{m_frame, 10, [&] {
                            ++m_fired;
                            // Stop drops the firings that are still due in this update as well as
                            // all later ones.
                            stopped.Stop();
                            return true;
                        }};
    EXPECT_EQ(FiredAfter(stopped, 1000), 1);
    EXPECT_EQ(FiredAfter(stopped, 1000), 0);
}

class NamedTimersTest : public TimersTest {
protected:
    NamedTimer Timer(Milliseconds remaining, Milliseconds interval, NamedTimer::Mode mode,
                     std::optional<Milliseconds> lastTick) {
        // With a last tick of now, the first tick comes after a whole interval; without one it
        // comes at the next update.
        return {remaining, interval, mode, [this] { ++m_fired; }, lastTick};
    }
    int FiredAfter(Milliseconds later) {
        Advance(later);
        m_fired = 0;
        m_timers.UpdateNamedTimers();
        return m_fired;
    }

    NamedTimers m_timers{m_frame};
};

TEST_F(NamedTimersTest, ACountdownUsesItselfUp) {
    m_timers.SetNamedTimer("BombTime",
                           Timer(25000, 10000, NamedTimer::Mode::Countdown, m_frame.GetElapsedMs()));
    EXPECT_EQ(FiredAfter(9999), 0);
    for (Milliseconds left : {15000, 5000}) {
        // 9999 of the first interval have already passed, so 1 completes it; the next tick needs a
        // whole interval.
        EXPECT_EQ(FiredAfter(left == 15000 ? 1 : 10000), 1);
        ASSERT_TRUE(m_timers.FindNamedTimer("BombTime"));
        EXPECT_EQ(m_timers.FindNamedTimer("BombTime")->remaining, left);
    }
    // The third tick takes 10000 from the remaining 5000. Nothing is left, so the timer is removed
    // after it has ticked.
    EXPECT_EQ(FiredAfter(10000), 1);
    EXPECT_FALSE(m_timers.FindNamedTimer("BombTime"));
}

TEST_F(NamedTimersTest, ARepeatingTimerTicksUntilItIsEmptied) {
    // A repeating timer doesn't use up its remaining time: the 1 only has to stay above zero to
    // keep it alive.
    m_timers.SetNamedTimer("AutoHPMP", Timer(1, 200, NamedTimer::Mode::Repeating, {}));
    EXPECT_EQ(FiredAfter(0), 1) << "a new one ticks at once";
    EXPECT_EQ(FiredAfter(199), 0);
    EXPECT_EQ(FiredAfter(1), 1);
    // Emptied from outside, the timer goes away at the next update without another tick, although
    // several intervals have passed.
    m_timers.FindNamedTimer("AutoHPMP")->remaining = 0;
    EXPECT_EQ(FiredAfter(1000), 0);
    EXPECT_FALSE(m_timers.FindNamedTimer("AutoHPMP"));
}

TEST_F(NamedTimersTest, ANewZoneTimeKeepsTheRhythm) {
    auto tick = [this] { ++m_fired; };
    m_timers.SetZoneTime(60000, 1000, tick);
    EXPECT_EQ(FiredAfter(600), 0);
    // The interval is the same, so the 600 that have passed still count and the tick comes after
    // 400 more.
    m_timers.SetZoneTime(59000, 1000, tick);
    EXPECT_EQ(FiredAfter(400), 1);
    Advance(600);
    // Another interval starts the rhythm anew. If the 600 before it counted, the next 400 would
    // bring a tick.
    m_timers.SetZoneTime(59000, 500, tick);
    EXPECT_EQ(FiredAfter(400), 0);
}

TEST_F(NamedTimersTest, ACallbackMaySetTimers) {
    auto timer = Timer(1, 100, NamedTimer::Mode::Repeating, {});
    timer.callback = [this] {
        // The callback replaces its own timer and adds others while the timers are being updated.
        // It doesn't count itself, hence the 0 below; the three new ones wait for the next update
        // and then tick together.
        for (auto name : {"a", "b", "c"})
            m_timers.SetNamedTimer(name, Timer(1, 0, NamedTimer::Mode::Repeating, {}));
    };
    m_timers.SetNamedTimer("b", timer);
    EXPECT_EQ(FiredAfter(0), 0);
    EXPECT_EQ(FiredAfter(0), 3);
}

} // namespace
