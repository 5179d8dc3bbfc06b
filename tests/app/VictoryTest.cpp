/*
 * Plays battles and the sticker card inside the running game and checks which progress ends up in
 * the save. Save gives the save the running game works with, while OnDisk reads what has been
 * written to the home folder so far. BeatAll ends a battle by force, so the tests depend neither
 * on tactics nor on turns. Where a second start matters, a test ends the game and starts it again
 * on the same folder, which carries the progress over.
 */
#include "app/WholeGameTest.h"
#include "battle/elements/hazards/TrapElement.h"
#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/props/ChestElement.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/LevelCompletion.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/markers/UIStarGoal.h"
#include "battle/hud/objectives/UIObjective.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Record.h"
#include "game/achievements/AchievementManager.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevelReference.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/UnlockableItem.h"
#include "game/platform/AchievementStore.h"
#include "game/save/SaveKeeper.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "ui/bingo/BingoCompletionReference.h"
#include "ui/bingo/BingoGridItem.h"
#include "ui/bingo/BingoManager.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UILevelButton.h"
#include "ui/menus/MenuManager.h"
#include "ui/soundtrack/UIMenuButtonUnreadBadge.h"

namespace quib {
namespace {

/// Progress is kept, whenever the game ends.
class VictoryTest : public WholeGameTest {
protected:
    /// The save that would remain if the game were killed now.
    GameSave OnDisk() const {
        // Fresh Preferences on the same folder see what was written there, not what the running
        // game still holds in memory.
        Preferences next;
        next.SetFolder(home);
        GameSave save;
        FromJson(save, next.Get("SaveData"), "SaveData");
        return save;
    }
    static GameSave& Save() { return *SaveKeeper::Current().Save(); }

