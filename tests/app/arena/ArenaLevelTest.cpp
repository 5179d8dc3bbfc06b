#include <algorithm>
#include <filesystem>

#include "app/SceneTest.h"
#include "app/arena/ArenaBattle.h"
#include "app/arena/ArenaDoor.h"
#include "app/arena/ArenaSwitch.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

/// The place itself, and what stands in it.
class ArenaLevelTest : public SceneTest {
protected:
    ArenaLevelTest() : SceneTest("scenes/arena.json") {}

    Grid& Field() { return *Battle().CurrentGrid(); }

    /// The first one of this name.
    Ref<CellElement> Find(const std::string& name) {
        for (const Ref<CellElement>& element : Battle().AllElements())
            if (element->Owner().Name() == name) return element;
        throw std::invalid_argument("there is no " + name);
    }
    /// Takes it there at once.
    void Bring(CellElement& element, glm::ivec2 coords) {
        Field().CellAt(coords).AddElement(element);
        element.Owner().transform.SetLocalPosition(Field().LocalPointForCell(coords));
        RunFrames(1);
    }
    /// With one blow.
    void Kill(CellElement& element) { element.ReceiveAttack({.damage = 1000}); }
};

TEST_F(ArenaLevelTest, EverythingInTheLegendStandsOnTheField) {
    for (const auto& [letter, configuration] : Field().blueprint->legend)
        for (const Ref<Tracked>& original : configuration.elements)
            EXPECT_TRUE(std::ranges::any_of(Battle().AllElements(), [&](const Ref<CellElement>& element) {
                return element->TemplateOrGroup() == original;
            })) << letter;
}

/// Those that turn need each of their clips twice, and a front without a back would slide away frozen.
TEST_F(ArenaLevelTest, WhoeverTurnsHasAllHisClipsFromBehind) {
    int figures = 0;
    for (const auto& file : std::filesystem::directory_iterator("content/arena")) {
        const auto* original = Assets::Get<Object>("arena/" + file.path().filename().string());
        const auto* module = original->Get<AnimationModule>();
        if (!module || !module->flipRoot || !original->Get<MovingElement>()) continue;
        for (AnimationType type : {AnimationType::Idle, AnimationType::Move, AnimationType::Attack,
                                   AnimationType::Hit, AnimationType::Death}) {
            const AnimationPair pair = module->animations.PairFor(type);
            EXPECT_EQ(bool(pair.down), bool(pair.up)) << file.path() << int(type);
            if (pair.IsSet()) ++figures;
        }
    }
    EXPECT_GE(figures, 6 * 5);
}

TEST_F(ArenaLevelTest, WhatStandsLowerOnThePictureHidesWhatIsBehindIt) {
    struct Drawn {
        int order;
        float height;
    };
    std::vector<Drawn> standing;
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (const auto* group = element->Owner().Get<SortingGroup>(); group->sortingLayer == 0)
            standing.push_back({group->sortingOrder, element->Owner().transform.LocalPosition().y});
    ASSERT_GT(standing.size(), 20u);
    for (const Drawn& one : standing)
        for (const Drawn& other : standing)
            if (one.height < other.height - 0.1f) EXPECT_GT(one.order, other.order);
}

TEST_F(ArenaLevelTest, TheDoorIsOpenWhileSomethingStandsOnItsSwitch) {
    auto& door = dynamic_cast<ArenaDoor&>(*Find("Door"));
    CellElement &crate = *Find("Crate"), &quib = *Find("Quib");
    const glm::ivec2 onSwitch = Find("Switch")->MainCell()->coords, before = crate.MainCell()->coords;
    Cell& doorway = *door.MainCell();
    EXPECT_FALSE(quib.CanTraverseCell(doorway));
    Bring(crate, onSwitch);
    EXPECT_TRUE(door.IsOpen());
    EXPECT_TRUE(quib.CanTraverseCell(doorway));
    const Cell* safe = quib.MainCell();
    Bring(quib, doorway.coords);
    Bring(crate, before);
    EXPECT_FALSE(door.IsOpen());
    EXPECT_EQ(quib.MainCell(), safe) << "there is no room for him in a closed door";
}

TEST_F(ArenaLevelTest, TheChestStaysOpenAndGivesItsTreasureOnce) {
    auto treasures = [] {
        return std::ranges::count_if(Battle().AllElements(), [](const Ref<CellElement>& element) {
            return element->Owner().Name() == "Power";
        });
    };
    const Ref<CellElement> chest = Find("Chest");
    for (int i = 0; i < 2; ++i) {
        Kill(*chest);
        RunSeconds(2);
        ASSERT_TRUE(chest);
        EXPECT_EQ(chest->Owner().GetInChildren<SpriteRenderer>()->sprite,
                  Ref(Assets::Get<Sprite>("field/chest-open.svg")));
        EXPECT_EQ(treasures(), 1);
    }
}

TEST_F(ArenaLevelTest, AMineTakesThoseAroundWithIt) {
    const Ref<CellElement> mine = Find("Mine"), other = Find("Space mine"), crate = Find("Crate");
    const glm::ivec2 center{5, 3};
    Bring(*mine, center);
    Bring(*crate, center + glm::ivec2(1, 0));
    Bring(*other, center + glm::ivec2(0, 2));
    Kill(*mine);
    RunSeconds(0.5);
    EXPECT_TRUE(crate) << "first it is angry for a while";
    RunSeconds(1.5);
    EXPECT_FALSE(mine);
    EXPECT_FALSE(crate);
    EXPECT_EQ(other->Hitpoints()->Hitpoints(), other->Hitpoints()->MaxHitpoints()) << "too far away";
}

TEST_F(ArenaLevelTest, SpikesStrikeWhoeverStepsOnThem) {
    CellElement& quib = *Find("Quib");
    const int hitpoints = quib.Hitpoints()->Hitpoints();
    Bring(quib, Find("Spikes")->MainCell()->coords);
    RunSeconds(0.5);
    EXPECT_EQ(quib.Hitpoints()->Hitpoints(), hitpoints - 10);
    RunSeconds(2);
    EXPECT_EQ(quib.Hitpoints()->Hitpoints(), hitpoints - 10) << "only once";
}

/// There it stops: behind the switch is a hole.
TEST_F(ArenaLevelTest, TheSpringThrowsACrateOntoTheSwitch) {
    auto& crate = dynamic_cast<MovingElement&>(*Find("Crate"));
    Bring(crate, Find("Spring")->MainCell()->coords - glm::ivec2(0, 1));
    crate.Start(ElementPushing::Push(&crate, Find("Quib"), {.distance = 3, .speed = 14}, {0, 1}));
    RunSeconds(2);
    EXPECT_EQ(crate.MainCell(), Find("Switch")->MainCell());
}

}  // namespace
}  // namespace quib
