/*
 * Shows a chapter as a tab, with its state and its badges for chests and objectives, and has
 * LevelSelectionManager change the map when it is selected or clicked. OnEnabled finds the manager
 * and reads the save; the tab doesn't follow later progress until it is enabled again. Clicks on a
 * tab that can't be used lead to a reason instead.
 */
#include "ui/levels/UIChapterButton.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/FindSibling.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UILevelMapButton.h"

namespace quib {

REGISTER_COMPONENT(UIChapterButton)

void UIChapterButton::OnEnabled() {
    ActivatableQuibButton::OnEnabled();
    manager = Owner().GetInParents<LevelSelectionManager>();
    if (!manager) LogWarning("UIChapterButton: Could not find LevelSelectionManager in parents");
    if (manager && !chapter) {
        LogWarning("UIChapterButton: No chapter set");
        if (chapterMap) chapterMap->Owner().SetActive(false);
    }
    // ShowState and ShowBadges dereference the chapter and the save, and Clicked the manager, so
    // all three depend on this check.
    if (!manager || !chapter || !SaveKeeper::Current().Save()) return SetInteractable(false);
    WhileEnabled(OnClick, &UIChapterButton::Clicked);
    ShowState();
    ShowBadges();
}

void UIChapterButton::ShowState() {
    const GameSave& save = *SaveKeeper::Current().Save();
    const BattleLevel* only = LevelSelectionManager::LockToLevel();
    const bool isUnlocked = save.IsChapterUnlocked(*chapter);
    // Excluded means unlocked in the save but locked in the catalog. While the selection is locked
    // to one level, no tab counts as excluded: the tab of that level's chapter can be played, and
    // the others are hidden.
    const bool isExcluded = !only && isUnlocked && chapter->IsLocked();
    const bool canPlay = only ? only->chapter == chapter : isUnlocked && !isExcluded;
    SetInteractable(canPlay);
    SetLocked(isExcluded);
    SetHidden(!canPlay && !isExcluded);
    if (portrait) portrait->FadeTint(canPlay ? Color() : Color{0.12f, 0.12f, 0.25f, 1}, 0);
    if (completedVisual) completedVisual->SetActive(save.IsChapterCompleted(*chapter));
}

void UIChapterButton::ShowBadges() {
    const GameSave& save = *SaveKeeper::Current().Save();
    const auto show = [](const std::vector<BadgeVisual>& badges, size_t index, bool isThere, bool isDone) {
        if (index >= badges.size()) return;
        if (const auto& todo = badges[index].incomplete) todo->SetActive(isThere && !isDone);
        if (const auto& done = badges[index].complete) done->SetActive(isThere && isDone);
    };
    // The badges are numbered across all levels of the chapter: if only its first and third levels
    // have chests, these use badges 0 and 1. Both counts go on beyond the last badge, where show
    // does nothing, so that the checks below can report the full number.
    size_t chests = 0, objectives = 0;
    for (const Ref<BattleLevel>& level : chapter->levels) {
        if (!level) continue;
        if (level->chestItem) show(chestVisuals, chests++, true, save.IsChestOpened(*level));
        for (const std::string& objective : level->objectives)
            show(objectiveVisuals, objectives++, true, save.IsObjectiveCleared(*level, objective));
    }
    Check(chests <= chestVisuals.size(), "Not enough chest badges on {0} button: {1} < {2}",
          chapter->identifier, chestVisuals.size(), chests);
    Check(objectives <= objectiveVisuals.size(), "Not enough objective badges on {0} button: {1} < {2}",
          chapter->identifier, objectiveVisuals.size(), objectives);
    // Badges left over are switched off in both forms, because the chapter has nothing for them to
    // show.
    for (; chests < chestVisuals.size(); ++chests)
        show(chestVisuals, chests, false, false);
    for (; objectives < objectiveVisuals.size(); ++objectives)
        show(objectiveVisuals, objectives, false, false);
}

void UIChapterButton::OnSelect() {
    ActivatableQuibButton::OnSelect();
    if (manager) manager->ChangeChapterMap(*this);
}

void UIChapterButton::Clicked() {
    // While its map fades out for another one, the tab isn't marked any more.
    if (manager->CurrentChapter() == chapter && IsActive()) return manager->SelectLevel(-1);
    // Returns early if OnSelect has already switched to this chapter and the fades are over.
    manager->ChangeChapterMap(*this);
    manager->SetDefaultSelection(*this);  // the last one may be on the map that fades out
}

/// Names a text of the table "Interface".
std::string UIChapterButton::WhyClosed() const {
    const GameSave* save = SaveKeeper::Current().Save();
    if (!save || !chapter || chapter->IsLocked() || LevelSelectionManager::LockToLevel()) return "NotYet";
    if (chapter->nonSequentialLevels) return "StickersFirst";
    const auto& all = Catalog::Current().Settings()->chapters;
    // Only the chapters listed before this one count. The first has none before it, which makes
    // this true.
    const bool isNext = std::all_of(all.begin(), std::ranges::find(all, chapter),
                                    [&](const auto& earlier) { return save->IsChapterCompleted(*earlier); });
    return isNext ? "AwakeInTheHouse" : "OthersFirst";
}

void UIChapterButton::OnPointerClick(const PointerEvent& event) {
    ActivatableQuibButton::OnPointerClick(event);
    // Tabs that can be used are left to Clicked.
    if (manager && !IsInteractable()) manager->Refuse(*this, WhyClosed());
}

// Left, or a search without a result, leaves the event as it came.
void UIChapterButton::OnMove(MoveEvent& event) {
    Selectable* next = nullptr;
    // Down on the last tab goes on to the first one that can be used.
    if (event.direction == MoveDirection::Down) next = FindSibling(*this, 1, AtListEnd::WrapAround);
    if (event.direction == MoveDirection::Up) next = FindSibling(*this, -1, AtListEnd::WrapAround);
    // Until its own map has appeared, the buttons would be those of the map that fades out.
    if (event.direction == MoveDirection::Right && manager && chapter && manager->CurrentChapter() == chapter)
        next = manager->GetLevelButton(*chapter, 1);
    if (next) event.next = &next->Owner();
}

}  // namespace quib
