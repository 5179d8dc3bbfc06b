/*
 * Drives the running game through bedroom, battles and title as a player would, then checks what
 * was logged, loaded and saved. A test begins with EnterBedroom and then triggers things by name,
 * finger or direct call. It lets frames pass with RunFrames, WaitFor or RunToDecision before it
 * looks at the result, because loads and dialogues need frames to proceed. QuickReader's settings
 * are static and stand in for the person who reads and answers, so a test sets them before the
 * dialogue they should affect. Spoken lines are checked through the log, which a Listener
 * collects. EndGame closes a session, after which EnterBedroom may begin another.
 */
#include <algorithm>
#include <glm/common.hpp>
#include <sstream>

#include "adventure/Adventurer.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "app/player/PlayerTest.h"
#include "battle/grid/elements/WinReceiver.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/basics/Random.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"
#include "engine/locales/Locales.h"
#include "engine/ui/UiRect.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UILevelMapButton.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

/// The campaign, as far as it can be played.
class CampaignTest : public PlayerTest {
protected:
    // Joins the text of every log message, whatever its level, into one string, so that a test can
    // search for a spoken line. It hears only what is logged during its own lifetime, and its
    // destructor takes back exactly the subscription that the constructor made.
    struct Listener : Tracked {
        Listener() { OnLogged().Subscribe(this, &Listener::Hear); }
        ~Listener() { OnLogged().Unsubscribe(this, &Listener::Hear); }
        void Hear(LogLevel, std::string_view text) { heard += std::string(text) + "\n"; }
        std::string heard;
    };

    // Looks in the room that is current at the moment of the call and checks no step on the way. A
    // room must therefore have been entered, and the name must exist below its "Things". Call it
    // again after a change of scene instead of keeping the reference.
    static AdventureHotspot& Thing(const std::string& name) {
        Object* thing = Adventurer::Main()->CurrentRoomInstance()->Owner().Find("Things")->Find(name);
        return *thing->Get<AdventureHotspot>();
    }

    // Counts steps along the grid's axes, so a monster at an offset of (2, 2) is 4 away and loses
    // to one at (3, 0). On a tie the earlier element stays, because the comparison is strict. The
    // result is null when no enemy is left.
    static CellElement* NearestMonster(PlayerElement& hero) {
        CellElement* nearest = nullptr;
        auto distance = [&](CellElement& one) { return GridTraversal::ManhattanDistance(one, hero); };
        for (const Ref<CellElement>& element : Battle().AllElements())
            if (element->Is(ElementKind::Enemy) && (!nearest || distance(*element) < distance(*nearest)))
                nearest = element.Get();
        return nearest;
    }
    /// Replaces all monsters by one of this kind, beside the guest.
    static void LeaveOnly(const std::string& monster) {
        // The list is copied because destroying elements may change the battle's own list during
        // the loop. The references are tested for the same reason: one destruction may take a
        // later element with it.
        const std::vector<Ref<CellElement>> all = Battle().AllElements();
        for (const Ref<CellElement>& element : all)
            if (element && element->Is(ElementKind::Enemy)) element->Owner().DestroyNow();
        Grid& grid = *Battle().CurrentGrid();
        // One cell further along x: a guest at (3, 4) gets the monster at (4, 4).
        const glm::ivec2 place = Battle().ZendriPlayer()->MainCell()->coords + glm::ivec2(1, 0);
        CellElement& original = *CellElement::ToCellElement(Assets::Get<Object>(monster));
        CellElement& left = grid.InstantiateElement(original, place);
        grid.CellAt(place).AddElement(left);
        WinReceiver::Current().OnSenderConnected(dynamic_cast<ISignalSender<DeathSignal>&>(left),
                                                 true);  // so that the level isn't won yet
    }
};

