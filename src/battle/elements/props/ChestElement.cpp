/*
 * Opens a level's chest in two steps. A hero's blow or a signal only queues the opening; the
 * camera move and the animation follow after the heroes' turn or before the level ends. The item
 * is saved when the opening is shown, or earlier if victory has been claimed by then. Whether the
 * chest was opened before is read from the save, and that decides its look, its blocking and
 * whether it can be opened again.
 */
#include "battle/elements/props/ChestElement.h"

#include <algorithm>

#include "battle/elements/LookAtElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"
#include "engine/scenes/Scenes.h"
#include "game/achievements/AchievementManager.h"
#include "game/analytics/QuibAnalytics.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/flow/NewItemNotice.h"
#include "game/save/SaveKeeper.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ChestElement)

void ChestElement::OnEnabled() {
    CellElement::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &ChestElement::PhaseChanged);
    WhileEnabled(Battle().OnVictoryClaimed, &ChestElement::SaveWithVictory);
}

// Gives false without a battle, level, chest item or save, so it may be asked when no battle is
// running.
bool ChestElement::HasBeenOpened() {
    const Battleground* battle = Battleground::Main();
    const BattleLevel* level = battle ? battle->Level() : nullptr;
    const GameSave* save = SaveKeeper::Current().Save();
    return level && level->chestItem && save && save->IsChestOpened(*level);
}

/// Listens from the beginning, and so before the exits: they ask the player about a chest that is still
/// closed.
void ChestElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    WhileInCell(Battle().OnAfterPlayerResolution, &ChestElement::ShowOpening);
    WhileInCell(Battle().OnBeforeLevelEnd, &ChestElement::ShowOpening);
    CheckOpen();
}

void ChestElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) CheckOpen();
}

// Does nothing to a chest that is still closed. It never closes one again.
void ChestElement::CheckOpen() {
    if (!HasBeenOpened()) return;
    if (Animation()) Animation()->ChangeIdle(openIdle);
    blocking = blocking & ~Blocking::Target;
}

void ChestElement::OnWillRemoveFromCell() {
    CellElement::OnWillRemoveFromCell();
    // An opening that still waits is dropped when the chest leaves its cell.
    queuedOpening = false;
}

void ChestElement::Receive(TriggerSignal& signal) {
    if (signal.stateless || signal.value) Open();
}

DamageResult ChestElement::ReceiveAttack(ElementAttack attack) {
    const Ref<CellElement> source = attack.OriginOrAttacker();
    // Probes and attacks that don't come from a hero end here, before Open can change anything.
    if (attack.isProbe || !source || !source->Is(ElementKind::Player)) return DamageResult::None;
    Open();
    return DamageResult::Died;
}

void ChestElement::Open() {
    // The flag stops a second opening until the item is saved, and the save stops it from then on.
    if (queuedOpening || HasBeenOpened()) return;
    queuedOpening = true;
    if (Animation()) Animation()->ChangeIdle(AnimationType::DeathIdle);
    if (Battle().IsVictoryClaimed())
        SaveWithVictory();  // the second hero's blow comes after the last monster
}

/// Saves early, as the game may be closed before the chest is seen opening.
void ChestElement::SaveWithVictory() {
    if (queuedOpening) savedWithVictory = SaveItem();
}

bool ChestElement::SaveItem() {
    const BattleLevel* level = Battleground::Current().Level();
    GameSave* save = SaveKeeper::Current().Save();
    // With data missing nothing is saved, but true lets ShowOpening go on and play the animation.
    if (!Check(level && level->chestItem && save,
               "Chest: Level asset or 'Chest Item' not set, cannot save chest state"))
        return true;
    const std::string& item = level->chestItem->identifier;
    if (save->IsItemCollected(item)) return false;
    QuibAnalytics::ItemFound{.identifier = item}.Send();
    save->OpenChest(*level, true);
    AchievementManager* achievements = AchievementManager::Instance();
    const auto& chests = AchievementManager::CHESTS;
    // Asked after OpenChest, so that the item just taken can complete the set. Items outside
    // CHESTS skip the question.
    if (achievements && std::ranges::find(chests, item) != std::end(chests) &&
        save->AreItemsCollected(chests))
        achievements->Achieved(AchievementManager::AID_ALL_CHESTS, AchievementManager::unique);
    return true;
}

Routine ChestElement::ShowOpening() {
    // Two events lead here. Clearing the flag makes the later one end at once.
    if (!std::exchange(queuedOpening, false)) co_return;
    // After an early save, SaveItem would find the item collected and return false, so
    // savedWithVictory has to be asked first. Without an early save, false means there is nothing
    // to show.
    if (!std::exchange(savedWithVictory, false) && !SaveItem()) co_return;
    blocking = blocking & ~Blocking::Target;
    co_await LookAtElement(this, cameraOffset, cameraZoom, cameraDuration);
    Component* shown = Animation() ? static_cast<Component*>(Animation()) : this;
    const EffectTiming timing = Dovarozuv::Perform(openEffect, *shown);
    if (Animation()) Animation()->ChangeIdle(openIdle);
    co_await Wait::ForSeconds(timing.lead + timing.end);
    auto& news = World::Current().Part<NewItemNotice::News>();
    news.areUnseen = true;
    news.areExplained = false;
    if (auto* notice = World::Current().scenes.FindFirst<NewItemNotice>())
        co_await AwaitIfAny(notice->NewMusicCoroutine());
}

}  // namespace quib
