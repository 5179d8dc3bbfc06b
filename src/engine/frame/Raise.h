#pragma once

#include <string_view>

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace engine {

/// Fires an event for the engine itself: an exception is logged, and the other listeners still hear the
/// event.
template <class... Args>
void Raise(const Multicast<Args...>& event, std::string_view name,
           std::type_identity_t<Passed<Args>>... args) {
    for (const auto& listener : event.Listeners()) {
        try {
            if (listener.IsAlive()) listener(args...);
        } catch (...) {
            LogCurrentException(listener.ListeningComponent(), name);
        }
    }
}

}  // namespace engine
