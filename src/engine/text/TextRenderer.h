#pragma once

#include <string>

#include "engine/drawing/Renderer.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Shows a text in the world, in a box around its object's position.
class TextRenderer : public Renderer {
public:
    void Draw(DrawList& list) override;

    std::string text;
    TextStyle style;
    glm::vec2 size{4, 1};    // of the box
    int maxCharacters = -1;  // how many are shown; -1: all

private:
    TextLayout layout;

    BOOST_DESCRIBE_CLASS(TextRenderer, (Renderer), (text, style, size, maxCharacters), (), ())
};

}  // namespace engine
