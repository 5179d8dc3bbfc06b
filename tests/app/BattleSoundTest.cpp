/*
 * Plays battles frame by frame and judges them by the samples the mixer renders or by the clips
 * that are playing. Listening is also the clock here: each frame of the game is followed by a
 * fiftieth of a second of sound, so waiting and recording are the same thing. The tests for keys,
 * gamepad and finger walk through a table of deeds in which each one builds on the state left by
 * those before, so their order matters. The others follow how interface sounds end, which music
 * plays, and how loud a whole fight gets.
 */
#include <functional>
#include <map>

#include "app/player/PlayerTest.h"
#include "battle/grid/field/Grid.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"
#include "engine/sound/Loudness.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/UiRect.h"
#include "presentation/audio/SoundSourceScheduled.h"

namespace quib {
namespace {

/// Listens to a battle through the game's own mixer, without the music.
class BattleSoundTest : public PlayerTest {
protected:
    /// Returns what is heard in the next seconds.
    std::vector<float> Listen(double seconds) {
        auto& mixer = run->world.Part<Mixer>();
        // Turned down so that the music can't pass for the answer to a deed in the loudness
        // checks.
        mixer.SetParameter("musicVolume", -80);
        std::vector<float> heard;
        // Counts whole frames: 0.06 seconds are 3 frames, and anything below 0.02 would be none,
        // leaving the game where it is and the result empty.
        for (int frame = 0; frame < int(seconds * 50); ++frame) {
            run->RunFrames(1);
            const std::vector<float> more = mixer.Render(Mixer::sampleRate / 50);
            heard.insert(heard.end(), more.begin(), more.end());
        }
        return heard;
    }

