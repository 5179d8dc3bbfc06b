/*
 * Checks how hitpoints work as a module of an element on the field: which attacks it takes, what
 * happens to its cell, effects and object when it dies, and how groups share one container. An
 * attack passes through the element to its module and from there to the container. A death takes
 * the element from its cell at once, while its object is destroyed later, after the death lock is
 * released and some frames have run. Most elements come from PlaceWith, with 3 of 3 hitpoints
 * unless a test changes them.
 */
#include "battle/grid/hitpoints/HitpointsModule.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/DropModule.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"

namespace quib {
namespace {

// Shared by the whole file because the smoke is created from a template, where a test can't hand
// it a place to write to. SetUp must clear it, or the text of an earlier test would remain.
std::string story;

struct DeathSmoke : Component {
    void OnEnabled() override { story += "begins to die\n"; }

    BOOST_DESCRIBE_CLASS(DeathSmoke, (Component), (), (), ())
};
REGISTER_COMPONENT(DeathSmoke)

struct Mourner : Tracked, ISignalRecipient<DeathSignal> {
    void Left(Cell&, CellElement&) { story += "leaves its cell\n"; }
    void Receive(DeathSignal&) override { story += "says so\n"; }
    void AnyDepleted(const HitpointsDepletedEventArgs&) { story += "all know it\n"; }
    void Died(HitpointsModule&) { story += "is dead\n"; }
};

class HitpointsModuleTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        story.clear();
    }

    template <class Module, class Init>
    CellElement& PlaceWith(glm::ivec2 coords, Init init) {
        return Place<CellElement>(coords, [&](CellElement& element) {
            element.Owner().Add<Module>([&](Module& module) {
                module.hitpoints = module.maxHitpoints = 3;
                // Runs after the default values are set, so that a test can replace them.
                init(module);
            });
        });
    }
    CellElement& PlaceWithHitpoints(glm::ivec2 coords) {
        return PlaceWith<HitpointsModule>(coords, [](HitpointsModule&) {});
    }
    CellElement& PlaceInGroup(glm::ivec2 coords, int hitpoints = 3) {
        return PlaceWith<SharedHitpointsModule>(coords, [&](SharedHitpointsModule& module) {
            module.hitpointsGroup = "heroes";
            module.hitpoints = hitpoints;
        });
    }

    struct Listener : Tracked {
        void AttackTaken(const ElementAttack& attack, DamageResult result) {
            target = attack.target;
            kills += HasDied(result);
        }
        // Notes whether the element still exists at this moment; afterwards it would be too late
        // to find out.
        void Died(HitpointsModule& module) { diedWithObject = bool(module.Element()); }

        Ref<CellElement> target;
        int kills = 0;
        bool diedWithObject = false;
    };
    Listener listener;
    DeathLock& lock = DeathLock::Current();
    std::optional<DeathLock::Hold> hold;
};

TEST_F(HitpointsModuleTest, AnAttackAsksWhetherItCanBeTaken) {
    auto& element = PlaceWithHitpoints({1, 1});
    EXPECT_EQ(element.ReceiveAttack({.damage = 1, .damageType = DamageType::CleanOnly}),
              DamageResult::Ignored);
    EXPECT_EQ(element.ReceiveAttack({.damage = 1}), DamageResult::Damaged);
    element.Hitpoints()->SetEnabled(false);
    EXPECT_EQ(element.ReceiveAttack({.damage = 1}), DamageResult::Ignored);
    element.Hitpoints()->SetEnabled(true);
    // Switching the module off and on must not refill it: 3 - 1 = 2 are left.
    EXPECT_EQ(element.Hitpoints()->Hitpoints(), 2) << "the same ones as before";

    hold.emplace();
    EXPECT_TRUE(HasDied(element.ReceiveAttack({.damage = 2})));
    // Between death and release the element can still be hit. It answers that it has died, even to
    // an attack it would ignore while alive, as the next one shows.
    EXPECT_TRUE(HasDied(element.ReceiveAttack({.damage = 2}))) << "and that is no error";
    EXPECT_TRUE(HasDied(element.ReceiveAttack({.damageType = DamageType::CleanOnly})));
    hold.reset();
}

TEST_F(HitpointsModuleTest, TheOrderOfADeath) {
    Mourner mourner;
    auto& victim = Place<DyingElement>({1, 1}, [&](DyingElement& element) {
        element.Owner().Add<HitpointsModule>([&](HitpointsModule& module) {
            module.hitpoints = module.maxHitpoints = 3;
            module.deathFX = &Template<DeathSmoke>().Owner();
        });
    });
    At({1, 1}).OnElementRemoved.Subscribe(&mourner, &Mourner::Left);
    Signals::ConnectSignal<DeathSignal>(victim, mourner);
    lock.OnAnyHitpointsDepleted.Subscribe(&mourner, &Mourner::AnyDepleted);
    victim.Hitpoints()->OnDeathDestroy.Subscribe(&mourner, &Mourner::Died);
    victim.ReceiveAttack({.damage = 3});
    // The last line of the story comes with the destruction of the object, which takes a few
    // frames.
    RunFrames(2);
    EXPECT_EQ(story, "leaves its cell\nbegins to die\nsays so\nall know it\nis dead\n");
}

