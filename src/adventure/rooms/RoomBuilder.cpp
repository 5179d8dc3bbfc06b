/*
 * Turns the plan of a room into objects: floor, things with their hotspots, places for guests and
 * stickers, ways and spawn points. Each step goes through Part, which takes an object from the
 * scene if there is one of that name, and Equip, which does the same for components; so a scene
 * file can prepare any of them and the plan fills in the rest. OnCreated runs the steps in order
 * and finally gives the results to the Room. Positions are in the units of the drawing until
 * PlaceAt or FromDrawing converts them.
 */
#include "adventure/rooms/RoomBuilder.h"

#include <algorithm>

#include "adventure/depth/AdventureSortingGroup.h"
#include "adventure/depth/AdventureSortingReference.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/hotspots/AdventureHotspotProximity.h"
#include "adventure/hotspots/BattleEntrance.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/rooms/SpawnPoint.h"
#include "adventure/walking/Ground.h"
#include "adventure/walking/WalkNode.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/physics/ShapeColliders.h"
#include "presentation/effects/SpriteOutline.h"

namespace quib {

REGISTER_COMPONENT(RoomBuilder)

namespace {

FaceDirection FaceNamed(const std::string& name) {
    static constexpr std::pair<std::string_view, FaceDirection> names[] = {
        {"right", FaceDirection::Right}, {"up-right", FaceDirection::RightUp},
        {"up", FaceDirection::Up},       {"up-left", FaceDirection::LeftUp},
        {"left", FaceDirection::Left},   {"down-left", FaceDirection::LeftDown},
        {"down", FaceDirection::Down},   {"down-right", FaceDirection::RightDown},
        {"", FaceDirection::None}};
    // The empty name is in the table, so a plan without a direction gives None with no complaint.
    // Unknown names give None too, but are reported.
    const auto* known = std::ranges::find(names, name, &std::pair<std::string_view, FaceDirection>::first);
    return Check(known != std::end(names), "\"{0}\" is no direction to look at", name) ? known->second
                                                                                       : FaceDirection::None;
}

/// The scene's own one, if it has one, so that its fields can still be filled.
template <class T, class Init>
void Equip(Object& object, const Init& init) {
    // `init` also runs on a component from the scene, so it has to test a field before filling it
    // wherever the scene's value should win.
    if (T* known = object.Get<T>())
        init(*known);
    else
        object.Add<T>(init);
}

}  // namespace

Object& RoomBuilder::Part(Object& parent, const std::string& name) {
    // Names serve as keys: two parts with the same name under one parent become one object.
    Object* known = parent.Find(name);
    return known ? *known : Object::Create(name, &parent);
}

Object& RoomBuilder::PlaceAt(Object& object, glm::vec2 inDrawing) const {
    // Applies to objects from the scene too: their position comes from the plan, whatever the file
    // says.
    object.transform.SetWorldPosition(Owner().transform.ToWorld({FromDrawing(inDrawing), 0}));
    return object;
}

void RoomBuilder::OnCreated() {
    room = RoomPlan::Read(plan);
    BuildFloor();
    // Creates the object "Things", which is later given to the Room as the container of everything
    // visible.
    BuildThings();
    BuildPlaces("Guests", room.guests);
    BuildPlaces("Stickers", room.stickers);
    Equip<AdventureSortingGroup>(Owner(), [](AdventureSortingGroup&) {});
    BuildWays();
    SpawnPoint* start = BuildSpawnPoints();
    // The corner of the drawing is the place of the room.
    const glm::vec2 size = room.size / unitsPerUnit;
    // The room extends to the right and down from its own position, so left and top stay 0.
    // Complete must be called before the Room wakes, since that reads the container's height.
    if (Room* built = Get<Room>())
        built->Complete(Part("Things"), start, {.right = size.x, .bottom = size.y});
}

void RoomBuilder::BuildFloor() const {
    const auto build = [&](const std::string& name, int layer, const RoomPlan::Points& outline) -> Object& {
        Object& area = Part(name);
        area.SetLayer(layer);
        Equip<PolygonCollider>(area, [&](PolygonCollider& collider) {
            for (glm::vec2 point : outline)
                collider.points.push_back(FromDrawing(point));
        });
        return area;
    };
    // Floor and holes differ just in their layer. A hole is an area of its own, laid over the
    // floor, and the floor's outline stays whole.
    Object& floor = build("Floor", Ground::GroundLayer, room.floor);
    Equip<AdventureFloor>(floor, [&](AdventureFloor& made) { made.type = floorType; });
    for (const auto& [name, outline] : room.holes)
        build("Hole: " + name, Ground::NotGroundLayer, outline);
}

// Things

void RoomBuilder::BuildThings() const {
    Object& things = Part("Things");
    int number = 0;
    for (const RoomPlan::Piece& piece : room.pieces)
        BuildThing(things, piece, number++);
    // Hotspots attach to the things built above, so all pieces must exist first.
    for (const RoomPlan::Hotspot& hotspot : room.hotspots) {
        Object* thing = things.Find(hotspot.piece);
        if (Check(thing, "{0}: there is no piece \"{1}\" for a hotspot", plan, hotspot.piece))
            BuildHotspot(*thing, hotspot);
    }
    PairHotspots(things);
}

std::vector<std::string> RoomBuilder::PicturesOf(const RoomPlan::Piece& piece) const {
    // Pictures lie beside the plan: for "rooms/kitchen/plan.json", a piece "lamp" with the states
    // "on" and "off" gives "rooms/kitchen/lamp-on.svg" and "rooms/kitchen/lamp-off.svg". A plan
    // without a slash gives no folder, because npos + 1 is 0.
    const std::string path = plan.substr(0, plan.rfind('/') + 1) + piece.name;
    if (piece.states.empty()) return {path + ".svg"};
    std::vector<std::string> pictures;
    for (const std::string& state : piece.states)
        pictures.push_back(path + "-" + state + ".svg");
    return pictures;
}

void RoomBuilder::BuildThing(Object& things, const RoomPlan::Piece& piece, int number) const {
    const std::vector<std::string> paths = PicturesOf(piece);
    const auto* first = Assets::Get<Sprite>(paths.front());
    // A piece without its first picture is left out. Its number is used up all the same, so the
    // order of the others doesn't change.
    if (!first) return;
    const bool isOnFloor = piece.base != RoomPlan::Piece::back && piece.base != RoomPlan::Piece::front;
    const glm::vec2 corner = first->Corner() * unitsPerUnit, size = first->Size() * unitsPerUnit;
    // The thing stands at the middle of its picture's width, at its base or else at the picture's
    // lower edge. A picture at (100, 200) of size (50, 80) has its foot at (125, 280), or with a
    // base of 260 at (125, 260). The first state's picture decides this for all states.
    const glm::vec2 foot(corner.x + size.x / 2, isOnFloor ? piece.base : corner.y + size.y);
    Object& thing = PlaceAt(Part(things, piece.name), foot);
    Equip<SpriteRenderer>(thing, [](SpriteRenderer&) {});
    Equip<RoomPiece>(thing, [&](RoomPiece& made) {
        made.foot = foot / unitsPerUnit;
        for (size_t i = 0; i < paths.size(); ++i)
            made.states.push_back(
                {piece.states.empty() ? "" : piece.states[i], Assets::Get<Sprite>(paths[i])});
    });
    if (isOnFloor) return;
    // Those at the back and in front have their order from the list.
    Object& reference = Part(piece.base == RoomPlan::Piece::back ? "Back" : "Front");
    // All things at the back share one reference, as do those in front, so `orderOffset` alone
    // orders them among each other. Piece 3 gets 6 and piece 4 gets 8, which leaves 7 free.
    PlaceAt(reference, {0, piece.base});
    Equip<AdventureSortingReference>(thing, [&](AdventureSortingReference& made) {
        made.sortingReference = &reference;
        made.orderOffset = 2 * number;  // with room for its outline
    });
}

void RoomBuilder::BuildHotspot(Object& thing, const RoomPlan::Hotspot& hotspot) const {
    static constexpr float reach = 0.1f;  // the character stretches out its arms
    PlaceAt(Part(thing, "WalkTo"), hotspot.walkTo);
    // The area lies where the character will stand, not at the thing itself, so that coming near
    // is measured on the floor.
    Object& area = PlaceAt(Part(thing, "Reach"), hotspot.walkTo);
    Equip<CircleCollider>(area, [](CircleCollider& circle) {
        circle.radius = reach;
        circle.isTrigger = true;
    });
    Equip<PictureCollider>(thing, [](PictureCollider&) {});
    Equip<SpriteOutline>(thing, [](SpriteOutline&) {});
    Equip<AdventureHotspot>(thing, [&](AdventureHotspot& made) {
        // Here the scene comes first: a direction, a dialogue or a room already set is kept.
        if (made.walkToFaceDirection == FaceDirection::None)
            made.walkToFaceDirection = FaceNamed(hotspot.face);
        // Without a Room or its asset there is no dialogue table to refer to, so the dialogues
        // stay as the scene has them.
        const RoomAsset* asset = Get<Room>() ? Get<Room>()->Asset() : nullptr;
        if (!made.dialogue.IsSet() && asset) made.dialogue = {asset->dialogues, hotspot.dialogue};
        if (hotspot.action == "battle")
            Equip<BattleEntrance>(thing, [&](BattleEntrance& entrance) {
                // The chapter and the question come from the plan even if the scene has set them,
                // unlike the comic. A chapter "Two" asks with the entry "Enter_Two"; "Done_Two" is
                // used just for a hotspot without a dialogue of its own.
                entrance.chapter = hotspot.chapter;
                if (!entrance.comic && !hotspot.comic.empty())
                    entrance.comic = Assets::Get<Object>(hotspot.comic);
                if (!asset) return;
                entrance.question = {asset->dialogues, "Enter_" + hotspot.chapter};
                if (hotspot.dialogue.empty()) entrance.later = {asset->dialogues, "Done_" + hotspot.chapter};
            });
        // A room from the scene keeps its spawn point and preset as well, since those of the plan
        // belong to the plan's room.
        if (hotspot.action != "room" || made.roomToLoad) return;
        made.roomToLoad = Assets::Get<RoomAsset>("game/rooms/" + hotspot.room + ".json");
        made.spawnPoint = hotspot.spawn;
        if (made.loadingPreset == LoadingPreset::Default) made.loadingPreset = LoadingPreset::RoomWithDoor;
    });
    Equip<AdventureHotspotProximity>(area, [](AdventureHotspotProximity&) {});
}

/// A lamp on a table: no gamepad could choose between them otherwise.
void RoomBuilder::PairHotspots(const Object& things) const {
    const std::vector<RoomPlan::Hotspot>& all = room.hotspots;
    for (auto second = all.begin(); second != all.end(); ++second) {
        // Searches the hotspots before this one for exactly the same `walkTo`, so each pair is
        // found once, with the earlier as the primary. If there is none, the search ends at
        // `second` itself.
        const auto first = std::ranges::find(all.begin(), second, second->walkTo, &RoomPlan::Hotspot::walkTo);
        if (first == second) continue;
        const Object *one = things.Find(first->piece), *other = things.Find(second->piece);
        auto* primary = one ? one->Get<AdventureHotspot>() : nullptr;
        auto* secondary = other ? other->Get<AdventureHotspot>() : nullptr;
        // Of three hotspots at one place the first gets the second; the third finds the first
        // taken and stays unpaired.
        if (primary && secondary && !primary->SecondaryHotspot()) primary->SetSecondaryHotspot(*secondary);
    }
}

/// What is there stands in the scene's file, each in an object "Figure".
void RoomBuilder::BuildPlaces(const std::string& name, const std::vector<RoomPlan::Place>& places) const {
    for (const RoomPlan::Place& one : places) {
        Object& place = PlaceAt(Part(Part(name), one.name), one.at);
        PlaceAt(Part(place, "WalkTo"), one.walkTo);
        Object* figure = place.Find("Figure");
        // A base of 0 means none is given; the figure then keeps its own sorting.
        if (!figure || one.base == 0) continue;
        // The figure is sorted by this point on the floor instead of its own position, which may
        // be higher, as on a chair.
        Object& foot = PlaceAt(Part(place, "Foot"), {one.at.x, one.base});
        Equip<AdventureSortingReference>(*figure, [&](auto& made) { made.sortingReference = &foot; });
    }
}

// Ways

void RoomBuilder::BuildWays() const {
    std::vector<WalkNode*> nodes;
    for (glm::vec2 point : room.walk.nodes) {
        // Nodes are named by their index, "0", "1" and so on, so a scene can prepare one. The
        // edges below use the same index, hence the order must be kept.
        Object& place = PlaceAt(Part(Part("Ways"), std::to_string(nodes.size())), point);
        Equip<WalkNode>(place, [](WalkNode&) {});
        nodes.push_back(place.Get<WalkNode>());
    }
    for (glm::ivec2 edge : room.walk.edges) {
        const auto exists = [&](int node) { return node >= 0 && node < int(nodes.size()); };
        // A wrong edge is reported and left out; the other ways are still built.
        if (!Check(exists(edge.x) && exists(edge.y), "{0}: there is no way from {1} to {2}", plan, edge.x,
                   edge.y))
            continue;
        // Ways lead in both directions: the edge (0, 2) enters node 2 in node 0 and node 0 in node
        // 2.
        nodes[edge.x]->edges.push_back(nodes[edge.y]);
        nodes[edge.y]->edges.push_back(nodes[edge.x]);
    }
}

/// Says where one begins who is sent nowhere.
SpawnPoint* RoomBuilder::BuildSpawnPoints() const {
    SpawnPoint* start = nullptr;
    for (const RoomPlan::Spawn& spawn : room.spawns) {
        Object& place = PlaceAt(Part(Part("Spawns"), spawn.name), spawn.at);
        Equip<SpawnPoint>(place, [&](SpawnPoint& made) {
            // The scene may give the point another identifier, but the default below is chosen by
            // the name in the plan.
            if (made.identifier.empty()) made.identifier = spawn.name;
            if (made.faceDirection == FaceDirection::None) made.faceDirection = FaceNamed(spawn.face);
        });
        // The first spawn serves until one named "start" is found, wherever it stands in the list.
        // Without spawns the result is null and the Room keeps what its file says.
        if (!start || spawn.name == "start") start = place.Get<SpawnPoint>();
    }
    return start;
}

}  // namespace quib
