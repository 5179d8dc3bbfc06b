#pragma once

#include "engine/objects/Component.h"
#include "game/flow/BattleMode.h"

namespace engine {
class LocalizedText;
}

namespace quib {

/// Takes the place of the battle until that can be played: a level is won by pressing a button.
class PracticeBattle : public engine::Component, public BattleMode {
public:
    engine::Routine Load() override { return {}; }
    engine::Routine Unload() override { return {}; }
    engine::RoutineHandle LoadLevel(BattleLevel& newLevel, const LoadSettings* settings,
                                    bool stopMusic) override;
    bool CanReturnToSpaceship() const override { return true; }

    /// Unlocks the next level, and leads into the house.
    void Win();
    void GiveUp();

private:
    engine::Ref<engine::LocalizedText> title;
    engine::Ref<BattleLevel> level;

    BOOST_DESCRIBE_CLASS(PracticeBattle, (Component), (), (), (title))
};

}  // namespace quib
