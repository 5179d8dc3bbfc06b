/*
 * Runs the bingo card: it knows which sticker sits where, which rows and columns are complete and
 * which bonus levels these unlock. RevealItem first writes everything to the save and then starts
 * a chain of coroutines that only presents the result, on the card and then on the map. Both parts
 * rely on the table Collectibles, which OnCreated fills from the children of the grid.
 * GetLineAndColUnlocked is the one place that decides whether a row or column is complete.
 */
#include "ui/bingo/BingoManager.h"

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiImage.h"
#include "game/achievements/AchievementManager.h"
#include "game/analytics/QuibAnalytics.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevelReference.h"
#include "game/catalog/UnlockableItem.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"
#include "ui/bingo/BingoCompletionReference.h"
#include "ui/bingo/BingoGridItem.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UILevelButton.h"
#include "ui/loading/InputBlock.h"
#include "ui/main/MainMenuManager.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(BingoManager)

BingoManager* BingoManager::Instance() {
    return InstanceOf<BingoManager>().Get();
}

void BingoManager::OnCreated() {
    Ref<BingoManager>& manager = InstanceOf<BingoManager>();
    // There is only one manager. A second one destroys its own object and leaves the first in
    // place.
    if (manager) return Owner().Destroy();
    manager = this;
    // Must come before OpenLevels, which searches the table.
    FillCollectibles();
    SaveKeeper& saves = SaveKeeper::Current();
    saves.OnLoaded.Subscribe(this, &BingoManager::OpenLevels);
    // The save may have been loaded before the subscription, so it is handled here as well.
    if (GameSave* save = saves.Save()) OpenLevels(*save);
}

void BingoManager::FillCollectibles() {
    const bool isFull = CollectibleGrid && CollectibleGrid->Children().size() == ITEM_PER_LINE * ITEM_PER_COL;
    // With a wrong number of children the table isn't filled, and lookups then find no cell.
    if (!Check(isFull,
               "Collectible Grid element number not equal 16, wich is needed to complete the internal "
               "matrix"))
        return;
    // Children are taken row by row. With 4 per line, child 6 goes to row 1, column 2.
    for (size_t i = 0; i < ITEM_PER_LINE * ITEM_PER_COL; ++i)
        Collectibles[i / ITEM_PER_LINE][i % ITEM_PER_LINE] =
            CollectibleGrid->Children()[i]->Get<BingoGridItem>();
}

void BingoManager::OnEnabled() {
    const MenuManager* menus = MenuManager::Instance();
    // A missing menu just means that its events aren't subscribed to.
    if (Menu* book = menus ? menus->GetMenu(MenuId::Main) : nullptr) {
        WhileEnabled(book->OnMenuOpen, &BingoManager::MainMenuOpened);
        WhileEnabled(book->OnBeforeDeactivation, &BingoManager::MainMenuIsGone);
    }
    if (Menu* map = menus ? menus->GetMenu(MenuId::LevelSelection) : nullptr)
        WhileEnabled(map->OnBeforeDeactivation, &BingoManager::MapIsGone);
}

void BingoManager::Show() const {
    const MenuManager* menus = MenuManager::Instance();
    const Menu* book = menus ? menus->GetMenu(MenuId::Main) : nullptr;
    if (auto* pages = book ? book->Get<MainMenuManager>() : nullptr) pages->OpenAt("Bingo_Page");
}

void BingoManager::Hide() const {
    if (MenuManager* menus = MenuManager::Instance()) menus->Close(MenuId::Main);
}

void BingoManager::ShowMarks() const {
    const GameSave* save = SaveKeeper::Current().Save();
    for (const auto& row : Collectibles)
        for (const Ref<BingoGridItem>& cell : row) {
            if (!cell || !cell->bingoItem) continue;
            const bool isThere = save && save->IsItemCollected(*cell->bingoItem);
            const auto [line, column] = GetLineAndColUnlocked(cell->bingoItem->identifier);
            // GetLineAndColUnlocked doesn't look at the cell itself, so isThere must be added. If
            // only this sticker is missing from a row, it returns the mark all the same. With
            // isThere, all cells of a row agree, and it doesn't matter which of them sets their
            // common mark last.
            if (cell->linkedLine) cell->linkedLine->SetActive(isThere && line);
            if (cell->linkedCol) cell->linkedCol->SetActive(isThere && column);
        }
    // Shown until all stickers are collected, and also while there is no save.
    if (hint) hint->SetActive(!save || !save->AreItemsCollected(AchievementManager::STICKERS));
}

void BingoManager::SetActive(const std::vector<Ref<Object>>& buttons, bool value) {
    for (const Ref<Object>& button : buttons)
        if (button) button->SetActive(value);
}

// Stickers and rows

static bool Holds(const Ref<BingoGridItem>& cell, const std::string& identifier) {
    return cell && cell->bingoItem && cell->bingoItem->identifier == identifier;
}

