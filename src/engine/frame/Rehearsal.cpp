#include "engine/frame/Rehearsal.h"

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/frame/Time.h"
#include "engine/frame/World.h"

namespace engine {

/// Whatever the copy tries, no device hears of it and no file grows. Should it wait for a thread that it
/// hasn't got, it ends.
static void CutOff(int answer) {
    constexpr int mostSeconds = 10;
    alarm(mostSeconds);
    const int nowhere = open("/dev/null", O_RDWR);
    for (const int standard : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        dup2(nowhere, standard);
    close_range(STDERR_FILENO + 1, answer - 1, 0);
    close_range(answer + 1, ~0u, 0);
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit nothing{0, 0};
    setrlimit(RLIMIT_FSIZE, &nothing);
}

static void Tell(int answer, const std::string& text) {
    for (size_t sent = 0; sent < text.size();) {
        const ssize_t size = write(answer, text.data() + sent, text.size() - sent);
        if (size <= 0) return;
        sent += size_t(size);
    }
}

Rehearsal::Rehearsal(const std::function<std::string()>& play) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) return;
    copy = fork();
    if (copy == 0) {
        CutOff(ends[1]);
        World::Current().BecomeRehearsal();
        try {
            Tell(ends[1], play());
        } catch (...) {  // it tells nothing
        }
        _exit(0);
    }
    close(ends[1]);
    end = ends[0];
    if (!World::Current().time.IsRepeatable()) fcntl(end, F_SETFL, O_NONBLOCK);
}

Rehearsal::~Rehearsal() {
    if (end >= 0) close(end);
    if (copy <= 0) return;
    kill(copy, SIGKILL);
    waitpid(copy, nullptr, 0);
}

std::optional<std::string> Rehearsal::Answer() {
    char part[4096];
    ssize_t size;
    while ((size = read(end, part, sizeof part)) > 0)
        told.append(part, size_t(size));
    if (size < 0 && errno == EAGAIN) return {};
    return std::move(told);
}

}  // namespace engine
