/*
 * A base for text tests that takes its assets from the content folder and can turn a finished
 * layout back into lines.
 */
#pragma once

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/drawing/DrawList.h"
#include "engine/text/TextLayout.h"
#include "engine/text/Utf8.h"

namespace engine {

/// With the game's own font.
class TextTest : public EngineTest {
protected:
    TextTest() { world.assets.SetFolder("content"); }

    /// The lines joined by bars, reconstructed from the characters' positions.
    static std::string LinesOf(const TextLayout& layout) {
        std::string lines;
        std::string_view text = layout.ParsedText();
        for (int i = 0; i < layout.CharacterCount(); ++i) {
            // Heights grow upward, so a character lower than the one before it begins a new line.
            const bool isLower = i > 0 && layout.CharacterPlace(i).min.y < layout.CharacterPlace(i - 1).min.y;
            if (isLower) lines += "|";
            const std::string_view before = text;
            TakeCharacter(text);
            // A character can take several bytes; the bytes TakeCharacter removed from the front
            // are copied together.
            lines += before.substr(0, before.size() - text.size());
        }
        return lines;
    }

    TextLayout layout;
    TextStyle style;
};

}  // namespace engine
