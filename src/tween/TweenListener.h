/*
 * Stores a call to a member function of any class in one plain type, so that listeners of
 * different classes fit into one list. The constructor picks the instance of Call that knows the
 * real types, and Call turns the stored bytes back into them.
 */
#pragma once

#include <cstring>

#include "core/Engine.h"
#include "engine/events/Listener.h"
#include "tween/TweenEnums.h"

namespace quib {

struct TweenEventArgs;

/// An object and one of its member functions, which takes the event's arguments or nothing.
class TweenListener : public ListenerKey {
public:
    template <class Class, class Method>
    TweenListener(TweenEvent event, Class* object, Method Class::* method)
        : ListenerKey(object, method), event(event), call(&Call<Class, Method>) {}

    // Doesn't check whether the object still exists. TweenOptions::Notify asks IsAlive right
    // before.
    void operator()(const TweenEventArgs& args) const { call(*this, args); }

    TweenEvent event;

private:
    template <class Class, class Method>
    static void Call(const TweenListener& listener, const TweenEventArgs& args) {
        Method Class::* method;
        // The key keeps the method as raw bytes, so it is copied back into a pointer of its exact
        // type.
        std::memcpy(&method, listener.method, sizeof(method));
        auto* object = static_cast<Class*>(listener.object);
        // A method that can take the arguments gets them. Otherwise it must be callable with none.
        if constexpr (std::is_invocable_v<Method Class::*, Class*, const TweenEventArgs&>)
            (object->*method)(args);
        else
            (object->*method)();
    }

    void (*call)(const TweenListener&, const TweenEventArgs&);
};

}  // namespace quib
