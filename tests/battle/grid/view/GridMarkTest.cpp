#include "battle/grid/field/GridMark.h"

#include <glm/gtc/quaternion.hpp>

#include "battle/grid/BattleTest.h"
#include "presentation/effects/SpriteColorMixer.h"

namespace quib {
namespace {

using GridMarkTest = BattleTest;

using Mode = GridMark::Mode;

struct MarkingHero : CellElement {
    ElementKind Kinds() const override { return ElementKind::Player; }

    BOOST_DESCRIBE_CLASS(MarkingHero, (CellElement), (), (), ())
};
REGISTER_COMPONENT(MarkingHero)

TEST_F(GridMarkTest, MarksPointAlongTheGrid) {
    constexpr glm::ivec2 up{0, 1}, right{1, 0}, down{0, -1}, left{-1, 0}, none{0, 0};
    struct {
        Mode mode;
        glm::ivec2 direction;
        glm::vec2 scale;
        float angle;
    } cases[] = {
        {Mode::None, left, {1, 1}, 0},
        {Mode::Rotate, up, {1, 1}, 35.26f},
        {Mode::Rotate, right, {1, 1}, -35.26f},
        {Mode::Rotate, down, {1, 1}, -144.74f},
        {Mode::Rotate, left, {1, 1}, 144.74f},
        {Mode::FlipX, up, {-1, 1}, 0},
        {Mode::FlipX, left, {1, 1}, 0},
        {Mode::FlipX, none, {-1, 1}, 0},
        {Mode::FlipXAndYStraight, right, {1, -1}, 0},
        {Mode::FlipXAndYStraight, left, {-1, 1}, 0},
        {Mode::FlipXAndYStraight, none, {1, 1}, 0},
        {Mode::FlipXAndYSideways, right, {-1, 1}, 0},
        {Mode::FlipXAndYSideways, left, {1, -1}, 0},
        {Mode::FlipXAndYSideways, down, {-1, -1}, 0},
        {Mode::RotateAndFlipX, right, {1, 1}, -35.26f},
        {Mode::RotateAndFlipX, left, {-1, 1}, 144.74f},
    };
    for (const auto& [mode, direction, scale, angle] : cases) {
        Object &part = Object::Create("Part"), &turned = Object::Create("Turned");
        auto& mark = Make<GridMark>();
        mark.rotate = {{mode, &part, &turned, {}, {}, {}, {}, {}}};
        mark.SetDirection(direction);
        const std::string what = std::to_string(int(mode)) + " " + std::to_string(angle);
        EXPECT_EQ(part.transform.LocalScale(), glm::vec3(scale, 1)) << what;
        const Object& angled = mode == Mode::RotateAndFlipX ? turned : part;
        EXPECT_NEAR(glm::degrees(glm::eulerAngles(angled.transform.LocalRotation()).z), angle, 1e-3) << what;
    }
}

TEST_F(GridMarkTest, MarksShowWhosePlanItIsInItsColour) {
    Object &forHeroes = Object::Create("Heroes"), &forMonsters = Object::Create("Monsters");
    auto &plain = Make<SpriteRenderer>(), &mixed = Make<SpriteRenderer>();
    auto& mixer = mixed.Owner().Add<SpriteColorMixer>();
    auto& mark = Make<GridMark>();
    mark.activeForPlayer = {&forHeroes};
    mark.activeForEnemies = {&forMonsters};
    mark.colorize = {&plain, &mixed};

    mark.SetSource(Place<MarkingHero>({0, 0}));
    EXPECT_TRUE(forHeroes.IsActive() && !forMonsters.IsActive());
    mark.SetSource(Place<CellElement>({1, 0}));
    EXPECT_TRUE(!forHeroes.IsActive() && forMonsters.IsActive());
    const Color red{1, 0, 0, 1};
    mark.SetColor(red);
    EXPECT_EQ(plain.color, red);
    EXPECT_EQ(mixer.ScriptColor(), red);
}

}  // namespace
}  // namespace quib
