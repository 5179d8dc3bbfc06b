#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace quib {

class ObjectiveElement;
class SoundDef;

/// A row of the list of objectives: what is to be done, and a tick once it is.
class UIObjective : public UiComponent {
public:
    ObjectiveElement* Element() const { return element.Get(); }
    /// Call this once, after creating the row. It stays invisible until it shows its first change.
    void SetElement(ObjectiveElement& value);

    // Whether there is something the player hasn't seen yet.
    bool IsNewlyActive() const;
    bool WillBeTicked() const;
    /// Whether that is worth a popup.
    bool WantsPopup() const {
        return (activationPopup && IsNewlyActive()) || (reachedPopup && WillBeTicked());
    }
    /// Shows what has changed since the last time. Ends when the player has seen it.
    Routine ShowChanges();
    /// Called when the player changes the language.
    void UpdateText();

private:
    Ref<UiText> description;
    Ref<UiImage> reached;  // the tick, drawn from the left
    Ref<Object> cleared;   // shown if it was reached in an earlier battle
    Color activeColor, otherColor;
    Ref<SoundDef> reachedSound;
    bool activationPopup = false;
    bool reachedPopup = false;

    Ref<ObjectiveElement> element;
    bool hasBeenShown = false;
    bool wasActive = false;  // when last shown
    bool isTicked = false;

    BOOST_DESCRIBE_CLASS(UIObjective, (UiComponent), (), (),
                         (description, reached, cleared, activeColor, otherColor, reachedSound,
                          activationPopup, reachedPopup))
};

}  // namespace quib
