#pragma once

#include "battle/flow/DefeatSequence.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameLoadReference.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// When the heroes are beaten, time nearly stops and the interface disappears. The levels of the first night
/// then restart at once. In all others, the night closes in around the two, and the player chooses whether to
/// try again or to go home. Both vanish in either case.
///
/// Belongs on the Battleground's object.
class PlayerDeath : public Component, public DefeatSequence {
public:
    Routine Play(Ref<PlayerElement> hero) override;

    Ref<SoundDef> gameOverSound;
    Ref<Object> teleportFx;  // the hero vanishes when it appears
    Ref<Object> overlay;     // pictures around the fallen hero
    float overlayAlpha = 1;
    float waitBeforeHidingUI = 0.7f;  // all times are in seconds
    float overlayFadeTime = 0.5f;
    float waitBeforeOverlayFade = 1;
    float waitBeforeTeleport = 1;
    float teleportStagger = 0.1f;
    float waitAfterTeleport = 5;
    DialogueReference spaceShipDialogue;  // yes: once more
    float timeScaleAtDeath = 0.1f;
    float cameraZoom = 10;
    LoadingPreset restartLoading = LoadingPreset::Default;
    GameLoadReference spaceShipLoading;

private:
    class SlowMotion;

    Routine ShowFall(Ref<PlayerElement> hero);
    Routine CloseIn(Ref<PlayerElement> hero);
    Routine TakeAway();
    Ref<Object> Teleport(PlayerElement* hero) const;
    void RestartLevel();

    BOOST_DESCRIBE_CLASS(PlayerDeath, (Component),
                         (gameOverSound, teleportFx, overlay, overlayAlpha, waitBeforeHidingUI,
                          overlayFadeTime, waitBeforeOverlayFade, waitBeforeTeleport, teleportStagger,
                          waitAfterTeleport, spaceShipDialogue, timeScaleAtDeath, cameraZoom, restartLoading,
                          spaceShipLoading),
                         (), ())
};

}  // namespace quib
