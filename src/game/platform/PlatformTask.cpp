/*
 * Ends a platform request at most once: the first result sets state and text and then raises
 * OnOver, and later results are ignored.
 */
#include "game/platform/PlatformTask.h"

namespace quib {

std::shared_ptr<PlatformTask> PlatformTask::Done(std::string text) {
    auto task = std::make_shared<PlatformTask>();
    task->Succeed(std::move(text));
    return task;
}

std::shared_ptr<PlatformTask> PlatformTask::Failure(std::string error) {
    auto task = std::make_shared<PlatformTask>();
    task->Fail(std::move(error));
    return task;
}

void PlatformTask::End(State newState, std::string newText) {
    if (IsOver()) return;
    // Set before OnOver is raised, so that its subscribers can already read the result.
    state = newState;
    text = std::move(newText);
    OnOver();
}

}  // namespace quib
