#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace quib {

class GameSave;
class UnlockableItem;

/// A badge that shows while one of its items has been found but not looked at.
class UIIItemUnreadBadge : public Component {
public:
    static constexpr auto ReadSuffix = "_Read";  // appended to the item's identifier in the saved game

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
