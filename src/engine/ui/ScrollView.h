#pragma once

#include <optional>

#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace engine {

/// Shows a part of something larger. It can be dragged and scrolled with the wheel, and it follows the
/// selection that keys and gamepads move. By default its first child is the content, which moves up and down:
///
///     {"name": "List", "components": [{"class": "ScrollView"}], "children": [{"name": "Content", ...}]}
class ScrollView : public UiComponent, public DragHandler, public ScrollHandler {
public:
    /// From 0, the left or the lower end, to 1. Content that fits in is at the left and the upper end.
    glm::vec2 NormalizedPosition();
    /// Does nothing along an axis in which the content isn't larger than the view.
    void SetNormalizedPosition(glm::vec2 value);
    void SetNormalizedPosition(int axis, float value);

    bool IsHorizontal() const { return horizontal; }
    bool IsVertical() const { return vertical; }
    UiRect* Content();
    /// The rectangle through which the content is seen: the given one, or its own.
    UiRect& Viewport();

    /// Scrolls as far as needed to show all of this rectangle.
    void Reveal(UiRect& rect);

    void OnDragPrepared(const PointerEvent& event) override;
    void OnDragBegun(const PointerEvent& event) override;
    void OnDragged(const PointerEvent& event) override;
    void OnDragEnded(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnLateFrame() override;

private:
    static constexpr float tolerance = 0.01f;

    /// View and content along one axis, in the viewport's coordinates.
    struct Span {
        float viewStart, viewLength, start, length;

        float Hidden() const { return length - viewLength; }
        /// The nearest place to this at which the content may start.
        float Allowed(float wantedStart) const;
    };
    Span SpanOf(int axis);
    bool Scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }
    glm::vec2 PlaceOf(const PointerEvent& event);
    void Shift(int axis, float distance);
    void FollowSelection();
    void Glide(int axis, float seconds);
    void Rest();

    Ref<Object> content;
    Ref<Object> viewport;
    bool horizontal = false;
    bool vertical = true;
    float wheelStep = 80;
    bool followsSelection = true;

    bool isDragging = false;
    glm::vec2 lastPlace{0};         // of the pointer
    glm::vec2 dragged{0};           // in this frame
    glm::vec2 velocity{0};          // in units per second
    std::optional<float> goals[2];  // where the content's start is gliding to
    Ref<Object> lastSelected;

    BOOST_DESCRIBE_CLASS(ScrollView, (UiComponent), (), (),
                         (content, viewport, horizontal, vertical, wheelStep, followsSelection))
};

}  // namespace engine
