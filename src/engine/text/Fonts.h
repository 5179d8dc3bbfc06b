#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/frame/World.h"
#include "engine/text/Font.h"

struct _FcConfig;

namespace engine {

/// Finds a font that has a character: the one that was asked for, the game's own, or one of the system's.
class Fonts : public WorldPart {
public:
    Fonts();
    ~Fonts() override;

    /// For texts that name no font. It ships with the game; if its file is missing, this is the system's
    /// usual one, or null.
    Font* Default();

    /// Null if no font at hand has this character.
    Font* With(char32_t character);

private:
    Font* FromSystem(char32_t character);
    Font* Load(const std::string& path, int index);

    Ref<Font> own;
    bool isOwnSought = false;
    _FcConfig* system = nullptr;  // reading it takes some milliseconds, so only once it is needed
    std::map<std::string, std::unique_ptr<Font>> loaded;  // the system's, by path and index; may be null
    std::map<char32_t, Font*> known;
};

}  // namespace engine
