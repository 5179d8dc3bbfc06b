/*
 * Keeps options in a chain from a tween up to the defaults, linked by the parent. Questions such
 * as Find, Plugins, IsHeard and Notify walk up this chain. The last Release leads to ReturnToPool,
 * which either deletes the options or empties them for the next user. The pool itself is also
 * found through the chain.
 */
#include "tween/TweenOptions.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <exception>

#include "engine/log/Log.h"
#include "tween/Tween.h"

namespace quib {

TweenOptions& TweenOptions::Below(TweenOptions& parent) {
    const IntrusivePtr<TweenPool> pool = parent.PoolFor(TweenRecycle::Groups);
    // Either way nobody holds the options yet, so the caller has to.
    TweenOptions& options = pool ? pool->GetGroup() : *new TweenOptions;
    options.SetParent(parent);
    return options;
}

void TweenOptions::ReturnToPool() {
    // Must come before Reset, which clears the parent through which the pool is found. Holding the
    // pool here also keeps it alive when the parent is let go.
    const IntrusivePtr<TweenPool> kept = parent ? PoolFor(TweenRecycle::Groups) : nullptr;
    // Options without a parent are never recycled.
    if (!kept) {
        delete this;
        return;
    }
    Reset();
    kept->Return(*this);
}

IntrusivePtr<TweenPool> TweenOptions::PoolFor(TweenRecycle kind) const {
    const TweenRecycle recycled = Find(&TweenOptions::recycle).value_or(TweenRecycle::None);
    if (recycled == TweenRecycle::None || !HasAny(recycled, kind)) return nullptr;
    for (const TweenOptions* one = this; one; one = one->parent)
        if (one->pool) return one->pool;
    return nullptr;
}

// Makes used options like new ones. A new option must be cleared here too, or it would leak into
// the next group or tween. The holders need no reset, as they are at 0 when ReturnToPool calls
// this.
void TweenOptions::Reset() {
    duration.reset();
    delay.reset();
    easing.reset();
    timing.reset();
    overwrite.reset();
    logLevel.reset();
    recycle.reset();
    defaultPluginRequired.reset();
    plugins.clear();
    listeners = {};
    parent = nullptr;
}

void TweenOptions::SetOverwrite(TweenOverwrite value) {
    using enum TweenOverwrite;
    auto isContradiction = [value](TweenOverwrite group) {
        // More than one flag of the same group. Stop | Finish is refused, while OnStart | Stop has
        // one of each group and is fine.
        return value != None && std::popcount(unsigned(value) & unsigned(group)) > 1;
    };
    auto warn = [this](std::string_view text) { Log(TweenLogLevel::Warning, text); };
    if (isContradiction(OnInitialize | OnStart))
        warn("TweenOverwrite must only contain one of OnInitialize or OnStart.");
    else if (isContradiction(Stop | Finish | Cancel))
        warn("TweenOverwrite must only contain one of Stop, Finish or Cancel.");
    else if (isContradiction(All | Overlapping))
        warn("TweenOverwrite must only contain one of All, Overlapping.");
    else if (value == Undefined)
        overwrite.reset();
    else
        overwrite = value;
}

void TweenOptions::EnablePlugin(PluginLoader loader, std::optional<bool> isEnabled,
                                std::optional<bool> isRequired) {
    const auto known = std::ranges::find(plugins, loader, &PluginState::loader);
    // Without an entry here, the options above decide. That differs from an entry with false,
    // which overrides them.
    if (!isEnabled) {
        if (known != plugins.end()) plugins.erase(known);
        return;
    }
    PluginState& state = known != plugins.end() ? *known : plugins.emplace_back(PluginState{loader});
    state.isEnabled = *isEnabled;
    // Settled now and stored, so a later change of defaultPluginRequired doesn't affect this
    // entry.
    state.isRequired = isRequired.value_or(Find(&TweenOptions::defaultPluginRequired).value_or(false));
}

std::vector<PluginState> TweenOptions::Plugins() const {
    std::vector<PluginState> all = parent ? parent->Plugins() : std::vector<PluginState>();
    // An own entry replaces the inherited one and moves to the end: with A and B above and A here,
    // the result is B, A.
    for (const PluginState& mine : plugins)
        std::erase_if(all, [&](const PluginState& state) { return state.loader == mine.loader; });
    all.insert(all.end(), plugins.begin(), plugins.end());
    return all;
}

void TweenOptions::Log(TweenLogLevel level, std::string_view message) const {
    if (!Logs(level)) return;
    // The message is passed as an argument, so braces in it aren't taken for placeholders.
    if (level == TweenLogLevel::Debug)
        LogInfo("[Debug] {0}", message);
    else if (level == TweenLogLevel::Warning)
        LogWarning("[Warning] {0}", message);
    else
        LogError("[Error] {0}", message);
}

std::string TweenOptions::CurrentException() {
    try {
        // Throws the exception that is being handled once more to learn its type. Outside a catch
        // block this would end the program.
        throw;
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return "something that is no std::exception";
    }
}

bool TweenOptions::IsHeard(TweenEvent event) const {
    for (const TweenListener& listener : listeners.Now())
        if (listener.event == event) return true;
    return parent && parent->IsHeard(event);
}

void TweenOptions::Notify(const TweenEventArgs& args) const {
    // Indexed by the number of the event, so the order must match TweenEvent.
    static constexpr const char* names[] = {"Initialize", "Start", "Update", "Complete", "Error"};
    // The try block covers one level only, so the levels above are still called after an
    // exception.
    try {
        for (const TweenListener& listener : listeners.Now())
            if (listener.event == args.event && listener.IsAlive()) listener(args);
    } catch (...) {
        Log(TweenLogLevel::Error,
            fmt::format("Exception in {} event handler: {}", names[int(args.event)], CurrentException()));
    }
    if (parent) parent->Notify(args);
}

}  // namespace quib
