/*
 * Runs the defeat as one routine. Play slows time down, lets ShowFall clear the screen and move
 * the camera, and either restarts the level or goes on with CloseIn, the dialogue and TakeAway.
 * The answer in the dialogue then decides between a restart and the way home. Waits within the
 * slow motion are unscaled, the later ones scaled. The hero is passed as a Ref and checked again
 * after waits, since he may be gone by then.
 */
#include "battle/flow/defeat/PlayerDeath.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/camera/PointsOfInterest.h"
#include "battle/flow/music/BattleMusicDirector.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/view/GridSorting.h"
#include "core/objects/ObjectExtensions.h"
#include "core/time/TimeManager.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Copy.h"
#include "engine/routines/Waits.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(PlayerDeath)

/// Restores the speed of time even if the player leaves in the middle of it.
class PlayerDeath::SlowMotion {
public:
    SlowMotion(const PlayerDeath& owner, float scale) : owner(&owner) {
        TimeManager::SetTimeScale(owner, scale, TimeManager::scene);
    }
    // A copy would reset the speed of time as soon as the first of the two is destroyed.
    SlowMotion(const SlowMotion&) = delete;
    ~SlowMotion() {
        if (owner) TimeManager::ResetTimeScale(*owner);
    }

private:
    const Ref<const PlayerDeath> owner;
};

/// Relative to the fallen hero: room for the monster that comes with a plaster.
static constexpr Rect roomBeside{{1.2f, -1.3f}, {2.2f, 2.3f}};

/// Draws the object above the night.
static void LiftAboveOverlay(Object& object) {
    auto* group = object.Get<SortingGroup>();
    if (!group) return;
    group->sortingLayer = int(GridSorting::Foreground);
    group->sortingOrder = 10000;
}

Routine PlayerDeath::Play(Ref<PlayerElement> hero) {
    Battleground& battle = Battleground::Current();
    {
        const SlowMotion slow(*this, timeScaleAtDeath);
        co_await ShowFall(hero);
        if (!battle.CanReturnToSpaceship()) co_return RestartLevel();
        co_await CloseIn(hero);
    }
    // CloseIn only starts the fade, so the wait for it is here, at normal speed again.
    co_await Wait::ForSeconds(overlayFadeTime);
    co_await PlayDialogue(spaceShipDialogue, DialoguePlayer::Skip::Allowed);
    const DialoguePlayer* dialogues = DialoguePlayer::Main();
    // Without a dialogue, a DialoguePlayer or an answer, this is false and leads home.
    const bool wantsToGoOn =
        spaceShipDialogue.IsSet() && dialogues && dialogues->DialogReturnValue().value_or(false);
    co_await TakeAway();
    if (wantsToGoOn && battle.Level()) co_return RestartLevel();
    GameLoadReference home = spaceShipLoading;
    if (!GameManager::Current().IsLoading()) GameManager::Current().Load(home);
}

Routine PlayerDeath::ShowFall(Ref<PlayerElement> hero) {
    // Unscaled because time is slow: at a scale of 0.1, a scaled wait of 0.7 seconds would take 7.
    co_await Wait::ForUnscaledSeconds(waitBeforeHidingUI);
    if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::Empty);
    // The camera looks at the space beside the hero. If he is at (5, 5), that reaches from (6.2,
    // 3.7) to (8.4, 6).
    if (auto* camera = CameraMovementManagerXZ::Instance(); camera && hero && hero->MainCell())
        camera->MoveToFigures({.zoom = cameraZoom, .duration = timeScaleAtDeath},  // one real second
                              {PlaceOf(*hero->MainCell()) + roomBeside.min, roomBeside.size});
    if (auto* music = Get<BattleMusicDirector>()) music->Stop();
    if (gameOverSound) Sound::Play(*this, gameOverSound.Get());
}

/// Night falls, and only the two heroes stay visible.
Routine PlayerDeath::CloseIn(Ref<PlayerElement> hero) {
    const Battleground& battle = Battleground::Current();
    // Loops over a copy, so that changes to the battle's list meanwhile can't invalidate the loop.
    for (const Ref<CellElement>& element : std::vector(battle.AllElements()))
        element->SetUIVisible(false);
    // Both heroes are lifted and play the death animation, not just the one who fell. Lifting
    // comes before the check for an animation, so a hero without one stays visible too.
    for (const Ref<PlayerElement>& one : battle.heroes.All()) {
        if (!one) continue;
        LiftAboveOverlay(one->Owner());
        AnimationModule* animation = one->Animation();
        if (!animation) continue;
        const bool staysDown = animation->animations.deathIdle.IsSet();
        if (staysDown) animation->ChangeIdle(AnimationType::DeathIdle);
        animation->PlayAnimation(AnimationType::Death, !staysDown);
    }
    co_await Wait::ForUnscaledSeconds(waitBeforeOverlayFade);
    // Without an overlay there is no night, but Play goes on as usual.
    if (!overlay || !battle.CurrentGrid()) co_return;
    const Object& night = Copy(*overlay, [&](Object& copy) {
        // The parent is set first because the local position is relative to it, and the copy is
        // activated last, so that it appears in the right place.
        copy.SetParent(&battle.CurrentGrid()->Owner());
        if (hero) copy.transform.SetLocalPosition(hero->Owner().transform.LocalPosition());
        copy.SetActive(true);
    });
    for (SpriteRenderer* picture : night.AllInChildren<SpriteRenderer>()) {
        // The final color has to be computed before the alpha is cleared for the fade. A picture
        // with alpha 0.8 and an overlayAlpha of 0.5 ends at 0.4.
        const Color shown = picture->color.WithA(picture->color.a * overlayAlpha);
        picture->color.a = 0;
        Animate::To(*picture, overlayFadeTime, "color", shown);
    }
}

/// Both heroes vanish, one after the other.
Routine PlayerDeath::TakeAway() {
    const Battleground& battle = Battleground::Current();
    co_await Wait::ForSeconds(waitBeforeTeleport);
    const Ref<Object> first = Teleport(battle.QuibPlayer());
    // If there is no first effect, there is nothing to stagger.
    if (first) co_await Wait::ForSeconds(teleportStagger);
    const Ref<Object> second = Teleport(battle.ZendriPlayer());
    // Ends as soon as one of the two effects is gone, or at once if either never existed.
    co_await While([&] { return first && second; });
    co_await Wait::ForSeconds(waitAfterTeleport);
}

Ref<Object> PlayerDeath::Teleport(PlayerElement* hero) const {
    if (!hero) return {};
    Ref<Object> effect;
    if (const Grid* grid = Battleground::Current().CurrentGrid(); teleportFx && grid)
        effect = &Copy(*teleportFx, [&](Object& copy) {
            copy.SetParent(&grid->Owner());
            copy.transform.SetLocalPosition(hero->Owner().transform.LocalPosition());
            LiftAboveOverlay(copy);
            copy.SetActive(true);
        });
    // Comes last because the effect takes its position from the hero. He vanishes even if there is
    // no effect or no grid.
    DestroyWithWarning(hero->Owner());
    return effect;
}

/// Does nothing if the player is already on his way elsewhere.
void PlayerDeath::RestartLevel() {
    Sound::Stop(*this, gameOverSound.Get());
    Battleground& battle = Battleground::Current();
    const GameManager& game = GameManager::Current();
    if (battle.Level() && !game.IsLoading())
        battle.LoadLevel(*battle.Level(), game.GetLoadingPreset(restartLoading));
}

}  // namespace quib
