/*
 * Plays sounds through devices of SDL's "dummy" and "disk" drivers, so that a real device thread
 * and the frames of the game work on one mixer. Environment variables choose the driver and the
 * file it writes to, and must be set before the device is opened. The tests then run tiny frames
 * until the voice has ended or the file shows what was heard. They cover playing, the fade at the
 * end, and devices that come late, vanish or fail to open.
 */
#include "engine/sound/AudioDevice.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/sound/SoundTest.h"
#include "engine/sound/Voice.h"

namespace engine {
namespace {

/// Uses SDL's fake devices. They request sound on their own thread and at their own pace, so the tests run
/// many short frames.
class AudioDeviceTest : public SoundTest {
protected:
    // The environment belongs to the whole process, so later tests would inherit these settings.
    ~AudioDeviceTest() override {
        unsetenv("SDL_AUDIODRIVER");
        unsetenv("SDL_DISKAUDIOFILE");
    }

    /// Opens a device that is unplugged at once. The next one writes to the other file.
    void OpenDeviceThatGoes(const std::string& first, const std::string& next) {
        // Writing to a pipe without a reader raises SIGPIPE, which would end the test program;
        // ignored, it becomes a failed write.
        std::signal(SIGPIPE, SIG_IGN);
        std::filesystem::remove(first);
        ASSERT_EQ(mkfifo(first.c_str(), 0600), 0);
        // The reader comes first and doesn't block: opening a pipe for writing waits until
        // somebody has it open for reading, so OpenDevice would hang.
        int plug = open(first.c_str(), O_RDONLY | O_NONBLOCK);
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", first.c_str(), 1);
        ASSERT_TRUE(mixer.OpenDevice());
        setenv("SDL_DISKAUDIOFILE", next.c_str(), 1);
        close(plug);  // breaks the pipe that the device writes to
    }

    // Returns once the voice has ended, so a looping voice would keep it here for good.
    void WaitForEnd(const Voice& voice) {
        while (voice.IsPlaying())
            world.RunFrame(1e-5);
    }

    AudioClip brief{rate, {Sine(1000, 440)}};
};

TEST_F(AudioDeviceTest, PlaysWhileTheGameGoesOn) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(mixer.OpenDevice());
    // Each round stops one voice while the device may be rendering it, and lets the other run out
    // after 1000 / 1.5 = 667 samples.
    for (int i = 0; i < 3; ++i) {
        double before = mixer.Now();
        auto stopped = mixer.Play(brief);
        auto voice = mixer.Play(brief);
        voice->pitch = 1.5f;
        world.RunFrame(1e-5);
        stopped->Stop();
        WaitForEnd(*voice);
        EXPECT_GE(mixer.Now(), before);
    }
    double before = mixer.Now();
    RunSeconds(2);  // faster than the device: frames take over the clock, and both threads want to render
    EXPECT_GT(mixer.Now(), before + 0.1);
}

TEST_F(AudioDeviceTest, TheLastSoundFadesWhenTheGameEnds) {
    const std::string device = testing::TempDir() + "last-device" + std::to_string(getpid());
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", device.c_str(), 1);
    // A constant level makes the loudest sample exactly 0.5 and any fade plain to see.
    AudioClip even(rate, {std::vector<float>(rate, 0.5f)});
    // A mixer of its own, as the test has to destroy it before the fixture goes.
    auto game = std::make_unique<Mixer>();
    ASSERT_TRUE(game->OpenDevice());
    game->Play(even)->loops = true;
    while (std::filesystem::file_size(device) < 100'000)
        world.RunFrame(1e-5);
    // The file is read after this, when the mixer is gone and has written its fade.
    game.reset();

    std::vector<float> heard(std::filesystem::file_size(device) / sizeof(float));
    std::ifstream(device, std::ios::binary)
        .read(reinterpret_cast<char*>(heard.data()), long(heard.size() * sizeof(float)));
    EXPECT_EQ(Loudest(heard), 0.5f);
    EXPECT_LT(std::abs(heard.back()), 0.01f);
    std::filesystem::remove(device);
}

TEST_F(AudioDeviceTest, ADeviceThatComesLaterIsUsed) {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    // The driver can't create a file in a folder that doesn't exist, so opening fails.
    setenv("SDL_DISKAUDIOFILE", "/no/such/folder/sound", 1);
    EXPECT_FALSE(mixer.OpenDevice());
    EXPECT_TRUE(TakeErrors().starts_with("there is no sound: "));
    auto voice = mixer.Play(brief);
    RunFrames(2);
    EXPECT_FALSE(voice->IsPlaying()) << "the game goes on without";

    std::string device = testing::TempDir() + "late-device" + std::to_string(getpid());
    setenv("SDL_DISKAUDIOFILE", device.c_str(), 1);
    // Stands for the event that SDL sends when somebody plugs in a device; the next frame handles
    // it.
    SDL_Event plugged{};
    plugged.type = SDL_AUDIODEVICEADDED;
    SDL_PushEvent(&plugged);
    world.RunFrame(1e-5);
    AudioClip longer(rate, {Sine(rate / 3, 440)});
    voice = mixer.Play(longer);
    // Longer than the clip's third of a second, but these frames pass faster than the device
    // plays.
    RunSeconds(0.4);
    EXPECT_TRUE(voice->IsPlaying()) << "the time of the device counts";
    voice->pitch = 10;
    WaitForEnd(*voice);
    std::filesystem::remove(device);
}

TEST_F(AudioDeviceTest, ADeviceThatIsPulledOutIsReplaced) {
    std::string first = testing::TempDir() + "device" + std::to_string(getpid()), next = first + "-next";
    OpenDeviceThatGoes(first, next);
    AudioClip longer(rate, {Sine(20 * rate, 440)});
    auto voice = mixer.Play(longer);
    auto isHeardAgain = [&] { return std::filesystem::exists(next) && std::filesystem::file_size(next) > 0; };
    while (voice->IsPlaying() && !isHeardAgain())
        world.RunFrame(1e-5);
    EXPECT_TRUE(voice->IsPlaying()) << "the dead device has swallowed it";
    // The rest of the 20 seconds passes in 0.2 at most.
    voice->pitch = 100;
    WaitForEnd(*voice);
    std::filesystem::remove(first);
    std::filesystem::remove(next);
}

TEST_F(AudioDeviceTest, AfterTheSoundServiceOfTheSystemWasDownItIsHeardAgain) {
    std::string first = testing::TempDir() + "service" + std::to_string(getpid()), next = first + "-next";
    OpenDeviceThatGoes(first, "/no/such/folder/sound");
    // The broken device may count as open for some frames, so this asks until opening fails.
    while (mixer.OpenDevice())
        world.RunFrame(1e-5);
    EXPECT_TRUE(TakeErrors().starts_with("there is no sound: "));
    setenv("SDL_DISKAUDIOFILE", next.c_str(), 1);  // without any event for the new device
    // The limit turns a device that doesn't come back into a failure instead of an endless loop.
    for (int i = 0; i < 1000 && !std::filesystem::exists(next); ++i)
        world.RunFrame(1e-5);
    EXPECT_TRUE(std::filesystem::exists(next));
    std::filesystem::remove(first);
    std::filesystem::remove(next);
}

}  // namespace
}  // namespace engine
