/*
 * Builds a room from its plan as a tree of named child objects with components. OnCreated runs the
 * steps in an order that matters, since later ones look up by name what earlier ones made:
 * hotspots need their pieces, stickers the things below them, and pairing needs both things and
 * guests. Objects and components that already exist are reused, and many of their fields win over
 * the plan. The plan counts in pixels of the drawing with y pointing down, so places pass through
 * FromDrawing on their way in and through toDrawing on their way back.
 */
#include "adventure/building/RoomBuilder.h"

#include <algorithm>
#include <array>

#include "adventure/building/BubblePlace.h"
#include "adventure/building/RoomStory.h"
#include "adventure/building/ThingReach.h"
#include "adventure/depth/AdventureSeeThrough.h"
#include "adventure/depth/AdventureSortingGroup.h"
#include "adventure/depth/AdventureSortingReference.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/hotspots/AdventureHotspotProximity.h"
#include "adventure/hotspots/BattleTrigger.h"
#include "adventure/interactions/AdventureCycleInteraction.h"
#include "adventure/interactions/AdventureLevelSelectionInteraction.h"
#include "adventure/interactions/BingoCardInteraction.h"
#include "adventure/rooms/BattleSpawnPoint.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/walking/Ground.h"
#include "adventure/walking/WalkNode.h"
#include "engine/animation/Figure.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/physics/Physics.h"
#include "engine/physics/ShapeColliders.h"
#include "game/catalog/UnlockableItem.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/effects/SpriteOutline.h"

