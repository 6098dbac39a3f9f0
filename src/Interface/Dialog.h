#pragma once
// A window that asks the player something. It lies over all others, which wait until it is answered.
//
//     dialog->Ask({.lines = {"Leave the party?"}, .yes = [this] { Leave(); }});
//
// An answer closes the dialog first and then does what belongs to it, so it may ask the next question.

#include "Interface/Window.h"
#include "Support/Timers.h"

struct Question {
    std::vector<std::string> lines = {};
    ButtonAction yes = {};
    ButtonAction no = {};
    ButtonAction close = {};               // the cross in the corner
    std::function<void()> unanswered = {}; // something else has closed it
    // It may come up under the player's hands: he has a moment to see it, and Enter, with which he ends what he
    // types, is no yes.
    bool surprises = false;
    Milliseconds closeAfter = 0; // by itself; 0: never
    // Where it opens, if not at its usual place.
    std::optional<int> x = {};
    std::optional<int> y = {};

    // Somebody waits for the answer: whatever isn't a yes is a no.
    static Question YesOrNo(std::vector<std::string> lines, const std::function<void(bool yes)>& answer);
};

// Lines that are texts of the game.
std::vector<std::string> GameLines(const Ui& ui, TextId first, int count);

class Dialog : public window {
public:
    using window::window;

    // What it asked before is forgotten, with its answers.
    void Ask(Question question, int mode = 1);

    void Show(int mode) override;
    void Draw(const Canvas& screen) override;
    ButtonRef ButtonOf(Key key) override;

protected:
    using Answer = ButtonAction Question::*;
    // A button's action that gives an answer.
    ButtonAction Answers(Answer answer) {
        return [this, answer](button_type& button) { Give(answer, button); };
    }
    void Give(Answer answer, button_type& button);
    virtual void OnTimeOut() { Hide(); }

    const Question& question() const { return m_question; }

private:
    Question m_question;
    Milliseconds m_since = 0;
    std::optional<COneTimer> m_timer;
};
