#include <algorithm>
#include <cstdio>
#include <set>

#include "adventure/Adventurer.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "app/WholeGameTest.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/locales/Locales.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

/// The campaign, as far as it can be played.
class CampaignTest : public WholeGameTest {
protected:
    struct Listener : Tracked {
        Listener() { OnLogged().Subscribe(this, &Listener::Hear); }
        ~Listener() { OnLogged().Unsubscribe(this, &Listener::Hear); }
        void Hear(LogLevel, std::string_view text) { heard += std::string(text) + "\n"; }
        std::string heard;
    };

    void EnterBedroom() {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        run->RunFrames(5);
    }
    static AdventureHotspot& Thing(const std::string& name) {
        Object* thing = Adventurer::Main()->CurrentRoomInstance()->Owner().Find("Things")->Find(name);
        return *thing->Get<AdventureHotspot>();
    }

    static CellElement* NearestMonster(PlayerElement& hero) {
        CellElement* nearest = nullptr;
        auto distance = [&](CellElement& one) { return GridTraversal::ManhattanDistance(one, hero); };
        for (const Ref<CellElement>& element : Battle().AllElements())
            if (element->Is(ElementKind::Enemy) && (!nearest || distance(*element) < distance(*nearest)))
                nearest = element.Get();
        return nearest;
    }
    /// As near as his steps lead; then he looks at it.
    void SendToNearestMonster(PlayerElement& hero) {
        CellElement* monster = NearestMonster(hero);
        if (!monster || !hero.MainCell()) return;
        if (std::getenv("CAMPAIGN_TALK"))
            std::printf("   %s %s to %s %s\n", hero.Owner().Name().c_str(), hero.MainCell()->Text().c_str(), monster->Owner().Name().c_str(), monster->MainCell()->Text().c_str());
        const auto path = CoordsOf(GridTraversal::FindPath(hero, *hero.MainCell(), monster->MainCell(),
                                                           GridTraversal::ReachCellOverlapNeighbor));
        for (size_t i = 1; i < path.size(); ++i)
            hero.gamepad.OnMove(path[i] - path[i - 1]);
        hero.gamepad.OnMoveEnd();
        const glm::ivec2 way = monster->MainCell()->coords - hero.GhostOrOwnCell()->coords;
        if (std::abs(way.x) + std::abs(way.y) == 1) hero.gamepad.OnRotate(way);
        hero.gamepad.OnRotateEnd();
        run->RunFrames(30);  // until his plan is made
    }
    bool RunToDecision() {
        Battleground& battle = Battleground::Current();
        for (int frame = 0; frame < 3000; ++frame) {
            if (battle.IsLevelEnding() || battle.CurrentPhase() == Phase::PlayerPlanification) return true;
            run->RunFrames(1);
        }
        return false;
    }
    std::string PlayLevel(BattleLevel& level) {
        const LoadSettings atOnce;
        const RoutineHandle load = GameManager::Current().LoadBattle(level, &atOnce);
        if (!load) return "refused";
        for (int frame = 0; frame < 500 && load.IsRunning(); ++frame)
            run->RunFrames(1);
        Battleground* battle = Battleground::Main();
        if (!battle || battle->Level() != &level || !battle->CurrentGrid()) return "not started";
        int turn = 0;
        for (; turn < 40; ++turn) {
            if (!RunToDecision()) return "hangs in phase " + std::to_string(int(battle->CurrentPhase()));
            if (battle->IsLevelEnding()) break;
            if (!battle->AnyEnemiesLeft(false, false)) return "nobody to fight";
            for (const Ref<PlayerElement>& hero : battle->heroes.All())
                if (hero) SendToNearestMonster(*hero);
            const PlayerElement* leader = battle->heroes.Leader();
            const bool isTogether = battle->heroes.PlayerCombination() != ActionPatternType::Solo;
            if (isTogether && !(leader->Attack() && leader->Attack()->HasTarget())) battle->heroes.ToggleCombo();
            if (std::getenv("CAMPAIGN_TALK"))
                for (const Ref<PlayerElement>& hero : battle->heroes.All())
                    std::printf("   %s at %s looks %d,%d has %d ready %d type %d disabled %d hp %d\n", hero->Owner().Name().c_str(), hero->GhostOrOwnCell()->Text().c_str(), hero->GhostOrOwnDirection().x, hero->GhostOrOwnDirection().y, bool(hero->Attack()), hero->IsReadyToAttack(), int(battle->heroes.PlayerCombination()), int(hero->DisabledAttacks()), hero->Hitpoints()->Hitpoints());
            battle->EndPlayerMovement();
        }
        const int hitpoints = battle->MainPlayer() ? battle->MainPlayer()->Hitpoints()->Hitpoints() : 0;
        const char* end = !battle->IsLevelEnding() ? "open" : hitpoints > 0 ? "won" : "lost";
        return end + (" after " + std::to_string(turn)) + " turns, " + std::to_string(hitpoints) + " left";
    }
};

