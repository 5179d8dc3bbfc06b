#pragma once

#include <string>
#include <string_view>

#include "adventure/building/RoomPlan.h"
#include "adventure/rooms/Room.h"
#include "adventure/walking/AdventureFloor.h"
#include "engine/data/LoadsAhead.h"

namespace quib {

class HouseStory;

/// Builds a room from its plan, below its own object:
///
///     {"name": "Kitchen", "components": [{"class": "Room", "roomAsset": "game/rooms/kitchen.json"},
///                                        {"class": "RoomBuilder", "plan": "rooms/kitchen/room.json"}]}
///
/// How the room changes in the course of the game is up to HouseStory.
///
/// Whatever a plan can't express goes into the scene file, on an object with the name the builder would use,
/// such as "Kitchen/Things/fridge". The builder then adds only what is missing there.
class RoomBuilder : public Component, public LoadsAhead {
public:
    static constexpr int order = Room::order - 1;  // before Room, which looks for the parts when it wakes

    void LoadAhead() const override;

protected:
    void OnCreated() override;

private:
    /// Finds the child, or creates it if the scene file doesn't have it.
    static Object& Part(Object& parent, const std::string& name);
    Object& Part(const std::string& name) const { return Part(Owner(), name); }
    Object& PlaceAt(Object& object, glm::vec2 inDrawing) const;
    static glm::vec2 FromDrawing(glm::vec2 place) { return place * glm::vec2(1, -1) / pixelsPerUnit; }

    void BuildFloor() const;
    void BuildThings() const;
    void BuildThing(Object& things, const RoomPlan::Piece& piece, int number) const;
    std::vector<std::string> PicturesOf(const RoomPlan::Piece& piece) const;
    void BuildHotspot(Object& thing, const RoomPlan::Hotspot& hotspot) const;
    void MakeUsable(Object& thing, glm::vec2 walkTo, const std::string& face,
                    const RoomPlan::Points& reach) const;
    RoomPlan::Points ReachOf(const RoomPlan::Hotspot& hotspot) const;
    void BuildInteraction(Object& thing, const RoomPlan::Hotspot& hotspot) const;
    void PairHotspots() const;
    void BuildGuests() const;
    void BuildStickers() const;
    void SortSticker(Object& sticker) const;
    Object& BuildPlace(Object& parent, const RoomPlan::Place& plan, bool isMirrored,
                       const RoomPlan::Points& reach) const;
    void PlaceBubbles() const;
    void BuildWays() const;
    SpawnPoint* BuildSpawnPoints() const;

    static constexpr float pixelsPerUnit = 100;  // pixels of the drawing per world unit

    std::string plan;  // path of the plan; the pictures are in the same folder
    Ref<HouseStory> story;
    AdventureFloor::FloorType floorType = AdventureFloor::FloorType::Default;

    RoomPlan room;

    BOOST_DESCRIBE_CLASS(RoomBuilder, (Component), (), (), (plan, story, floorType))
};

}  // namespace quib
