#include "engine/frame/Rehearsal.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <memory>
#include <utility>

#include "engine/basics/Time.h"
#include "engine/frame/Tasks.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

/// A question, or the answer to the question with this number.
class Message {
public:
    explicit Message(uint32_t number = 0, std::string text = "") : number(number), text(std::move(text)) {}

    uint32_t number;
    std::string text;

    bool Send(int line) {
        return sendmsg(line, &Whole(), MSG_NOSIGNAL) == ssize_t(sizeof number + text.size());
    }

    enum class Result { Received, NothingYet, Over };
    Result Receive(int line, int flags = 0) {
        ssize_t size;
        do {
            size = recv(line, nullptr, 0, flags | MSG_PEEK | MSG_TRUNC);
        } while (size < 0 && errno == EINTR);
        if (size < 0 && errno == EAGAIN) return Result::NothingYet;
        if (size < ssize_t(sizeof number)) return Result::Over;
        text.resize(size_t(size) - sizeof number);
        return recvmsg(line, &Whole(), 0) == size ? Result::Received : Result::Over;
    }

private:
    msghdr& Whole() {
        parts[0] = {&number, sizeof number};
        parts[1] = {text.data(), text.size()};
        whole.msg_iov = parts;
        whole.msg_iovlen = std::size(parts);
        return whole;
    }

    iovec parts[2];
    msghdr whole{};
};

/// Keeps the copy from reaching any device or writing any file, and lets the game's own frames go first.
void CutOff(int line) {
    const int nowhere = open("/dev/null", O_RDWR);
    for (const int standard : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        dup2(nowhere, standard);
    close_range(STDERR_FILENO + 1, line - 1, 0);
    close_range(line + 1, ~0u, 0);
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit nothing{0, 0};
    setrlimit(RLIMIT_FSIZE, &nothing);
    setpriority(PRIO_PROCESS, 0, 5);
}

/// A copy of the copy that answers one question. It is ended if that takes too long.
class Player {
public:
    Player(const Rehearsal::Play& play, int line, Message question) : process(fork()) {
        if (process > 0) end = int(syscall(SYS_pidfd_open, process, 0));
        if (process != 0) return;
        constexpr int maxSeconds = 10;
        alarm(maxSeconds);
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        bool isTold = false;
        try {
            isTold = Message(question.number, play(question.text)).Send(line);
        } catch (...) {  // then there is no answer
        }
        _exit(isTold ? 0 : 1);
    }
    Player(const Player&) = delete;
    ~Player() { End(); }

    /// Becomes readable when it is over.
    int WhenOver() const { return end; }
    /// Returns whether it has sent an answer.
    bool End() {
        if (process <= 0) return false;
        int status = 1;
        kill(process, SIGKILL);
        waitpid(std::exchange(process, -1), &status, 0);
        close(end);
        return status == 0;
    }

private:
    pid_t process;
    int end = -1;
};

/// Returns when the game no longer needs the copy, or is gone. Of several questions only the last one counts.
void WaitForQuestions(const Rehearsal::Play& play, int line) {
    std::optional<Player> player;
    for (Message question;;) {
        pollfd news[] = {{line, POLLIN, 0}, {player ? player->WhenOver() : -1, POLLIN, 0}};
        if (poll(news, std::size(news), -1) < 0) continue;
        if (news[0].revents != 0) {
            if (question.Receive(line) != Message::Result::Received) return;
            while (question.Receive(line, MSG_DONTWAIT) == Message::Result::Received)
                continue;
            player.reset();
            player.emplace(play, line, question);
            if (player->WhenOver() < 0) return;  // the system can't start another process
        } else {
            if (!player->End()) Message(question.number).Send(line);
            player.reset();
        }
    }
}

/// A library may have threads of its own. The copy has none of them, so a lock that one of them held
/// is never released there, and the first frame hangs. The alarm then ends the copy.
void TryOneFrame() {
    constexpr int maxSeconds = 2;
    alarm(maxSeconds);
    World::Current().RunFrame(0);
    alarm(0);
}

}  // namespace

Rehearsal::Rehearsal(const Play& play) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0) return;
    {
        const auto locks = World::Current().tasks.HoldSharedLocks();
        copy = fork();
    }
    if (copy == 0) {
        CutOff(ends[1]);
        World::Current().BecomeRehearsal();
        TryOneFrame();
        WaitForQuestions(play, ends[1]);
        _exit(0);
    }
    close(ends[1]);
    line = ends[0];
}

/// The copy ends when it finds its socket closed. That takes a moment, and no frame waits for it; only the
/// end of the game does.
Rehearsal::~Rehearsal() {
    struct Leaving {
        explicit Leaving(pid_t process) : process(process) {}
        ~Leaving() { Wait(); }
        void Wait() {
            if (process > 0) waitpid(std::exchange(process, -1), nullptr, 0);
        }
        pid_t process;
    };
    if (line >= 0) close(line);
    World::Current().tasks.Run([leaving = std::make_shared<Leaving>(copy)] { leaving->Wait(); });
}

void Rehearsal::Ask(const std::string& question) {
    isAsked = true;
    Message(++number, question).Send(line);
}

std::optional<std::string> Rehearsal::Answer() {
    const int flags = World::Current().time.IsRepeatable() ? 0 : MSG_DONTWAIT;
    for (Message answer; isAsked;) {
        const Message::Result result = answer.Receive(line, flags);
        if (result == Message::Result::NothingYet) break;
        if (result == Message::Result::Received && answer.number != number) continue;
        isAsked = false;
        return std::move(answer.text);
    }
    return {};
}

}  // namespace engine
