#include "engine/data/Preferences.h"

#include <cstdio>
#include <filesystem>
#include <mutex>

#include "engine/basics/WholeFile.h"
#include "engine/data/Record.h"
#include "engine/frame/Raise.h"
#include "engine/frame/Tasks.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

/// More than any player can fill. A larger file is broken and would only eat memory.
constexpr uintmax_t mostBytes = 64 << 20;

struct PreferencesFile {
    StoredDictionary<std::string, std::string> texts;
};
BOOST_DESCRIBE_STRUCT(PreferencesFile, (), (texts))

/// Doesn't replace broken files kept earlier, unless there are far too many.
std::string FreeNameFor(const std::string& path) {
    std::error_code none;
    std::string free = path + ".broken";
    for (int number = 2; number < 10 && std::filesystem::exists(free, none); ++number)
        free = path + ".broken-" + std::to_string(number);
    return free;
}

bool KeepAside(const std::string& path) {
    const std::string aside = FreeNameFor(path);
    const bool isKept = std::rename(path.c_str(), aside.c_str()) == 0;
    LogError(isKept ? "{0} can't be read; it is kept as {1}" : "{0} can't be read", path, aside);
    return isKept;
}

}  // namespace

struct Preferences::Written {
    std::string mistake;      // empty if all went well
    bool isOutdated = false;  // nothing was written, because another game's changes must be read first
};

/// Shared by the game's thread and tasks.
struct Preferences::Disk {
    std::string path;
    std::mutex mutex;
    int state = 0;        // the last one on disk
    FileVersion version;  // of the file as we last read or wrote it

    /// A task may come late, when a newer state is already on disk.
    Written Write(const PreferencesFile& file, int newState) {
        if (World::Current().IsRehearsal()) return {};
        std::lock_guard lock(mutex);
        if (path.empty() || state >= newState) return {};
        const FileVersion last = version;
        const std::string mistake = TryWriteFileAtomically(path, ToJson(file, Layout::Indented), &version);
        if (version != last) state = newState;
        return {mistake, mistake.empty() && version == last};
    }
};

Preferences::Preferences() : disk(new Disk) {}

Preferences::~Preferences() {
    Flush();
}

void Preferences::SetFolder(const std::string& newFolder) {
    folder = newFolder;
    std::lock_guard lock(disk->mutex);
    if (folder.empty()) return disk->path.clear();
    // It may be a link into a folder that all of the player's machines share.
    std::error_code none;
    disk->path = std::filesystem::weakly_canonical(folder + "/preferences.json", none);
    if (none) disk->path = folder + "/preferences.json";
    disk->version = VersionOfFile(disk->path);
    if (!Read(disk->path) && Read(disk->path + ".previous"))
        LogWarning("{0}.previous takes its place; it is a little older", disk->path);
}

bool Preferences::Read(const std::string& from) {
    std::error_code none;
    if (!std::filesystem::exists(from, none)) return false;
    const uintmax_t size = std::filesystem::file_size(from, none);
    std::optional<std::string> text = !none && size <= mostBytes ? ReadWholeFile(from) : "";
    if (!text) {
        LogError("{0} can't be read now; it is tried again before anything is written", from);
        disk->version = {};
        return false;
    }
    PreferencesFile file;
    if (!text->empty() && FromJson(file, *text, from)) {
        texts = std::move(file.texts);
        return true;
    }
    KeepAside(from);
    return false;
}

/// Another game may run with the same folder. Takes over what that one has written, except for keys that we
/// have changed, too.
void Preferences::TakeExternalChanges() {
    if (World::Current().IsRehearsal()) return;
    std::unique_lock lock(disk->mutex, std::try_to_lock);
    if (!lock || disk->path.empty() || disk->version == VersionOfFile(disk->path)) return;
    disk->version = VersionOfFile(disk->path);  // whatever is written while we read is newer, and read again
    std::optional<std::string> text = ReadWholeFile(disk->path);
    if (!text && disk->version != FileVersion()) {
        // It is tried again each time, and only makes room for a file that is about to replace it.
        const bool isReplaced = disk->state < state;
        if (!isReplaced || KeepAside(disk->path)) disk->version = {};
    }
    lock.unlock();
    PreferencesFile theirs;
    if (!text || !FromJson(theirs, *text, disk->path)) return;
    for (const auto& [key, value] : theirs.texts) {
        if (Get(key) == value) continue;
        if (!ours.contains(key)) texts[key] = value;
        Raise(OnChangedExternally, "preferences", key, value);
    }
}

const std::string& Preferences::Get(const std::string& key) const {
    static const std::string none;
    const std::string* text = texts.Find(key);
    return text ? *text : none;
}

void Preferences::Set(const std::string& key, std::string text) {
    std::string& stored = texts[key];
    if (stored == text) return;
    stored = std::move(text);
    ours.insert(key);
    ++state;
}

void Preferences::Remove(const std::string& key) {
    if (!texts.Remove(key)) return;
    ours.insert(key);
    ++state;
}

bool Preferences::Flush() {
    Written result;
    do {
        TakeExternalChanges();
        result = disk->Write({texts}, state);
    } while (result.isOutdated);
    return FinishFlush(result.mistake);
}

int Preferences::StartFlush() {
    StartFlush(++flushCount);
    return flushCount;
}

void Preferences::StartFlush(int number) {
    TakeExternalChanges();
    Tasks& tasks = World::Current().tasks;
    tasks.Run([&tasks, me = Ref(this), disk = disk, file = PreferencesFile{texts}, state = state, number] {
        const Written result = disk->Write(file, state);
        tasks.CallNextFrame([me, result, number] {
            if (!me) return;
            if (result.isOutdated) return me->StartFlush(number);
            Raise(me->OnFlushed, "preferences", number, me->FinishFlush(result.mistake));
        });
    });
}

bool Preferences::FinishFlush(const std::string& mistake) {
    return Check(mistake.empty(), "{0}", mistake);
}

bool Preferences::SaveBrokenText(const std::string& name, std::string_view text) {
    if (folder.empty() || World::Current().IsRehearsal()) {
        Set(name + ".broken", std::string(text));
        return true;
    }
    return WriteFileAtomically(FreeNameFor(folder + "/" + name), text);
}

}  // namespace engine
