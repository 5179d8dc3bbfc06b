#pragma once

#include "engine/events/Multicast.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/Selectable.h"

namespace engine {

/// Sets a number within a range: dragged by pointers, moved by keys along its direction.
class Slider : public Selectable, public DragHandler {
public:
    float Value() const { return value; }
    /// Clamped to the range. Listeners only hear of real changes.
    void SetValue(float wanted);
    /// Sets the value without telling the listeners.
    void SetValueSilently(float wanted);
    void SetRange(float lowest, float highest);
    /// The objects that show the value. Either may be null.
    void SetParts(Object* filled, Object* grabbed);
    /// Where the value lies in the range, from 0 to 1.
    float Part() const;
    /// Sets the value without telling the listeners.
    void SetFractionSilently(float part) { SetValueSilently(lowest + (highest - lowest) * part); }

    bool DragsAtOnce() const override { return true; }
    void OnDragPrepared(const PointerEvent& event) override;
    void OnDragged(const PointerEvent& event) override;
    void OnMove(MoveEvent& event) override;

    Multicast<float> OnChanged;

protected:
    void OnCreated() override { SetValueSilently(value); }

private:
    void FollowPointer(const PointerEvent& event);

    float lowest = 0, highest = 1;
    bool isWhole = false;  // only whole numbers
    float value = 0;
    MoveDirection direction = MoveDirection::Right;  // in which the value grows
    Ref<Object> fill;                                // reaches from the start to the value
    Ref<Object> handle;                              // stands at the value
    std::vector<AuthoredCall> onChanged;
    glm::vec2 grip{0};  // from the handle's center to where it was grabbed

    BOOST_DESCRIBE_CLASS(Slider, (Selectable), (), (),
                         (lowest, highest, isWhole, value, direction, fill, handle, onChanged))
};

}  // namespace engine
