#include <algorithm>
#include <deque>
#include <map>

#include "adventure/Adventurer.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/rooms/RoomPlan.h"
#include "app/WholeGameTest.h"
#include "battle/flow/level/LevelCompletion.h"
#include "engine/input/Devices.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/HouseStory.h"
#include "game/catalog/RoomAsset.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/phone/UISmartphone.h"

namespace quib {
namespace {

/// Lives through the whole story in the house: each chapter is entered where it begins, and then counts as
/// won.
class HouseStoryTest : public WholeGameTest {
protected:
    static std::string Here() { return Adventurer::Main()->CurrentRoom()->Name(); }
    static AdventureHotspot* Thing(const std::string& name) {
        const Object* thing = Adventurer::Main()->CurrentRoomInstance()->Owner().Find("Things/" + name);
        return thing ? thing->Get<AdventureHotspot>() : nullptr;
    }
    static GameSave& Save() { return *SaveKeeper::Current().Save(); }

    /// With a gamepad in hand.
    void StandBefore(const AdventureHotspot& thing) {
        run->world.Part<Devices>().Press(GamepadControl::East);
        run->world.Part<Devices>().Release(GamepadControl::East);
        const glm::vec3 place = thing.WalkTo()->transform.WorldPosition();
        Adventurer::Main()->CurrentCharacter()->Owner().transform.SetWorldPosition(place);
        run->RunFrames(3);
    }

    /// The doors on the way to a room, each the name of the thing and the room behind it.
    static std::vector<std::pair<std::string, std::string>> WayTo(const std::string& target) {
        std::map<std::string, std::vector<std::pair<std::string, std::string>>> ways = {{Here(), {}}};
        for (std::deque<std::string> next = {Here()}; !next.empty(); next.pop_front())
            for (const auto& hotspot : RoomPlan::Read("rooms/" + next.front() + "/room.json").hotspots) {
                if (hotspot.action != "room" || ways.contains(hotspot.room)) continue;
                ways[hotspot.room] = ways[next.front()];
                ways[hotspot.room].emplace_back(hotspot.piece, hotspot.room);
                next.push_back(hotspot.room);
            }
        return ways.at(target);
    }

    /// Says where it goes no further; empty if he gets there.
    std::string GoTo(const std::string& target) {
        for (const auto& [door, room] : WayTo(target)) {
            AdventureHotspot* thing = Thing(door);
            if (thing->IsLocked()) return "from " + Here() + " the way to " + room + " is locked";
            thing->OnInteract(false);
            if (WaitFor("scenes/" + room + ".json") < 0)
                return "from " + Here() + " nothing leads to " + room;
            CloseMenus();
        }
        return "";
    }

    /// Looks at the menus that the story opens, and closes them.
    void CloseMenus() {
        run->RunFrames(5);
        for (int frame = 0; MenuManager::Instance()->TopMenuId() != MenuId::None; ++frame) {
            ASSERT_LT(frame, 3000) << "a menu stays: " << int(MenuManager::Instance()->TopMenuId());
            if (MenuManager::Instance()->TopMenuId() == MenuId::Main)
                MenuManager::Instance()->Close(MenuId::Main);
            run->RunFrames(1);
        }
        run->RunFrames(5);
    }

    /// The thing asks, he says yes.
    std::string Enter(const HouseStory::Chapter& chapter) {
        const std::string stuck = GoTo(chapter.in.room);
        if (!stuck.empty()) return stuck;
        AdventureHotspot* thing = Thing(chapter.in.thing);
        if (thing->Get<RoomPiece>()->CurrentState() != "awake") return chapter.in.thing + " sleeps";
        thing->OnInteract(false);
        const std::string& level = chapter.chapter->levels.front()->blueprint.path;
        return WaitFor(level) < 0 ? chapter.in.thing + " doesn't lead to " + level : "";
    }

    void Win(BattleChapter& chapter) {
        run->RunFrames(30);
        run->TakeErrors();  // what levels lack is not the house's matter
        for (const Ref<BattleLevel>& level : chapter.levels)
            Save().SetLevelState(*level, GameSave::LevelState::Completed);
        EndChapter(chapter);
        ASSERT_GE(WaitFor(chapter.returnTo.room->roomScene.path), 0);
        CloseMenus();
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
        for (const HouseStory::Door& door : chapter.opens)
            if (door.room == Here()) EXPECT_TRUE(Thing(door.thing)->IsLocked()) << door.thing;
        ASSERT_EQ(Enter(chapter), "");
        Win(*chapter.chapter);
        for (const DialogueReference& line : chapter.back.says)
            EXPECT_TRUE(Save().HasDialogBeenPlayed(line)) << line.nodeName;
        EXPECT_NE(Thing(chapter.in.thing) ? Thing(chapter.in.thing)->Get<RoomPiece>()->CurrentState() : "",
                  "awake");
    }
    EXPECT_TRUE(UISmartphone::HasReceived(UISmartphone::MessageSetType::TasksAfterChapter1));
    EXPECT_TRUE(UISmartphone::HasReceived(UISmartphone::MessageSetType::BeforeChapter5));

    ASSERT_EQ(GoTo("landing"), "");
    ASSERT_EQ(GoTo("attic"), "");
    EXPECT_EQ(Thing("rocket")->Get<RoomPiece>()->CurrentState(), "8");
    Thing("rocket")->OnInteract(false);
    ASSERT_GE(WaitFor("scenes/credits.json"), 0);
    run->RunFrames(60 * 50);  // so long are the credits
    ASSERT_GE(WaitFor("scenes/bedroom.json"), 0);
    EXPECT_EQ(Thing("window")->Get<RoomPiece>()->CurrentState(), "day");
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
            EXPECT_TRUE(Save().IsItemCollected(place->Name())) << "before the show, which may be cut short";
            CloseMenus();
            EXPECT_FALSE(sticker->IsActiveAndEnabled());
            ++found;
        }
    }
    EXPECT_EQ(found, 16);
    for (const Ref<BattleLevel>& level : settings.FindChapter("Bonus")->levels)
        EXPECT_TRUE(Save().IsLevelUnlocked(*level)) << level->identifier;
    EndGame();
}

TEST_F(HouseStoryTest, TheBeginningOfAChapterIsToldAgainAlsoWhenItIsWon) {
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
    Object& maps = *LevelSelectionManager::Instance()->Owner().Find("Maps");
    LevelSelectionManager::Instance()->SetCurrentChapter(*Catalog::Current().Settings()->FindChapter("Vorn"));
    maps.Find("Vorn/Comic")->Get<QuibButton>()->Press();
    EXPECT_GE(WaitFor("levels/vorn-1.json"), 0);
    EXPECT_TRUE(Save().IsChapterCompleted("Vorn"));
    run->TakeErrors();  // what levels lack is not the house's matter
    EndGame();
}

}  // namespace
}  // namespace quib
