/*
 * Turns the program's arguments into a CommandLine. Read tries each one as a switch, then takes
 * the next argument as its value and tries the text options and the numbers. FindSwitch and
 * FindText return pointers into the object being filled, through which Read stores the values. The
 * first mistake ends the reading with an error and the help on stderr.
 */
#include "app/CommandLine.h"

#include <cstdio>
#include <string_view>

#include "engine/basics/ReadNumber.h"

namespace quib {
namespace {

// Not derived from the parsing code: a new option has to be added here as well as in FindSwitch,
// FindText or Read.
constexpr const char* help = R"(Quib: turn-based tactics with two heroes, and the house they come home to.

  --help, -h         print this help
  --version          print the version
  --scene PATH       start with this scene, level or comic of the content folder
  --language CODE    use this language, such as ja, unless the saved settings name another
  --home DIR         keep saved games and settings in this folder
  --size WIDTHxHEIGHT
  --offscreen        run without a window, even if there is a display
  --cheats           open the cheat menu at the start (F1 in any menu opens it, too)
  --frames N         end after N frames, all equally long, so that every run is the same
  --shot FILE.png    save the last frame as a picture
  --every N          save every Nth frame instead, as FILE-00120.png and so on; only those are drawn
  --record FILE      record the player's input on a tape
  --tape FILE        play a tape, then end; from a pipe, play one after the other (see tools/hand)
  --seed N           start the random numbers with N: the same seed and input give the same game
)";

// Leaves the number as it was if the text is invalid.
template <class Number>
bool ReadInto(Number& number, std::string_view text) {
    const std::optional<Number> read = engine::ReadNumber<Number>(text);
    number = read.value_or(number);
    return read.has_value();
}

// Splits "1280x720" at the x into 1280 and 720. `size` may have changed even on failure: "800x0"
// stores both numbers before the zero is refused. Read then discards the whole object.
bool ReadSize(std::string_view text, glm::ivec2& size) {
    size_t cross = text.find('x');
    return cross != text.npos && ReadInto(size.x, text.substr(0, cross)) &&
           ReadInto(size.y, text.substr(cross + 1)) && size.x > 0 && size.y > 0;
}

}  // namespace

void CommandLine::PrintHelp() {
    std::fputs(help, stdout);
}

bool* CommandLine::FindSwitch(std::string_view option) {
    if (option == "--help" || option == "-h") return &wantsHelp;
    if (option == "--version") return &wantsVersion;
    if (option == "--offscreen") return &isOffscreen;
    return option == "--cheats" ? &wantsCheats : nullptr;
}

std::string* CommandLine::FindText(std::string_view option) {
    if (option == "--scene") return &scene;
    if (option == "--language") return &language;
    if (option == "--home") return &home;
    if (option == "--shot") return &shot;
    if (option == "--record") return &record;
    return option == "--tape" ? &tape : nullptr;
}

std::optional<CommandLine> CommandLine::Read(int count, char** arguments) {
    CommandLine line;
    // Argument 0 is the program itself.
    for (int i = 1; i < count; ++i) {
        std::string_view option = arguments[i];
        if (bool* isWanted = line.FindSwitch(option)) {
            *isWanted = true;
            continue;
        }
        // Moves on to the value, so the loop doesn't take it for an option. If it is missing or
        // empty, text options are refused.
        std::string value = i + 1 < count ? arguments[++i] : "";
        bool isRight = !value.empty();
        if (std::string* text = line.FindText(option)) {
            *text = value;
        } else if (option == "--size") {
            isRight = line.hasSize = ReadSize(value, line.size);
        } else if (option == "--frames") {
            // Zero is refused because it stands for no limit; likewise for --every, where it means
            // the last frame.
            isRight = ReadInto(line.frames, value) && line.frames > 0;
        } else if (option == "--every") {
            isRight = ReadInto(line.every, value) && line.every > 0;
        } else if (option == "--seed") {
            // Zero is a valid seed, so a separate flag has to tell whether one was given.
            isRight = line.hasSeed = ReadInto(line.seed, value);
        } else {
            // An unknown option has also taken the argument after it, and the message shows both.
            isRight = false;
        }
        if (isRight) continue;
        std::fprintf(stderr, "%s %s: unknown option or invalid value\n\n%s", std::string(option).c_str(),
                     value.c_str(), help);
        return std::nullopt;
    }
    return line;
}

}  // namespace quib