// Follows the tutorial from the toy chest through its five levels and back, and uses the bed as a
// probe: its line changes once the chapter is completed.
TEST_F(CampaignTest, TheBedSpeaksAndTheChestLeadsIntoTheTutorialAndBack) {
    EnterBedroom();
    Listener log;
    Thing("bed").OnInteract(false);
    run->RunFrames(5);
    EXPECT_NE(log.heard.find("Is somebody under my bed?"), log.heard.npos) << log.heard;

    Thing("chest").OnInteract(false);
    EXPECT_GT(WaitFor("levels/tutorial-1.json"), 0);
    EXPECT_NE(log.heard.find("The toy chest is giggling."), log.heard.npos);
    EXPECT_EQ(GameManager::Current().CurrentState(), GameState::Battle);
    for (int level = 1; level <= 5; ++level) {
        const std::string scene = "levels/tutorial-" + std::to_string(level) + ".json";
        // Zero has to pass here, since the first level was already waited for above and is loaded
        // when the loop begins.
        ASSERT_GE(WaitFor(scene), 0) << scene;
        run->RunFrames(60);
        Press("Go on");
        run->RunFrames(60);
    }
    EXPECT_GE(WaitFor("scenes/bedroom.json"), 0);
    EXPECT_TRUE(SaveKeeper::Current().Save()->IsChapterCompleted("Tutorial"));
    EXPECT_EQ(GameManager::Current().CurrentState(), GameState::Adventure);
    run->RunFrames(60);
    EXPECT_NE(log.heard.find("One of them dug. Garden!"), log.heard.npos);
    // Emptied before each new use of the bed, so that a match can only come from what is said
    // afterwards.
    log.heard.clear();
    Thing("bed").OnInteract(false);
    EXPECT_NE(log.heard.find("Some of us have had a hard night."), log.heard.npos) << log.heard;
    auto& locales = run->world.Part<Locales>();
    locales.Select(*locales.Find("ja"));
    log.heard.clear();
    Thing("bed").OnInteract(false);
    EXPECT_EQ(log.heard.find("hard night"), log.heard.npos) << log.heard;
    EndGame();

    // A second session after EndGame must still know that the tutorial is completed. The bed's
    // line is expected in English again, although Japanese was selected before.
    EnterBedroom();
    log.heard.clear();
    Thing("bed").OnInteract(false);
    EXPECT_NE(log.heard.find("Some of us have had a hard night."), log.heard.npos) << log.heard;
    EndGame();
}

TEST_F(CampaignTest, LeavingWhileSomebodySpeaksEndsTheDialogue) {
    EnterBedroom();
    // Lines now take time, so after the 60 frames below the chest's dialogue is still going on
    // when the bed is used.
    QuickReader::secondsPerLine = 1;
    Listener log;
    Thing("chest").OnInteract(false);
    run->RunFrames(60);
    Thing("bed").OnInteract(false);  // no player could do this
    run->RunFrames(200);
    EXPECT_EQ(GameManager::Current().CurrentState(), GameState::Adventure) << "nobody has said yes";
    Thing("chest").OnInteract(false);
    ASSERT_GT(WaitFor("levels/tutorial-1.json"), 0);
    // Only words spoken after leaving count. The 200 frames on the title give an abandoned
    // dialogue enough time to betray itself with its next lines.
    log.heard.clear();
    GameManager::Current().LoadStartScene();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    run->RunFrames(200);
    EXPECT_EQ(log.heard.find("dessert"), log.heard.npos) << log.heard;
    EndGame();
}

