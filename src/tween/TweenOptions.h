#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/SnapshotList.h"
#include "engine/references/BlockMemory.h"
#include "engine/references/IntrusivePtr.h"
#include "tween/Easing.h"
#include "tween/TweenListener.h"
#include "tween/TweenPlugin.h"
#include "tween/TweenPool.h"

namespace quib {

/// The options and listeners of a tween. Options that aren't set come from its group, then from the group's
/// template, then from the defaults. It is reference-counted, so get it from a TweenPool or create it with
/// `new`.
class TweenOptions : public BlockMemory {
public:
    TweenOptions() = default;
    explicit TweenOptions(TweenOptions& parent) : parent(&parent) {}
    /// For a group: takes its options from the parent's pool.
    static TweenOptions& Below(TweenOptions& parent);

    void Hold() { ++holders; }
    void Release() {
        if (--holders == 0) ReturnToPool();
    }

    std::optional<float> duration;
    std::optional<float> delay;
    std::optional<EasingMethod> easing;
    std::optional<TweenTiming> timing;
    std::optional<TweenOverwrite> overwrite;
    std::optional<TweenLogLevel> logLevel;
    std::optional<TweenRecycle> recycle;
    std::optional<bool> defaultPluginRequired;  // for plugins that are enabled here
    IntrusivePtr<TweenPool> pool;               // only the defaults have one

    /// The nearest value that was set.
    template <class T>
    std::optional<T> Find(std::optional<T> TweenOptions::* option) const {
        for (const TweenOptions* one = this; one; one = one->parent)
            if (one->*option) return one->*option;
        return std::nullopt;
    }

    /// Enables or disables a plugin for all tweens with these options. Nullopt leaves it to the options
    /// above.
    void EnablePlugin(PluginLoader loader, std::optional<bool> isEnabled,
                      std::optional<bool> isRequired = std::nullopt);
    /// Those of the group and the template first. Where several mention a loader, the nearest counts.
    std::vector<PluginState> Plugins() const;

    bool Logs(TweenLogLevel level) const {
        return Find(&TweenOptions::logLevel).value_or(TweenLogLevel::Debug) <= level;
    }
    /// Writes "[Warning] message", unless these options want less of that.
    void Log(TweenLogLevel level, std::string_view message) const;
    bool IsIn(const TweenOptions& group) const { return parent == &group; }

    /// Logs a warning and changes nothing if the flags contradict each other.
    void SetOverwrite(TweenOverwrite value);

    /// For messages.
    virtual std::string ToString() const { return "a group of tweens"; }

    void Listen(const TweenListener& listener) { listeners.Add(listener); }
    bool IsHeard(TweenEvent event) const;
    /// Calls its own listeners first, and then those of the options above. If one throws, that is logged, and
    /// the rest of its level is skipped.
    void Notify(const TweenEventArgs& args) const;

protected:
    virtual ~TweenOptions() = default;

    /// When nobody holds it any more.
    virtual void ReturnToPool();
    /// Null if such things aren't recycled.
    IntrusivePtr<TweenPool> PoolFor(TweenRecycle kind) const;
    void Reset();
    void SetParent(TweenOptions& value) { parent = &value; }

    void ForgetListeners() { listeners = {}; }
    /// What the exception says. For catch blocks.
    static std::string CurrentException();

private:
    friend class TweenPool;

    IntrusivePtr<TweenOptions> parent;
    std::vector<PluginState> plugins;
    SnapshotList<TweenListener> listeners;
    int holders = 0;
};

}  // namespace quib
