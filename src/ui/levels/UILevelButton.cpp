/*
 * Shows one level on the chapter map and starts its battle when clicked. Enabling resolves the
 * level from either a direct reference or a chapter plus index, then derives the display from the
 * current save in two passes: whether the level can be played, and which badges it has earned.
 * Both passes dereference the save and the first also the level's chapter, so callers check them
 * beforehand. ShowClosed and UnlockNonsequentialLevel change the display later, the latter writing
 * to the save before it redraws.
 */
#include "ui/levels/UILevelButton.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/AnimationTriggers.h"
#include "engine/ui/LocalizedText.h"
#include "engine/ui/UiImage.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/LevelSelectionManager.h"

namespace quib {

REGISTER_COMPONENT(UILevelButton)

namespace {

using LevelState = GameSave::LevelState;

// Every visual is optional, so a button may leave out the ones it doesn't need.
void SetShown(const Ref<Object>& visual, bool isShown) {
    if (visual) visual->SetActive(isShown);
}

}  // namespace

BattleLevel* UILevelButton::FindLevel() const {
    if (referenceType == ReferenceType::LevelAsset) return level.Get();
    if (!chapter) {
        LogWarning("UILevelButton: No chapter set");
        return nullptr;
    }
    BattleLevel* found = chapter->FindLevel(levelIndex);
    if (!found)
        LogWarning("UILevelButton: Level index {0} out of range for chapter {1}", levelIndex,
                   chapter->identifier);
    return found;
}

// A non-null result has a chapter, which ShowState, OnPointerClick and UnlockNonsequentialLevel
// rely on when they dereference it.
BattleLevel* UILevelButton::GetLevel() const {
    BattleLevel* found = FindLevel();
    if (!found)
        LogWarning("UILevelButton: No level set");
    else if (!found->chapter)
        LogWarning("UILevelButton: Chapter is not set on level '{0}'", found->identifier);
    return found && found->chapter ? found : nullptr;
}

// Reads the index without GetLevel, so sorting logs no warnings and works for a level without a
// chapter. An unset level counts as 0.
int UILevelButton::ButtonOrder() const {
    if (referenceType == ReferenceType::ChapterAssetAndIndex) return levelIndex;
    return level ? level->levelIndex : 0;
}

void UILevelButton::OnEnabled() {
    UILevelMapButton::OnEnabled();
    const BattleLevel* shown = GetLevel();
    // Without a level or a save the click handler is never connected and the visuals stay as they
    // were.
    if (!shown || !SaveKeeper::Current().Save()) return SetInteractable(false);
    if (levelImage && shown->levelImage) levelImage->SetSprite(shown->levelImage);
    if (levelName) levelName->SetKey(shown->identifier);
    WhileEnabled(OnClick, &UILevelButton::Clicked);
    ShowState(*shown);
    ShowBadges(*shown);
}

void UILevelButton::ShowState(const BattleLevel& shown) {
    const GameSave& save = *SaveKeeper::Current().Save();
    const BattleChapter& itsChapter = *shown.chapter;
    const bool isFirst = !itsChapter.nonSequentialLevels && shown.levelIndex == 0;
    // The first level of a sequential chapter is open even if the save has no entry for it. In a
    // chapter without an order, index 0 gets no such exception.
    const bool isKnown = isFirst || save.GetLevelState(shown) != LevelState::None;
    const BattleLevel* only = LevelSelectionManager::LockToLevel();
    // A known level that is force-locked stays visible but locked, while an unknown one is hidden.
    // If play is restricted to a single level, that level is playable whatever the save says, and
    // all others are hidden.
    const bool isExcluded = !only && isKnown && shown.IsLocked();
    const bool canPlay = only ? only == &shown : isKnown && !isExcluded;
    SetInteractable(canPlay);
    SetLocked(isExcluded);
    SetHidden(!canPlay && !isExcluded);
    if (levelName) levelName->Owner().SetActive(canPlay);
    SetShown(closedVisual, !canPlay);

    const GameSaveReference& last = save.LastBattleLocation();
    const bool isLatest =
        !itsChapter.nonSequentialLevels && save.GetLastUnlockedLevel(itsChapter) == shown.levelIndex;
    SetShown(latestLevelVisual, canPlay && !only && isLatest);
    SetShown(activeLevelVisual, canPlay && !only && last.chapterId == itsChapter.identifier &&
                                    last.levelIndex == shown.levelIndex);
}

void UILevelButton::ShowClosed() {
    SetInteractable(false);
    SetHidden(true);
    if (levelName) levelName->Owner().SetActive(false);
    SetShown(closedVisual, true);
}

void UILevelButton::ShowBadges(const BattleLevel& shown) {
    const GameSave& save = *SaveKeeper::Current().Save();
    const bool isCompleted = save.GetLevelState(shown) == LevelState::Completed;
    SetShown(completedVisual, isCompleted);
    SetShown(incompletedVisual, !isCompleted);
    const bool hasChest = isCompleted && shown.chestItem;
    // Chest and objectives count only once the level is completed. A completed level with an
    // unopened chest shows the incomplete chest; a level without a chest shows neither of the two.
    const bool isChestOpened = hasChest && save.IsChestOpened(shown);
    SetShown(completeChestVisual, isChestOpened);
    SetShown(incompleteChestVisual, hasChest && !isChestOpened);
    const bool hasObjectives = isCompleted && !shown.objectives.empty();
    const bool areCleared = hasObjectives && save.AreObjectivesCleared(shown, shown.objectives);
    SetShown(completeObjectivesVisual, areCleared);
    SetShown(incompleteObjectivesVisual, hasObjectives && !areCleared);
}

void UILevelButton::Clicked() {
    GameManager* game = GameManager::Instance();
    BattleLevel* chosen = GetLevel();
    if (game && chosen) game->LoadBattle(*chosen, game->GetLoadingPreset(LoadingPreset::BattleMenu));
}

void UILevelButton::OnPointerClick(const PointerEvent& event) {
    UILevelMapButton::OnPointerClick(event);
    LevelSelectionManager* manager = LevelSelectionManager::Instance();
    const BattleLevel* shown = manager && !IsInteractable() ? GetLevel() : nullptr;
    // A disabled button still receives pointer clicks, and this explains to the player why nothing
    // starts.
    if (shown) manager->Refuse(*this, shown->chapter->nonSequentialLevels ? "StickersFirst" : "NotYet");
}

void UILevelButton::UnlockNonsequentialLevel() {
    const BattleLevel* unlocked = GetLevel();
    GameSave* save = SaveKeeper::Current().Save();
    if (!Check(unlocked && save, "UILevelButton: Cannot unlock, could not get level asset")) return;
    const BattleChapter& itsChapter = *unlocked->chapter;
    if (!Check(itsChapter.nonSequentialLevels, "UILevelButton: Cannot unlock, chapter is sequential")) return;
    if (!Check(!unlocked->IsLocked() && !itsChapter.IsLocked(),
               "UILevelButton: Cannot unlock, level or chapter is force-locked"))
        return;
    // The save must change before ShowState, which reads the level's state from it. With the state
    // still None the button would stay hidden.
    save->UnlockChapter(itsChapter);
    save->SetLevelState(*unlocked, LevelState::Unlocked);
    ShowState(*unlocked);
    if (auto* animation = Get<AnimationTriggers>()) animation->SetTrigger(UnlockTriggerName);
}

}  // namespace quib