    BattleLevel level;
};

TEST_F(BattleSoundTest, EachDeedIsAnsweredAtOnce) {
    struct Deed {
        const char* name;
        Control key, button;
        // Used for the gamepad only; keys are always set to (1, 0).
        glm::vec2 tilt{1, 0};  // of the stick
        double seconds = 0.06;
    };
    // The order carries the meaning: the step has to be made before it can be taken back, and the
    // second R finds nothing left but must still be heard. Space held for 0.2 seconds is let go
    // too early, while 0.6 seconds end the turn, so the last press comes after that.
    const Deed deeds[] = {
        {"chooses the other one", Key::Tab, GamepadControl::LeftShoulder},
        {"and back", Key::Tab, GamepadControl::LeftShoulder},
        {"looks elsewhere", Key::Up, GamepadControl::RightStick, {0, 1}},
        {"makes a step", Key::D, GamepadControl::Dpad},
        {"takes it back", Key::R, GamepadControl::East},
        {"has nothing to take back", Key::R, GamepadControl::East},
        {"looks around", Key::V, GamepadControl::RightStickPress},
        {"has seen enough", Key::V, GamepadControl::RightStickPress},
        {"lets the hourglass go", Key::Space, GamepadControl::South, {1, 0}, 0.2},
        {"ends the turn", Key::Space, GamepadControl::South, {1, 0}, 0.6},
        {"can't wait", Key::Space, GamepadControl::South},
    };
    level.blueprint.path = "levels/heroes/zendri.json";
    // The level is started anew for each device, because the deeds end the turn.
    for (const bool isGamepad : {false, true}) {
        ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
        Listen(3);
        ASSERT_EQ(Battleground::Current().CurrentPhase(), Phase::PlayerPlanification);
        auto& devices = run->world.Part<Devices>();
        for (const Deed& deed : deeds) {
            Listen(0.8);  // until the sound has faded
            const Control control = isGamepad ? deed.button : deed.key;
            devices.Set(control, isGamepad ? deed.tilt : glm::vec2(1, 0));
            // The recording covers both the hold and 0.36 seconds after the release, so an answer
            // counts whether it comes on pressing or on letting go. For a short press that makes 3
            // + 18 frames.
            std::vector<float> heard = Listen(deed.seconds);
            devices.Release(control);
            const std::vector<float> rest = Listen(0.36);
            heard.insert(heard.end(), rest.begin(), rest.end());
            EXPECT_GT(Loudest(Loudness(heard)), -34) << deed.name << (isGamepad ? " by gamepad" : " by key");
        }
        EndGame();
    }
}

TEST_F(BattleSoundTest, AFingerIsAnsweredToo) {
    level.blueprint.path = "levels/heroes/zendri.json";
    ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
    Listen(3);
    auto& devices = run->world.Part<Devices>();
    auto place = [&](glm::ivec2 cell) {
        return Camera::Main()->WorldToScreen(Battleground::Current().CurrentGrid()->WorldPointForCell(cell)) +
               glm::vec2(0, 30);
    };
    auto middle = [&](const char* button) {
        return UiRect::Of(*run->world.scenes.FindObject("Interface")->Find(button)).Bounds().Center();
    };
    struct Deed {
        const char* name;
        // Functions rather than points, so that places are worked out when the deed's turn comes,
        // after earlier deeds may have moved things. Without a second one the finger stays where
        // it is, as a tap.
        std::function<glm::vec2()> from, to;
        double seconds = 0.06;
    };
    const Deed deeds[] = {
        {"taps Zendri", [&] { return place({1, 1}); }, {}},
        {"taps Quib's face", [&] { return middle("Heroes/Switch/Quib"); }, {}},
        {"taps a monster", [&] { return place({4, 0}); }, {}},
        {"pulls Quib along", [&] { return place({0, 2}); }, [&] { return place({2, 2}); }, 0.3},
        {"takes it back", [&] { return middle("Take back"); }, {}},
        {"lets the hourglass go", [&] { return middle("End turn"); }, {}, 0.2},
        {"ends the turn", [&] { return middle("End turn"); }, {}, 0.7},
    };
    for (const Deed& deed : deeds) {
        Listen(0.8);  // until the sound has faded
        const glm::vec2 from = deed.from(), way = deed.to ? deed.to() - from : glm::vec2(0);
        devices.FingerDown(0, from);
        std::vector<float> heard;
        // Five moves, at 0.2 to 1.0 of the way; the limit of 1.1 leaves room for rounding, so that
        // the last one isn't lost.
        for (double share = 0.2; share < 1.1; share += 0.2) {
            devices.FingerMoved(0, from + way * float(share));
            // At least one frame for each move: a tap's 0.06 / 5 = 0.012 seconds would round down
            // to none. So a tap lasts 5 frames, and the pull of 0.3 seconds takes 3 frames a move.
            const std::vector<float> more = Listen(std::max(deed.seconds / 5, 0.02));
            heard.insert(heard.end(), more.begin(), more.end());
        }
        devices.FingerUp(0, from + way);
        const std::vector<float> rest = Listen(0.36);
        heard.insert(heard.end(), rest.begin(), rest.end());
        EXPECT_GT(Loudest(Loudness(heard)), -34) << deed.name;
    }
    EndGame();
}

/// Notes how the sounds of the interface end.
struct InterfaceSounds : Tracked {
    // Follows each source from its start to its end: starting notes the clip's name and subscribes
    // to the end, which then adds that name to the list. The list is therefore in the order in
    // which sounds end, not in which they start.
    InterfaceSounds() { SoundSourceBase::StartedPlaying().Subscribe(this, &InterfaceSounds::Started); }
    void Started(SoundSourceBase* source, const StartedPlayingArgs& args) {
        if (source->mixerGroup->Name() != "interface") return;
        // Kept by source, because the name is looked up again when that source finishes.
        playing[source] = args.item->clip->Name();
        source->FinishedPlaying.Subscribe(this, &InterfaceSounds::Finished);
    }
    void Finished(SoundSourceBase* source, const FinishedPlayingArgs& how) {
        ends += playing[source] + (how.stopped ? " was cut off, " : ", ");
    }
    std::map<SoundSourceBase*, std::string> playing;
    std::string ends;
};

TEST_F(BattleSoundTest, SoundsAreHeardToTheirEndEvenIfTheirMenuPageOrButtonDisappears) {
    level.blueprint.path = "levels/heroes/zendri.json";
    ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
    Listen(3);
    InterfaceSounds sounds;
    auto& devices = run->world.Part<Devices>();
    struct Deed {
        Key key;
        double held, rest;  // seconds
    };
    // Down is held for 2 frames and PageDown follows 1 frame later, so the page changes very soon
    // after the selection has moved. The longer rests give sounds time to end before the next key.
    for (const auto& [key, held, rest] : {Deed{Key::Escape, 0.1, 0.6},
                                          {Key::Down, 0.04, 0.02},
                                          {Key::PageDown, 0.1, 0.6},
                                          {Key::Escape, 0.1, 0.6},
                                          {Key::Space, 0.7, 0.6}}) {
        devices.Press(key);
        Listen(held);
        devices.Release(key);
        Listen(rest);
    }
    // A sound stopped early would read "select was cut off, " here, so the comparison covers the
    // names, their order and that each one was played out.
    EXPECT_EQ(sounds.ends, "select, page, select, select, page, back, turn, ");
    EndGame();
}

TEST_F(BattleSoundTest, ABossHasHisOwnMusicFromTheStart) {
    // Names each playing clip followed by a space, so a second piece sounding along with the
    // expected one would fail the comparison too.
    const auto music = [] {
        std::string playing;
        for (const auto* source : Battleground::Current().Owner().AllInChildren<SoundSourceScheduled>())
            if (const SoundItem* item = source->PlayingItem()) playing += item->clip->Name() + " ";
        return playing;
    };
    ASSERT_NO_FATAL_FAILURE(StartInBattle("vorn-4"));
    Listen(3);
    EXPECT_EQ(music(), "battle-vorn-2 ");
    Battleground::Current().LoadLevel(*Assets::Get<BattleLevel>("game/levels/vorn-5.json"), nullptr, false);
    ASSERT_GE(WaitFor("levels/vorn-5.json"), 0);
    Listen(3);
    EXPECT_EQ(music(), "boss-1 ");
    EndGame();
}

/// Including fire, mines and everything else that goes off at the same time.
TEST_F(BattleSoundTest, AFightIsHeardAndNeverHarsh) {
    EnterBedroom();
    EnterLevel(*Assets::Get<BattleLevel>("game/levels/hell-2.json"));
    Battleground& battle = Battleground::Current();
    SkilledPlayer player(1);
    std::vector<float> all;
    for (int turn = 0; turn < 3; ++turn) {
        ASSERT_TRUE(RunToDecision());
        if (battle.IsLevelEnding()) break;
        player.Plan(battle);
        // What is heard here is thrown away, so that it doesn't count towards the turn's loudness.
        Listen(0.8);  // the player has just tried hundreds of plans in an instant
        battle.EndPlayerMovement();
        const std::vector<float> heard = Listen(4);
        EXPECT_GT(Loudest(Loudness(heard)), -30) << "in turn " << turn;
        all.insert(all.end(), heard.begin(), heard.end());
    }
    // The upper limit holds for all turns together, while the lower one above is checked turn by
    // turn, so that one loud turn can't make up for a silent one.
    EXPECT_LT(Loudest(Loudness(all)), -14);
    // Fewer than one sample in 10,000 may go beyond 0.7 either way: of a million samples, at most
    // 99.
    const auto bent = std::ranges::count_if(all, [](float sample) { return std::abs(sample) > 0.7f; });
    EXPECT_LT(double(bent) / double(all.size()), 1e-4) << "the mixer has to bend what is too loud";
    EndGame();
}

}  // namespace
}  // namespace quib
