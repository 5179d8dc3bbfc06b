/*
 * Plays real levels on pretended screens and checks where the camera has put the field: figures
 * and exits must lie on the screen and under no display, and the view must neither waste room nor
 * jump while somebody plans. A test that needs a certain screen sets it before it enters a level,
 * then runs frames until a decision or a dialogue is reached, and measures last. World points go
 * through the main camera into pixels and are compared there with rectangles. These come from the
 * interface by name, or from FieldCovers, which fills one list with covers and another with
 * passing ones such as speech bubbles.
 */
#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <sstream>

#include "app/player/PlayerTest.h"
#include "battle/elements/Teleport.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/camera/CoversField.h"
#include "battle/flow/camera/PlayerTurnCamera.h"
#include "battle/flow/display/LevelEnder.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/grid/rendering/WallLook.h"
#include "battle/hud/objectives/UIObjectivesList.h"
#include "core/ui/UiPlaces.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Window.h"
#include "engine/input/Devices.h"
#include "story/dialogue/DialogueOptions.h"

namespace quib {
namespace {

// The name is what DEVICES is matched against, and it begins the file name of a picture. The other
// three values go to the Screen in Hold.
struct Device {
    const char* name;
    glm::ivec2 pixels;
    float density, dotsPerInch;
};

constexpr Device small{"small", {640, 360}, 1, 0}, usual{"usual", {1280, 720}, 1, 0},
    wide{"wide", {1680, 720}, 1, 0}, narrow{"narrow", {960, 720}, 1, 0}, phone{"phone", {1688, 780}, 2, 326};

/// The player sees everybody who matters for a plan: on every device and in every level. To look for
/// yourself, even in the middle of a fight:
///
///     PICTURES=/tmp LEVELS="vorn-2 time" DEVICES=phone TURNS=2 build/app-tests --gtest_filter='FramingTest*'
class FramingTest : public PlayerTest {
protected:
    // The variable holds beginnings of names, parted by spaces: DEVICES="wi na" picks wide and
    // narrow. Without the variable everything is wanted, but if it is set and empty the loop finds
    // no word and nothing is wanted.
    static bool IsWanted(const char* variable, const std::string& name) {
        const char* wanted = std::getenv(variable);
        std::istringstream names(wanted ? wanted : "");
        for (std::string one; names >> one;)
            if (name.starts_with(one)) return true;
        return !wanted;
    }

    // Call it before EnterLevel, as the tests here do, so that the level is framed for this screen
    // from its first frame on.
    void Hold(const Device& device) {
        auto& screen = run->world.Part<Screen>();
        screen.SetPixels(device.pixels);
        screen.SetDensity(device.density);
        screen.SetDotsPerInch(device.dotsPerInch);
    }

    // A count of 0 plans nothing and only runs to the first decision, which is how most tests get
    // a settled view. Each turn ends with another RunToDecision, so whoever measures afterwards
    // finds the heroes' turn again, unless the level is ending, which also stops the loop early.
    void PlayTurns(int count) {
        SkilledPlayer player(1);
        RunToDecision();
        for (; count > 0 && !Battle().IsLevelEnding(); --count) {
            player.Plan(Battleground::Current());
            Battleground::Current().EndPlayerMovement();
            RunToDecision();
        }
        run->RunFrames(350);  // until the note folds away on small screens
    }

    // The screen rectangles that may lie over the field right now. Names that this level lacks, or
    // that are switched off together with a parent, are left out, so the list has to be read anew
    // whenever the interface may have changed.
    std::vector<Rect> Displays() {
        std::vector<Rect> displays;
        const Object* interface = run->world.scenes.FindObject("Interface");
        for (const char* name :
             {"Heroes/Counters/Boot", "Heroes/Counters/Other", "End turn", "Take back", "Main menu", "Camera",
              "Mine/Clock", "Objectives/Note/Paper", "Objectives/Button", "Boss/Mouth"})
            if (Object* display = interface->Find(name); display && display->IsActiveInTree())
                displays.push_back(GetScreenRect(UiRect::Of(*display)));
        // Only the heads on the left reach up to the bed's upper edge.
        if (Object* heroes = interface->Find("Heroes"); heroes && heroes->IsActiveInTree()) {
            // Two overlapping rectangles make an L out of the bed. If it is 400 wide and 200 high,
            // the first covers the left 200 at full height and the second the whole width up to
            // 150, so a figure behind the upper right corner still counts as visible.
            const Rect bed = GetScreenRect(UiRect::Of(*heroes));
            displays.push_back({bed.min, bed.size * glm::vec2(0.5f, 1)});
            displays.push_back({bed.min, bed.size * glm::vec2(1, 0.75f)});
        }
        if (Object* lesson = run->world.scenes.FindObject("Book"))
            displays.push_back(GetScreenRect(UiRect::Of(*lesson)));
        return displays;
    }

