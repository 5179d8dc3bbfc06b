/*
 * Writes small levels and elements as JSON files, loads them as scenes and checks what the grid
 * builder makes of them. A drawing gives the cells, its legend says what each character stands
 * for, and links join senders and recipients by those characters. A signal type made for these
 * tests writes its connections to a shared text instead of connecting anything. Mistakes in the
 * data are compared as exact messages, along with proof that the rest of the level was still
 * built.
 */
#include "battle/grid/field/GridBuilder.h"

#include "battle/grid/TestBattle.h"
#include "battle/grid/signals/SignalType.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

class Hero : public CellElement {
public:
    // The tests expect a hero under the "Players" object and no second hero beside it in a cell.
    ElementKind Kinds() const override { return ElementKind::Player; }
    void SetDirection(glm::ivec2 value) override { direction = value; }

    glm::ivec2 direction{0};

    BOOST_DESCRIBE_CLASS(Hero, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Hero)

class Door : public CellElement {
    BOOST_DESCRIBE_CLASS(Door, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Door)

class Faulty : public CellElement {
protected:
    // Fails while the builder is putting it on the grid, at a point where the cells after it are
    // still to be filled.
    void OnAddedToGrid() override { throw std::runtime_error("it can't stand it here"); }

    BOOST_DESCRIBE_CLASS(Faulty, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Faulty)

std::string links;

// Gives "hero[Cell 0x0]" for an element and "level" for anything else. An element must be in a
// cell, because its main cell is used unchecked.
std::string NameOf(Tracked& thing) {
    auto* element = dynamic_cast<CellElement*>(&thing);
    return element ? element->Owner().Name() + element->MainCell()->Text() : "level";
}

// Initialising this constant registers the signal before the tests run, so that levels can name
// it. Heroes can send it and doors can receive it, which lets the builder pass over walls in the
// same cell.
const bool isKnockRegistered = AddSignalType({
    .name = "KnockSignal",
    .canSend = [](const Tracked& sender) { return dynamic_cast<const Hero*>(&sender) != nullptr; },
    .canReceive = [](const Tracked& recipient) { return dynamic_cast<const Door*>(&recipient) != nullptr; },
    .connect = [](Tracked& sender,
                  Tracked& recipient) { links += NameOf(sender) + " to " + NameOf(recipient) + "\n"; },
    .disconnect = [](Tracked&, Tracked&) {},
    .levelRecipient = []() -> Tracked* { return dynamic_cast<Tracked*>(GridBattle::Main()); },
});

class GridBuilderTest : public FileTest {
protected:
    void SetUp() override {
        for (const char* name : {"hero", "door", "wall"})
            Write(std::string(name) + ".json", ElementText(name));
        links.clear();
    }

    static std::string ElementText(std::string name) {
        // Only the hero and the door need classes of their own. Other names give a plain element
        // that can neither send nor receive the signal.
        const std::string className = name == "hero" ? "Hero" : name == "door" ? "Door" : "CellElement";
        return R"({"name": ")" + name + R"(", "components": [{"class": ")" + className + R"("}]})";
    }

    /// Loads a level with these blueprint fields.
    Grid& Load(const std::string& blueprint) {
        // The argument is put inside the component's braces, so it must be a list of fields
        // without braces around it. The grid finds its blueprint by the name of the object they
        // share.
        Write("level.json", R"([{"name": "Level", "components": [{"class": "GridBlueprint", )" + blueprint +
                                R"(}, {"class": "Grid", "blueprint": "Level"}]}])");
        world.scenes.Load("level.json");
        RunFrames(1);
        battle.grid = world.scenes.FindFirst<Grid>();
        return *battle.grid;
    }

    /// The names of a cell's elements, oldest first: "hero hero".
    static std::string At(Grid& grid, glm::ivec2 coords) {
        std::string names;
        for (const Ref<CellElement>& element : grid.CellAt(coords).Elements())
            names += (names.empty() ? "" : " ") + element->Owner().Name();
        return names;
    }

