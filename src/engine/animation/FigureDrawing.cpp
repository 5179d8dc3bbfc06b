/*
 * Cuts an SVG text at the tags of its movable parts and joins it again with new tags for a pose.
 * The constructor keeps the text before the first part and, with each part, the text that follows
 * it. Pose walks through the parts in the order of the drawing and lets Moved write each opening
 * tag. Nothing is changed by posing, so frames can be asked for in any order.
 */
#include "engine/animation/FigureDrawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/animation/Curve.h"
#include "engine/animation/FigureClip.h"
#include "engine/basics/ReadNumber.h"

namespace engine {

namespace {

/// Reads a tag from the left, piece by piece.
class TagReader {
public:
    explicit TagReader(std::string_view text) : text(text) {}

    bool Take(std::string_view expected) {
        if (!text.starts_with(expected)) return false;
        text.remove_prefix(expected.size());
        return true;
    }
    /// Takes the text up to this character, and the character, too, which isn't returned.
    std::optional<std::string_view> TakeUntil(char end) {
        // Stops at the first quote or angle bracket, and at a space, too, unless a quote is
        // expected. If that isn't `end`, nothing is taken, so a value can't run on into the next
        // attribute or tag.
        size_t length = text.find_first_of(end == '"' ? "\"<>" : "\"<> ");
        if (length == text.npos || text[length] != end) return {};
        std::string_view taken = text.substr(0, length);
        text.remove_prefix(length + 1);
        return taken;
    }
    std::optional<double> TakeNumberUntil(char end) {
        std::optional<std::string_view> taken = TakeUntil(end);
        return taken ? ReadNumber<double>(*taken) : std::nullopt;
    }

    std::string_view text;
};

/// Equal poses must give equal texts, so there is no "-0.0".
double Tenths(double value) {
    // Anything closer to 0 than 0.05 would be printed as "0.0" or "-0.0", depending on its sign.
    return std::abs(value) < 0.05 ? 0 : value;
}

}  // namespace

// Expects the attributes in a fixed order: the id first, then the joint, then the hidden display.
// A group that isn't recognized as a part stays in the surrounding text unchanged.
FigureDrawing::FigureDrawing(std::string_view svg, bool isBack) : isBack(isBack) {
    std::string* behind = &textBefore;
    size_t start = 0;
    for (size_t tag = 0; (tag = svg.find("<g id=\"", tag)) != svg.npos; ++tag) {
        TagReader reader(svg.substr(tag));
        reader.Take("<g id=\"");
        std::optional<std::string_view> id = reader.TakeUntil('"');
        if (!id) continue;
        Part part;
        size_t dot = std::min(id->find('.'), id->size());
        part.name = id->substr(0, dot);
        if (dot < id->size()) part.variant = id->substr(dot + 1);

        // A copy, so that the reader only moves on once both coordinates have been read.
        TagReader joint = reader;
        if (joint.Take(" data-joint=\"")) {
            std::optional<double> x = joint.TakeNumberUntil(' ');
            std::optional<double> y = x ? joint.TakeNumberUntil('"') : x;
            if (!y) continue;
            part.jointX = *x;
            part.jointY = *y;
            reader = joint;
        } else if (part.variant.empty()) {
            continue;  // a group like any other
        }
        // Taken out of the text, because Moved writes it again for each frame that hides the
        // variant.
        part.isHidden = reader.Take(" display=\"none\"");

        // The text up to this tag belongs to the part before, or to `textBefore` at the first one.
        // It has to be stored before the new part is added, since that can move the parts in
        // memory and leave `behind` dangling.
        behind->assign(svg.substr(start, tag - start));
        behind = &parts.emplace_back(std::move(part)).textBehind;
        // What the reader has left is the end of `svg`, so this is the position just after the
        // attributes it took. The kept text therefore begins with the rest of the tag, including
        // its ">", which Moved doesn't write.
        start = svg.size() - reader.text.size();
    }
    behind->assign(svg.substr(start));
}

std::vector<std::string> FigureDrawing::Parts() const {
    std::vector<std::string> names;
    for (const Part& part : parts) {
        names.push_back(part.name);
        if (!part.variant.empty()) names.push_back(part.name + "." + part.variant);
    }
    return names;
}

std::string FigureDrawing::Pose(const FigureClip& clip, int frame) const {
    static const PartAnimation still;
    std::string text = textBefore;
    for (const Part& part : parts) {
        // Looked up without the variant: all variants of a face share one animation.
        const PartAnimation* moves = clip.Find(part.name);
        text += Moved(part, moves ? *moves : still, clip, frame);
        text += part.textBehind;
    }
    return text;
}

std::string FigureDrawing::Moved(const Part& part, const PartAnimation& moves, const FigureClip& clip,
                                 int frame) const {
    if (!part.variant.empty()) {
        bool isHidden = part.isHidden;
        // With ["calm", "joy"] over 8 frames, calm shows in frames 0 to 3 and joy in 4 to 7.
        // Without a list, the drawing decides.
        if (!moves.show.empty())
            isHidden = moves.show[HeldValue(frame, int(moves.show.size()), clip.frames)] != part.variant;
        return fmt::format("<g id=\"{}.{}\"{}", part.name, part.variant, isHidden ? " display=\"none\"" : "");
    }
    auto now = [&](PartProperty move, double otherwise) {
        return moves.At(move, otherwise, frame, clip.frames, clip.loops);
    };
    // The floor is seen from above, at a slant.
    double ahead = now(PartProperty::Ahead, 0);
    double x = part.jointX + now(PartProperty::X, 0) + ahead * .82;
    // In SVG, y grows downwards, so a positive step ahead leads down in the front view and up in
    // the back view.
    double y = part.jointY + now(PartProperty::Y, 0) + ahead * (isBack ? -.58 : .58);
    double size = now(PartProperty::Size, 1), squash = now(PartProperty::Squash, 0);
    // SVG applies these from right to left: the joint moves to the origin, the part is scaled and
    // turned there, and then it moves to the new place of the joint. A squash of 0.06 at size 1
    // makes it 1.06 wide and 0.94 high. Rounding also lets nearly equal poses share a text.
    return fmt::format(
        "<g id=\"{}\" opacity=\"{:g}\" transform=\"translate({:.1f} {:.1f}) rotate({:.1f}) "
        "scale({:.3f} {:.3f}) translate({:g} {:g})\"",
        part.name, now(PartProperty::Fade, 1), Tenths(x), Tenths(y), Tenths(now(PartProperty::Turn, 0)),
        size * (1 + squash), size * (1 - squash), -part.jointX, -part.jointY);
}

}  // namespace engine
