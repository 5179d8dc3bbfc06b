#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/frame/World.h"

namespace engine {

struct DeviceEvent;

/// A finger on the screen, or the left mouse button while it is held. All places are in pixels from the lower
/// left corner.
struct Finger {
    int index = 0;  // from 0; the mouse is -1
    glm::vec2 start{0};
    glm::vec2 place{0};
    glm::vec2 previous{0};   // in the last frame
    double downSeconds = 0;  // unscaled: also counted while the game is paused
    bool isDown = true;      // false while it is being lifted
    bool isTap = true;       // short and still so far; a drag begins when this becomes false
    bool startedOverUi = false;
};

/// Knows which places on the screen belong to the UI, which implements it.
class UiArea {
public:
    virtual ~UiArea() = default;
    virtual bool Covers(glm::vec2 place) const = 0;
};

/// Touches, taps and drags, by fingers or by the mouse in their place.
class Fingers : public WorldPart {
public:
    static constexpr int mouse = -1;

    Fingers();

    /// The fingers on the screen, in the order in which they went down. One that is being lifted still
    /// counts.
    const std::vector<Finger>& Down() const { return fingers; }

    // Each frame in this order: fingers going down and up, as it happened; movements; the gesture, if any
    // finger is still down.
    Multicast<Finger> OnDown;
    Multicast<Finger> OnUp;
    Multicast<Finger> OnTap;  // after it went up
    Multicast<Finger> OnMoved;
    Multicast<> OnGesture;

    void SetUiArea(Ref<const UiArea> value) { uiArea = value; }
    bool IsOverUi(glm::vec2 place) const;

    /// Longer or wider touches are no taps.
    float tapSeconds = 0.3f;
    float tapInches = 0.08f;

private:
    void Read();
    void Handle(const DeviceEvent& event);
    void HandleMouse(const DeviceEvent& event);
    void PutDown(int index, glm::vec2 place);
    void Move(int index, glm::vec2 place);
    void Lift(int index, bool mayTap);
    void LiftAll();
    void NotifyMovement(Finger& finger);
    void CheckTap(Finger& finger) const;
    Finger* Find(int index);

    std::vector<Finger> fingers;
    Ref<const UiArea> uiArea;
    glm::vec2 mousePlace{0};
};

}  // namespace engine
