/*
 * Shows a badge while at least one of its items is collected in the save but has no read mark. The
 * mark is a second collected entry, named by the item's identifier plus ReadSuffix. MarkAsRead
 * writes it and then notifies the enabled badges, which look everything up again.
 */
#include "ui/soundtrack/UIIItemUnreadBadge.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(UIIItemUnreadBadge)

Multicast<>& UIIItemUnreadBadge::OnItemsReadChanged() {
    // The local type serves as the key of this list, one for each World.
    struct Listeners : WorldPart {
        Multicast<> all;
    };
    return World::Current().Part<Listeners>().all;
}

void UIIItemUnreadBadge::TriggerItemsReadChanged() {
    OnItemsReadChanged()();
}

void UIIItemUnreadBadge::MarkAsRead(const UnlockableItem& item, bool read) {
    if (GameSave* save = SaveKeeper::Current().Save()) save->CollectItem(item.identifier + ReadSuffix, read);
    TriggerItemsReadChanged();
}

void UIIItemUnreadBadge::OnEnabled() {
    WhileEnabled(OnItemsReadChanged(), &UIIItemUnreadBadge::Refresh);
    WhileEnabled(SaveKeeper::Current().OnLoaded, &UIIItemUnreadBadge::SaveLoaded);
    Refresh();
}

void UIIItemUnreadBadge::SetItems(std::vector<Ref<UnlockableItem>> value) {
    items = std::move(value);
    // A disabled badge only stores the items; OnEnabled refreshes it later.
    if (IsActiveAndEnabled()) Refresh();
}

void UIIItemUnreadBadge::Refresh() {
    if (!unreadBadge) return;
    const GameSave* save = SaveKeeper::Current().Save();
    // A collected Song without Song_Read shows the badge; null items and empty identifiers don't
    // count.
    unreadBadge->SetActive(save && std::ranges::any_of(items, [&](const Ref<UnlockableItem>& item) {
                               return item && !item->identifier.empty() && save->IsItemCollected(*item) &&
                                      !save->IsItemCollected(item->identifier + ReadSuffix);
                           }));
}

}  // namespace quib
