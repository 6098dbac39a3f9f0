#pragma once
// What the player carries with the mouse: it was picked up from a slot, and is dropped into another one or
// over the world (see DropPlace). Slots.h says how windows declare their slots.
//
// Only the slot and the id of the thing are stored, not the thing itself: it is looked up when it is needed.
// When it no longer exists nothing is carried any more, and when it was sorted into another slot, that one is
// remembered.

#include "Interface/Slots.h"

struct Ui;
struct SlotRow;

class Hand {
public:
    explicit Hand(Ui& ui) : m_ui{ui} {}

    std::optional<Carried> carried();
    void Take(const std::shared_ptr<const SlotRow>& from, int index, Point grab); // `grab`: from its corner
    bool Drop(Point at); // true when something was carried, wherever it went
    void Reset() { m_from.reset(); }

    void ResetFrom(const SlotRow& slots) { // when the slots are hidden
        if (m_from.lock().get() == &slots) Reset();
    }

    bool CarriesFrom(const SlotRow& slots, int index) const;
    void Draw(const Canvas& screen); // over all windows

    // Called when something is dropped outside of all windows.
    std::function<void(const Carried& what, Point at)> dropOutside = [](auto&, Point) {};

private:
    std::optional<SlotContent> Look();

    Ui& m_ui;
    std::weak_ptr<const SlotRow> m_from; // expires with its window
    Carried m_what;
    Point m_grab;
};