// Null if the item isn't on the card, so callers must check.
BingoGridItem* BingoManager::GetCollectibleObject(const std::string& identifier) const {
    for (const auto& row : Collectibles)
        for (const Ref<BingoGridItem>& cell : row)
            if (Holds(cell, identifier)) return cell.Get();
    return nullptr;
}

std::pair<Object*, Object*> BingoManager::GetLineAndColUnlocked(const std::string& identifier) const {
    // Returns the marks of the row and column that are complete if this item is counted as
    // collected, whether it is or not. That lets RevealItem ask before it saves the item. Each
    // half is null if others are missing, and both are null without a save or a place on the card.
    const GameSave* save = SaveKeeper::Current().Save();
    std::optional<std::pair<size_t, size_t>> place;
    for (size_t row = 0; row < ITEM_PER_COL; ++row)
        for (size_t column = 0; column < ITEM_PER_LINE; ++column)
            if (Holds(Collectibles[row][column], identifier)) place = {row, column};
    if (!place || !save) return {nullptr, nullptr};
    const auto [ownRow, ownColumn] = *place;
    const auto has = [&](const Ref<BingoGridItem>& cell) {
        // A cell without an item counts as missing, so its row and column can never be complete.
        return cell && cell->bingoItem && save->IsItemCollected(*cell->bingoItem);
    };
    bool isRowFull = true, isColumnFull = true;
    // One loop checks both directions, which needs as many rows as columns. For an item in row 1,
    // column 2 it looks at columns 0, 1 and 3 of that row, and at rows 0, 2 and 3 of that column.
    for (size_t i = 0; i < ITEM_PER_LINE; ++i) {
        isRowFull &= i == ownColumn || has(Collectibles[ownRow][i]);
        isColumnFull &= i == ownRow || has(Collectibles[i][ownColumn]);
    }
    const BingoGridItem& cell = *Collectibles[ownRow][ownColumn];
    // The mark comes from this very cell. If it has no link, a complete row is reported as null
    // too.
    return {isRowFull ? cell.linkedLine.Get() : nullptr, isColumnFull ? cell.linkedCol.Get() : nullptr};
}

/// Unlocks the levels of all complete rows and columns. Needed after merging saves, when each device had part
/// of a row.
void BingoManager::OpenLevels(GameSave& save) {
    for (const auto& row : Collectibles)
        for (const Ref<BingoGridItem>& cell : row) {
            // The item itself must be collected, because GetLineAndColUnlocked takes that for
            // granted.
            if (!cell || !cell->bingoItem || !save.IsItemCollected(*cell->bingoItem)) continue;
            const auto [line, column] = GetLineAndColUnlocked(cell->bingoItem->identifier);
            for (const Object* mark : {line, column})
                if (BattleLevel* level = mark ? LevelOf(*mark) : nullptr) {
                    // A complete row is met once for each of its stickers, so the chapter is only
                    // unlocked while it isn't yet.
                    if (!save.IsChapterUnlocked(*level->chapter)) save.UnlockChapter(*level->chapter);
                    save.SetLevelState(*level, GameSave::LevelState::Unlocked);
                }
        }
}

/// Null if the level isn't part of the current game mode.
BattleLevel* BingoManager::LevelOf(const Object& mark) {
    const auto* named = mark.Get<BattleLevelReference>();
    BattleLevel* level = named ? named->battleLevel.Get() : nullptr;
    // The chapter is checked as well, so callers can use level->chapter without a check of their
    // own.
    const bool exists = level && level->chapter && !level->IsLocked() && !level->chapter->IsLocked();
    return exists ? level : nullptr;
}

// The show

void BingoManager::RevealItem(const Ref<BingoItem>& item) {
    // The item must not be null. Items outside the current mode change neither the save nor the
    // screen.
    if (!item->IsIncluded())
        return LogWarning("BingoManager: Cannot reveal item {0}: Not included in current mode", item->Name());
    GameSave* save = SaveKeeper::Current().Save();
    if (!Check(save, "BingoManager: There is no saved game yet")) return;
    // Must come before CollectItem, or no item would count as newly found.
    if (!save->IsItemCollected(*item)) QuibAnalytics::ItemFound{.identifier = item->identifier}.Send();
    const auto [line, column] = GetLineAndColUnlocked(item->identifier);
    save->CollectItem(*item);
    // Only sees this sticker's row and column as complete after CollectItem.
    OpenLevels(*save);
    AchievementManager* achievements = AchievementManager::Instance();
    // Also asked after collecting, so that the last sticker counts.
    if (achievements && save->AreItemsCollected(AchievementManager::STICKERS))
        achievements->Achieved(AchievementManager::AID_ALL_STICKERS, AchievementManager::unique);
    Marks completed;
    for (Object* mark : {line, column})
        if (mark) completed.emplace_back(mark);
    // The save is complete by now. What follows only shows it, and a cut-off show loses no
    // progress.
    Start(RevealItemCoroutine(item, std::move(completed)));
}

