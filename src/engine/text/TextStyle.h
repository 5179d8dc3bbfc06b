#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>

#include "engine/basics/Color.h"
#include "engine/references/Ref.h"
#include "engine/text/Font.h"

namespace engine {

enum class HorizontalAlignment { Left, Center, Right };
BOOST_DESCRIBE_ENUM(HorizontalAlignment, Left, Center, Right)

enum class VerticalAlignment { Top, Middle, Bottom };
BOOST_DESCRIBE_ENUM(VerticalAlignment, Top, Middle, Bottom)

/// What happens if a text is larger than its box: it runs over the edges, it is cut and ends with an
/// ellipsis, or its letters shrink, down to `minSize`.
enum class TextOverflow { Run, Cut, Shrink };
BOOST_DESCRIBE_ENUM(TextOverflow, Run, Cut, Shrink)

/// How a text looks in its box.
struct TextStyle {
    Ref<Font> font;  // null: the game's own
    float size = 1;  // of the letters, in the box's units
    float minSize = 0.5f;
    Color color;
    bool bold = false;
    bool italic = false;
    bool underline = false;
    bool strikethrough = false;

    HorizontalAlignment horizontal = HorizontalAlignment::Left;
    VerticalAlignment vertical = VerticalAlignment::Top;
    float lineSpacing = 1;
    bool wraps = true;
    TextOverflow overflow = TextOverflow::Run;
    bool hasMarkup = true;  // else the text shows exactly as written

    // For text on pictures. Lengths are fractions of the letters' size.
    float outline = 0;
    Color outlineColor{0.17f, 0.14f, 0.25f, 1};
    Color shadowColor{0, 0, 0, 0};
    glm::vec2 shadowOffset{0, -0.06f};
    float shadowBlur = 0.08f;

    bool operator==(const TextStyle&) const = default;
};
BOOST_DESCRIBE_STRUCT(TextStyle, (),
                      (font, size, minSize, color, bold, italic, underline, strikethrough, horizontal,
                       vertical, lineSpacing, wraps, overflow, hasMarkup, outline, outlineColor, shadowColor,
                       shadowOffset, shadowBlur))

}  // namespace engine
