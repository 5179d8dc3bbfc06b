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

/// A message for all listeners of its class. See ExampleMessage for how to write one.
class Message {
public:
    virtual ~Message() = default;

    /// The name of its class.
    std::string Name() const;
    /// Notifies the listeners of all messages. Overrides call it first.
    virtual void Send(MessageBus& bus) const;
};

/// Delivers messages to the listeners of their class, without sender and listener knowing each other. For
/// events of a single object, a Multicast is simpler.
///
///     bus.Tap<ExampleMessage>(this, &Lamp::HearExample);
///     ExampleMessage().Send(bus);
///
/// Listeners added or removed during a message take effect from the next one. Exceptions are logged, and the
/// remaining listeners are still called.
class MessageBus {
public:
    /// Subscribes, optionally with a filter. Subscribing twice delivers every message twice.
    template <std::derived_from<Message> T, class Target, class Class, class Method>
    void Tap(Target* object, Method Class::* method, std::function<bool(const T&)> filter = {}) {
        const Listener<void, T> listener(static_cast<Class*>(object), method);
        handlers[typeid(T)].push_back({listener, IdentityOf(object), [=](const Message& message) {
                                           auto* fitting = dynamic_cast<const T*>(&message);
                                           if (fitting && (!filter || filter(*fitting))) listener(*fitting);
                                       }});
    }
    /// For a class that is only known at runtime. The method takes any Message.
    template <class Target, class Class, class Method>
    void Tap(std::type_index type, Target* object, Method Class::* method) {
        const Listener<void, Message> listener(static_cast<Class*>(object), method);
        handlers[type].push_back({listener, IdentityOf(object), listener});
    }
    template <class Target, class Class, class Method>
    void Untap(std::type_index type, Target* object, Method Class::* method) {
        Untap(type, ListenerKey(static_cast<Class*>(object), method));
    }
    /// Removes the oldest subscription of this method, with or without a filter.
    template <std::derived_from<Message> T, class Target, class Class, class Method>
    void Untap(Target* object, Method Class::* method) {
        Untap(typeid(T), ListenerKey(static_cast<Class*>(object), method));
    }
    /// Removes all subscriptions of an object.
    void UntapInstance(const Tracked& target);

    /// Notifies the listeners of T, but not those of its base classes.
    template <std::derived_from<Message> T>
    void Send(const T& message) const {
        SendDynamic(message, typeid(T));
    }
    /// Notifies the listeners of the message's actual class.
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

/// A message to copy for new ones.
struct ExampleMessage : Message {
    void Send(MessageBus& bus) const override {
        Message::Send(bus);
        bus.Send(*this);
    }
};

}  // namespace quib
