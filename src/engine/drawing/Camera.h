#pragma once

#include <glm/vec3.hpp>

#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"

namespace engine {

struct DrawView;

/// Shows a part of the world, without perspective, on the screen or a part of it. It looks along its own z
/// axis, with y up. Places on the screen are in pixels from its lower left corner, those in the viewport go
/// from 0 to 1.
class Camera : public Component {
public:
    /// The first camera to draw; null if that is an overlay.
    static Camera* Main();

    /// How many units are visible: the height is twice the size, the width follows from the viewport.
    float VisibleHeight() const { return 2 * size; }
    float VisibleWidth() const { return VisibleHeight() * Aspect(); }
    float Aspect() const;
    /// The viewport in pixels.
    Rect PixelRect() const;

    glm::vec2 WorldToViewport(glm::vec3 point) const;
    glm::vec2 WorldToScreen(glm::vec3 point) const;
    /// The world point at this place, `distance` ahead of the camera.
    glm::vec3 ViewportToWorld(glm::vec2 place, float distance = 0) const;
    glm::vec3 ScreenToWorld(glm::vec2 place, float distance = 0) const;

    DrawView View() const;
    /// Whether objects with this layer are visible.
    bool ShowsLayer(int objectLayer) const { return cullingMask >> objectLayer & 1; }

    float size = 5;
    Rect viewport{{0, 0}, {1, 1}};  // as fractions of the screen; areas without a viewport are black
    Rect viewRect{{0, 0}, {1, 1}};  // the part of its view that fills the viewport
    int cullingMask = -1;           // one bit for each object layer
    float depth = 0;                // lower ones draw first
    bool isOverlay = false;         // draws over the others and keeps what they drew
    Color background{0, 0, 0, 1};
    glm::vec3 sortAxis{0};  // whatever is farther along it lies behind; 0 for the camera's direction

protected:
    void OnEnabled() override;

private:
    friend class Stage;

    bool isOnStage = false;

    BOOST_DESCRIBE_CLASS(Camera, (Component),
                         (size, viewport, viewRect, cullingMask, depth, isOverlay, background, sortAxis), (),
                         ())
};

}  // namespace engine