    // Tests two points for each cell that the element fills: the one on the ground and the one at
    // the top of its figure. Both have to lie on the screen and outside the given displays. A
    // display that covers just the middle of a figure goes unnoticed, and a figure without height
    // has its ground point tested twice.
    bool CanBeSeen(const CellElement& element, const std::vector<Rect>& displays) {
        for (const Ref<Cell>& cell : element.AllCells())
            for (const float height : {0.0f, std::max(0.0f, FigureBounds(element).Max().y)}) {
                // Height is added on z, since the field itself spreads over the other two axes.
                const glm::vec3 point =
                    element.CurrentGrid()->WorldPointForCell(*cell) + glm::vec3(0, 0, height);
                const glm::vec2 place = Camera::Main()->WorldToScreen(point);
                auto hasIt = [place](const Rect& area) { return area.Contains(place); };
                if (!hasIt({{0, 0}, run->world.Part<Screen>().Pixels()}) ||
                    std::ranges::any_of(displays, hasIt))
                    return false;
            }
        return true;
    }

    /// All corners of the field, and where heads are or could be, in pixels.
    std::vector<glm::vec2> FieldOnScreen() {
        const Grid& grid = *Battle().CurrentGrid();
        std::vector<glm::vec2> places;
        for (int x = 0; x < grid.Size().x; ++x)
            for (int y = 0; y < grid.Size().y; ++y) {
                const Cell& cell = grid.CellAt({x, y});
                // Disabled cells aren't part of the field, and counting them would make it seem
                // larger than what the camera has to show.
                if (!cell.enabled) continue;
                const bool hasWall = std::ranges::any_of(
                    cell.Elements(), [](const Ref<CellElement>& one) { return one->Get<WallLook>(); });
                // Four points around the middle of the cell, with 1.28 as half of a cell's width
                // of 2.56. Above a cell without a wall the point lies at 2.2, because somebody's
                // head could appear there; above a wall 0.9 is enough.
                for (const glm::vec2 part :
                     {glm::vec2(-1.28f, 0), {1.28f, 0}, {0, -0.9f}, {0, hasWall ? 0.9f : 2.2f}})
                    places.push_back(Camera::Main()->WorldToScreen(grid.WorldPointForCell(cell) +
                                                                   glm::vec3(part.x, 0, part.y)));
            }
        for (const Ref<CellElement>& element : Battle().AllElements()) {
            if (element->CurrentGrid() != &grid || !element->Is(ElementKind::Player | ElementKind::Enemy))
                continue;
            const Rect shape = FigureBounds(*element);
            // Fractions of the figure's bounds that cut off the upper corners, where there is
            // seldom anything to see. Bounds from (-1, 0) with a size of (2, 3) give the sides
            // (-1, 1.2) and (1, 1.2), and near the top (-0.7, 2.7) and (0.7, 2.7).
            for (const glm::vec2 part : {glm::vec2(0, 0.4f), {1, 0.4f}, {0.15f, 0.9f}, {0.85f, 0.9f}}) {
                const glm::vec2 place = shape.min + part * shape.size;
                places.push_back(Camera::Main()->WorldToScreen(grid.WorldPointForCell(*element->MainCell()) +
                                                               glm::vec3(place.x, 0, place.y)));
            }
        }
        return places;
    }

    /// Doesn't work during a lesson, which keeps the note shut.
    Object& OpenNote() {
        Object& list = *run->world.scenes.FindObject("Interface")->Find("Objectives");
        // Goes through the handler of the button, as a player would, and then waits 40 frames,
        // because the displays are measured right afterwards and the note has to lie where it will
        // stay.
        list.Get<UIObjectivesList>()->ClickOnObjectiveButton();
        run->RunFrames(40);
        EXPECT_TRUE(list.Find("Note")->IsActive());
        return *list.Find("Note");
    }

