/*
 * Lets the player click a speaker's head to reach that hero in battle. Each click plays the
 * button's own timeline if it has one; the rest happens only if the avatar's name belongs to a
 * hero who can be commanded now.
 */
#include "story/dialogue/SpeakerButton.h"

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/animation/Timeline.h"
#include "engine/data/Describe.h"
#include "story/dialogue/DialogueAvatar.h"

namespace quib {

REGISTER_COMPONENT(SpeakerButton)

/// Null if the speaker isn't a hero the player can command now.
static PlayerElement* HeroNamed(const std::string& name) {
    const Battleground* battle = Battleground::Main();
    if (!battle || battle->IsInputLocked()) return nullptr;
    for (const Ref<PlayerElement>& hero : battle->heroes.All())
        if (hero && hero->playerProfile && hero->playerProfile->name == name) return hero.Get();
    return nullptr;
}

void SpeakerButton::OnPointerClick(const PointerEvent&) {
    if (auto* hop = Get<Timeline>()) hop->Play();
    const auto* avatar = Owner().GetInChildren<DialogueAvatar>();
    PlayerElement* hero = avatar ? HeroNamed(avatar->AvatarName()) : nullptr;
    // A hero is found only while there is a battleground, so Current() isn't called without one.
    BattleCommander* commander = hero ? Battleground::Current().Commander() : nullptr;
    if (!commander) return;
    // The first click selects the hero; another click on the selected one only replays the
    // selection animation.
    if (commander->Selected() != hero) return commander->SetSelected(hero);
    if (AnimationModule* seen = hero->GhostOrSelf().Animation()) seen->PlayAnimation(hero->selectAnimation);
}

}  // namespace quib
