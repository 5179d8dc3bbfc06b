/*
 * Sets up the real input manager for tests and replaces what surrounds it: devices are set by
 * hand, and menus are entries in a list. The manager looks at the top of the list to decide what a
 * button does, then calls back to open or close a menu.
 */
#pragma once

#include <optional>

#include "engine/data/Assets.h"
#include "engine/input/Devices.h"
#include "engine/objects/Copy.h"
#include "engine/ui/UiTest.h"
#include "input/InputManager.h"
#include "input/MenuStack.h"

namespace quib {

/// A fake menu stack: just a list of names that logs its calls.
struct FakeMenuStack : Tracked, MenuStack {
    // Menus are held by pointer, so one stays the same object while the list grows, and its Id
    // goes on naming it.
    struct Menu : Tracked {
        std::string name;
        bool isClosable = true;
        bool isLocking = false;
    };

    void Open(const std::string& name, bool isClosable = true, bool isLocking = false) {
        auto& menu = open.emplace_back(std::make_unique<Menu>());
        menu->name = name;
        menu->isClosable = isClosable;
        menu->isLocking = isLocking;
    }
    std::string Names() const {
        std::string names;
        for (const auto& menu : open)
            names += (names.empty() ? "" : " ") + menu->name;
        return names;
    }

    std::optional<Top> LookAtTop() const override {
        if (open.empty()) return std::nullopt;
        const Menu& top = *open.back();
        // The name alone marks a menu as the cheats, so a test has to open it as "cheats".
        return Top{top.Id(), top.isClosable, top.isLocking, top.name == "cheats"};
    }
    void CloseTop() override {
        // There must be an open menu: back() of an empty list is undefined.
        EXPECT_TRUE(open.back()->isClosable) << "the real one logs a warning";
        open.pop_back();
    }
    void OpenMain() override { Open("main"); }
    void OpenCheats() override { Open("cheats"); }

    std::vector<std::unique_ptr<Menu>> open;
};

/// The game's own input manager with its own actions, on a screen with a canvas.
class InputTest : public UiTest {
protected:
    InputTest() {
        world.assets.SetFolder("content");
        input = Copy(*Assets::Get<Object>("global/input.json")).Get<InputManager>();
        input->SetMenus(&menus);
        input->OnCurrentInputTypeChanged.Subscribe(&changes, &Changes::Add);
    }

    /// Each change of the input type since the last call: "Undefined>Touch".
    std::string TakeChanges() { return std::exchange(changes.text, ""); }

    // Both calls come before the frame, so the manager has to catch a press that is already over
    // when it looks.
    template <class AnyControl>
    void PressAndRelease(AnyControl control) {
        devices.Press(control);
        devices.Release(control);
        RunFrames(1);
    }

    FakeMenuStack menus;
    Devices& devices = world.Part<Devices>();
    Ref<InputManager> input;

private:
    struct Changes : Tracked {
        void Add(InputType from, InputType to) {
            // Several changes are joined by spaces, as in "Undefined>Touch Touch>Gamepad".
            text += (text.empty() ? "" : " ") + std::string(NameOf(from)) + ">" + std::string(NameOf(to));
        }
        std::string text;
    } changes;
};

}  // namespace quib
