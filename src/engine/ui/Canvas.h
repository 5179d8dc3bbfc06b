#pragma once

#include "engine/drawing/Camera.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/UiComponent.h"

namespace engine {

/// Screen: above everything, in pixels. Camera: fills what the camera shows. World: stands in the world like
/// any other object.
enum class CanvasMode { Screen, Camera, World };
BOOST_DESCRIBE_ENUM(CanvasMode, Screen, Camera, World)

/// Shows the graphics on its object and below. A canvas below another one lies on it, but is sorted
/// separately.
class Canvas : public UiComponent {
public:
    static constexpr int order = -90;  // others find the screen's size when they wake

    CanvasMode Mode() const { return mode; }
    /// The camera that shows it; null if it lies on the screen itself.
    Camera* ViewingCamera() const;
    void SetCamera(Ref<Camera> value);
    /// Canvases with a higher one lie in front.
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int value);

    /// Pixels per unit of the canvas. A CanvasScaler sets it.
    float ScaleFactor() const { return scaleFactor; }
    void SetScaleFactor(float value);

    /// Whether it has no canvas above it in the hierarchy.
    bool IsRoot() const { return &Root() == this; }
    const Canvas& Root() const;

    /// The point on the canvas's plane that is seen at this place of the screen.
    glm::vec3 FromScreen(glm::vec2 place) const;

    /// The minimum size of a touch target, in world units.
    float MinTouchTarget() const;
    void SetMinTouchTarget(float millimeters) { minTouchTarget = millimeters; }

    float referencePixelsPerUnit = 100;  // units of the canvas per unit of a sprite

protected:
    void OnCreated() override { Fit(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Canvases;

    void Fit();

    CanvasMode mode = CanvasMode::Screen;
    Ref<Camera> camera;
    int sortingOrder = 0;
    float scaleFactor = 1;
    float minTouchTarget = 0;  // in millimetres; smaller controls also react to fingers just beside them
    CanvasContents contents;

    BOOST_DESCRIBE_CLASS(Canvas, (UiComponent), (referencePixelsPerUnit), (),
                         (mode, camera, sortingOrder, scaleFactor, minTouchTarget))
};

}  // namespace engine