    // Made with the fixture, before a level is loaded, because elements are entered in the battle
    // while the grid is being built.
    TestBattle& battle = Make<TestBattle>("Battle");
};

TEST_F(GridBuilderTest, BuildsTheDrawnField) {
    Grid& grid = Load(R"("noAutoWinDestination": true, "field": ["#.", " Hb", "#"], "legend": {
        "#": {"elements": ["wall.json"]},
        "b": {"cellEnabled": false, "elements": ["wall.json", {"class": "CellElementGroup", "items": [
            {"element": "door.json"}]}]},
        "H": {"elements": ["hero.json"], "elementDirection": [-1, 0]}})");
    // The longest row gives the width. Rows are drawn from the top down while y grows upwards, so
    // "#." is row 2 and the lone "#" is row 0.
    EXPECT_EQ(grid.Size(), glm::ivec2(3, 3));
    EXPECT_EQ(At(grid, {0, 0}), "wall");
    EXPECT_EQ(At(grid, {0, 2}), "wall");
    // The wall is named directly and the door comes out of a group, yet both end up in the cell in
    // the order of the legend.
    EXPECT_EQ(At(grid, {2, 1}), "wall door");
    EXPECT_FALSE(grid.CellAt({2, 1}).enabled);
    EXPECT_FALSE(grid.CellAt({0, 1}).enabled) << "a hole";
    // A dot is an empty cell that can be entered, unlike a space, which leaves a hole.
    EXPECT_TRUE(grid.CellAt({1, 2}).enabled);
    EXPECT_FALSE(grid.CellAt({2, 0}).enabled) << "what a short row leaves out";

    auto& hero = static_cast<Hero&>(*grid.CellAt({1, 1}).Elements().front());
    EXPECT_EQ(hero.direction, glm::ivec2(-1, 0));
    EXPECT_EQ(hero.Owner().Parent()->Name(), "Players");
    EXPECT_EQ(hero.Owner().transform.LocalPosition(), grid.LocalPointForCell({1, 1}));
    // Two walls for "#", a wall and a door for "b", and the hero make five.
    EXPECT_EQ(battle.AllElements().size(), 5u);
    EXPECT_TRUE(grid.blueprint->noAutoWinDestination);
    EXPECT_TRUE(grid.CellAt({0, 0}).Elements().front()->TemplateOrGroup() ==
                Assets::Get<Object>("wall.json"));
}

TEST_F(GridBuilderTest, LinksSendersToTheFirstRecipientInEachCell) {
    Load(R"("field": ["Hh.DdD"], "legend": {
        "H": {"elements": ["wall.json", "hero.json"]}, "h": {"elements": ["hero.json"]},
        "D": {"elements": ["wall.json", "door.json", "door.json"]}, "d": {"elements": ["door.json"]}},
        "links": [{"from": "Hh", "signal": "KnockSignal", "to": "d"},
                  {"from": "h", "signal": "KnockSignal", "to": "D"},
                  {"from": "H", "signal": "KnockSignal", "to": "level"}])");
    // The first link has two senders and one recipient, the second one sender and two recipients,
    // and the last goes to the level: 2 + 2 + 1 lines. "D" holds two doors but gets one line per
    // cell, and the wall listed before the hero or door is skipped.
    EXPECT_EQ(links,
              "hero[Cell 0x0] to door[Cell 4x0]\n"
              "hero[Cell 1x0] to door[Cell 4x0]\n"
              "hero[Cell 1x0] to door[Cell 3x0]\n"
              "hero[Cell 1x0] to door[Cell 5x0]\n"
              "hero[Cell 0x0] to level\n");
}

TEST_F(GridBuilderTest, ALinkCanMeanOneOfSeveralInACell) {
    Write("elf.json", R"({"name": "elf", "components": [{"class": "Hero"}]})");
    Write("gate.json", R"({"name": "gate", "components": [{"class": "Door"}]})");
    Load(R"("field": ["He.D"], "legend": {"H": {"elements": ["hero.json"]}, "e": {"elements": ["elf.json"]},
        "D": {"elements": ["door.json", "gate.json"]}},
        "links": [{"from": "He", "signal": "KnockSignal", "to": "D", "element": "elf.json",
                   "recipient": "gate.json"}])");
    // "element" and "recipient" narrow the link to one file each. The hero in "H" could send too
    // but isn't an elf, and the door is passed over although it comes before the gate.
    EXPECT_EQ(links, "elf[Cell 1x0] to gate[Cell 3x0]\n");
}

