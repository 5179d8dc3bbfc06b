#pragma once

#include <deque>
#include <map>

#include "adventure/Adventurer.h"
#include "adventure/building/RoomPlan.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/rooms/RoomPiece.h"
#include "app/player/PlayerTest.h"
#include "battle/flow/LevelCompletion.h"
#include "engine/input/Devices.h"
#include "game/catalog/HouseStory.h"
#include "game/save/SaveKeeper.h"
#include "ui/menus/MenuManager.h"

namespace quib {

/// A player who knows his way around the house.
class HouseVisitTest : public PlayerTest {
protected:
    static std::string Here() { return Adventurer::Main()->CurrentRoom()->Name(); }
    static AdventureHotspot* Thing(const std::string& name) {
        const Object* thing = Adventurer::Main()->CurrentRoomInstance()->Owner().Find("Things/" + name);
        return thing ? thing->Get<AdventureHotspot>() : nullptr;
    }
    static GameSave& Save() { return *SaveKeeper::Current().Save(); }

    /// Places the character there, with a gamepad as the input device.
    void StandBefore(const AdventureHotspot& thing) {
        run->world.Part<Devices>().Press(GamepadControl::East);
        run->world.Part<Devices>().Release(GamepadControl::East);
        const glm::vec3 place = thing.WalkTo()->transform.WorldPosition();
        AdventureCharacter& walker = *Adventurer::Main()->CurrentCharacter();
        walker.Owner().transform.SetWorldPosition(place);
        walker.SetFaceAngle(FaceDirectionToAngle(thing.walkToFaceDirection));
        run->RunFrames(3);
    }

    /// The doors on the way to a room: each door's name and the room behind it.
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

    /// Returns where it got stuck, or "" on arrival.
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

    /// Closes the menus that the story opens.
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

    /// Returns into the house as if the chapter had been won.
    void CountAsWon(BattleChapter& chapter) {
        for (const Ref<BattleLevel>& level : chapter.levels)
            Save().SetLevelState(*level, GameSave::LevelState::Completed);
        SaveChapterEnd(chapter);
        LeaveChapter(chapter);
        ASSERT_GE(WaitFor(chapter.returnTo.room->roomScene.path), 0);
        CloseMenus();
    }

    /// Uses the thing and answers "yes".
    std::string Enter(const HouseStory::Chapter& chapter) {
        const std::string stuck = GoTo(chapter.in.room);
        if (!stuck.empty()) return stuck;
        AdventureHotspot* thing = Thing(chapter.in.thing);
        if (thing->Get<RoomPiece>()->CurrentState() != "awake") return chapter.in.thing + " sleeps";
        thing->OnInteract(false);
        const std::string& level = chapter.chapter->levels.front()->blueprint.path;
        return WaitFor(level) < 0 ? chapter.in.thing + " doesn't lead to " + level : "";
    }
};

}  // namespace quib
