#pragma once

#include <unordered_map>
#include <vector>

#include "engine/frame/World.h"
#include "tween/RunningTween.h"
#include "tween/TweenAccessors.h"

namespace quib {

/// Owns all tweens.
class ITweenEngine {
public:
    virtual ~ITweenEngine() = default;

    TweenAccessors access;

    /// The options of all tweens, unless they or their groups say otherwise.
    virtual TweenOptions& Defaults() = 0;
    virtual RunningTween& Add(TweenOptions& parent, TweenMethod method, const TweenTarget& target,
                              std::string_view property, const TweenValue& start, const TweenValue& end) = 0;

    /// The target's tweens that haven't ended, of one property or of all.
    virtual std::vector<IntrusivePtr<RunningTween>> Find(const TweenTarget& target,
                                                         std::string_view property) const = 0;
    /// The same for a group.
    virtual std::vector<IntrusivePtr<RunningTween>> FindIn(const TweenOptions& group) const = 0;
};

/// Moves all tweens with the frames and steps of the world. They belong to it and not to their targets, so it
/// doesn't matter whether those are active.
class TweenEngine : public ITweenEngine, public Tracked {
public:
    TweenEngine();

    TweenOptions& Defaults() override { return *defaults; }
    /// The tween begins in the next pass of any kind, and thus before anything is drawn.
    RunningTween& Add(TweenOptions& parent, TweenMethod method, const TweenTarget& target,
                      std::string_view property, const TweenValue& start, const TweenValue& end) override;
    std::vector<IntrusivePtr<RunningTween>> Find(const TweenTarget& target,
                                                 std::string_view property) const override;
    std::vector<IntrusivePtr<RunningTween>> FindIn(const TweenOptions& group) const override;

private:
    using Tweens = std::vector<IntrusivePtr<RunningTween>>;

    void Step() { Run(inSteps); }
    void Frame() { Run(inFrames); }
    void LateFrame() { Run(inLateFrames); }
    void Run(Tweens& due);
    void Begin(const TweenNow& now);
    Tweens& ListFor(const RunningTween& tween);
    void Forget(const RunningTween& tween);

    const IntrusivePtr<TweenOptions> defaults = new TweenOptions;
    Tweens added;  // since the last pass
    Tweens beginning;
    Tweens inSteps;
    Tweens inFrames;
    Tweens inLateFrames;
    std::unordered_multimap<uint64_t, RunningTween*> byTarget;
};

}  // namespace quib
