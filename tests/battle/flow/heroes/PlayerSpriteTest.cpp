/*
 * Checks how a hero and his ghost are drawn while plans, selection, phases and buffs change. Both
 * wear a copy of the same figure, and their modes follow from the state of the battle without a
 * call from the tests. Two values make a figure pale: the alpha of its color, which is compared
 * right after a change of mode, and its opacity, which is given time to fade first.
 */
#include "battle/flow/heroes/PlayerSprite.h"

#include "battle/flow/HeroTest.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "engine/data/Assets.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Copy.h"

namespace quib {
namespace {

using Mode = PlayerSprite::Mode;

class PlayerSpriteTest : public HeroTest {
protected:
    // The folder has to be set before Assets::Get() looks for the figure, and the base class has
    // to run before quib and his ghost can be given copies. The copies are alike until
    // SetIsGhost() tells them apart.
    void SetUp() override {
        world.assets.SetFolder("content");
        HeroTest::SetUp();
        const Object& figure = *Assets::Get<Object>("elements/hero-figure.json");
        hero = Copy(figure, &quib->Owner()).Get<PlayerSprite>();
        ghost = Copy(figure, &quib->Ghost()->Owner()).Get<PlayerSprite>();
        ghost->SetIsGhost(true);
        battle.Commander()->SetSelected(quib.Get());
    }

    static float OpacityOf(const PlayerSprite& look) { return look.Get<SpriteRenderer>()->color.a; }

    Ref<PlayerSprite> hero, ghost;
};

TEST_F(PlayerSpriteTest, AGhostIsPalerWhileTheOtherHeroIsSelected) {
    Plan(*quib, {{1, 0}});
    EXPECT_EQ(ghost->CurrentMode(), Mode::Ghost);
    const float opacity = OpacityOf(*ghost);
    EXPECT_LT(opacity, 1);
    EXPECT_EQ(OpacityOf(*hero), 1);
    battle.Commander()->SetSelected(guest.Get());
    EXPECT_EQ(ghost->CurrentMode(), Mode::InactiveGhost);
    EXPECT_LT(OpacityOf(*ghost), opacity);
    battle.Commander()->SetSelected(quib.Get());
    EXPECT_EQ(OpacityOf(*ghost), opacity);
}

TEST_F(PlayerSpriteTest, AHeroIsFaintWhileHisGhostCountsAndTheOtherWayRound) {
    // This is the renderer's opacity, not the alpha that OpacityOf() returns.
    auto isFaint = [](const PlayerSprite& look) { return look.Get<SpriteRenderer>()->opacity < 0.5f; };
    RunSeconds(1);
    EXPECT_FALSE(isFaint(*hero)) << "he has no plan";
    Plan(*quib, {{1, 0}});
    RunSeconds(1);
    EXPECT_TRUE(isFaint(*hero));
    EXPECT_FALSE(isFaint(*ghost));
    // Now the hero himself counts again, so the two swap their looks within 0.2 seconds.
    battle.SetCurrentPhase(Phase::PlayerResolution);
    RunSeconds(0.2f);
    EXPECT_FALSE(isFaint(*hero));
    EXPECT_TRUE(isFaint(*ghost));
}

TEST_F(PlayerSpriteTest, AnInvisibleHeroHasALookOfHisOwnAndHisGhostStaysOne) {
    Plan(*quib, {{1, 0}});
    Material glass;
    InvisibilityBuffConfig config;
    config.turns = 1;
    config.spriteEffect.mainMaterial = &glass;
    config.spriteEffect.mainColor.a = 0.25f;
    // The hero takes the mode, material and alpha of the effect. The ghost keeps its own mode, so
    // that it still reads as a ghost, but takes the alpha of 0.25.
    ElementBuff* buff = config.AddBuff(*quib);
    EXPECT_EQ(hero->CurrentMode(), Mode::SpecialEffect);
    EXPECT_EQ(OpacityOf(*hero), 0.25f);
    EXPECT_EQ(hero->Get<SpriteRenderer>()->material, &glass);
    EXPECT_EQ(ghost->CurrentMode(), Mode::Ghost);
    EXPECT_EQ(OpacityOf(*ghost), 0.25f) << "he stays invisible";
    buff->Expire();
    RunFrames(1);
    EXPECT_GT(OpacityOf(*ghost), 0.25f);
    EXPECT_EQ(hero->CurrentMode(), Mode::Default);
    EXPECT_EQ(OpacityOf(*hero), 1);
    EXPECT_FALSE(hero->Get<SpriteRenderer>()->material);
}

TEST_F(PlayerSpriteTest, AnInvisibleHeroMayOutliveTheBattle) {
    Plan(*quib, {{1, 0}});
    ElementBuff* buff = InvisibilityBuffConfig().AddBuff(*quib);
    // The buff is still on the hero when the battle has gone, so its end must make him visible
    // without the battle and without logging an error.
    battle.Owner().DestroyNow();
    buff->Expire();
    RunFrames(1);
    EXPECT_TRUE(quib->IsVisible());
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(PlayerSpriteTest, TheHeroInFrontShowsTheJointAttack) {
    auto isShown = [](const PlayerSprite& look) { return look.Owner().Find("Combo")->IsActive(); };
    At({2, 3}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(quib.Get());
    ASSERT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAttack);
    EXPECT_TRUE(isShown(*hero));
    EXPECT_FALSE(isShown(*ghost));
    // The path leads through the guest at (2, 3) to (2, 4). The sign of the joint attack moves to
    // the ghost with it, and back to the hero when the plan is dropped.
    Plan(*quib, {{0, 1}, {0, 1}});  // to the other side of the guest
    EXPECT_FALSE(isShown(*hero));
    EXPECT_TRUE(isShown(*ghost));
    quib->ResetMovement();
    EXPECT_TRUE(isShown(*hero)) << "they stood together before, too";
    At({6, 6}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(quib.Get());
    EXPECT_FALSE(isShown(*hero));
}

}  // namespace
}  // namespace quib
