/*
 * Turns the settings of colliders, given in the object's own space, into shapes in world space.
 * Each MakeShape reads the owner's transform when it is called. Boxes and pictures pass four
 * corners through PolygonAt, while a circle becomes a disc. For points, a picture collider first
 * tests its rectangle and then asks the picture itself.
 */
#include "engine/physics/ShapeColliders.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(PolygonCollider)
REGISTER_COMPONENT(BoxCollider)
REGISTER_COMPONENT(CircleCollider)
REGISTER_COMPONENT(PictureCollider)

static Shape PolygonAt(const Transform& place, std::vector<glm::vec2> points) {
    // The list is a copy, so the collider's own points stay in local space.
    for (glm::vec2& point : points)
        point = place.ToWorld({point, 0});
    return Shape::Polygon(std::move(points));
}

Shape PolygonCollider::MakeShape() const {
    return PolygonAt(Owner().transform, points);
}

Shape BoxCollider::MakeShape() const {
    const glm::vec2 from = offset - size / 2.0f, to = offset + size / 2.0f;
    return PolygonAt(Owner().transform, {from, {to.x, from.y}, to, {from.x, to.y}});
}

Shape CircleCollider::MakeShape() const {
    const Transform& place = Owner().transform;
    const glm::vec2 center = place.ToWorld({offset, 0});
    // Measures how long the radius gets along both axes of the object. With radius 0.5 and a scale
    // of 2 by 1 the lengths are 1 and 0.5, and the disc gets radius 1.
    const glm::vec2 right = glm::vec2(place.ToWorld({offset + glm::vec2(radius, 0), 0})) - center;
    const glm::vec2 up = glm::vec2(place.ToWorld({offset + glm::vec2(0, radius), 0})) - center;
    return Shape::Disc(center, std::max(std::hypot(right.x, right.y), std::hypot(up.x, up.y)));
}

static glm::vec2 FlipOf(const SpriteRenderer& renderer) {
    return {renderer.flipX ? -1 : 1, renderer.flipY ? -1 : 1};
}

Sprite* PictureCollider::Picture() const {
    const auto* renderer = Get<SpriteRenderer>();
    return stillPicture || !renderer ? stillPicture.Get() : renderer->sprite.Get();
}

Shape PictureCollider::MakeShape() const {
    const auto* renderer = Get<SpriteRenderer>();
    if (!renderer || !renderer->sprite) return {};
    Picture()->PrepareHitTest();
    const glm::vec2 flip = FlipOf(*renderer);
    // Mirrors around the object's origin, not the picture's middle: an x range from -1 to 3
    // becomes 1 to -3.
    const glm::vec2 from = renderer->Area().min * flip, to = renderer->Area().Max() * flip;
    return PolygonAt(Owner().transform, {from, {to.x, from.y}, to, {from.x, to.y}});
}

bool PictureCollider::Covers(glm::vec2 point) const {
    const auto* renderer = Get<SpriteRenderer>();
    if (!renderer || !renderer->sprite || !WorldShape().Covers(point)) return false;
    const Rect area = renderer->Area();
    // Flipping twice changes nothing, so the same factor leads back to the unflipped picture. With
    // a flipped area from -1 to 3, local x -2 becomes 2, which is 0.75 of the width.
    const glm::vec2 place = glm::vec2(Owner().transform.ToLocal({point, 0})) * FlipOf(*renderer);
    return Picture()->IsOpaqueAt((place - area.min) / area.size);
}

}  // namespace engine
