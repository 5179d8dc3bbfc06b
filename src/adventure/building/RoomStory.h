#pragma once

#include "game/catalog/HouseStory.h"

namespace engine {
class Object;
}

namespace quib {

class AdventureHotspot;
class RoomAsset;
class SpawnPoint;

/// Gives the things in a room their part in the story of the house, while the room is being built and before
/// they wake.
class RoomStory {
public:
    RoomStory(Object& room, const RoomAsset& asset) : room(room), asset(asset) {}

    void Tell(const HouseStory& story) const;

private:
    void Tell(const HouseStory::Chapter& chapter) const;
    static void TellThing(const HouseStory::Thing& thing, AdventureHotspot& hotspot);
    static void TellArrival(const HouseStory::Chapter& chapter, SpawnPoint& arrival);
    void TellEntrance(const HouseStory::Chapter& chapter) const;
    void TellGuest(const HouseStory::Guest& guest, const Ref<BattleChapter>& after) const;
    void TellStickers(const HouseStory::Stickers& stickers, const Ref<BattleChapter>& after) const;
    void TellPart(const HouseStory::Part& part, const Ref<BattleChapter>& after) const;
    void TellEnding(const HouseStory::Ending& ending) const;

    /// In this room.
    std::vector<SpawnPoint*> SpawnPointsFor(const GameLoadReference& load) const;
    /// None, and a logged error, if there is no such thing that can be used.
    AdventureHotspot* FindThing(const std::string& name) const;

    Object& room;
    const RoomAsset& asset;
};

}  // namespace quib
