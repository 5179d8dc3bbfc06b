#include "engine/data/Preferences.h"

#include <cstdio>
#include <filesystem>
#include <mutex>

#include "engine/data/Record.h"
#include "engine/data/WholeFile.h"
#include "engine/events/Raise.h"
#include "engine/frame/Tasks.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

/// More than any player can fill. Reading on would only fill the memory.
constexpr uintmax_t mostBytes = 64 << 20;

struct PreferencesFile {
    StoredMap<std::string, std::string> texts;
};
BOOST_DESCRIBE_STRUCT(PreferencesFile, (), (texts))

}  // namespace

/// What the game's thread and tasks share.
struct Preferences::Disk {
    std::string path;
    std::mutex mutex;
    int state = 0;  // the last one that is on disk

    /// Says what went wrong, or nothing. A task may come late, when a newer state has been written.
    std::string Write(const PreferencesFile& file, int newState) {
        std::lock_guard lock(mutex);
        if (path.empty() || state >= newState) return "";
        std::string mistake = TryWriteWholeFile(path, ToJson(file, Layout::Indented));
        if (mistake.empty()) state = newState;
        return mistake;
    }
};

Preferences::Preferences() : disk(new Disk) {}

Preferences::~Preferences() {
    Flush();
}

void Preferences::SetFolder(const std::string& newFolder) {
    folder = newFolder;
    std::lock_guard lock(disk->mutex);
    disk->path = folder + "/preferences.json";
    Read(disk->path) || Read(disk->path + ".previous");
}

bool Preferences::Read(const std::string& from) {
    std::error_code none;
    const uintmax_t size = std::filesystem::file_size(from, none);
    if (none) return false;
    std::optional<std::string> text = size <= mostBytes ? ReadWholeFile(from) : "";
    PreferencesFile file;
    if (text && !text->empty() && FromJson(file, *text, from)) {
        texts = std::move(file.texts);
        return true;
    }
    LogError("{0} can't be read; it is kept as {0}.broken", from);
    std::rename(from.c_str(), (from + ".broken").c_str());
    return false;
}

const std::string& Preferences::Get(const std::string& key) const {
    static const std::string none;
    const std::string* text = texts.Find(key);
    return text ? *text : none;
}

void Preferences::Set(const std::string& key, std::string text) {
    std::string& stored = texts[key];
    if (stored != text) ++state;
    stored = std::move(text);
}

void Preferences::Remove(const std::string& key) {
    if (texts.Remove(key)) ++state;
}

bool Preferences::Flush() {
    return FinishFlush(disk->Write({texts}, state));
}

int Preferences::StartFlush() {
    const int number = ++flushCount;
    Tasks& tasks = World::Current().tasks;
    tasks.Run([&tasks, me = Ref(this), disk = disk, file = PreferencesFile{texts}, state = state, number] {
        std::string mistake = disk->Write(file, state);
        tasks.CallInFrame([me, mistake, number] {
            if (me) Raise(me->OnFlushed, "preferences", number, me->FinishFlush(mistake));
        });
    });
    return number;
}

bool Preferences::FinishFlush(const std::string& mistake) {
    return Check(mistake.empty(), "{0}", mistake);
}

bool Preferences::KeepAside(const std::string& name, std::string_view text) {
    if (folder.empty()) {
        Set(name + ".broken", std::string(text));
        return true;
    }
    // Whatever was kept before stays; only who finds no end of broken texts loses some.
    std::string path = folder + "/" + name + ".broken";
    for (int number = 2; number < 10 && std::filesystem::exists(path); ++number)
        path = folder + "/" + name + ".broken-" + std::to_string(number);
    return WriteWholeFile(path, text);
}

}  // namespace engine
