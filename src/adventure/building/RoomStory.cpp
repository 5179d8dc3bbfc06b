/*
 * Turns the entries of HouseStory that concern this room into changes on its objects: dialogues,
 * requirements, battle triggers and figures that depend on progress. The public Apply handles
 * things first, then the ending, the stickers tied to no chapter and last the chapters in list
 * order. That order counts, because later steps extend or replace what earlier ones left in a
 * hotspot's progressionDialogues or a piece's progresses. A thing or place that the story names
 * but the room lacks is reported and skipped, so the rest still applies.
 */
#include "adventure/building/RoomStory.h"

#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/hotspots/BattleTrigger.h"
#include "adventure/interactions/EndingInteraction.h"
#include "adventure/rooms/BattleSpawnPoint.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/rooms/SpawnPoint.h"
#include "engine/data/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/ProgressionObject.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

enum class When { Completed, NotCompleted };

// Both cases ask for Progress::Completed; NotCompleted merely negates the answer, so the two are
// exact opposites.
Owned<IRequirement> Is(When when, const Ref<BattleChapter>& chapter) {
    ChapterRequirement requirement;
    requirement.chapter = chapter;
    requirement.requirement = Progress::Completed;
    requirement.negate = when == When::NotCompleted;
    return requirement;
}

/// Checks the chapter, or just one of its battles if `afterLevel` is set.
Owned<IRequirement> Is(When when, const Ref<BattleChapter>& chapter, const Ref<BattleLevel>& afterLevel) {
    if (!afterLevel) return Is(when, chapter);
    LevelRequirement requirement;
    requirement.level = afterLevel;
    requirement.requirement = Progress::Completed;
    requirement.negate = when == When::NotCompleted;
    return requirement;
}

}  // namespace

void RoomStory::Apply(const HouseStory& story) const {
    for (const HouseStory::Thing& one : story.things)
        if (AdventureHotspot* hotspot = one.room == asset.Name() ? FindThing(one.thing) : nullptr)
            ApplyThing(one, *hotspot);
    const HouseStory::Ending& ending = story.ending;
    if (ending.in.room == asset.Name()) ApplyEnding(ending);
    // If the ending returns to another room, SpawnPointsFor gives an empty list and nothing
    // changes here.
    for (SpawnPoint* morning : SpawnPointsFor(ending.returnTo)) {
        morning->firstDialogues = ending.says;
        morning->isDay = true;
    }
    ApplyStickers(story.stickers, nullptr);
    // An entry without a chapter is skipped, since the overload below dereferences it to get
    // returnTo.
    for (const HouseStory::Chapter& chapter : story.chapters)
        if (chapter.chapter) Apply(chapter);
}

// The entrance must come before the parts of the same chapter. ApplyEntrance assigns the piece's
// progresses and would wipe states that ApplyPart had appended, and the dialogue it adds for a won
// battle is the entry that a part then builds on.
void RoomStory::Apply(const HouseStory::Chapter& chapter) const {
    const std::string here = asset.Name();
    if (chapter.in.room == here) ApplyEntrance(chapter);
    for (SpawnPoint* arrival : SpawnPointsFor(chapter.chapter->returnTo))
        ApplyArrival(chapter, *arrival);
    for (const HouseStory::Door& door : chapter.opens)
        if (AdventureHotspot* hotspot = door.room == here ? FindThing(door.thing) : nullptr)
            hotspot->requiredChapters.push_back({Progress::Completed, chapter.chapter, door.locked});
    for (const HouseStory::Guest& guest : chapter.guests)
        if (guest.room == here) ApplyGuest(guest, chapter.chapter);
    ApplyStickers(chapter.stickers, chapter.chapter);
    for (const HouseStory::Part& part : chapter.parts)
        if (part.room == here) ApplyPart(part, chapter.chapter);
}

