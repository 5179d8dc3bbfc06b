#include "engine/basics/WholeFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>
#include <utility>

#include "engine/log/Log.h"

namespace engine {
namespace {

/// A file that only we write to. Another game may be running with the same folder, so it is locked.
class OwnFile {
public:
    explicit OwnFile(const std::string& path) {
        constexpr int longestWait = 1000;  // milliseconds
        for (int waited = 0; waited < longestWait; waited += 5) {
            // Never follow a link that somebody has put here, and never wait for a pipe.
            file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW | O_NONBLOCK, 0600);
            const int mistake = errno;
            if (!IsPlain(path)) {
                if (IsOpen()) close(std::exchange(file, -1));
                if (unlink(path.c_str()) != 0) return;
                continue;
            }
            errno = mistake;
            if (!IsOpen() || Lock(path)) return;
            close(std::exchange(file, -1));
            errno = EBUSY;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }
    ~OwnFile() {
        if (IsOpen()) close(file);
    }
    OwnFile(const OwnFile&) = delete;

    bool IsOpen() const { return file >= 0; }

    /// Also flushes to disk: otherwise the new name could survive a power cut and the text not.
    bool Write(std::string_view text) {
        bool isSound = IsOpen() && ftruncate(file, 0) == 0;
        while (isSound && !text.empty()) {
            ssize_t written = write(file, text.data(), text.size());
            if (written > 0) text.remove_prefix(size_t(written));
            isSound = written > 0 || errno == EINTR;
        }
        return isSound && fsync(file) == 0;
    }

private:
    static bool IsPlain(const std::string& path) {
        struct stat named{};
        return lstat(path.c_str(), &named) != 0 || S_ISREG(named.st_mode);
    }

    bool Lock(const std::string& path) const {
        if (flock(file, LOCK_EX | LOCK_NB) != 0) return errno != EWOULDBLOCK;  // some disks can't lock
        // The other game may just have renamed this file into place.
        struct stat ours{}, named{};
        return fstat(file, &ours) == 0 && stat(path.c_str(), &named) == 0 && ours.st_ino == named.st_ino;
    }

    int file = -1;
};

/// Flushes the folder, where the disk keeps the names of files.
void KeepNames(const std::string& folder) {
    int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    fsync(file);
    close(file);
}

/// Links the old file under its second name, so that there is a file at `path` at any moment. On disks
/// without hard links only the new file is kept.
void KeepPrevious(const std::string& path) {
    std::string second = path + ".second";
    std::remove(second.c_str());
    if (link(path.c_str(), second.c_str()) == 0) std::rename(second.c_str(), (path + ".previous").c_str());
}

}  // namespace

bool WriteFileAtomically(const std::string& path, std::string_view text) {
    std::string mistake = TryWriteFileAtomically(path, text);
    return Check(mistake.empty(), "{0}", mistake);
}

std::string TryWriteFileAtomically(const std::string& path, std::string_view text, FileVersion* known) {
    std::string folder = std::filesystem::path(path).parent_path();
    std::string fresh = path + ".new";
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    OwnFile file(fresh);
    if (file.IsOpen() && known && *known != VersionOfFile(path)) {
        std::remove(fresh.c_str());
        return "";
    }
    FileVersion written;
    bool isWritten = file.Write(text);
    if (isWritten) {
        written = VersionOfFile(fresh);
        KeepPrevious(path);
        isWritten = std::rename(fresh.c_str(), path.c_str()) == 0;
    }
    if (!isWritten) {
        std::string mistake = path + " can't be written: " + std::strerror(errno);
        if (file.IsOpen()) std::remove(fresh.c_str());
        return mistake;
    }
    if (known) *known = written;
    KeepNames(folder);
    return "";
}

FileVersion VersionOfFile(const std::string& path) {
    struct stat file{};
    if (stat(path.c_str(), &file) != 0) return {};
    return {uint64_t(file.st_ino), int64_t(file.st_mtim.tv_sec), int64_t(file.st_mtim.tv_nsec)};
}

/// Reads to the end, as a pipe doesn't say how long it is.
std::optional<std::string> ReadWholeFile(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    struct stat known{};
    fstat(file, &known);
    std::string text(size_t(std::max<off_t>(known.st_size, 0)) + 1, '\0');
    size_t size = 0;
    ssize_t count = 1;
    while (count > 0) {
        if (size == text.size()) text.resize(2 * size + 4096);
        do {
            count = read(file, text.data() + size, text.size() - size);
        } while (count < 0 && errno == EINTR);
        if (count > 0) size += size_t(count);
    }
    close(file);
    if (count < 0) return std::nullopt;
    text.resize(size);
    return text;
}

}  // namespace engine
