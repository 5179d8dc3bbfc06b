#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/frame/World.h"

namespace engine {

struct DeviceEvent;

/// A finger on the screen, or the left mouse button while it is held. All places are pixels from the lower
/// left corner.
struct Finger {
    int index = 0;  // from 0; the mouse is -1
    glm::vec2 start{0};
    glm::vec2 place{0};
    glm::vec2 previous{0};   // in the last frame
    double downSeconds = 0;  // real ones, even while the game is paused
    bool isDown = true;      // not while it is being lifted
    bool isTap = true;       // it was so short and still up to now; a drag begins when this ends
    bool startedOverUi = false;
};

/// Knows which places on the screen belong to the UI. The UI implements it.
class UiArea {
public:
    virtual ~UiArea() = default;
    virtual bool Covers(glm::vec2 place) const = 0;
};

/// What is done with fingers, or with the mouse in their place.
class Fingers : public WorldPart {
public:
    static constexpr int mouse = -1;

    Fingers();

    /// The fingers on the screen, in the order in which they came. One that is being lifted still counts.
    const std::vector<Finger>& Down() const { return fingers; }

    // Each frame: what went down and up, as it happened; then what moved; then, with any still down, the
    // gesture.
    Multicast<Finger> OnDown;
    Multicast<Finger> OnUp;
    Multicast<Finger> OnTap;  // after it went up
    Multicast<Finger> OnMoved;
    Multicast<> OnGesture;

    void SetUiArea(Ref<const UiArea> value) { uiArea = value; }
    bool IsOverUi(glm::vec2 place) const;

    /// A longer or wider touch is no tap.
    float tapSeconds = 0.3f;
    float tapInches = 0.08f;

private:
    void Read();
    void Take(const DeviceEvent& event);
    void TakeMouse(const DeviceEvent& event);
    void PutDown(int index, glm::vec2 place);
    void Move(int index, glm::vec2 place);
    void Lift(int index, bool mayTap);
    void LiftAll();
    void TellMovement(Finger& finger);
    void CheckTap(Finger& finger) const;
    Finger* Find(int index);

    std::vector<Finger> fingers;
    Ref<const UiArea> uiArea;
    glm::vec2 mousePlace{0};
};

}  // namespace engine
