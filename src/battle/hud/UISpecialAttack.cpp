#include "battle/hud/UISpecialAttack.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UISpecialAttack)

void UISpecialAttack::OnFrame() {
    const PlayerElement* hero = Battleground::Current().MainPlayer();
    const auto* buff = hero ? hero->GetBuff<SpecialAttackBuff>() : nullptr;
    const int has = buff ? buff->Charge() : 0;
    const int willHave = buff ? buff->CombinedCharge() : 0;
    const int room = int(slots.size());
    for (int i = 0; i < room; ++i) {
        // As many pictures as it takes: a hero may need more or less power than there are.
        const int needed = buff ? (buff->MaxCharge() * (i + 1) + room - 1) / room : 1;
        slots[i]->SetSprite(needed <= has ? charged : needed <= willHave ? provisional : dark);
    }
}

}  // namespace quib
