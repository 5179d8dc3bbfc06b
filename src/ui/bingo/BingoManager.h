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
class SoundDef;

/// The bingo card, and the show when a sticker comes onto it: the sticker alone, its place on the card, the
/// row or column that it completes, and the level that this opens. The player has sticker and level from the
/// first moment on, whatever becomes of the show.
///
///     BingoManager::Instance()->RevealItem(owl);
class BingoManager : public Component {
public:
    static constexpr int ITEM_PER_LINE = 4;
    static constexpr int ITEM_PER_COL = 4;

    /// Or none.
    static BingoManager* Instance();

    // The card, for who only wants to look at it.
    void Show();
    void Hide();

    void RevealItem(const Ref<BingoItem>& item);

    /// None if it isn't on the card.
    BingoGridItem* GetCollectibleObject(const std::string& identifier) const;
    /// The marks of the row and of the column that are full with this item; each may be none.
    std::pair<Object*, Object*> GetLineAndColUnlocked(const std::string& identifier) const;

protected:
    void OnCreated() override;

private:
    using Marks = std::vector<Ref<Object>>;

    void FillCollectibles();
    void OpenLevels(GameSave& save);
    static BattleLevel* LevelOf(const Object& mark);
    void ShowSticker(const BingoItem* item) const;
    void ShowMarks() const;
    Routine RevealItemCoroutine(Ref<BingoItem> item, Marks completed);
    Routine ShowOnCard(Ref<BingoItem> item, Marks completed);
    Routine ShowBonusLevels(Marks completed);

    Ref<Object> CollectibleGrid;  // its children are the cells, row by row
    Ref<Object> bingoGroup;       // around the large sticker, while that shows
    Ref<Object> progressGroup;    // there otherwise: how much of the game is done
    Ref<UiImage> largeSticker;
    Ref<SoundDef> stickerSound, completedSound;
    // Each may be none.
    DialogueReference onItemReveal;
    DialogueReference onBingo;
    DialogueReference onBingoReturn;
    // How long each part of the show takes, in seconds.
    float adventureRevealAnimationWaitDuration = 2;
    float menuRevealAnimationWaitDuration = 2;
    float lineColAnimationDuration = 2;
    float levelSelectionAnimationWaitDuration = 2;

    std::array<std::array<Ref<BingoGridItem>, ITEM_PER_LINE>, ITEM_PER_COL> Collectibles;  // by row

    BOOST_DESCRIBE_CLASS(BingoManager, (Component), (), (),
                         (CollectibleGrid, bingoGroup, progressGroup, largeSticker, stickerSound,
                          completedSound, onItemReveal, onBingo, onBingoReturn,
                          adventureRevealAnimationWaitDuration, menuRevealAnimationWaitDuration,
                          lineColAnimationDuration, levelSelectionAnimationWaitDuration))
};

}  // namespace quib
