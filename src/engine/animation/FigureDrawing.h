#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct FigureClip;
struct PartAnimation;

/// The picture of a figure: an SVG whose named parts can be moved. It is cut before and after the tag of each
/// part, so that a pose only rewrites the tags. A part has a name and the joint it turns about. After a dot
/// comes the name of a variant; one of them shows at a time:
///
///     <g id="ear-left" data-joint="94 78">    <g id="face.calm">    <g id="face.ouch" display="none">
class FigureDrawing {
public:
    /// Seen from behind, "ahead" leads up instead of down.
    FigureDrawing(std::string_view svg, bool isBack);

    /// The names of all parts that clips can move or show: "face", "face.calm".
    std::vector<std::string> Parts() const;

    /// The whole picture in one frame of a clip. Skips parts that the drawing lacks.
    std::string Pose(const FigureClip& clip, int frame) const;

private:
    struct Part {
        std::string name;
        std::string variant;
        double jointX = 0, jointY = 0;
        bool isHidden = false;
        std::string textBehind;  // up to the next part
    };

    std::string Moved(const Part& part, const PartAnimation& moves, const FigureClip& clip, int frame) const;

    bool isBack;
    std::string textBefore;
    std::vector<Part> parts;
};

}  // namespace engine
