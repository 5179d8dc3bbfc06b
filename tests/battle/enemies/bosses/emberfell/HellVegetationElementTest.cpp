/*
 * Checks how plants hang on statues, spread, grow flowers and wither. Plants are copies of one
 * template, and the switch to LevelStart links them with the statues in reach. EnemyPhase then
 * plays one enemy turn, in which they grow or wither. Row writes the links of row 0 as a string,
 * so that a whole chain is compared at once.
 */
#include "battle/enemies/bosses/emberfell/HellVegetationElement.h"

#include "battle/enemies/bosses/emberfell/HellStatueElement.h"
#include "battle/grid/BattleTest.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {
namespace {

// Stands in for a player. Others can pass his cell at the default cost, so it is his kind that
// sets him apart from an obstacle.
class Hero : public CellElement {
public:
    ElementKind Kinds() const override { return ElementKind::Player; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return GridTraversal::DefaultCost;
    }
    BOOST_DESCRIBE_CLASS(Hero, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Hero)

class HellVegetationElementTest : public BattleTest {
protected:
    // The template is a member with an initialiser, so it exists before this body runs. It needs
    // its hitpoints before the first copy is made.
    HellVegetationElementTest() {
        original.Owner().Add<HitpointsModule>([](HitpointsModule& module) { module.hitpoints = 10; });
    }
    // Copies the template as it is at this moment, so changes to it, such as its spawns, have to
    // come before.
    HellVegetationElement& Plant(glm::ivec2 coords) {
        CellElement& plant = *grid->InstantiateElementOrGroup(&original.Owner(), coords);
        At(coords).AddElement(plant);
        return dynamic_cast<HellVegetationElement&>(plant);
    }
    HellVegetationElement* PlantAt(glm::ivec2 coords) {
        for (const Ref<CellElement>& element : At(coords).Elements())
            if (auto* plant = dynamic_cast<HellVegetationElement*>(element.Get())) return plant;
        return nullptr;
    }
    // Leaves the enemies' phase again, so that the next call enters it anew. The frame lets what
    // was created or destroyed take effect.
    void EnemyPhase() {
        battle.SetCurrentPhase(Phase::Enemies);
        battle.SetCurrentPhase(Phase::PlayerPlanification);
        RunFrames(1);
    }
    /// Each plant's owner, and its distance from him: "A0 A1 . B0".
    std::string Row(int length, const HellStatueElement* a, const HellStatueElement* b = nullptr) {
        // "?" is a plant without a connection, "!" one that hangs on neither a nor b. A plant
        // right beside its statue has depth 0.
        std::string text;
        for (int x = 0; x < length; ++x) {
            const HellVegetationElement* plant = PlantAt({x, 0});
            if (!plant)
                text += ". ";
            else if (!plant->IsConnected())
                text += "? ";
            else
                text += (plant->Statue() == a   ? "A"
                         : plant->Statue() == b ? "B"
                                                : "!") +
                        std::to_string(plant->Depth()) + " ";
        }
        return text;
    }

