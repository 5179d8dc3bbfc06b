/*
 * Swaps states once the guards agree, and passes overlap and step events to whichever state is
 * current.
 */
#include "spare/objects/StateMachine.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/physics/Collider.h"

namespace quib {

REGISTER_COMPONENT(StateMachine)

bool StateMachine::Transition(State newState) {
    // States are equal by name alone, so one with the same name but other functions is refused.
    if (newState == CurrentState) return false;
    if (!std::ranges::all_of(newState.CanEnter, [](const auto& agrees) { return agrees(); })) return false;
    Call(CurrentState.Exit);
    // Exit still finds the old state in CurrentState, and Enter already the new one.
    CurrentState = std::move(newState);
    Call(CurrentState.Enter);
    return true;
}

void StateMachine::OnOverlapBegun(Collider& other) {
    inside.push_back(&other);
    Call<Collider&>(CurrentState.TriggerEnter, other);
}

void StateMachine::OnOverlapEnded(Collider& other) {
    std::erase(inside, Ref(&other));
    Call<Collider&>(CurrentState.TriggerExit, other);
}

void StateMachine::OnStep() {
    Call(CurrentState.StepUpdate);
    // Iterates over a copy, because a handler may cause the list to change. After a transition
    // midway, the remaining colliders go to the new state.
    const auto staying = inside;
    for (const Ref<Collider>& other : staying)
        if (other) Call<Collider&>(CurrentState.TriggerStay, *other);
}

}  // namespace quib
