#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/basics/Time.h"
#include "tween/TweenAccessor.h"
#include "tween/TweenHooks.h"
#include "tween/TweenOptions.h"
#include "tween/TweenTarget.h"

namespace quib {

/// The current time by each clock.
using TweenNow = std::array<double, 4>;

/// What a Tween refers to: takes one property from a start to an end.
class RunningTween final : public TweenOptions {
public:
    /// A start or end that the method doesn't give is read from the property when the tween starts. Throws if
    /// the tween is in use.
    void Use(TweenOptions& parent, TweenMethod method, const TweenTarget& target, std::string_view property,
             const TweenValue& start, const TweenValue& end, const TweenNow& now);

    /// Moves the property. False when the tween is over.
    bool Update(const TweenNow& now);

    TweenState State() const { return target.IsAlive() || HasEnded() ? state : TweenState::Error; }
    bool HasEnded() const { return state >= TweenState::Complete; }
    TweenCompletedBy CompletedBy() const { return completedBy; }
    const std::string& Error() const { return error; }
    const TweenTarget& Target() const { return target; }
    const std::string& Property() const { return property; }
    /// A word between colons before the name of the property, as in ":Color:_glow". From the first call on,
    /// the property goes without it.
    const std::string& PropertyOptions();
    TweenMethod Method() const { return method; }
    const std::type_info& ValueType() const;

    // In seconds, by the tween's own clock.
    double TweenTime() const;
    double CreationTime() const;
    double StartTime() const;

    // Complete once the tween has started.
    const TweenValue& StartValue() const { return start; }
    const TweenValue& EndValue() const { return end; }
    TweenValue DiffValue() const;

    std::string ToString() const override;

    bool Validate(bool forceRender);
    void Complete(TweenCompletedBy by, bool isOverwritten = false);
    /// Whether it starts or ends while the other one runs.
    bool Overlaps(const RunningTween& newer) const;

private:
    ~RunningTween() override = default;
    void ReturnToPool() override;
    void Reset();

    /// The time in which a tween runs.
    struct Span {
        double start = 0, length = 0;
        bool Contains(double time) const { return time >= start && time < start + length; }
    };
    Span SpanBy(Clock clock) const;
    Clock OwnClock() const;

    void Initialize();
    void Start();
    bool Move(double now);
    void OverwriteOthers(bool isInitializing);
    void GiveWayTo(const RunningTween& newer, TweenOverwrite how);
    /// Ends the tween if the target is gone, as any listener may have destroyed it.
    bool HasTarget() {
        if (target.IsAlive()) return true;
        EndWithItsTarget();
        return false;
    }
    void EndWithItsTarget();
    bool LoadPlugins();
    std::string FindAccess();
    std::string LoadEnabledPlugins(const std::vector<PluginState>& states);
    bool Prepare();
    void ReadMissing();
    bool Apply(float position);
    void Notify(TweenEvent event, TweenCompletedBy by = TweenCompletedBy::Undefined);
    void Fail(std::string message);
    void EndWith(std::string message);

    // The fields needed to move it come first, for the processor's cache.
    TweenTarget target;
    TweenState state = TweenState::Unused;
    bool isValid = false;
    bool isPrepared = false;
    bool hasUpdateListeners = false;
    Clock clock = Clock::Scaled;
    const TweenAccessor* accessor = nullptr;
    std::unique_ptr<TweenHooks> hooks;  // null without plugins
    EasingMethod curve;
    double endTime = 0;
    double perSecond = 0;  // fraction of the way
    TweenValue start;
    TweenValue end;  // the difference, for TweenMethod::By, until the tween starts

    double startTime = 0;
    TweenMethod method = TweenMethod::To;
    TweenCompletedBy completedBy = TweenCompletedBy::Undefined;
    TweenNow createdAt{};
    std::string property;
    std::optional<std::string> propertyOptions;  // parsed when they are needed
    std::string error;
};

}  // namespace quib
