/*
 * Loads figures and makes sprite clips from them. A ".clip" path leads to its figure, which finds
 * the clip by name, poses the drawing for each frame and collects the sprites. The figure owns
 * these sprites and reuses them among its clips wherever the posed SVG texts are equal. Rendering
 * a pose waits until its picture is drawn.
 */
#include "engine/animation/Figure.h"

#include <algorithm>

#include "engine/animation/FigureClip.h"
#include "engine/animation/FigureDrawing.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace engine {

namespace {

/// The figure in one of its poses. Its text is only written when it is drawn: the texts of all frames would
/// fill megabytes.
class PosedPicture : public Picture {
public:
    PosedPicture(const Picture& whole, std::shared_ptr<const FigureDrawing> drawing,
                 std::shared_ptr<const FigureClip> clip, int frame)
        : Picture(whole), drawing(std::move(drawing)), clip(std::move(clip)), frame(frame) {
        // The parameter `clip` has been moved from by now, so the member has to be read.
        name += ", " + this->clip->name + " " + std::to_string(frame);
    }

    Pixels Draw(glm::ivec2 size) const override {
        return ReadSvg(name, drawing->Pose(*clip, frame))->Draw(size);
    }

private:
    std::shared_ptr<const FigureDrawing> drawing;
    std::shared_ptr<const FigureClip> clip;
    int frame;
};

}  // namespace

// Defined here because the header only declares Sprite, and destroying the frames needs the whole
// type.
Figure::Figure() = default;
Figure::~Figure() = default;

std::unique_ptr<Asset> Figure::Load(const std::string& path) {
    std::string name = path.substr(0, path.rfind('.'));
    Assets& assets = World::Current().assets;
    std::optional<std::string> svg = assets.ReadText(name + ".svg");
    if (!svg) return nullptr;
    std::unique_ptr<Figure> figure(new Figure);
    figure->picture = ReadSvg(name + ".svg", *svg);
    // "figures/quib-back" takes its clips from "figures/quib.figure", so they were checked against
    // the parts of the front only. Without a front, the back doesn't load either.
    bool isBack = name.ends_with("-back");
    figure->drawing = std::make_shared<FigureDrawing>(*svg, isBack);
    if (isBack) {
        auto* front = Assets::Get<Figure>(name.substr(0, name.rfind('-')) + ".figure");
        if (!front) return nullptr;
        figure->file = front->file;
        figure->clips = front->clips;
    } else {
        figure->file = name + ".json";
        figure->clips = std::make_shared<std::vector<FigureClip>>(
            ReadFigureClips(figure->file, figure->drawing->Parts()));
    }
    return figure;
}

bool Figure::HasClip(std::string_view name) const {
    return std::ranges::find(*clips, name, &FigureClip::name) != clips->end();
}

std::unique_ptr<SpriteClip> Figure::MakeClip(std::string_view name) {
    auto clip = std::ranges::find(*clips, name, &FigureClip::name);
    if (!Check(clip != clips->end(), "{0}: there is no clip \"{1}\"", file, name)) return nullptr;
    std::vector<Ref<Sprite>> sprites;
    for (int number = 0; number < clip->frames; ++number)
        sprites.push_back(FindFrame(*clip, number));
    return std::make_unique<SpriteClip>(std::move(sprites), clip->hold, clip->loops, clip->events);
}

/// Equal frames share one picture, which is drawn once.
Sprite* Figure::FindFrame(const FigureClip& clip, int number) {
    // The text is posed just to compare it. Only its hash is kept, so a match is confirmed by
    // posing the known frame again: two different texts can share a hash.
    std::string text = drawing->Pose(clip, number);
    size_t hash = std::hash<std::string>()(text);
    for (const Frame& known : frames)
        if (known.hash == hash && drawing->Pose(*known.clip, known.number) == text) return known.sprite.get();

    std::shared_ptr<const Picture> posed = picture;
    // A missing picture is used as it is, in place of a pose.
    if (!dynamic_cast<const MissingPicture*>(picture.get()))
        posed = std::make_shared<PosedPicture>(*picture, drawing,
                                               std::shared_ptr<const FigureClip>(clips, &clip), number);
    // The picture's pointer to the clip shares ownership of the whole list of clips, so the list
    // outlives the figure if a picture does. The plain `&clip` in the frame stays valid because
    // the figure holds the list, too, and it is const.
    frames.push_back({hash, &clip, number, std::make_unique<Sprite>(std::move(posed))});
    return frames.back().sprite.get();
}

// "figures/quib/walk.clip" is split at its last slash into the figure "figures/quib.figure" and
// the clip name "walk".
static std::unique_ptr<Asset> LoadClip(const std::string& path) {
    size_t slash = path.rfind('/');
    if (!Check(slash != path.npos, "{0}: expected a figure and its clip, as in \"figures/quib/walk.clip\"",
               path))
        return nullptr;
    auto* figure = Assets::Get<Figure>(path.substr(0, slash) + ".figure");
    return figure ? figure->MakeClip(path.substr(slash + 1, path.rfind('.') - slash - 1)) : nullptr;
}

REGISTER_LOADER(".figure", &Figure::Load)
REGISTER_LOADER(".clip", &LoadClip)

}  // namespace engine
