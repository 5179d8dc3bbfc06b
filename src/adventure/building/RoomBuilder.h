#pragma once

#include <string>
#include <string_view>

#include "adventure/building/RoomPlan.h"
#include "adventure/rooms/Room.h"
#include "adventure/walking/AdventureFloor.h"
#include "engine/data/LoadsAhead.h"

namespace quib {

class HouseStory;

/// Makes a room of its plan, below its own object:
///
///     {"name": "Kitchen", "components": [{"class": "Room", "roomAsset": "game/rooms/kitchen.json"},
///                                        {"class": "RoomBuilder", "plan": "rooms/kitchen/room.json"}]}
///
/// How it changes as the game goes on is in the story of the house; see HouseStory.
///
/// What else a plan can't say stands in the scene's file, on an object with the name that the builder would
/// give: "Kitchen/Things/fridge". It then adds what is missing there.
class RoomBuilder : public Component, public LoadsAhead {
public:
    static constexpr int order = Room::order - 1;  // the room finds all of it when it wakes

    void LoadAhead() const override;

protected:
    void OnCreated() override;

private:
    /// Makes a new one unless the scene's file has it.
    static Object& Part(Object& parent, const std::string& name);
    Object& Part(const std::string& name) const { return Part(Owner(), name); }
    Object& PlaceAt(Object& object, glm::vec2 inDrawing) const;
    static glm::vec2 FromDrawing(glm::vec2 place) { return place * glm::vec2(1, -1) / unitsPerUnit; }

    void BuildFloor() const;
    void BuildThings() const;
    void BuildThing(Object& things, const RoomPlan::Piece& piece, int number) const;
    std::vector<std::string> PicturesOf(const RoomPlan::Piece& piece) const;
    void BuildHotspot(Object& thing, const RoomPlan::Hotspot& hotspot) const;
    void LetUse(Object& thing, glm::vec2 walkTo, const std::string& face,
                const RoomPlan::Points& reach) const;
    RoomPlan::Points ReachOf(const RoomPlan::Hotspot& hotspot) const;
    void BuildInteraction(Object& thing, const RoomPlan::Hotspot& hotspot) const;
    void PairHotspots() const;
    void BuildGuests() const;
    void BuildStickers() const;
    void StickOn(Object& sticker) const;
    Object& BuildPlace(Object& parent, const RoomPlan::Place& plan, bool isMirrored,
                       const RoomPlan::Points& reach) const;
    void BuildWays() const;
    SpawnPoint* BuildSpawnPoints() const;

    static constexpr float unitsPerUnit = 100;  // of the drawing in one of the world

    std::string plan;  // its file; the pictures lie beside it
    Ref<HouseStory> story;
    AdventureFloor::FloorType floorType = AdventureFloor::FloorType::Default;

    RoomPlan room;

    BOOST_DESCRIBE_CLASS(RoomBuilder, (Component), (), (), (plan, story, floorType))
};

}  // namespace quib
