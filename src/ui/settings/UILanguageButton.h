#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace engine {
class Locale;
class UiText;
}  // namespace engine

namespace quib {

/// Lets the game speak a language. UILanguageChoice makes one for each.
class UILanguageButton : public UIButtonBase {
public:
    /// Before it is enabled.
    void SetLocale(Locale& value) { locale = &value; }

protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    void ShowWhetherSelected(Locale* current);

    Ref<Locale> locale;
    Ref<UiText> text;      // shows what its speakers call it
    Ref<Object> selected;  // shown while the game speaks it

    BOOST_DESCRIBE_CLASS(UILanguageButton, (UIButtonBase), (), (), (locale, text, selected))
};

}  // namespace quib
