#pragma once

#include <functional>
#include <map>
#include <string>
#include <typeindex>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Listener.h"

namespace quib {

class MessageBus;

/// Something that is told to all who listen to its class. Derive from it, and let `Send` first tell those who
/// listen to all messages:
///
///     struct DoorOpened : Message {
///         void Send(MessageBus& bus) const override {
///             Message::Send(bus);
///             bus.Send(*this);
///         }
///     };
class Message {
public:
    virtual ~Message() = default;

    /// The name of its class.
    std::string Name() const;
    virtual void Send(MessageBus& bus) const;
};

/// Takes messages from those who send them to those who listen to their class. Neither knows the other. For
/// what one thing says of itself a Multicast is simpler.
///
///     bus.Tap<DoorOpened>(this, &Lamp::DoorHasOpened);
///     DoorOpened().Send(bus);
///
/// Listeners that come or go while a message is told do so from the next one on. An exception is logged, and
/// the next one hears the message all the same.
class MessageBus {
public:
    /// With a filter it hears only what that lets through. If it taps twice, it hears all twice.
    template <std::derived_from<Message> T, class Target, class Class, class Method>
    void Tap(Target* object, Method Class::*method, std::function<bool(const T&)> filter = {}) {
        const Listener<void, T> listener(static_cast<Class*>(object), method);
        handlers[typeid(T)].push_back({listener, IdentityOf(object), [=](const Message& message) {
                                           auto* fitting = dynamic_cast<const T*>(&message);
                                           if (fitting && (!filter || filter(*fitting))) listener(*fitting);
                                       }});
    }
    /// The first time it has tapped, with or without a filter.
    template <std::derived_from<Message> T, class Target, class Class, class Method>
    void Untap(Target* object, Method Class::*method) {
        Untap(typeid(T), ListenerKey(static_cast<Class*>(object), method));
    }
    /// Whatever it listens to.
    void UntapInstance(const Tracked& target);

    /// To those who listen to T, not to those of its bases.
    template <std::derived_from<Message> T>
    void Send(const T& message) const {
        SendDynamic(message, typeid(T));
    }
    /// To those who listen to the class that it really has.
    void SendDynamic(const Message& message) const { SendDynamic(message, typeid(message)); }
    void SendDynamic(const Message& message, std::type_index type) const;

private:
    struct Handler {
        ListenerKey key;
        Identity target;
        std::function<void(const Message&)> call;
    };

    void Untap(std::type_index type, const ListenerKey& key);

    std::map<std::type_index, std::vector<Handler>> handlers;
};

}  // namespace quib
