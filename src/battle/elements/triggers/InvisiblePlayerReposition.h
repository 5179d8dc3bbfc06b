#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

class PlayerElement;

/// Moves a hero here on any trigger, whatever its value. Link it only to stateless senders: a switch with a
/// state reports it at the beginning of the level, and that moves him, too.
class InvisiblePlayerReposition : public DummyElement,
                                  public ISignalRecipient<TriggerSignal>,
                                  public IHasNeeds {
public:
    enum class PlayersType { Quib = 0, Zendri = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(PlayersType, Quib, Zendri)
    enum class RepositionType {
        instant = 0,
        direct = 1,    // he glides in a straight line, with his back to us
        movement = 2,  // he walks
    };
    BOOST_DESCRIBE_NESTED_ENUM(RepositionType, instant, direct, movement)

    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    PlayersType player = PlayersType::Quib;
    RepositionType repositionType = RepositionType::instant;
    float moveSpeedMultiplier = 1;  // of a walk
    float moveSpeed = 1;            // of a glide, in cells per second; 0: at once

private:
    bool receivedInitialSignal = false;

    Routine AnimateTo(Ref<PlayerElement> hero);

    BOOST_DESCRIBE_CLASS(InvisiblePlayerReposition, (DummyElement),
                         (player, repositionType, moveSpeedMultiplier, moveSpeed), (), ())
};

}  // namespace quib