    // Counts in the save of the running game. The chapter "Bonus" must exist in the settings,
    // because the result of FindChapter is dereferenced at once.
    static int OpenBonusLevels() {
        const auto& levels = Catalog::Current().Settings()->FindChapter("Bonus")->levels;
        return int(
            std::ranges::count_if(levels, [](const auto& level) { return Save().IsLevelUnlocked(*level); }));
    }
    /// Whether this part is active on any Display.
    template <class Display>
    bool IsSeen(const char* part) {
        // One active part is enough, and no Display at all gives false. Each Display that is
        // looked at must have a part of that name, since the result of Find is used without a
        // check.
        for (const Ref<engine::Scene>& scene : run->world.scenes.Loaded())
            for (Object* root : scene->Roots())
                for (const Display* one : root->AllInChildren<Display>(Include::All))
                    if (one->Owner().Find(part)->IsActive()) return true;
        return false;
    }
    /// Including monsters that arrive later.
    void BeatAll() {
        // Strikes at frames 0, 50, 100 and so on up to 450, so whoever arrives between two rounds
        // is hit in the next one. The loop stops as soon as the level is ending.
        for (int frame = 0; frame < 500 && !Battle().IsLevelEnding(); ++frame) {
            run->RunFrames(1);
            if (frame % 50 != 0) continue;
            if (const CellElement* boss = Battleground::Current().Boss())
                boss->Hitpoints()->Container().ChangeHitpoints(0, {});
            // Goes through a copy, because a blow may change the battle's own list. The check for
            // null skips elements that are gone by the time their turn comes.
            for (const Ref<CellElement>& element : std::vector(Battle().AllElements()))
                if (element && Battleground::ElementCountsAsEnemy(*element, false, true, true))
                    element->ReceiveAttack({.damage = 9999, .damageType = DamageType::Pierce});
        }
        // A failed ASSERT leaves just this helper, so callers wrap it in ASSERT_NO_FATAL_FAILURE
        // to stop as well.
        ASSERT_TRUE(Battle().IsLevelEnding());
    }
};

TEST_F(VictoryTest, IsSavedAndUnlocksTheNextLevelRightAfterTheLastBlow) {
    for (const std::string name : {"vorn-1", "vorn-5", "tutorial-5"}) {
        SCOPED_TRACE(name);
        ASSERT_NO_FATAL_FAILURE(StartInBattle(name));
        ASSERT_NO_FATAL_FAILURE(BeatAll());
        // Two frames are far less than the cheering below may take, so the save on disk can't have
        // waited for the show.
        run->RunFrames(2);
        const BattleLevel& level = *Battleground::Current().Level();
        const BattleLevel* next = level.chapter->GetNextLevel(level);
        const GameSave saved = OnDisk();
        EXPECT_TRUE(saved.IsLevelCompleted(level));
        // No next level means that this was the last of its chapter, and exactly then the chapter
        // must count as completed.
        EXPECT_EQ(saved.IsChapterCompleted(*level.chapter), !next);
        if (next) EXPECT_TRUE(saved.IsLevelUnlocked(*next));
        const auto* cheer = Assets::Get<SpriteClip>("figures/quib/cheer.clip");
        const Ref<SpriteAnimationPlayer> quib =
            Battleground::Current().QuibPlayer()->Owner().GetInChildren<SpriteAnimationPlayer>();
        bool hasCheered = false;
        // Quib may vanish while a frame runs, so the reference is tested before the frame and
        // again after it.
        for (int frame = 0; frame < 300 && quib && !hasCheered; ++frame) {
            run->RunFrames(1);
            hasCheered = quib && quib->IsPlaying(cheer);
        }
        EXPECT_TRUE(hasCheered);
        EndGame();
    }
    // The tutorial was the last chapter. The house shows its end even to players who never got there.
    StartGame();
    ASSERT_GE(WaitFor("scenes/title.json"), 0);
    Press("Continue");
    ASSERT_GE(WaitFor("scenes/bedroom.json"), 0);
    run->RunFrames(100);
    for (const char* name : {"House/Start", "House/Return_Tutorial"}) {
        DialogueReference dialogue;
        dialogue.ReadText(name);
        EXPECT_TRUE(Save().HasDialogBeenPlayed(dialogue)) << name;
    }
    EndGame();
}

TEST_F(VictoryTest, AFullRowOfStickersOpensItsLevelEvenWithoutTheShow) {
    ASSERT_NO_FATAL_FAILURE(StartInHouse());
    // These three go straight into the save. The fourth is revealed on the card, and no frame runs
    // before the levels are counted again, so the level has to open within RevealItem.
    for (const char* sticker : {"QuibBingo", "SorvikBingo", "MirelleBingo"})
        Save().CollectItem(sticker);
    BingoManager& card = *BingoManager::Instance();
    const Ref<BingoItem> last = card.GetCollectibleObject("ChomperBingo")->bingoItem;
    EXPECT_EQ(OpenBonusLevels(), 0);
    card.RevealItem(last);
    EXPECT_EQ(OpenBonusLevels(), 1);

    // Older versions opened the level only after the show, so it's missing if the game was closed before
    // that.
    Save().SetLevelStateForWholeChapter("Bonus", GameSave::LevelState::None);
    EndGame();
    ASSERT_NO_FATAL_FAILURE(StartInHouse());
    EXPECT_EQ(OpenBonusLevels(), 1);
    EndGame();
}

/// Each of the four rows and four columns opens a level.
TEST_F(VictoryTest, ThreeOfFourStickersOpenNoLevelWhicheverIsMissing) {
    ASSERT_NO_FATAL_FAILURE(StartInHouse());
    // The cells are the siblings of one known sticker. The test takes them as four rows of four,
    // in the order of the children.
    const auto& cells =
        BingoManager::Instance()->GetCollectibleObject("QuibBingo")->Owner().Parent()->Children();
    for (int line = 0; line < 8; ++line)
        for (int missing = -1; missing < 4; ++missing) {
            GameSave save;
            for (int i = 0; i < 4; ++i) {
                const int cell = line < 4 ? 4 * line + i : 4 * i + line - 4;
                if (i != missing) save.CollectItem(*cells[size_t(cell)]->Get<BingoGridItem>()->bingoItem);
            }
            // A new save replaces the whole old one, so levels opened by the case before don't
            // count. The comparison below turns into 1 level for a full line and 0 otherwise.
            SaveKeeper::Current().Overwrite(save);
            EXPECT_EQ(OpenBonusLevels(), missing < 0) << "line " << line << " without " << missing;
        }
    EndGame();
}

TEST_F(VictoryTest, EachLineOfStickersKnowsTheButtonOfItsLevel) {
    ASSERT_NO_FATAL_FAILURE(StartInHouse());
    MenuManager::Instance()->Open(MenuId::LevelSelection);
    std::map<BingoCompletionReference::BingoCompletionRef, const BattleLevel*> levels;
    for (const auto* one :
         LevelSelectionManager::Instance()->Owner().AllInChildren<BingoCompletionReference>(Include::All))
        levels[one->bingoCompletionRef] = one->Get<UILevelButton>()->GetLevel();
    // Two buttons with the same reference would share one entry and make the map smaller than
    // eight.
    EXPECT_EQ(levels.size(), 8u);
    // Each cell points to a mark for its row and one for its column. A reference that no button
    // has yields null from the map, which doesn't match a mark that has a level.
    for (const auto& cell :
         BingoManager::Instance()->GetCollectibleObject("QuibBingo")->Owner().Parent()->Children())
        for (const auto& mark :
             {cell->Get<BingoGridItem>()->linkedLine, cell->Get<BingoGridItem>()->linkedCol})
            EXPECT_EQ(levels[mark->Get<BingoCompletionReference>()->bingoCompletionRef],
                      mark->Get<BattleLevelReference>()->battleLevel.Get());
    EndGame();
}

TEST_F(VictoryTest, AllStickersAndAllThatCanBeSaidInTheHouseHaveTheirAchievements) {
    // Declared outside the game's lifetime, so the registered store still exists when EndGame
    // runs.
    AchievementStore store;
    ASSERT_NO_FATAL_FAILURE(StartInHouse());
    Platformer::Current().RegisterBackend(store);
    const auto reveal = [](std::string_view sticker) {
        BingoManager& card = *BingoManager::Instance();
        card.RevealItem(card.GetCollectibleObject(std::string(sticker))->bingoItem);
    };
    for (const std::string_view sticker : AchievementManager::STICKERS) {
        // Checked before each sticker, the last included, so an achievement that comes too early
        // is noticed. The loop over the dialogues does the same.
        EXPECT_EQ(store.heard, "");
        reveal(sticker);
    }
    // Taking the text out leaves the store empty for the second half.
    EXPECT_EQ(std::exchange(store.heard, ""), "aid_all_stickers\n");
    for (const std::string_view dialogue : AchievementManager::HOUSE_INTERACTION_DIALOGS) {
        EXPECT_EQ(store.heard, "");
        DialogueReference said;
        // Keeps what follows the first underscore: "a_b_c" becomes "House/b_c". A name without one
        // is kept whole, because npos + 1 is 0.
        said.ReadText("House/" + std::string(dialogue.substr(dialogue.find('_') + 1)));
        DialogueSystem::Instance()->StartDialogue(said, DialoguePlayer::Skip::Allowed);
    }
    EXPECT_EQ(store.heard, "aid_all_house\n");
    EndGame();
}

TEST_F(VictoryTest, TheLastBonusLevelCompletesTheirChapter) {
    ASSERT_NO_FATAL_FAILURE(StartInHouse());
    for (const Ref<BattleLevel>& level : Catalog::Current().Settings()->FindChapter("Bonus")->levels) {
        // Runs before each victory, so the chapter must stay open until the last of its levels is
        // won.
        EXPECT_FALSE(Save().IsChapterCompleted("Bonus")) << level->identifier;
        SaveVictory(*level);
    }
    EXPECT_TRUE(Save().IsChapterCompleted("Bonus"));
    EndGame();
}

TEST_F(VictoryTest, ASideQuestDoneBeforeIsShownAsDone) {
    for (const bool wasDone : {false, true}) {
        ASSERT_NO_FATAL_FAILURE(StartInBattle("vorn-3"));
        const BattleLevel& level = *Battleground::Current().Level();
        // A battle without any objective element counts as not known.
        const auto isKnown = [&] {
            return std::ranges::any_of(Battle().AllOf<ObjectiveElement>(), [](const auto& one) {
                return HasAny(one->State(), ObjectiveState::Cleared);
            });
        };
        EXPECT_EQ(isKnown(), wasDone);
        run->RunFrames(400);
        EXPECT_EQ(IsSeen<UIObjective>("Box/Cleared"), wasDone) << "on the note";
        EXPECT_EQ(IsSeen<UIStarGoal>("Sign"), !wasDone) << "above the monsters it is about";
        // This is what the second round finds. The first round began without it and had to show
        // the quest as open.
        Save().ClearObjective(level, level.objectives.front());
        EndGame();
    }
}

TEST_F(VictoryTest, ASideQuestReachedByTheLastBlowIsSaved) {
    ASSERT_NO_FATAL_FAILURE(StartInBattle("slime-2"));
    run->RunFrames(100);
    ASSERT_EQ(Battle().CurrentPhase(), Phase::PlayerPlanification);
    const Ref<TrapElement> spikes = Battle().AllOf<TrapElement>().front();
    auto monsters = Battle().AllOf<EnemyElement>();
    // Goes from the last monster to the first, and the spikes get the final two. Of four monsters,
    // Quib beats numbers 3 and 2, and the spikes 1 and 0.
    for (size_t left = monsters.size(); left > 0; --left) {
        const Ref<CellElement> killer = left > 2 ? Ref<CellElement>(Battle().QuibPlayer()) : spikes;
        monsters[left - 1]->ReceiveAttack({.damage = 9999, .origin = killer, .attacker = killer});
    }
    // No frame has run since the last blow, so both the victory and the side quest must be
    // recorded while the attack is handled.
    ASSERT_TRUE(Battle().IsVictoryClaimed());
    const BattleLevel& level = *Battleground::Current().Level();
    EXPECT_TRUE(Save().IsObjectiveCleared(level, level.objectives.front()));
    EndGame();
}

TEST_F(VictoryTest, TheTapeFromAChestIsToldAtOnceAndUntilSomebodyLooks) {
    ASSERT_NO_FATAL_FAILURE(StartInBattle("vorn-2"));
    run->RunFrames(300);
    const auto chests = Battle().AllOf<ChestElement>();
    ASSERT_EQ(chests.size(), 1u);
    // Looks for the badge anew at each call and takes a missing one as not told, so the loop below
    // simply goes on waiting.
    const auto isTold = [&] {
        const auto* badge = run->world.scenes.FindFirst<UIMenuButtonUnreadBadge>();
        return badge && badge->Owner().Find("New")->IsActive();
    };
    EXPECT_FALSE(isTold());
    chests.front()->ReceiveAttack({.damage = 1, .attacker = Battleground::Current().QuibPlayer()});
    Battleground::Current().EndPlayerMovement(true);
    for (int frame = 0; frame < 1000 && !isTold(); ++frame)
        run->RunFrames(1);
    EXPECT_TRUE(isTold());
    MenuManager::Instance()->Open(MenuId::Main, 0);
    MenuManager::Instance()->Close(MenuId::Main, 0);
    EXPECT_FALSE(isTold());
}

}  // namespace
}  // namespace quib
