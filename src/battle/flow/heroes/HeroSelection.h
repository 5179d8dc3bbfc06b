#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/references/Ref.h"

namespace quib {

class PlayerElement;

/// Which hero the player has in hand. The BattleCommander decides it.
class HeroSelection {
public:
    PlayerElement* Selected() const { return selected.Get(); }
    /// Refused if he can't be selected. None deselects.
    virtual void SetSelected(PlayerElement* value, bool playAnimation = true) = 0;
    Multicast<PlayerElement*, PlayerElement*> OnSelectionChanged;  // from, to

protected:
    virtual ~HeroSelection() = default;

    Ref<PlayerElement> selected;
};

}  // namespace quib
