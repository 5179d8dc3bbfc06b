#pragma once

#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Tracked.h"

namespace quib {

/// A kind of signal, looked up by name for the links in level data. Senders and recipients are elements, or
/// belong to the level as a whole. Any other object can be tested, too: it can do neither.
struct SignalType {
    std::string_view name;
    bool (*canSend)(const Tracked& sender);
    bool (*canReceive)(const Tracked& recipient);
    /// Does nothing if they can't send and receive it.
    void (*connect)(Tracked& sender, Tracked& recipient);
    void (*disconnect)(Tracked& sender, Tracked& recipient);
    /// The recipient for the level as a whole, or null.
    Tracked* (*levelRecipient)();
};

/// Null if there is no such kind.
const SignalType* FindSignalType(std::string_view name);

// The names of all kinds that this object can send or receive.

std::vector<std::string_view> GetSendingSignals(const Tracked& sender);
std::vector<std::string_view> GetReceivingSignals(const Tracked& recipient);

/// Each kind registers itself before the game starts.
bool AddSignalType(const SignalType& type);

}  // namespace quib
