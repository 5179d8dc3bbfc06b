/*
 * Works out each rectangle from its anchors, pivot, size and position within the rectangle around
 * it, and writes the result to the object's transform. Setters call Update, which takes over
 * movement by other code, then change their fields and call Changed. That runs Place down the
 * tree, and only afterwards informs layouts and components. A parent's localRect must be current
 * before its children are placed, as they are measured from it.
 */
#include "engine/ui/UiRect.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/mat4x4.hpp>

#include "engine/data/Describe.h"
#include "engine/objects/HookList.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiComponent.h"

namespace engine {

REGISTER_COMPONENT(UiRect)

/// From the lower left (0, 0) to the upper right (1, 1).
struct Anchors {
    glm::vec2 min, max;
};

static Anchors AnchorsOf(UiPlace place) {
    // Equal anchors make a point. Where they differ on an axis, the rectangle stretches along it.
    switch (place) {
        case UiPlace::Fill: return {{0, 0}, {1, 1}};
        case UiPlace::Center: return {{0.5f, 0.5f}, {0.5f, 0.5f}};
        case UiPlace::Top: return {{0.5f, 1}, {0.5f, 1}};
        case UiPlace::Bottom: return {{0.5f, 0}, {0.5f, 0}};
        case UiPlace::Left: return {{0, 0.5f}, {0, 0.5f}};
        case UiPlace::Right: return {{1, 0.5f}, {1, 0.5f}};
        case UiPlace::TopLeft: return {{0, 1}, {0, 1}};
        case UiPlace::TopRight: return {{1, 1}, {1, 1}};
        case UiPlace::BottomLeft: return {{0, 0}, {0, 0}};
        case UiPlace::BottomRight: return {{1, 0}, {1, 0}};
        case UiPlace::TopEdge: return {{0, 1}, {1, 1}};
        case UiPlace::BottomEdge: return {{0, 0}, {1, 0}};
        case UiPlace::LeftEdge: return {{0, 0}, {0, 1}};
        case UiPlace::RightEdge: return {{1, 0}, {1, 1}};
    }
    return {{0, 0}, {1, 1}};
}

glm::vec2 PointOf(UiPlace place) {
    const Anchors anchors = AnchorsOf(place);
    return (anchors.min + anchors.max) / 2.0f;
}

UiRect* UiRect::Find(const Object& object) {
    // Looked up once, then compared by address, which spares a cast for each component. Only the
    // exact class matches.
    static const ComponentClass& rects = ClassOf(typeid(UiRect));
    for (Component* component : object.Components())
        if (&component->Class() == &rects) return static_cast<UiRect*>(component);
    return nullptr;
}

UiRect& UiRect::Of(Object& object) {
    UiRect* rect = Find(object);
    return rect ? *rect : object.Add<UiRect>();
}

glm::vec2 UiRect::AnchorMin() const {
    return anchorMin.value_or(AnchorsOf(place).min);
}

glm::vec2 UiRect::AnchorMax() const {
    return anchorMax.value_or(AnchorsOf(place).max);
}

glm::vec2 UiRect::Pivot() const {
    return pivot.value_or((AnchorMin() + AnchorMax()) / 2.0f);
}

glm::vec2 UiRect::SizeDelta() const {
    if (size) return *size;
    glm::vec2 stretch = AnchorMax() - AnchorMin();
    // Decided for each axis: TopEdge stretches in x only, so its default is (0, 100), the full
    // width and 100 high.
    return {stretch.x == 0 ? 100 : 0, stretch.y == 0 ? 100 : 0};
}

glm::vec2 UiRect::AnchoredPosition() {
    Update();
    return position;
}

void UiRect::SetPlace(UiPlace value) {
    Update();
    place = value;
    // Anchors that were set explicitly would hide the new place, so they are dropped along with
    // the pivot. Position and size stay.
    anchorMin = anchorMax = pivot = {};
    Changed();
}

void UiRect::SetAnchors(glm::vec2 min, glm::vec2 max) {
    Update();
    // Stored explicitly, because a pivot that isn't set would follow the middle of the new
    // anchors.
    pivot = Pivot();
    anchorMin = min;
    anchorMax = max;
    Changed();
}

void UiRect::SetPivot(glm::vec2 value) {
    Update();
    pivot = value;
    Changed();
}

void UiRect::SetAnchoredPosition(glm::vec2 value) {
    // Must come before the assignment: Place would otherwise add a pending movement of the object
    // to the new position.
    Update();
    if (position == value) return;
    position = value;
    Changed();
}

void UiRect::SetSizeDelta(glm::vec2 value) {
    Update();
    if (size == value) return;
    size = value;
    Changed();
}

glm::vec2 UiRect::OffsetMin() {
    // With position (-20, -20), size (80, 80) and pivot (1, 1), the lower left offset is (-100,
    // -100) and the upper right one (-20, -20).
    return AnchoredPosition() - SizeDelta() * Pivot();
}

glm::vec2 UiRect::OffsetMax() {
    return AnchoredPosition() + SizeDelta() * (1.0f - Pivot());
}

void UiRect::SetOffsets(glm::vec2 min, glm::vec2 max) {
    Update();
    size = max - min;
    position = min + *size * Pivot();
    Changed();
}

void UiRect::SetLength(int axis, float length) {
    glm::vec2 changed = SizeDelta();
    // Adds the difference, since the size comes on top of the distance between the anchors. A
    // rectangle that fills a width of 500 and should become 300 wide goes from 0 to -200.
    changed[axis] += length - LocalRect().size[axis];
    SetSizeDelta(changed);
}

void UiRect::SetInset(int axis, float distance, float length) {
    Update();
    glm::vec2 min = AnchorMin(), max = AnchorMax(), fixedPivot = Pivot(), fixedSize = SizeDelta();
    // Both anchors go to the left edge, or to the top one, where y is 1.
    min[axis] = max[axis] = axis == 0 ? 0 : 1;
    fixedSize[axis] = length;
    // Y grows upwards, so distances from the top are negative: distance 10, length 40 and pivot
    // 0.5 give -10 - 20 = -30.
    float start = axis == 0 ? distance + length * fixedPivot.x : -distance - length * (1 - fixedPivot.y);
    // Repeating a layout with the same result thus marks no parent again. Anchors or a size not
    // yet set count as different, so the first call stores them.
    bool isSame = anchorMin == min && anchorMax == max && size == fixedSize && position[axis] == start;
    if (isSame) return;
    anchorMin = min;
    anchorMax = max;
    pivot = fixedPivot;
    size = fixedSize;
    position[axis] = start;
    Changed();
}

Rect UiRect::LocalRect() {
    Update();
    return localRect;
}

std::array<glm::vec3, 4> UiRect::Corners() {
    Rect rect = LocalRect();
    const Transform& transform = Owner().transform;
    return {transform.ToWorld({rect.min, 0}), transform.ToWorld({rect.min.x, rect.Max().y, 0}),
            transform.ToWorld({rect.Max(), 0}), transform.ToWorld({rect.Max().x, rect.min.y, 0})};
}

static Rect RectAround(const std::array<glm::vec3, 4>& corners) {
    glm::vec2 min = corners[0], max = min;
    for (const glm::vec3& corner : corners) {
        min = glm::min(min, glm::vec2(corner));
        max = glm::max(max, glm::vec2(corner));
    }
    return {min, max - min};
}

Rect UiRect::Bounds() {
    return RectAround(Corners());
}

Rect UiRect::BoundsIn(const Transform& viewer) {
    auto corners = Corners();
    // Converting the corners before the box is drawn around them keeps it tight if the viewer is
    // rotated.
    for (glm::vec3& corner : corners)
        corner = viewer.ToLocal(corner);
    return RectAround(corners);
}

float UiRect::WorldScale() const {
    // The first column of the matrix is the local x axis, so a different scale along y doesn't
    // show here.
    return glm::length(glm::vec3(Owner().transform.ToWorldMatrix()[0]));
}

bool UiRect::Contains(glm::vec3 worldPoint) {
    return LocalRect().Contains(Owner().transform.ToLocal(worldPoint));
}

void UiRect::SetContentOffset(glm::vec2 value) {
    if (value == contentOffset) return;
    Update();
    contentOffset = value;
    // AnchorPoint adds the offset for the children, so only they are placed again. Deeper objects
    // move along with their transforms.
    for (Object* child : Owner().Children())
        if (auto* rect = Find(*child); rect && rect->parentRect == this) rect->Changed();
}

/// The rectangle around an object. A parent without one gets one, if there is another further up.
static UiRect* FindParentRect(const Object& object) {
    Object* parent = object.Parent();
    if (!parent) return nullptr;
    if (auto* rect = UiRect::Find(*parent)) return rect;
    return parent->GetInParents<UiRect>() ? &parent->Add<UiRect>() : nullptr;
}

void UiRect::OnEnabled() {
    UpdateParentRect(false);
}

void UiRect::OnDisabled() {
    World::Current().Part<Canvases>().TreeChanged();
    // The parent has to arrange the remaining children without this one.
    if (parentRect) World::Current().Part<Layouts>().Mark(parentRect->Owner());
}

void UiRect::OnMovedInTree(KeepPlace keep) {
    const Ref<UiRect> before = parentRect;
    UpdateParentRect(keep == KeepPlace::InWorld);
    if (parentRect != before) CanvasGroup::UpdateControls(Owner());  // there may be other groups above it
}

/// Called when it is new in the tree, or has moved there.
void UiRect::UpdateParentRect(bool keepsPlace) {
    World& world = World::Current();
    world.Part<Canvases>().TreeChanged();
    UiRect* now = FindParentRect(Owner());
    // The old parent has lost an item and the new one has gained one. If the parent is the same,
    // it is still marked, as the order of its children may have changed.
    if (parentRect && parentRect != now) world.Part<Layouts>().Mark(parentRect->Owner());
    if (now) world.Part<Layouts>().Mark(now->Owner());
    if (parentRect == now) return;
    parentRect = now;
    if (keepsPlace) {
        placedAt = Owner().transform.LocalPosition();
        // Solves Place's equation for the position, so that the object stays put under its new
        // parent. Without setting placedAt as well, FollowObject would count the same movement
        // twice.
        position = placedAt - AnchorPoint();
    }
    Changed();
}

/// Makes sure that it is placed, and takes over any movement of the object by other code.
void UiRect::Update() {
    if (isPlaced) return FollowObject();
    parentRect = FindParentRect(Owner());
    const glm::vec2 place = Owner().transform.LocalPosition();
    // The parent comes first, because AnchorPoint and Place read its localRect. Without a parent,
    // a transform that isn't at zero wins over the stored position.
    if (parentRect)
        parentRect->Update();
    else if (place != glm::vec2(0))
        position = place;  // it stands in the world like any other object
    Changed();
}

void UiRect::FollowObject() {
    glm::vec2 now = Owner().transform.LocalPosition();
    // Before the first placing, placedAt says nothing yet, so there is no movement to take over.
    if (!isPlaced || now == placedAt) return;
    position += now - placedAt;
    placedAt = now;
}

/// The object's local position when the rectangle's position is (0, 0).
glm::vec2 UiRect::AnchorPoint() const {
    if (!parentRect) return {0, 0};
    const Rect& outer = parentRect->localRect;
    // The pivot also picks the point between the anchors. In a parent of 400 by 300 with a central
    // pivot, outer.min is (-200, -150), and TopRight gives (200, 150).
    return parentRect->contentOffset + outer.min + outer.size * glm::mix(AnchorMin(), AnchorMax(), Pivot());
}

/// Places it and everything in it, then tells those whose size has changed.
void UiRect::Changed() {
    std::vector<UiRect*> resized;
    Place(resized);
    // Place enters a rectangle before its children, so the first entry tells whether this one was
    // resized. A mere move doesn't mark the parent.
    if (parentRect && !resized.empty() && resized[0] == this)
        World::Current().Part<Layouts>().Mark(parentRect->Owner());
    // Hooks run after the whole subtree is placed, so that they see its new rectangles.
    for (UiRect* rect : resized) {
        auto components = rect->Owner().Components();  // a copy: a hook may add some
        for (Component* component : components) {
            if (!component->IsActiveAndEnabled() || !dynamic_cast<UiComponent*>(component)) continue;
            CallHook(*component, static_cast<void (Component::*)()>(&UiComponent::OnRectChanged),
                     "OnRectChanged");
        }
    }
}

void UiRect::Place(std::vector<UiRect*>& resized) {
    FollowObject();
    Rect before = localRect;
    glm::vec2 outerSize = parentRect ? parentRect->localRect.size : glm::vec2(0);
    // TopEdge with its default size in a parent of 500 by 300 gives (500, 0) + (0, 100) = (500,
    // 100).
    localRect.size = outerSize * (AnchorMax() - AnchorMin()) + SizeDelta();
    localRect.min = -localRect.size * Pivot();

    glm::vec3 now = Owner().transform.LocalPosition();
    glm::vec2 wanted = AnchorPoint() + position;
    if (glm::vec2(now) != wanted) Owner().transform.SetLocalPosition({wanted, now.z});
    placedAt = wanted;

    // Children depend on the localRect, not on where it lies, so an unchanged one ends the descent
    // here. The first placing goes on regardless and counts as a resize.
    if (isPlaced && before == localRect) return;
    if (!isPlaced || before.size != localRect.size) resized.push_back(this);
    isPlaced = true;
    for (Object* child : Owner().Children())
        if (auto* rect = Find(*child); rect && rect->parentRect == this) rect->Place(resized);
}

}  // namespace engine
