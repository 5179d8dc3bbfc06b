/*
 * Runs one of three tasks on the files named on the command line. All of them gather their
 * mistakes in one list, which goes to stderr, while the finished table goes to stdout and can be
 * redirected to a file. The exit code is 0 if there was nothing to report, 1 if there was, and 2
 * for wrong usage.
 */
#include <cstdio>
#include <string_view>

#include "engine/basics/WholeFile.h"
#include "story/script/ScriptReader.h"
#include "story/script/Translation.h"

/// A command-line tool that lets writers and translators check their files without starting the game.

static constexpr const char* help =
    "scripts check SCRIPT...             names the mistakes\n"
    "scripts table SCRIPT TRANSLATED     writes the table of a translation, from a translated copy of the "
    "script\n"
    "scripts compare SCRIPT TABLE        tells what has changed since it was translated\n";

static int Print(const std::vector<std::string>& lines) {
    for (const std::string& line : lines)
        std::fprintf(stderr, "%s\n", line.c_str());
    return lines.empty() ? 0 : 1;
}

static std::string ReadFile(const std::string& path, std::vector<std::string>& mistakes) {
    std::optional<std::string> text = engine::ReadWholeFile(path);
    if (!text) mistakes.push_back(path + ": can't be read");
    // An unreadable file is treated as empty, so that the remaining files are still checked; the
    // mistake is what tells the two apart.
    return text.value_or("");
}

int main(int count, char** arguments) {
    // With fewer arguments no file is named, and the empty task leads to the help text.
    const std::string_view task = count > 2 ? arguments[1] : "";
    std::vector<std::string> mistakes;
    auto read = [&](const char* path) { return quib::ReadScript(path, ReadFile(path, mistakes), mistakes); };
    if (task == "check") {
        for (int i = 2; i < count; ++i)
            read(arguments[i]);
        return Print(mistakes);
    }
    // Only "check", handled above, takes any number of files.
    if (count != 4 || (task != "table" && task != "compare")) return std::fputs(help, stderr), 2;
    const auto original = read(arguments[2]);
    if (task == "table") {
        const auto translated = read(arguments[3]);
        const std::string table = quib::MakeTranslationTable(*original, *translated, mistakes);
        // Mistakes from both scripts and from matching them hold the table back, so no incomplete
        // one is written.
        if (mistakes.empty()) std::fputs(table.c_str(), stdout);
        return Print(mistakes);
    }
    const std::string table = ReadFile(arguments[3], mistakes);
    // A comparison needs a readable table and a script without mistakes. Differences also give the
    // exit code 1.
    return Print(mistakes.empty() ? quib::CompareTranslation(*original, table) : mistakes);
}
