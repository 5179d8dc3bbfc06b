#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/fields/StoredMap.h"
#include "engine/frame/World.h"

namespace engine {

/// Texts that outlast the game, by key: saved games, settings, the place of the window.
///
///     auto& preferences = World::Current().Part<Preferences>();
///     preferences.Set("SaveData", ToJson(save));
///     if (preferences.Flush()) save.MarkClean();
///
/// On disk there is always a whole state, the last one that was flushed. Should two games run with the same
/// folder, each writes only what it has changed. Where there is no folder, as in
/// tests, they last as long as the world.
class Preferences : public WorldPart {
public:
    Preferences();
    ~Preferences() override;

    /// Also reads what is in it.
    void SetFolder(const std::string& folder);
    const std::string& Folder() const { return folder; }  // empty if there is none

    /// Empty if there is none.
    const std::string& Get(const std::string& key) const;
    void Set(const std::string& key, std::string text);
    void Remove(const std::string& key);

    /// False, and a logged error, if what has changed can't be written. Try again later.
    bool Flush();
    /// The same beside the frames, as the disk takes its time. OnFlushed says later how it ended, with the
    /// number that this gives.
    int StartFlush();
    Multicast<int, bool> OnFlushed;

    /// A second game with the same folder has written this text. If we have one, ours stays; a listener that
    /// can merge the two does so.
    Multicast<std::string, std::string> OnChangedOutside;  // key, text

    /// Keeps an unreadable text in a file of its own, "SaveData.broken", where a person may look at it.
    /// False, and a logged error, if it can't be written.
    bool KeepAside(const std::string& name, std::string_view text);

private:
    struct Disk;
    struct Written;

    void StartFlush(int number);
    bool Read(const std::string& from);
    void TakeTheirs();
    bool FinishFlush(const std::string& mistake);

    std::string folder;
    StoredMap<std::string, std::string> texts;
    std::set<std::string> ours;  // the keys that have changed since the start
    int state = 0;               // counts the changes
    int flushCount = 0;
    std::shared_ptr<Disk> disk;
};

}  // namespace engine
