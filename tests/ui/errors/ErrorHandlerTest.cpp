/*
 * Drives the error screen in a small scene: an error is logged, a frame runs, and the tests look
 * at the top menu and its texts. The handler's mode decides whether the screen opens and which of
 * its parts are visible. Each test gets a freshly loaded scene, a reference to the root of the
 * error menu and a listener that keeps the text copied last.
 */
#include "ui/errors/ErrorHandler.h"

#include "engine/FileTest.h"
#include "engine/frame/Application.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/QuibButton.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

using Mode = ErrorHandler::ErrorMode;

// The order of the roots matters, because the fixture finds the error menu by its index, 1. Each
// container and its text are the same object here, so Shows() on that name also tells whether the
// container is visible.
constexpr const char* scene = R"([
    {"name": "Menus", "components": [{"class": "MenuManager"}]},
    {
        "name": "Error", "components": [{"class": "Canvas"}, {"class": "Menu", "menuId": "Error", "closable": false}],
        "children": [
            {"name": "Message", "components": [{"class": "UiText"}]},
            {"name": "Trace", "components": [{"class": "UiText"}]},
            {"name": "Log", "components": [{"class": "UiText"}]},
            {"name": "Copy", "components": [{"class": "QuibButton"}]},
            {"name": "Continue", "components": [{"class": "QuibButton"}]}
        ]
    },
    {"name": "Handler", "components": [{
        "class": "ErrorHandler", "maxLogEntries": 2,
        "errorMessage": "Error/Message", "stackTraceContainer": "Error/Trace", "stackTrace": "Error/Trace",
        "logMessageContainer": "Error/Log", "logMessages": "Error/Log", "copyButton": "Error/Copy", "continueButton": "Error/Continue"
    }]}
])";

class ErrorHandlerTest : public FileTest {
protected:
    struct Clipboard : Tracked {
        void Take(std::string value) { text = std::move(value); }
        std::string text;
    };

    ErrorHandlerTest() {
        Write("scene.json", scene);
        world.scenes.Load("scene.json");
        RunFrames(1);
        screen = world.scenes.Loaded().back()->Roots()[1].Get();
        world.Part<Application>().OnTextCopied.Subscribe(&clipboard, &Clipboard::Take);
    }

    // The handler gets one frame to react before the caller looks at the screen. TakeErrors() then
    // removes the error that was logged on purpose.
    void Fail(const std::string& message) {
        LogError(message);
        RunFrames(1);
        TakeErrors();
    }
    bool IsOpen() const { return MenuManager::Instance()->TopMenuId() == MenuId::Error; }
    bool Shows(const char* name) const { return screen->Find(name)->IsActive(); }
    std::string Text(const char* name) const { return screen->Find(name)->Get<UiText>()->Text(); }
    void Press(const char* name) { screen->Find(name)->Get<QuibButton>()->Press(); }

    Ref<Object> screen;
    Clipboard clipboard;
};

TEST_F(ErrorHandlerTest, IsSilentInTheGameThatShips) {
    Fail("broken");
    EXPECT_FALSE(IsOpen());
}

TEST_F(ErrorHandlerTest, ShowsOnlyTheMessageUnlessMoreIsAskedFor) {
    ErrorHandler::Main()->SetMode(Mode::ShowError);
    LogWarning("not so bad");
    RunFrames(1);
    EXPECT_FALSE(IsOpen());
    // The first line is the message and the indented one belongs to the trace. The "<b>" must come
    // out as it went in, not vanish as markup.
    Fail("The <b> is broken\n  at Lamp");
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(Text("Message"), "The <b> is broken");
    for (const char* part : {"Trace", "Log", "Copy", "Continue"})
        EXPECT_FALSE(Shows(part)) << part;
}

TEST_F(ErrorHandlerTest, KeepsTheFirstErrorUntilContinuedAndCopiesTheLog) {
    ErrorHandler::Main()->SetMode(Mode::ShowError | Mode::ShowDebugInfo | Mode::CopyDebugInfo |
                                  Mode::AllowContinue);
    // With maxLogEntries at 2, the error is the third entry and pushes out the oldest, "long ago".
    LogInfo("long ago");
    LogInfo("just now");
    Fail("first");
    EXPECT_EQ(Text("Log").find("long ago"), std::string::npos);
    EXPECT_TRUE(Text("Log").starts_with("[Log] just now\n\n\n[Error] first\n")) << Text("Log");
    // A later error joins the log but leaves the message on the screen alone. After Continue the
    // next error may set the message again, as "third" does below.
    Fail("second");
    EXPECT_EQ(Text("Message"), "first");
    Press("Copy");
    EXPECT_NE(clipboard.text.find("[Error] second"), std::string::npos) << clipboard.text;

    Press("Continue");
    EXPECT_FALSE(IsOpen());
    Fail("third");
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(Text("Message"), "third");
}

}  // namespace
}  // namespace quib
