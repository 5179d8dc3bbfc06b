/*
 * Turns overlaps with a trigger area into a use of the hotspot or into an entry among the
 * character's proximate hotspots. The hotspot is looked up among the parents on enabling, and both
 * overlap handlers work on that one reference. With collisionActivation, walking in uses the
 * hotspot at once and leaving does nothing. Otherwise the beginning registers the hotspot with the
 * character and the end removes it.
 */
#include "adventure/hotspots/AdventureHotspotProximity.h"

#include "adventure/house/House.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"

namespace quib {

REGISTER_COMPONENT(AdventureHotspotProximity)

void AdventureHotspotProximity::OnEnabled() {
    hotspot = Owner().GetInParents<AdventureHotspot>();
    if (!Check(bool(hotspot), "AdventureHotspotProximity: No corresponding adventure hotspot found for '{0}'",
               Owner().Name()))
        SetEnabled(false);
}

/// The player's character, if this is the collider it reaches out with, or else null.
static AdventureCharacter* FindActivatingCharacter(const Collider& collider) {
    AdventureCharacter* character = AdventureCharacter::Main();
    return character && character->IsActivationCollider(collider) ? character : nullptr;
}

void AdventureHotspotProximity::OnOverlapBegun(Collider& other) {
    if (hotspot->collisionActivation) {
        if (House::WalkerWith(other)) hotspot->OnInteract(false);
        return;
    }
    AdventureCharacter* character = hotspot->CanBeSelected() ? FindActivatingCharacter(other) : nullptr;
    if (character) character->RegisterProximate(*hotspot);
}

void AdventureHotspotProximity::OnOverlapEnded(Collider& other) {
    // CanBeSelected isn't asked here, so a hotspot that ceased to be selectable in the meantime is
    // still removed.
    AdventureCharacter* character =
        hotspot && !hotspot->collisionActivation ? FindActivatingCharacter(other) : nullptr;
    if (!character) return;
    AdventureInputManager* input = AdventureInputManager::Main();
    // Without steering, the selection stays as it is when the character leaves.
    if (input && input->IsSteering()) {
        // Of a pair, the first one is selected for both.
        const IInteractive* selected = input->Selected();
        if (selected == hotspot.Get() || selected == hotspot->ProxySelection()) input->SetSelected(nullptr);
    }
    character->RemoveProximate(*hotspot);
}

}  // namespace quib
