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

/// Is in one state at a time, and does what that one says:
///
///     machine.Transition({.Name = "asleep", .Enter = [=] { Snore(); }});
///     machine.Transition(StateMachine::ObjectToState("awake", awake));  // a thing with an Update() and so
///     on
///
/// What a state can't know is left empty.
class StateMachine : public Component, public OverlapHandler, public CollisionHandler {
public:
    struct State {
        std::string Name;
        std::vector<std::function<bool()>> CanEnter = {};  // all must agree; asking ends with the first no
        std::function<void()> Enter = {};
        std::function<void()> Exit = {};
        std::function<void()> Update = {};                 // each frame
        std::function<void()> StepUpdate = {};             // each step
        std::function<void(Collider&)> TriggerEnter = {};  // something came into the trigger beside it
        std::function<void(Collider&)> TriggerStay = {};   // each step
        std::function<void(Collider&)> TriggerExit = {};
        std::function<void(const Collision&)> CollisionEnter = {};  // the RigidBody beside it met another one
        std::function<void(const Collision&)> CollisionStay = {};
        std::function<void(const Collision&)> CollisionExit = {};

        bool operator==(const State& other) const { return Name == other.Name; }
    };

    /// Setting it by hand calls nothing.
    State CurrentState;

    /// False if it is in a state of this name already, or may not enter it.
    bool Transition(State newState);

    /// Made of those functions of the object that are named as in State. It must live as long as the state.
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
    void OnFrame() override {
        Call(CurrentState.Update);
    }

private:
    /// A copy: the call may change the state.
    template <class... Args>
    static void Call(std::function<void(Args...)> call, std::type_identity_t<Args>... args) {
        if (call) call(args...);
    }

    std::vector<Ref<Collider>> inside;

    BOOST_DESCRIBE_CLASS(StateMachine, (Component), (), (), ())
};

}  // namespace quib
