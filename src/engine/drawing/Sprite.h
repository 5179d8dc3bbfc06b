#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/basics/Rect.h"
#include "engine/data/Asset.h"
#include "engine/drawing/Picture.h"

namespace engine {

class AtlasSlot;
class Texture;

/// Where a sprite's picture is now. The uv rectangle begins at the picture's lower left corner, so its height
/// is negative.
struct SpriteImage {
    const Texture* texture = nullptr;
    Rect uv;
};

/// A picture for the world, from an .svg or .png file. 100 of its units are one of the world's, and its pivot
/// is the center, unless the root of the SVG says otherwise:
///
///     <svg viewBox="0 0 256 256" data-pixels-per-unit="128" data-pivot="128 224" data-border="32">
///
/// A border is one number, or four for left, bottom, right and top. A file that can't be read or drawn is
/// logged, and shows as a pink square. Text (turn it into paths), filters and files above 256 KB are refused.
class Sprite : public Asset {
public:
    /// Creates a sprite from SVG text while the game runs. The name is for the log.
    static std::unique_ptr<Sprite> FromSvg(std::string name, std::string text);

    explicit Sprite(std::shared_ptr<const Picture> picture);
    ~Sprite() override;

    glm::vec2 Size() const { return picture->size; }    // in units
    glm::vec2 Pivot() const { return picture->pivot; }  // 0 to 1, from the lower left corner
    /// The picture's upper left corner in its drawing, in units; y goes down. Pictures that were drawn in the
    /// same space fit together by these.
    glm::vec2 Corner() const { return picture->corner; }
    const Edges& Border() const { return picture->border; }  // in units

    /// What it is drawn from. Tasks can share it, in case the sprite is gone before they end.
    const std::shared_ptr<const Picture>& Source() const { return picture; }

    /// The picture, sharp at this size. A task draws it; until it is ready you get the last one, or null.
    /// Valid for this frame.
    const SpriteImage* Image(float pixelsPerUnit) const;
    /// Has a task draw it for a later frame.
    void Prepare(float pixelsPerUnit) const { FindImage(pixelsPerUnit); }
    /// Whether the picture covers this place, as exactly as a finger needs it. Places go from 0 to 1, from
    /// the lower left corner. The first call starts a task that looks at the picture; until that is done, the
    /// whole rectangle counts.
    bool IsOpaqueAt(glm::vec2 place) const;
    /// Starts that task now, so that it is done when it matters.
    void PrepareHitTest() const;

    /// The part of the picture that isn't transparent, in units from the pivot. The first call has to draw
    /// the picture, though very small.
    const Rect& VisibleArea() const;

    /// Its size in the last frame, in pixels per unit; 0 if it wasn't drawn.
    float LastSize() const;

    /// Drops all images that weren't needed for this many frames. False if none is left.
    bool ForgetImages(uint32_t frames) const;

private:
    struct Drawing;
    struct Silhouette;

    const SpriteImage* FindImage(float pixelsPerUnit) const;
    void AddDrawing(float pixelsPerUnit) const;
    void StartTask(float pixelsPerUnit, float upTo) const;
    void TakePixels(float upTo, Pixels pixels) const;
    const SpriteImage* Nearest(float pixelsPerUnit) const;

    const std::shared_ptr<const Picture> picture;
    mutable float lastSize = 0;
    mutable uint32_t lastFrame = 0;
    mutable std::vector<Drawing> drawings;  // for each size that was needed lately
    mutable std::shared_ptr<Silhouette> silhouette;
    mutable std::optional<Rect> seenArea;
};

}  // namespace engine
