/*
 * Moves a character to this marker's cell during a dialogue, and can take it back. MarkerCoroutine
 * finds him, notes his place in PlacesBeforeDialogue and runs Move on him; Reset stops that
 * routine and returns him to the noted place. All markers share these notes, so the place must be
 * noted before the first move.
 */
#include "battle/elements/markers/MovementMarkerElement.h"

#include <algorithm>

#include "battle/elements/Teleport.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/LevelPart.h"
#include "battle/grid/field/GridTraversal.h"
#include "core/objects/TargetMarkerId.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_COMPONENT(MovementMarkerElement)

namespace {

struct Place {
    Ref<MovingElement> element;
    Ref<Cell> cell;
    glm::ivec2 direction;
};

/// Where characters stood before a dialogue moved them. Forgotten as soon as one of its nodes is complete.
class PlacesBeforeDialogue : public LevelPart {
public:
    // One list for the whole level, since several markers can move the same character in one
    // dialogue.
    static PlacesBeforeDialogue& Current() { return World::Current().Part<PlacesBeforeDialogue>(); }

    /// Call this before he moves. Only the first time counts.
    void Remember(MovingElement& element) {
        // If one marker moves him from A to B and a second from B to C, the second call finds him
        // here and A stays noted. Reset then brings him back to A, not to B.
        if (std::ranges::find(places, Ref(&element), &Place::element) != places.end()) return;
        places.push_back({&element, element.MainCell(), element.Direction()});
        if (auto* dialogues = DialoguePlayer::Main()) {
            // Unsubscribing first leaves one subscription, however many characters are remembered.
            dialogues->OnNodeComplete().Unsubscribe(this, &PlacesBeforeDialogue::NodeComplete);
            dialogues->OnNodeComplete().Subscribe(this, &PlacesBeforeDialogue::NodeComplete);
        }
    }
    /// Without a cell if he wasn't moved.
    Place Take(MovingElement& element) {
        const auto found = std::ranges::find(places, Ref(&element), &Place::element);
        if (found == places.end()) return {};
        const Place place = *found;
        // Taken out of the list, so the Reset of a second marker for the same character finds
        // nothing and doesn't move him again.
        places.erase(found);
        return place;
    }

protected:
    void ResetLevelState() override { places.clear(); }

private:
    void NodeComplete(const std::string&) { places.clear(); }

    std::vector<Place> places;
};

}  // namespace

MovingElement* MovementMarkerElement::GetTargetElement() const {
    const Battleground& battle = Battleground::Current();
    switch (target) {
        case MovementTarget::None: return nullptr;
        case MovementTarget::Quib: return battle.QuibPlayer();
        case MovementTarget::Zendri: return battle.ZendriPlayer();
        case MovementTarget::Boss: return dynamic_cast<MovingElement*>(battle.Boss());
        // This one has no fixed owner, so it leaves the switch for the search by name below.
        case MovementTarget::TargetMarkerId: break;
    }
    for (const Ref<CellElement>& element : battle.AllElements()) {
        const auto* name = element->Get<TargetMarkerId>();
        // The first element with the name ends the search. If it can't move, the result is null,
        // even if another one has the same name.
        if (name && name->targetMarkerId == targetMarkerId)
            return dynamic_cast<MovingElement*>(element.Get());
    }
    return nullptr;
}

Routine MovementMarkerElement::MarkerCoroutine() {
    const Ref<MovingElement> element = GetTargetElement();
    // Move uses both cells without asking again, so a character or a marker without a cell ends it
    // here.
    if (!Check(element && element->MainCell() && MainCell(),
               "MovementMarkerElement: Could not find target {0}", NameOf(target)))
        co_return;
    PlacesBeforeDialogue::Current().Remember(*element);
    // The routine runs on the character, while the handle stays in the marker so that Reset can
    // stop it halfway. The dialogue waits on a copy of that handle.
    moving = element->Start(Move(element));
    co_await RoutineHandle(moving);
}

Routine MovementMarkerElement::Move(Ref<MovingElement> element) {
    if (teleport) {
        Teleport(*element, *MainCell());
    } else {
        auto* boss = dynamic_cast<BossElement*>(element.Get());
        const auto path = GridTraversal::DirectPath(element->MainCell()->coords, MainCell()->coords);
        // A boss gets just the destination and moves by his own method; everybody else follows the
        // direct path cell by cell.
        co_await (boss ? boss->MoveBoss(MainCell()->coords, speed)
                       : element->MoveAlongPath({path.begin(), path.end()}, speed));
    }
    if (faceDirectionAfter == glm::ivec2(0)) co_return;
    if (faceDirectionDelay > 0) co_await Wait::ForSeconds(faceDirectionDelay);
    element->SetDirection(faceDirectionAfter);
}

void MovementMarkerElement::Reset() {
    // This has to come first: a walk still going on would carry him away again from the place he
    // is put back to.
    moving.Stop();
    MovingElement* element = GetTargetElement();
    if (!element || !element->MainCell()) return;
    const Place before = PlacesBeforeDialogue::Current().Take(*element);
    // Without a cell he wasn't moved, or his place was already taken or forgotten, so he stays
    // where he is.
    if (before.cell) {
        Teleport(*element, *before.cell);
        element->SetDirection(before.direction);
    }
    // Doesn't depend on the move back: a character who wasn't moved yet takes the damage as well.
    if (damageOnReset)
        element->ReceiveAttack(
            {.damage = damageAmount, .damageType = DamageType::Exorcise, .skipAnimations = true});
}

}  // namespace quib