TEST_F(HitpointsModuleTest, ADeathUnderTheLockLeavesTheCellAndWaits) {
    auto& killer = Place<CellElement>({0, 0});
    Object& killerTemplate = Object::Create("killer");
    // Makes the killer look like a copy of a template, because a recorded death names the template
    // of the attacker.
    killer.WasInstantiatedFrom(&killerTemplate);
    auto& victim = PlaceWithHitpoints({1, 1});
    victim.Owner().Add<DropModule>([](DropModule& drops) { drops.guaranteed.move = 2; });
    // A Ref turns false when its object is destroyed, so it can be asked after the death, when the
    // plain reference is no longer valid.
    const Ref<CellElement> element = &victim;
    victim.Hitpoints()->OnDeathDestroy.Subscribe(&listener, &Listener::Died);
    battle.OnAttackTaken.Subscribe(&listener, &Listener::AttackTaken);

    hold.emplace();
    victim.ReceiveAttack({.damage = 3, .attacker = &killer});
    EXPECT_EQ(victim.MainCell(), nullptr);
    // The element has no main cell any more, but remembers where it died.
    EXPECT_EQ(victim.DeathCell(), &At({1, 1}));
    EXPECT_EQ(listener.target, &victim);
    EXPECT_EQ(listener.kills, 1);
    ASSERT_EQ(lock.PendingDeaths().size(), 1u);
    EXPECT_EQ(lock.PendingDeaths()[0].element, &victim);
    // The drop is recorded at the death, not at the release, so whoever looks at the pending
    // deaths can already count it.
    EXPECT_EQ(lock.PendingDeaths()[0].guaranteedDrop.move, 2);
    EXPECT_EQ(lock.PendingDeaths()[0].attackerTemplate, &killerTemplate);
    RunSeconds(1);
    EXPECT_TRUE(element);

    hold.reset();
    // The release alone doesn't destroy the element; that takes the frames that follow.
    EXPECT_TRUE(element);
    RunFrames(2);
    EXPECT_TRUE(listener.diedWithObject);
    EXPECT_FALSE(element);
}

TEST_F(HitpointsModuleTest, AGroupSuffersAndDiesTogether) {
    const Ref<CellElement> first = &PlaceInGroup({1, 1}), second = &PlaceInGroup({2, 1});
    EXPECT_EQ(SharedHitpointsModule::GetSharedContainer("heroes")->GroupElements().size(), 2u);
    for (const auto& member : {first, second})
        member->Hitpoints()->damageFX = &Template<DeathSmoke>("stars").Owner();
    first->ReceiveAttack({.damage = 1});
    // Only the first one was hit, but both read the same container: 3 - 1 = 2.
    EXPECT_EQ(second->Hitpoints()->Hitpoints(), 2);
    const auto effects = grid->AllContainers().effects->Children();
    ASSERT_EQ(effects.size(), 1u) << "only the one who was hit sees stars";
    EXPECT_EQ(effects[0]->transform.LocalPosition(), grid->LocalPointForCell({1, 1}));
    // Takes the remaining 2 hitpoints of the group, so the first one dies without being hit
    // itself.
    second->ReceiveAttack({.damage = 2});
    EXPECT_EQ(first->DeathCell(), &At({1, 1}));
    RunFrames(2);
    EXPECT_FALSE(first);
    EXPECT_FALSE(second);
    EXPECT_TRUE(SharedHitpointsModule::GetSharedContainer("heroes")->GroupElements().empty());

    // The container outlives its members and keeps its 3 hitpoints as configuration, so a newcomer
    // with 2 is reported.
    PlaceInGroup({3, 1}, 2);
    EXPECT_NE(TakeErrors().find("Inconsistent shared hitpoints configuration: Hitpoints: 2 != 3"),
              std::string::npos);
}

TEST_F(HitpointsModuleTest, TheSameLevelBeginsAgainWithAllHitpoints) {
    PlaceInGroup({1, 1});
    HitpointsContainer* group = SharedHitpointsModule::GetSharedContainer("heroes");
    hold.emplace();
    group->Damage({.damage = 3});

    Draw({"...", "..."});
    // Drawing the level releases the lock even though hold still exists, and the postponed deaths
    // are dropped with it.
    EXPECT_FALSE(lock.IsOn());
    EXPECT_TRUE(lock.PendingDeaths().empty());
    auto& hero = PlaceInGroup({1, 1}, 5);
    EXPECT_EQ(hero.Hitpoints()->Hitpoints(), 3) << "that is the maximum";
    // The depleted container is filled again instead of being replaced, so subscriptions and
    // pointers to it stay valid.
    EXPECT_EQ(&hero.Hitpoints()->Container(), group) << "displays go on listening to it";
    EXPECT_TRUE(HasDied(hero.ReceiveAttack({.damage = 3})));
}

TEST_F(HitpointsModuleTest, RandomHitpointsPreferTheSecondNumber) {
    int seconds = 0;
    for (int i = 0; i < 300; ++i) {
        auto& element =
            PlaceWith<RandomHitpointsModule>({i % 8, i / 8 % 8}, [](RandomHitpointsModule& module) {
                module.hitpoints1 = 1;
                module.hitpoints2 = 2;
            });
        seconds += element.Hitpoints()->Hitpoints() == 2;
    }
    // Two of three should get the second number, 300 * 2 / 3 = 200. The standard deviation is
    // about 8, so a margin of 40 hardly ever fails by chance.
    EXPECT_NEAR(seconds, 200, 40);
}

TEST_F(HitpointsModuleTest, AModuleWithoutElementSwitchesItselfOff) {
    EXPECT_FALSE(Make<HitpointsModule>("Chair").IsEnabled());
    EXPECT_EQ(TakeErrors(), "Module HitpointsModule is missing required element CellElement (on Chair)\n");
}

}  // namespace
}  // namespace quib
