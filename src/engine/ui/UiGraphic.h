#pragma once

#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class DrawList;

/// Something on a canvas that can be seen, or hit by pointers. This base class can only be hit: an invisible
/// area.
class UiGraphic : public UiComponent {
public:
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value) { color = value; }

    /// A second colour, multiplied with its own, for looks that come and go. Fades in unscaled time, so also
    /// while the game is paused.
    void FadeTint(const Color& to, float seconds);
    Color Tint() const;

    bool CatchesPointers() const { return catchesPointers; }
    void SetCatchesPointers(bool value) { catchesPointers = value; }

    struct Paint {
        Color tint;  // includes its own colour, and the alpha of all groups above
        const Rect* clip = nullptr;
        float pixelsPerUnit = 1;  // for sharp pictures
        float spriteUnit = 100;   // units of the canvas per unit of a sprite
        glm::vec2 shift{0};       // in the world, to draw it again beside itself
    };
    /// Graphics with the same batch can be drawn at once. Null if there is nothing to see.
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