    HellVegetationElement& original = Template<HellVegetationElement>("plant");
};

TEST_F(HellVegetationElementTest, EachPlantHangsOnTheNearestStatue) {
    Draw({"........"});
    auto& a = Place<HellStatueElement>({0, 0});
    auto& b = Place<HellStatueElement>({6, 0});
    // The plant at x = 3 is equally far from both statues. The tie goes to a, at depth 2.
    for (int x = 1; x <= 5; ++x)
        Plant({x, 0});
    battle.SetCurrentPhase(Phase::LevelStart);
    EXPECT_EQ(Row(7, &a, &b), ". A0 A1 A2 B1 B0 . ");
}

TEST_F(HellVegetationElementTest, PlantsCutOffFromTheirStatueDontGrowUntilReconnected) {
    Draw({"......"});
    auto& a = Place<HellStatueElement>({0, 0});
    for (int x = 1; x <= 4; ++x)
        Plant({x, 0});
    battle.SetCurrentPhase(Phase::LevelStart);
    // This plant is the link in the chain: without it those at 3 and 4 have no way to the statue
    // at 0.
    PlantAt({2, 0})->Owner().DestroyNow();
    EnemyPhase();
    EXPECT_EQ(Row(6, &a), ". A0 . ? ? . ");
    // It has a free cell at x = 5, so only the missing connection holds it back.
    PlantAt({4, 0})->growPerTurn = {1, 1};
    EnemyPhase();
    EXPECT_EQ(Row(6, &a), ". A0 . ? ? . ");
    // Its one free neighbour in this single row is x = 2, so its growth closes the gap.
    PlantAt({1, 0})->growPerTurn = {1, 1};
    EnemyPhase();
    // Cell 5 is left out: the plant at 4 is connected again and may have grown there.
    EXPECT_EQ(Row(5, &a), ". A0 A1 A2 A3 ");
}

TEST_F(HellVegetationElementTest, WithersWithItsFlowerWhenItsStatueHasFallen) {
    auto& flower = Template<DyingElement>("flower");
    flower.Owner().Add<HitpointsModule>([](HitpointsModule& module) { module.hitpoints = 10; });
    auto& statue = Place<HellStatueElement>({4, 4});
    original.spawns = {&flower.Owner()};
    // A Ref turns empty when its object is destroyed, so it can still be asked at the end.
    const Ref<HellVegetationElement> near = &Plant({3, 4}), far = &Plant({2, 4}), other = &Plant({0, 0});
    // A flower made from the template in spawns, on the same cell as far.
    const Ref<CellElement> standing = grid->InstantiateElementOrGroup(&flower.Owner(), {2, 4});
    At({2, 4}).AddElement(*standing);
    battle.SetCurrentPhase(Phase::LevelStart);
    statue.Owner().Destroy();
    // The fall of the statue alone doesn't remove them; they wither in the enemies' phase.
    RunFrames(2);
    EXPECT_TRUE(far->MainCell());
    EnemyPhase();
    RunFrames(2);
    EXPECT_FALSE(near || far || standing);
    EXPECT_TRUE(other) << "it never had a statue";
}

TEST_F(HellVegetationElementTest, GrowsOneFlowerWhereItHasNoRoomLeft) {
    // The obstacles stand on the row y = 2 of the bed, from (2, 2) to the right. Two are
    // tolerated, three are not.
    const struct {
        const char* where;
        int blocked;
        bool isHeroNear, isBedWhole, isExpected;
    } cases[] = {{"in the middle of a bed", 0, false, true, true},
                 {"with two others around", 2, false, true, true},
                 {"with three others around", 3, false, true, false},
                 {"beside a hero", 0, true, true, false},
                 {"at the edge of the bed", 0, false, false, false}};
    auto& flower = Template<DyingElement>("flower");
    original.spawns = {&flower.Owner()};
    for (const auto& one : cases) {
        Draw(std::vector<std::string>(8, "........"));
        battle.SetCurrentPhase(Phase::Other);
        // A 3 x 3 bed around (3, 3). If it isn't whole, just the corner (4, 4) is missing, so
        // diagonal neighbours matter too.
        for (int x = 2; x <= 4; ++x)
            for (int y = 2; y <= 4; ++y)
                if (one.isBedWhole || x < 4 || y < 4) Plant({x, y});
        for (int i = 0; i < one.blocked; ++i)
            Place<CellElement>({2 + i, 2});
        if (one.isHeroNear) Place<Hero>({4, 4});
        HellVegetationElement& middle = *PlantAt({3, 3});
        EXPECT_EQ(middle.GrowTrap() != nullptr, one.isExpected) << one.where;
        // The && skips the second call where no flower was expected. Where one has grown, the
        // plant must refuse another.
        EXPECT_FALSE(one.isExpected && middle.GrowTrap()) << "it has had one";
    }
}

TEST_F(HellVegetationElementTest, AStatueGrowsAsItsCreditAllows) {
    auto& statue = Place<HellStatueElement>({4, 4}, [&](HellStatueElement& statue) {
        statue.vegetation = &original;
        statue.growPerTurn = 0.5f;
    });
    battle.SetCurrentPhase(Phase::LevelStart);
    std::string growth;
    for (int turn = 0; turn < 10; ++turn) {
        EnemyPhase();
        growth += std::to_string(HellVegetationElement::Beside(statue).size());
    }
    // Half a plant per turn adds up to a whole one on turns 2, 4, 6 and 8. Then the four cells
    // beside the statue are full, and the last two turns add nothing.
    EXPECT_EQ(growth, "0112233444");
    // This plant came after LevelStart, so it must have been linked as it grew.
    EXPECT_EQ(PlantAt({3, 4})->Statue(), &statue);
}

}  // namespace
}  // namespace quib
