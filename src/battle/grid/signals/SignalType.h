#pragma once

#include <string_view>

#include "core/Engine.h"
#include "engine/references/Tracked.h"

namespace quib {

/// A kind of signal, for the links in level data, which name it. Senders and recipients are elements, or what
/// belongs to the level as a whole. Asked about something that can do neither, all answers are no.
struct SignalType {
    std::string_view name;
    bool (*canSend)(const Tracked& sender);
    bool (*canReceive)(const Tracked& recipient);
    /// Does nothing if they can't.
    void (*connect)(Tracked& sender, Tracked& recipient);
    void (*disconnect)(Tracked& sender, Tracked& recipient);
    /// What receives it for the level as a whole, or none.
    Tracked* (*levelRecipient)();
};

/// None if there is no such kind.
const SignalType* FindSignalType(std::string_view name);

/// Each kind adds itself before the game starts.
bool AddSignalType(const SignalType& type);

}  // namespace quib
