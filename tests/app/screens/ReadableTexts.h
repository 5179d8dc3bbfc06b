#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Window.h"
#include "engine/ui/UiText.h"

namespace quib {

using namespace engine;

/// Looks at the texts that can be seen as a reader does.
class ReadableTexts {
public:
    explicit ReadableTexts(World& world) : world(world) {}

    /// What is wrong with those below it, one in a line: they are too small, too faint, run over the edge of
    /// the screen or of what they stand on. It needs a window, and takes a frame.
    std::string FindFaults(const std::vector<Object*>& roots, Window& window);

    /// How much lighter light is than dark to the eye: 1 to 21.
    static float Contrast(glm::vec3 one, glm::vec3 other);
    /// Counted from the lower left corner.
    static glm::vec3 ColorAt(const Pixels& picture, glm::ivec2 pixel);

private:
    std::vector<UiText*> TextsIn(const std::vector<Object*>& roots) const;
    /// In pixels, from the lower left corner of the screen.
    static Rect PlaceOf(UiText& text);
    std::string FaultsOf(UiText& text, const Pixels& withoutTexts) const;
    float ContrastOf(UiText& text, const Rect& place, const Pixels& ground) const;

    World& world;
};

}  // namespace quib
