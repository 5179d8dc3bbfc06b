#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

class FigureDrawing;
class Picture;
class Sprite;
class SpriteClip;
struct FigureClip;

/// A puppet: figures/quib.svg is its picture, figures/quib.json says how clips move its parts. The clips are
/// used like all others, as if each were a file of its own:
///
///     "idle": "figures/quib/idle.clip"
///
/// figures/quib-back.svg shows it from behind. The same clips move it, except for the parts that can't be
/// seen from there: "figures/quib-back/idle.clip".
class Figure : public Asset {
public:
    ~Figure() override;

    /// Creates a clip that the caller owns. Null, and a logged error, if there is none of this name.
    std::unique_ptr<SpriteClip> MakeClip(std::string_view name);
    bool HasClip(std::string_view name) const;

    /// For Assets, which keeps one for each path: "figures/quib.figure".
    static std::unique_ptr<Asset> Load(const std::string& path);

private:
    /// A picture that one or more clips show.
    struct Frame {
        size_t hash;  // of the posed SVG text
        const FigureClip* clip;
        int number;
        std::unique_ptr<Sprite> sprite;
    };

    Figure();
    Sprite* FindFrame(const FigureClip& clip, int number);

    std::string file;  // with its clips
    std::shared_ptr<const Picture> picture;
    std::shared_ptr<const FigureDrawing> drawing;
    std::shared_ptr<const std::vector<FigureClip>> clips;  // shared by front and back
    std::vector<Frame> frames;
};

}  // namespace engine
