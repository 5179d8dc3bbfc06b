#pragma once

#include "game/catalog/HouseStory.h"

namespace engine {
class Object;
}

namespace quib {

class AdventureHotspot;
class RoomAsset;
class SpawnPoint;

/// Adds the story of the house to a room's things while the room is being built, before they wake.
class RoomStory {
public:
    RoomStory(Object& room, const RoomAsset& asset) : room(room), asset(asset) {}

    void Apply(const HouseStory& story) const;

private:
    void Apply(const HouseStory::Chapter& chapter) const;
    static void ApplyThing(const HouseStory::Thing& thing, AdventureHotspot& hotspot);
    static void ApplyArrival(const HouseStory::Chapter& chapter, SpawnPoint& arrival);
    void ApplyEntrance(const HouseStory::Chapter& chapter) const;
    void ApplyGuest(const HouseStory::Guest& guest, const Ref<BattleChapter>& after) const;
    void ApplyStickers(const HouseStory::Stickers& stickers, const Ref<BattleChapter>& after) const;
    void ApplyPart(const HouseStory::Part& part, const Ref<BattleChapter>& after) const;
    void ApplyEnding(const HouseStory::Ending& ending) const;

    /// The matching spawn points in this room.
    std::vector<SpawnPoint*> SpawnPointsFor(const GameLoadReference& load) const;
    /// Logs an error and returns null if there is no usable thing of that name.
    AdventureHotspot* FindThing(const std::string& name) const;

    Object& room;
    const RoomAsset& asset;
};

}  // namespace quib
