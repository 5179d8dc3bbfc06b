#include "battle/enemies/bosses/emberfell/HellBossElement.h"

#include "battle/enemies/bosses/BossActions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(HellBossElement)

void HellBossElement::OnPhaseTrigger() {
    BossActions::Perform(*this, pushPlayers);
}

}  // namespace quib
