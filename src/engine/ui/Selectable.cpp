/*
 * Pointer and selection events set flags or just report a change, and UpdateLook then works out a
 * single SelectionState from the flags, the groups above and the EventSystem's selection. If it
 * differs from the state last shown, DoStateTransition picks the colour, sprite and trigger for
 * it, and Show applies the one that the transition uses. Nothing watches for changes, so whatever
 * alters an input of State has to be followed by UpdateLook.
 */
#include "engine/ui/Selectable.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/AnimationTriggers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"

namespace engine {

REGISTER_COMPONENT(Selectable)

void Selectable::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    UpdateLook();
}

bool Selectable::IsInteractable() const {
    return interactable && CanvasGroup::Over(Owner()).isInteractable;
}

/// Under a group that forbids its use, a control keeps its usual look.
SelectionState Selectable::State() const {
    // The first match wins. A selected control under the pointer is Selected, not Highlighted, and
    // a press whose pointer has slid off counts as Selected or Normal until the pointer comes
    // back.
    if (!interactable) return SelectionState::Disabled;
    if (!IsInteractable()) return SelectionState::Normal;
    if (isPointerDown && isPointerInside) return SelectionState::Pressed;
    if (World::Current().Part<EventSystem>().Selected() == &Owner()) return SelectionState::Selected;
    return isPointerInside ? SelectionState::Highlighted : SelectionState::Normal;
}

UiGraphic* Selectable::Graphic() const {
    return graphic ? graphic.Get() : Get<UiGraphic>();
}

void Selectable::UpdateLook() {
    // While the control is inactive, shownState goes stale on purpose: OnEnabled catches up.
    if (!IsActiveAndEnabled() || State() == shownState) return;
    shownState = State();
    DoStateTransition(shownState, false);
}

void Selectable::OnEnabled() {
    // Shown without comparing and without a fade, as the state may have changed unseen while the
    // control was disabled.
    shownState = State();
    DoStateTransition(shownState, true);
}

void Selectable::OnDisabled() {
    // Forgets the pointer, so that the control doesn't come back pressed or highlighted.
    isPointerInside = isPointerDown = false;
}

void Selectable::OnPointerEnter(const PointerEvent&) {
    isPointerInside = true;
    UpdateLook();
}

void Selectable::OnPointerExit(const PointerEvent&) {
    isPointerInside = false;
    UpdateLook();
}

void Selectable::OnPointerDown(const PointerEvent& event) {
    // OnPointerUp filters in the same way, so releasing another button doesn't end a press.
    if (event.button != PointerButton::Left) return;
    isPointerDown = true;
    if (navigation.mode != NavigationMode::None && IsInteractable())
        World::Current().Part<EventSystem>().Select(&Owner());
    UpdateLook();
}

void Selectable::OnPointerUp(const PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    isPointerDown = false;
    UpdateLook();
}

void Selectable::OnMove(MoveEvent& event) {
    Selectable* next = nullptr;
    if (navigation.Allows(event.direction))
        next = FindNearest(*this, event.direction, navigation.wrapAround);
    else if (navigation.mode == NavigationMode::Explicit)
        next = navigation.Towards(event.direction).Get();
    // An explicit neighbour may be inactive or forbidden. Then event.next stays as it came.
    if (next && next->IsActiveAndEnabled() && next->IsInteractable()) event.next = &next->Owner();
}

void Selectable::DoStateTransition(SelectionState state, bool instant) {
    // The normal state has no sprite of its own. This empty reference clears the override, and the
    // image shows its usual sprite again.
    static const Ref<Sprite> own;
    // Set for every state, so that leaving Pressed lifts the contents again: with sinks at 4 they
    // go to -4 and back to 0.
    Area().SetContentOffset({0, state == SelectionState::Pressed ? -sinks : 0});
    switch (state) {
        case SelectionState::Normal: return Show(colors.normal, own, triggers.normal, instant);
        case SelectionState::Highlighted:
            return Show(colors.highlighted, sprites.highlighted, triggers.highlighted, instant);
        case SelectionState::Pressed: return Show(colors.pressed, sprites.pressed, triggers.pressed, instant);
        case SelectionState::Selected:
            return Show(colors.selected, sprites.selected, triggers.selected, instant);
        case SelectionState::Disabled:
            return Show(colors.disabled, sprites.disabled, triggers.disabled, instant);
    }
}

void Selectable::Show(const Color& color, const Ref<Sprite>& sprite, const std::string& trigger,
                      bool instant) {
    if (transition == Transition::ColorTint) {
        if (UiGraphic* shown = Graphic()) shown->FadeTint(color, instant ? 0 : colors.fadeSeconds);
    } else if (transition == Transition::SpriteSwap) {
        if (auto* image = dynamic_cast<UiImage*>(Graphic())) image->SetOverrideSprite(sprite);
    } else if (transition == Transition::Animation && !trigger.empty()) {
        auto* animation = Get<AnimationTriggers>();
        if (!animation) return;
        // Clears all five first, so that a trigger left over from an earlier state doesn't stay
        // set beside the new one.
        for (const auto* other : {&triggers.normal, &triggers.highlighted, &triggers.pressed,
                                  &triggers.selected, &triggers.disabled})
            animation->ResetTrigger(*other);
        animation->SetTrigger(trigger);
    }
}

}  // namespace engine
