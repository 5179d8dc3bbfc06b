/*
 * Triggers sounds on a walking element and listens which one is really played. The floor may
 * replace the walker's own step sound, while other sounds pass unchanged.
 */
#include "battle/grid/rendering/Footsteps.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/rendering/GridFloor.h"
#include "engine/animation/ClipCall.h"
#include "presentation/audio/Sound.h"

namespace quib {
namespace {

using FootstepsTest = BattleTest;

TEST_F(FootstepsTest, StepsSoundAsTheFloorDoes) {
    AudioClip tone(44100, {std::vector<float>(44100)});
    AudioGroup group;
    SoundDef step, wood, sneeze;
    for (SoundDef* sound : {&step, &wood, &sneeze}) {
        sound->mixerGroup = &group;
        sound->items.emplace_back().clip = &tone;
    }
    auto& walker = Place<CellElement>({2, 3});
    walker.Owner().Add<Footsteps>().steps = &step;
    // Calls the component by name as an animation clip would, then gathers the names of the sounds
    // playing. Each is stopped once noted, so the next call begins in silence.
    auto heard = [&](SoundDef& called) {
        CallOnComponents(walker.Owner(), "TriggerSound", {0, "", &called});
        std::string all;
        for (auto [sound, name] : {std::pair(&step, "step "), {&wood, "wood "}, {&sneeze, "sneeze "}})
            if (Sound::IsPlaying(walker, sound)) all += name, Sound::Stop(walker, sound);
        return all;
    };
    EXPECT_EQ(heard(step), "step ") << "there is no floor";
    auto& floor = grid->Owner().Add<GridFloor>();
    EXPECT_EQ(heard(step), "step ") << "it sounds like any other";
    // From here on the floor has a sound of its own, which takes the place of the walker's step
    // but not of the sneeze.
    floor.steps = &wood;
    EXPECT_EQ(heard(step), "wood ");
    EXPECT_EQ(heard(sneeze), "sneeze ");
}

}  // namespace
}  // namespace quib
