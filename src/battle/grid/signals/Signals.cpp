/*
 * Keeps one count in the current World of the signals being sent inside each other, which bounds
 * their nesting, and logs what a recipient throws.
 */
#include "battle/grid/signals/Signals.h"

#include <stdexcept>
#include <string>

#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Component.h"

namespace quib::Signals {
namespace {

struct UnderWay : WorldPart {
    int signals = 0;  // nested inside each other
};

}  // namespace

Sending::Sending() {
    int& signals = World::Current().Part<UnderWay>().signals;
    if (signals > signalRecursionLimit)
        throw std::runtime_error("SendSignal exceeded maximum recursion limit of " +
                                 std::to_string(signalRecursionLimit));
    // Not reached when the limit throws; the destructor won't run then either, so the count stays
    // balanced.
    ++signals;
}

Sending::~Sending() {
    --World::Current().Part<UnderWay>().signals;
}

void LogFaultyRecipient(const Tracked* recipient) {
    LogCurrentException(dynamic_cast<const Component*>(recipient), "Receive");
}

}  // namespace quib::Signals
