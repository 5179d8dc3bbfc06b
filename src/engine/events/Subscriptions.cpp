/*
 * Ends all listed subscriptions, emptying the list first, so none ends twice.
 */
#include "engine/events/Subscriptions.h"

namespace engine {

void Subscriptions::EndAll() {
    for (const Subscription& one : std::exchange(list, {}))
        if (one.event) one.event->Unsubscribe(one.listener);
}

}  // namespace engine
