/*
 * Delivers a message to the handlers stored under exactly one class, in the order they subscribed.
 * Message::Send reaches those tapped on Message itself, and an override such as ExampleMessage's
 * then sends to its own class as a second delivery.
 */
#include "spare/events/MessageBus.h"

#include <algorithm>

#include "core/collections/PooledList.h"
#include "engine/log/Log.h"
#include "engine/log/TypeName.h"

namespace quib {

std::string Message::Name() const {
    return TypeName(typeid(*this));
}

void Message::Send(MessageBus& bus) const {
    bus.Send<Message>(*this);
}

void MessageBus::UntapInstance(const Tracked& target) {
    for (auto& [type, all] : handlers)
        std::erase_if(all, [&](const Handler& handler) { return handler.target == target.Id(); });
}

void MessageBus::Untap(std::type_index type, const ListenerKey& key) {
    const auto known = handlers.find(type);
    if (known == handlers.end()) return;
    const auto found = std::ranges::find(known->second, key, &Handler::key);
    if (found != known->second.end()) known->second.erase(found);
}

void MessageBus::SendDynamic(const Message& message, std::type_index type) const {
    const auto known = handlers.find(type);
    if (known == handlers.end()) return;
    // Runs over a copy, since a listener may tap or untap and so change the vector during the
    // loop.
    for (const Handler& handler : EnumeratePooledCopy(known->second)) {
        try {
            // Untapping isn't required before a target dies; its entry is skipped here but stays
            // in the list.
            if (handler.key.IsAlive()) handler.call(message);
        } catch (...) {
            LogCurrentException(message.Name());
        }
    }
}

}  // namespace quib
