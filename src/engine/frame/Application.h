#pragma once

#include <string>

#include "engine/frame/World.h"

namespace engine {

/// What passes between the operating system and the game as a whole.
class Application : public WorldPart {
public:
    Multicast<bool> OnFocusChanged;   // whether the player looks at the game now
    Multicast<bool> OnPausedChanged;  // a phone has put the game aside, or brought it back
    Multicast<> OnQuitting;           // the last chance to save: everything is still there

    /// Opens the player's browser. Only takes web pages, because an address can also name a program.
    void OpenWebPage(const std::string& address);
    Multicast<std::string> OnWebPageRequested;  // the window opens it

    /// Copies to the system's clipboard.
    void CopyText(const std::string& text) { OnTextCopied(text); }
    Multicast<std::string> OnTextCopied;  // the window passes it on

    /// Ends the game after this frame.
    void Quit() { isQuitting = true; }
    bool IsQuitting() const { return isQuitting; }

    bool HasFocus() const { return hasFocus; }
    void SetFocus(bool value);
    bool IsPaused() const { return isPaused; }
    void SetPaused(bool value);

private:
    bool hasFocus = true;
    bool isPaused = false;
    bool isQuitting = false;
};

}  // namespace engine