/// Covers the whole way from the screen to the grid. A drag of up to two cells only turns the hero.
TEST_F(CampaignTest, AFingerDrawsAHeroesPathAndAButtonLetsHimWalkIt) {
    EnterBedroom();
    Thing("chest").OnInteract(false);
    ASSERT_GT(WaitFor("levels/tutorial-1.json"), 0);
    ASSERT_TRUE(RunToDecision());
    run->RunFrames(5);
    const PlayerElement& quib = *Battleground::Current().QuibPlayer();
    const Grid& grid = *Battleground::Current().CurrentGrid();
    const glm::ivec2 start = quib.MainCell()->coords;
    auto& devices = run->world.Part<Devices>();
    const glm::vec3 from = grid.WorldPointForCell(start);
    const glm::vec3 to = grid.WorldPointForCell(start - glm::ivec2(0, 3));
    devices.FingerDown(0, Camera::Main()->WorldToScreen(from));
    // Sends 21 positions, from 0 / 20 to 20 / 20 of the way; step 10 is the middle. The screen
    // point is worked out anew for each one, so that the finger stays above the intended place in
    // the world. The float divisor matters, as whole numbers would give 0 until the last step.
    for (int step = 0; step <= 20; ++step) {  // the camera moves during the drag
        devices.FingerMoved(0, Camera::Main()->WorldToScreen(glm::mix(from, to, step / 20.0f)));
        run->RunFrames(2);
    }
    devices.FingerUp(0, Camera::Main()->WorldToScreen(to));
    run->RunFrames(5);
    // Three cells of movement make a path of 4, because the cell on which the hero stands is
    // counted too. The next check shows that drawing the path only plans it and moves nobody.
    EXPECT_EQ(quib.plan.PathLength(), 4);
    EXPECT_EQ(quib.MainCell()->coords, start);
    const glm::vec2 hourglass = UiRect::Of(*run->world.scenes.FindObject("End turn")).Bounds().Center();
    // The button is held for 25 frames and not merely tapped, and the hero is expected at his goal
    // only at the next decision.
    devices.FingerDown(0, hourglass);
    run->RunFrames(25);
    devices.FingerUp(0, hourglass);
    run->RunFrames(30);
    ASSERT_TRUE(RunToDecision());
    EXPECT_EQ(quib.MainCell()->coords, start - glm::ivec2(0, 3));
    EndGame();
}

// Wins the first level with a simulated player, then strikes the hero down in the second. A new
// planning phase with 100 hitpoints shows that the level has begun anew.
TEST_F(CampaignTest, AVictoryLeadsOnAndADefeatBeginsAnew) {
    EnterBedroom();
    EnterLevel(*Catalog::Current().Settings()->chapters.at(0)->levels.at(0));
    SkilledPlayer player(1);
    EXPECT_EQ(PlayLevel(player).end, End::Won);
    EXPECT_GT(WaitFor("levels/tutorial-2.json"), 0);
    ASSERT_TRUE(RunToDecision());
    Battleground::Current().QuibPlayer()->ReceiveAttack({.damage = 1000, .damageType = DamageType::Pierce});
    run->RunFrames(400);
    EXPECT_EQ(Battleground::Current().CurrentPhase(), Phase::PlayerPlanification);
    EXPECT_EQ(Battleground::Current().MainPlayer()->Hitpoints()->Hitpoints(), 100);
    EndGame();
}

TEST_F(CampaignTest, AfterADefeatThePlayerIsAskedToTryAgain) {
    EnterBedroom();
    BattleLevel& level = *Catalog::Current().Settings()->chapters.at(1)->levels.at(0);
    // Answer 0 must reload the level and answer 1 must lead to the attic. Each pass loads the
    // battle itself, so the second doesn't depend on where the first ended.
    for (const int answer : {0, 1}) {
        QuickReader::answer = 0;
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(level, &atOnce);
        ASSERT_GT(WaitFor("levels/vorn-1.json"), 0);
        ASSERT_TRUE(RunToDecision());
        // Set only now, so that questions on the way to the first decision still get answer 0 and
        // just the one after the defeat gets the answer under test.
        QuickReader::answer = answer;
        // Held as a Ref because it turns false when the hero is destroyed. This is how the check
        // below tells a new battle from the old one with the fallen hero still in it.
        const Ref<PlayerElement> quib = Battleground::Current().QuibPlayer();
        quib->ReceiveAttack({.damage = 1000, .damageType = DamageType::Pierce});
        run->RunFrames(400);
        EXPECT_GE(WaitFor(answer == 0 ? "levels/vorn-1.json" : "scenes/attic.json"), 0);
        EXPECT_FALSE(quib) << "he still lies there";
        EXPECT_EQ(GameManager::Current().CurrentState(),
                  answer == 0 ? GameState::Battle : GameState::Adventure);
        EXPECT_EQ(run->world.time.Scale(), 1) << "time goes on as ever";
    }
    EndGame();
}

