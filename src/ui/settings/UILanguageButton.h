#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace engine {
class Locale;
}

namespace quib {

/// Lets the game speak a language.
class UILanguageButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    void ShowWhetherSelected(Locale* current);

    Ref<Locale> locale;
    Ref<Object> selected;  // shown while the game speaks it

    BOOST_DESCRIBE_CLASS(UILanguageButton, (UIButtonBase), (), (), (locale, selected))
};

}  // namespace quib
