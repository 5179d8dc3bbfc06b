#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/AtlasPage.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"

namespace engine {

/// A picture's place in a page, given back at the end.
class AtlasPlace {
public:
    AtlasPlace(AtlasPage& page, glm::ivec2 corner, glm::ivec2 size);
    AtlasPlace(const AtlasPlace&) = delete;
    ~AtlasPlace();

    SpriteImage image;

private:
    Ref<AtlasPage> page;
    glm::ivec2 corner, size;
};

/// Puts the pictures of all sprites into few textures.
class Atlas : public WorldPart {
public:
    std::unique_ptr<AtlasPlace> Add(const Pixels& pixels);

private:
    std::vector<std::unique_ptr<AtlasPage>> pages;
};

}  // namespace engine
