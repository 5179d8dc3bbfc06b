#pragma once

#include <string>

#include "engine/basics/Color.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Navigation.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

enum class SelectionState { Normal, Highlighted, Pressed, Selected, Disabled };

/// How a control shows its state.
enum class Transition { None, ColorTint, SpriteSwap, Animation };
BOOST_DESCRIBE_ENUM(Transition, None, ColorTint, SpriteSwap, Animation)

/// A tint for each state.
struct StateColors {
    Color normal;
    Color highlighted{0.92f, 0.92f, 0.92f, 1};
    Color pressed{0.7f, 0.7f, 0.7f, 1};
    Color selected{0.85f, 0.85f, 0.85f, 1};
    Color disabled{1, 1, 1, 0.5f};
    float fadeSeconds = 0.1f;

    BOOST_DESCRIBE_CLASS(StateColors, (), (normal, highlighted, pressed, selected, disabled, fadeSeconds), (),
                         ())
};

/// For a state without a sprite, the graphic shows its own.
struct StateSprites {
    Ref<Sprite> highlighted, pressed, selected, disabled;

    BOOST_DESCRIBE_CLASS(StateSprites, (), (highlighted, pressed, selected, disabled), (), ())
};

struct StateTriggers {
    std::string normal = "Normal", highlighted = "Highlighted", pressed = "Pressed", selected = "Selected",
                disabled = "Disabled";

    BOOST_DESCRIBE_CLASS(StateTriggers, (), (normal, highlighted, pressed, selected, disabled), (), ())
};

/// Something that can be selected and used: the base of all controls. On its own it shows its state and
/// passes the selection on.
class Selectable : public UiComponent,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public SelectHandler,
                   public DeselectHandler,
                   public MoveHandler {
public:
    /// The control's own flag. Groups above it can forbid its use, too.
    void SetInteractable(bool value);
    bool IsInteractable() const;

    SelectionState State() const;
    /// The given one, or the one on its own object.
    UiGraphic* Graphic() const;
    /// Call this after changing anything that the state depends on.
    void UpdateLook();

    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelect() override { UpdateLook(); }
    void OnDeselect() override { UpdateLook(); }
    void OnMove(MoveEvent& event) override;

    Navigation navigation;
    Transition transition = Transition::ColorTint;
    StateColors colors;
    StateSprites sprites;
    StateTriggers triggers;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// Shows a state. Called whenever the control's state has changed.
    virtual void DoStateTransition(SelectionState state, bool instant);

    /// Shows the look that belongs to this control's transition.
    void Show(const Color& color, const Ref<Sprite>& sprite, const std::string& trigger, bool instant);

private:
    bool interactable = true;
    Ref<UiGraphic> graphic;
    float sinks = 0;  // how far its contents go down while it is pressed
    bool isPointerInside = false;
    bool isPointerDown = false;
    SelectionState shownState = SelectionState::Normal;

    BOOST_DESCRIBE_CLASS(Selectable, (UiComponent), (navigation, transition, colors, sprites, triggers), (),
                         (interactable, graphic, sinks))
};

}  // namespace engine