namespace quib {

REGISTER_COMPONENT(RoomBuilder)

namespace {

// An empty name is valid and gives None, which MakeUsable and BuildSpawnPoints treat as not set.
// An unknown name gives None too, but is reported.
FaceDirection FaceNamed(const std::string& name) {
    static constexpr std::pair<std::string_view, FaceDirection> names[] = {
        {"right", FaceDirection::Right}, {"up-right", FaceDirection::RightUp},
        {"up", FaceDirection::Up},       {"up-left", FaceDirection::LeftUp},
        {"left", FaceDirection::Left},   {"down-left", FaceDirection::LeftDown},
        {"down", FaceDirection::Down},   {"down-right", FaceDirection::RightDown},
        {"", FaceDirection::None}};
    const auto* known = std::ranges::find(names, name, &std::pair<std::string_view, FaceDirection>::first);
    return Check(known != std::end(names), "\"{0}\" is no direction to look at", name) ? known->second
                                                                                       : FaceDirection::None;
}

/// Uses the component from the scene file if there is one, so that the rest of its fields can still be set.
template <class T, class Init>
void ConfigureComponent(Object& object, const Init& init) {
    if (T* known = object.Get<T>())
        init(*known);
    else
        object.Add<T>(init);
}

template <class T>
void ConfigureComponent(Object& object) {
    ConfigureComponent<T>(object, [](T&) {});
}

}  // namespace

// Asking twice for the same name under one parent gives the same object, so the methods can fetch
// a part again instead of passing it around. It also means that two entries of a plan with one
// name would share an object.
Object& RoomBuilder::Part(Object& parent, const std::string& name) {
    Object* known = parent.Find(name);
    return known ? *known : Object::Create(name, &parent);
}

// Sets the world position, so it doesn't matter where the object's parent stands or how it is
// scaled. Returns the object so that calls can be nested.
Object& RoomBuilder::PlaceAt(Object& object, glm::vec2 inDrawing) const {
    object.transform.SetWorldPosition(Owner().transform.ToWorld({FromDrawing(inDrawing), 0}));
    return object;
}

void RoomBuilder::OnCreated() {
    room = RoomPlan::Read(plan);
    BuildFloor();
    // Inactive until all fields are set, so that everything wakes together.
    const std::array parts = {&Part("Things"), &Part("Guests"), &Part("Stickers")};
    for (Object* part : parts)
        part->SetActive(false);
    BuildThings();
    BuildGuests();
    BuildStickers();
    PairHotspots();
    BuildWays();
    SpawnPoint* start = BuildSpawnPoints();
    Room* built = Get<Room>();
    // The story is applied while the parts are still inactive, so its changes are in place when
    // they wake.
    if (built && built->Asset() && story) RoomStory(Owner(), *built->Asset()).Apply(*story);
    for (Object* part : parts)
        part->SetActive(true);
    // Only now, because SortSticker asks the physics what lies behind a sticker, and inactive
    // things wouldn't be found. Stickers without a picture were not built, hence the test.
    for (const RoomPlan::Place& sticker : room.stickers)
        if (Object* figure = Part("Stickers").Find(sticker.name + "/Figure")) SortSticker(*figure);
    PlaceBubbles();
    ConfigureComponent<AdventureSortingGroup>(Owner());
    // The room's origin is the upper left corner of the drawing.
    const glm::vec2 size = room.size / pixelsPerUnit;
    // Last, when everything the room is handed has been built and is awake.
    if (built) built->Complete(Part("Things"), start, {.right = size.x, .bottom = size.y});
}

// The floor and its holes are built alike and differ in their layer; only the floor gets an
// AdventureFloor.
void RoomBuilder::BuildFloor() const {
    const auto build = [&](const std::string& name, int layer, const RoomPlan::Points& outline) -> Object& {
        Object& area = Part(name);
        area.SetLayer(layer);
        // The points need no conversion beyond FromDrawing, because the area isn't moved and its
        // own coordinates are those of the room.
        ConfigureComponent<PolygonCollider>(area, [&](PolygonCollider& collider) {
            for (glm::vec2 point : outline)
                collider.points.push_back(FromDrawing(point));
        });
        return area;
    };
    Object& floor = build("Floor", Ground::GroundLayer, room.floor);
    ConfigureComponent<AdventureFloor>(floor, [&](AdventureFloor& made) { made.type = floorType; });
    for (const auto& [name, outline] : room.holes)
        build("Hole: " + name, Ground::NotGroundLayer, outline);
}

// Things

void RoomBuilder::BuildThings() const {
    Object& things = Part("Things");
    int number = 0;
    // The number also counts pieces that are on the floor or have no picture, so it is the place
    // in the plan's list.
    for (const RoomPlan::Piece& piece : room.pieces)
        BuildThing(things, piece, number++);
    for (const RoomPlan::Hotspot& hotspot : room.hotspots) {
        // A piece whose first picture failed to load has no object unless the scene file brought
        // one, and its hotspot is then reported here.
        Object* thing = things.Find(hotspot.piece);
        if (Check(thing, "{0}: there is no piece \"{1}\" for a hotspot", plan, hotspot.piece))
            BuildHotspot(*thing, hotspot);
    }
}

// With the plan "rooms/hall/plan.json", a piece "lamp" with the states "off" and "on" gives
// "rooms/hall/lamp-off.svg" and "rooms/hall/lamp-on.svg"; without states it gives
// "rooms/hall/lamp.svg". If the plan's path has no slash, rfind gives npos, adding 1 makes it 0,
// and the folder is empty.
std::vector<std::string> RoomBuilder::PicturesOf(const RoomPlan::Piece& piece) const {
    const std::string path = plan.substr(0, plan.rfind('/') + 1) + piece.name;
    if (piece.states.empty()) return {path + ".svg"};
    std::vector<std::string> pictures;
    for (const std::string& state : piece.states)
        pictures.push_back(path + "-" + state + ".svg");
    return pictures;
}

/// A picture and its clips, if there are any beside it.
static RoomPiece::State StateOf(const std::string& name, const std::string& path) {
    RoomPiece::State state{name, Assets::Get<Sprite>(path), {}, {}, {}};
    // For "hall/lamp-on.svg" this looks for "hall/lamp-on.json" and then for clips such as
    // "hall/lamp-on/idle.clip". A clip the figure doesn't have stays null and isn't requested.
    const std::string figure = path.substr(0, path.rfind('.'));
    if (!World::Current().assets.Has(figure + ".json")) return state;
    const auto* puppet = Assets::Get<Figure>(figure + ".figure");
    const auto find = [&](const std::string& clip) {
        return puppet && puppet->HasClip(clip) ? Assets::Get<SpriteClip>(figure + "/" + clip + ".clip")
                                               : nullptr;
    };
    state.idle = find("idle");
    state.used = find("used");
    state.look = find("look");
    return state;
}

// Two values of base are markers for the back and the front. Any other is the height in the
// drawing at which the piece touches the floor.
static bool StandsOnFloor(const RoomPlan::Piece& piece) {
    return piece.base != RoomPlan::Piece::back && piece.base != RoomPlan::Piece::front;
}

// Shared by LoadAhead and BuildGuests, so that both ask for the same path.
static SpriteClip* ClipOf(const RoomPlan::Place& guest) {
    return Assets::Get<SpriteClip>("figures/" + guest.name + "/idle.clip");
}

static Sprite* PictureOf(const RoomPlan::Place& guest) {
    return Assets::Get<Sprite>("figures/" + guest.name + ".svg");
}

/// Loading these assets is most of the work of building a room.
void RoomBuilder::LoadAhead() const {
    // Read into a variable of its own, so this leaves the builder unchanged and doesn't depend on
    // OnCreated having run. The assets are requested by the same helpers that building uses, and
    // the results are dropped.
    const RoomPlan ahead = RoomPlan::Read(plan);
    for (const RoomPlan::Piece& piece : ahead.pieces)
        for (const std::string& picture : PicturesOf(piece))
            StateOf("", picture);
    for (const RoomPlan::Place& guest : ahead.guests) {
        ClipOf(guest);
        PictureOf(guest);
    }
    const Room* built = Get<Room>();
    if (!built || !built->Asset() || !story) return;
    // Only comics of chapters that take place in this room.
    for (const HouseStory::Chapter& chapter : story->chapters)
        if (chapter.in.room == built->Asset()->Name() && !chapter.in.comic.empty())
            Assets::Get<Object>(chapter.in.comic);
}

void RoomBuilder::BuildThing(Object& things, const RoomPlan::Piece& piece, int number) const {
    const std::vector<std::string> paths = PicturesOf(piece);
    const auto* first = Assets::Get<Sprite>(paths.front());
    if (!first) return;
    const bool isOnFloor = StandsOnFloor(piece);
    const glm::vec2 corner = first->Corner() * pixelsPerUnit, size = first->Size() * pixelsPerUnit;
    // A picture with its corner at (100, 50) and a size of 40 by 60 has its foot at x = 120. At
    // the back or in front y is the lower edge, 110; on the floor it is the base from the plan,
    // which may differ from the edge.
    const glm::vec2 foot(corner.x + size.x / 2, isOnFloor ? piece.base : corner.y + size.y);
    Object& thing = PlaceAt(Part(things, piece.name), foot);
    ConfigureComponent<SpriteRenderer>(thing);
    bool isAlive = false;
    ConfigureComponent<RoomPiece>(thing, [&](RoomPiece& made) {
        made.foot = foot / pixelsPerUnit;
        for (size_t i = 0; i < paths.size(); ++i)
            made.states.push_back(StateOf(piece.states.empty() ? "" : piece.states[i], paths[i]));
        // An idle or used clip in any state is enough for a player; a look clip alone is not.
        isAlive =
            std::ranges::any_of(made.states, [](const auto& state) { return state.idle || state.used; });
    });
    if (isAlive) ConfigureComponent<SpriteAnimationPlayer>(thing);
    // A piece on the floor needs no reference, since its own position is already its foot.
    if (isOnFloor) return;
    // Pieces at the back and in front are sorted by their order in the list.
    Object& reference = Part(piece.base == RoomPlan::Piece::back ? "Back" : "Front");
    // All pieces of a kind share one reference, which stands at the height of the marker value
    // itself. Placing it again for each piece changes nothing.
    PlaceAt(reference, {0, piece.base});
    ConfigureComponent<AdventureSortingReference>(thing, [&](AdventureSortingReference& made) {
        made.sortingReference = &reference;
        // The first three pieces of the list get 0, 2 and 4.
        made.orderOffset = 2 * number;  // every other number is left for an outline
    });
}

/// Makes the thing usable from this place, by tap or with a stick.
void RoomBuilder::MakeUsable(Object& thing, glm::vec2 walkTo, const std::string& face,
                             const RoomPlan::Points& reach) const {
    // Both parts are children of the thing but are placed in the world, so any scale of the thing
    // must be set before this.
    PlaceAt(Part(thing, "WalkTo"), walkTo);
    Object& area = PlaceAt(Part(thing, "Reach"), walkTo);
    if (reach.empty())
        ConfigureComponent<CircleCollider>(area, [](CircleCollider& circle) {
            circle.radius = 0.05f;  // small, because the character's own trigger reaches out
            circle.isTrigger = true;
        });
    else
        ConfigureComponent<PolygonCollider>(area, [&](PolygonCollider& around) {
            // The area stands at walkTo and may inherit a mirrored or scaled figure, so each point
            // goes from the room to the world and then into the area's own coordinates.
            for (glm::vec2 point : reach)
                around.points.push_back(
                    area.transform.ToLocal(Owner().transform.ToWorld({FromDrawing(point), 0})));
            around.isTrigger = true;
        });
    ConfigureComponent<PictureCollider>(thing);
    ConfigureComponent<SpriteOutline>(thing);
    ConfigureComponent<AdventureHotspot>(thing, [&](AdventureHotspot& made) {
        // A direction from the scene file wins over the plan.
        if (made.walkToFaceDirection == FaceDirection::None) made.walkToFaceDirection = FaceNamed(face);
    });
    ConfigureComponent<AdventureHotspotProximity>(area);
}

void RoomBuilder::BuildHotspot(Object& thing, const RoomPlan::Hotspot& hotspot) const {
    MakeUsable(thing, hotspot.walkTo, hotspot.face, ReachOf(hotspot));
    auto& made = *thing.Get<AdventureHotspot>();
    const RoomAsset* asset = Get<Room>() ? Get<Room>()->Asset() : nullptr;
    // A dialogue chosen in the scene file is kept.
    if (!made.dialogue.IsSet() && asset) made.dialogue = {asset->dialogues, hotspot.dialogue};
    BuildInteraction(thing, hotspot);
    // Only doors go on from here, and only if the scene file hasn't given them another outcome.
    if (hotspot.action != "room" || made.outcome.action != HotspotAction::None) return;
    made.outcome.action = HotspotAction::LoadRoom;
    made.outcome.roomToLoad = Assets::Get<RoomAsset>("game/rooms/" + hotspot.room + ".json");
    made.outcome.spawnPoint = hotspot.spawn;
    made.outcome.loadingPreset = LoadingPreset::RoomWithDoor;
}

/// Things on the floor, and doors, can be used from anywhere in front of them.
RoomPlan::Points RoomBuilder::ReachOf(const RoomPlan::Hotspot& hotspot) const {
    // Tried in order: the plan's own outline, the hole named after the piece, a hole under its
    // foot, and at last a search on the floor. An empty result isn't an error: MakeUsable then
    // uses its small circle around walkTo.
    if (!hotspot.reach.empty()) return ThereAndBack(hotspot.reach);
    const auto piece = std::ranges::find(room.pieces, hotspot.piece, &RoomPlan::Piece::name);
    const bool isDoor = hotspot.action == "room";
    if (piece == room.pieces.end()) return {};
    if (const RoomPlan::Points* hole = room.holes.Find(hotspot.piece))
        return ReachAround(hotspot.walkTo, *hole);
    // Things on a wall that are no doors are used from their one place.
    if (!(StandsOnFloor(*piece) || isDoor)) return {};
    const auto* picture = Assets::Get<Sprite>(PicturesOf(*piece).front());
    if (!picture) return {};
    // For a piece on the floor this is the same foot as in BuildThing. If it lies in a hole, the
    // player has to walk around that hole, so the reach follows its outline.
    const glm::vec2 foot((picture->Corner().x + picture->Size().x / 2) * pixelsPerUnit, piece->base);
    for (const auto& [name, hole] : room.holes)
        if (Shape::Polygon(hole).Covers(foot)) return ReachAround(hotspot.walkTo, hole);
    return FindReach(*picture, hotspot.walkTo, room.floor);
}

/// Adds the thing's own behaviour.
void RoomBuilder::BuildInteraction(Object& thing, const RoomPlan::Hotspot& hotspot) const {
    const auto* piece = thing.Get<RoomPiece>();
    // A lamp is known by its states alone: exactly two, the second called "on".
    const bool isLamp = piece && piece->states.size() == 2 && piece->states[1].name == "on";
    // An interaction from the scene file replaces the one the plan would give.
    if (thing.Get<AdventureInteraction>()) return;
    if (hotspot.action == "levels") {
        thing.Add<AdventureLevelSelectionInteraction>();
    } else if (hotspot.action == "bingo") {
        thing.Add<BingoCardInteraction>();
    } else if (isLamp) {
        thing.Add<AdventureCycleInteraction>([&](AdventureCycleInteraction& made) {
            for (const RoomPiece::State& state : piece->states)
                made.cycles.emplace_back().state = state.name;
            // The builder's name is part of it, so lamps of the same name in differently named
            // rooms are saved apart. A piece "lamp" in "Hall" gives "Hall_lamp".
            made.saveIdentifier = Owner().Name() + "_" + hotspot.piece;
        });
    }
}

/// Pairs things that are used from the same place, such as a lamp on a table: with a gamepad you couldn't
/// choose between them.
void RoomBuilder::PairHotspots() const {
    std::vector<AdventureHotspot*> all;  // the first of a pair gets the usual button
    for (const RoomPlan::Hotspot& hotspot : room.hotspots)
        if (const Object* thing = Part("Things").Find(hotspot.piece))
            all.push_back(thing->Get<AdventureHotspot>());
    // The guests are still inactive at this point, so all must be included. Stickers are left out
    // of the pairing.
    for (AdventureHotspot* guest : Part("Guests").AllInChildren<AdventureHotspot>(Include::All))
        all.push_back(guest);
    const auto placeOf = [](const AdventureHotspot* one) { return one->WalkTo()->transform.WorldPosition(); };
    for (auto second = all.begin(); second != all.end(); ++second) {
        // Searches only the hotspots before this one, so none finds itself. Places are compared
        // exactly: two things pair up only if the plan gives them the same walkTo.
        const auto first = std::ranges::find(all.begin(), second, placeOf(*second), placeOf);
        // A hotspot has room for one partner. If a lamp, a table and a vase share a place, the
        // table goes to the lamp; the vase finds the lamp taken and stays alone.
        if (first != second && !(*first)->SecondaryHotspot()) (*first)->SetSecondaryHotspot(**second);
    }
}

/// Creates the place and its usable figure.
Object& RoomBuilder::BuildPlace(Object& parent, const RoomPlan::Place& plan, bool isMirrored,
                                const RoomPlan::Points& reach) const {
    Object& place = PlaceAt(Part(parent, plan.name), plan.at);
    Object& figure = Part(place, "Figure");
    // Mirrored before MakeUsable places the figure's children, or they would end up on the other
    // side. The foot belongs to the place and not to the figure, so it isn't mirrored.
    if (isMirrored) figure.transform.SetLocalScale({-1, 1, 1});
    ConfigureComponent<SpriteRenderer>(figure);
    MakeUsable(figure, plan.walkTo, plan.face, reach);
    // A base of 0 means that the figure is sorted by its own place.
    if (plan.base == 0) return figure;
    Object& foot = PlaceAt(Part(place, "Foot"), {plan.at.x, plan.base});
    ConfigureComponent<AdventureSortingReference>(figure, [&](auto& made) { made.sortingReference = &foot; });
    return figure;
}

void RoomBuilder::BuildGuests() const {
    for (const RoomPlan::Place& guest : room.guests) {
        // Guests who stand on the floor can be used from all around.
        const RoomPlan::Points reach =
            guest.base == 0 ? RoomPlan::Points{guest.walkTo, guest.at, guest.walkTo} : RoomPlan::Points();
        // The guest's face turns the guest, not the player. Any direction that ends in "left"
        // mirrors the figure, "down-left" included.
        RoomPlan::Place place = guest;
        place.face = "";  // the player looks at the guest
        Object& figure = BuildPlace(Part("Guests"), place, guest.face.ends_with("left"), reach);
        ConfigureComponent<SpriteAnimationPlayer>(
            figure, [&](SpriteAnimationPlayer& made) { made.idle = ClipOf(guest); });
        // The renderer has no picture until the clip plays, so the collider gets one of its own.
        figure.Get<PictureCollider>()->stillPicture = PictureOf(guest);
        ConfigureComponent<AdventureSeeThrough>(figure);
    }
}

void RoomBuilder::BuildStickers() const {
    for (const RoomPlan::Place& sticker : room.stickers) {
        auto* item = Assets::Get<BingoItem>("game/items/" + sticker.name + ".json");
        // An unknown item or one without a picture leaves no object behind.
        if (!item || !item->picture) continue;
        // These are the objects BuildPlace will find again. The scale is set ahead of it, because
        // it places the figure's children in the world.
        Object& figure = Part(Part(Part("Stickers"), sticker.name), "Figure");
        // The plan gives the height in pixels. If that comes to 0.5 units and the picture is 2
        // units high, the scale is 0.25.
        figure.transform.SetLocalScale(glm::vec3(sticker.height / pixelsPerUnit / item->picture->Size().y));
        // A sticker can be used from wherever the thing it sticks to can be used.
        const auto below = std::ranges::find(room.hotspots, sticker.walkTo, &RoomPlan::Hotspot::walkTo);
        // Both must have exactly the same walkTo in the plan.
        const bool sticksOnThing = below != room.hotspots.end();
        BuildPlace(Part("Stickers"), sticker, false, sticksOnThing ? ReachOf(*below) : RoomPlan::Points());
        figure.Get<SpriteRenderer>()->sprite = item->picture;
        // A fingertip is larger than a sticker, so taps just beside it count too.
        figure.Add<CircleCollider>([&](CircleCollider& around) {
            // The figure's scale shrinks the collider too, so it is divided out: at a scale of
            // 0.25 the radius is 2.2, which is 0.55 in the world.
            around.radius = 0.55f / figure.transform.LocalScale().x;
            around.isTrigger = true;
        });
        AdventureHotspot::Outcome& outcome = figure.Get<AdventureHotspot>()->outcome;
        // Unlike with hotspots, an outcome from the scene file is overwritten.
        outcome.action = HotspotAction::Pickup;
        outcome.pickup = item;
        if (sticksOnThing)
            figure.Get<AdventureHotspot>()->SetCarrier(
                *Part("Things").Find(below->piece)->Get<AdventureHotspot>());
    }
}

/// Sorts the sticker right above whatever is visible behind it: a cupboard, say, or the wall.
void RoomBuilder::SortSticker(Object& sticker) const {
    // The sticker has one already if the scene file or a base in the plan gave it one.
    if (sticker.Get<AdventureSortingReference>()) return;
    Object* below = nullptr;
    float lowest = 0;
    int offset = 0;
    for (const Collider* found : World::Current().Part<Physics>().At(sticker.transform.WorldPosition())) {
        Object& thing = found->Owner();
        // Passes over the sticker itself, guests and the floor, which are no room pieces.
        if (!thing.Get<RoomPiece>()) continue;
        const auto* reference = thing.Get<AdventureSortingReference>();
        // The same point by which the piece itself is sorted.
        Object& foot = reference ? *reference->sortingReference : thing;
        const float height = foot.transform.WorldPosition().y;
        const int order = reference ? reference->orderOffset : 0;
        // World y points up, so the lowest foot is the one furthest in front. At equal heights the
        // larger offset wins: of two back pieces with 4 and 6, the sticker goes on the one with 6.
        if (below && (height > lowest || (height == lowest && order < offset))) continue;
        below = &foot;
        lowest = height;
        offset = order;
    }
    sticker.Add<AdventureSortingReference>([&](AdventureSortingReference& made) {
        made.sortingReference = below ? below : &Part("Back");
        // Two more than the piece leaves the number between for its outline. On the bare wall it
        // goes above every back piece: with three pieces in the plan their offsets reach 4 at
        // most, and the sticker gets 6.
        made.orderOffset = below ? offset + 2 : 2 * int(room.pieces.size());
    });
}

// Speech bubbles

/// Shows dialogues at the top where a bubble at the bottom would hide more of what they are about.
void RoomBuilder::PlaceBubbles() const {
    const auto toDrawing = [&](glm::vec2 place) {
        // The reverse of FromDrawing: units become pixels and y is turned to point down.
        return glm::vec2(Owner().transform.ToLocal({place, 0})) * glm::vec2(pixelsPerUnit, -pixelsPerUnit);
    };
    const auto characterAt = [](glm::vec2 foot) {
        static constexpr glm::vec2 size(120, 170);
        // The rectangle stands on the foot: for (300, 400) it reaches from (240, 230) to (360,
        // 400).
        return Rect{foot - size * glm::vec2(0.5f, 1), size};
    };
    const auto isBetterAtTop = [&](std::vector<Rect> subjects) {
        for (const RoomPlan::Place& guest : room.guests)
            subjects.push_back(characterAt(guest.at));
        return IsBubbleBetterAtTop(subjects, room.size.y);
    };
    for (AdventureHotspot* thing : Owner().AllInChildren<AdventureHotspot>(Include::All)) {
        const auto* picture = thing->Get<SpriteRenderer>();
        const Object* place = thing->WalkTo();
        if (!place) continue;
        // Guests only get their picture once they move.
        Rect spokenOf = characterAt(toDrawing(thing->Owner().transform.WorldPosition()));
        if (picture && picture->sprite) {
            const Rect seen = picture->Bounds();
            // The upper left corner has the largest y in the world but the smallest in the
            // drawing.
            spokenOf = {toDrawing({seen.min.x, seen.Max().y}), seen.size * pixelsPerUnit};
        }
        // The thing itself counts most, then the player at the place he walks to. A true from the
        // scene file stays, whatever the result.
        thing->dialogueTop |=
            isBetterAtTop({spokenOf, characterAt(toDrawing(place->transform.WorldPosition()))});
        if (BattleTrigger* battle = thing->progressionOutcome.battleTrigger.Get())
            battle->dialogueTop = thing->dialogueTop;
    }
    for (SpawnPoint* arrival : Owner().AllInChildren<SpawnPoint>(Include::All))
        arrival->dialogueTop |= isBetterAtTop({characterAt(toDrawing(arrival->Position()))});
}

// Paths

void RoomBuilder::BuildWays() const {
    std::vector<WalkNode*> nodes;
    for (glm::vec2 point : room.walk.nodes) {
        // Named by its index, which is also the number the plan's edges use.
        Object& place = PlaceAt(Part(Part("Ways"), std::to_string(nodes.size())), point);
        ConfigureComponent<WalkNode>(place);
        nodes.push_back(place.Get<WalkNode>());
    }
    for (glm::ivec2 edge : room.walk.edges) {
        const auto exists = [&](int node) { return node >= 0 && node < int(nodes.size()); };
        // A wrong edge is reported and left out; the others are still joined.
        if (!Check(exists(edge.x) && exists(edge.y), "{0}: there is no way from {1} to {2}", plan, edge.x,
                   edge.y))
            continue;
        // Entered at both ends, so each way can be walked in both directions.
        nodes[edge.x]->edges.push_back(nodes[edge.y]);
        nodes[edge.y]->edges.push_back(nodes[edge.x]);
    }
}

/// Returns the default spawn point.
SpawnPoint* RoomBuilder::BuildSpawnPoints() const {
    SpawnPoint* start = nullptr;
    for (const RoomPlan::Spawn& spawn : room.spawns) {
        Object& place = PlaceAt(Part(Part("Spawns"), spawn.name), spawn.at);
        const auto fill = [&](SpawnPoint& made) {
            // Values from the scene file win over the plan here too.
            if (made.identifier.empty()) made.identifier = spawn.name;
            if (made.faceDirection == FaceDirection::None) made.faceDirection = FaceNamed(spawn.face);
        };
        if (spawn.name == "battle")
            ConfigureComponent<BattleSpawnPoint>(place, fill);
        else
            ConfigureComponent<SpawnPoint>(place, fill);
        // The first spawn point is the default until one called "start" comes along: "door",
        // "start", "battle" gives "start". A plan without spawn points gives null.
        if (!start || spawn.name == "start") start = place.Get<SpawnPoint>();
    }
    return start;
}

}  // namespace quib
