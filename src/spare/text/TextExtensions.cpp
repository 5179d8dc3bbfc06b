/*
 * Makes labels from identifiers, splits and replaces text, quotes arguments and runs programs. The
 * public functions don't call each other. Execute hands its arguments directly to the program,
 * without a shell, so they need no quoting. Letter tests for labels cover only ASCII.
 */
#include "spare/text/TextExtensions.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <memory>
#include <stdexcept>
#include <system_error>

#include "options/Texts.h"

namespace quib {

static bool IsCapital(char c) {
    return c >= 'A' && c <= 'Z';
}

static bool IsSmall(char c) {
    return c >= 'a' && c <= 'z';
}

// Copies the text and puts a space before each word. In "parseHTTPResponse2" the capitals "HTTPR"
// are followed by a small letter, so a word starts at H and another at R: "Parse HTTP Response2".
// Capitals before a digit or sign start no word: "partB2" becomes "PartB2", but "partB" becomes
// "Part B".
std::string PrettifyCamelCase(std::string_view input) {
    std::string label;
    for (size_t i = 0; i < input.size();) {
        size_t end = i;
        while (end < input.size() && IsCapital(input[end]))
            ++end;
        const bool isWord = end > i && (end == input.size() || IsSmall(input[end]));
        // The last of several capitals starts the next word.
        const size_t last = end < input.size() ? end - 1 : end;
        // Without a capital here, a single character is copied, so that the loop moves on.
        if (end == i) end = i + 1;
        for (; i < end; ++i) {
            const bool startsWord = isWord && (i == last || i == 0 || !IsCapital(input[i - 1]));
            if (startsWord && !label.empty() && label.back() != ' ') label += ' ';
            label += input[i];
        }
    }
    // If there are only spaces, the search gives npos and everything is erased. The next line then
    // erases from npos + 1, which is 0, and that is valid for an empty text.
    label.erase(0, label.find_first_not_of(' '));
    label.erase(label.find_last_not_of(' ') + 1);
    if (!label.empty() && IsSmall(label[0])) label[0] += 'A' - 'a';
    return label;
}

// Skips empty parts and removes one space after each comma: "a, b,,c" gives "a", "b" and "c",
// while a second space would stay in its part.
std::vector<std::string> SplitCommaSeparated(std::string_view input) {
    std::vector<std::string> parts;
    while (!input.empty()) {
        const size_t comma = std::min(input.find(','), input.size());
        if (comma > 0) parts.emplace_back(input.substr(0, comma));
        input.remove_prefix(std::min(comma + 1, input.size()));
        if (input.starts_with(' ')) input.remove_prefix(1);
    }
    return parts;
}

// The pairs apply in order, and each also finds what earlier ones inserted: a to b and then b to c
// turns "ab" into "cc".
std::string Replace(std::string input, const std::vector<std::pair<std::string, std::string>>& replacements,
                    std::string_view prefix, std::string_view postfix,
                    const std::function<std::string(const std::string&)>& transformer) {
    if (input.empty()) return input;
    for (const auto& [key, value] : replacements) {
        const std::string searched = std::string(prefix) + key + std::string(postfix);
        if (searched.empty()) throw std::invalid_argument("Replace: there is nothing to search for");
        const std::string inserted = transformer ? transformer(value) : value;
        // Continues behind the inserted text. Otherwise a value that contains its own key, such as
        // x to xx, would be replaced forever.
        for (size_t at = 0; (at = input.find(searched, at)) != std::string::npos; at += inserted.size())
            input.replace(at, searched.size(), inserted);
    }
    return input;
}

std::string ReplaceCaseInsensitive(std::string input, std::string_view searched,
                                   std::string_view replacement) {
    if (searched.empty()) throw std::invalid_argument("Replace: there is nothing to search for");
    // Written as a sum because the sizes are unsigned: a difference would wrap around if the
    // searched text is longer than the input.
    for (size_t at = 0; at + searched.size() <= input.size();) {
        const bool isThere = EqualsIgnoreCase(std::string_view(input).substr(at, searched.size()), searched);
        if (isThere) input.replace(at, searched.size(), replacement);
        at += isThere ? replacement.size() : 1;
    }
    return input;
}

// Follows the quoting rules of Windows command lines, where backslashes are literal unless a quote
// comes after them. One backslash and a quote become three backslashes and a quote. An empty
// argument is quoted too, or it would vanish.
std::string QuoteShellArgument(std::string_view argument, bool quoteAlways) {
    if (!quoteAlways && !argument.empty() && argument.find_first_of(" \t\n\v\"") == std::string_view::npos)
        return std::string(argument);
    std::string quoted = "\"";
    size_t backslashes = 0;  // directly before this character; they only matter before a quote
    for (char c : argument) {
        if (c == '"') quoted.append(backslashes + 1, '\\');
        backslashes = c == '\\' ? backslashes + 1 : 0;
        quoted += c;
    }
    // Doubles the backslashes at the end, which would otherwise escape the closing quote.
    quoted.append(backslashes, '\\');
    return quoted + '"';
}

namespace {

/// A temporary file, so that the program can write any amount without blocking.
class CapturedOutput {
public:
    int Number() const { return fileno(file.get()); }
    std::string Text() const {
        std::string text;
        // The program writes through the same open file and leaves the shared position at the end.
        std::rewind(file.get());
        char piece[4096];
        while (const size_t count = std::fread(piece, 1, sizeof(piece), file.get()))
            text.append(piece, count);
        return text;
    }

private:
    struct Close {
        void operator()(FILE* file) const { std::fclose(file); }
    };
    std::unique_ptr<FILE, Close> file = Open();

    static std::unique_ptr<FILE, Close> Open() {
        std::unique_ptr<FILE, Close> file(std::tmpfile());
        if (!file) throw std::system_error(errno, std::generic_category(), "Execute");
        return file;
    }
};

}  // namespace

int Execute(const std::string& command, const std::vector<std::string>& arguments, std::string& output) {
    // The argument list begins with the program's name and ends with null. It points into the
    // caller's strings, which posix_spawnp doesn't change despite the cast.
    std::vector<char*> words = {const_cast<char*>(command.c_str())};
    for (const std::string& argument : arguments)
        words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);

    CapturedOutput said, complained;
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, said.Number(), STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&actions, complained.Number(), STDERR_FILENO);
    pid_t program;
    // Searches PATH for the command and returns the error number instead of setting errno.
    const int error = posix_spawnp(&program, command.c_str(), &actions, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error) throw std::system_error(error, std::generic_category(), command);

    int status = 0;
    // A signal can interrupt the wait. Without another try, the status would still be 0 and look
    // like success.
    while (waitpid(program, &status, 0) < 0 && errno == EINTR) {
    }
    // An exit with 3 gives 3, and an end by signal 9 gives 137, as in common shells.
    const int code = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    // The caller gets the standard output after code 0, otherwise only the error output.
    output = (code == 0 ? said : complained).Text();
    return code;
}

}  // namespace quib
