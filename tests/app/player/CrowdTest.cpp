/*
 * Plays a few turns of crowded levels with a skilled player and measures, after each plan, where
 * signs and bars appear on the field. Each must be near its owner's head and must not cover one
 * that belongs to an element in another cell. If PICTURES is set, each planned turn is also saved
 * as an image, with a text beside it that says what the forecast expects. All measuring happens
 * between planning and ending the turn, while the plan is still on display.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <glm/common.hpp>

#include "app/player/PlayerTest.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/HeadRoom.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Window.h"

namespace quib {
namespace {

/// In the thick of a fight, the player sees whose sign or bar is whose. To look for yourself, on a phone, and
/// to find out what others read from a picture, since the outcome of each plan is written beside it:
///
///     PICTURES=/tmp LEVELS="vorn-3 spy" build/app-tests --gtest_filter='CrowdTest*'
class CrowdTest : public PlayerTest {
protected:
    /// A bar or a row of signs, in units of the field's picture.
    struct Shown {
        const CellElement* owner;
        glm::vec2 min, max;

        // The overlap is negative in a direction in which the two are apart. Both width and height
        // must exceed 0.1: bars from 0 to 1 and from 0.95 to 2 share only 0.05 and count as merely
        // touching.
        bool Covers(const Shown& other) const {
            constexpr float touch = 0.1f;
            const glm::vec2 common = glm::min(max, other.max) - glm::max(min, other.min);
            return common.x > touch && common.y > touch;
        }
    };

    /// Arrows that point at heroes may reach farther.
    static void Measure(const Object& object, Shown& shown) {
        // Returning here leaves out the children too, so nothing below an inactive object is
        // measured.
        if (!object.IsActive() || object.Name() == "First" || object.Name() == "Second") return;
        if (const auto* picture = object.Get<SpriteRenderer>(); picture && picture->sprite) {
            const Rect& seen = picture->sprite->VisibleArea();
            const Object& grid = shown.owner->CurrentGrid()->Owner();
            // Goes through world space into the grid's own space, so that boxes of different
            // owners can be compared. Taking both minimum and maximum of each corner also copes
            // with mirrored pictures.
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
                // The box starts inside out, so the first corner sets both ends. If no picture was
                // found it stays that way, and the comparison below drops it.
                Shown shown{element.Get(), glm::vec2(INFINITY), glm::vec2(-INFINITY)};
                if (child->Get<HeadRoom>()) Measure(*child, shown);
                if (shown.min.x < shown.max.x) all.push_back(shown);
            }
        return all;
    }

    // Measures from the owner's feet to the middle of the box. With an own height of 1.6 and a
    // tallest neighbour of 2, the middle may lie between 0.8 and 3 high and less than 0.7 to
    // either side.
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

    /// In pixels, from the upper left corner of the picture.
    std::string PlaceInPicture(const Cell& cell) {
        glm::vec2 place = Camera::Main()->WorldToScreen(cell.HomeGrid().WorldPointForCell(cell));
        // Screen points count upwards from the bottom, picture rows downwards from the top: in a
        // picture 780 high, 700 becomes 80.
        place.y = run->world.Part<Screen>().Pixels().y - place.y;
        return std::to_string(int(place.x)) + " " + std::to_string(int(place.y));
    }

    std::string DescribePlan() {
        std::string text;
        const auto& heroes = Battleground::Current().heroes.All();
        for (const Ref<PlayerElement>& hero : heroes)
            text += hero->Owner().Name() + " will stand at " + PlaceInPicture(*hero->GhostOrOwnCell()) + "\n";
        for (const Ref<CellElement>& element : Battle().AllElements()) {
            const ElementOutcome* outcome = Foresight::Of(*element);
            // Heroes already have their own lines above.
            if (!outcome || element->Is(ElementKind::Player)) continue;
            const int left = element->Hitpoints() ? element->Hitpoints()->Hitpoints() : 0;
            // Anything that is no enemy is mentioned only if it will hurt a hero.
            if (!element->Is(ElementKind::Enemy) && outcome->hurtHeroes == 0) continue;
            text += element->Owner().Name() + " at " + PlaceInPicture(*element->MainCell()) + " with " +
                    std::to_string(left);
            if (outcome->isStruck) text += ", is struck and loses " + std::to_string(outcome->lost);
            // The forecast place may lie outside the grid or be the present cell, and then no move
            // is written.
            if (const Cell* end = element->CurrentGrid()->TryCellAt(outcome->place);
                end && end != element->MainCell())
                text += ", gets to " + PlaceInPicture(*end);
            // Bit i of `hurtHeroes` stands for the hero at index i, so a value of 2 names only the
            // second. The order of `heroes` therefore matters.
            for (size_t i = 0; i < heroes.size(); ++i)
                if (outcome->hurtHeroes >> i & 1) text += ", hurts " + heroes[i]->Owner().Name();
            text += "\n";
        }
        return text + "The heroes lose " + std::to_string(PlannedHeroDamage()) + "\n";
    }

    // Drawing is switched on for a single frame, so the other frames of the test needn't be drawn.
    // The text is written before the turn ends and so describes the same plan as the picture.
    void TakePicture(Window& window, const std::string& path) {
        window.SetDrawsOffscreen(true);
        run->RunFrames(1);
        window.SavePicture(path + ".png");
        window.SetDrawsOffscreen(false);
        std::ofstream(path + ".txt") << DescribePlan();
    }
};

TEST_F(CrowdTest, SignsAndBarsStayAtTheirOwnersHeadsAndHideNoOthers) {
    const char *pictures = std::getenv("PICTURES"), *wantedTurns = std::getenv("TURNS");
    // Four turns unless TURNS says otherwise. A text without a number gives 0, and then no turn is
    // played.
    const int turns = wantedTurns ? std::atoi(wantedTurns) : 4;
    EnterBedroom();
    std::optional<Window> window;
    if (pictures) {
        window.emplace(WindowOptions{.title = "", .isOffscreen = true});
        window->SetDrawsOffscreen(false);
        auto& screen = run->world.Part<Screen>();
        screen.SetPixels({1688, 780});
        screen.SetDensity(2);
        screen.SetDotsPerInch(326);
    }
    size_t most = 0;
    for (const auto& chapter : Catalog::Current().Settings()->chapters)
        for (const Ref<BattleLevel>& level : chapter->levels) {
            const std::string name = std::filesystem::path(level->blueprint.path).stem();
            const bool isCrowded = name == "time-1" || name == "quandril-3" || name == "ghost-1";
            // If LEVELS is set, it alone decides, and the three crowded levels are no longer
            // preferred.
            if (std::getenv("LEVELS") ? !IsWanted(*level) : !isCrowded) continue;
            // Seeded again for each level, so that its course doesn't depend on which levels were
            // played before it.
            run->world.random.Seed(1);
            EnterLevel(*level);
            SkilledPlayer player(1);
            for (int turn = 1; turn <= turns && RunToDecision() && !Battle().IsLevelEnding(); ++turn) {
                player.Plan(Battleground::Current());
                // Gives signs and bars time to follow the new plan before they are measured.
                run->RunFrames(40);
                if (window)
                    TakePicture(*window, std::string(pictures) + "/" + name + "-" + std::to_string(turn));
                const std::vector<Shown> all = AllShown();
                most = std::max(most, all.size());
                for (const Shown& one : all) {
                    const std::string who = one.owner->Owner().Name() + " in turn " + std::to_string(turn);
                    EXPECT_TRUE(IsAtHead(one)) << name << ": " << who;
                    // Comparing addresses within the one vector takes each pair once and never a
                    // box with itself. Owners who share a cell may overlap.
                    for (const Shown& other : all)
                        if (&one < &other && one.owner->MainCell() != other.owner->MainCell())
                            EXPECT_FALSE(one.Covers(other))
                                << name << ": " << who << " and " << other.owner->Owner().Name();
                }
                Battleground::Current().EndPlayerMovement();
            }
        }
    // Keeps the test from passing because hardly anything was shown. Levels picked by hand may be
    // emptier.
    if (!std::getenv("LEVELS")) EXPECT_GE(most, 8u) << "this was no crowd";
    window.reset();
    EndGame();
}

}  // namespace
}  // namespace quib
