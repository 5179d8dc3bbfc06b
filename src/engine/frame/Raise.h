#pragma once

#include <string_view>

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace engine {

/// Fires for the engine itself: an exception is logged and ends one listener's part only.
template <class... Args>
void Raise(const Multicast<Args...>& event, std::string_view name,
           std::type_identity_t<Passed<Args>>... args) {
    for (const auto& listener : event.Listeners()) {
        try {
            if (listener.IsAlive()) listener(args...);
        } catch (...) {
            LogCurrentException(listener.WhoListens(), name);
        }
    }
}

}  // namespace engine