/// Goes through rooms, battles and the title, and leaves each at a random moment. CAMPAIGN_RUNS sets how
/// often.
TEST_F(CampaignTest, SurvivesLeavingRoomsAndBattlesAtRandomMoments) {
    const char* wanted = std::getenv("CAMPAIGN_RUNS");
    // Without the variable, seeds 1 to 3 are played. Text that isn't a number becomes 0 in atoi,
    // and then the loop doesn't run at all.
    const int runs = wanted ? std::atoi(wanted) : 3;
    // The seed decides all random choices of a run, so the number in the trace is what is needed
    // to repeat a failure. The loop ends at the first failing seed.
    for (int seed = 1; seed <= runs && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        Random chance;
        chance.Seed(seed);
        std::filesystem::remove_all(home);
        EnterBedroom();
        if (seed % 2 == 0) {  // with the whole house open
            const GameSettings& settings = *Catalog::Current().Settings();
            for (const Ref<BattleChapter>& chapter : settings.chapters)
                SaveKeeper::Current().Save()->CompleteChapter(*chapter);
            GameManager::Current().LoadRoom(*settings.FindRoomAsset("Corridor"));
            ASSERT_GE(WaitFor("scenes/corridor.json"), 0);
        }
        // Range leaves out its upper bound, as its use for indices below shows. A line thus takes
        // 0, 0.3 or 0.6 seconds.
        QuickReader::secondsPerLine = float(chance.Range(0, 3)) * 0.3f;
        SkilledPlayer player(seed, chance.Range(0, 2));
        std::string story;
        for (int deed = 0; deed < 150; ++deed) {
            // Battle and room are looked up for every deed, since the frames after the last one
            // may have replaced either of them.
            const Ref<Battleground> battle = Battleground::Main();
            const Room* room = Adventurer::Main() ? Adventurer::Main()->CurrentRoomInstance() : nullptr;
            const int choice = chance.Range(0, 20);
            if (MenuManager::Instance() && MenuManager::Instance()->TopMenuId() == MenuId::Main)
                MenuManager::Instance()->Close(MenuId::Main);  // a message may have opened it
            // Holds for 0 and 1 out of 0 to 19, so about one deed in ten goes to a button. The
            // others go on with the battle or the room, or just let time pass.
            if (choice < 2) {
                // Each button that is found gets an even chance; if it is passed over, the next
                // name is tried. At most one of them is pressed per deed.
                for (const char* name : {"Continue", "New game", "Go on", "Title"})
                    if (QuibButton* button = Button(name); button && chance.Range(0, 2)) {
                        story += std::string(name) + "\n";
                        button->Press();
                        if (MenuManager::Instance()->TopMenuId() != MenuId::LevelSelection) break;
                        const auto& levels = *LevelSelectionManager::Instance();
                        levels.GetLevelButton(*levels.CurrentChapter(), chance.Range(-1, 1))->Press();
                        break;
                    }
            } else if (battle && battle->CurrentGrid() &&
                       battle->CurrentPhase() == Phase::PlayerPlanification) {
                player.Plan(*battle);
                battle->EndPlayerMovement();
            } else if (room) {
                const auto things = room->Owner().AllInChildren<AdventureHotspot>();
                AdventureHotspot* thing = things[chance.Range(0, int(things.size()))];
                story += "use " + thing->Owner().Name() + "\n";
                // Only 2 to 19 get here, so tapping and direct use are equally likely.
                if (choice % 2)
                    thing->OnTap();
                else
                    thing->OnInteract(false);
            }
            // Between 1 and 149 frames pass, so the next deed may fall into the middle of a load,
            // a dialogue or a turn.
            run->RunFrames(chance.Range(1, 150));
        }
        std::string errors;
        std::istringstream lines(run->TakeErrors());
        for (std::string line; std::getline(lines, line);) {
            const bool isElsewhere = line.ends_with(": Already loading");  // loads something else
            const bool isReplaced = line.find("Selected hotspot changed") != line.npos;  // by another use
            const bool isKnown = line.find("levels/") != line.npos || line.starts_with("elements/");
            if (!isElsewhere && !isReplaced && !isKnown)
                errors += line + "\n";  // missing parts of levels are LevelsTest's
                                        // business
        }
        EXPECT_EQ(errors, "") << story;
        EXPECT_GE(WaitFor("scenes/global.json"), 0) << "a load has hung\n" << story;
        EndGame();
    }
}

