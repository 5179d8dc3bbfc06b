#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/fields/StoredDictionary.h"
#include "engine/frame/World.h"

namespace engine {

/// Texts that outlast the game, by key: saved games, settings, the window's position.
///
///     auto& preferences = World::Current().Part<Preferences>();
///     preferences.Set("SaveData", ToJson(save));
///     if (preferences.Flush()) save.SetHasUnsavedChanges(false);
///
/// The file always holds a complete state, the last one that was flushed. If two games run with the same
/// folder, each writes only what it has changed. Without a folder, as in tests, the texts last as long as the
/// world.
class Preferences : public WorldPart {
public:
    Preferences();
    ~Preferences() override;

    /// Also reads the preferences in it.
    void SetFolder(const std::string& folder);
    const std::string& Folder() const { return folder; }  // empty if there is none

    /// Empty if the key is missing.
    const std::string& Get(const std::string& key) const;
    void Set(const std::string& key, std::string text);
    void Remove(const std::string& key);

    /// False, and a logged error, if the changes can't be written. Try again later.
    bool Flush();
    /// The same on another thread, because disks are slow. OnFlushed reports the result later, with the
    /// number returned here.
    int StartFlush();
    Multicast<int, bool> OnFlushed;

    /// Another running game with the same folder has written this text. If we have changed the same key, our
    /// text stays. A listener may merge the two.
    Multicast<std::string, std::string> OnChangedExternally;  // key, text

    /// Keeps an unreadable text in a file of its own, "SaveData.broken", for a person to look at. False, and
    /// a logged error, if it can't be written.
    bool SaveBrokenText(const std::string& name, std::string_view text);

private:
    struct Disk;
    struct Written;

    void StartFlush(int number);
    bool Read(const std::string& from);
    void TakeExternalChanges();
    bool FinishFlush(const std::string& mistake);

    std::string folder;
    StoredDictionary<std::string, std::string> texts;
    std::set<std::string> ours;  // keys that this game has changed
    int state = 0;               // counts the changes
    int flushCount = 0;
    std::shared_ptr<Disk> disk;
};

}  // namespace engine
