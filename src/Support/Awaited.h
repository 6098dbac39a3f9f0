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
// A server may never answer, so the player waits only as long as the patience lasts. An answer that comes
// later still finds its question; one that nobody has asked for finds none.

#include "Support/Deadline.h"

#include <optional>
#include <utility>
#include <variant>

template <typename Question = std::monostate>
class Awaited {
public:
    Awaited() = default;
    explicit Awaited(Milliseconds patience) : m_patience{patience} {}

    // A new question takes the place of the one before it.
    void Ask(Milliseconds now, Question question = {}) {
        m_question = std::move(question);
        m_wanted = true;
        Continue(now);
    }
    void Continue(Milliseconds now) { m_end = {now + m_patience}; }

    // The player has turned to something else. An answer that still comes is known as unwanted for a while.
    void GiveUp(Milliseconds now) {
        if (std::exchange(m_wanted, false)) Continue(now);
    }

    bool IsOnItsWay(Milliseconds now) const { return m_question && m_wanted && !m_end.IsOver(now); }
    bool IsUnwanted(Milliseconds now) const { return m_question && !m_wanted && !m_end.IsOver(now); }

    const std::optional<Question>& question() const { return m_question; }
    std::optional<Question> Take() { return std::exchange(m_question, std::nullopt); }

private:
    Milliseconds m_patience = 3000;
    std::optional<Question> m_question;
    bool m_wanted = false;
    Deadline m_end; // of the patience
};