TEST_F(GridBuilderTest, ALinkMeansTheElementDrawnInItsCell) {
    Write("giant.json", R"({"name": "giant", "components": [{"class": "Hero", "multiCell": [[-1, 0]]}]})");
    // Drawn in [Cell 1x0], the giant also reaches into the hero's cell on its left. It must not
    // count as a sender for "H", since the drawing puts it under "G".
    Load(R"("field": ["HG.D"], "legend": {"H": {"elements": ["hero.json"]}, "G": {"elements": ["giant.json"]},
        "D": {"elements": ["door.json"]}}, "links": [{"from": "H", "signal": "KnockSignal", "to": "D"}])");
    EXPECT_EQ(links, "hero[Cell 0x0] to door[Cell 3x0]\n");
}

TEST_F(GridBuilderTest, MistakesDontAffectTheRestOfTheLevel) {
    Grid& grid = Load(R"("field": ["H?n.D!"], "legend": {"!": {},
        "H": {"elements": ["hero.json", "hero.json", "door.json"]}, "n": {"elements": ["none.json", "wall.json"]},
        "D": {"elements": ["door.json"]}},
        "links": [{"from": "H", "signal": "KnockSignal", "to": "n"}, {"from": "H", "signal": "Nonsense", "to": "D"},
                  {"from": "x", "signal": "KnockSignal", "to": "D"}, {"from": "H", "signal": "DeathSignal", "to": "D"},
                  {"from": "H", "signal": "KnockSignal", "to": "D"}])");
    // The second hero is turned away, but the door listed after it still gets its place.
    EXPECT_EQ(At(grid, {0, 0}), "hero door");
    EXPECT_EQ(At(grid, {2, 0}), "wall");
    // Of the five links only the last one is sound, and the four failures before it don't keep it
    // from being made.
    EXPECT_EQ(links, "hero[Cell 0x0] to door[Cell 4x0]\n");
    // The order is part of the check: first what can't be read, then the cells from left to right,
    // then the links as listed. An empty legend entry such as "!" is reported like a missing one.
    EXPECT_EQ(TakeErrors(),
              "none.json: can't be read; level.json: Level: GridBlueprint.legend.n.elements #1 wants it\n"
              "level.json: Level: GridBlueprint.legend.n.elements #1: there is no \"none.json\"\n"
              "level.json: Level: \"H\" in [Cell 0x0]: there is no room for hero beside another hero\n"
              "level.json: Level: \"?\" in [Cell 1x0]: the legend doesn't say what that is\n"
              "level.json: Level: \"!\" in [Cell 5x0]: the legend doesn't say what that is\n"
              "level.json: Level: \"H\" in [Cell 0x0]: Could not find recipient for signal KnockSignal from "
              "hero to \"n\"\n"
              "level.json: Level: link from \"H\" to \"D\": there is no signal \"Nonsense\"\n"
              "level.json: Level: link from \"x\" to \"D\": there is no \"x\" in the drawing\n"
              "level.json: Level: link from \"H\" to \"D\": nothing there sends a DeathSignal, only a "
              "KnockSignal\n");
}

TEST_F(GridBuilderTest, AMistakeInAnElementsFieldsIsSaidWithItsPlace) {
    Load(R"("field": ["H"], "legend": {"H": {"elements": ["hero.json"], "components": [{"class": 5}]}})");
    const std::string errors = TakeErrors();
    // Only the beginning is compared, which is the part that leads to the mistake: file, object
    // and legend entry.
    EXPECT_TRUE(errors.starts_with("level.json: Level: GridBlueprint.legend.H")) << errors;
}

