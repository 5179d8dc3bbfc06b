/*
 * Makes a root canvas cover the screen or its camera's view, and turns screen places and finger
 * sizes into world ones. Fit does the sizing; it runs on creation, when the screen or a setter
 * changes something, and from Canvases::Update. Canvases further down take their mode and camera
 * from the root. What affects the sorting is reported to Canvases through TreeChanged.
 */
#include "engine/ui/Canvas.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/UiInput.h"

namespace engine {

REGISTER_COMPONENT(Canvas)

void Canvas::OnEnabled() {
    World::Current().Part<UiInput>();  // there is a UI to use from the first canvas on
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &Canvas::Fit);
    World::Current().Part<Canvases>().Add(*this);
}

void Canvas::OnDisabled() {
    World::Current().Part<Canvases>().Remove(*this);
}

// Climbs to the very top and keeps the last canvas found, so canvases in between don't count.
const Canvas& Canvas::Root() const {
    const Canvas* root = this;
    for (const Object* above = Owner().Parent(); above; above = above->Parent())
        if (auto* canvas = above->Get<Canvas>()) root = canvas;
    return *root;
}

Camera* Canvas::ViewingCamera() const {
    const Canvas& root = Root();
    switch (root.mode) {
        case CanvasMode::Screen: return nullptr;
        case CanvasMode::Camera: return root.camera.Get();
        case CanvasMode::World: return root.camera ? root.camera.Get() : Camera::Main();
    }
    return nullptr;
}

void Canvas::SetCamera(Ref<Camera> value) {
    // A World canvas keeps its mode. The tree counts as changed because mode and camera depth
    // decide how canvases are sorted.
    camera = value;
    if (mode == CanvasMode::Screen) mode = CanvasMode::Camera;
    World::Current().Part<Canvases>().TreeChanged();
    Fit();
}

void Canvas::SetSortingOrder(int value) {
    if (value == sortingOrder) return;
    sortingOrder = value;
    World::Current().Part<Canvases>().TreeChanged();
}

void Canvas::SetScaleFactor(float value) {
    // Written as a negation so that NaN is refused too; Fit divides by this.
    if (!(value > 0) || value == scaleFactor) return;
    scaleFactor = value;
    Fit();
}

/// Makes the canvas as large as the screen, or as what its camera shows.
void Canvas::Fit() {
    // With 1920x1080 pixels and a factor of 1.5, the canvas is 1280x720 units, scaled by 1.5. If a
    // camera shows 10 world units on 1000 pixels, a factor of 2 gives a scale of 0.02 and a height
    // of 500 units, which is 10 again.
    if (mode == CanvasMode::World || !IsRoot()) return;
    Transform& transform = Owner().transform;
    glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    glm::vec3 middle{pixels / 2.0f, 0};
    float scale = scaleFactor;
    if (const Camera* viewingCamera = ViewingCamera()) {
        pixels = viewingCamera->PixelRect().size;
        if (pixels.x < 1 || pixels.y < 1) return;
        middle = viewingCamera->ViewportToWorld({0.5f, 0.5f}, 1);
        scale *= viewingCamera->VisibleHeight() / pixels.y;
        const glm::quat rotation = viewingCamera->Owner().transform.WorldRotation();
        if (transform.WorldRotation() != rotation) transform.SetWorldRotation(rotation);
    }
    // Moving the canvas marks everything on it as moved, so only do it if necessary.
    if (transform.LocalScale() != glm::vec3(scale)) transform.SetLocalScale(glm::vec3(scale));
    if (transform.WorldPosition() != middle) transform.SetWorldPosition(middle);
    Area().SetSizeDelta(pixels / scaleFactor);
}

glm::vec3 Canvas::FromScreen(glm::vec2 place) const {
    const Camera* viewingCamera = ViewingCamera();
    return viewingCamera ? viewingCamera->ScreenToWorld(place) : glm::vec3(place, 0);
}

float Canvas::MinTouchTarget() const {
    const auto& screen = World::Current().Part<Screen>();
    const float dotsPerInch = screen.DotsPerInch() > 0 ? screen.DotsPerInch() : 96 * screen.Density();
    // There are 25.4 mm to an inch: 7 mm at 96 dots per inch are about 26 pixels.
    const float pixels = minTouchTarget / 25.4f * dotsPerInch;
    const Camera* viewingCamera = ViewingCamera();
    return viewingCamera ? pixels * viewingCamera->VisibleHeight() / viewingCamera->PixelRect().size.y
                         : pixels;
}

}  // namespace engine
