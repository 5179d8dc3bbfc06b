/*
 * Spreads the charge of the main player's SpecialAttackBuff over a row of pictures and remembers
 * in lit how many were lit in the last frame. That count decides which pictures hop, when the
 * sound plays and when the reservations of GetTarget lapse.
 */
#include "battle/hud/heroes/UISpecialAttack.h"

#include <algorithm>

#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/hud/heroes/UICameraWorldPoint.h"
#include "engine/data/Describe.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UISpecialAttack)

void UISpecialAttack::OnEnabled() {
    if (auto* drops = MonsterDropManager::Main())
        drops->RegisterProvider(MonsterDropManager::TargetType::Power, *this);
    OnFrame();
}

void UISpecialAttack::OnDisabled() {
    if (auto* drops = MonsterDropManager::Main()) drops->RemoveProvider(*this);
}

void UISpecialAttack::OnFrame() {
    const PlayerElement* hero = HeroBattle::Current().MainPlayer();
    const auto* buff = hero ? hero->GetBuff<SpecialAttackBuff>() : nullptr;
    const int has = buff ? buff->Charge() : 0;
    const int willHave = buff ? buff->CombinedCharge() : 0;
    const int room = int(slots.size());
    int nowLit = 0;
    // The shares are rounded up, so the last picture needs exactly the full charge: a maximum of 5
    // over 3 pictures lights them at 2, 4 and 5. Without a buff each needs 1 and has 0, so all
    // stay dark.
    for (int i = 0; i < room; ++i) {
        // Spreads the power over the pictures, as a hero may need more or less of it than there are pictures.
        const int needed = buff ? (buff->MaxCharge() * (i + 1) + room - 1) / room : 1;
        slots[i]->SetSprite(needed <= has ? charged : needed <= willHave ? provisional : dark);
        if (needed > has) continue;
        nowLit = i + 1;
        if (nowLit > lit)
            Animate::FromTo(slots[i]->Owner(), 0.4f, "localScale", glm::vec3(1.7f), glm::vec3(1))
                .Ease(EasingType::Back, EasingDirection::Out);
    }
    if (activateWhenFull) AnimatedVisibility::Show(*activateWhenFull, nowLit == room);
    // Going on only when the count changes keeps the sound from repeating every frame while the
    // row is full.
    if (nowLit == lit) return;
    if (nowLit == room) Sound::Play(*this, fullSound.Get());
    lit = nowLit;
    reservedCharge = 0;
}

glm::vec3 UISpecialAttack::GetTarget() const {
    if (slots.empty()) return glm::vec3(0);
    // With 1 lit, two drops in a row get the pictures at index 1 and 2; beyond the end they share
    // the last.
    const int slot = std::min(std::max(lit, reservedCharge), int(slots.size()) - 1);
    reservedCharge = slot + 1;
    return UICameraWorldPoint(UiRect::Of(slots[slot]->Owner()));
}

}  // namespace quib
