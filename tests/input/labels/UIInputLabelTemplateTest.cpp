/*
 * Checks that a label template passes the text and colours of a control on to its objects, and
 * switches other objects on or off by the features of the label.
 */
#include "input/labels/UIInputLabelTemplate.h"

#include "engine/FileTest.h"
#include "engine/objects/Copy.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace quib {
namespace {

using UIInputLabelTemplateTest = FileTest;
using Feature = UIInputLabelTemplate::Feature;

TEST_F(UIInputLabelTemplateTest, ShowsTheColoursOfItsControlAndTheFeaturesOfItsLabel) {
    // Paths in the template begin with the name of the root object itself, as in "Key/Text", while
    // the Find calls below start beneath it.
    Write("key.json", R"({"name": "Key", "components": [{"class": "UiImage"},
        {"class": "UIInputLabelTemplate", "setLabelText": ["Key/Text"], "setBackgroundColor": ["Key"],
         "features": [{"feature": ["Hold"], "activate": "Key/Ring", "deactivate": "Key/Dot"}]}],
        "children": [{"name": "Text", "components": [{"class": "UiText"}]}, {"name": "Ring"}, {"name": "Dot"}]})");
    Object& key = Copy(*Assets::Get<Object>("key.json"));
    UIInputLabelsLibrary::Label label;
    label.control.label = "R";
    label.control.customColors = true;
    label.control.textColor = {1, 0, 0, 1};
    label.control.backgroundColor = {0, 0, 1, 1};
    // Going from held to not held shows that an update also takes back what the one before it had
    // switched.
    for (const bool isHeld : {true, false}) {
        key.Get<UIInputLabelTemplate>()->UpdateLabel(
            label, isHeld ? Feature::Hold | Feature::Prompt : Feature::Prompt);
        EXPECT_EQ(key.Find("Ring")->IsActive(), isHeld);
        EXPECT_EQ(key.Find("Dot")->IsActive(), !isHeld);
    }
    EXPECT_EQ(key.Find("Text")->Get<UiText>()->Style().color, label.control.textColor);
    EXPECT_EQ(key.Get<UiImage>()->GetColor(), label.control.backgroundColor);
}

}  // namespace
}  // namespace quib
