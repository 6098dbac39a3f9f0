#pragma once
// An ordered list of named places at which features take part in something: a frame, a key press, a reset.
// A place where nobody has hung anything yet is simply passed.
//
//     class Minimap {
//         Minimap(Places& places)
//             : m_hooks{places.move.Add(MovePlace::Minimap, [this] { Update(); }),
//                       places.draw.Add(DrawPlace::Minimap, [this](auto& screen) { Draw(screen); })} {}
//         ...
//         std::vector<Hook> m_hooks; // last: the first to go
//     };
//
// Functions at the same place are called in the order in which they came.

#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

// Its function is called for as long as somebody holds it.
using Hook = std::shared_ptr<const void>;

// Places that follow one another and are run together. Each list names its own beside its places.
template <typename Place>
struct Stretch {
    Place first, last;

    constexpr Stretch(Place only) : first{only}, last{only} {}
    constexpr Stretch(Place from, Place to) : first{from}, last{to} {}
};

// All places of a list.
template <typename Place>
constexpr Stretch<Place> All{Place{}, static_cast<Place>(static_cast<int>(Place::Count) - 1)};

// Whoever hangs at a place that no stretch holds would wait for ever.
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

// The last of the places is called Count.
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

    // Everybody from the first place to the last, whatever they answer.
    void Run(Stretch<Place> places, Arguments... arguments) {
        Each(places, [&](Place, const Function& function) {
            function(arguments...);
            return true;
        });
    }

    // Until somebody answers true; says where that was.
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
    // Everybody there, whoever takes it.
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

    Functions& At(Place place) { return m_functions.at(static_cast<std::size_t>(place)); }

    // Any function may add others and end features, its own as well.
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
