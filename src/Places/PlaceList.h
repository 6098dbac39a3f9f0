#pragma once
// An ordered list of named places at which features take part in something: a frame, a key press, a reset.
// An empty place is skipped.
//
//     class Minimap {
//         Minimap(Places& places)
//             : m_hooks{places.zone.Add(ZonePlace::Minimap, [this] { Load(); }),
//                       places.draw.Add(DrawPlace::Minimap, [this](auto& screen) { Draw(screen); })} {}
//         ...
//         std::vector<Hook> m_hooks; // the last member: destroyed first
//     };
//
// Functions at the same place are called in the order in which they were added.

#include "Support/At.h"

#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

// Keeps an added function in its list: when the hook is destroyed, the function is no longer called.
using Hook = std::shared_ptr<const void>;

// A range of neighbouring places that run together. Each list names its stretches beside its places.
template <typename Place>
struct Stretch {
    Place first, last;

    constexpr Stretch(Place only) : first{only}, last{only} {}
    constexpr Stretch(Place from, Place to) : first{from}, last{to} {}
};

// All places of a list.
template <typename Place>
constexpr Stretch<Place> All{Place{}, static_cast<Place>(static_cast<int>(Place::Count) - 1)};

// Every place must be in a stretch: a function at any other place would never be called.
template <typename Place>
constexpr bool HoldAll(std::initializer_list<Stretch<Place>> stretches) {
    for (int place = 0; place < static_cast<int>(Place::Count); ++place)
        if (std::ranges::none_of(stretches, [place](const Stretch<Place>& stretch) {
                return static_cast<int>(stretch.first) <= place && place <= static_cast<int>(stretch.last);
            }))
            return false;
    return true;
}

template <typename Place, typename Signature>
class PlaceList;

// The enum of places ends with Count.
template <typename Place, typename Result, typename... Arguments>
class PlaceList<Place, Result(Arguments...)> {
public:
    using Name = Place;
    using Function = std::function<Result(Arguments...)>;

    [[nodiscard]] Hook Add(Place place, Function function) {
        auto hook = std::make_shared<const Function>(std::move(function));
        auto& functions = At(place);
        if (m_calls == 0) std::erase_if(functions, [](auto& old) { return old.expired(); });
        functions.push_back(hook);
        return hook;
    }

    bool Has(Place place) {
        return std::ranges::any_of(At(place), [](auto& function) { return !function.expired(); });
    }

    // Calls all functions from the first place to the last and ignores their answers.
    void Run(Stretch<Place> places, Arguments... arguments) {
        Each(places, [&](Place, const Function& function) {
            function(arguments...);
            return true;
        });
    }

    // Calls one function after the other until one answers true, and returns its place.
    std::optional<Place> Offer(Stretch<Place> places, Arguments... arguments) {
        std::optional<Place> taker;
        Each(places, [&](Place place, const Function& function) {
            if (function(arguments...)) taker = place;
            return !taker;
        });
        return taker;
    }
    bool Offer(Place place, Arguments... arguments) {
        return Offer(Stretch{place}, arguments...).has_value();
    }
    // Calls all functions at one place. True when any of them answered true.
    bool Any(Place place, Arguments... arguments) {
        bool taken = false;
        Each(place, [&](Place, const Function& function) {
            taken |= function(arguments...);
            return true;
        });
        return taken;
    }

private:
    using Functions = std::vector<std::weak_ptr<const Function>>;

    Functions& At(Place place) { return ::At(m_functions, place); }

    // A called function may add others and may destroy features, even its own.
    template <typename Call>
    void Each(Stretch<Place> places, Call call) {
        struct Calling {
            int& calls;
            explicit Calling(int& count) : calls{++count} {}
            ~Calling() { --calls; }
        } calling{m_calls};
        for (auto place = static_cast<int>(places.first); place <= static_cast<int>(places.last); ++place) {
            auto& functions = At(static_cast<Place>(place));
            for (std::size_t i = 0; i < functions.size(); ++i)
                if (auto function = functions[i].lock();
                    function && !call(static_cast<Place>(place), *function))
                    return;
        }
    }

    std::array<Functions, static_cast<std::size_t>(Place::Count)> m_functions;
    int m_calls = 0;
};
