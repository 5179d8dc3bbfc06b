/*
 * Remembers where an object has been and draws a ribbon through those places. While enabled,
 * Follow runs on OnBeforeDraw, adds points as the object moves and drops those that are too old.
 * Draw then goes from lastPlace back to the oldest point. Both read the scaled clock, so the trail
 * ages at the pace of scaled time.
 */
#include "engine/drawing/TrailRenderer.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(TrailRenderer)

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    Clear();
    WhileEnabled(World::Current().OnBeforeDraw, &TrailRenderer::Follow);
}

void TrailRenderer::Clear() {
    points.clear();
    // Otherwise Follow would take a leap for movement and start a trail at the old place.
    lastPlace = Owner().transform.WorldPosition();
}

void TrailRenderer::Follow() {
    static constexpr size_t mostPoints = 1000;
    double now = World::Current().time.Exact(Clock::Scaled), oldest = now - seconds;
    // The trail's end lies between two points, until both are too old.
    while (points.size() > 1 && points[1].time <= oldest)
        points.pop_front();
    if (points.size() == 1 && points[0].time <= oldest) points.clear();

    glm::vec3 place = Owner().transform.WorldPosition();
    // After a rest, the trail starts where the object stood, not where it is now.
    if (points.empty() && place != lastPlace) points.push_back({lastPlace, now});
    if (!points.empty() && glm::distance(points.back().place, place) >= std::max(pointDistance, 0.001f))
        points.push_back({place, now});
    // A full list grows by at most one point per call, so removing one keeps the limit.
    if (points.size() > mostPoints) points.pop_front();
    lastPlace = place;
}

void TrailRenderer::Draw(DrawList& list) {
    if (points.empty() || !(seconds > 0)) return;
    double now = World::Current().time.Exact(Clock::Scaled);
    auto share = [&](const Point& point) { return float((now - point.time) / seconds); };
    ribbon.Clear();
    AddToRibbon(lastPlace, 0);
    for (size_t i = points.size(); i-- > 0;) {
        float age = share(points[i]);
        if (age <= 1) {
            AddToRibbon(points[i].place, age);
            continue;
        }
        // The ribbon ends at age 1 exactly: between ages 0.8 and 1.2 the mix is 0.2 / 0.4,
        // halfway.
        glm::vec3 newer = i + 1 < points.size() ? points[i + 1].place : lastPlace;
        float newerAge = i + 1 < points.size() ? share(points[i + 1]) : 0;
        AddToRibbon(glm::mix(newer, points[i].place, (1 - newerAge) / (age - newerAge)), 1);
    }
    ribbon.Draw(list, CurrentMaterial());
}

void TrailRenderer::AddToRibbon(glm::vec3 place, float share) {
    ribbon.Add({place, widthMultiplier * ValueAt(widths, share), ValueAt(colors, share).Premultiplied()});
}

}  // namespace engine
