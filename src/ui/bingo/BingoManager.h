#pragma once

#include <array>
#include <utility>
#include <vector>

#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace engine {
class UiImage;
}

namespace quib {

class BattleLevel;
class BingoGridItem;
class BingoItem;
class GameSave;
class Menu;
class SoundDef;

/// The bingo card, a page of the main menu, and the show when the player finds a sticker: the sticker in
/// close-up, its place on the card, any completed row or column, and the bonus level that unlocks. The
/// sticker and the level are saved before the show begins.
///
///     BingoManager::Instance()->RevealItem(owl);
class BingoManager : public Component {
public:
    static constexpr int ITEM_PER_LINE = 4;
    static constexpr int ITEM_PER_COL = 4;

    /// May be null.
    static BingoManager* Instance();

    // Opens the card, just to look at it.
    void Show() const;
    void Hide() const;

    void RevealItem(const Ref<BingoItem>& item);

    /// Null if the item isn't on the card.
    BingoGridItem* GetCollectibleObject(const std::string& identifier) const;
    /// The markers of the row and the column that this item completes; each may be null.
    std::pair<Object*, Object*> GetLineAndColUnlocked(const std::string& identifier) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    using Marks = std::vector<Ref<Object>>;

    void FillCollectibles();
    void OpenLevels(GameSave& save);
    static BattleLevel* LevelOf(const Object& mark);
    void MainMenuOpened(Menu&) { ShowMarks(); }
    void MainMenuIsGone(Menu&) { SetActive(bookButtons, true); }
    void MapIsGone(Menu&) { SetActive(mapButtons, true); }
    static void SetActive(const std::vector<Ref<Object>>& buttons, bool value);
    void ShowMarks() const;
    Routine RevealItemCoroutine(Ref<BingoItem> item, Marks completed);
    Routine ShowSticker(Ref<BingoItem> item);
    Routine ShowOnCard(Ref<BingoItem> item, Marks completed);
    Routine ShowBonusLevels(Marks completed);

    Ref<Object> CollectibleGrid;  // contains the cells, row by row
    Ref<UiImage> largeSticker;    // shown in a menu of its own
    Ref<Object> hint;             // says where stickers are; hidden once all are found
    // Hidden during the show, which closes the book and the map by itself.
    std::vector<Ref<Object>> bookButtons, mapButtons;
    Ref<SoundDef> stickerSound, completedSound;
    // All optional.
    DialogueReference onItemReveal;
    DialogueReference onBingo;
    DialogueReference onBingoReturn;
    // Seconds that each part of the show takes.
    float adventureRevealAnimationWaitDuration = 2;
    float menuRevealAnimationWaitDuration = 2;
    float lineColAnimationDuration = 2;
    float levelSelectionAnimationWaitDuration = 2;

    std::array<std::array<Ref<BingoGridItem>, ITEM_PER_LINE>, ITEM_PER_COL> Collectibles;  // indexed by row,
                                                                                           // then column

    BOOST_DESCRIBE_CLASS(BingoManager, (Component), (), (),
                         (CollectibleGrid, largeSticker, hint, bookButtons, mapButtons, stickerSound,
                          completedSound, onItemReveal, onBingo, onBingoReturn,
                          adventureRevealAnimationWaitDuration, menuRevealAnimationWaitDuration,
                          lineColAnimationDuration, levelSelectionAnimationWaitDuration))
};

}  // namespace quib
