#pragma once

#include <string>

#include "ui/buttons/UIButtonBase.h"

namespace engine {
class UiText;
}

namespace quib {

/// Opens the page where the full game is sold. Hidden if there is none.
class UIOpenStoreButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    void ShowLabel(const std::string& text);

    Ref<UiText> label;

    BOOST_DESCRIBE_CLASS(UIOpenStoreButton, (UIButtonBase), (), (), (label))
};

}  // namespace quib
