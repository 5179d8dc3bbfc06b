/*
 * Moves a slider and checks the sounds it starts, then checks that a volume slider and its audio
 * channel follow each other in both directions.
 */
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/sound/AudioOutput.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiTest.h"
#include "input/haptics/RumblePattern.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "ui/settings/UIVolumeSlider.h"
#include "ui/sounds/UISliderSounds.h"

namespace quib {
namespace {

class UiSoundsTest : public UiTest {
protected:
    UiSoundsTest() { world.assets.SetFolder("content"); }

    /// The volumes of the sounds started since the last call.
    std::vector<float> TakeVolumes() {
        // The sounds are looked for among the slider's children. They are then stopped and given
        // half a second to end, so that the next call finds only new ones.
        std::vector<float> volumes;
        for (const auto& child : slider.Owner().Children())
            if (auto* output = child->Get<AudioOutput>(); output && output->IsPlaying())
                volumes.push_back(output->Volume());
        Sound::Stop(slider, Assets::Get<SoundDef>("sounds/slide.json"));
        RunSeconds(0.5);
        return volumes;
    }

    Slider& slider = Place<Slider>("slider", {0, 0});
};

TEST_F(UiSoundsTest, ASliderSoundsWhenItHasMovedFarEnoughAndAtItsEnds) {
    // Set before the sounds are added, so this is the value from which the first move is measured.
    slider.SetValue(0.5f);
    slider.Owner().Add<UISliderSounds>(
        [](UISliderSounds& sounds) { FromJson(sounds, R"({"slide": "sounds/slide.json"})", "sounds"); });
    // The distance counts from the last sound: 0.53 is too near to 0.5, but 0.56 is 0.06 away and
    // sounds, at a volume equal to the value. The step from 0.98 to 1 is small but reaches an end,
    // so it sounds too.
    struct {
        float value;
        std::vector<float> volumes;
    } moves[] = {{0.53f, {}}, {0.56f, {0.56f}}, {0.98f, {0.98f}}, {1, {1}}, {0.97f, {}}, {0.5f, {0.5f}}};
    for (const auto& [value, volumes] : moves) {
        slider.SetValue(value);
        EXPECT_EQ(TakeVolumes(), volumes) << value;
    }
}

TEST_F(UiSoundsTest, AVolumeSliderAndItsVolumeStayTheSame) {
    auto& audio = *AudioManager::Instance();
    constexpr auto music = AudioManager::VolumeChannel::Music;
    audio.SetVolume(music, 0.25f);
    // The slider's range is mapped to volumes from 0 to 1, so 0.25 becomes 2.5 and a value of 8
    // becomes 0.8.
    slider.SetRange(0, 10);
    slider.Owner().Add<UIVolumeSlider>(
        [](UIVolumeSlider& volume) { FromJson(volume, R"({"channel": "Music"})", "volume"); });
    EXPECT_EQ(slider.Value(), 2.5f);
    slider.SetValue(8);
    EXPECT_EQ(audio.GetVolume(music), 0.8f);
    audio.SetVolume(music, 0.5f);  // as when the player's settings are loaded
    EXPECT_EQ(slider.Value(), 5);
}

}  // namespace
}  // namespace quib