Routine BingoManager::RevealItemCoroutine(Ref<BingoItem> item, Marks completed) {
    // Item and marks are parameters by value, so the coroutine has its own copies after RevealItem
    // has returned.
    co_await PlayDialogue(onItemReveal, DialoguePlayer::Skip::Refused);
    co_await ShowOnCard(item, completed);
    // Without a complete row or column, the show ends with the sticker on the card.
    if (completed.empty()) co_return;
    co_await PlayDialogue(onBingo, DialoguePlayer::Skip::Refused);
    co_await ShowBonusLevels(completed);
    co_await PlayDialogue(onBingoReturn, DialoguePlayer::Skip::Refused);
}

Routine BingoManager::ShowSticker(Ref<BingoItem> item) {
    MenuManager* menus = MenuManager::Instance();
    if (!menus || !largeSticker) co_return;
    // Set before the menu opens, so that it doesn't come up with the previous picture.
    largeSticker->SetSprite(item->picture);
    menus->Open(MenuId::Bingo);
    co_await Wait::ForUnscaledSeconds(adventureRevealAnimationWaitDuration);
    menus->Close(MenuId::Bingo);
}

static void Draw(Object& mark) {
    mark.SetActive(true);
    // Back overshoots the end before it settles: at position 1.1 the scale is 1.2 - 0.2 * 1.1 =
    // 0.98, so the mark dips below its size for a moment.
    Animate::FromTo(mark, 0.3f, "localScale", glm::vec3(1.2f), glm::vec3(1))
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, EasingDirection::Out);
}

Routine BingoManager::ShowOnCard(Ref<BingoItem> item, Marks completed) {
    // Lives in the frame of the coroutine, so it lasts through all waits until the end.
    const InputBlock block;
    const Ref<BingoGridItem> cell = GetCollectibleObject(item->identifier);
    co_await ShowSticker(item);
    Show();
    SetActive(bookButtons, false);
    // The save already has the sticker, so ShowMarks would show these marks. They stay hidden
    // until Draw brings them in below.
    for (const Ref<Object>& mark : completed)
        mark->SetActive(false);
    // Null if the item isn't on the card. The rest of the show goes on without it.
    if (cell) cell->SlapSticker();
    Sound::Play(*this, stickerSound.Get());
    co_await Wait::ForUnscaledSeconds(menuRevealAnimationWaitDuration);
    // One after the other, so a row and a column completed by the same sticker each get their own
    // sound and pause.
    for (const Ref<Object>& mark : completed) {
        Draw(*mark);
        Sound::Play(*this, completedSound.Get());
        co_await Wait::ForUnscaledSeconds(lineColAnimationDuration);
    }
    Hide();
}

/// The button for the level of this row or column.
static UILevelButton* FindButton(const LevelSelectionManager& levels, const Object& mark) {
    const auto* completed = mark.Get<BingoCompletionReference>();
    if (!completed) return nullptr;
    for (const auto* one : levels.Owner().AllInChildren<BingoCompletionReference>(Include::All)) {
        // Mark and button belong together if both name the same row or column, such as col2.
        if (one->bingoCompletionRef != completed->bingoCompletionRef) continue;
        auto* button = one->Get<UILevelButton>();
        // The first match decides. If it has no button, this is reported and the search ends.
        Check(button, "BingoManager: BingoCompletionReference is missing UILevelButton");
        return button;
    }
    return nullptr;
}

Routine BingoManager::ShowBonusLevels(Marks completed) {
    const InputBlock block;
    MenuManager* menus = MenuManager::Instance();
    if (menus) menus->Open(MenuId::LevelSelection);
    SetActive(mapButtons, false);
    const Ref<LevelSelectionManager> levels = LevelSelectionManager::Instance();
    std::vector<Ref<UILevelButton>> buttons;
    for (const Ref<Object>& mark : completed) {
        BattleLevel* level = levels ? LevelOf(*mark) : nullptr;
        if (!level) continue;
        levels->SetCurrentChapter(*level->chapter);
        UILevelButton* button = FindButton(*levels, *mark);
        if (!button) continue;
        // OpenLevels has already unlocked the level in the save, so the button is closed for show
        // until the loop below opens it.
        button->ShowClosed();  // for now
        buttons.emplace_back(button);
    }
    // A separate loop, so that all buttons are closed before the first one opens.
    for (const Ref<UILevelButton>& button : buttons) {
        co_await Wait::ForUnscaledSeconds(0.6f);
        // Checked again, because the button may have been destroyed during the waits.
        if (button) button->UnlockNonsequentialLevel();
        co_await Wait::ForUnscaledSeconds(levelSelectionAnimationWaitDuration);
    }
    if (menus) menus->Close(MenuId::LevelSelection);
}

}  // namespace quib