    /// Starts the first turn of a level in Vorn's chapter.
    void PlanOnPhone(int level) {
        // The level counts from 0. With PlayTurns(0) nobody has moved yet when the test begins.
        EnterBedroom();
        Hold(phone);
        EnterLevel(*Catalog::Current().Settings()->chapters[1]->levels[level]);
        PlayTurns(0);
    }

    /// Whether the field would still fit between the displays if it were this many cells larger.
    bool HasRoomForMore(float cells) {
        // Enlarges the outline of the field and slides it over the screen until no point of it
        // lies in a cover. The passing covers are read but don't count. Finding a place proves
        // that there is room; finding none only says so within the width of a step.
        const glm::vec2 screen = run->world.Part<Screen>().Pixels();
        std::vector<Rect> covers, passing;
        run->world.Part<FieldCovers>().Read(covers, passing);
        std::vector<glm::vec2> places = FieldOnScreen();
        glm::vec2 min(INFINITY), max(-INFINITY);
        for (const glm::vec2 place : places)
            min = glm::min(min, place), max = glm::max(max, place);
        // The camera's size is half the height of the view in world units. With 720 pixels and a
        // size of 9 a cell is 2.56 * 360 / 9 = 102.4 pixels wide. For 1.1 cells more, a field
        // whose longer side has 1126.4 pixels grows by the factor 1.1; the shorter side gains
        // less, in proportion.
        const float cell = 2.56f * screen.y / 2 / Camera::Main()->size;
        const float growth = 1 + cells * cell / std::max(max.x - min.x, max.y - min.y);
        // From here on the places count from the lower left corner of the field, so that adding x
        // and y below moves the whole field there.
        for (glm::vec2& place : places)
            place = (place - min) * growth;
        const float border = screen.y / 40;
        // The farthest position of that corner. On 1280 pixels, with a border of 18 and a grown
        // field of 1100, x runs from 18 to 162. If the field has become too large for the screen,
        // room is less than border, the loops don't run and the answer is no.
        const glm::vec2 room = screen - border - (max - min) * growth;
        auto isFree = [&](glm::vec2 place) {
            return std::ranges::none_of(covers, [&](const Rect& cover) {
                return Rect{cover.min - border, cover.size + 2 * border}.Contains(place);
            });
        };
        const float step = screen.y / 60;
        for (float x = border; x <= room.x; x += step)
            for (float y = border; y <= room.y; y += step) {
                const auto hidden = std::ranges::find_if_not(
                    places, [&](glm::vec2 place) { return isFree(place + glm::vec2(x, y)); });
                if (hidden == places.end()) return true;
                // The point that was covered here will probably be covered one step further too,
                // so it is tested first next time. The order of the points has no other meaning.
                std::swap(*hidden, places.front());
            }
        return false;
    }

