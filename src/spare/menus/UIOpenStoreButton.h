#pragma once

#include <string>

#include "ui/buttons/UIButtonBase.h"

namespace engine {
class UiText;
}

namespace quib {

/// Leads to the page where the whole game is sold. Without such a page it isn't there.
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
