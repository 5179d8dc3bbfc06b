#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "app/SceneTest.h"
#include "app/scenes/ChoiceButton.h"
#include "app/scenes/EffectViewer.h"
#include "app/scenes/Jukebox.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/Button.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/SoundSourceBase.h"

namespace quib {
namespace {

class EffectsTest : public SceneTest {
protected:
    EffectsTest() : SceneTest("scenes/effects.json") {}
    void Press(const std::string& button) {
        world.scenes.FindObject("Menu")->Find(button)->Get<Button>()->Press();
    }
    std::string Playing(const std::string& figure) {
        auto* player = world.scenes.FindObject(figure)->Get<SpriteAnimationPlayer>();
        for (std::string clip : {"idle", "attack", "hit", "death"})
            for (std::string view : {"quib", "chomper-back"})
                if (player->IsPlaying(Assets::Get<SpriteClip>("figures/" + view + "/" + clip + ".clip")))
                    return clip;
        return "none";
    }
    size_t CountSprites() {
        const Object* made = world.scenes.FindObject("~ Instantiated");
        if (!made) return 0;
        size_t count = 0;
        for (auto* system : made->AllInChildren<ParticleSystem>())
            if (system->Owner().IsActiveInTree()) count += system->Particles().size();
        for (const auto* renderer : made->AllInChildren<SpriteRenderer>())
            count += renderer->Owner().IsActiveInTree() && renderer->sprite;
        return count;
    }
};

TEST_F(EffectsTest, ABlowLandsInTheFourthFrameAndTheThirdOneKills) {
    for (const char* consequence : {"hit", "hit", "death"}) {
        Press("Strike");
        RunFrames(15);
        EXPECT_EQ(Playing("Striker"), "attack");
        EXPECT_EQ(Playing("Target"), "idle");
        RunFrames(3);
        EXPECT_EQ(Playing("Target"), consequence);
        RunSeconds(2.5);
        EXPECT_EQ(Playing("Striker"), "idle");
        EXPECT_EQ(Playing("Target"), "idle");
    }
    EXPECT_EQ(world.time.Scale(), 1);
}

/// Louder than the attacker's voice, and before the victim's.
TEST_F(EffectsTest, ABlowIsLoudestInTheFrameInWhichItLands) {
    auto& mixer = world.Part<Mixer>();
    for (int striker = 0; striker < 6; ++striker) {
        Press("Strike");
        int landed = 0, loudest = 0;
        float most = 0;
        for (int frame = 1; frame < 120; ++frame) {
            RunFrames(1);
            if (!landed && Playing("Target") != "idle") landed = frame;
            float power = 0;
            for (float sample : mixer.Render(Mixer::sampleRate / 50)) {
                power += sample * sample;
                EXPECT_LT(std::abs(sample), 0.95f);
            }
            if (power > most) most = power, loudest = frame;
        }
        EXPECT_GT(landed, 0);
        EXPECT_NEAR(loudest, landed, 1) << "striker " << striker;
        Press("Striker");
    }
}

/// Missing parts of their files are logged.
TEST_F(EffectsTest, EverythingInTheListsCanBePlayed) {
    const Object& choices = *world.scenes.FindObject("Menu")->Find("Panel/List/Choices");
    size_t count = 0;
    for (std::string page : {"clips", "views", "sounds", "music"}) {
        Press("Panel/Pages/" + page);
        RunFrames(1);
        count += choices.Children().size();
        for (const auto* choice : choices.AllInChildren<ChoiceButton>()) {
            choice->Get<Button>()->Press();
            RunFrames(5);
        }
    }
    EXPECT_GT(count, 60u);
    for (int i = 0; i < 6; ++i) {
        Press("Striker");
        Press("Target");
        if (i % 2) Press("Turn around");
        Press("Strike");
        RunSeconds(1);
    }
    RunSeconds(3);
    EXPECT_TRUE(world.scenes.FindObject("~ Instantiated")->Children().empty()) << "an effect never ends";
}

/// All effects of a battle stay small and short, and disappear.
TEST_F(EffectsTest, EffectsStaySmallAndShort) {
    auto& show = *world.scenes.FindFirst<EffectViewer>();
    const Object& choices = *world.scenes.FindObject("Menu")->Find("Panel/List/Choices");
    size_t count = 0;
    for (std::string page : {"heroes", "fates", "steps", "monsters", "bosses", "level"}) {
        Press("Panel/Pages/" + page);
        RunFrames(1);
        for (const auto* choice : choices.AllInChildren<ChoiceButton>()) {
            show.Choose(choice->choice);
            size_t most = 0, frames = 0;
            while (frames < 300 && (frames < 60 || CountSprites() > 0)) {
                RunFrames(1);
                most = std::max(most, CountSprites());
                ++frames;
            }
            EXPECT_LE(most, 60u) << choice->choice;
            EXPECT_GT(most, 0u) << choice->choice;
            EXPECT_LT(frames, 250u) << choice->choice;  // four seconds, and the lead-in
            ++count;
        }
    }
    EXPECT_GT(count, 80u);
}

TEST_F(EffectsTest, TheHornPointsWhereItsPlayerFaces) {
    auto& show = *world.scenes.FindFirst<EffectViewer>();
    show.ShowPage("heroes");
    for (float angle : {-35.26f, 35.26f}) {
        show.Choose("horn");
        RunFrames(30);
        const Object* horn = world.scenes.FindObject("~ Instantiated")->Find("Horn");
        ASSERT_TRUE(horn);
        const glm::vec3 tip = horn->transform.ToWorld({1, 0, 0}) - horn->transform.WorldPosition();
        EXPECT_NEAR(glm::degrees(std::atan2(tip.y, tip.x)), angle, 0.1f);
        RunSeconds(2);
        show.TurnAround();
    }
}

TEST_F(EffectsTest, OnePieceOfMusicPlaysAtATime) {
    auto& jukebox = *world.scenes.FindFirst<Jukebox>();
    for (std::string name : {"battle-1", "title", "house-day", "boss-1", "victory", "silence"}) {
        jukebox.Play(name);
        RunSeconds(1.5);
        std::string playing;
        for (const auto* source : jukebox.Owner().AllInChildren<SoundSourceBase>())
            if (source->IsPlaying()) playing += source->PlayingItem()->clip->Name();
        EXPECT_EQ(playing, name == "silence" ? "" : name);
    }
}

}  // namespace
}  // namespace quib
