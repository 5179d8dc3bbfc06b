/*
 * Fills an instantiated label template with the text, sprite and colours of one control.
 * UpdateLabel first settles on the contents, then hands them to the listed objects through helpers
 * that handle both canvas and world components, and last switches the parts that depend on
 * features. Empty references in the lists are skipped.
 */
#include "input/labels/UIInputLabelTemplate.h"

#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace quib {

REGISTER_COMPONENT(UIInputLabelTemplate)

namespace {

void SetText(Object& shown, const std::string& text, const Color& color) {
    if (auto* label = shown.Get<UiText>()) {
        // The style is copied, changed and set again, so its other properties survive.
        TextStyle style = label->Style();
        style.color = color;
        label->SetStyle(style);
        label->SetText(text);
    } else if (auto* inWorld = shown.Get<TextRenderer>()) {
        inWorld->text = text;
        inWorld->style.color = color;
    }
}

void SetSprite(Object& shown, const Ref<Sprite>& sprite) {
    if (auto* image = shown.Get<UiImage>())
        image->SetSprite(sprite);
    else if (auto* inWorld = shown.Get<SpriteRenderer>())
        inWorld->sprite = sprite;
}

void SetColor(Object& shown, const Color& color) {
    if (auto* image = shown.Get<UiImage>())
        image->SetColor(color);
    else if (auto* inWorld = shown.Get<SpriteRenderer>())
        inWorld->color = color;
}

}  // namespace

void UIInputLabelTemplate::UpdateLabel(const UIInputLabelsLibrary::Label& label, Feature currentFeatures) {
    const UIInputLabelsDevice::InputControlLabel& control = label.control;
    Ref<Sprite> sprite = control.sprite;
    std::string text = control.label;
    Color textColor = defaultTextColor, backgroundColor = defaultBackgroundColor;
    // Sprite and text are replaced separately, so a control with just one dialogue variant keeps
    // its normal other half. Custom colours are not used in this mode.
    if (useDialogueLabel) {
        if (control.dialogueSprite) sprite = control.dialogueSprite;
        if (!control.dialogueLabel.empty()) text = control.dialogueLabel;
    } else if (control.customColors) {
        textColor = control.textColor;
        backgroundColor = control.backgroundColor;
    }
    // A sprite of the control's own replaces the text. The display string steps in only if there
    // is neither sprite nor label.
    if (sprite)
        text.clear();
    else if (text.empty())
        text = label.displayString;
    // Must follow the choice of text: the default sprite is a backdrop, so a label "Esc" without a
    // sprite appears as text on top of it. Set earlier, it would clear that text.
    if (!sprite) sprite = defaultSprite;

    for (const Ref<Object>& shown : setLabelText) {
        if (!shown) continue;
        shown->SetActive(!text.empty());
        if (!text.empty()) SetText(*shown, text, textColor);
    }
    for (const Ref<Object>& shown : setLabelSprite) {
        if (!shown) continue;
        shown->SetActive(bool(sprite));
        if (sprite) SetSprite(*shown, sprite);
    }
    for (const Ref<Object>& shown : setBackgroundColor)
        if (shown) SetColor(*shown, backgroundColor);

    for (const FeatureConfig& config : features) {
        // Needs each flag of the config: Hold and Prompt together are 3, and with just Hold
        // current, 1 & 3 gives 1, so it is off. None is always on.
        const bool isOn = (currentFeatures & config.feature) == config.feature;
        if (config.activate) config.activate->SetActive(isOn);
        if (config.deactivate) config.deactivate->SetActive(!isOn);
        if (config.enable) config.enable->SetEnabled(isOn);
        if (config.disable) config.disable->SetEnabled(!isOn);
    }
}

}  // namespace quib
