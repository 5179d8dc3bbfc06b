#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/objects/Component.h"

namespace engine {
class UiText;
}

namespace quib {

class DialogueAvatar;
class DialogueOptions;
struct DialogueOption;

/// A button for one answer, with the face Quib makes at it.
class UIDialogueOption : public Component {
public:
    /// Decides which of a script's OptionsTextSettings apply. Scene files may contain the numbers.
    enum class OptionSide { Left = 0, Right = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(OptionSide, Left, Right)

    void Fill(DialogueOptions& options, const DialogueOption& option);

protected:
    void OnEnabled() override;

private:
    void Clicked();
    void ApplySettings();
    void ShowAvatar(const DialogueOption& option);

    OptionSide optionSide = OptionSide::Left;
    Ref<UiText> optionText;
    Ref<DialogueAvatar> avatar;
    Ref<Object> icon;  // replaces a disabled avatar; may be null

    Ref<DialogueOptions> options;
    int optionID = 0;
    std::optional<Color> initialColor;
    float initialXPosition = 0;

    BOOST_DESCRIBE_CLASS(UIDialogueOption, (Component), (), (), (optionSide, optionText, avatar, icon))
};

}  // namespace quib
