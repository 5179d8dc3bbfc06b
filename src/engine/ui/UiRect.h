#pragma once

#include <array>
#include <boost/describe/enum.hpp>
#include <glm/vec3.hpp>
#include <optional>

#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"

namespace engine {

class Transform;

/// Where something lies in the rectangle around it: at a point, along an edge, or all over it.
enum class UiPlace {
    // clang-format off
    Fill,
    Center, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight,
    TopEdge, BottomEdge, LeftEdge, RightEdge,
    // clang-format on
};

BOOST_DESCRIBE_ENUM(UiPlace, Fill, Center, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft,
                    BottomRight, TopEdge, BottomEdge, LeftEdge, RightEdge)

/// The middle of the place, from (0, 0) at the lower left to (1, 1) at the upper right.
glm::vec2 PointOf(UiPlace place);

/// The rectangle of a UI object, which also sets the object's position:
///
///     {"class": "UiRect", "place": "TopRight", "position": [-20, -20], "size": [80, 80]}
///
/// Objects without one in their file get one that fills the rectangle around them. Lengths are in canvas
/// units.
///
/// In detail: two anchors lie in the rectangle around it, (0, 0) being its lower left and (1, 1) its upper
/// right corner. The size is added to the distance between them, the position moves the pivot away from them.
/// Unless they are given, the anchors follow from the place, and the pivot lies in their middle. Other code
/// may move the object's transform instead of the position.
class UiRect : public Component {
public:
    static constexpr int order = -100;  // others find their rectangles placed when they wake

    /// The object's rectangle, or null. Like Object::Get, but faster, because menus ask all the time.
    static UiRect* Find(const Object& object);
    /// The same, but creates it if it is missing.
    static UiRect& Of(Object& object);

    glm::vec2 AnchorMin() const;
    glm::vec2 AnchorMax() const;
    glm::vec2 Pivot() const;
    glm::vec2 AnchoredPosition();
    glm::vec2 SizeDelta() const;
    void SetPlace(UiPlace value);
    /// Keeps the pivot.
    void SetAnchors(glm::vec2 min, glm::vec2 max);
    void SetAnchorMin(glm::vec2 value) { SetAnchors(value, AnchorMax()); }
    void SetAnchorMax(glm::vec2 value) { SetAnchors(AnchorMin(), value); }
    void SetPivot(glm::vec2 value);
    void SetAnchoredPosition(glm::vec2 value);
    void SetSizeDelta(glm::vec2 value);

    /// How far its lower left and upper right corners are from the anchors.
    glm::vec2 OffsetMin();
    glm::vec2 OffsetMax();
    void SetOffsets(glm::vec2 min, glm::vec2 max);

    /// Sets its length along one axis, whatever its anchors are. Axis 0 is the width.
    void SetLength(int axis, float length);
    /// The same, at this distance from the left or the top edge of the rectangle around it.
    void SetInset(int axis, float distance, float length);

    /// In the object's local space: the pivot is at (0, 0).
    Rect LocalRect();
    /// In the world: lower left, upper left, upper right, lower right.
    std::array<glm::vec3, 4> Corners();
    /// The smallest axis-aligned rectangle around it, in the world or in another object's local space.
    Rect Bounds();
    Rect BoundsIn(const Transform& viewer);
    bool Contains(glm::vec3 worldPoint);
    /// The size of one of its units in the world.
    float WorldScale() const;

    /// Moves everything in it without changing the layout: what stands on a button sinks with it.
    void SetContentOffset(glm::vec2 value);

    /// The rectangle around it, or null.
    UiRect* ParentRect() const { return parentRect.Get(); }

protected:
    void OnCreated() override { Update(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMovedInTree(KeepPlace keep) override;

private:
    void Update();
    void UpdateParentRect(bool keepsPlace);
    void Changed();
    void Place(std::vector<UiRect*>& resized);
    void FollowObject();
    glm::vec2 AnchorPoint() const;

    UiPlace place = UiPlace::Fill;
    glm::vec2 position{0};
    std::optional<glm::vec2> size;  // by default 100 each way, or the whole distance between the anchors
    std::optional<glm::vec2> anchorMin;
    std::optional<glm::vec2> anchorMax;
    std::optional<glm::vec2> pivot;

    Ref<UiRect> parentRect;
    Rect localRect;
    glm::vec2 contentOffset{0};
    glm::vec2 placedAt{0};  // if the object is elsewhere, other code has moved it since
    bool isPlaced = false;

    BOOST_DESCRIBE_CLASS(UiRect, (Component), (), (), (place, position, size, anchorMin, anchorMax, pivot))
};

}  // namespace engine
