#pragma once

#include <string_view>
#include <vector>

#include "battle/grid/signals/SignalType.h"
#include "core/collections/PooledList.h"
#include "engine/references/Ref.h"

namespace quib {

template <class T>
class ISignalRecipient;

/// Sends signals of one kind to connected recipients, as a switch does to its door. An element derives from
/// this once for each kind that it sends.
template <class T>
class ISignalSender {
public:
    /// In the order they were connected. A recipient that is listed twice gets every signal twice.
    std::vector<Ref<ISignalRecipient<T>>> recipients;

    /// Called when a recipient is connected or disconnected. A sender with a state tells it to a new
    /// recipient at once, with an `initial` signal.
    virtual void OnRecipientConnected(ISignalRecipient<T>& /*recipient*/, bool /*connected*/) {}

protected:
    virtual ~ISignalSender() = default;
};

template <class T>
class ISignalRecipient {
public:
    /// All recipients get the same signal, and may change it.
    virtual void Receive(T& signal) = 0;

    virtual void OnSenderConnected(ISignalSender<T>& /*sender*/, bool /*connected*/) {}

protected:
    virtual ~ISignalRecipient() = default;
};

/// Connects senders and recipients, and sends the signals:
///
///     Signals::ConnectSignal<TriggerSignal>(lever, door);
///     Signals::SendSignal(lever, signal);
///
/// Most connections come from level data; REGISTER_SIGNAL makes a kind of signal available there.
namespace Signals {

/// How many signals may be nested: a ring of switches must not crash the game.
constexpr int signalRecursionLimit = 1000;

/// Counts a signal as being sent for the length of a scope. Throws at the limit.
class Sending {
public:
    Sending();
    Sending(const Sending&) = delete;
    ~Sending();
};

/// Logs the current exception, so only for use in a catch block.
void LogFaultyRecipient(const Tracked* recipient);

template <class T>
void ConnectSignal(std::type_identity_t<ISignalSender<T>>& sender,
                   std::type_identity_t<ISignalRecipient<T>>& recipient) {
    sender.recipients.push_back(&recipient);
    sender.OnRecipientConnected(recipient, true);
    recipient.OnSenderConnected(sender, true);
}

/// Removes only one connection if there are several.
template <class T>
void DisconnectSignal(std::type_identity_t<ISignalSender<T>>& sender,
                      std::type_identity_t<ISignalRecipient<T>>& recipient) {
    auto& recipients = sender.recipients;
    auto found = recipients.begin();
    while (found != recipients.end() && !(*found == &recipient))
        ++found;
    if (found == recipients.end()) return;
    recipients.erase(found);
    sender.OnRecipientConnected(recipient, false);
    recipient.OnSenderConnected(sender, false);
}

template <class T>
void DisconnectAllRecipients(ISignalSender<T>& sender) {
    for (const auto& recipient : std::exchange(sender.recipients, {})) {
        if (!recipient) continue;
        sender.OnRecipientConnected(*recipient, false);
        recipient->OnSenderConnected(sender, false);
    }
}

/// Sends to all current recipients. If one throws, that is logged, and the others still get the signal.
template <class T>
void SendSignal(std::type_identity_t<ISignalSender<T>>& sender, T& signal) {
    if (sender.recipients.empty()) return;
    const Sending sending;
    auto* const directSender = dynamic_cast<Tracked*>(&sender);
    for (const auto& recipient : EnumeratePooledCopy(sender.recipients)) {
        if (!recipient) continue;
        signal.directSender = directSender;  // the last recipient may have passed the signal on
        try {
            recipient->Receive(signal);
        } catch (...) {
            LogFaultyRecipient(dynamic_cast<const Tracked*>(recipient.Get()));
        }
    }
}

template <class T>
SignalType DescribeSignal(std::string_view name, Tracked* (*levelRecipient)()) {
    using Sender = ISignalSender<T>;
    using Recipient = ISignalRecipient<T>;
    return {
        .name = name,
        .canSend = [](const Tracked& sender) { return dynamic_cast<const Sender*>(&sender) != nullptr; },
        .canReceive = [](const Tracked& one) { return dynamic_cast<const Recipient*>(&one) != nullptr; },
        .connect =
            [](Tracked& one, Tracked& other) {
                auto* sender = dynamic_cast<Sender*>(&one);
                auto* recipient = dynamic_cast<Recipient*>(&other);
                if (sender && recipient) ConnectSignal<T>(*sender, *recipient);
            },
        .disconnect =
            [](Tracked& one, Tracked& other) {
                auto* sender = dynamic_cast<Sender*>(&one);
                auto* recipient = dynamic_cast<Recipient*>(&other);
                if (sender && recipient) DisconnectSignal<T>(*sender, *recipient);
            },
        .levelRecipient = levelRecipient,
    };
}

inline Tracked* NoLevelRecipient() {
    return nullptr;
}

}  // namespace Signals

/// Lets level data connect signals of this kind, by the name of the class. Belongs in the class's .cpp. The
/// second macro is for kinds that the level as a whole receives; `recipient()` returns the recipient.
#define REGISTER_SIGNAL(Signal) REGISTER_LEVEL_SIGNAL(Signal, &Signals::NoLevelRecipient)
#define REGISTER_LEVEL_SIGNAL(Signal, recipient)                \
    [[maybe_unused]] static const bool is##Signal##Registered = \
        AddSignalType(Signals::DescribeSignal<Signal>(#Signal, recipient));

}  // namespace quib
