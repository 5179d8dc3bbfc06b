/*
 * Shows or hides the sticker of one cell according to the save, and can animate its arrival. The
 * save alone decides, so an item must be collected before its sticker is slapped on.
 */
#include "ui/bingo/BingoGridItem.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiImage.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(BingoGridItem)

void BingoGridItem::ShowSticker() {
    const GameSave* save = SaveKeeper::Current().Save();
    // A cell without a sticker or an item is left as it is.
    if (!sticker || !bingoItem) return;
    sticker->SetActive(save && save->IsItemCollected(*bingoItem));
    if (auto* image = sticker->Get<UiImage>()) image->SetSprite(bingoItem->picture);
}

void BingoGridItem::SlapSticker() {
    // Sets picture and visibility before the animation starts.
    ShowSticker();
    static constexpr float seconds = 0.2f;
    if (sticker)
        Animate::FromTo(*sticker, seconds, "localScale", glm::vec3(2.2f), glm::vec3(1))
            .Timing(TweenTiming::Menu)
            .Ease(EasingType::Quadratic, EasingDirection::In);
}

}  // namespace quib
