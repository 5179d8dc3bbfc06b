#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

namespace {

/// Each test program writes into a folder of its own, which is deleted at its end, including what games save
/// after their tests.
class TemporaryFolder {
public:
    TemporaryFolder() {
        const char* wanted = std::getenv("TEST_TMPDIR");
        path = std::string(wanted && *wanted ? wanted : "/tmp") + "/quib-tests." + std::to_string(getpid()) +
               "/";
        std::filesystem::create_directories(path);
        setenv("TEST_TMPDIR", path.c_str(), 1);
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        if (getpid() == owner) std::filesystem::remove_all(path, ignored);
    }

private:
    std::string path;
    const pid_t owner = getpid();  // forked processes mustn't delete it
} folder;

}  // namespace
