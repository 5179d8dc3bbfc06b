#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/save/GameProgression.h"

namespace engine {
class SpriteClip;
class UiText;
}  // namespace engine

namespace quib {

class GameSave;
class RumblePattern;
class SoundDef;
class UISmartphone;

/// A message on the phone. One with requirements is a task: it is open until they are met.
class UISmartphoneMessage : public Component {
public:
    /// It hasn't come yet.
    void PrepareReceive();
    Routine Receive(Ref<UISmartphone> phone);

    /// Whether its task is done, which it then shows.
    bool CheckRequirements();
    bool IsTaskOf(const BattleChapter& chapter) const;
    /// Looks open although it is done, until it is ticked off in front of the player.
    void SetForceIncomplete(bool value);
    Routine CompleteTask();

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { CheckRequirements(); }

    float delayBefore = 0;   // seconds of silence, and then
    float typingBefore = 0;  // seconds of typing before it appears
    Ref<SoundDef> receiveSound;
    Ref<RumblePattern> receiveRumble;
    Requirements taskRequirements;
    Ref<UiText> taskText;
    Color activeColor{1, 1, 1, 1};  // of the text
    Ref<Object> activeObject;
    Color clearedColor{1, 1, 1, 1};
    Ref<Object> clearedObject;
    float delayBeforeComplete = 0.5f;
    Ref<SpriteClip> completeAnimation;

    bool forceIncomplete = false;

    BOOST_DESCRIBE_CLASS(UISmartphoneMessage, (Component), (), (),
                         (delayBefore, typingBefore, receiveSound, receiveRumble, taskRequirements, taskText,
                          activeColor, activeObject, clearedColor, clearedObject, delayBeforeComplete,
                          completeAnimation))
};

}  // namespace quib
