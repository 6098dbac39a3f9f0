#pragma once
// What a feature does at its places in frames, input and resets. It is a table with one row for each place,
// whatever list the place belongs to.
//
//     m_places.Attach({
//         {ZonePlace::Minimap, &Minimap::Load},
//         {DrawPlace::Minimap, &Minimap::Draw},
//         {ResetPlace::Zone, &Minimap::Clear},
//     });
//
// Make it the last member of the feature: it is destroyed first, so nothing calls a half-destroyed feature.

#include "Places/Places.h"

template <typename Owner>
class PlaceHooks {
public:
    struct Row {
        // A member function of the owner, or a function whose first parameter is the owner. It may take what
        // the place passes on, or leave that out. One that returns nothing only listens.
        template <typename Place, typename Does>
        Row(Place place, Does does)
            : hang{[place, does](Places& places, Owner& owner) {
                  return places.Of<Place>().Add(
                      place, [&owner, does](auto&&... handed) { return Call(owner, does, handed...); });
              }} {}
        std::function<Hook(Places&, Owner&)> hang;
    };

    // Both must outlive this object, and the owner must not move in memory.
    PlaceHooks(Places& places, Owner& owner) : m_places{places}, m_owner{owner} {}
    PlaceHooks(const PlaceHooks&) = delete;

    void Attach(std::initializer_list<Row> rows) {
        for (const auto& row : rows) m_hooks.push_back(row.hang(m_places, m_owner));
    }

private:
    template <typename Does, typename... Handed>
    static bool Call(Owner& owner, const Does& does, Handed&... handed) {
        const auto answered = [](auto&& call) {
            if constexpr (std::is_void_v<decltype(call())>)
                return call(), false;
            else
                return static_cast<bool>(call());
        };
        if constexpr (std::is_invocable_v<Does, Owner&, Handed&...>)
            return answered([&] { return std::invoke(does, owner, handed...); });
        else
            return answered([&] { return std::invoke(does, owner); });
    }

    Places& m_places;
    Owner& m_owner;
    std::vector<Hook> m_hooks;
};
