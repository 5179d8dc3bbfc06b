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
    /// Once, when it is made. It can't be seen until it shows its first change.
    void SetElement(ObjectiveElement& value);

    // What the player hasn't seen yet.
    bool HasItsTurn() const;
    bool WillBeTicked() const;
    /// What has changed since it was shown last. Ends when the player has seen it.
    Routine ShowChanges();
    /// The player reads another language.
    void UpdateText();

private:
    Ref<UiText> description;
    Ref<UiImage> reached;  // the tick, drawn from the left
    Ref<Object> cleared;   // in an earlier battle
    Color activeColor, otherColor;
    Ref<SoundDef> reachedSound;

    Ref<ObjectiveElement> element;
    bool hasBeenShown = false;
    bool wasActive = false;  // when it was shown
    bool isTicked = false;

    BOOST_DESCRIBE_CLASS(UIObjective, (UiComponent), (), (),
                         (description, reached, cleared, activeColor, otherColor, reachedSound))
};

}  // namespace quib
