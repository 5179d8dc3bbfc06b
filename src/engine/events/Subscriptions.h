#pragma once

#include <vector>

#include "engine/events/Event.h"

namespace engine {

/// Subscriptions that end together, as those of Component::WhileEnabled do.
class Subscriptions {
public:
    template <class AnyEvent, class T, class Method>
    void Add(AnyEvent& event, T* object, Method T::* method) {
        list.push_back({&event, event.Subscribe(object, method)});
    }
    void EndAll();

private:
    struct Subscription {
        Ref<Event> event;
        ListenerKey listener;
    };
    std::vector<Subscription> list;
};

}  // namespace engine
