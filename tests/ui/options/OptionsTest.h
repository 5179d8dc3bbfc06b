/*
 * Gives tests of options the game's input objects, a way to build objects from JSON text, and
 * simulated presses.
 */
#pragma once

#include "engine/FileTest.h"
#include "engine/input/Devices.h"
#include "engine/objects/Copy.h"
#include "input/InputManager.h"

namespace quib {

/// The game's own input manager, and templates of the test.
class OptionsTest : public FileTest {
protected:
    OptionsTest() {
        // The order matters: the input objects come from the game's content, and what Load reads
        // afterwards comes from the test's folder.
        world.assets.SetFolder("content");
        Copy(*Assets::Get<Object>("global/input.json"));
        world.assets.SetFolder(folder);
    }

    Object& Load(std::string_view text) {
        Write("options.json", text);
        return Copy(*Assets::Get<Object>("options.json"));
    }

    template <class AnyControl>
    void PressAndRelease(AnyControl control) {
        devices.Press(control);
        devices.Release(control);
        RunFrames(1);
    }

    Devices& devices = world.Part<Devices>();
};

}  // namespace quib
