#pragma once

#include <string>

#include "adventure/house/FaceDirection.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"
#include "engine/routines/Routine.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class GameSave;

/// Starts a dialogue when the player steps here, and can then walk the character back.
class AdventureDialogTrigger : public Component, public OverlapHandler {
public:
    static constexpr auto IdentifierPrefix = "Dialog_";  // of the flag in the saved game

    void OnOverlapBegun(Collider& other) override;

protected:
    void OnEnabled() override;

private:
    static Routine Speak(DialogueReference dialogue, FaceDirection faceDirection, Ref<Object> returnTo);
    void SaveLoaded(GameSave& save);

    DialogueReference dialogue;
    std::string triggerOnceIdentifier;  // empty: speaks every time
    FaceDirection faceDirection = FaceDirection::None;
    Ref<Object> returnTo;

    BOOST_DESCRIBE_CLASS(AdventureDialogTrigger, (Component), (), (),
                         (dialogue, triggerOnceIdentifier, faceDirection, returnTo))
};

}  // namespace quib
