/*
 * Hands out kept tweens and groups, oldest first, or new ones when none are left. What it still
 * keeps is deleted with it.
 */
#include "tween/TweenPool.h"

#include "tween/RunningTween.h"

namespace quib {

TweenPool::~TweenPool() {
    // Deleted as TweenOptions, whose protected destructor is open to this friend and is virtual,
    // so the whole tween is destroyed.
    for (RunningTween* tween : tweens)
        delete static_cast<TweenOptions*>(tween);
    for (TweenOptions* group : groups)
        delete group;
}

template <class T>
static T& Take(std::deque<T*>& kept) {
    if (kept.empty()) return *new T;
    T& first = *kept.front();
    kept.pop_front();
    return first;
}

RunningTween& TweenPool::GetTween() {
    return Take(tweens);
}

TweenOptions& TweenPool::GetGroup() {
    return Take(groups);
}

}  // namespace quib
