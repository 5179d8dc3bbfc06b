/*
 * Checks locks that pass a blow on to the boss and break only if it hurts him, and the chain that
 * falls when one breaks. SetUp makes a boss who can be hurt once a round; the tests add locks and
 * chain links for the left and right sides. A lock knows its boss only after Begin, so blows
 * before that are ignored.
 */
#include "battle/enemies/bosses/blubmere/DragonLockElement.h"

#include <glm/geometric.hpp>

#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/blubmere/DragonChainLink.h"
#include "battle/enemies/bosses/blubmere/SlimeBossBehaviour.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

class DragonLockElementTest : public BossTest {
protected:
    // By himself the boss takes only Exorcise, while the locks are struck with Boss and Clean.
    // Damage that he gets from those blows has therefore come through a lock.
    void SetUp() override {
        BossTest::SetUp();
        behaviour.phases.emplace_back();
        behaviour.phases[0].maxHitpoints = 1;
        boss = &PlaceBoss({3, 7}, behaviour);
        boss->damagedByRegularType = false;
        boss->damagedByTypes = DamageType::Exorcise;
        boss->damageOncePerRound = true;
    }
    DragonLockElement& PlaceLock(glm::ivec2 coords, LockPosition position) {
        auto& lock = Place<DragonLockElement>(coords);
        lock.position = position;
        // Target is set so that a test can see it go when the lock breaks.
        lock.blocking = Blocking::BigAttack | Blocking::Target;
        return lock;
    }
    DragonChainLink& AddLink(Object& parent, LockPosition position) {
        Object& object = Object::Create("Link", &parent);
        object.Add<SpriteRenderer>();
        return object.Add<DragonChainLink>([&](DragonChainLink& link) { link.position = position; });
    }

    SlimeBossBehaviour behaviour;
    Ref<BossElement> boss;
};

TEST_F(DragonLockElementTest, BreaksWhenThatHurtsTheBoss) {
    auto& left = PlaceLock({1, 7}, LockPosition::Left);
    auto& right = PlaceLock({5, 7}, LockPosition::Right);
    const ElementAttack blow{.damage = 9, .damageType = DamageType::Boss | DamageType::Clean};
    EXPECT_EQ(left.ReceiveAttack(blow), DamageResult::Ignored) << "there is no boss yet";
    Begin();
    // Clean alone isn't enough to break the lock, although it is part of the blow that does.
    EXPECT_EQ(left.ReceiveAttack({.damage = 9, .damageType = DamageType::Clean}), DamageResult::Ignored);
    ElementAttack probe = blow;
    // The probe must neither break the lock nor use up the boss's hit of this round, or the real
    // blow after it would be ignored.
    probe.isProbe = true;
    EXPECT_EQ(left.ReceiveAttack(probe), DamageResult::Damaged);
    EXPECT_FALSE(left.HasBeenHit());

    EXPECT_EQ(left.ReceiveAttack(blow), DamageResult::Damaged);
    EXPECT_TRUE(left.HasBeenHit());
    EXPECT_EQ(left.blocking, Blocking::BigAttack) << "nobody aims at it any more";
    EXPECT_FALSE(left.ShouldShowTargetMark({}));
    // The left lock has used up the boss's hit of this round. The right one must stay whole, or it
    // would be lost without hurting him.
    EXPECT_EQ(right.ReceiveAttack(blow), DamageResult::Ignored) << "he can be hurt once a turn";
    EXPECT_FALSE(right.HasBeenHit());
    EndTurn();
    // A broken lock answers None instead of Ignored and passes nothing on, so the boss has still
    // lost only 9.
    EXPECT_EQ(left.ReceiveAttack(blow), DamageResult::None);
    EXPECT_EQ(HitpointsLost(*boss), 9);
    EXPECT_EQ(right.ReceiveAttack(blow), DamageResult::Damaged);
    // The new round allows one more hit: 9 + 9.
    EXPECT_EQ(HitpointsLost(*boss), 18);
}

TEST_F(DragonLockElementTest, ItsChainFallsFromWhereItHung) {
    Object& body = Object::Create("Body", &boss->Owner());
    // With the scaled body above it, the link's own values differ from its place in the world, so
    // copying them to the wrong parent would show.
    body.transform.SetLocalScale({2, 2, 2});
    boss->Owner().Add<AnimationModule>([&](AnimationModule& figure) { figure.visualRoot = &body; });
    Object& pile = Object::Create("Falling");
    Object::Create("Piece", &pile);
    pile.SetActive(false);
    DragonChainLink& link = AddLink(body, LockPosition::Left);
    DragonChainLink& other = AddLink(body, LockPosition::Right);
    link.instantiateOnBreak = &pile;
    // The piece below the copied pile has to match the link, not just the pile itself.
    link.matchRotationPath = "Piece";
    link.Owner().transform.SetLocalPosition({3, 4, 0});
    link.Owner().transform.SetLocalAngle(30);
    link.Owner().transform.SetLocalScale({0.5f, 3, 1});
    auto& lock = PlaceLock({1, 7}, LockPosition::Left);
    Begin();
    lock.Break();
    // Only the link on the side of the broken lock disappears.
    EXPECT_FALSE(link.Get<SpriteRenderer>()->IsEnabled());
    EXPECT_TRUE(other.Get<SpriteRenderer>()->IsEnabled());
    // The two links and the fallen pile, which was added last and is therefore at the back.
    ASSERT_EQ(body.Children().size(), 3u);
    const Object* piece = body.Children().back()->Find("Piece");
    // The origin alone would show only the position. The other two points also fix rotation and
    // scale along both axes of the picture, here 30 degrees and an uneven scale.
    for (const glm::vec3 corner : {glm::vec3(0), glm::vec3(1, 0, 0), glm::vec3(0, 1, 0)}) {
        const glm::vec3 expected = link.Owner().transform.ToWorld(corner);
        EXPECT_LT(glm::length(piece->transform.ToWorld(corner) - expected), 0.001f) << corner.x << corner.y;
    }
}

}  // namespace
}  // namespace quib
