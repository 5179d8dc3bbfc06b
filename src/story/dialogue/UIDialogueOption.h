#pragma once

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
struct OptionsTextSettings;

/// A button for one answer, with the face Quib makes at it.
class UIDialogueOption : public Component {
public:
    void Fill(DialogueOptions& options, const DialogueOption& option, bool isFirst,
              const std::optional<OptionsTextSettings>& settings);

protected:
    void OnEnabled() override;

private:
    void Clicked();

    Ref<UiText> optionText;
    Ref<DialogueAvatar> avatar;

    Ref<DialogueOptions> options;
    int optionID = 0;
    std::optional<Color> plainColor;
    float plainXPosition = 0;

    BOOST_DESCRIBE_CLASS(UIDialogueOption, (Component), (), (), (optionText, avatar))
};

}  // namespace quib
