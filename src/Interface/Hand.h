#pragma once
// The player's hand: it carries what he pulls out of a slot until he lets go of it over another one, or over
// the world (see DropPlace). See Slots.h for what windows say of their slots.
//
// It remembers where a thing was and its id, never the thing: whoever wants it looks it up again. When the
// thing has gone meanwhile, nothing is carried any more; when it was only sorted, the hand knows its new
// place.

#include "Interface/Slots.h"

struct Ui;
struct SlotRow;

class Hand {
public:
    explicit Hand(Ui& ui) : m_ui{ui} {}

    std::optional<Carried> carried();
    void Take(const std::shared_ptr<const SlotRow>& from, int index, Point grab); // from the slot's corner
    bool Drop(Point at); // true when something was carried, wherever it went
    void Reset() { m_from.reset(); }

    void ResetFrom(const SlotRow& slots) { // they are out of sight
        if (m_from.lock().get() == &slots) Reset();
    }

    bool CarriesFrom(const SlotRow& slots, int index) const;
    void Draw(const Canvas& screen); // over all windows

    // What is let go where no window lies.
    std::function<void(const Carried& what, Point at)> dropOutside = [](auto&, Point) {};

private:
    std::optional<SlotContent> Look();

    Ui& m_ui;
    std::weak_ptr<const SlotRow> m_from; // gone with its window
    Carried m_what;
    Point m_grab;
};
