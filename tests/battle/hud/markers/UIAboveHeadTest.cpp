#include "battle/hud/markers/UIAboveHead.h"

#include <glm/geometric.hpp>

#include "battle/flow/HeroTest.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "battle/hud/markers/UIMonsterExclamation.h"
#include "battle/hud/markers/UIStarGoal.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Copy.h"
#include "engine/text/TextRenderer.h"

namespace quib {
namespace {

struct Foe : CellElement {
    Foe() { blocking = Blocking::Target; }
    ElementKind Kinds() const override { return ElementKind::Enemy; }

    BOOST_DESCRIBE_CLASS(Foe, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Foe)

class UIAboveHeadTest : public HeroTest {
protected:
    void SetUp() override {
        world.assets.SetFolder("content");
        HeroTest::SetUp();
        monster = &Place<CellElement>({4, 4});
        row = &Copy(*Assets::Get<Object>("interface/above-monster.json"), &monster->Owner());
        RunFrames(1);
    }
    Object& Sign(const char* path) { return *row->Find(path); }
    void Mark(CellElement& attacker, DamageType type = DamageType::Regular) {
        attacker.marks.MarkCell({4, 4}, {markTemplate, MarkTag::Attack, Color(1, 0, 0, 1), type});
    }

    Object& markTemplate = Object::Create("mark");
    Ref<CellElement> monster;
    Ref<Object> row;
};

TEST_F(UIAboveHeadTest, SignsThatAreWantedStandSideBySide) {
    Mark(*quib);
    Sign("Alert").Get<UIMonsterExclamation>()->SetShouldBeVisible(true);
    RunSeconds(0.5);
    EXPECT_TRUE(Sign("Target/Sign").IsActive());
    EXPECT_TRUE(Sign("Alert/Sign").IsActive());
    EXPECT_FALSE(Sign("Stunned/Sign").IsActive());
    EXPECT_TRUE(Sign("Target/Sign/One").IsActive());
    Mark(*guest);
    RunFrames(2);
    EXPECT_TRUE(Sign("Target/Sign/Two").IsActive()) << "in the colours of both";
    guest->marks.ClearMarks(MarkTag::Attack);
    // The signs are 0.6 and 0.7 wide, with a gap of 0.08.
    EXPECT_FLOAT_EQ(Sign("Target").transform.LocalPosition().x, -0.39f);
    EXPECT_FLOAT_EQ(Sign("Alert").transform.LocalPosition().x, 0.34f);

    monster->SetUIVisible(false);
    RunSeconds(0.5);
    EXPECT_FALSE(Sign("Target/Sign").IsActive());
    monster->SetUIVisible(true);
    quib->marks.ClearMarks(MarkTag::Attack);
    RunSeconds(0.5);
    EXPECT_FALSE(Sign("Target/Sign").IsActive());
    EXPECT_NEAR(Sign("Alert").transform.LocalPosition().x, 0, 1e-6);
}

TEST_F(UIAboveHeadTest, ASignThatIsNotWantedIsHiddenEvenIfItsFileShowsIt) {
    const Object& other = Copy(*Assets::Get<Object>("interface/above-monster.json"), [&](Object& copy) {
        copy.Find("Stunned/Sign")->SetActive(true);
        copy.SetParent(&monster->Owner());
    });
    RunFrames(1);
    EXPECT_FALSE(other.Find("Stunned/Sign")->IsActive());
}

/// Such as a hole and the monster in it.
TEST_F(UIAboveHeadTest, TwoInOneCellDoNotCoverEachOthersSignsAndBars) {
    std::vector<Object*> ofBoth;
    for (int i = 0; i < 2; ++i) {
        auto& element = Object::Create("element", &grid->Owner()).Add<CellElement>([](CellElement& element) {
            element.Owner().Add<HitpointsModule>([](HitpointsModule& module) {
                module.hitpoints = 5;
                module.maxHitpoints = 10;
            });
        });
        At({1, 1}).AddElement(element);
        for (const char* path : {"interface/above-monster.json", "interface/hitpoints-bar.json"})
            ofBoth.push_back(&Copy(*Assets::Get<Object>(path), &element.Owner()));
    }
    quib->marks.MarkCell({1, 1}, {markTemplate, MarkTag::Attack, Color(1, 0, 0, 1), DamageType::Regular});
    RunSeconds(1);
    const auto place = [&](int i) { return ofBoth[i]->transform.LocalPosition(); };
    EXPECT_NEAR(place(2).x - place(0).x, (0.6f + 0.08f) * ofBoth[0]->transform.LocalScale().x, 0.02f);
    EXPECT_NEAR(place(2).y, place(0).y, 0.02f);
    EXPECT_NEAR(place(3).y - place(1).y, 0.18f, 0.02f);
}

/// The cells before the others are half a cell to the side, and the figures there so tall that all heads are
/// at the same height.
TEST_F(UIAboveHeadTest, LongRowsOfNeighboursDoNotReachEachOther) {
    struct Row {
        const Object* object;
        glm::vec2 feet;
    };
    std::vector<Row> rows;
    for (const glm::ivec2 coords : {glm::ivec2(1, 1), {2, 1}, {2, 2}, {3, 2}}) {
        Object& row =
            Copy(*Assets::Get<Object>("interface/above-monster.json"), &Place<CellElement>(coords).Owner());
        rows.push_back({&row, glm::vec2(grid->LocalPointForCell(At(coords)))});
        row.transform.SetLocalPosition({0, 2 - rows.back().feet.y, 0});
        quib->marks.MarkCell(coords, {markTemplate, MarkTag::Attack, Color(1, 0, 0, 1), DamageType::Regular});
        RunFrames(1);
        row.Find("Alert")->Get<UIMonsterExclamation>()->SetShouldBeVisible(true);
    }
    RunSeconds(1);
    const auto place = [](const Row& row) {
        return row.feet + glm::vec2(row.object->transform.LocalPosition());
    };
    const auto width = [](const Row& row) {
        return row.object->Get<UIAboveHead>()->Width() * row.object->transform.LocalScale().x;
    };
    for (size_t i = 1; i < rows.size(); ++i) {
        ASSERT_NEAR(place(rows[i]).y, place(rows[0]).y, 0.1f);
        EXPECT_LT((width(rows[i - 1]) + width(rows[i])) / 2, place(rows[i]).x - place(rows[i - 1]).x);
    }
}

TEST_F(UIAboveHeadTest, TheStarGivesWayToOtherSigns) {
    Sign("Star").Get<UIStarGoal>()->SetEnabled(false);
    Sign("Star").Get<UIStarGoal>()->SetShouldBeVisible(true);
    EXPECT_TRUE(Sign("Star/Sign").IsActive());
    Sign("Alert").Get<UIMonsterExclamation>()->SetShouldBeVisible(true);
    RunSeconds(0.5);
    EXPECT_TRUE(Sign("Alert/Sign").IsActive());
    EXPECT_FALSE(Sign("Star/Sign").IsActive());
}

TEST_F(UIAboveHeadTest, ATargetOfBothHeroesShowsBothColours) {
    auto colorOf = [&](const char* path) { return Sign(path).Get<SpriteRenderer>()->color.Hex(); };
    Mark(*quib);
    Mark(*quib);
    RunFrames(1);
    EXPECT_TRUE(Sign("Target/Sign/One").IsActive());
    EXPECT_EQ(colorOf("Target/Sign/One"), "#ffc65c");
    Mark(*guest);
    RunFrames(1);
    EXPECT_FALSE(Sign("Target/Sign/One").IsActive());
    EXPECT_EQ(colorOf("Target/Sign/Two/Over"), "#fff1cf");
    EXPECT_EQ(colorOf("Target/Sign/Two/Under"), "#ffc65c");
    At({1, 1}).AddElement(*monster);
    RunSeconds(0.5);
    EXPECT_FALSE(Sign("Target/Sign").IsActive()) << "he has left the marked cell";
}

TEST_F(UIAboveHeadTest, HeroesWithTheSameTargetShowTheirOrder) {
    Place<Foe>({4, 4});
    grid->markTemplates.attackMarks.push_back({.mark = &markTemplate});
    auto turnOf = [&](PlayerElement& hero) {
        Object* sign = hero.Owner().Find("Number/Turn/Sign/Number");
        if (!sign)
            sign = Copy(*Assets::Get<Object>("interface/turn-number.json"), &hero.Owner())
                       .Find("Turn/Sign/Number");
        RunSeconds(1);
        return sign->IsActiveInTree() ? sign->Get<TextRenderer>()->text : "";
    };
    At({4, 3}).AddElement(*quib);
    At({6, 4}).AddElement(*guest);
    Plan(*guest, {{-1, 0}});
    turnOf(*guest);
    EXPECT_EQ(turnOf(*quib), "2");
    EXPECT_EQ(turnOf(*guest), "1") << "he was planned first";
    auto offsetOf = [](PlayerElement& hero) {
        return hero.Owner().Find("Number/Turn/Sign")->transform.WorldPosition() -
               hero.GhostOrSelf().Owner().transform.WorldPosition();
    };
    EXPECT_NEAR(glm::distance(offsetOf(*guest), offsetOf(*quib)), 0, 0.001f) << "it is where he will stand";
    quib->gamepad.OnRotate({1, 0});
    EXPECT_EQ(turnOf(*quib), "") << "he has nobody to strike now";
}

}  // namespace
}  // namespace quib
