#pragma once
// Decides which clicks, keys and letters count. People press twice where once is enough, and a server can change the
// screen while a finger is already on its way. So these do nothing:
//
//  - the second half of a double click, when the first half has opened a question, opened or closed a window, or brought
//    something else under the pointer
//  - a second Enter or Escape right after the first one, when a question has opened in between without a right click
//  - a click or Enter on a server's question in its first moment, unless the player has typed the answer. The moment
//    begins again with each letter that he types elsewhere, and with each click on the spot to which he is walking
//  - a click on a list in the first moment after a server has moved its rows
//  - letters and Enter, when the box in which the player is typing has lost the focus without his doing. The chat would
//    get the rest of his password or letter and tell everybody. They count again when he pauses, clicks, or goes to
//    another box himself
//
// All others count at once. HandleInput asks for every event, so no window has to care.

#include "Places/PlaceList.h"
#include "Platform/Display.h"
#include "Support/Clock.h"

#include <algorithm>
#include <map>

struct Ui;

// Whether the hand has rested between two clicks. A window system takes quick clicks on two neighbours for a double
// click, too.
bool IsSameSpot(Point one, Point other);

// Whether a server has moved the rows of a list. New ones behind them move none.
template <typename Rows, typename Id>
bool HaveMoved(const Rows& before, const Rows& now, Id id) {
    return std::ranges::mismatch(before, now, {}, id, id).in1 != before.end();
}

class Presses {
public:
    // How long something has to be on the screen before the player can have read it.
    static constexpr Milliseconds Reaction = 600;
    // A player who stops typing for so long has looked at the screen.
    static constexpr Milliseconds LookingUp = 1000;

    explicit Presses(Ui& ui) : m_ui{ui} {}
    Presses(const Presses&) = delete;

    // False for a press that doesn't count, and later for its release.
    bool Accept(const InputEvent& event);
    // Call it when the player himself has moved the focus: what he types next is meant for that box.
    void EndWord() { m_word.reset(); }

    // Call it when a question opens, and keep the hook until the question closes. `covers` tells which clicks
    // would answer it.
    [[nodiscard]] Hook Question(std::function<bool(Point)> covers = [](Point) { return true; });
    bool IsQuestionNew() const; // a server has just asked it, so the player can't have read it yet
    // Call it when something that isn't a window has opened or closed, such as a screen before the game, and when a
    // click has paid for something: the answer can come before the second half of a double click, which would pay again.
    void Changed() { m_changed = true; }
    void OnWindow() { m_movedWindows = true; } // one has opened or closed
    // Call it when a server has moved the rows of a list, which lies here in its window.
    void OnRows(int window, Rect list);
    // Call it when a server's answer takes away the box of a password.
    void OnPasswordTaken(int slot);
    // Whether the last click only followed an earlier one, as the second and the third of three quick clicks do.
    bool isAgain() const { return m_again; }

private:
    // The left mouse button counts as a key without a name.
    static constexpr Key Mouse = Key::None;
    struct Press {
        Key key = Mouse;
        Point at = {};
        Milliseconds time = 0;
    };
    struct Asked {
        std::function<bool(Point)> covers;
        Press before;         // the last press before the question, which may have opened it
        bool walks;           // that press was a click into the world, a moment ago
        Milliseconds newTill; // 0 when the player has opened the question, or typed the answer
    };
    struct MovedRows {
        Rect list = {};
        Milliseconds time = 0;
        std::optional<Milliseconds> refused = {}; // when the list has first ignored a click
    };
    // Letters that the player types without a pause.
    struct Word {
        int box;           // in which it began
        Milliseconds till; // a letter after that begins another word
    };

    Milliseconds now() const;
    bool AcceptText();
    bool AcceptClick(const MouseButtonEvent& press);
    bool AcceptKey(Key key, bool repeated);
    bool HasLostBox() const; // whether another box would get the rest of the word
    bool EntersText() const; // whether the box with the focus uses Enter, so that it answers no question
    bool IsNew(const Asked& asked) const;
    bool IgnoreMovedRow(Point at);
    std::shared_ptr<Asked> Newest() const; // null when no question is open
    std::shared_ptr<const void> Under(Point at) const;
    bool IsDone() const; // whether the last click has done what a double click was meant to do
    // Whether the click was on a slot that has only described its thing: the thing can still be pulled away or used.
    bool TakesMore() const;

    Ui& m_ui;
    std::vector<std::weak_ptr<Asked>> m_questions;
    std::map<int, MovedRows> m_rows; // by window
    std::optional<Word> m_word;
    std::vector<Key> m_ignored; // keys that are still held after a press that didn't count
    Press m_last;
    std::weak_ptr<const void> m_under; // the button or window that took the last click; nothing for the world
    bool m_changed = false;            // since the last click
    bool m_movedWindows = false;       // since the last click, perhaps with a server's answer
    bool m_again = false;
};
