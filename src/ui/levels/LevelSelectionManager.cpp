/*
 * Collects the chapters from the tabs below this object, chooses what to select when the menu
 * opens, and fades from one map to another. Tabs ask for a change through ChangeChapterMap, and
 * this class asks the tabs for their chapter, map and neighbours. During a change the new tab is
 * marked at once, while the current chapter stays the old one until its map has faded out. Code
 * that reads either of them has to allow for that gap.
 */
#include "ui/levels/LevelSelectionManager.h"

#include <algorithm>

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScrollView.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"
#include "input/InputManager.h"
#include "tween/Animate.h"
#include "ui/buttons/RefusalLabel.h"
#include "ui/levels/UIChapterButton.h"
#include "ui/levels/UILevelButton.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(LevelSelectionManager)

namespace {

// Belongs to the world and not to the manager, because the static SetLockToLevel has to work
// without an instance.
struct LevelLock : WorldPart {
    Ref<BattleLevel> level;
};

}  // namespace

LevelSelectionManager* LevelSelectionManager::Instance() {
    return InstanceOf<LevelSelectionManager>().Get();
}

void LevelSelectionManager::OnEnabled() {
    Ref<LevelSelectionManager>& instance = InstanceOf<LevelSelectionManager>();
    // The first instance stays, and a later one removes itself before it subscribes to anything.
    if (instance && instance != this) return Destroy();
    instance = this;
    const MenuManager* menus = MenuManager::Instance();
    levelSelectionMenu = menus ? menus->GetMenu(MenuId::LevelSelection) : nullptr;
    if (levelSelectionMenu) {
        WhileEnabled(levelSelectionMenu->OnMenuOpen, &LevelSelectionManager::MenuOpened);
        WhileEnabled(levelSelectionMenu->OnMenuClose, &LevelSelectionManager::MenuClosed);
    }
    // The list outlives disabling, so it is built only once here. Later openings refresh the
    // selection through MenuOpened.
    if (!chapters.empty()) return;
    // BuildChapters ends in UpdateSelection, which dereferences the save, so without one it has to
    // wait.
    if (SaveKeeper::Current().Save())
        BuildChapters();
    else
        WhileEnabled(SaveKeeper::Current().OnLoaded, &LevelSelectionManager::SaveLoaded);
}

/// The menu may vanish while it is open, without a close event.
void LevelSelectionManager::OnDisabled() {
    Closed();
    // During a change, the current chapter is the one whose map is fading, first the old one and
    // then the new one. So this is the map that may have been left half transparent.
    if (const ChapterData* current = Find(CurrentChapter())) {
        Animate::Stop(*current->map, "alpha");
        current->map->SetAlpha(1);
    }
}

// The result points into the list of chapters and is valid only until that list changes.
const LevelSelectionManager::ChapterData* LevelSelectionManager::Find(const BattleChapter* chapter) const {
    const auto found =
        std::ranges::find_if(chapters, [&](const ChapterData& data) { return data.chapter == chapter; });
    // Null finds nothing, even if the chapter reference of an entry is empty.
    return chapter && found != chapters.end() ? &*found : nullptr;
}

void LevelSelectionManager::BuildChapters() {
    chapters.clear();
    // Includes inactive tabs and map buttons, because all maps but the current one are switched
    // off.
    for (UIChapterButton* button : Owner().AllInChildren<UIChapterButton>(Include::All)) {
        if (!button->Chapter() || !button->ChapterMap()) continue;
        ChapterData data{button->Chapter(), button, button->ChapterMap(), {}};
        for (UILevelMapButton* level :
             button->ChapterMap()->Owner().AllInChildren<UILevelMapButton>(Include::All))
            data.levelButtons.emplace_back(level);
        // Stable, so that buttons with the same order number stay as they were found.
        std::ranges::stable_sort(data.levelButtons, {},
                                 [](const auto& level) { return level->ButtonOrder(); });
        // If two tabs have the same chapter, the later one replaces the earlier, and Find has just
        // one match.
        std::erase_if(chapters, [&](const ChapterData& old) { return old.chapter == data.chapter; });
        chapters.push_back(std::move(data));
    }
    UpdateSelection();
}

void LevelSelectionManager::MenuOpened(Menu&) {
    // Has to come before UpdateSelection, because SetCurrentChapter selects a button only while
    // this is set.
    isOpen = true;
    hookup.Connect(nextChapter, "nextChapter").ToPerformed(this, &LevelSelectionManager::NextChapter);
    hookup.Connect(previousChapter, "previousChapter")
        .ToPerformed(this, &LevelSelectionManager::PreviousChapter);
    // Without a save, SaveLoaded makes the selection once there is one.
    if (SaveKeeper::Current().Save()) UpdateSelection();
}

