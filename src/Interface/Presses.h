#pragma once
// Tells which presses count. People press twice where once is enough, and questions open under a finger that is
// already on its way. So nothing happens with
//
//  - the second half of a double click, when the first half has opened a question, opened or closed a window, or brought
//    something else under the pointer
//  - Enter or Escape, pressed again at once, when a question has opened since without a right click
//  - a click or Enter in the first moment of a question that a server asks, unless its answer has been typed
//  - the clicks after that, when the player was walking with one click after the other, until he pauses
//  - a click on a list in the first moment after a server has moved its rows, as it was meant for another one
//  - the rest of a word whose box has lost the focus meanwhile: another one would get it, and the chat would tell everybody
//
// All other presses count at once. HandleInput asks for every event, so no window has to care.

#include "Places/PlaceList.h"
#include "Platform/Display.h"
#include "Support/Clock.h"

struct Ui;

// Whether the hand has rested between two clicks. A window system takes quick clicks on two neighbours for a double
// click, too.
bool IsSameSpot(Point one, Point other);

class Presses {
public:
    // How long a question has to be open before the player can have read it.
    static constexpr Milliseconds Reaction = 600;
    // Who stops typing for so long has looked up.
    static constexpr Milliseconds LookingUp = 1000;

    explicit Presses(Ui& ui) : m_ui{ui} {}
    Presses(const Presses&) = delete;

    // False for a press that doesn't count, and later for its release.
    bool Accept(const InputEvent& event);

    // Call it when a question opens, and keep the hook until the question closes.
    [[nodiscard]] Hook Question(std::function<bool(Point)> covers);
    bool IsQuestionNew() const; // a server has just asked it, so the player can't have read it yet
    // Call it when something that isn't a window has opened or closed, such as a screen before the game, and when a
    // click has paid for something: the answer can come before the second half of a double click, which would pay again.
    void Changed() { m_changed = true; }
    // Call it when a server's packet takes away the box with the focus: the next keys are still meant for that box.
    void OnBoxTaken(int slot);
    void OnWindow() { m_movedWindows = true; } // one has opened or closed
    // Call it when a server has moved the rows of a list, which lies here in its window.
    void OnRows(int window, Rect list);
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
    struct MovedRows {
        int window;
        Rect list;
        Milliseconds when;
    };
    struct Asked {
        std::function<bool(Point)> covers;
        Press before;       // the last press before the question, which may have opened it
        Milliseconds since; // or since a click that didn't mean it
        bool surprises;
        bool walks; // the player has just clicked into the world
        bool typed = false;
    };

    bool Strays(const InputEvent& event);
    bool AcceptClick(const MouseButtonEvent& press);
    bool AcceptKey(Key key, bool repeated);
    bool TypesElsewhere() const;
    bool IsEarly(const Asked& asked) const;
    bool HasJustMoved(Point at) const; // a row
    void OnText();
    std::shared_ptr<Asked> Newest() const; // null when no question is open
    std::shared_ptr<const void> Under(Point at) const;
    bool IsDone() const; // whether the last click has done what a double click was meant to do
    // Whether the click was on a slot that has only described its thing: the thing can still be pulled away or used.
    bool TakesMore() const;

    Ui& m_ui;
    std::vector<std::weak_ptr<Asked>> m_questions;
    std::vector<Key> m_ignored; // keys that are still held after a press that didn't count
    Press m_last;
    std::optional<MovedRows> m_rows;
    std::optional<int> m_typesIn; // the box in which the player began to type without a pause
    Milliseconds m_typed = 0;
    std::weak_ptr<const void> m_under; // the button or window that took the last click; nothing for the world
    bool m_changed = false;            // since the last click
    bool m_movedWindows = false;       // since the last click, perhaps with a server's answer
    bool m_again = false;
};
