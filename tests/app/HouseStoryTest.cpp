/*
 * Goes through the story of the house in a running game and checks what the rooms, dialogues and
 * the saved game make of it. The tests start in a scene or room, use things there, and then read
 * the states of things or the save. Battles aren't fought: a chapter is counted as won, or levels
 * and chapters are marked as completed in the save. Steps build on the save left by those before
 * them, so their order matters, and ASSERT is used where going on would be pointless.
 */
#include <filesystem>

#include "adventure/input/AdventureInputManager.h"
#include "app/HouseVisitTest.h"
#include "engine/TestListener.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/DialoguePlayer.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/phone/UISmartphone.h"

namespace quib {
namespace {

/// Plays the whole story of the house: each chapter is entered where it begins, and then counts as won.
class HouseStoryTest : public HouseVisitTest {
protected:
    // Lets the battle run for 30 frames and drops the errors reported until then. This comes
    // before the victory is counted, so that errors caused by the victory itself aren't dropped
    // with them.
    void Win(BattleChapter& chapter) {
        run->RunFrames(30);
        run->TakeErrors();  // missing parts of levels are tested elsewhere
        CountAsWon(chapter);
    }
};

TEST_F(HouseStoryTest, EachChapterOpensTheWayIntoTheNextOne) {
    run.emplace(home, "scenes/bedroom.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    run->RunFrames(5);
    const auto& story = *Assets::Get<HouseStory>("game/house.json");
    ASSERT_EQ(story.chapters.size(), 9u);
    for (const HouseStory::Chapter& chapter : story.chapters) {
        SCOPED_TRACE(chapter.chapter->identifier);
        // Only doors of the room he is in can be looked at; they have to be locked until the
        // chapter is won.
        for (const HouseStory::Door& door : chapter.opens)
            if (door.room == Here()) EXPECT_TRUE(Thing(door.thing)->IsLocked()) << door.thing;
        // Tries the next chapter too early, which has to be refused with a text; an empty one
        // means that he got in. The chapters lie side by side in their list, so the next one is at
        // the following address, except for the last.
        if (&chapter != &story.chapters.back())
            ASSERT_NE(Enter(*(&chapter + 1)), "") << "the next one has to wait";
        ASSERT_EQ(Enter(chapter), "");
        EXPECT_TRUE(Save().IsChapterUnlocked(*chapter.chapter)) << "it is on the map from now on";
        Win(*chapter.chapter);
        for (const DialogueReference& line : chapter.back.says)
            EXPECT_TRUE(Save().HasDialogBeenPlayed(line)) << line.nodeName;
        // After the victory he may be in a room without this thing. The state is then empty, and
        // no picture of the victory may exist under that room's name either.
        const std::string state =
            Thing(chapter.in.thing) ? Thing(chapter.in.thing)->Get<RoomPiece>()->CurrentState() : "";
        EXPECT_NE(state, "awake");
        const std::string picture = "content/rooms/" + Here() + "/" + chapter.in.thing + "-done.svg";
        // Works in both directions: a state without its drawing fails, and so does a drawing that
        // is never shown.
        EXPECT_EQ(state == "done", std::filesystem::exists(picture)) << "the thing shows the victory";
    }
    EXPECT_TRUE(UISmartphone::HasReceived(UISmartphone::MessageSetType::TasksAfterChapter1));
    EXPECT_TRUE(UISmartphone::HasReceived(UISmartphone::MessageSetType::BeforeChapter5));

    ASSERT_EQ(GoTo("landing"), "");
    ASSERT_EQ(GoTo("attic"), "");
    EXPECT_EQ(Thing("rocket")->Get<RoomPiece>()->CurrentState(), "8");
    Thing("rocket")->OnInteract(false);
    ASSERT_GE(WaitFor("scenes/credits.json"), 0);
    EXPECT_EQ(Save().ContinuePoint().spawnPoint, "morning") << "the game may be closed during the credits";
    run->RunFrames(60 * 50);  // the length of the credits
    ASSERT_GE(WaitFor("scenes/bedroom.json"), 0);
    EXPECT_EQ(Thing("window")->Get<RoomPiece>()->CurrentState(), "day");
    ASSERT_EQ(GoTo("corridor"), "");
    EXPECT_EQ(Thing("garden-door")->Get<RoomPiece>()->CurrentState(), "closed-day") << "not only there";
    EndGame();

    // A new run with the same `home`, so that it can only be day because of what was saved.
    run.emplace(home, "scenes/garden.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    run->RunFrames(5);
    EXPECT_EQ(Thing("moon")->Get<RoomPiece>()->CurrentState(), "day")
        << "also when the game is started again";
    EndGame();
}

TEST_F(HouseStoryTest, DialoguesAfterAVictoryArePlayedOnlyOnce) {
    EnterBedroom();
    const HouseStory::Chapter& chapter = Assets::Get<HouseStory>("game/house.json")->chapters.front();
    std::vector<std::string> heard;
    // The listener writes into `heard`, which therefore is declared first and outlives it.
    const TestListener listener(DialoguePlayer::Main()->OnNodeComplete(),
                                [&](const std::string& node) { heard.push_back(node); });
    Win(*chapter.chapter);
    // Takes what was heard after the first victory and leaves the list empty, so the second one is
    // counted on its own.
    const std::vector<std::string> first = std::exchange(heard, {});
    Win(*chapter.chapter);
    for (const DialogueReference& line : chapter.back.says) {
        EXPECT_EQ(std::ranges::count(first, line.nodeName), 1) << line.nodeName;
        EXPECT_EQ(std::ranges::count(heard, line.nodeName), 0) << line.nodeName;
    }
    EndGame();
}

TEST_F(HouseStoryTest, AThingTalksAboutItsNewestPartFirst) {
    run.emplace(home, "scenes/attic.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    run->RunFrames(5);
    std::vector<std::string> parts;
    for (const HouseStory::Chapter& chapter : Assets::Get<HouseStory>("game/house.json")->chapters) {
        if (chapter.chapter->identifier == "Spy") break;  // from this chapter on the rocket flies
        Save().CompleteChapter(*chapter.chapter);
        // Each part goes to the front, so the list runs from the newest to the oldest: parts of
        // the first, second and third chapter end up as third, second, first.
        for (const HouseStory::Part& part : chapter.parts)
            if (part.thing == "rocket") parts.insert(parts.begin(), part.says.nodeName);
    }
    std::vector<std::string> heard;
    const TestListener listener(DialoguePlayer::Main()->OnNodeComplete(),
                                [&](const std::string& node) { heard.push_back(node); });
    // One use of the rocket per part, with 60 frames for the line to end before the next use.
    for (size_t i = 0; i < parts.size(); ++i) {
        Thing("rocket")->OnInteract(false);
        run->RunFrames(60);
    }
    EXPECT_EQ(heard, parts);
    EndGame();
}

TEST_F(HouseStoryTest, AThingCanChangeWithASingleBattle) {
    EnterBedroom();
    // A reference into the loaded story, not a copy, so the change below is meant to reach the
    // game.
    HouseStory::Part& footprints = Assets::Get<HouseStory>("game/house.json")->chapters.front().parts.front();
    footprints.afterLevel = Assets::Get<BattleLevel>("game/levels/tutorial-1.json");
    const auto stateAfterReturn = [&] {
        const LoadSettings atOnce;
        GameManager::Current().LoadRoom(*Assets::Get<RoomAsset>("game/rooms/bedroom.json"), "start", nullptr,
                                        &atOnce);
        // He is already in the bedroom that is loaded here. Two frames let the loading begin, as
        // the wait could otherwise be satisfied by the old room.
        run->RunFrames(2);
        EXPECT_GE(WaitFor("scenes/bedroom.json"), 0);
        const Object& room = Adventurer::Main()->CurrentRoomInstance()->Owner();
        return room.Find("Things/" + footprints.thing)->Get<RoomPiece>()->CurrentState();
    };
    // The first call shows that entering the room alone changes nothing. Only the completed level
    // may do so.
    EXPECT_NE(stateAfterReturn(), footprints.state);
    Save().SetLevelState("Tutorial", "Tutorial-1", GameSave::LevelState::Completed);
    EXPECT_EQ(stateAfterReturn(), footprints.state);
    EndGame();
}

TEST_F(HouseStoryTest, AThingFallsAsleepWhenAnotherGameWinsItsChapter) {
    EnterBedroom();
    EXPECT_EQ(Thing("chest")->Get<RoomPiece>()->CurrentState(), "awake");
    // A copy: completing the chapter in it leaves the running game as it is until the whole save
    // is overwritten. The chest then has to change without a frame or a new visit in between.
    GameSave other = Save();
    other.CompleteChapter("Tutorial");
    SaveKeeper::Current().Overwrite(other);
    EXPECT_EQ(Thing("chest")->Get<RoomPiece>()->CurrentState(), "asleep");
    EndGame();
}

TEST_F(HouseStoryTest, AfterAVictoryTheNextLevelFollows) {
    EnterBedroom();
    // With the first level completed, the chest has to lead to the second one.
    Save().SetLevelState("Tutorial", "Tutorial-1", GameSave::LevelState::Completed);
    Thing("chest")->OnInteract(false);
    EXPECT_GE(WaitFor("levels/tutorial-2.json"), 0);
    run->TakeErrors();  // missing parts of levels are tested elsewhere
    EndGame();
}

TEST_F(HouseStoryTest, WhileSomebodySpeaksNobodyWalks) {
    EnterBedroom();
    const Object& character = Adventurer::Main()->CurrentCharacter()->Owner();
    auto& devices = run->world.Part<Devices>();
    // Pushes the stick to the right for 20 frames and tells whether he moved at all. The stick is
    // centred again, so he doesn't walk on after it.
    const auto walks = [&] {
        const glm::vec3 start = character.transform.WorldPosition();
        devices.Set(GamepadControl::LeftStick, {1, 0});
        run->RunFrames(20);
        devices.Set(GamepadControl::LeftStick, {0, 0});
        run->RunFrames(2);
        return character.transform.WorldPosition() != start;
    };
    StandBefore(*Thing("desk"));
    EXPECT_TRUE(walks());
    // Back to the place where walking has just worked, so that only the speech can be what stops
    // him.
    StandBefore(*Thing("desk"));
    // Keeps the line going far beyond the frames that follow, and still unfinished when the room
    // is left.
    QuickReader::secondsPerLine = 100;
    Thing("desk")->OnInteract(false);
    run->RunFrames(30);
    EXPECT_FALSE(walks());
    const LoadSettings atOnce;
    GameManager::Current().LoadRoom(*Assets::Get<RoomAsset>("game/rooms/kitchen.json"), "start", nullptr,
                                    &atOnce);
    EXPECT_GE(WaitFor("scenes/kitchen.json"), 0);
    CloseMenus();
    EXPECT_TRUE(walks()) << "nobody speaks in the next room about the last one";
    EndGame();
}

TEST_F(HouseStoryTest, EachStickerCanBeFoundAndEachFullLineOpensALevel) {
    run.emplace(home, "scenes/bedroom.json");
    ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    run->RunFrames(5);
    const GameSettings& settings = *Catalog::Current().Settings();
    for (const Ref<BattleChapter>& chapter : settings.chapters)
        if (!chapter->nonSequentialLevels) Save().CompleteChapter(*chapter);
    int found = 0;
    for (const Ref<RoomAsset>& room : settings.rooms) {
        const LoadSettings atOnce;
        GameManager::Current().LoadRoom(*room, "start", nullptr, &atOnce);
        run->RunFrames(2);
        ASSERT_GE(WaitFor(room->roomScene.path), 0);
        CloseMenus();
        const Object* stickers = Adventurer::Main()->CurrentRoomInstance()->Owner().Find("Stickers");
        for (const auto& place : stickers->Children()) {
            AdventureHotspot* sticker = place->Find("Figure")->Get<AdventureHotspot>();
            ASSERT_TRUE(sticker->IsActiveAndEnabled()) << place->Name();
            StandBefore(*sticker);
            EXPECT_EQ(Adventurer::Main()->Input()->Selected(), sticker) << place->Name();
            sticker->OnInteract(false);
            // Checked right after the use, before another frame runs.
            EXPECT_TRUE(Save().IsItemCollected(place->Name())) << "before the show, which may be cut short";
            CloseMenus();
            EXPECT_FALSE(sticker->IsActiveAndEnabled());
            ++found;
        }
    }
    // The loop sees only stickers that exist in the rooms, so a lost one would go unnoticed
    // without this number.
    EXPECT_EQ(found, 16);
    for (const Ref<BattleLevel>& level : settings.FindChapter("Bonus")->levels)
        EXPECT_TRUE(Save().IsLevelUnlocked(*level)) << level->identifier;
    EndGame();
}

TEST_F(HouseStoryTest, TheBeginningOfAChapterIsToldAgainAlsoWhenItIsWon) {
    for (const auto& [chapter, firstLevel] :
         {std::pair("Tutorial", "levels/tutorial-1.json"), {"Vorn", "levels/vorn-1.json"}}) {
        SCOPED_TRACE(chapter);
        // Each of the two chapters gets a fresh run, and in both runs both chapters count as won.
        run.emplace(home, "scenes/attic.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        run->RunFrames(5);
        for (const char* won : {"Tutorial", "Vorn"}) {
            Save().UnlockChapter(won);
            Save().CompleteChapter(won);
            Save().SetLevelStateForWholeChapter(won, GameSave::LevelState::Completed);
        }
        MenuManager::Instance()->Open(MenuId::LevelSelection);
        run->RunFrames(30);
        Object& map = *LevelSelectionManager::Instance()->Owner().Find("Maps")->Find(chapter);
        LevelSelectionManager::Instance()->SetCurrentChapter(
            *Catalog::Current().Settings()->FindChapter(chapter));
        // The comic has to lead to the first level although all levels are completed, and the
        // chapter must still count as won afterwards.
        map.Find("Comic")->Get<QuibButton>()->Press();
        EXPECT_GE(WaitFor(firstLevel), 0);
        EXPECT_TRUE(Save().IsChapterCompleted(chapter));
        run->TakeErrors();  // missing parts of levels are tested elsewhere
        EndGame();
    }
}

}  // namespace
}  // namespace quib
