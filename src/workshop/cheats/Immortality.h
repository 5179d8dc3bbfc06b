#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace quib {

class HitpointsContainer;
struct HitpointsEventArgs;

/// Keeps the heroes from losing hitpoints, also in later levels.
class Immortality : public WorldPart {
public:
    Immortality();

    bool IsOn() const { return isOn; }
    void SetOn(bool value);

private:
    void FindHeroes();
    void Protect(HitpointsEventArgs& change);

    bool isOn = false;
    std::vector<Ref<HitpointsContainer>> heroes;
};

}  // namespace quib
