/*
 * Reads a tape's text into lists and plays them frame by frame. TapeReader checks the version
 * line, puts each line after it where it belongs, and finally sorts the lists by frame. StartFrame
 * walks through each list with an index that only moves forward, so it depends on that order. The
 * position is part of the Tape, which therefore plays once from beginning to end.
 */
#include "engine/input/Tape.h"

#include <algorithm>

#include "engine/basics/ReadNumber.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Application.h"
#include "engine/input/Devices.h"
#include "engine/input/TapeText.h"
#include "engine/log/Log.h"

namespace engine {

// Tapes with a higher number are refused, those with a lower one are read.
static constexpr int version = 1;

// Fills a Tape line by line. After a mistake it reads on, so that one run reports them all, but
// the tape is then given up as a whole.
class TapeReader {
public:
    TapeReader(Tape& tape, std::string_view name) : tape(tape), name(name) {}

    bool Read(std::string_view text) {
        while (!text.empty() && !isForeign) {
            // The last line may have no line break; then `end` is the size of the text, and
            // nothing is left after it.
            size_t end = std::min(text.find('\n'), text.size());
            ++line;
            Words words = Split(text.substr(0, end));
            if (!words.empty()) ReadLine(words);
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        // Reached without a start if the text is empty or has only comments.
        if (!hasStarted && !hasMistake) Mistake("this is no tape");
        // The lines may be in any order of frames. The sort is stable, so within a frame they keep
        // the order of the text, and a press stays before its release.
        std::ranges::stable_sort(tape.entries, {}, &Tape::Entry::frame);
        std::ranges::stable_sort(tape.lengths, {}, &Tape::FrameLength::frame);
        std::ranges::stable_sort(tape.screens, {}, &Tape::ScreenSize::frame);
        std::ranges::stable_sort(tape.appStateChanges, {}, &Tape::AppStateChange::frame);
        return !hasMistake;
    }

private:
    // The words point into `text`, which has to live as long as they are used.
    static Words Split(std::string_view text) {
        text = text.substr(0, text.find('#'));
        Words words;
        constexpr std::string_view spaces = " \t\r";
        while (true) {
            text.remove_prefix(std::min(text.find_first_not_of(spaces), text.size()));
            if (text.empty()) return words;
            words.push_back(text.substr(0, text.find_first_of(spaces)));
            text.remove_prefix(words.back().size());
        }
    }

    void ReadLine(const Words& words) {
        if (!hasStarted) return ReadVersion(words);
        if (words.size() == 2 && words[0] == "seed") {
            // A seed that is no number falls through and is reported below, since its line doesn't
            // begin with "frame".
            if (auto seed = ReadNumber<uint64_t>(words[1])) {
                tape.seed = *seed;
                return;
            }
        }
        std::optional<int> frame;
        // Asks for a third word because ReadFrame looks at the first word after the number without
        // checking.
        if (words.size() > 2 && words[0] == "frame") frame = ReadNumber<int>(words[1]);
        if (!frame || *frame < 1 || !ReadFrame(*frame, Words(words.begin() + 2, words.end())))
            Mistake("this line makes no sense");
    }

    void ReadVersion(const Words& words) {
        auto found = words.size() == 2 && words[0] == "tape" ? ReadNumber<int>(words[1]) : std::nullopt;
        hasStarted = true;
        isForeign = !found || *found > version;
        if (isForeign) Mistake(found ? "a newer game made this tape" : "this is no tape");
    }

    bool ReadFrame(int frame, const Words& words) {
        // Any line for a frame makes the tape last at least until then. "end" does no more than
        // that, so it can lengthen a tape but not cut it short.
        tape.lastFrame = std::max(tape.lastFrame, frame);
        if (words[0] == "end") return words.size() == 1;
        if (words[0] == "seconds") {
            auto seconds = words.size() == 2 ? ReadNumber<double>(words[1]) : std::nullopt;
            // A negative length gets into the list as well, but the line then counts as a mistake
            // and Read returns no tape.
            if (seconds) tape.lengths.push_back({frame, *seconds});
            return seconds && *seconds >= 0;
        }
        if (words[0] == "screen") return ReadScreen(frame, words);
        if (words[0] == "focus" || words[0] == "paused") return ReadAttention(frame, words);
        if (words[0] == "tap" || words[0] == "click") return ReadTouch(frame, words);
        std::optional<DeviceEvent> event = ReadDeviceEvent(words);
        if (event) tape.entries.push_back({frame, *event});
        return event.has_value();
    }

    bool ReadScreen(int frame, const Words& words) {
        if (words.size() < 3 || words.size() > 5) return false;
        auto width = ReadNumber<int>(words[1]);
        auto height = ReadNumber<int>(words[2]);
        // These two may be left out: "screen 1280 720" has a density of 1 and 0 dots per inch.
        // They are empty only if the word is there but is no number.
        auto density = words.size() > 3 ? ReadNumber<float>(words[3]) : 1;
        auto dotsPerInch = words.size() > 4 ? ReadNumber<float>(words[4]) : 0;
        constexpr int most = 16384;  // pictures of this size will be made
        if (!width || !height || !density || !dotsPerInch || *width < 1 || *height < 1 || *width > most ||
            *height > most)
            return false;
        tape.screens.push_back({frame, {*width, *height}, *density, *dotsPerInch});
        return true;
    }

    bool ReadAttention(int frame, const Words& words) {
        if (words.size() != 2 || (words[1] != "yes" && words[1] != "no")) return false;
        // Keeps the setter itself, so that StartFrame can call it without knowing which of the two
        // it is.
        auto set = words[0] == "focus" ? &Application::SetFocus : &Application::SetPaused;
        tape.appStateChanges.push_back({frame, set, words[1] == "yes"});
        return true;
    }

    /// Down in one frame and up in the next, as fast as people can be.
    bool ReadTouch(int frame, const Words& words) {
        auto x = words.size() == 3 ? ReadNumber<float>(words[1]) : std::nullopt;
        auto y = words.size() == 3 ? ReadNumber<float>(words[2]) : std::nullopt;
        // The release comes in frame + 1, which must not overflow.
        if (!x || !y || frame == std::numeric_limits<int>::max()) return false;
        using Type = DeviceEvent::Type;
        glm::vec2 place(*x, *y);
        if (words[0] == "tap") {
            tape.entries.push_back({frame, {Type::FingerDown, TouchControl::Position, 0, place}});
            tape.entries.push_back({frame + 1, {Type::FingerUp, TouchControl::Position, 0, place}});
        } else {
            // The mouse is moved before its button goes down, so that the click lands on this
            // place.
            tape.entries.push_back({frame, {Type::Changed, MouseControl::Position, 1, place}});
            tape.entries.push_back({frame, {Type::Changed, MouseControl::Left, 1, {1, 0}}});
            tape.entries.push_back({frame + 1, {Type::Changed, MouseControl::Left, 1, {0, 0}}});
        }
        // Otherwise a tape ending with a tap in frame 30 would be over before the finger is lifted
        // in frame 31.
        tape.lastFrame = std::max(tape.lastFrame, frame + 1);
        return true;
    }

    void Mistake(std::string_view mistake) {
        hasMistake = true;
        LogError("{0}:{1}: {2}", name, line, mistake);
    }

    Tape& tape;
    std::string_view name;
    int line = 0;
    bool hasStarted = false;
    bool isForeign = false;  // stops reading, or each line would be reported
    bool hasMistake = false;
};

std::optional<Tape> Tape::Read(std::string_view text, std::string_view name) {
    Tape tape;
    if (!TapeReader(tape, name).Read(text)) return std::nullopt;
    return tape;
}

double Tape::StartFrame() {
    // Starts from 0, so the first call plays frame 1, the lowest that a tape can name.
    ++frame;
    // The length stays until another one follows: after "frame 1 seconds 0.02" each frame takes
    // 0.02. Before the first such line it is 1/60.
    for (; nextLength < lengths.size() && lengths[nextLength].frame <= frame; ++nextLength)
        seconds = lengths[nextLength].seconds;
    for (; nextScreen < screens.size() && screens[nextScreen].frame <= frame; ++nextScreen) {
        auto& screen = World::Current().Part<Screen>();
        screen.SetPixels(screens[nextScreen].pixels);
        screen.SetDensity(screens[nextScreen].density);
        screen.SetDotsPerInch(screens[nextScreen].dotsPerInch);
    }
    auto& application = World::Current().Part<Application>();
    for (; nextAppStateChange < appStateChanges.size() && appStateChanges[nextAppStateChange].frame <= frame;
         ++nextAppStateChange)
        (application.*appStateChanges[nextAppStateChange].set)(appStateChanges[nextAppStateChange].value);
    auto& devices = World::Current().Part<Devices>();
    // Reported last, so that the events find the screen and the focus of their own frame.
    for (; nextEntry < entries.size() && entries[nextEntry].frame <= frame; ++nextEntry)
        devices.Report(entries[nextEntry].event);
    return seconds;
}

}  // namespace engine
