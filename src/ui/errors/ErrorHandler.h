#pragma once

#include <boost/describe/enum.hpp>
#include <deque>
#include <string>
#include <vector>

#include "core/data/Flags.h"
#include "engine/events/Multicast.h"
#include "engine/log/Log.h"
#include "engine/objects/Component.h"

namespace engine {
class UiText;
}

namespace quib {

class QuibButton;

/// Shows logged errors on the screen, in as much detail as the mode allows. Silent in the released game.
class ErrorHandler : public Component {
public:
    enum class ErrorMode {
        Silent = 0,
        ShowError = 1,
        ShowDebugInfo = 2,  // also the stack trace and earlier messages
        CopyDebugInfo = 4,
        AllowContinue = 8  // without it, the game ends here
    };
    BOOST_DESCRIBE_NESTED_ENUM(ErrorMode, Silent, ShowError, ShowDebugInfo, CopyDebugInfo, AllowContinue)
    friend constexpr void IsSetOfFlags(ErrorMode) {}

    struct LogMessage {
        LogLevel type = LogLevel::Info;
        std::string logString;
        std::string stackTrace;

        std::string ToString() const;
    };

    /// The game's error handler, or null.
    static ErrorHandler* Main();

    void SetMode(ErrorMode value) { mode = value; }

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    bool Shows(ErrorMode part) const;
    void HandleLogMessage(LogLevel type, std::string_view message);
    void Show(const LogMessage& error);
    std::string History() const;
    void Copy();
    void Continue();

    ErrorMode mode = ErrorMode::Silent;
    int maxLogEntries = 50;
    Ref<UiText> errorMessage;
    Ref<Object> stackTraceContainer;
    Ref<UiText> stackTrace;
    Ref<Object> logMessageContainer;
    Ref<UiText> logMessages;
    Ref<QuibButton> copyButton, continueButton;

    bool showingError = false;
    bool isWaiting = false;  // for the next frame, when the code that logged the error is done
    LogMessage shownError;
    std::deque<LogMessage> messages;  // oldest first

    BOOST_DESCRIBE_CLASS(ErrorHandler, (Component), (), (),
                         (mode, maxLogEntries, errorMessage, stackTraceContainer, stackTrace,
                          logMessageContainer, logMessages, copyButton, continueButton))
};

}  // namespace quib
