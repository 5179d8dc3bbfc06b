/*
 * Sets up the game and runs its main loop. The constructor finds the folders, opens the window and
 * selects a language; Run then prepares the tape or the devices, the random seed, the recording
 * and the clocks, in this order, before it loads the first scene. Each pass of the loop gets a
 * duration from NextFrame, runs the world for it and counts it in `frames`, on which screenshots
 * and the frame limit depend. Repeatable runs use neither the real clock nor the sound device.
 */
#include "app/App.h"

#include <SDL.h>
#include <fmt/format.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <thread>
#include <vector>

#include "app/modes/LevelLink.h"
#include "engine/basics/Random.h"
#include "engine/basics/Time.h"
#include "engine/basics/WholeFile.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/frame/Application.h"
#include "engine/frame/Raise.h"
#include "engine/frame/Tasks.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/Mixer.h"
#include "game/flow/shell/WindowPlace.h"
#include "options/Version.h"
#include "story/comics/ComicTrigger.h"

namespace quib {

using namespace engine;

/// Looks beside the program, then in the parent folders.
static std::string FindContent() {
    // SDL may return null here, which SDL_free accepts. The string is copied before it is freed.
    char* base = SDL_GetBasePath();
    std::filesystem::path folder = base ? base : ".";
    SDL_free(base);
    // Stops at the root, which has no relative path and is not searched itself.
    for (folder = std::filesystem::absolute(folder); folder.has_relative_path();
         folder = folder.parent_path())
        if (std::filesystem::is_directory(folder / "content")) return folder / "content";
    if (std::filesystem::is_directory("content")) return "content";
    throw std::runtime_error("There is no folder \"content\", neither here nor beside the program");
}

static std::string FindHome() {
    char* folder = SDL_GetPrefPath(nullptr, "quib");
    std::string home = folder ? folder : ".";
    if (!folder) LogWarning("Saved games go to the folder the game was started in: {0}", SDL_GetError());
    SDL_free(folder);
    return home;
}

// A static variable inside a function is created at its first use, so hooks can be added from
// other files whatever the order in which their globals are initialized.
static std::vector<App::StartupHook>& StartupHooks() {
    static std::vector<App::StartupHook> hooks;  // filled before main() starts
    return hooks;
}

// Returns a value so that the call can initialize a global variable and thus run before main().
bool App::AddStartupHook(StartupHook hook) {
    StartupHooks().push_back(hook);
    return true;
}

// With an error code, a missing file or an empty path is simply no pipe, and nothing is thrown.
static bool IsPipe(const std::string& path) {
    std::error_code mistake;
    return std::filesystem::is_fifo(path, mistake);
}

App::App(const CommandLine& line)
    : line(line),
      window({.title = "Quib",
              .icon = FindContent() + "/icon.svg",
              .size = line.size,
              .isOffscreen = line.isOffscreen}) {
    const bool isSeen = line.isOffscreen || line.IsRepeatable() || world.Part<Desktop>().window;
    if (!isSeen) throw std::runtime_error("there is no display here. With --offscreen it runs without one");
    world.assets.SetFolder(FindContent());
    world.Part<Preferences>().SetFolder(line.home.empty() ? FindHome() : line.home);
    SelectLanguage();
    // A size from the command line, or a repeatable run, keeps the window as it was created,
    // whatever place is remembered.
    if (!line.IsRepeatable() && !line.hasSize) PlaceWindow();
}

/// Selects a language until the settings are loaded, and for players who haven't chosen one.
void App::SelectLanguage() {
    auto& locales = world.Part<Locales>();
    Locale* locale = locales.Find(line.language);
    // A repeatable run doesn't ask for the system's language, which would make it differ between
    // computers.
    if (!locale && !line.IsRepeatable()) locale = locales.FindForSystem();
    if (locale) locales.Select(*locale);
}

/// Restores the position the player last used.
void App::PlaceWindow() {
    if (!world.Part<Desktop>().window) return;
    if (WindowPlace::WasFullScreen()) return window.SetFullScreen(true);
    const auto area = WindowPlace::Remembered(window);
    window.SetArea(area ? *area : WindowPlace::DefaultArea(window.WorkArea()));
}

/// The version is set by the first scene, so load that.
void App::PrintVersion() {
    std::freopen("/dev/null", "w", stderr);  // hides log messages
    World world;
    world.assets.SetFolder(FindContent());
    // A fresh CommandLine names the default scene, whatever --scene says. The loading has to be
    // finished before the version is read.
    world.scenes.Load(CommandLine().scene);
    world.scenes.FinishOperations();
    std::printf("Quib %s\n", Version::ProjectVersion().MajorMinorPatch().c_str());
}

bool App::Run() {
    if (!Check(world.assets.Has(line.scene), "There is no scene {0}", line.scene)) return false;
    if (!line.tape.empty() && !ReadTape()) return false;
    // A tape's own seed comes before --seed, and the clock is the last resort. The seed also goes
    // to the recorder, so that a recorded game can be repeated.
    uint64_t seed = tape           ? tape->Seed()
                    : line.hasSeed ? line.seed
                                   : uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
    world.random.Seed(seed);
    if (!tape) devices.emplace();
    if (!line.record.empty() && !StartRecording(seed)) return false;
    if (!line.IsRepeatable()) {
        StartClocks();
        world.Part<Mixer>().OpenDevice();
    }

    for (const StartupHook hook : StartupHooks())
        hook(line);
    LoadFirstScene();
    bool areShown = true;
    while (!IsOver() || StartNextTape()) {
        window.ReadEvents();
        const double seconds = NextFrame();
        // Must come after NextFrame, which advances the tape, and before the count goes up, hence
        // the + 1. With --shot and --every 120, after 119 frames the coming one is drawn, and
        // saved below as number 120. Without --every, frames of a piped tape are drawn only once
        // it is over.
        window.SetDrawsOffscreen(line.every == 0 ? !IsPipe(line.tape) || tape->IsOver()
                                                 : IsScreenshotFrame(frames + 1));
        world.RunFrame(seconds);
        ++frames;
        // A picture that fails doesn't end the run, but makes its result false.
        if (IsScreenshotFrame(frames)) areShown &= SaveScreenshot();
    }
    Raise(world.Part<Application>().OnQuitting, "OnQuitting");
    recorder.reset();  // writes the tape's end
    // Tested after the recorder is gone. A stream keeps its error state, so an earlier failed
    // write counts, too.
    const bool isRecorded =
        line.record.empty() || Check(bool(recorded), "{0}: can't be written", line.record);
    if (line.every == 0 && !line.shot.empty()) areShown = window.SavePicture(line.shot);
    return isRecorded && areShown;
}

/// Comics need a scene to show them, and levels need the rest of the game.
void App::LoadFirstScene() {
    if (line.scene.starts_with("comics/")) {
        world.scenes.Load("scenes/comic.json");
        // Without this the scene might not be there yet, and FindFirst would have no ComicTrigger
        // to find.
        world.scenes.FinishOperations();
        world.scenes.FindFirst<ComicTrigger>()->comicToLoadOnStart = Assets::Get<Object>(line.scene);
        return;
    }
    if (!line.scene.starts_with("levels/")) {
        world.scenes.Load(line.scene);
        return;
    }
    auto& link = Object::Create("Level").Add<LevelLink>();
    link.level = line.scene;
    link.Follow();
}

bool App::IsScreenshotFrame(int frame) const {
    // Testing `every` first also prevents a division by zero.
    return line.every > 0 && !line.shot.empty() && frame % line.every == 0;
}

/// Turns "walk.png" into "walk-00120.png".
bool App::SaveScreenshot() const {
    const std::filesystem::path path = line.shot;
    const std::string name =
        fmt::format("{}-{:05}{}", path.stem().string(), frames, path.extension().string());
    return window.SavePicture((path.parent_path() / name).string());
}

void App::StartClocks() {
    // Static, so that the clock function can use it without capturing it.
    static const auto start = std::chrono::steady_clock::now();
    world.time.SetRealClock(
        [] { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); });
    // Leaves one hardware thread to the main loop: 8 give 7 workers. The count may be 0 if it is
    // unknown, which still gives one.
    world.tasks.StartThreads(std::max(1, int(std::thread::hardware_concurrency()) - 1));
}

