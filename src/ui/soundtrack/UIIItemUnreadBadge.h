#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace quib {

class GameSave;
class UnlockableItem;

/// Shows that there is something new: one of its items has been found, and not been looked at since.
class UIIItemUnreadBadge : public Component {
public:
    static constexpr auto ReadSuffix = "_Read";  // of the item's name in the saved game

    static void MarkAsRead(const UnlockableItem& item, bool read);
    static void TriggerItemsReadChanged();
    static Multicast<>& OnItemsReadChanged();

    void SetItems(std::vector<Ref<UnlockableItem>> value);

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave&) { Refresh(); }
    void Refresh();

    Ref<Object> unreadBadge;
    std::vector<Ref<UnlockableItem>> items;

    BOOST_DESCRIBE_CLASS(UIIItemUnreadBadge, (Component), (), (), (unreadBadge, items))
};

}  // namespace quib
