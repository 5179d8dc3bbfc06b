#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace engine {
class Locale;
class UiText;
}  // namespace engine

namespace quib {

/// Switches the game to a language. UILanguageChoice creates one for each.
class UILanguageButton : public UIButtonBase {
public:
    /// Call before it is enabled.
    void SetLocale(Locale& value) { locale = &value; }

protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    void ShowWhetherSelected(Locale* current);

    Ref<Locale> locale;
    Ref<UiText> text;      // shows the language's name in that language
    Ref<Object> selected;  // active while the language is in use

    BOOST_DESCRIBE_CLASS(UILanguageButton, (UIButtonBase), (), (), (locale, text, selected))
};

}  // namespace quib
