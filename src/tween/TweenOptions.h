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

/// Changes the way to a property for one tween, or finds one; see TweenPlugins.h in src/spare. It is given
/// the registered way, or none, as those before it have changed it. Throws what is wrong.
using TweenPluginLoader =
    std::function<void(TweenPlugin& way, const TweenTarget& target, std::string_view property,
                       TweenMethod method, const std::type_info& value)>;

/// What a tween was told, and its listeners. What it wasn't told it takes from its group, then from the
/// group's template, then from the defaults. It lives as long as somebody holds it, so it is made with `new`.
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

    /// The nearest one that was told.
    template <class T>
    std::optional<T> Find(std::optional<T> TweenOptions::*option) const {
        for (const TweenOptions* one = this; one; one = one->parent)
            if (one->*option) return one->*option;
        return std::nullopt;
    }

    /// All plugins, those of its template and its group first.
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

    /// Logs a warning and changes nothing if they contradict each other.
    void SetOverwrite(TweenOverwrite value);

    void Listen(const TweenListener& listener) { listeners.Add(listener); }
    bool IsHeard(TweenEvent event) const;
    /// Its own listeners come first. If one throws, that is logged, and the next one still hears it.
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