/// Reads one tape after another from a pipe, and saves a picture after each for the program that writes them.
/// Skips tapes with mistakes, which are logged.
bool App::StartNextTape() {
    while (IsPipe(line.tape) && !world.Part<Application>().IsQuitting()) {
        // Saved before the next tape is read, while the window still has the end of the last one.
        // After a tape with mistakes the loop returns here and saves again.
        if (!line.shot.empty() && !window.SavePicture(line.shot)) return false;
        if (ReadTape()) return true;
    }
    return false;
}

bool App::ReadTape() {
    constexpr uintmax_t mostBytes = 64 << 20;  // enough for days of play
    std::error_code mistake;
    // A pipe has no size to measure, so the limit applies to other files. `mistake` is tested
    // after file_size has set it.
    const bool isTape =
        IsPipe(line.tape) || (std::filesystem::file_size(line.tape, mistake) <= mostBytes && !mistake);
    const std::optional<std::string> text = isTape ? ReadWholeFile(line.tape) : std::nullopt;
    if (!Check(text.has_value(), "{0}: can't be read", line.tape)) return false;
    tape = Tape::Read(*text, line.tape);
    return tape.has_value();
}

bool App::StartRecording(uint64_t seed) {
    recorded.open(line.record);
    if (!Check(bool(recorded), "{0}: can't be written", line.record)) return false;
    recorder.emplace(recorded, seed);
    return true;
}

/// Returns the duration of the next frame.
double App::NextFrame() {
    // StartFrame moves the tape on, so this must be called just once per frame. A tape's durations
    // take precedence over the fixed ones of --frames.
    if (tape) return tape->StartFrame();
    return line.frames ? 1.0 / 60 : window.WaitForNextFrame();
}

bool App::IsOver() const {
    if (world.Current().Part<Application>().IsQuitting()) return true;
    // With --frames the count alone decides, even if a tape ends earlier. With neither, the game
    // runs until it quits.
    return line.frames ? frames == line.frames : tape && tape->IsOver();
}

}  // namespace quib
