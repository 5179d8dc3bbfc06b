#pragma once

#include <array>
#include <memory>
#include <string>

#include "battle/flow/heroes/PlayerElement.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

/// What scripts can do in a battle: <<characterDirection Quib east>>. "Quib" is Quib, and everybody else the
/// guest. Where there is no battle, they only say so in the log; the preview does without them.
class BattleCommands : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    void CameraOn(std::string name, float zoom);
    void CameraReset(float zoom);
    void CharacterDirection(std::string name, std::string direction);
    void Animation(std::string name, std::string animation);
    void Attack(std::string attacker);
    void BossTurn();
    void SwitchMusic(std::string musicType);
    void UnlockComboTuto();
    void UntilTurnEnds();
    RoutineHandle QuibTeleportIn();

    void NodeStarted(const std::string_view&);
    void DialogueEnded(const DialogueSystem::End& end);
    void AttackIsOver(PlayerElement& hero, const std::shared_ptr<ActionPattern::Context>&);
    Routine LeaveWithTurn(int dialogue);
    Routine TeleportIn(Ref<PlayerElement> quib);
    Routine TurnBack(Ref<PlayerElement> hero, glm::ivec2 direction);
    PlayerElement* Find(const std::string& name, std::string_view command) const;

    struct Facing {
        Ref<PlayerElement> hero;
        glm::ivec2 direction;
    };
    std::vector<Facing> originalDirections;  // when the dialogue began

    Ref<DialogueSystem> system;

    BOOST_DESCRIBE_CLASS(BattleCommands, (Component), (), (), ())
};

}  // namespace quib