std::vector<SpawnPoint*> RoomStory::SpawnPointsFor(const GameLoadReference& load) const {
    // Another room is no mistake, so this returns before the check; only a spawn point missing
    // from this very room is reported.
    if (load.room != &asset) return {};
    std::vector<SpawnPoint*> found = room.AllInChildren<SpawnPoint>(Include::All);
    std::erase_if(found, [&](const SpawnPoint* one) { return one->identifier != load.spawnPoint; });
    Check(!found.empty(), "The story of the house needs a place \"{0}\" to arrive at in the room {1}",
          load.spawnPoint, asset.Name());
    return found;
}

AdventureHotspot* RoomStory::FindThing(const std::string& name) const {
    const Object* thing = room.Find("Things/" + name);
    auto* hotspot = thing ? thing->Get<AdventureHotspot>() : nullptr;
    Check(hotspot, "The story of the house needs a thing \"{0}\" that can be used in the room {1}", name,
          asset.Name());
    return hotspot;
}

// Sound and dialogue are replaced only if the story sets them; otherwise the hotspot keeps its
// own. With `once`, an extra entry applies as soon as the dialogue has been played, and it holds a
// single unset reference instead of the line.
void RoomStory::ApplyThing(const HouseStory::Thing& thing, AdventureHotspot& hotspot) {
    if (thing.sound) hotspot.activationSound = thing.sound;
    if (thing.says.IsSet()) hotspot.dialogue = thing.says;
    if (!thing.once) return;
    DialogPlayedRequirement isKnown;
    isKnown.dialogue = thing.says;
    hotspot.progressionDialogues.push_back({{isKnown}, {DialogueReference()}});
}

// Makes a thing the way into a battle. It is open while the chapter isn't completed and, if
// `after` is set, only once that earlier chapter is. The hotspot needs a WalkTo object: the
// trigger is placed there, and the same object serves as the place to return to.
void RoomStory::ApplyEntrance(const HouseStory::Chapter& chapter) const {
    AdventureHotspot* hotspot = FindThing(chapter.in.thing);
    if (!hotspot) return;
    Requirements isOpen = {Is(When::NotCompleted, chapter.chapter)};
    if (chapter.after) isOpen.push_back(Is(When::Completed, chapter.after));
    const Requirements isWon = {Is(When::Completed, chapter.chapter)};

    Object& door = Object::Create("Battle", &hotspot->Owner());
    Object& place = *hotspot->WalkTo();
    door.transform.SetWorldPosition(place.transform.WorldPosition());
    hotspot->progressionOutcome.action = HotspotAction::BattleTrigger;
    hotspot->progressionOutcome.battleTrigger = &door.Add<BattleTrigger>([&](BattleTrigger& made) {
        made.chapter = chapter.chapter;
        made.dialogue = chapter.in.asks;
        made.returnTo = &place;
        if (!chapter.in.comic.empty()) made.comic = Assets::Get<Object>(chapter.in.comic);
    });
    // Copied here, because the piece below takes isOpen by move.
    hotspot->progressionActionRequirements = isOpen;
    if (chapter.in.later.IsSet()) hotspot->progressionDialogues.push_back({isWon, {chapter.in.later}});
    if (auto* piece = hotspot->Get<RoomPiece>())  // only some have a picture for "done"
        piece->progresses = {{"awake", std::move(isOpen)}, {"asleep", isWon}, {"done", isWon}};
}

// Every matching spawn point gets the dialogue, but only a BattleSpawnPoint can hold the completed
// chapter, and it gets one only if the chapter has a task.
void RoomStory::ApplyArrival(const HouseStory::Chapter& chapter, SpawnPoint& arrival) {
    arrival.firstDialogues = chapter.back.says;
    auto* fromBattle = dynamic_cast<BattleSpawnPoint*>(&arrival);
    if (fromBattle && chapter.back.task) fromBattle->completedChapter = chapter.chapter;
}

