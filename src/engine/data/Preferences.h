#pragma once

#include <string>

#include "engine/data/StoredMap.h"
#include "engine/frame/World.h"

namespace engine {

/// Texts that outlast the game, by key: saved games, settings, the place of the window.
///
///     auto& preferences = World::Current().Part<Preferences>();
///     preferences.Set("SaveData", ToJson(save));
///     if (preferences.Flush()) save.MarkClean();
///
/// On disk there is always a whole state, the last one that was flushed. Where there is no folder, as in
/// tests, they last as long as the world.
class Preferences : public WorldPart {
public:
    ~Preferences() override;

    /// Also reads what is in it.
    void SetFolder(const std::string& folder);

    /// Empty if there is none.
    const std::string& Get(const std::string& key) const;
    void Set(const std::string& key, std::string text);
    void Remove(const std::string& key);

    /// False, and a logged error, if what has changed can't be written. Try again later.
    bool Flush();

private:
    bool Read(const std::string& from);

    std::string path;
    StoredMap<std::string, std::string> texts;
    bool hasChanged = false;
};

}  // namespace engine
