/*
 * Listens to the log and opens the error menu, with as much detail as the mode's flags allow.
 * HandleLogMessage only stores an error and marks it as waiting, and OnFrame then shows it. Until
 * Continue closes the menu, further errors can enter the history but don't replace the one shown.
 */
#include "ui/errors/ErrorHandler.h"

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/frame/Application.h"
#include "engine/log/StackTrace.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/QuibButton.h"
#include "ui/menus/Menu.h"

namespace quib {

REGISTER_COMPONENT(ErrorHandler)

static bool IsError(LogLevel type) {
    return type == LogLevel::Error || type == LogLevel::Exception;
}

std::string ErrorHandler::LogMessage::ToString() const {
    // The level is the index, so the order must be that of LogLevel.
    static constexpr const char* names[] = {"Log", "Warning", "Error", "Exception"};
    return std::string("[") + names[int(type)] + "] " + logString + "\n" + stackTrace;
}

ErrorHandler* ErrorHandler::Main() {
    return InstanceOf<ErrorHandler>().Get();
}

void ErrorHandler::OnEnabled() {
    InstanceOf<ErrorHandler>() = this;
    WhileEnabled(OnLogged(), &ErrorHandler::HandleLogMessage);
    if (copyButton) WhileEnabled(copyButton->OnClick, &ErrorHandler::Copy);
    if (continueButton) WhileEnabled(continueButton->OnClick, &ErrorHandler::Continue);
}

bool ErrorHandler::Shows(ErrorMode part) const {
    return HasAny(mode, part);
}

void ErrorHandler::HandleLogMessage(LogLevel type, std::string_view message) {
    if (!Shows(ErrorMode::ShowError)) return;
    const bool isTraced = Shows(ErrorMode::ShowDebugInfo) && IsError(type);
    // The trace has to be taken here, as the code that logged the error is no longer on the stack
    // in OnFrame.
    const LogMessage heard{type, std::string(message), isTraced ? StackTrace() : ""};
    if (Shows(ErrorMode::ShowDebugInfo) && maxLogEntries > 0) {
        messages.push_back(heard);
        while (int(messages.size()) > maxLogEntries)
            messages.pop_front();
    }
    // Warnings and plain messages get no further than the history. Of several errors before the
    // next frame, the first is kept.
    if (!IsError(type) || showingError || isWaiting) return;
    shownError = heard;
    isWaiting = true;
}

void ErrorHandler::OnFrame() {
    // The flag is cleared even if Show finds no menu, so an error is tried once and a later one
    // can still be shown.
    if (std::exchange(isWaiting, false)) Show(shownError);
}

std::string ErrorHandler::History() const {
    std::string text;
    for (const LogMessage& message : messages)
        text += (text.empty() ? "" : "\n\n") + message.ToString();
    return text;
}

static void Fill(const Ref<Object>& container, const Ref<UiText>& label, const std::string& text) {
    // An empty text hides the container, and the label keeps its old text unseen.
    if (container) container->SetActive(!text.empty());
    if (label && !text.empty()) label->SetText(text);
}

void ErrorHandler::Show(const LogMessage& error) {
    MenuManager* menus = MenuManager::Instance();
    if (!menus || !menus->GetMenu(MenuId::Error)) return;  // the error is in the log anyway
    // Cuts off a trace within the message. If there is none, find returns npos and substr keeps
    // the whole text.
    if (errorMessage) errorMessage->SetText(error.logString.substr(0, error.logString.find("\n  at ")));
    const bool isDetailed = Shows(ErrorMode::ShowDebugInfo);
    Fill(stackTraceContainer, stackTrace, isDetailed ? error.stackTrace : "");
    Fill(logMessageContainer, logMessages, isDetailed ? History() : "");
    if (copyButton) copyButton->Owner().SetActive(Shows(ErrorMode::CopyDebugInfo));
    if (continueButton) continueButton->Owner().SetActive(Shows(ErrorMode::AllowContinue));
    showingError = true;
    menus->Open(MenuId::Error);
}

void ErrorHandler::Copy() {
    if (shownError.logString.empty()) return;
    std::string text = shownError.logString;
    if (Shows(ErrorMode::CopyDebugInfo))
        text = messages.empty() ? text + "\n\n" + shownError.stackTrace : History();
    World::Current().Part<Application>().CopyText(text);
}

void ErrorHandler::Continue() {
    if (!Shows(ErrorMode::AllowContinue)) return;
    // From here on, HandleLogMessage accepts a new error for the screen.
    showingError = false;
    if (MenuManager* menus = MenuManager::Instance()) menus->Close(MenuId::Error);
}

}  // namespace quib
