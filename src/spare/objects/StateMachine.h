#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"
#include "engine/references/Ref.h"
#include "spare/physics/RigidBody.h"

namespace quib {

/// Has one state at a time, and forwards its events to that state:
///
///     machine.Transition({.Name = "asleep", .Enter = [=] { Snore(); }});
///     machine.Transition(StateMachine::ObjectToState("awake", awake));  // calls awake.Update() and so on
///
/// Functions that a state doesn't need stay empty.
class StateMachine : public Component, public OverlapHandler, public CollisionHandler {
public:
    struct State {
        std::string Name;
        std::vector<std::function<bool()>> CanEnter = {};  // asked in order, until one returns false
        std::function<void()> Enter = {};
        std::function<void()> Exit = {};
        std::function<void()> Update = {};                 // every frame
        std::function<void()> StepUpdate = {};             // every physics step
        std::function<void(Collider&)> TriggerEnter = {};  // something entered the trigger beside it
        std::function<void(Collider&)> TriggerStay = {};   // every physics step
        std::function<void(Collider&)> TriggerExit = {};
        std::function<void(const Collision&)> CollisionEnter = {};  // the RigidBody beside it hit another one
        std::function<void(const Collision&)> CollisionStay = {};
        std::function<void(const Collision&)> CollisionExit = {};

        bool operator==(const State& other) const { return Name == other.Name; }
    };

    /// Assigning it directly calls nothing.
    State CurrentState;

    /// Returns false if the machine is already in a state of this name, or may not enter it.
    bool Transition(State newState);

    /// Creates a state from the object's functions with the same names as in State. The object must outlive
    /// the state.
    template <class T>
    static State ObjectToState(std::string name, T& target) {
        State state{std::move(name)};
        if constexpr (requires { bool(target.CanEnter()); })
            state.CanEnter = {[&target] { return bool(target.CanEnter()); }};
#define TAKE_CALL(Call, ...)                              \
    if constexpr (requires { target.Call(__VA_ARGS__); }) \
        state.Call = [&target](auto&... others) { target.Call(others...); };
        TAKE_CALL(Enter)
        TAKE_CALL(Exit)
        TAKE_CALL(Update)
        TAKE_CALL(StepUpdate)
        TAKE_CALL(TriggerEnter, std::declval<Collider&>())
        TAKE_CALL(TriggerStay, std::declval<Collider&>())
        TAKE_CALL(TriggerExit, std::declval<Collider&>())
        TAKE_CALL(CollisionEnter, std::declval<const Collision&>())
        TAKE_CALL(CollisionStay, std::declval<const Collision&>())
        TAKE_CALL(CollisionExit, std::declval<const Collision&>())
#undef TAKE_CALL
        return state;
    }

    void OnOverlapBegun(Collider& other) override;
    void OnOverlapEnded(Collider& other) override;
    void OnCollisionBegun(const Collision& it) override {
        Call<const Collision&>(CurrentState.CollisionEnter, it);
    }
    void OnCollisionStays(const Collision& it) override {
        Call<const Collision&>(CurrentState.CollisionStay, it);
    }
    void OnCollisionEnded(const Collision& it) override {
        Call<const Collision&>(CurrentState.CollisionExit, it);
    }

protected:
    void OnStep() override;
    void OnFrame() override { Call(CurrentState.Update); }

private:
    /// Takes a copy, because the call may change the state.
    template <class... Args>
    static void Call(std::function<void(Args...)> call, std::type_identity_t<Args>... args) {
        if (call) call(args...);
    }

    std::vector<Ref<Collider>> inside;

    BOOST_DESCRIBE_CLASS(StateMachine, (Component), (), (), ())
};

}  // namespace quib
