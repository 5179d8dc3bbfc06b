#pragma once

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "game/save/GameProgression.h"

namespace engine {
class Object;
}

namespace quib {

class GameSave;

/// Shows one object once the requirements are met, and another until then.
class ProgressionObject : public Component {
public:
    /// Also called whenever a saved game is loaded.
    void CheckRequirements();

    Multicast<bool> OnRequirementsChecked;  // whether they are met

    Requirements requirements;
    Ref<Object> requirementsMet;
    Ref<Object> requirementsFailed;

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { CheckRequirements(); }

    std::vector<Ref<Object>> randomRequirementsMet;  // shows a random one of them

    BOOST_DESCRIBE_CLASS(ProgressionObject, (Component), (requirements, requirementsMet, requirementsFailed),
                         (), (randomRequirementsMet))
};

}  // namespace quib
