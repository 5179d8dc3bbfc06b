/*
 * Keeps a soundtrack entry in step with the save and passes requests to play it on to the
 * OSTManager above it. CheckRequirements runs on enabling and after a save is loaded, and decides
 * whether the title shows and the button can be used. PlayOST hands over the piece together with
 * this item.
 */
#include "ui/soundtrack/UIOstItem.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/AuthoredCall.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"
#include "ui/soundtrack/OSTManager.h"
#include "ui/soundtrack/UIIItemUnreadBadge.h"
#include "ui/soundtrack/UIOstButton.h"

namespace quib {

REGISTER_COMPONENT(UIOstItem)
REGISTER_CALL(UIOstItem, PlayOST)

void UIOstItem::OnEnabled() {
    WhileEnabled(SaveKeeper::Current().OnLoaded, &UIOstItem::SaveLoaded);
    CheckRequirements();
    if (unreadBadge && oSTItem) unreadBadge->SetItems({oSTItem.Get()});
    // The effect starts hidden each time, until ShowPlaying(true).
    if (playingEffect) playingEffect->SetActive(false);
}

UIOstButton* UIOstItem::Button() const {
    return Get<UIOstButton>();
}

void UIOstItem::CheckRequirements() {
    const GameSave* save = SaveKeeper::Current().Save();
    // Without a save or a piece this is false, which hides the title and disables the button.
    const bool isFound = save && oSTItem && save->IsItemCollected(*oSTItem) &&
                         GameProgression::AreRequirementsMet(requirements);
    if (title) title->SetActive(isFound);
    if (UIOstButton* button = Button()) button->SetInteractable(isFound);
}

void UIOstItem::ShowPlaying(bool value) {
    if (playingEffect) playingEffect->SetActive(value);
    if (UIOstButton* button = Button()) button->SetActive(value);
}

void UIOstItem::PlayOST() {
    auto* manager = Owner().GetInParents<OSTManager>();
    if (Check(manager && oSTItem, "{0}: there is nothing to play, or nobody who does", Owner().Path()))
        manager->PlayOst(*oSTItem, *this);
}

}  // namespace quib
