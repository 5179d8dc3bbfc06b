#pragma once

#include <array>
#include <utility>
#include <vector>

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"
#include "input/actions/InputHookup.h"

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

/// The bingo card, a page of the main menu, and the show when a sticker comes onto it: the sticker alone, its
/// place on the card, the row or column that it completes, and the level that this opens. Any press goes on
/// to what comes next. The player has sticker and level from the start, even if the show is cut short.
///
///     BingoManager::Instance()->RevealItem(owl);
class BingoManager : public Component {
public:
    static constexpr int ITEM_PER_LINE = 4;
    static constexpr int ITEM_PER_COL = 4;

    /// Or none.
    static BingoManager* Instance();

    // The card, only to be looked at.
    void Show() const;
    void Hide() const;

    void RevealItem(const Ref<BingoItem>& item);

    /// None if it isn't on the card.
    BingoGridItem* GetCollectibleObject(const std::string& identifier) const;
    /// The marks of the row and of the column that are full with this item; each may be none.
    std::pair<Object*, Object*> GetLineAndColUnlocked(const std::string& identifier) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    using Marks = std::vector<Ref<Object>>;

    void FillCollectibles();
    void OpenLevels(GameSave& save);
    static BattleLevel* LevelOf(const Object& mark);
    void MainMenuOpened(Menu&) { ShowMarks(); }
    void ShowMarks() const;
    void Pressed(const ActionEvent&) { wasPressed = isHeld = true; }
    void Released(const ActionEvent&) { isHeld = false; }
    Routine Look(float seconds);
    Routine RevealItemCoroutine(Ref<BingoItem> item, Marks completed);
    Routine ShowSticker(Ref<BingoItem> item);
    Routine ShowOnCard(Ref<BingoItem> item, Marks completed);
    Routine ShowBonusLevels(Marks completed);

    Ref<Object> CollectibleGrid;  // its children are the cells, row by row
    Ref<UiImage> largeSticker;    // on a menu of its own
    ActionReference goOn;
    Ref<SoundDef> stickerSound, completedSound;
    // Each may be none.
    DialogueReference onItemReveal;
    DialogueReference onBingo;
    DialogueReference onBingoReturn;
    // How long each part of the show takes in seconds, unless the player goes on.
    float adventureRevealAnimationWaitDuration = 2;
    float menuRevealAnimationWaitDuration = 2;
    float lineColAnimationDuration = 2;
    float levelSelectionAnimationWaitDuration = 2;

    std::array<std::array<Ref<BingoGridItem>, ITEM_PER_LINE>, ITEM_PER_COL> Collectibles;  // by row
    InputHookup hookup;
    bool wasPressed = false;  // since the last part of the show began
    bool isHeld = false;

    BOOST_DESCRIBE_CLASS(BingoManager, (Component), (), (),
                         (CollectibleGrid, largeSticker, goOn, stickerSound, completedSound, onItemReveal,
                          onBingo, onBingoReturn, adventureRevealAnimationWaitDuration,
                          menuRevealAnimationWaitDuration, lineColAnimationDuration,
                          levelSelectionAnimationWaitDuration))
};

}  // namespace quib
