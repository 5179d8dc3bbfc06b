#pragma once

#include <string>

#include "engine/basics/Random.h"
#include "engine/input/DeviceEvent.h"

namespace quib {

/// Presses, moves, unplugs and resizes everything at random, and records it on a tape. The same seed gives
/// the same tape.
class Monkey {
public:
    explicit Monkey(uint64_t seed) { random.Seed(seed); }

    std::string MakeTape(int frames);

private:
    void Act();
    void Click();
    void Drag();
    void DragWithMouse();
    void PressAnything();
    void UseGamepad();
    void UnplugDevice();
    void Resize();
    void ChangeFrameTime();
    void LoseFocus();

    void Write(int later, const std::string& what);
    void Write(int later, const engine::DeviceEvent& event);
    glm::vec2 AnyPlace();

    engine::Random random;
    std::string tape;
    int frame = 0;
    glm::vec2 screen{1280, 720};
};

}  // namespace quib