    /// Checks the heroes, everybody who can soon reach them, and the exits.
    std::string WhoIsHidden() {
        // Distance in cells, across plus up: an enemy 4 across and 2 up from a hero matters, one
        // at 4 and 3 doesn't. The heroes matter in any case, being at distance 0 from themselves,
        // and enabled exits count however far away they are.
        constexpr int soon = 6;
        const Battleground& battle = Battleground::Current();
        const std::vector<Rect> displays = Displays();
        std::string hidden;
        for (const Ref<CellElement>& element : battle.AllElements()) {
            auto isNear = [&](const Ref<PlayerElement>& hero) {
                return hero && GridTraversal::ManhattanDistance(*hero, *element) <= soon;
            };
            const bool matters = (dynamic_cast<IEndLevel*>(element.Get()) && element->MainCell()->enabled) ||
                                 (element->Is(ElementKind::Player | ElementKind::Enemy) &&
                                  std::ranges::any_of(battle.heroes.All(), isNear));
            // Names are gathered instead of a mere yes or no, so that a failed comparison with the
            // empty string tells who was hidden.
            if (matters && !CanBeSeen(*element, displays)) hidden += element->Owner().Name() + " ";
        }
        return hidden;
    }
};

TEST_F(FramingTest, ShowsEverybodyImportantInEveryLevel) {
    const char *pictures = std::getenv("PICTURES"), *turns = std::getenv("TURNS");
    EnterBedroom();
    std::optional<Window> window;
    // There is a window only if pictures are wanted. It draws just for the frame that is saved and
    // is switched off again before the next level is played.
    if (pictures) window.emplace(WindowOptions{.title = "", .isOffscreen = true});
    for (const Device& device : {small, usual, wide, narrow, phone})
        for (const auto& chapter : Catalog::Current().Settings()->chapters)
            for (const Ref<BattleLevel>& level : chapter->levels) {
                const std::string name = std::filesystem::path(level->blueprint.path).stem();
                if (!IsWanted("DEVICES", device.name) || !IsWanted("LEVELS", name)) continue;
                Hold(device);
                if (window) window->SetDrawsOffscreen(false);
                EnterLevel(*level);
                PlayTurns(turns ? std::atoi(turns) : 0);
                EXPECT_EQ(WhoIsHidden(), "") << "in " << name << " on the " << device.name << " screen";
                const float size = Camera::Main()->size;
                // At the smallest zoom size the camera can't come nearer, so free room is no
                // mistake there. The one percent absorbs rounding: with a minimum of 5, the check
                // begins above 5.05.
                if (size > CameraMovementManagerXZ::Instance()->zoomSizeMin * 1.01f)
                    EXPECT_FALSE(HasRoomForMore(1.1f))
                        << name << " is small on the " << device.name << " screen";
                // A lesson would keep the note shut, so lessons are off while it is opened and
                // measured, and on again before the next level.
                Object& lessons = *run->world.scenes.FindObject("Lessons");
                lessons.SetActive(false);
                OpenNote();
                EXPECT_EQ(WhoIsHidden(), "")
                    << "in " << name << " on the " << device.name << " screen, by the open note";
                lessons.SetActive(true);
                if (!window) continue;
                window->SetDrawsOffscreen(true);
                run->RunFrames(1);
                window->SavePicture(std::string(pictures) + "/" + device.name + "-" + name + ".png");
            }
    // Otherwise the window would live until the end of the test, longer than the game.
    window.reset();
    EndGame();
}

TEST_F(FramingTest, NothingOfABossFightLiesBelowADisplayOnANarrowScreen) {
    EnterBedroom();
    Hold(narrow);
    for (const auto& chapter : Catalog::Current().Settings()->chapters) {
        EnterLevel(*chapter->levels.back());
        // Only chapters whose last level has a boss are measured. Unlike WhoIsHidden, this takes
        // the whole outline of the field and asks for not a single covered point.
        if (!Battleground::Current().Boss()) continue;
        PlayTurns(0);
        std::vector<Rect> covers, passing;
        run->world.Part<FieldCovers>().Read(covers, passing);
        const int hidden = std::ranges::count_if(FieldOnScreen(), [&](glm::vec2 place) {
            return std::ranges::any_of(covers, [&](const Rect& cover) { return cover.Contains(place); });
        });
        EXPECT_EQ(hidden, 0) << chapter->identifier;
    }
    EndGame();
}

/// As when the game and something else share the screen.
TEST_F(FramingTest, TheStepsLieBesideTheHourglassInAHighWindow) {
    EnterBedroom();
    // Higher than it is wide, so the displays along the edge have little width to share. The right
    // edge of the counter has to end before the left edge of the button begins.
    Hold({"high", {960, 1080}, 1, 0});
    EnterLevel(*Catalog::Current().Settings()->chapters[1]->levels[1]);
    PlayTurns(0);
    const Object& interface = *run->world.scenes.FindObject("Interface");
    EXPECT_LT(GetScreenRect(UiRect::Of(*interface.Find("Heroes/Counters/Other"))).Max().x,
              GetScreenRect(UiRect::Of(*interface.Find("End turn"))).min.x);
    EndGame();
}

TEST_F(FramingTest, StaysWhereItIsWhenAVisibleHeroIsSelected) {
    PlanOnPhone(2);
    const auto& camera = *CameraMovementManagerXZ::Instance();
    const glm::vec2 place = camera.Place();
    const float size = camera.Size();
    for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All()) {
        Battleground::Current().Commander()->SetSelected(hero.Get());
        run->RunFrames(40);
        // Compared exactly and not within a tolerance: for a hero who is in view already the
        // camera may not begin to move at all.
        EXPECT_EQ(camera.Place(), place) << hero->Owner().Name();
        EXPECT_EQ(camera.Size(), size) << hero->Owner().Name();
    }
    EndGame();
}

TEST_F(FramingTest, KeepsTheZoomOfThePlayerInEachTurn) {
    EnterBedroom();
    EnterLevel(*Catalog::Current().Settings()->chapters[1]->levels[1]);
    PlayTurns(0);
    const auto& camera = *CameraMovementManagerXZ::Instance();
    auto scroll = [&](float lines) {
        run->world.Part<Devices>().Scroll({0, lines});
        run->RunFrames(2);
    };
    const float usual = camera.Size();
    // A smaller size is a nearer view: from 10 the wheel turns until 6.5 or less is reached. The
    // level has to allow that zoom, as nothing else ends the loop.
    while (camera.Size() > usual * 0.65f)
        scroll(1);
    const float chosen = camera.Size();
    // A touch of the gamepad between the turns, so that the chosen zoom has to outlast a change of
    // device.
    run->world.Part<Devices>().Press(GamepadControl::South);
    run->RunFrames(2);
    run->world.Part<Devices>().Release(GamepadControl::South);
    PlayTurns(1);
    EXPECT_NEAR(camera.Size(), chosen, 0.1f) << "also with another device";
    for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All()) {
        // Pushes the hero out of view first; without this the selection would have nothing to
        // bring back, which the assertion makes sure of.
        PlayerTurnCamera::Main()->DirectPan({20, 0});
        ASSERT_FALSE(camera.Shows(*hero));
        Battleground::Current().Commander()->SetSelected(hero.Get());
        run->RunFrames(40);
        EXPECT_TRUE(camera.Shows(*hero)) << hero->Owner().Name();
        EXPECT_NEAR(camera.Size(), chosen, 0.1f) << hero->Owner().Name();
    }
    // Scrolling out this far gives up the chosen zoom, and the next turn must begin with the usual
    // view of the field.
    for (int i = 0; i < 20; ++i)
        scroll(-1);
    PlayTurns(1);
    EXPECT_NEAR(camera.Size(), usual, 0.1f) << "the player sees the whole field again";
    EndGame();
}

