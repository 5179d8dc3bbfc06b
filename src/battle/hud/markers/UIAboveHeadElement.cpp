/*
 * Keeps a sign's wish to be seen apart from its actual showing: a changed wish is announced, and
 * whoever listens calls Show, which animates the container.
 */
#include "battle/hud/markers/UIAboveHeadElement.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "tween/Animate.h"

namespace quib {

UIAboveHead* UIAboveHeadElement::UI() const {
    return Owner().GetInParents<UIAboveHead>();
}

void UIAboveHeadElement::PutAboveGhost(MovingElement& hero) {
    if (!container) return;
    const glm::vec3 way =
        hero.GhostOrSelf().Owner().transform.WorldPosition() - hero.Owner().transform.WorldPosition();
    // Measured from the sign's own place and not from the container's, so calling this every frame
    // doesn't add up the offset.
    container->transform.SetWorldPosition(Owner().transform.WorldPosition() + way);
}

void UIAboveHeadElement::SetShouldBeVisible(bool value) {
    if (shouldBeVisible == value) return;
    // Stored before the event, because the row reads ShouldBeVisible while it handles it.
    shouldBeVisible = value;
    OnShouldBeVisibleChanged(*this);
}

void UIAboveHeadElement::Show(bool value) {
    if (!container || isShown == value) return;
    isShown = value;
    if (value) {
        container->SetActive(true);
        Animate::FromTo(*container, 0.3f, "localScale", glm::vec3(1.3f, 0.2f, 1), glm::vec3(1))
            .Ease(EasingType::Back, EasingDirection::Out);
    } else {
        Animate::To(*container, 0.12f, "localScale", glm::vec3(0, 0, 1))
            .OnComplete(this, &UIAboveHeadElement::Shrunk);
    }
}

void UIAboveHeadElement::Shrunk(const TweenEventArgs&) {
    // The sign may have been wanted again while it shrank; then the container has to stay active.
    if (!isShown && container) container->SetActive(false);
}

}  // namespace quib
