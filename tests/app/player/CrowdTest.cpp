#include <algorithm>
#include <filesystem>
#include <glm/common.hpp>

#include "app/player/PlayerTest.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/hud/markers/HeadRoom.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

/// In the thick of a fight, the player sees whose sign or bar is whose.
class CrowdTest : public PlayerTest {
protected:
    /// A bar or a row of signs, in units of the field's picture.
    struct Shown {
        const CellElement* owner;
        glm::vec2 min, max;

        bool Covers(const Shown& other) const {
            constexpr float touch = 0.1f;
            const glm::vec2 common = glm::min(max, other.max) - glm::max(min, other.min);
            return common.x > touch && common.y > touch;
        }
    };

    /// Arrows that point at heroes may reach farther.
    static void Measure(const Object& object, Shown& shown) {
        if (!object.IsActive() || object.Name() == "First" || object.Name() == "Second") return;
        if (const auto* picture = object.Get<SpriteRenderer>(); picture && picture->sprite) {
            const Rect& seen = picture->sprite->VisibleArea();
            const Object& grid = shown.owner->CurrentGrid()->Owner();
            for (const glm::vec2 corner : {seen.min, seen.Max()}) {
                const glm::vec2 place(grid.transform.ToLocal(object.transform.ToWorld({corner, 0})));
                shown.min = glm::min(shown.min, place);
                shown.max = glm::max(shown.max, place);
            }
        }
        for (const Object* child : object.Children())
            Measure(*child, shown);
    }

    static std::vector<Shown> AllShown() {
        std::vector<Shown> all;
        for (const Ref<CellElement>& element : Battle().AllElements())
            for (const Object* child : element->Owner().Children()) {
                Shown shown{element.Get(), glm::vec2(INFINITY), glm::vec2(-INFINITY)};
                if (child->Get<HeadRoom>()) Measure(*child, shown);
                if (shown.min.x < shown.max.x) all.push_back(shown);
            }
        return all;
    }

    static bool IsAtHead(const Shown& shown) {
        const float own = FigureBounds(*shown.owner).Max().y;
        if (own <= 0) return true;  // it hides in something
        float highest = own;        // of all who share the cell
        for (const Ref<CellElement>& one : shown.owner->MainCell()->Elements())
            highest = std::max(highest, FigureBounds(*one).Max().y);
        const glm::vec2 feet(shown.owner->CurrentGrid()->LocalPointForCell(*shown.owner->MainCell()));
        const glm::vec2 middle = (shown.min + shown.max) / 2.0f - feet;
        return std::abs(middle.x) < 0.7f && middle.y > 0.5f * own && middle.y < highest + 1;
    }
};

TEST_F(CrowdTest, SignsAndBarsStayAtTheirOwnersHeadsAndHideNoOthers) {
    EnterBedroom();
    size_t most = 0;
    for (const auto& chapter : Catalog::Current().Settings()->chapters)
        for (const Ref<BattleLevel>& level : chapter->levels) {
            const std::string name = std::filesystem::path(level->blueprint.path).stem();
            const bool isCrowded = name == "time-1" || name == "quandril-3" || name == "ghost-1";
            if (std::getenv("LEVELS") ? !IsWanted(*level) : !isCrowded) continue;
            run->world.random.Seed(1);
            EnterLevel(*level);
            SkilledPlayer player(1);
            for (int turn = 1; turn <= 4 && RunToDecision() && !Battle().IsLevelEnding(); ++turn) {
                player.Plan(Battleground::Current());
                run->RunFrames(40);
                const std::vector<Shown> all = AllShown();
                most = std::max(most, all.size());
                for (const Shown& one : all) {
                    const std::string who = one.owner->Owner().Name() + " in turn " + std::to_string(turn);
                    EXPECT_TRUE(IsAtHead(one)) << name << ": " << who;
                    for (const Shown& other : all)
                        if (&one < &other && one.owner->MainCell() != other.owner->MainCell())
                            EXPECT_FALSE(one.Covers(other))
                                << name << ": " << who << " and " << other.owner->Owner().Name();
                }
                Battleground::Current().EndPlayerMovement();
            }
        }
    if (!std::getenv("LEVELS")) EXPECT_GE(most, 8u) << "this was no crowd";
    EndGame();
}

}  // namespace
}  // namespace quib