/// The visible part of a blow starts in the frame in which it hurts, whoever strikes.
TEST_F(CampaignTest, ABlowIsSeenWhenItLands) {
    EnterBedroom();
    // An empty monster means that the guest strikes the nearest enemy. Otherwise the named monster
    // is the only one left and Zendri is the one to be struck.
    for (const auto& [guest, monster] :
         std::initializer_list<std::pair<std::string, std::string>>{{"zendri", ""},
                                                                    {"tessik", ""},
                                                                    {"mirelle", ""},
                                                                    {"pellin", ""},
                                                                    {"princess", ""},
                                                                    {"orrin", ""},
                                                                    {"sorvik", ""},
                                                                    {"slime", ""},
                                                                    {"yvrett", ""},
                                                                    {"zendri", "chomper"},
                                                                    {"zendri", "slinger"},
                                                                    {"zendri", "skitter"},
                                                                    {"zendri", "clinger"},
                                                                    {"zendri", "stomper"},
                                                                    {"zendri", "bot"}}) {
        SCOPED_TRACE(guest + " " + monster);
        BattleLevel level;
        level.blueprint.path = "levels/heroes/" + guest + ".json";
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(level, &atOnce);
        ASSERT_GE(WaitFor(level.blueprint.path), 0);
        ASSERT_TRUE(RunToDecision());
        EXPECT_EQ(run->TakeErrors(), "");
        Battleground& battle = Battleground::Current();
        const bool isHerTurn = monster.empty();
        if (!isHerTurn) LeaveOnly("elements/" + monster + ".json");
        const Ref<CellElement> struck = isHerTurn ? NearestMonster(*battle.ZendriPlayer())
                                                  : static_cast<CellElement*>(battle.ZendriPlayer());
        // The hitpoints are stored when the lambda is created, before any frame of the fight.
        // Being pushed counts as well, so a blow that only moves its target is felt too.
        auto isFelt = [&, before = struck->Hitpoints()->Hitpoints()] {
            return struck->Hitpoints()->Hitpoints() < before ||
                   dynamic_cast<MovingElement&>(*struck).IsBeingPushed();
        };
        const Object* effects = battle.CurrentGrid()->Owner().Find("Effects");
        std::vector<Ref<const Object>> known;
        bool isSeen = false;
        // isFelt is asked before each frame, and isSeen starts afresh in each one. When the loop
        // ends, isSeen therefore speaks only of the frame in which the blow landed: an effect that
        // appeared in frame 40 doesn't count for a hit in frame 41.
        for (int frame = 0; frame < 1000 && !isFelt(); ++frame) {
            // Planning ends as soon as it begins, so that rounds go by until somebody strikes.
            if (battle.CurrentPhase() == Phase::PlayerPlanification) battle.EndPlayerMovement(!isHerTurn);
            run->RunFrames(1);
            isSeen = false;
            for (const Object* one : effects->Children()) {
                // An effect counts as new only in the first frame in which it is found; one that
                // lingers from an earlier blow must not pass for this one.
                if (std::ranges::find(known, Ref(one)) != known.end()) continue;
                known.push_back(one);
                isSeen = true;
            }
        }
        EXPECT_TRUE(isFelt());
        EXPECT_TRUE(isSeen);
    }
    EndGame();
}

}  // namespace
}  // namespace quib
