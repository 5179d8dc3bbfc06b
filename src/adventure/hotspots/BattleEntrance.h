#pragma once

#include "adventure/hotspots/IHotspotReaction.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// Behind this thing the monsters wait: it leads into the last level of a chapter that the player has
/// unlocked.
class BattleEntrance : public Component, public IHotspotReaction {
public:
    Routine React(Ref<AdventureHotspot> hotspot) override;

    std::string chapter;         // its identifier
    DialogueReference question;  // only who answers it with yes goes
    DialogueReference later;     // instead, when all is won
    Ref<Object> comic;           // before the chapter's first battle

private:
    BOOST_DESCRIBE_CLASS(BattleEntrance, (Component), (chapter, question, later, comic), (), ())
};

}  // namespace quib
