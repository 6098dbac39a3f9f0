#pragma once
// Something that happens. Any number of features can listen to it.
//
//     m_hook = world.OnArrived.Add([this] { Close(); });

#include "Places/PlaceList.h"

template <typename Signature>
class Event {
public:
    [[nodiscard]] Hook Add(std::function<Signature> function) {
        return m_listeners.Add(Here::Only, std::move(function));
    }
    template <typename... Arguments>
    void operator()(Arguments&&... arguments) {
        m_listeners.Run(Here::Only, std::forward<Arguments>(arguments)...);
    }

private:
    enum class Here { Only, Count };
    PlaceList<Here, Signature> m_listeners;
};
