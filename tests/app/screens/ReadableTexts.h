#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Window.h"
#include "engine/ui/UiText.h"

namespace quib {

using namespace engine;

/// Checks whether players can read the visible texts.
class ReadableTexts {
public:
    explicit ReadableTexts(World& world) : world(world) {}

    /// Lists the faults of all texts below these objects, one a line: too small, too faint, or running over
    /// the edge of the screen or of their background. Needs a window, and takes a frame.
    std::string FindFaults(const std::vector<Object*>& roots, Window& window);

    /// Contrast ratio, from 1 to 21.
    static float Contrast(glm::vec3 one, glm::vec3 other);
    /// Pixels count from the lower left corner.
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
