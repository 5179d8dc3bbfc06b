#include "engine/frame/Application.h"

namespace engine {

void Application::SetFocus(bool value) {
    if (hasFocus == value) return;
    hasFocus = value;
    OnFocusChanged(value);
}

void Application::SetPaused(bool value) {
    if (isPaused == value) return;
    isPaused = value;
    OnPausedChanged(value);
}

}  // namespace engine
