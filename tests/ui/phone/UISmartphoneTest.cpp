/*
 * Loads small phone scenes from JSON and checks how tasks look and when messages appear. The first
 * test switches between two languages and between done and not done. The second interrupts a
 * running set of messages by switching the phone off and on, and the third asks for sets that
 * can't be received.
 */
#include "ui/phone/UISmartphone.h"

#include "engine/FileTest.h"
#include "engine/data/Assets.h"
#include "engine/locales/Locales.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiText.h"
#include "game/save/SaveKeeper.h"
#include "ui/phone/UISmartphoneMessage.h"

namespace quib {
namespace {

class UISmartphoneTest : public FileTest {
protected:
    // Starts with an empty save, so sets received in another test can't count here.
    UISmartphoneTest() { SaveKeeper::Current().Reset(); }
};

TEST_F(UISmartphoneTest, ATaskShowsWhetherItIsDoneInItsOwnTextForEachLanguage) {
    Write("en.json", R"({"class": "Locale", "code": "en"})");
    Write("ja.json", R"({"class": "Locale", "code": "ja"})");
    // Styles may be given as a single name or as a list of names; both forms are used here.
    Write("scene.json", R"([{"name": "Task", "components": [{"class": "UISmartphoneMessage",
        "taskText": "Task/Text", "taskTextJA": "Task/Japanese",
        "activeStyles": "Bold", "clearedStyles": ["Italic", "Strikethrough"]}], "children": [
        {"name": "Text", "components": [{"class": "UiText"}]},
        {"name": "Japanese", "components": [{"class": "UiText"}]}]}])");
    world.scenes.Load("scene.json");
    RunFrames(1);
    auto& task = *world.scenes.FindFirst<UISmartphoneMessage>();
    // Writes down each text that is found with its styles. Just one of the two texts may appear,
    // so the result also shows that the other language's text is switched off.
    const auto look = [&] {
        std::string seen;
        for (const UiText* text : task.Owner().AllInChildren<UiText>()) {
            const TextStyle& style = text->Style();
            seen += text->Owner().Name() + (style.bold ? " bold" : "") + (style.italic ? " italic" : "") +
                    (style.strikethrough ? " struck" : "");
        }
        return seen;
    };
    // The task has no condition, so it counts as done and gets both cleared styles.
    EXPECT_EQ(look(), "Text italic struck");
    // The task now counts as open, so the active style replaces the cleared ones, and it must do
    // so in either language.
    task.SetForceIncomplete(true);
    world.Part<Locales>().Select(*Assets::Get<Locale>("ja.json"));
    EXPECT_EQ(look(), "Japanese bold");
    world.Part<Locales>().Select(*Assets::Get<Locale>("en.json"));
    EXPECT_EQ(look(), "Text bold");
}

TEST_F(UISmartphoneTest, AMessageThatIsSwitchedOffIsLeftOutAlsoIfTheOthersWereInterrupted) {
    Write("scene.json", R"([{"name": "Phone", "components": [{"class": "UISmartphone",
        "messageSets": [{"type": "TasksAfterChapter1", "container": "Phone/Set"}]}], "children": [
        {"name": "Set", "children": [
            {"name": "One", "components": [{"class": "UISmartphoneMessage"}]},
            {"name": "Off", "active": false, "components": [{"class": "UISmartphoneMessage"}]},
            {"name": "Two", "components": [{"class": "UISmartphoneMessage", "delayBefore": 1}]}]}]}])");
    world.scenes.Load("scene.json");
    RunFrames(1);
    auto& phone = *world.scenes.FindFirst<UISmartphone>();
    const auto shown = [&] {
        std::string names;
        for (const auto* message : phone.Owner().AllInChildren<UISmartphoneMessage>())
            names += message->Owner().Name() + " ";
        return names;
    };
    // The first message comes at once and the last after a delay of 1 second. The one between them
    // is inactive in the scene and must never be shown.
    phone.ReceiveMessages(UISmartphone::MessageSetType::TasksAfterChapter1);
    RunSeconds(0.5);
    EXPECT_EQ(shown(), "One ");
    // This interrupts the set while it waits for the last message. Switched on again, the phone
    // must finish it without showing the inactive message.
    phone.Owner().SetActive(false);
    phone.Owner().SetActive(true);
    RunSeconds(0.5);
    EXPECT_EQ(shown(), "One ");
    RunSeconds(1);
    // By now 1.5 seconds have passed since the phone was switched on again, enough for the delay
    // of the last message.
    EXPECT_EQ(shown(), "One Two ");
}

TEST_F(UISmartphoneTest, SetsThatItDoesNotHaveAreReported) {
    // This phone has no sets at all, so even a valid type finds nothing.
    auto& phone = Make<UISmartphone>("phone");
    phone.ReceiveMessages(UISmartphone::MessageSetType::Undefined);
    phone.ReceiveMessages(UISmartphone::MessageSetType::BeforeChapter5);
    EXPECT_EQ(TakeErrors(),
              "UISmartphone.ReceiveMessages: Type cannot be Undefined\n"
              "UISmartphone.ReceiveMessages: No set defined for type BeforeChapter5\n");
    // A set that couldn't be shown must not be recorded as received.
    EXPECT_FALSE(UISmartphone::HasReceived(UISmartphone::MessageSetType::BeforeChapter5));
}

}  // namespace
}  // namespace quib
