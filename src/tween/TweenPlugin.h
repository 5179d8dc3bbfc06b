#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "tween/TweenTarget.h"
#include "tween/TweenValue.h"

namespace quib {

class RunningTween;

/// What a plugin does for a tween.
enum class TweenPluginType { None = 0, Getter = 1, Setter = 2, Arithmetic = 4 };

/// Lets single tweens reach a property that isn't registered, or move it in another way than in a straight
/// line. Derive from one or several of the three classes below. Finished ones are in src/spare.
class ITweenPlugin {
public:
    virtual ~ITweenPlugin() = default;

    /// Called for each thing that it does for a tween. Returns what is wrong, or an empty text.
    virtual std::string Initialize(const RunningTween&, TweenPluginType) { return {}; }
};

class ITweenGetterPlugin : public virtual ITweenPlugin {
public:
    virtual TweenValue GetValue(const TweenTarget& target, std::string_view property) = 0;
};

class ITweenSetterPlugin : public virtual ITweenPlugin {
public:
    virtual void SetValue(const TweenTarget& target, std::string_view property, const TweenValue& value) = 0;
};

class ITweenArithmeticPlugin : public virtual ITweenPlugin {
public:
    virtual TweenValue DiffValue(const TweenValue& start, const TweenValue& end) = 0;
    virtual TweenValue EndValue(const TweenValue& start, const TweenValue& difference) = 0;
    /// The position is 0 at the start and 1 at the end, but may be beyond both.
    virtual TweenValue ValueAtPosition(const TweenValue& start, const TweenValue& end,
                                       const TweenValue& difference, float position) = 0;
};

struct PluginResult {
    static PluginResult Load(std::shared_ptr<ITweenPlugin> plugin) { return {std::move(plugin), {}}; }
    static PluginResult Error(std::string error) { return {nullptr, std::move(error)}; }

    std::shared_ptr<ITweenPlugin> plugin;  // null: see `error`
    std::string error;
};

/// Chooses a plugin for a tween when that begins. Loaders with the same function and data are the same.
struct PluginLoader {
    using Function = PluginResult (*)(RunningTween& tween, bool isRequired, void* data);

    PluginLoader(Function load, std::shared_ptr<void> data = nullptr) : load(load), data(std::move(data)) {}
    PluginResult operator()(RunningTween& tween, bool isRequired) const {
        return load(tween, isRequired, data.get());
    }
    bool operator==(const PluginLoader&) const = default;

private:
    Function load;
    std::shared_ptr<void> data;
};

/// A loader as one level of options knows it.
struct PluginState {
    PluginLoader loader;
    bool isEnabled = false;
    bool isRequired = false;  // the tween fails without it
};

}  // namespace quib
