/*
 * Connects a tween to the plugins that read, write and calculate its values. The constructor loads
 * weak plugins around the registered accessor and arithmetic, and Load then lets plugins chosen
 * for this tween take over single hooks. Initialize comes last, as it needs all three hooks
 * filled. The static plugins just forward to function tables that they hold by reference, so these
 * must outlive them.
 */
#include "tween/TweenHooks.h"

#include <fmt/format.h>

#include "engine/log/TypeName.h"
#include "tween/TweenAccessor.h"

namespace quib {

TweenValue TweenStaticAccessorPlugin::GetValue(const TweenTarget& target, std::string_view) {
    return accessor.read(target.Pointer());
}

void TweenStaticAccessorPlugin::SetValue(const TweenTarget& target, std::string_view,
                                         const TweenValue& value) {
    // The value is both start and end, so the result at position 1 is the value itself.
    accessor.move(target.Pointer(), value, value, 1);
}

TweenValue TweenStaticArithmeticPlugin::DiffValue(const TweenValue& start, const TweenValue& end) {
    return arithmetic.difference(start, end);
}

TweenValue TweenStaticArithmeticPlugin::EndValue(const TweenValue& start, const TweenValue& difference) {
    return arithmetic.sum(start, difference);
}

TweenValue TweenStaticArithmeticPlugin::ValueAtPosition(const TweenValue& start, const TweenValue& end,
                                                        const TweenValue&, float position) {
    return arithmetic.between(start, end, position);
}

TweenHooks::TweenHooks(const TweenAccessor* accessor, const TweenArithmetic* arithmetic) {
    // Loaded as weak, so that a later strong plugin can replace it without an error.
    if (accessor) Load(std::make_shared<TweenStaticAccessorPlugin>(*accessor), true);
    if (arithmetic) Load(std::make_shared<TweenStaticArithmeticPlugin>(*arithmetic), true);
}

static std::string NameOf(const std::shared_ptr<ITweenPlugin>& plugin) {
    if (!plugin) return "";
    // On a reference to a polymorphic class, typeid gives the real class of the plugin instead of
    // ITweenPlugin.
    const ITweenPlugin& named = *plugin;
    return TypeName(typeid(named));
}

template <class Plugin>
static std::string LoadInto(TweenHooks::Hook<Plugin>& hook, const std::shared_ptr<ITweenPlugin>& plugin,
                            bool isWeak, std::string_view role) {
    // Null if the plugin doesn't have this role or is itself null, and then the hook stays as it
    // is.
    auto* fitting = dynamic_cast<Plugin*>(plugin.get());
    if (!fitting || (isWeak && !hook.isWeak)) return {};
    // Only a strong plugin gets here with a strong hook, so this is a real conflict.
    if (!hook.isWeak)
        return fmt::format("{} hook required by {} already used by {}.", role, NameOf(plugin),
                           NameOf(hook.owner));
    // The first member is a plain pointer into the plugin. The owner beside it keeps that alive.
    hook = {fitting, plugin, isWeak};
    return {};
}

std::string TweenHooks::Load(const std::shared_ptr<ITweenPlugin>& plugin, bool isWeak) {
    // One plugin can take several hooks, for example as both getter and setter. The first conflict
    // ends the attempt.
    std::string error = LoadInto(getter, plugin, isWeak, "Load plugin: Getter");
    if (error.empty()) error = LoadInto(setter, plugin, isWeak, "Load Plugin: Setter");
    return error.empty() ? LoadInto(arithmetic, plugin, isWeak, "Load Plugin: Arithmetic") : error;
}

std::string TweenHooks::Initialize(const RunningTween& tween) const {
    const std::pair<TweenPluginType, const std::shared_ptr<ITweenPlugin>*> all[] = {
        {TweenPluginType::Getter, &getter.owner},
        {TweenPluginType::Setter, &setter.owner},
        {TweenPluginType::Arithmetic, &arithmetic.owner}};
    // A plugin with two roles is called twice, once with each type.
    for (const auto& [type, plugin] : all)
        if (const std::string error = (*plugin)->Initialize(tween, type); !error.empty())
            return fmt::format("{}: {}", NameOf(*plugin), error);
    return {};
}

std::string TweenHooks::Describe(std::string_view text) const {
    const std::string names[] = {NameOf(getter.owner), NameOf(setter.owner), NameOf(arithmetic.owner)};
    // The format arguments only refer to the names, so the array must live until the text is done.
    return fmt::vformat(text, fmt::make_format_args(names[0], names[1], names[2]));
}

}  // namespace quib
