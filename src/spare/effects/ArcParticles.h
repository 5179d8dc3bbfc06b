#pragma once

#include "core/Engine.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Object.h"

namespace quib {

/// Moves the particles of the same object in an evenly spaced arc from one object to another.
class ArcParticles : public Component {
public:
    Ref<Object> start;
    Ref<Object> end;
    float height = 0;            // above the higher end
    float particlesPerUnit = 1;  // 0: uses the rate of the particle system

protected:
    void OnEnabled() override;

private:
    void MoveParticles();

    Ref<ParticleSystem> particles;

    BOOST_DESCRIBE_CLASS(ArcParticles, (Component), (start, end, height, particlesPerUnit), (), ())
};

}  // namespace quib
