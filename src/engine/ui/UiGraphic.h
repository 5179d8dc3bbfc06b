#pragma once

#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class DrawList;

/// Something to be seen on a canvas, or to be hit by pointers. By itself it can only be hit: an invisible
/// area.
class UiGraphic : public UiComponent {
public:
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value) { color = value; }

    /// A second colour over its own, for looks that come and go. Fades in unscaled time, also in a paused
    /// game.
    void FadeTint(const Color& to, float seconds);
    Color Tint() const;

    bool CatchesPointers() const { return catchesPointers; }
    void SetCatchesPointers(bool value) { catchesPointers = value; }

    struct Paint {
        Color tint;  // with its own colour, and the alpha of all groups above
        const Rect* clip = nullptr;
        float pixelsPerUnit = 1;  // to draw sharply
        float spriteUnit = 100;   // how large one unit of a sprite is
        glm::vec2 shift{0};       // in the world, for drawing it again beside itself
    };
    /// Graphics with the same batch can be drawn at once. None: there is nothing to be seen.
    virtual const void* Batch(const Paint&) { return nullptr; }
    virtual void Draw(DrawList&, const Paint&) {}

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    Color color;

private:
    bool catchesPointers = true;
    Color tintFrom, tintTo;
    double fadeStart = 0;
    float fadeSeconds = 0;

    BOOST_DESCRIBE_CLASS(UiGraphic, (UiComponent), (), (color), (catchesPointers))
};

}  // namespace engine
