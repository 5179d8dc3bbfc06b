/*
 * Replaces names between percent signs with the labels of the controls on the device used last.
 * The single test builds up state step by step: key captions, then a gamepad, then Japanese, so
 * the order of its steps matters.
 */
#include "input/InputNames.h"

#include "core/objects/Containers.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/input/Devices.h"
#include "engine/input/PrintedKeys.h"
#include "engine/locales/Locales.h"
#include "input/InputManager.h"

namespace quib {
namespace {

class InputNamesTest : public EngineTest {};

TEST_F(InputNamesTest, TextsNameTheButtonsOfTheDeviceInHand) {
    world.assets.SetFolder("content");
    Containers::CreateInstance(*Ref(Assets::Get<Object>("global/input.json")), Containers::None);
    RunFrames(1);
    InputManager::Main()->labels = nullptr;  // without pictures, labels are texts
    auto& names = world.Part<InputNames>();
    auto& devices = world.Part<Devices>();
    devices.Press(Key::Escape);
    RunFrames(1);
    // The percent sign after 50 must stay and must not pair up with the one that opens the next
    // name.
    const char* text = "%ActionBattlereset% takes 50% back, %ActionBattlemovePlayer% walks.";
    EXPECT_EQ(names.ReplaceSubstitutions(text), "R takes 50% back, WASD walks.");
    // Only two captions differ, and S and D keep their own: W, A, S, D becomes Z, Q, S, D.
    world.Part<PrintedKeys>().Set({{Key::W, "Z"}, {Key::A, "Q"}});
    EXPECT_EQ(names.ReplaceSubstitutions(text), "R takes 50% back, ZQSD walks.") << "in France";
    devices.Press(GamepadControl::South);
    RunFrames(1);
    EXPECT_EQ(names.ReplaceSubstitutions(text), "B takes 50% back, Left stick walks.");
    auto& locales = world.Part<Locales>();
    locales.Select(*Ref(locales.Find("ja")));
    EXPECT_EQ(names.ReplaceSubstitutions("%ActionBattlemovePlayer%で"), "左スティックで");
    EXPECT_EQ(names.ReplaceSubstitutions("50%か100%"), "50%か100%");

    names.SetSubstitution("Key", "[");
    auto escape = [](std::string_view name) { return "\\" + std::string(name); };
    // The function gets the replacement "[", not the name "Key".
    EXPECT_EQ(names.ReplaceSubstitutions("%Key%", escape), "\\[");
    // An unknown name is left in the text without its percent signs, and an error is logged.
    EXPECT_EQ(names.ReplaceSubstitutions("%Nobody%"), "Nobody");
    EXPECT_EQ(TakeErrors(), "DialogueSystem: No substitution registered with name 'Nobody'\n");
}

}  // namespace
}  // namespace quib