/// Also for levels nested in another file. Each mistake is reported once.
TEST_F(GridBuilderTest, MistakesAreSaidOnceAndWithTheFileInWhichTheyStand) {
    Write("plain.json", R"({"name": "plain"})");
    Write("arena.json",
          R"({"name": "Field", "components": [{"class": "GridBlueprint", "field": ["pp??", "HD\u00e4"],
        "legend": {"p": {"elements": ["plain.json"]}, "D": {"elements": ["door.json"]},
                   "H": {"elements": ["hero.json"], "elementDirection": [1, 1]}}}]})");
    // The blueprint comes from the template, so messages must name arena.json and its object
    // "Field", not level.json and "Level".
    Write("level.json", R"([{"template": "arena.json", "name": "Level", "components": [
        {"class": "Grid", "blueprint": "Level"}]}])");
    world.scenes.Load("level.json");
    RunFrames(1);
    battle.grid = world.scenes.FindFirst<Grid>();
    // The character that can't be used costs only its own cell: the door before it in the same row
    // is in place.
    EXPECT_EQ(At(*battle.grid, {1, 0}), "door");
    // "p" and "?" are each drawn twice but reported once, with the first cell. The upper row is y
    // = 1, hence [Cell 0x1] and [Cell 2x1].
    EXPECT_EQ(
        TakeErrors(),
        "arena.json: Field: field: only plain letters and signs can stand for cells, unlike in \"HD\u00e4\"\n"
        "arena.json: Field: \"p\" in [Cell 0x1]: plain is no element\n"
        "arena.json: Field: \"?\" in [Cell 2x1]: the legend doesn't say what that is\n"
        "arena.json: Field: \"H\" in [Cell 0x0]: hero can't look there: elementDirection is one step\n");
    battle.grid->blueprint->field = {"", ""};
    // Switching the grid off and on builds it again from the changed field. Two empty rows hold no
    // cells, so that is the single complaint, and it still names the file.
    battle.grid->SetEnabled(false);
    battle.grid->SetEnabled(true);
    EXPECT_EQ(TakeErrors(), "arena.json: Field: field: there are no cells\n");
}

TEST_F(GridBuilderTest, AFaultyElementCostsOnlyItself) {
    Write("faulty.json", R"({"components": [{"class": "Faulty"}]})");
    Grid& grid = Load(R"("field": ["FD"], "legend": {"F": {"elements": ["faulty.json"]},
        "D": {"elements": ["door.json"]}})");
    // The exception is caught for the one element, so the door in the next cell is still built.
    EXPECT_EQ(At(grid, {1, 0}), "door");
    EXPECT_EQ(TakeErrors(), "Level: GridBlueprint, [Cell 0x0]: it can't stand it here\n");
}

TEST_F(GridBuilderTest, TheSameLevelCanBePlayedTwiceInARow) {
    const std::string level = R"("field": ["H.D"], "legend": {"H": {"elements": ["hero.json"]},
        "D": {"elements": ["door.json"]}})";
    Load(level);
    world.scenes.Unload("level.json");
    RunFrames(2);
    // Unloading must leave nothing behind in the battle, or the second round would count old
    // elements as well.
    EXPECT_TRUE(battle.AllElements().empty());
    EXPECT_FALSE(battle.grid);

    Grid& grid = Load(level);
    EXPECT_EQ(battle.AllElements().size(), 2u);
    // Deactivating has to clear what was built. Otherwise activating would add a second set,
    // giving four elements instead of two and more children than before.
    grid.Owner().SetActive(false);
    grid.Owner().SetActive(true);  // rebuilds the level
    EXPECT_EQ(battle.AllElements().size(), 2u);
    EXPECT_EQ(At(grid, {0, 0}), "hero");
    EXPECT_EQ(grid.Owner().Children().size(), 5u);
}

TEST_F(GridBuilderTest, WithoutABlueprintThereIsNoGrid) {
    auto& grid = Make<Grid>("Field");
    // A grid without a blueprint reports the error and switches itself off instead of throwing.
    EXPECT_FALSE(grid.IsEnabled());
    EXPECT_EQ(TakeErrors(), "Grid has no Blueprint set (on Field)\n");
}

}  // namespace
}  // namespace quib
