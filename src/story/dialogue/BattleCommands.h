#pragma once

#include <array>
#include <memory>
#include <string>

#include "battle/flow/heroes/PlayerElement.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

/// The dialogue commands for battles, such as <<characterDirection Quib east>>. "Quib" means Quib, any other
/// name the guest. Outside of a battle they do nothing, and some log that. The dialogue preview ignores them.
class BattleCommands : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void CameraOn(std::string name, float zoom);
    void CameraReset(float zoom);
    void CameraFocusBlockedPlayer();
    void CharacterDirection(std::string name, std::string direction);
    void Animation(std::string name, std::string animation);
    void Attack(std::string attacker);
    void BossTurn();
    void SwitchMusic(std::string musicType);
    void UnlockComboTuto();
    RoutineHandle QuibTeleportIn();

    void NodeStarted(const std::string_view&);
    void DialogueEnded(const DialogueSystem::End& end);
    void AttackIsOver(PlayerElement& hero, const std::shared_ptr<ActionPattern::Context>&);
    Routine TeleportIn(Ref<PlayerElement> quib);
    Routine TurnBack(Ref<PlayerElement> hero, glm::ivec2 direction);
    PlayerElement* Find(const std::string& name, std::string_view command) const;

    struct Facing {
        Ref<PlayerElement> hero;
        glm::ivec2 direction;
    };
    std::vector<Facing> originalDirections;  // from before the dialogue

    Ref<DialogueSystem> system;

    BOOST_DESCRIBE_CLASS(BattleCommands, (Component), (), (), ())
};

}  // namespace quib
