#pragma once

#include <string>

#include "battle/grid/elements/MovingElement.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/ui/UiImage.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// The head of a character off the screen, at the edge nearest to it. A tap brings it into view.
class UIOutScreenIcon : public UIButtonBase {
public:
    void SetTarget(MovingElement& target);
    /// `limits` are the parts of the screen at whose edges the icon may lie, `covers` those it has to avoid.
    /// Call this in every frame.
    void AdaptPositionAndRotation(const std::vector<Rect>& limits, const std::vector<Rect>& covers);
    /// Slides the icon in from the edge, or out. False once it is gone.
    bool Slide(bool isWanted);
    void MoveCameraToCharacter();

protected:
    void OnClick() override { MoveCameraToCharacter(); }

private:
    Ref<Object> arrow;  // drawn pointing to the right
    Ref<UiImage> head;
    StoredDictionary<std::string, Ref<Sprite>> heads;  // by UIOutScreenIconType
    float iconOffset = 60;                             // from the edge, in units of the canvas

    Ref<MovingElement> currentTarget;
    float inside = 0;  // 1: completely

    BOOST_DESCRIBE_CLASS(UIOutScreenIcon, (UIButtonBase), (), (), (arrow, head, heads, iconOffset))
};

}  // namespace quib