// The requirement sits on the place, with the child "Figure" as the object it governs. With
// afterLevel set, the guest depends on that one battle instead of the whole chapter.
void RoomStory::ApplyGuest(const HouseStory::Guest& guest, const Ref<BattleChapter>& after) const {
    Object* place = room.Find("Guests/" + guest.guest);
    Object* figure = place ? place->Find("Figure") : nullptr;
    if (!Check(figure, "The room {0} has no place for the guest {1}", asset.Name(), guest.guest)) return;
    if (auto* hotspot = figure->Get<AdventureHotspot>()) hotspot->dialogue = guest.says;
    place->Add<ProgressionObject>([&](ProgressionObject& made) {
        made.requirements = {Is(When::Completed, after, guest.afterLevel)};
        made.requirementsMet = figure;
    });
}

/// Each sticker shows until the player has collected it.
void RoomStory::ApplyStickers(const HouseStory::Stickers& stickers, const Ref<BattleChapter>& after) const {
    // Null if the story lists no stickers for this room; the loop then runs over an empty list.
    const std::vector<std::string>* here = stickers.Find(asset.Name());
    for (const std::string& name : here ? *here : std::vector<std::string>()) {
        Object* place = room.Find("Stickers/" + name);
        Object* figure = place ? place->Find("Figure") : nullptr;
        if (!Check(figure, "The room {0} has no place for the sticker {1}", asset.Name(), name)) continue;
        BingoItemRequirement isMissing;
        // The item to check is the one the figure's own hotspot hands out, so each sticker's
        // figure must have an AdventureHotspot.
        isMissing.item = figure->Get<AdventureHotspot>()->outcome.pickup;
        isMissing.requireCollected = false;
        place->Add<ProgressionObject>([&](ProgressionObject& made) {
            made.requirements = {isMissing};
            // Stickers from the story itself come with a null chapter and wait for nothing.
            if (after) made.requirements.push_back(Is(When::Completed, after));
            made.requirementsMet = figure;
        });
    }
}

/// The newest part is talked about first, then the older ones.
void RoomStory::ApplyPart(const HouseStory::Part& part, const Ref<BattleChapter>& after) const {
    const Object* thing = room.Find("Things/" + part.thing);
    const Requirements isThere = {Is(When::Completed, after, part.afterLevel)};
    if (auto* piece = thing ? thing->Get<RoomPiece>() : nullptr)
        piece->progresses.push_back({part.state, isThere});
    // A part without words may just change a picture, so a thing that exists needs no hotspot
    // then. If the thing is missing, FindThing is called anyway, for its error message.
    AdventureHotspot* hotspot = thing && !part.says.IsSet() ? nullptr : FindThing(part.thing);
    if (!hotspot) return;
    std::vector<DialogueReference> all = {part.says};
    // Only the last entry needs closing, as each part before has closed the one ahead of it. With
    // parts A, B and C added in this order, the lists are A, then B A, then C B A; the first also
    // requires B not completed, the second C not completed. Once all three are completed, only C B
    // A is left.
    if (!hotspot->progressionDialogues.empty()) {
        AdventureHotspot::ProgressionDialogue& older = hotspot->progressionDialogues.back();
        all.insert(all.end(), older.dialogueReferences.begin(), older.dialogueReferences.end());
        // Two lists whose requirements are both met would share one index and skip lines.
        older.requirements.push_back(Is(When::NotCompleted, after, part.afterLevel));
    }
    hotspot->progressionDialogues.push_back({isThere, std::move(all)});
}

// The interaction goes on the thing's own object. Its returnTo is the reference whose spawn points
// Apply has given the ending's dialogue and daylight.
void RoomStory::ApplyEnding(const HouseStory::Ending& ending) const {
    AdventureHotspot* hotspot = FindThing(ending.in.thing);
    if (!hotspot) return;
    hotspot->Owner().Add<EndingInteraction>([&](EndingInteraction& made) {
        made.requirements = {Is(When::Completed, ending.after)};
        made.asks = ending.in.asks;
        made.comic = ending.in.comic;
        made.returnTo = ending.returnTo;
    });
}

}  // namespace quib
