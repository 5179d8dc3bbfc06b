#pragma once

#include <string>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/fields/StoredDictionary.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameLoadReference.h"

namespace quib {

class BattleChapter;
class BattleLevel;
class SoundDef;

/// The story of the house, chapter by chapter: which things lead into battles, which doors open, who moves
/// in. Rooms are named after their files ("corridor"), things after the pieces in their plans.
class HouseStory : public Asset {
public:
    /// The thing that leads into the battles.
    struct Entrance {
        std::string room, thing;
        DialogueReference asks;   // asks the player; only a yes leads to the battle
        DialogueReference later;  // what the thing says once all battles are won
        std::string comic;        // played before the chapter's first battle

        BOOST_DESCRIBE_CLASS(Entrance, (), (room, thing, asks, later, comic), (), ())
    };
    /// The heroes' return from the chapter, at its `returnTo`.
    struct Arrival {
        std::vector<DialogueReference> says;  // one after the other, each played only once
        bool task = false;                    // whether the phone lists the chapter as a task

        BOOST_DESCRIBE_CLASS(Arrival, (), (says, task), (), ())
    };
    struct Door {
        std::string room, thing;
        DialogueReference locked;  // said while the door is still locked

        BOOST_DESCRIBE_CLASS(Door, (), (room, thing, locked), (), ())
    };
    struct Guest {
        std::string room, guest;
        DialogueReference says;
        Ref<BattleLevel> afterLevel;  // moves in after this battle already

        BOOST_DESCRIBE_CLASS(Guest, (), (room, guest, says, afterLevel), (), ())
    };
    /// Changes how a thing looks from now on, and gives it another dialogue.
    struct Part {
        std::string room, thing, state;
        DialogueReference says;
        Ref<BattleLevel> afterLevel;  // changes after this battle already

        BOOST_DESCRIBE_CLASS(Part, (), (room, thing, state, says, afterLevel), (), ())
    };
    /// Settings of a thing that the room's plan can't express.
    struct Thing {
        std::string room, thing;
        DialogueReference says;
        bool once = false;
        Ref<SoundDef> sound;  // played when it is used

        BOOST_DESCRIBE_CLASS(Thing, (), (room, thing, says, once, sound), (), ())
    };
    /// After the last chapter, this thing leads to the credits, and from there to `returnTo`.
    struct Ending {
        Ref<BattleChapter> after;
        Entrance in;
        GameLoadReference returnTo;
        std::vector<DialogueReference> says;  // played there, each only once

        BOOST_DESCRIBE_CLASS(Ending, (), (after, in, returnTo, says), (), ())
    };
    /// Keyed by room.
    using Stickers = StoredDictionary<std::string, std::vector<std::string>>;

    struct Chapter {
        Ref<BattleChapter> chapter;
        Ref<BattleChapter> after;  // the entrance opens when this chapter is won
        Entrance in;
        // What winning the chapter changes:
        Arrival back;
        std::vector<Door> opens;
        std::vector<Guest> guests;
        std::vector<Part> parts;
        Stickers stickers;  // can be found from now on

        BOOST_DESCRIBE_CLASS(Chapter, (), (chapter, after, in, back, opens, guests, parts, stickers), (), ())
    };

    std::vector<Chapter> chapters;  // in the order of the story
    std::vector<Thing> things;
    Stickers stickers;  // available from the beginning
    Ending ending;

private:
    BOOST_DESCRIBE_CLASS(HouseStory, (Asset), (chapters, things, stickers, ending), (), ())
};

}  // namespace quib
