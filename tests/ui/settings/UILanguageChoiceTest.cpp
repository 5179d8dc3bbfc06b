/*
 * Writes a list of three languages and a button template, and checks that the choice makes a
 * button for each language in the order of the list. A press on one must move the mark of the
 * selected language to it.
 */
#include "ui/settings/UILanguageChoice.h"

#include "engine/FileTest.h"
#include "engine/data/Record.h"
#include "engine/locales/Locales.h"
#include "engine/ui/UiText.h"
#include "ui/settings/UILanguageButton.h"

namespace quib {
namespace {

using UILanguageChoiceTest = FileTest;

TEST_F(UILanguageChoiceTest, EachLanguageOfTheGameHasAButton) {
    Write("texts/locales.json", R"({"class": "LocaleList", "locales": [
        {"class": "Locale", "code": "en", "name": "English"},
        {"class": "Locale", "code": "ja", "name": "日本語"},
        {"class": "Locale", "code": "fr", "name": "Français"}]})");
    // The paths in the template begin with the name of its root object, and so lead to the
    // children of each copy.
    Write("button.json", R"({"name": "Button",
        "components": [{"class": "UILanguageButton", "text": "Button/Text", "selected": "Button/Selected"}],
        "children": [{"name": "Text", "components": [{"class": "UiText"}]}, {"name": "Selected"}]})");
    Object& choice = Object::Create("choice");
    choice.Add<UILanguageChoice>(
        [](UILanguageChoice& made) { FromJson(made, R"({"button": "button.json"})", "choice"); });

    // Joins the labels of the buttons and puts an exclamation mark after the selected one, so a
    // second mark would show as well.
    auto look = [&] {
        std::string seen;
        for (Object* button : choice.Children())
            seen += button->Find("Text")->Get<UiText>()->Text() +
                    (button->Find("Selected")->IsActive() ? "! " : " ");
        return seen;
    };
    EXPECT_EQ(look(), "English! 日本語 Français ");
    // The buttons are found by the code of their language, not by the name they show.
    choice.Find("fr")->Get<UILanguageButton>()->OnPointerClick({});
    EXPECT_EQ(look(), "English 日本語 Français! ");
}

}  // namespace
}  // namespace quib
