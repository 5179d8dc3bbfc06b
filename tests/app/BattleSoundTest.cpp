#include <functional>

#include "app/player/PlayerTest.h"
#include "engine/input/Devices.h"
#include "engine/sound/Loudness.h"
#include "engine/sound/Mixer.h"

namespace quib {
namespace {

/// Somebody listens to a battle, through the game's own mixer.
class BattleSoundTest : public PlayerTest {
protected:
    void Begin(const std::string& path) {
        level.blueprint.path = path;
        ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
    }
    Devices& Told() { return run->world.Part<Devices>(); }

    /// What is heard in the next seconds.
    std::vector<float> Listen(double seconds) {
        std::vector<float> heard;
        for (int frame = 0; frame < int(seconds * 50); ++frame) {
            run->RunFrames(1);
            const std::vector<float> more = run->world.Part<Mixer>().Render(Mixer::sampleRate / 50);
            heard.insert(heard.end(), more.begin(), more.end());
        }
        return heard;
    }
    void SilenceMusic() { run->world.Part<Mixer>().SetParameter("musicVolume", -80); }

    BattleLevel level;
};

/// The zendri level: Quib stands at (0, 2), Zendri before him to the left, the edge of the field behind him.
TEST_F(BattleSoundTest, EachDeedIsAnsweredAtOnce) {
    struct Deed {
        const char* name;
        Control key, button;
        double holds = 0.06;
    };
    const Deed deeds[] = {
        {"chooses the other one", Key::Tab, GamepadControl::LeftShoulder},
        {"and back", Key::Tab, GamepadControl::LeftShoulder},
        {"looks elsewhere", Key::Up, GamepadControl::RightStick},
        {"makes a step", Key::D, GamepadControl::Dpad},
        {"takes it back", Key::R, GamepadControl::East},
        {"has nothing to take back", Key::R, GamepadControl::East},
        {"looks around", Key::V, GamepadControl::RightStickPress},
        {"has seen enough", Key::V, GamepadControl::RightStickPress},
        {"lets the hourglass go", Key::Space, GamepadControl::South, 0.2},
        {"ends the turn", Key::Space, GamepadControl::South, 0.6},
        {"can't wait", Key::Space, GamepadControl::South},
    };
    for (const bool isGamepad : {false, true}) {
        Begin("levels/heroes/zendri.json");
        SilenceMusic();
        Listen(3);
        ASSERT_EQ(Battleground::Current().CurrentPhase(), Phase::PlayerPlanification);
        for (const Deed& deed : deeds) {
            const float before = Loudest(Loudness(Listen(1)));
            const Control control = isGamepad ? deed.button : deed.key;
            Told().Press(control);
            std::vector<float> heard = Listen(deed.holds);
            Told().Release(control);
            const std::vector<float> rest = Listen(0.5);
            heard.insert(heard.end(), rest.begin(), rest.end());
            const float after = Loudest(Loudness(heard));
            std::printf("%s %s: %.1f, before %.1f\n", isGamepad ? "gamepad" : "keys", deed.name, after,
                        before);
            EXPECT_GT(after, -34) << deed.name << (isGamepad ? " by gamepad" : " by key");
        }
        EndGame();
    }
}

/// With its music. Where all goes off at once it may be loud, but never harsh.
TEST_F(BattleSoundTest, AFightIsHeardAndHurtsNobody) {
    Begin("levels/hell-2.json");
    Gamer gamer(1, 1);
    const Battleground& battle = Battleground::Current();
    std::vector<float> all;
    for (int turn = 0; turn < 3 && !battle.IsLevelEnding(); ++turn) {
        for (int i = 0; i < 300 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
            Listen(0.1);
        gamer.Plan(Battleground::Current());
        SilenceMusic();
        Battleground::Current().EndPlayerMovement();
        const std::vector<float> heard = Listen(4);
        all.insert(all.end(), heard.begin(), heard.end());
        std::printf("turn %d: %.1f\n", turn, Loudest(Loudness(heard)));
        EXPECT_GT(Loudest(Loudness(heard)), -30) << "nothing is heard of turn " << turn;
    }
    const float loudest = Loudest(Loudness(all));
    std::printf("%.1f %.2f\n", loudest, std::ranges::max(all));
    EXPECT_LT(loudest, -12);
    const auto bent = std::ranges::count_if(all, [](float sample) { return std::abs(sample) > 0.7f; });
    EXPECT_LT(double(bent) / double(all.size()), 0.001) << "the mixer has to bend what is too loud";
    EndGame();
}

}  // namespace
}  // namespace quib
