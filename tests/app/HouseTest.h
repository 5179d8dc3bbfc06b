#pragma once

#include <algorithm>
#include <glm/geometric.hpp>
#include <optional>
#include <stdexcept>

#include "adventure/Adventurer.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/input/TapTarget.h"
#include "adventure/rooms/Room.h"
#include "adventure/walking/WalkRoute.h"
#include "app/WholeGameTest.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/input/Devices.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"

namespace quib {

/// Walks through all rooms of the game.
class HouseTest : public WholeGameTest {
protected:
    /// With fewer than all chapters done, some doors are locked. All stickers are found, and there are no
    /// messages.
    void EnterHouse(size_t chapters = 9) {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
        run->RunFrames(5);
        const GameSettings& settings = *Catalog::Current().Settings();
        for (size_t i = 0; i < std::min(chapters, settings.chapters.size()); ++i)
            SaveKeeper::Current().Save()->CompleteChapter(*settings.chapters[i]);
        for (const char* messages : {"Messages_TasksAfterChapter1", "Messages_BeforeChapter5"})
            SaveKeeper::Current().Save()->SetAdventureFlag(messages);
        SaveKeeper::Current().Save()->CollectItem(std::string(GameSave::All));
        Enter(*settings.FindRoomAsset("Bedroom"), "start");
    }
    void Enter(RoomAsset& room, const std::string& spawn) {
        const LoadSettings atOnce;
        GameManager::Current().LoadRoom(room, spawn, nullptr, &atOnce);
        run->RunFrames(2);
        ASSERT_GE(WaitFor(room.roomScene.path), 0);
        run->RunFrames(2);
    }

    static Adventurer& Player() { return *Adventurer::Main(); }
    static AdventureCharacter& Walker() { return *Player().CurrentCharacter(); }
    static glm::vec2 PlaceOf(const Component& component) {
        return component.Owner().transform.WorldPosition();
    }

    template <class T>
    static std::vector<T*> AllInRoom() {
        return Player().CurrentRoomInstance()->Owner().AllInChildren<T>();
    }

    /// Where the player stands to use things, guests and stickers, including those that haven't appeared yet.
    static std::vector<const Object*> PlacesToGo() {
        std::vector<const Object*> places;
        const Object& room = Player().CurrentRoomInstance()->Owner();
        for (const AdventureHotspot* hotspot : room.AllInChildren<AdventureHotspot>(Include::All))
            places.push_back(hotspot->WalkTo());
        return places;
    }

    static AdventureHotspot& DoorTo(const std::string& room) {
        for (AdventureHotspot* hotspot : AllInRoom<AdventureHotspot>()) {
            const Ref<RoomAsset>& next = hotspot->outcome.roomToLoad;
            if (next && next->Name() == room) return *hotspot;
        }
        throw std::runtime_error("there is no door to " + room);
    }

    /// Steers with the stick along the route that a tap would take, and up to the thing.
    void LeadTo(const AdventureHotspot& hotspot) {
        auto& devices = run->world.Part<Devices>();
        const glm::vec2 target = hotspot.WalkTo()->transform.WorldPosition();
        const WalkRoute route(PlaceOf(Walker()), target, true, AdventureCharacter::CurrentWalkAngles());
        for (glm::vec2 corner : route.Corners()) {
            for (int frame = 0; frame < 400; ++frame) {
                const glm::vec2 way = corner - PlaceOf(Walker());
                if (glm::length(way) < 0.06f) break;
                devices.Set(GamepadControl::LeftStick, glm::normalize(way));
                run->RunFrames(1);
            }
        }
        if (target != PlaceOf(hotspot))
            devices.Set(GamepadControl::LeftStick, glm::normalize(PlaceOf(hotspot) - target));
        run->RunFrames(3);
        devices.Set(GamepadControl::LeftStick, {0, 0});
        run->RunFrames(2);
    }

    void TakeGamepad() {
        auto& devices = run->world.Part<Devices>();
        devices.Set(GamepadControl::LeftStick, {1, 0});
        run->RunFrames(1);
        devices.Set(GamepadControl::LeftStick, {0, 0});
        run->RunFrames(1);
    }

    /// A visible point of its picture that the player can tap, or none.
    static std::optional<glm::vec2> PlaceToTap(const AdventureHotspot& hotspot) {
        const Rect area = hotspot.Get<SpriteRenderer>()->Bounds();
        static constexpr int steps = 25;
        std::optional<glm::vec2> found;
        float nearest = 1e9f;
        for (int i = 0; i < steps * steps; ++i) {
            const glm::vec2 part((float(i % steps) + 0.5f) / steps, (float(i / steps) + 0.5f) / steps);
            const glm::vec2 place = area.min + area.size * part;
            const float distance = glm::distance(place, area.Center());
            if (distance >= nearest || TapTarget(place).interactive != &hotspot) continue;
            found = place;
            nearest = distance;
        }
        return found;
    }
};

}  // namespace quib