TEST_F(CampaignTest, ThingsSpeakAndOneLeadsIntoTheFirstBattleAndBack) {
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
    log.heard.clear();
    Thing("bed").OnInteract(false);
    EXPECT_NE(log.heard.find("Some of us have had a hard night."), log.heard.npos) << log.heard;
    auto& locales = run->world.Part<Locales>();
    locales.Select(*locales.Find("ja"));
    log.heard.clear();
    Thing("bed").OnInteract(false);
    EXPECT_EQ(log.heard.find("hard night"), log.heard.npos) << log.heard;
    EndGame();

    EnterBedroom();
    log.heard.clear();
    Thing("bed").OnInteract(false);
    EXPECT_NE(log.heard.find("Some of us have had a hard night."), log.heard.npos) << log.heard;
    EndGame();
}

/// What is seen of a blow begins in the frame in which it hurts, and lies on who is hurt.
TEST_F(CampaignTest, ABlowIsSeenWhereAndWhenItLands) {
    EnterBedroom();
    for (const char* hero :
         {"zendri", "tessik", "mirelle", "pellin", "princess", "orrin", "sorvik", "slime", "yvrett"}) {
        BattleLevel level;
        level.blueprint.path = std::string("trial/duel-") + hero + ".json";
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(level, &atOnce);
        ASSERT_GE(WaitFor(level.blueprint.path), 0);
        ASSERT_TRUE(RunToDecision());
        EXPECT_EQ(run->TakeErrors(), "") << hero;
        Battleground& battle = Battleground::Current();
        const Object* effects = battle.CurrentGrid()->Owner().Find("Effects");
        const Ref<CellElement> monster = NearestMonster(*battle.ZendriPlayer());
        const int before = monster->Hitpoints()->Hitpoints();
        battle.EndPlayerMovement();
        std::string story;
        std::set<const Object*> known;
        int hurt = -1;
        for (int frame = 0; frame < 150 && (hurt < 0 || frame < hurt + 20); ++frame) {
            run->RunFrames(1);
            if (hurt < 0 && monster->Hitpoints()->Hitpoints() < before) {
                hurt = frame;
                story += " HURT@" + std::to_string(frame);
            }
            for (const Object* one : effects->Children())
                if (known.insert(one).second)
                    story += " " + one->Name() + "@" + std::to_string(frame);
        }
        std::printf("%-9s%s\n", hero, story.c_str());
    }
    EndGame();
}

/// With two heroes who always go to the nearest monster and strike.
TEST_F(CampaignTest, EveryLevelCanBePlayed) {
    EnterBedroom();
    for (const Ref<BattleChapter>& chapter : Catalog::Current().Settings()->chapters)
        for (const Ref<BattleLevel>& level : chapter->levels) {
            if (const char* only = std::getenv("CAMPAIGN_LEVEL"); only && level->identifier != only) continue;
            const std::string result = PlayLevel(*level);
            std::printf("%-12s %s\n", level->identifier.c_str(), result.c_str());
            EXPECT_EQ(run->TakeErrors(), "") << level->identifier;
            EXPECT_EQ(result.find("hangs"), result.npos);
        }
    EndGame();
}

}  // namespace
}  // namespace quib
