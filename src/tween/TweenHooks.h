#pragma once

#include "tween/TweenPlugin.h"

namespace quib {

struct TweenAccessor;
struct TweenArithmetic;

/// Reads and writes a registered property.
class TweenStaticAccessorPlugin : public ITweenGetterPlugin, public ITweenSetterPlugin {
public:
    explicit TweenStaticAccessorPlugin(const TweenAccessor& accessor) : accessor(accessor) {}
    TweenValue GetValue(const TweenTarget& target, std::string_view property) override;
    void SetValue(const TweenTarget& target, std::string_view property, const TweenValue& value) override;

private:
    const TweenAccessor& accessor;
};

/// Calculates with a known type of values.
class TweenStaticArithmeticPlugin : public ITweenArithmeticPlugin {
public:
    explicit TweenStaticArithmeticPlugin(const TweenArithmetic& arithmetic) : arithmetic(arithmetic) {}
    TweenValue DiffValue(const TweenValue& start, const TweenValue& end) override;
    TweenValue EndValue(const TweenValue& start, const TweenValue& difference) override;
    TweenValue ValueAtPosition(const TweenValue& start, const TweenValue& end, const TweenValue& difference,
                               float position) override;

private:
    const TweenArithmetic& arithmetic;
};

/// The plugins of one tween. Tweens without any move their property by its accessor alone, which is faster.
class TweenHooks {
public:
    /// Begins with what is registered, if anything.
    TweenHooks(const TweenAccessor* accessor, const TweenArithmetic* arithmetic);

    /// A weak plugin only replaces other weak ones. Returns an error if it is strong and another strong one
    /// does the same.
    std::string Load(const std::shared_ptr<ITweenPlugin>& plugin, bool isWeak);
    /// Returns the first error.
    std::string Initialize(const RunningTween& tween) const;

    bool AreComplete() const { return getter && setter && arithmetic; }
    /// Fills the names of getter, setter and arithmetic into a text with three "{}".
    std::string Describe(std::string_view text) const;

    template <class Plugin>
    struct Hook {
        explicit operator bool() const { return plugin; }
        Plugin* operator->() const { return plugin; }

        Plugin* plugin = nullptr;
        std::shared_ptr<ITweenPlugin> owner = nullptr;
        bool isWeak = true;
    };
    Hook<ITweenGetterPlugin> getter;
    Hook<ITweenSetterPlugin> setter;
    Hook<ITweenArithmeticPlugin> arithmetic;
    TweenValue difference;
};

}  // namespace quib