TEST_F(FramingTest, LiesStillWhileSomebodyPlansAndLooksAtTheNote) {
    PlanOnPhone(0);
    const auto& camera = *CameraMovementManagerXZ::Instance();
    const glm::vec2 place = camera.Place();
    for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All()) {
        const Object& note = OpenNote();
        Battleground::Current().Commander()->SetSelected(hero.Get());
        run->RunFrames(1);
        // A step upwards or downwards is enough to begin a plan. The note has to fold away for
        // that, but the camera must not use the room this frees.
        hero->gamepad.OnMove({0, -1});
        hero->gamepad.OnMoveEnd();
        run->RunFrames(40);
        EXPECT_FALSE(note.IsActive()) << "it lies over their hitpoints";
        EXPECT_EQ(camera.Place(), place);
    }
    EndGame();
}

TEST_F(FramingTest, TheWinnersStayVisibleWhileTheNoteIsTicked) {
    EnterBedroom();
    for (const Device& device : {narrow, phone}) {
        Hold(device);
        EnterLevel(*Catalog::Current().Settings()->chapters[1]->levels[0]);
        SkilledPlayer player(1);
        // Asserted, because the rest only makes sense on the screen after a victory. The displays
        // are read anew for each hero while the note is open.
        ASSERT_EQ(PlayLevel(player).end, End::Won);
        run->RunFrames(60);
        EXPECT_TRUE(run->world.scenes.FindObject("Interface")->Find("Objectives/Note")->IsActive());
        for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All())
            EXPECT_TRUE(CanBeSeen(*hero, Displays())) << hero->Owner().Name() << " on the " << device.name;
    }
    EndGame();
}

TEST_F(FramingTest, SpeechBubblesHideNoHeads) {
    EnterBedroom();
    Hold(phone);
    const DialogueSystem& dialogues = *DialogueSystem::Instance();
    // Hands the speech to the ordinary windows, so that real bubbles appear. No turn is played in
    // this test, so the opening dialogue is still on the screen when they are measured.
    dialogues.Runner().SetViews({dialogues.Windows().begin(), dialogues.Windows().end()});
    for (const auto& chapter : Catalog::Current().Settings()->chapters) {
        EnterLevel(*chapter->levels.front());
        run->RunFrames(60);
        std::vector<Rect> covers, bubbles;
        run->world.Part<FieldCovers>().Read(covers, bubbles);
        // Without a bubble the checks below would pass and prove nothing.
        EXPECT_FALSE(bubbles.empty()) << chapter->identifier;
        for (const Ref<CellElement>& element : Battleground::Current().AllElements())
            if (element->Is(ElementKind::Player | ElementKind::Enemy) && FigureBounds(*element).size.y > 0)
                EXPECT_TRUE(CanBeSeen(*element, bubbles))
                    << element->Owner().Name() << " in " << chapter->identifier;
    }
    EndGame();
}

