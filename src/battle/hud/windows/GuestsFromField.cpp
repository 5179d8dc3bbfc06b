/*
 * Answers an invitation by adding the idle clips of both heroes, and then of the enemies that
 * aren't bosses, to its list. The clip stands for the kind: monsters that share one are added
 * once.
 */
#include "battle/hud/windows/GuestsFromField.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(GuestsFromField)

void GuestsFromField::OnEnabled() {
    WhileEnabled(World::Current().Part<UIGuests::Invitation>().OnSent, &GuestsFromField::Invite);
}

void GuestsFromField::Invite(UIGuests::Guests& guests) {
    const GridBattle& battle = Battle();
    auto invite = [&](CellElement* element) {
        // An absent hero or an element without animations yields null here and is left out below.
        const Ref<SpriteClip> idle =
            element && element->Animation() ? element->Animation()->animations.idle.down : nullptr;
        if (idle && !std::ranges::count(guests, idle)) guests.push_back(idle);
    };
    invite(battle.QuibPlayer());
    invite(battle.ZendriPlayer());
    for (const Ref<CellElement>& element : battle.AllElements())
        if (element && element->Is(ElementKind::Enemy) && !element->Is(ElementKind::Boss))
            invite(element.Get());
}

}  // namespace quib
