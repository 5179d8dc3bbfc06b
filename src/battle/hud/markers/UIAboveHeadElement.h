#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "tween/Tween.h"

namespace quib {

class MovingElement;
class UIAboveHead;

/// A sign in the row above a head. It only says whether it is wanted:
///
///     SetShouldBeVisible(stun != nullptr);
class UIAboveHeadElement : public Component {
public:
    bool ShouldBeVisible() const { return shouldBeVisible; }
    void SetShouldBeVisible(bool value);
    Multicast<UIAboveHeadElement&> OnShouldBeVisibleChanged;

    /// Called by the row. The sign pops up, or shrinks away.
    void Show(bool value);

    float width = 0.5f;      // in the row
    bool forHidden = false;  // also shown while its element hides the others
    bool givesWay = false;   // only shown if no other sign is

protected:
    void OnCreated() override {
        if (container) container->SetActive(false);
    }

    /// The row it belongs to, or null.
    UIAboveHead* UI() const;
    /// Puts the sign above the hero's ghost, if he has one: that's where he will be.
    void PutAboveGhost(MovingElement& hero);

private:
    void Shrunk(const TweenEventArgs& end);

    Ref<Object> container;  // its visible part
    bool shouldBeVisible = false;
    bool isShown = false;

    BOOST_DESCRIBE_CLASS(UIAboveHeadElement, (Component), (width, forHidden, givesWay), (), (container))
};

}  // namespace quib
