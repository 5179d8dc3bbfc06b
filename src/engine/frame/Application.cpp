/*
 * Tells listeners of changes in focus and pausing, and of web pages to open.
 */
#include "engine/frame/Application.h"

#include "engine/frame/Raise.h"
#include "engine/log/Log.h"

namespace engine {

void Application::OpenWebPage(const std::string& address) {
    // Window hands the address to SDL_OpenURL, which also opens other kinds.
    const bool isWebPage = address.starts_with("https://") || address.starts_with("http://");
    if (Check(isWebPage, "This is no web page: {0}", address)) OnWebPageRequested(address);
}

void Application::SetFocus(bool value) {
    if (hasFocus == value) return;
    // Set before the event, so listeners that ask see the new state.
    hasFocus = value;
    Raise(OnFocusChanged, "OnFocusChanged", value);
}

void Application::SetPaused(bool value) {
    if (isPaused == value) return;
    isPaused = value;
    Raise(OnPausedChanged, "OnPausedChanged", value);
}

}  // namespace engine
