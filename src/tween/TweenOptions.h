#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/events/SnapshotList.h"
#include "engine/references/BlockMemory.h"
#include "engine/references/Held.h"
#include "tween/Easing.h"
#include "tween/TweenListener.h"

namespace quib {

class TweenTarget;
struct TweenPlugin;

/// Changes how a single tween reaches its property, or finds a way where none is registered; see
/// TweenPlugins.h in src/spare. `way` holds the registered accessor, if any, as changed by earlier plugins.
/// Throws if something is wrong.
using TweenPluginLoader =
    std::function<void(TweenPlugin& way, const TweenTarget& target, std::string_view property,
                       TweenMethod method, const std::type_info& value)>;

/// The options and listeners of a tween. Options that aren't set come from its group, then from the group's
/// template, then from the defaults. It is reference-counted, so create it with `new`.
class TweenOptions : public BlockMemory {
public:
    explicit TweenOptions(TweenOptions* parent = nullptr) : parent(parent) {}

    void Hold() { ++holders; }
    void Release() {
        if (--holders == 0) delete this;
    }

    std::optional<float> duration;
    std::optional<float> delay;
    std::optional<EasingMethod> easing;
    std::optional<TweenTiming> timing;
    std::optional<TweenOverwrite> overwrite;
    std::optional<TweenLogLevel> logLevel;
    std::vector<TweenPluginLoader> plugins;

    /// The nearest value that was set.
    template <class T>
    std::optional<T> Find(std::optional<T> TweenOptions::*option) const {
        for (const TweenOptions* one = this; one; one = one->parent)
            if (one->*option) return one->*option;
        return std::nullopt;
    }

    /// All plugins, those of the template and the group first.
    template <class Call>
    void EachPlugin(const Call& call) const {
        if (parent) parent->EachPlugin(call);
        for (const TweenPluginLoader& load : plugins)
            call(load);
    }

    bool Logs(TweenLogLevel level) const {
        return Find(&TweenOptions::logLevel).value_or(TweenLogLevel::Warning) <= level;
    }
    bool IsIn(const TweenOptions& group) const { return parent == &group; }

    /// Logs a warning and changes nothing if the flags contradict each other.
    void SetOverwrite(TweenOverwrite value);

    void Listen(const TweenListener& listener) { listeners.Add(listener); }
    bool IsHeard(TweenEvent event) const;
    /// Calls its own listeners first. If one throws, that is logged, and the next one still hears the event.
    void Tell(const TweenEventArgs& args) const;

protected:
    virtual ~TweenOptions() = default;

    void ForgetListeners() { listeners = {}; }

private:
    const Held<TweenOptions> parent;
    SnapshotList<TweenListener> listeners;
    int holders = 0;
};

}  // namespace quib
