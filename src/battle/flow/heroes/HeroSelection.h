#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/references/Ref.h"

namespace quib {

class PlayerElement;

/// Which hero the player has selected. Implemented by the BattleCommander.
class HeroSelection {
public:
    PlayerElement* Selected() const { return selected.Get(); }
    /// Does nothing if he can't be selected. Null deselects.
    virtual void SetSelected(PlayerElement* value, bool playAnimation = true) = 0;
    Multicast<PlayerElement*, PlayerElement*> OnSelectionChanged;  // from, to

protected:
    virtual ~HeroSelection() = default;

    Ref<PlayerElement> selected;
};

}  // namespace quib
