#pragma once
// A window that asks the player a question. It lies above all others, which are blocked meanwhile.
//
//     dialog->Ask({.lines = {"Leave the party?"}, .yes = [this] { Leave(); }});
//
// An answer first closes the dialog and then runs its function, so that function may ask the next question.

#include "Interface/Window.h"
#include "Support/Timers.h"

struct Question {
    std::vector<std::string> lines = {};
    ButtonAction yes = {};
    ButtonAction no = {};
    ButtonAction close = {};               // for the button with the cross in the corner
    std::function<void()> unanswered = {}; // something else has closed the dialog
    // For a dialog that appears unexpectedly: it ignores input for a moment, and Enter doesn't answer it,
    // since the player may be typing.
    bool surprises = false;
    Milliseconds closeAfter = 0; // closes by itself after this time; 0: never
    // Position on the screen; by default the dialog's usual one.
    std::optional<int> x = {};
    std::optional<int> y = {};

    // For a question that needs an answer: everything except a yes counts as a no.
    static Question YesOrNo(std::vector<std::string> lines, const std::function<void(bool yes)>& answer);
};

// Takes the lines from the texts of the game.
std::vector<std::string> GameLines(const Ui& ui, TextId first, int count);

class Dialog : public window {
public:
    using window::window;

    // Replaces the dialog's earlier question.
    void Ask(Question question, int mode = 1);

    void Show(int mode) override;
    void Draw(const Canvas& screen) override;
    ButtonRef ButtonOf(Key key) override;

protected:
    using Answer = ButtonAction Question::*;
    // The callback for a button that gives this answer.
    ButtonAction Answers(Answer answer) {
        return [this, answer](button_type& button) { Give(answer, button); };
    }
    void Give(Answer answer, button_type& button);
    virtual void OnTimeOut() { Hide(); }

    const Question& question() const { return m_question; }
    // The lines, broken where they would run over the frame. `left` is where they begin.
    std::vector<std::string> Fit(const std::vector<std::string>& lines, int left) const;

private:
    Question m_question;
    Milliseconds m_since = 0;
    std::optional<COneTimer> m_timer;
};
