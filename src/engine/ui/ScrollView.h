#pragma once

#include <optional>

#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace engine {

/// Shows a part of something larger. It is dragged, scrolled with the wheel, and follows the selection that
/// keys and gamepads move. By default the content is its first child, and it moves up and down:
///
///     {"name": "List", "components": [{"class": "ScrollView"}], "children": [{"name": "Content", ...}]}
class ScrollView : public UiComponent, public DragHandler, public ScrollHandler {
public:
    /// From 0, the left or the lower end, to 1. What fits in is at its left and its upper end.
    glm::vec2 NormalizedPosition();
    /// Nothing happens along an axis in which the content isn't larger than the view.
    void SetNormalizedPosition(glm::vec2 value);
    void SetNormalizedPosition(int axis, float value);

    bool IsHorizontal() const { return horizontal; }
    bool IsVertical() const { return vertical; }
    UiRect* Content();
    /// What it is seen through: the given one, or its own rectangle.
    UiRect& Viewport();

    /// Scrolls as far as needed to show all of it.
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

    /// Along one axis, seen from the viewport.
    struct Span {
        float viewStart, viewLength, start, length;

        float Hidden() const { return length - viewLength; }
        /// Where the content may begin that is nearest to this.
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
    glm::vec2 velocity{0};          // in units a second
    std::optional<float> goals[2];  // where the content's start is on its way to
    Ref<Object> lastSelected;

    BOOST_DESCRIBE_CLASS(ScrollView, (UiComponent), (), (),
                         (content, viewport, horizontal, vertical, wheelStep, followsSelection))
};

}  // namespace engine