void LevelSelectionManager::Closed() {
    isOpen = false;
    hookup.Clear();
}

/// Selects the level where the player last fought, or else the first unlocked chapter.
void LevelSelectionManager::UpdateSelection() {
    // Callers have to make sure that a save is loaded.
    const GameSave& save = *SaveKeeper::Current().Save();
    // Hides the member of the same name: here it means that a chapter can be played, not that the
    // menu is open.
    const auto isOpen = [&](BattleChapter* chapter) {
        return chapter && save.IsChapterUnlocked(*chapter) && !chapter->IsLocked();
    };
    // The lock comes before the last battle. SetLockToLevel refuses levels without a chapter, so
    // there is one to dereference.
    if (BattleLevel* only = LockToLevel()) return SetCurrentChapter(*only->chapter, only);
    const GameSaveReference& last = save.LastBattleLocation();
    BattleChapter* chapter =
        last.IsSet() ? Catalog::Current().Settings()->FindChapter(last.chapterId) : nullptr;
    if (isOpen(chapter)) {
        BattleLevel* level = chapter->FindLevel(last.levelIndex);
        // If the chapter can be played but the level can't, the chapter is still restored, with
        // its tab selected.
        const bool isLevelOpen = level && save.IsLevelUnlocked(*level) && !level->IsLocked();
        return SetCurrentChapter(*chapter, isLevelOpen ? level : nullptr);
    }
    const auto first =
        std::ranges::find_if(chapters, [&](const ChapterData& data) { return isOpen(data.chapter.Get()); });
    if (Check(first != chapters.end(), "Level Selection: No chapter to restore selection to"))
        SetCurrentChapter(*first->chapter);
}

void LevelSelectionManager::SetCurrentChapter(BattleChapter& chapter, BattleLevel* level) {
    // A change still under way would otherwise go on to switch maps and set its own chapter after
    // this.
    change.Stop();
    currentChapter = &chapter;
    if (horizontalScroll) horizontalScroll->SetNormalizedPosition(0, 0);
    // Resets all maps, because a stopped change may have left one transparent and without input.
    for (const ChapterData& data : chapters) {
        const bool isCurrent = data.chapter == &chapter;
        Animate::Stop(*data.map, "alpha");
        data.map->SetAlpha(1);
        data.map->SetInteractable(true);
        data.map->Owner().SetActive(isCurrent);
        data.button->SetActive(isCurrent);
    }
    const ChapterData* current = Find(&chapter);
    // While the menu is closed, only the chapter and its map are set; MenuOpened makes the
    // selection later.
    if (current && isOpen) SelectFirst(*current, level);
}

void LevelSelectionManager::SelectFirst(const ChapterData& data, const BattleLevel* level) {
    // Remains the target if no level is given or no button on the map has it.
    QuibButton* target = data.button.Get();
    for (const Ref<UILevelMapButton>& button : data.levelButtons) {
        // The list can hold map buttons of other kinds, which have no level to compare.
        auto* levelButton = dynamic_cast<UILevelButton*>(button.Get());
        if (!level || !levelButton || levelButton->GetLevel() != level) continue;
        target = levelButton;
        break;
    }
    SetDefaultSelection(*target);
    const InputManager* input = InputManager::Main();
    if (input && input->CurrentInputType() == InputType::Touch && target != data.button.Get())
        target->ScrollToCenter(-1);
    data.button->ScrollToCenter(-1);
}

void LevelSelectionManager::SetDefaultSelection(QuibButton& target) {
    InputManager* input = InputManager::Main();
    if (!input || !isOpen) return;
    input->RememberSelection(target.Owner());  // or keys would return to the chapter they left
    // Only the menu's own event sets isOpen, so levelSelectionMenu was found before this.
    input->SetDefaultSelection(levelSelectionMenu->Owner(), {&target});
}

void LevelSelectionManager::ChangeChapterMap(UIChapterButton& button) {
    if (horizontalScroll)
        Animate::To(*horizontalScroll, chapterChangeDuration, "horizontalNormalizedPosition", 0.0f)
            .Timing(TweenTiming::Menu);
    // While a change runs, the current chapter may be the one whose map is fading out. Going back
    // to it then needs a new change, so this returns only when nothing is running.
    if (button.Chapter() && button.Chapter() == CurrentChapter() && !change.IsRunning()) return;
    if (!Check(button.Chapter() && button.ChapterMap(), "ChangeChapterMap: Chapter or map not set on button"))
        return;
    if (button.Chapter()->IsLocked()) return;
    // Only one change may run at a time, or two would switch maps and set the chapter by turns.
    // The new one starts from whichever chapter is current at this moment.
    change.Stop();
    Start(ChangeChapter(&button), change);
}

