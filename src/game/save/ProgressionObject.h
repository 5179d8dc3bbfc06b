#pragma once

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "game/save/GameProgression.h"

namespace engine {
class Object;
}

namespace quib {

class GameSave;

/// Shows some objects when the player has come so far, and another before.
class ProgressionObject : public Component {
public:
    /// Done whenever a saved game is loaded.
    void CheckRequirements();

    Multicast<bool> OnRequirementsChecked;  // whether they are met

    Requirements requirements;
    Ref<Object> requirementsMet;
    Ref<Object> requirementsFailed;

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { CheckRequirements(); }

    std::vector<Ref<Object>> randomRequirementsMet;  // one of them is shown

    BOOST_DESCRIBE_CLASS(ProgressionObject, (Component), (requirements, requirementsMet, requirementsFailed),
                         (), (randomRequirementsMet))
};

}  // namespace quib
