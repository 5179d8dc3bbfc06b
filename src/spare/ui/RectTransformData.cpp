#include "spare/ui/RectTransformData.h"

#include "core/math/Vectors.h"
#include "engine/objects/Object.h"

namespace quib {

RectTransformData Copy(UiRect& rect) {
    const Transform& transform = rect.Owner().transform;
    return {rect.AnchoredPosition(),   transform.LocalPosition().z,
            rect.AnchorMin(),          rect.AnchorMax(),
            rect.SizeDelta(),          rect.Pivot(),
            transform.LocalRotation(), transform.LocalScale()};
}

void Apply(UiRect& rect, const RectTransformData& data) {
    rect.SetAnchors(data.anchorMin, data.anchorMax);
    rect.SetPivot(data.pivot);
    rect.SetSizeDelta(data.sizeDelta);
    rect.SetAnchoredPosition(data.anchoredPosition);
    Transform& transform = rect.Owner().transform;
    transform.SetLocalPosition(WithZ(transform.LocalPosition(), data.localPositionZ));
    transform.SetLocalRotation(data.localRotation);
    transform.SetLocalScale(data.localScale);
}

TweenGroup AnimateTo(UiRect& rect, const RectTransformData& data) {
    return Animate::On(rect)
        .To("anchoredPosition", data.anchoredPosition)
        .To("anchorMin", data.anchorMin)
        .To("anchorMax", data.anchorMax)
        .To("sizeDelta", data.sizeDelta)
        .To("pivot", data.pivot)
        .To("localRotation", data.localRotation)
        .To("localScale", data.localScale);
}

}  // namespace quib
