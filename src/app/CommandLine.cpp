#include "app/CommandLine.h"

#include <cstdio>
#include <string_view>

#include "engine/basics/ReadNumber.h"

namespace quib {
namespace {

constexpr const char* help = R"(Quib: turn-based tactics with two heroes, and the house they come home to.

  --help, -h         say this
  --version          say which version this is
  --scene PATH       start with this scene of the content folder, this level or this comic
  --language CODE    speak this one, unless the saved settings say otherwise: ja
  --home DIR         keep saves and settings there
  --size WIDTHxHEIGHT
  --offscreen        without a window, also where there is a display
  --cheats           open the cheat menu once the game runs (F1 in any menu does it, too)
  --frames N         end after so many frames, which then take as long as they say, not as they need
  --shot FILE.png    write the last frame as a picture
  --every N          write every Nth frame instead, as FILE-00120.png and so on; only those are drawn
  --record FILE      write what the player does to a tape
  --tape FILE        play a tape, and end with it; a pipe brings one after the other, see tools/hand
  --seed N           for the same chances as another time
)";

template <class Number>
bool ReadInto(Number& number, std::string_view text) {
    const std::optional<Number> read = engine::ReadNumber<Number>(text);
    number = read.value_or(number);
    return read.has_value();
}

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
    for (int i = 1; i < count; ++i) {
        std::string_view option = arguments[i];
        if (bool* isWanted = line.FindSwitch(option)) {
            *isWanted = true;
            continue;
        }
        std::string value = i + 1 < count ? arguments[++i] : "";
        bool isRight = !value.empty();
        if (std::string* text = line.FindText(option)) {
            *text = value;
        } else if (option == "--size") {
            isRight = line.hasSize = ReadSize(value, line.size);
        } else if (option == "--frames") {
            isRight = ReadInto(line.frames, value) && line.frames > 0;
        } else if (option == "--every") {
            isRight = ReadInto(line.every, value) && line.every > 0;
        } else if (option == "--seed") {
            isRight = line.hasSeed = ReadInto(line.seed, value);
        } else {
            isRight = false;
        }
        if (isRight) continue;
        std::fprintf(stderr, "%s %s: this makes no sense\n\n%s", std::string(option).c_str(), value.c_str(),
                     help);
        return std::nullopt;
    }
    return line;
}

}  // namespace quib
