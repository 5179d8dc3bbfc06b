#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "core/data/Flags.h"
#include "engine/basics/Color.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/save/GameProgression.h"

namespace engine {
class Locale;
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
    enum class FontStyles { Normal = 0, Bold = 1, Italic = 2, Underline = 4, Strikethrough = 64 };
    BOOST_DESCRIBE_NESTED_ENUM(FontStyles, Normal, Bold, Italic, Underline, Strikethrough)
    friend constexpr void IsSetOfFlags(FontStyles) {}

    /// Whether it arrives with its set. False if its object is switched off in the file.
    bool IsInUse() const;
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
    void LocaleSelected(Locale* locale);

    float delayBefore = 0;   // seconds before the typing indicator appears
    float typingBefore = 0;  // seconds the indicator shows
    Ref<SoundDef> receiveSound;
    Ref<RumblePattern> receiveRumble;
    Requirements taskRequirements;
    Ref<UiText> taskText;
    Ref<UiText> taskTextJA;  // replaces it in Japanese, if set
    FontStyles activeStyles = FontStyles::Normal;
    Color activeColor{1, 1, 1, 1};
    Ref<Object> activeObject;
    FontStyles clearedStyles = FontStyles::Normal;
    Color clearedColor{1, 1, 1, 1};
    Ref<Object> clearedObject;
    float delayBeforeComplete = 0.5f;
    Ref<SpriteClip> completeAnimation;

    bool forceIncomplete = false;
    bool isAwaited = false;  // between PrepareReceive and Receive

    BOOST_DESCRIBE_CLASS(UISmartphoneMessage, (Component), (), (),
                         (delayBefore, typingBefore, receiveSound, receiveRumble, taskRequirements, taskText,
                          taskTextJA, activeStyles, activeColor, activeObject, clearedStyles, clearedColor,
                          clearedObject, delayBeforeComplete, completeAnimation))
};

}  // namespace quib
