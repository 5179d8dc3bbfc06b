#pragma once

#include <stdexcept>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Event.h"
#include "engine/log/Log.h"

namespace quib {

enum class Resubscribing { HasNoEffect, Works };

/// An event whose listeners stay the same while it fires, even when a listener fires it again. Subscribing
/// twice counts once. Most events are a Multicast; this one is for the phases of a battle, in which half the
/// grid comes and goes:
///
///     FEvent<Phase, Phase> OnPhaseChanged;
///     WhileEnabled(battle.OnPhaseChanged, &Lamp::PhaseChanged);
///     OnPhaseChanged.Fire(from, to);
///
/// Listeners that come or go during a firing do so at the end of the outermost one: first all that came, then
/// all that went. So one that did both is no longer a listener, in whichever order it did, unless the event
/// was created with Resubscribing::Works.
template <class... Args>
class FEvent : public Event {
public:
    explicit FEvent(Resubscribing resubscribing = Resubscribing::HasNoEffect)
        : resubscribing(resubscribing) {}

    template <class Target, class Class, class Method>
    ListenerKey Subscribe(Target* object, Method Class::* method) {
        Listener<void, Args...> listener(static_cast<Class*>(object), method);
        if (firing && resubscribing == Resubscribing::Works) std::erase(toRemove, listener);
        if (firing)
            toAdd.push_back(listener);
        else
            Add(listener);
        return listener;
    }

    template <class Target, class Class, class Method>
    void Unsubscribe(Target* object, Method Class::* method) {
        Unsubscribe(ListenerKey(static_cast<Class*>(object), method));
    }
    void Unsubscribe(const ListenerKey& listener) override {
        if (firing)
            toRemove.push_back(listener);
        else
            std::erase(listeners, listener);
    }

    /// A listener's exception ends the firing and reaches the caller. The event stays usable.
    void Fire(Passed<Args>... args) {
        Firing guard(*this);
        for (const auto& listener : listeners)
            if (listener.IsAlive()) listener(args...);
    }

    /// A listener's exception is logged with the listener and the event's name, and the others still hear the
    /// event.
    void FireWithCatch(std::string_view name, Passed<Args>... args) {
        Firing guard(*this);
        for (const auto& listener : listeners) {
            try {
                if (listener.IsAlive()) listener(args...);
            } catch (...) {
                LogCurrentException(listener.ListeningComponent(), name);
            }
        }
    }

    /// Listeners added during a firing only count after it.
    bool HasListeners() const { return !listeners.empty(); }

    void Clear() {
        if (firing) throw std::logic_error("Cannot call FEvent.Clear while firing the event.");
        listeners.clear();
    }

private:
    /// Applies the pending changes, however the firing ends.
    struct Firing {
        explicit Firing(FEvent& event) : event(event) { ++event.firing; }
        ~Firing() {
            const bool nobodyWaits = event.toAdd.empty() && event.toRemove.empty();
            if (--event.firing == 0 && !nobodyWaits) event.ChangeListeners();
        }
        FEvent& event;
    };

    void Add(const Listener<void, Args...>& listener) {
        if (!listener.IsAlive()) return;
        for (const auto& known : listeners)
            if (known == listener) return;
        listeners.push_back(listener);
    }

    void ChangeListeners() {
        for (const auto& listener : toAdd)
            Add(listener);
        for (const auto& listener : toRemove)
            std::erase(listeners, listener);
        toAdd.clear();
        toRemove.clear();
    }

    const Resubscribing resubscribing;
    std::vector<Listener<void, Args...>> listeners;
    int firing = 0;  // how many firings are running, one inside the other
    std::vector<Listener<void, Args...>> toAdd;
    std::vector<ListenerKey> toRemove;
};

}  // namespace quib