/// Even if they fall at the edge, beside each other or far apart.
TEST_F(FramingTest, TheQuestionAfterADefeatHidesNeitherTheHeroesNorTheirVisitor) {
    EnterBedroom();
    DialogueSystem& dialogues = *DialogueSystem::Instance();
    Object& answers = *dialogues.Owner().Find("Menu/Edge/Safe/Answers");
    // Kept aside with the answers added, because the quick reader is the only view until the first
    // turn and these take over just before the defeat.
    std::vector<Ref<DialogueView>> windows(dialogues.Windows().begin(), dialogues.Windows().end());
    windows.push_back(answers.Get<DialogueOptions>());
    for (const Device& device : {usual, wide, narrow, phone})
        for (const bool areTogether : {true, false}) {
            SCOPED_TRACE(std::string(device.name) + (areTogether ? ", together" : ", apart"));
            Hold(device);
            dialogues.Runner().SetViews({dialogues.Get<QuickReader>()});
            EnterLevel(*Catalog::Current().Settings()->chapters[1]->levels[0]);
            PlayTurns(0);
            Battleground& battle = Battleground::Current();
            const Grid& grid = *battle.CurrentGrid();
            // Takes the free, enabled cell with the largest x in the world; among equals the first
            // one found stays. When the second hero is placed, the first already fills his cell,
            // so the next best one is taken. At least one cell has to be free.
            auto putAtTheRight = [&](PlayerElement& hero) {
                Cell* place = nullptr;
                float farthest = -INFINITY;
                for (int x = 0; x < grid.Size().x; ++x)
                    for (int y = 0; y < grid.Size().y; ++y) {
                        Cell& cell = grid.CellAt({x, y});
                        const float right = grid.WorldPointForCell(cell).x;
                        if (!cell.enabled || cell.ElementCount() > 0 || right <= farthest) continue;
                        farthest = right;
                        place = &cell;
                    }
                Teleport(hero, *place);
            };
            putAtTheRight(*battle.QuibPlayer());
            if (areTogether) putAtTheRight(*battle.ZendriPlayer());

            dialogues.Runner().SetViews(windows);
            battle.QuibPlayer()->ReceiveAttack({.damage = 9999});
            // Continues the dialogue until the second answer is there, for at most 40 * 20 = 800
            // frames, so a dialogue that hangs fails the checks instead of blocking the tests.
            for (int i = 0; i < 40 && !answers.Find("Second")->IsActiveInTree(); ++i) {
                run->RunFrames(20);
                if (dialogues.CanBeContinued())
                    dialogues.ContinueButton(DialogueSystem::Press::IgnoresInputLock);
            }
            run->RunFrames(60);
            std::vector<Rect> displays, covers;
            // Only the second list, with the bubbles, is measured here, together with the two
            // answers.
            run->world.Part<FieldCovers>().Read(covers, displays);
            for (const char* name : {"First", "Second"})
                displays.push_back(GetScreenRect(UiRect::Of(*answers.Find(name))));
            for (const Ref<PlayerElement>& hero : battle.heroes.All())
                EXPECT_TRUE(CanBeSeen(*hero, displays)) << hero->Owner().Name();
            const Object* visitor = run->world.scenes.FindObject("Helper");
            ASSERT_TRUE(visitor);
            // Points in the visitor's own coordinates, one at the origin and one up on either
            // side, so turning or moving the visitor takes them along.
            for (const glm::vec3 part : {glm::vec3(0), {-0.9f, 0.6f, 0}, {0.6f, 1, 0}}) {
                const glm::vec2 place = Camera::Main()->WorldToScreen(visitor->transform.ToWorld(part));
                auto hasIt = [place](const Rect& area) { return area.Contains(place); };
                EXPECT_TRUE(hasIt({{0, 0}, device.pixels}) && std::ranges::none_of(displays, hasIt));
            }
        }
    EndGame();
}

}  // namespace
}  // namespace quib
