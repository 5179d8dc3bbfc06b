/*
 * Updates tweens in the world's steps, frames and late frames, and drops those that are over. Add
 * puts a new tween into `added` and the `byTarget` index. The next pass, whichever it is, updates
 * it for the first time in Begin and moves it to the list for its timing, where Run updates it
 * until Update returns false. The index holds plain pointers, so Forget must remove an entry
 * before the lists release the tween.
 */
#include "tween/TweenEngine.h"

#include "engine/basics/Time.h"
#include "tween/EngineProperties.h"

namespace quib {

// Read once per pass, so that all its tweens see the same moment.
static TweenNow Now() {
    const Time& time = World::Current().time;
    return {time.Exact(Clock::Scaled), time.Exact(Clock::Unscaled), time.Exact(Clock::Fixed),
            time.Exact(Clock::Real)};
}

TweenEngine::TweenEngine() {
    defaults->easing = Easing::QuadraticOut;
    defaults->timing = TweenTiming::Default;
    defaults->overwrite = TweenOverwrite::Default;
    defaults->logLevel = TweenLogLevel::Warning;
    defaults->recycle = TweenRecycle::All;
    defaults->pool = new TweenPool;
    EnableEngineProperties(access);

    World& world = World::Current();
    world.OnStep.Subscribe(this, &TweenEngine::Step);
    world.OnFrame.Subscribe(this, &TweenEngine::Frame);
    world.OnLateFrame.Subscribe(this, &TweenEngine::LateFrame);
}

RunningTween& TweenEngine::Add(TweenOptions& parent, TweenMethod method, const TweenTarget& target,
                               std::string_view property, const TweenValue& start, const TweenValue& end) {
    RunningTween& tween = defaults->pool ? defaults->pool->GetTween() : *new RunningTween;
    tween.Use(parent, method, target, property, start, end, Now());
    added.push_back(&tween);
    byTarget.emplace(target.Id().Key(), added.back());
    return *added.back();
}

std::vector<IntrusivePtr<RunningTween>> TweenEngine::Find(const TweenTarget& target,
                                                          std::string_view property) const {
    std::vector<IntrusivePtr<RunningTween>> found;
    for (auto [place, end] = byTarget.equal_range(target.Id().Key()); place != end; ++place) {
        // A tween that was stopped from outside stays in the index until a pass forgets it, so
        // ended ones are filtered here.
        RunningTween& tween = *place->second;
        if (!tween.HasEnded() && (property.empty() || tween.Property() == property)) found.push_back(&tween);
    }
    return found;
}

std::vector<IntrusivePtr<RunningTween>> TweenEngine::FindIn(const TweenOptions& group) const {
    std::vector<IntrusivePtr<RunningTween>> found;
    // A gap arises where Run has moved a tween forward, a double where Begin has already listed a
    // tween that is still in `beginning`.
    for (const Tweens* list : {&added, &beginning, &inSteps, &inFrames, &inLateFrames})
        for (const auto& tween : *list)  // while they run, one can be missing or listed twice
            if (tween && tween->IsIn(group) && tween->State() < TweenState::Complete) found.push_back(tween);
    return found;
}

void TweenEngine::Run(Tweens& due) {
    const TweenNow now = Now();
    Begin(now);
    const size_t count = due.size();  // with those that begin now: the newest has the last word
    // Closes gaps in place and keeps the order. If the second of three tweens ends, the third
    // moves to slot 1, `kept` becomes 2 and slot 2 is erased.
    size_t kept = 0;
    for (size_t i = 0; i < count; ++i) {
        if (!due[i]->Update(now))
            Forget(*due[i]);
        else if (kept++ != i)
            due[kept - 1] = std::move(due[i]);
    }
    due.erase(due.begin() + kept, due.begin() + count);
}

/// Newest first: of two tweens added for one property, the newer ends the older before that moves.
void TweenEngine::Begin(const TweenNow& now) {
    // `beginning` is empty between passes, so this also empties `added`. Tweens added during the
    // loop go there and wait for the next pass, without disturbing the list being walked.
    std::swap(added, beginning);
    // With three tweens, `i` is 2, 1 and 0 in the body; with none, the body is skipped.
    for (size_t i = beginning.size(); i-- > 0;) {
        RunningTween& tween = *beginning[i];
        if (tween.Update(now))
            ListFor(tween).push_back(&tween);
        else
            Forget(tween);
    }
    beginning.clear();
}

TweenEngine::Tweens& TweenEngine::ListFor(const RunningTween& tween) {
    const TweenTiming timing = tween.Find(&TweenOptions::timing).value_or(TweenTiming::Default);
    // Update wins over PostUpdate, and a timing with neither means fixed steps. The choice is made
    // once, when the tween begins.
    if (HasAny(timing, TweenTiming::Update)) return inFrames;
    return HasAny(timing, TweenTiming::PostUpdate) ? inLateFrames : inSteps;
}

void TweenEngine::Forget(const RunningTween& tween) {
    auto place = byTarget.find(tween.Target().Id().Key());  // the target's newest tween; older ones follow
    // Several tweens can share a key, so the address decides. If the tween isn't found, nothing is
    // erased.
    while (place != byTarget.end() && place->second != &tween)
        ++place;
    if (place != byTarget.end()) byTarget.erase(place);
}

}  // namespace quib
