/*
 * Places particles along an arc between two objects, again after each move of the particle system,
 * so the arc follows objects that move.
 */
#include "spare/effects/ArcParticles.h"

#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "presentation/effects/Arc.h"

namespace quib {

REGISTER_COMPONENT(ArcParticles)

void ArcParticles::OnEnabled() {
    particles = Get<ParticleSystem>();
    if (!Check(particles && start && end, "{0}: ArcParticles not set up", Owner().Name()))
        return SetEnabled(false);
    WhileEnabled(particles->OnMoved, &ArcParticles::MoveParticles);
}

void ArcParticles::MoveParticles() {
    // Either object may have been destroyed since OnEnabled checked them.
    if (!start || !end) return SetEnabled(false);
    const Transform& place = Owner().transform;
    const Arc arc(ToLocalPoint(place, start->transform, {0, 0, 0}),
                  ToLocalPoint(place, end->transform, {0, 0, 0}), height);
    // An arc 6 long, with 2 particles per unit and a lifetime.x of 3, gives a rate of 4.
    if (particlesPerUnit > 0 && particles->lifetime.x > 0)
        particles->rate = arc.CalculateArcLength() * particlesPerUnit / particles->lifetime.x;
    for (Particle& particle : particles->Particles())
        particle.place = {arc.Evaluate(particle.Share()), 0};
}

}  // namespace quib
