#pragma once

#include "core/Engine.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Object.h"

namespace quib {

/// Lets the particles of the same object fly in an arc from one thing to another, evenly spread.
class ArcParticles : public Component {
public:
    Ref<Object> start;
    Ref<Object> end;
    float height = 0;            // above the higher end
    float particlesPerUnit = 1;  // 0: as many as the particle system says

protected:
    void OnEnabled() override;

private:
    void MoveParticles();

    Ref<ParticleSystem> particles;

    BOOST_DESCRIBE_CLASS(ArcParticles, (Component), (start, end, height, particlesPerUnit), (), ())
};

}  // namespace quib
