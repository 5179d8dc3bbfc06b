/*
 * Checks how special grid elements differ from a plain one in who may cross them, which damage
 * they take and when they vanish. The tests place elements on the grid of the fixture, attack them
 * or move them from cell to cell, and read the result from hitpoints, traversal checks or the
 * contents of cells. Where something is destroyed later, a Ref shows it by becoming empty, but
 * only after frames have run. Small passers-by that differ only in their kind stand in for heroes,
 * ghosts and enemies.
 */
#include "battle/grid/BattleTest.h"
#include "battle/grid/buffs/ElementEffect.h"
#include "battle/grid/buffs/FireBuff.h"
#include "battle/grid/elements/BurnDamageOnlyElement.h"
#include "battle/grid/elements/CleanableElement.h"
#include "battle/grid/elements/DestructibleElement.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/elements/TemporaryEffectElement.h"
#include "battle/grid/field/PathProxyElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Assets.h"

namespace quib {
namespace {

using ElementKindsBattleTest = BattleTest;

// Answers with a fixed kind, so that crossing rules which depend on the kind can be tested without
// a real hero or enemy. The structs derived from it name MovingElement as their described base and
// leave this template out.
template <ElementKind kind>
struct Passerby : MovingElement {
    ElementKind Kinds() const override { return kind; }
};
struct PassingHero : Passerby<ElementKind::Player> {
    BOOST_DESCRIBE_CLASS(PassingHero, (MovingElement), (), (), ())
};
struct PassingGhost : Passerby<ElementKind::PlayerGhost> {
    BOOST_DESCRIBE_CLASS(PassingGhost, (MovingElement), (), (), ())
};
struct PassingEnemy : Passerby<ElementKind::Enemy> {
    BOOST_DESCRIBE_CLASS(PassingEnemy, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(PassingHero)
REGISTER_COMPONENT(PassingGhost)
REGISTER_COMPONENT(PassingEnemy)

class ElementKindsTest : public BattleTest {
protected:
    // The hitpoints are added before init runs, so init can already rely on them or change them.
    // Each element starts with 20 of 20.
    template <class T, class Init>
    T& PlaceWithHitpoints(glm::ivec2 coords, Init init) {
        return Place<T>(coords, [&](T& element) {
            element.Owner().template Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
            init(element);
        });
    }
    template <class T>
    T& PlaceWithHitpoints(glm::ivec2 coords) {
        return PlaceWithHitpoints<T>(coords, [](T&) {});
    }
    static int HitpointsOf(CellElement& element) { return element.Hitpoints()->Hitpoints(); }
};

TEST_F(ElementKindsTest, CratesWearOutUnderThoseWhoMayCrossThem) {
    auto& crate = PlaceWithHitpoints<DestructibleElement>({1, 1}, [](DestructibleElement& crate) {
        crate.playerCanCross = true;
        // The crate covers {1, 1} and {1, 2}, with {1, 1} as its main cell.
        crate.multiCell = {{0, 1}};
    });
    auto& hero = Place<PassingHero>({0, 0});
    auto& ghost = Place<PassingGhost>({0, 1});
    auto& enemy = Place<PassingEnemy>({0, 2});
    EXPECT_TRUE(hero.CanTraverseCell(At({1, 1})));
    EXPECT_TRUE(ghost.CanTraverseCell(At({1, 1})));
    EXPECT_FALSE(enemy.CanTraverseCell(At({1, 1})));

    // Neither a ghost in the main cell nor a hero in the second one wears the crate out. Only the
    // hero's step into {1, 1} costs a hitpoint, 20 - 1 = 19.
    At({1, 1}).AddElement(ghost);
    At({1, 2}).AddElement(hero);
    EXPECT_EQ(HitpointsOf(crate), 20);
    At({1, 1}).AddElement(hero);
    EXPECT_EQ(HitpointsOf(crate), 19);
    // Moving the crate must also end its interest in {1, 1}, or whoever enters the old cell would
    // still wear it out.
    At({2, 1}).AddElement(crate);
    At({1, 1}).AddElement(enemy);
    EXPECT_EQ(HitpointsOf(crate), 19) << "it stands somewhere else now";

    // Enemies have to be let through first, since the cost of an impassable crate would say
    // nothing about the fire. Once it burns, the crate can still be crossed, but path finding
    // counts it as 4.
    crate.flammable = crate.enemiesCanCross = true;
    crate.ReceiveAttack({.damageType = DamageType::Ignite});
    EXPECT_EQ(enemy.CostForTraversingCell(At({2, 1}), true).pathfinding, 4);
}

TEST_F(ElementKindsTest, DirtIsCleanedAndNotHit) {
    auto& goo = PlaceWithHitpoints<CleanableElement>({1, 1});
    auto& cleaner = Place<CellElement>({0, 0});
    // The same 5 points are ignored as regular damage and count as soon as the damage type is for
    // cleaning.
    EXPECT_EQ(goo.ReceiveAttack({.damage = 5}), DamageResult::Ignored);
    EXPECT_EQ(goo.ReceiveAttack({.damage = 5, .damageType = DamageType::CleanOnly}), DamageResult::Damaged);
    // Blocking depends on the damage type too: for a cleaning attack the goo is a secondary
    // target, for a regular one it isn't there at all.
    EXPECT_EQ(goo.BlockingForElement(cleaner, DamageType::Clean), Blocking::SubTarget);
    EXPECT_EQ(goo.BlockingForElement(cleaner, DamageType::Regular), Blocking::None);
}

TEST_F(ElementKindsTest, SomePlantsOnlyBurn) {
    auto& plant = PlaceWithHitpoints<BurnDamageOnlyElement>({1, 1});
    plant.flammable = true;
    EXPECT_EQ(plant.ReceiveAttack({.damage = 5, .damageType = DamageType::Crush}), DamageResult::Ignored);
    // The plant drops from 20 to 15, so the 9 points of the attack itself are not subtracted; the
    // attack only sets it on fire.
    plant.ReceiveAttack({.damage = 9, .damageType = DamageType::Ignite});
    EXPECT_EQ(HitpointsOf(plant), 15) << "only the flames hurt";
}

TEST_F(ElementKindsTest, OthersFindTheirWayAroundAProxy) {
    auto& monster = Place<CellElement>({1, 1}, [](CellElement& monster) { monster.multiCell = {{1, 0}}; });
    auto& walker = Place<CellElement>({0, 0});
    // The proxy takes over the shape of the monster. Moved to {4, 4}, it covers {5, 4} as well,
    // and there it blocks others, while the monster's real second cell {2, 1} is open to them. The
    // monster itself isn't stopped by its own proxy.
    const Ref<PathProxyElement> proxy = &PathProxyElement::CreateFor(monster);
    At({4, 4}).AddElement(*proxy);
    EXPECT_TRUE(walker.CanTraverseCell(At({2, 1})));
    EXPECT_FALSE(walker.CanTraverseCell(At({5, 4})));
    EXPECT_TRUE(monster.CanTraverseCell(At({4, 4})));

    // When the monster leaves the grid, the proxy gives up its cells at once, but its object is
    // destroyed only with the next frame.
    At({1, 1}).RemoveElement(monster);
    EXPECT_EQ(At({5, 4}).ElementCount(), 0);
    RunFrames(1);
    EXPECT_FALSE(proxy);
}

TEST_F(ElementKindsTest, DummiesAreInNobodysWay) {
    auto& walker = Place<CellElement>({0, 0});
    // The blocking flags are set on purpose: a dummy has to disregard them, both for walking and
    // for attacks.
    Place<DummyElement>({1, 1}, [](DummyElement& dummy) { dummy.blocking = Blocking::Attack; });
    EXPECT_TRUE(walker.CanTraverseCell(At({1, 1})));
    EXPECT_FALSE(walker.IsBlockedByCell(At({1, 1}), Blocking::Attack));
}

TEST_F(ElementKindsTest, TemporaryEffectsGoByThemselves) {
    // Returns a Ref and not a reference, because the element is expected to be destroyed while the
    // test still asks for it.
    auto place = [&](float seconds) {
        return Ref(&Place<TemporaryEffectElement>(
            {1, 1}, [&](TemporaryEffectElement& effect) { effect.timeBeforeDestroy = seconds; }));
    };
    const auto brief = place(0), longer = place(1);
    RunFrames(1);
    EXPECT_FALSE(brief);
    // After 0.8 seconds the longer effect still has some of its second left; after 0.3 more, 1.1
    // in all, its time is over.
    RunSeconds(0.8);
    EXPECT_TRUE(longer);
    RunSeconds(0.3);
    EXPECT_FALSE(longer);
}

TEST_F(ElementKindsTest, HitsAndFireCanBeSeen) {
    auto& crate = PlaceWithHitpoints<CellElement>({1, 1});
    // The pointer parameter is there only to deduce T, as a lambda can't be called with explicit
    // template arguments in the usual way. The component sits on a child of the crate, and the
    // object it shows or hides is a child of that.
    auto addEffect = [&]<class T>(const char* name, T*) {
        Object& child = Object::Create(name, &crate.Owner());
        Object& effect = Object::Create("Shown", &child);
        child.Add<T>([&](T& added) { added.effect = &effect; });
        return &effect;
    };
    Object* hit = addEffect("Hit", (ElementHitEffect*)nullptr);
    Object* flames = addEffect("Flames", (ElementBurnEffect*)nullptr);
    // Only the burn effect complains that its object was active when it was added. Both objects
    // are hidden nevertheless.
    EXPECT_EQ(TakeErrors(),
              "ElementBurnEffect: Level/element/Flames/Shown is active in its template, so every copy "
              "burns for a moment\n");
    EXPECT_FALSE(hit->IsActive());
    EXPECT_FALSE(flames->IsActive());
    // One igniting attack with damage triggers both effects, the hit and the flames.
    crate.ReceiveAttack({.damage = 1, .damageType = DamageType::Ignite});
    EXPECT_TRUE(hit->IsActive());
    EXPECT_TRUE(flames->IsActive());
    crate.ReceiveAttack({.damageType = DamageType::Extinguish});
    RunFrames(1);
    EXPECT_FALSE(flames->IsActive());

    // Without an object to show, the component reports an error that names its owner.
    Object::Create("Alone").Add<ElementHitEffect>();
    EXPECT_EQ(TakeErrors(), "ElementHitEffect: No effect child set (on Alone)\n");
}

TEST_F(ElementKindsTest, TheGamesCratesBurn) {
    // From here on the templates are the real ones of the game, so the test also fails if
    // crate.json loses its flames or its MovingElement.
    world.assets.SetFolder("content");
    Object* crateTemplate = Assets::Get<Object>("elements/crate.json");
    auto& crate = grid->InstantiateElement(*crateTemplate->Get<MovingElement>(), {1, 1});
    At({1, 1}).AddElement(crate);
    const Object* flames = crate.Owner().Find("Fire/Flames");
    EXPECT_FALSE(flames->IsActive());
    crate.ReceiveAttack({.damageType = DamageType::Ignite});
    EXPECT_TRUE(flames->IsActive());
    EXPECT_TRUE(crate.marks.MarkCell({2, 1}, {*Assets::Get<Object>("marks/attack.json")}));
}

TEST_F(ElementKindsBattleTest, EditorVisualsAreRemoved) {
    auto& trigger = Template<DummyElement>("trigger");
    trigger.editorVisuals = &Object::Create("Arrow", &trigger.Owner());
    // The visuals carry an element of their own, so removing them from the copy has to cope with a
    // nested element as well.
    trigger.editorVisuals->Add<CellElement>();  // created after its parent
    auto& copy = grid->InstantiateElement(trigger, {1, 1});
    EXPECT_FALSE(copy.editorVisuals);
    EXPECT_TRUE(copy.Owner().Children().empty());
}

}  // namespace
}  // namespace quib
