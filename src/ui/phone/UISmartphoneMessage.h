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

/// A message on the phone. One with requirements is a task, shown as open until they are met.
class UISmartphoneMessage : public Component {
public:
    /// Hides the message until Receive.
    void PrepareReceive();
    Routine Receive(Ref<UISmartphone> phone);

    /// Shows whether the task is done, and returns it.
    bool CheckRequirements();
    bool IsTaskOf(const BattleChapter& chapter) const;
    /// Shows a completed task as open, until it is ticked off in front of the player.
    void SetForceIncomplete(bool value);
    Routine CompleteTask();

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { CheckRequirements(); }

    float delayBefore = 0;   // seconds before the typing indicator appears
    float typingBefore = 0;  // seconds the indicator shows
    Ref<SoundDef> receiveSound;
    Ref<RumblePattern> receiveRumble;
    Requirements taskRequirements;
    Ref<UiText> taskText;
    Color activeColor{1, 1, 1, 1};  // text colour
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
