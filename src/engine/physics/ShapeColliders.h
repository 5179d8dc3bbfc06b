#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "engine/physics/Collider.h"

namespace engine {

class Sprite;

/// Any outline. It may bend inwards, but not cross itself.
class PolygonCollider : public Collider {
public:
    std::vector<glm::vec2> points;

private:
    Shape MakeShape() const override;

    BOOST_DESCRIBE_CLASS(PolygonCollider, (Collider), (points), (), ())
};

class BoxCollider : public Collider {
public:
    glm::vec2 offset{0};  // of its center
    glm::vec2 size{1};

private:
    Shape MakeShape() const override;

    BOOST_DESCRIBE_CLASS(BoxCollider, (Collider), (offset, size), (), ())
};

/// Stays round, also on an object that is wider than high.
class CircleCollider : public Collider {
public:
    glm::vec2 offset{0};
    float radius = 0.5f;

private:
    Shape MakeShape() const override;

    BOOST_DESCRIBE_CLASS(CircleCollider, (Collider), (offset, radius), (), ())
};

/// The visible part of the object's picture, so that a click between the legs of a table doesn't hit the
/// table. Only points are that exact; everything else uses the rectangle around the picture.
class PictureCollider : public Collider {
public:
    bool Covers(glm::vec2 point) const override;

    /// For pictures that move all the time: another one of the same size that is tested instead. May be null.
    Ref<Sprite> stillPicture;

private:
    Shape MakeShape() const override;
    Sprite* Picture() const;

    BOOST_DESCRIBE_CLASS(PictureCollider, (Collider), (stillPicture), (), ())
};

}  // namespace engine
