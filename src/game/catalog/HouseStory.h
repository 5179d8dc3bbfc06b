#pragma once

#include <string>
#include <vector>

#include "core/data/StoredDictionary.h"
#include "engine/data/Asset.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameLoadReference.h"

namespace quib {

class BattleChapter;
class BattleLevel;
class SoundDef;

/// What happens in the house, chapter by chapter: which things lead into the battles, which doors open, who
/// moves in. Rooms are named like their files ("corridor"), things like the pieces of their plans.
class HouseStory : public Asset {
public:
    /// The thing behind which the monsters wait.
    struct Entrance {
        std::string room, thing;
        DialogueReference asks;   // the player goes only after a yes
        DialogueReference later;  // what the thing says when all is won
        std::string comic;        // before the chapter's first battle

        BOOST_DESCRIBE_CLASS(Entrance, (), (room, thing, asks, later, comic), (), ())
    };
    /// When the heroes are back from the chapter, where that returns to.
    struct Arrival {
        std::vector<DialogueReference> says;  // one after the other, each only once
        bool task = false;                    // the phone has it on its list

        BOOST_DESCRIBE_CLASS(Arrival, (), (says, task), (), ())
    };
    struct Door {
        std::string room, thing;
        DialogueReference locked;  // said until then

        BOOST_DESCRIBE_CLASS(Door, (), (room, thing, locked), (), ())
    };
    struct Guest {
        std::string room, guest;
        DialogueReference says;
        Ref<BattleLevel> sooner;  // he comes with this victory already

        BOOST_DESCRIBE_CLASS(Guest, (), (room, guest, says, sooner), (), ())
    };
    /// A thing that looks different from now on, and has one thing more to tell.
    struct Part {
        std::string room, thing, state;
        DialogueReference says;
        Ref<BattleLevel> sooner;  // it does so with this victory already

        BOOST_DESCRIBE_CLASS(Part, (), (room, thing, state, says, sooner), (), ())
    };
    /// Everything about a thing that the plan of its room doesn't say.
    struct Thing {
        std::string room, thing;
        DialogueReference says;
        bool once = false;
        Ref<SoundDef> sound;  // when it is used

        BOOST_DESCRIBE_CLASS(Thing, (), (room, thing, says, once, sound), (), ())
    };
    /// After the last chapter this thing leads to the credits, and from there to where all began.
    struct Ending {
        Ref<BattleChapter> after;
        Entrance in;
        GameLoadReference returnTo;
        std::vector<DialogueReference> says;  // there, each only once

        BOOST_DESCRIBE_CLASS(Ending, (), (after, in, returnTo, says), (), ())
    };
    /// The keys are rooms.
    using Stickers = StoredDictionary<std::string, std::vector<std::string>>;

    struct Chapter {
        Ref<BattleChapter> chapter;
        Ref<BattleChapter> after;  // its entrance wakes with the end of this one
        Entrance in;
        // What its own end brings:
        Arrival back;
        std::vector<Door> opens;
        std::vector<Guest> guests;
        std::vector<Part> parts;
        Stickers stickers;  // can be found from now on

        BOOST_DESCRIBE_CLASS(Chapter, (), (chapter, after, in, back, opens, guests, parts, stickers), (), ())
    };

    std::vector<Chapter> chapters;  // in the order of the story
    std::vector<Thing> things;
    Stickers stickers;  // that are there from the beginning
    Ending ending;

private:
    BOOST_DESCRIBE_CLASS(HouseStory, (Asset), (chapters, things, stickers, ending), (), ())
};

}  // namespace quib
