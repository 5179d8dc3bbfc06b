#pragma once

#include <string>

#include "engine/frame/World.h"

namespace engine {

/// What the system does to the game as a whole, and the other way round.
class Application : public WorldPart {
public:
    Multicast<bool> OnFocusChanged;   // whether the player looks at it now
    Multicast<bool> OnPausedChanged;  // a phone has put it aside, or brought it back
    Multicast<> OnQuitting;           // the last chance to save: everything is still there

    /// In the player's browser. Only web pages: an address can also name a program.
    void OpenWebPage(const std::string& address);
    Multicast<std::string> OnWebPageWanted;  // the window shows it

    /// To the system's clipboard.
    void CopyText(const std::string& text) { OnTextCopied(text); }
    Multicast<std::string> OnTextCopied;  // the window hands it on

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
