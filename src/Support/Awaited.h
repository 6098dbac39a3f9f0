#pragma once
// A question to the server whose answer is still to come.
//
//     Awaited<Wish> m_wish;
//
//     if (m_wish.IsOnItsWay(now)) return;              // the player has to wait
//     m_wish.Ask(now, {Delete, row});                  // and the packet is sent
//     m_wish.Continue(now);                            // with each part of a long answer
//     if (const auto wish = m_wish.Take()) Do(*wish);  // the answer is complete
//
// A server may never answer, so the player only has to wait until the patience ends, and can then ask again while the
// first answer is still to come. The server answers in the order in which it was asked, so each answer finds its own
// question, however late it is. One that nobody has asked for finds none.
//
// Meanwhile the hero may have begun a trade, a match or a journey, or may have walked away from the person who offers
// what was asked for. The answer then still counts, but opens no window. `now` is World::now(), which knows all this.
//
//     const bool opens = m_wish.MayOpen(now);          // as long as the question is there
//     if (const auto wish = m_wish.Take()) Do(*wish, opens);
//     if (m_list.Arrives(now)) Open();                 // both in one, when the question itself doesn't matter
//     if (m_list.WillOpen(now)) return;                // before the list is asked for once more

#include "Support/Deadline.h"
#include "Support/Moment.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <variant>
#include <vector>

template <typename Question = std::monostate>
class Awaited {
public:
    Awaited() = default;
    explicit Awaited(Milliseconds patience) : m_patience{patience} {}

    void Ask(const Moment& now, Question question = {}) {
        if (m_lost.IsOver(now)) m_open.clear();
        m_open.push_back(std::move(question));
        m_asked = now;
        Continue(now);
    }
    void Continue(Milliseconds now) {
        m_wanted = true;
        Wait(now);
    }

    // The player has turned to something else. If the answer still comes, it is recognised as unwanted.
    void GiveUp(Milliseconds now) {
        if (std::exchange(m_wanted, false)) Wait(now);
    }
    // No answer is expected any more. If one comes nevertheless, it counts as the answer to the next question.
    void Forget() { m_open.clear(); }

    bool IsOnItsWay(Milliseconds now) const { return !m_open.empty() && m_wanted && !m_end.IsOver(now); }
    bool IsMissing(Milliseconds now) const { return !m_open.empty() && m_wanted && m_end.IsOver(now); }
    // Whether the next answer may open a window. The server may also send one unasked.
    bool MayOpen(const Moment& now) const {
        return m_open.empty() || m_latest.IsOver(now) || (m_wanted && m_asked.LastsUntil(now));
    }
    // A window is about to open, so the player needn't ask for it again.
    bool WillOpen(const Moment& now) const { return IsOnItsWay(now) && MayOpen(now); }

    std::size_t count() const { return m_open.size(); }
    // The question that the next answer belongs to; null when nothing was asked.
    const Question* question() const { return m_open.empty() ? nullptr : &m_open.front(); }
    std::optional<Question> Take() {
        return Take([](const Question&) { return true; });
    }
    // For an answer that fits only some questions. The server has skipped the questions before it.
    template <typename Fits>
    std::optional<Question> Take(Fits fits) {
        const auto found = std::ranges::find_if(m_open, fits);
        if (found == m_open.end()) return {};
        std::optional<Question> question = std::move(*found);
        m_open.erase(m_open.begin(), found + 1);
        m_lost = m_end; // the server speaks again, so it will answer the other questions soon or never
        return question;
    }

    // For an answer without a question of its own. False when it may not open a window.
    bool Arrives(const Moment& now) {
        const bool opens = MayOpen(now);
        Take();
        return opens;
    }

private:
    void Wait(Milliseconds now) {
        constexpr Milliseconds latest = 10'000; // how long after the patience an answer can still come
        m_end = {now + m_patience};
        m_latest = m_lost = {m_end.ends + latest};
    }

    Milliseconds m_patience = 3000;
    std::vector<Question> m_open; // the oldest question is answered first
    Moment m_asked;               // when the newest question was asked
    bool m_wanted = false;
    Deadline m_end;    // when the patience ends
    Deadline m_latest; // an answer that comes later counts as unasked
    Deadline m_lost;   // a question that is asked later replaces the open ones
};
