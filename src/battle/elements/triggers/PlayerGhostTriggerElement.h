#pragma once

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

class CharacterGhost;

/// While it is on, it notices when the player plans to move a hero here. A lesson can hold him there.
class PlayerGhostTriggerElement : public DummyElement,
                                  public ISignalRecipient<TriggerSignal>,
                                  public ISignalSender<TriggerSignal>,
                                  public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    PlayerLocking lockPlayer = PlayerLocking::All;
    glm::ivec2 lockPlayerToDirection{0, 1};  // (0, 0): keeps his direction
    Ref<Object> inactiveVisuals, activeVisuals;

protected:
    void OnAddedToGrid() override;
    void OnAddedToCell() override;

private:
    void UpdateVisuals();
    void ElementAdded(Cell& cell, CellElement& element);
    Routine LockGhost(Ref<CharacterGhost> ghost, Ref<Cell> cell);

    bool isActive = false;
    bool hasTriggered = false;

    BOOST_DESCRIBE_CLASS(PlayerGhostTriggerElement, (DummyElement),
                         (lockPlayer, lockPlayerToDirection, inactiveVisuals, activeVisuals), (), ())
};

}  // namespace quib