// Takes the Ref by value, because the coroutine goes on after the call that started it has
// returned.
Routine LevelSelectionManager::ChangeChapter(Ref<UIChapterButton> button) {
    // Marks the new tab before the first wait, so that MoveChapterSelection goes on from there
    // when keys are pressed quickly.
    for (const ChapterData& data : chapters)
        data.button->SetActive(data.button == button);
    const auto fade = [&](CanvasGroup& map, float alpha) {
        Animate::To(map, chapterChangeDuration, "alpha", alpha).Timing(TweenTiming::Menu);
    };
    if (const ChapterData* old = Find(CurrentChapter())) {
        old->map->SetInteractable(false);
        fade(*old->map, 0);
        // The fades follow each other: at 0.2 seconds each, a change takes 0.4 in all. The pointer
        // to the old entry is used again afterwards, so the list must stay as it is meanwhile.
        co_await Wait::ForUnscaledSeconds(chapterChangeDuration);
        old->map->Owner().SetActive(false);
    }
    // From here on, UIChapterButton::OnMove lets keys enter the new map.
    currentChapter = button->Chapter();
    CanvasGroup& map = *button->ChapterMap();
    // Transparent before it becomes active, or the map would flash up in full before its fade.
    map.SetAlpha(0);
    map.SetInteractable(true);
    map.Owner().SetActive(true);
    fade(map, 1);
}

BattleLevel* LevelSelectionManager::LockToLevel() {
    return World::Current().Part<LevelLock>().level.Get();
}

void LevelSelectionManager::SetLockToLevel(BattleLevel* level) {
    if (LockToLevel() == level) return;
    // A check that fails returns early and leaves the former lock in place. Null skips the checks,
    // so a lock can be removed without a save.
    if (level) {
        const std::string name = level->identifier;
        const BattleChapter* chapter = level->chapter.Get();
        if (!Check(chapter, "LockToLevel: Cannot set '{0}', level not part of chapter", name)) return;
        if (!Check(!level->IsLocked() && !chapter->IsLocked(),
                   "LockToLevel: Cannot set '{0}', level or chapter is excluded", name))
            return;
        const GameSave* save = SaveKeeper::Current().Save();
        if (!Check(save && save->IsChapterUnlocked(*chapter) && save->IsLevelUnlocked(*level),
                   "LockToLevel: Cannot set '{0}', level or chapter not unlocked (or save not loaded)", name))
            return;
    }
    World::Current().Part<LevelLock>().level = level;
}

UILevelMapButton* LevelSelectionManager::GetLevelButton(const BattleChapter& chapter, int direction) const {
    const ChapterData* data = Find(&chapter);
    if (!data) return nullptr;
    UILevelMapButton* found = nullptr;
    for (const Ref<UILevelMapButton>& button : data->levelButtons) {
        if (!button->IsActiveAndEnabled() || !button->IsInteractable()) continue;
        found = button.Get();
        // A negative direction goes on to the end and keeps the last match: of usable buttons 1, 2
        // and 3, it gives 3, while 0 or 1 gives 1.
        if (direction >= 0) break;
    }
    if (!found) LogWarning("Could not find active level button in {0}", data->map->Owner().Name());
    return found;
}

UIChapterButton* LevelSelectionManager::ButtonForChapter(const BattleChapter* chapter) const {
    const ChapterData* data = Find(chapter);
    return data ? data->button.Get() : nullptr;
}

void LevelSelectionManager::SelectLevel(int direction) {
    UILevelMapButton* button = currentChapter ? GetLevelButton(*currentChapter, direction) : nullptr;
    if (button) World::Current().Part<EventSystem>().Select(&button->Owner());
}

/// Starts from the marked tab, whose map may not have appeared yet.
void LevelSelectionManager::MoveChapterSelection(MoveDirection direction) {
    const auto marked =
        std::ranges::find_if(chapters, [](const ChapterData& data) { return data.button->IsActive(); });
    if (marked == chapters.end() || !isOpen || !levelSelectionMenu->Interactable()) return;
    // Leaves the search to the tab's own OnMove, so these actions wrap around and skip closed tabs
    // just as arrow keys do.
    MoveEvent event{direction, {}};
    marked->button->OnMove(event);
    if (event.next) World::Current().Part<EventSystem>().Select(event.next.Get());
}

void LevelSelectionManager::Refuse(Selectable& control, const std::string& reason) {
    if (refusals) refusals->Refuse(control.Area(), reason);
}

}  // namespace quib
