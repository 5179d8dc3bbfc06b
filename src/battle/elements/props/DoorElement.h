/*
 * Declares a door with two layers of state: what it is now, and what it will be once unlocked.
 * Signals, the lock and direct calls meet in Switch or SwitchInternal, so the lock is respected on
 * each way. After a real change OnOpenChanged tells the listeners.
 */
#pragma once

#include "battle/enemies/glitches/IDoorLock.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/objects/Object.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Opened and closed by signals. Anybody in it when it closes is kicked out. A locked door stays as it is,
/// and remembers the last signal.
class DoorElement : public CellElement,
                    public ISignalRecipient<TriggerSignal>,
                    public ISignalRecipient<DeathSignal>,
                    public IDoorLock,
                    public IHasNeeds {
public:
    ElementKind Kinds() const override { return ElementKind::Door; }

    bool IsOpen() const { return open; }
    // With `initial` the new state is shown without animation or sound.
    void Switch(bool state, bool initial);
    bool DoorLocked() const { return doorLocked; }
    void SetDoorLocked(bool value) override;
    bool BlockWhenClosed() const { return blockWhenClosed; }
    void SetBlockWhenClosed(bool value);
    // Sent last, with the new state, and also when the door is added to its cell. While it is
    // locked nothing is sent.
    Multicast<DoorElement&, bool> OnOpenChanged;

    void Receive(TriggerSignal& signal) override;
    // On a locked door `open` stays the same, so several deaths all ask for the same state and
    // don't toggle it back and forth.
    void Receive(DeathSignal&) override { Switch(!open, false); }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;

    // Also the state in which the door starts.
    bool open = false;
    Ref<SpriteClip> openAnimation, openIdle, closeAnimation, closeIdle;
    Ref<SoundDef> openSound, closeSound;
    float randomDelay = 0;  // seconds, at most

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;

private:
    void SwitchInternal(bool state, bool initial);
    void ShowAtOnce();
    void KickOut();
    Routine Animate();

    Ref<SpriteAnimationPlayer> animator;
    // The running Animate, stopped before another state is shown.
    RoutineHandle animation;
    bool doorLocked = false;
    bool lockedOpen = false;  // the last signal while it was locked
    // If false, a closed door can be walked through, but BlockingForElement still treats it as
    // closed.
    bool blockWhenClosed = true;

    BOOST_DESCRIBE_CLASS(DoorElement, (CellElement),
                         (open, openAnimation, openIdle, closeAnimation, closeIdle, openSound, closeSound,
                          randomDelay),
                         (), (blockWhenClosed))
};

}  // namespace quib
