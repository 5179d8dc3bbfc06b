/*
 * Checks on a field of three cells that a ghost in the dark can be seen only around the moments
 * when it is struck or strikes. SetUp builds the level with its lighting, starts it and keeps the
 * ghost. The tests then alternate between an event, such as an attack or EndTurn, and
 * ExpectHidden, which gives the ghost time to vanish again.
 */
#include "battle/enemies/ghosts/GhostElement.h"

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/lighting/FigureLights.h"
#include "battle/grid/lighting/GridLighting.h"
#include "battle/grid/lighting/LightModule.h"
#include "battle/grid/lighting/RimLight.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {
namespace {

/// Quib in the dark, with a ghost who lives there.
class GhostTest : public EngineTest {
protected:
    void SetUp() override {
        world.assets.SetFolder("content");
        Object& object = Object::Create("Level");
        auto& blueprint = object.Add<GridBlueprint>([](GridBlueprint& blueprint) {
            blueprint.field = {"Q.g"};
            blueprint.legend["Q"] = {.elements = {Assets::Get<Object>("elements/quib.json")}};
            blueprint.legend["g"] = {.elements = {Assets::Get<Object>("elements/ghost.json")}};
        });
        // Takes the blueprint's address, so the blueprint has to be added first.
        auto& grid = object.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
        object.Add<GridLighting>();
        object.Add<FigureLights>();
        object.Add<BattleCommander>();
        battle.StartLevel(grid);
        RunFrames(2);
        ghost = battle.AllOf<GhostElement>().front();
    }
    void EndTurn() {
        battle.EndPlayerMovement();
        // Gives up after 1000 frames, so a turn that gets stuck can't hang the test.
        for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
            RunFrames(1);
    }
    void ExpectHidden() {
        RunFrames(200);
        const auto* player = ghost->Owner().Get<SpriteAnimationPlayer>();
        // The ghost may face either way, so both idle animations count as hidden.
        EXPECT_TRUE(player->IsPlaying(ghost->hiddenIdle.down) || player->IsPlaying(ghost->hiddenIdle.up));
        EXPECT_FALSE(ghost->UIVisible());
    }

    Battleground& battle = Make<Battleground>("Battle");
    Ref<GhostElement> ghost;
};

TEST_F(GhostTest, ShowsItselfInTheDarkOnlyWhileItIsStruckOrStrikes) {
    ExpectHidden();
    ghost->ReceiveAttack({.damage = 10, .damageType = DamageType::Exorcise});
    RunFrames(1);
    EXPECT_TRUE(ghost->UIVisible());
    ExpectHidden();

    HitpointsModule& life = *battle.QuibPlayer()->Hitpoints();
    // The ghost starts two cells away and may need some turns before it strikes.
    for (int turn = 0; turn < 4 && life.Hitpoints() == life.MaxHitpoints(); ++turn)
        EndTurn();
    EXPECT_LT(life.Hitpoints(), life.MaxHitpoints());
    ExpectHidden();
}

TEST_F(GhostTest, InTheDarkAnEdgeOfLightShowsHeroesButNoGhosts) {
    ExpectHidden();
    CellElement& quib = *battle.QuibPlayer();
    // The opacity of the edge of light. A figure without one counts as 0, like one whose edge has
    // faded out.
    auto edgeOf = [](CellElement& element) {
        const auto* edge = element.Owner().GetInChildren<RimLight>();
        return edge ? edge->color.a : 0;
    };
    EXPECT_GT(edgeOf(quib), 0.9f);
    EXPECT_EQ(edgeOf(*ghost), 0);
    ghost->ReceiveAttack({.damage = 10, .damageType = DamageType::Exorcise});
    RunFrames(1);
    EXPECT_GT(edgeOf(*ghost), 0.9f) << "it shows itself";
    ExpectHidden();
    EXPECT_EQ(edgeOf(*ghost), 0);
    // Quib carries the light himself, and the edge gets 60 frames to fade.
    quib.Owner().Add<LightModule>();
    RunFrames(60);
    EXPECT_EQ(edgeOf(quib), 0) << "he stands in the light";
}

}  // namespace
}  // namespace quib
