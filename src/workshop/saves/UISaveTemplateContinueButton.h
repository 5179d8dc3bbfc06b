#pragma once

#include "game/catalog/GameLoadReference.h"
#include "ui/buttons/UIButtonBase.h"

namespace engine {
class UiText;
}

namespace quib {

class GameSave;

/// Shows the name of a place and loads it. The player's continue point is green.
class UISaveTemplateContinueButton : public UIButtonBase {
public:
    GameLoadReference loadReference;

    bool IsSelected() const { return isSelected; }

protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    std::string Label() const;
    void CheckSelected(GameSave& save);

    Ref<UiText> label;
    bool isSelected = false;

    BOOST_DESCRIBE_CLASS(UISaveTemplateContinueButton, (UIButtonBase), (loadReference), (), (label))
};

}  // namespace quib
