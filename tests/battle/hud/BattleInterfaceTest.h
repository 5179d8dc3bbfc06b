#pragma once

#include "battle/flow/HeroTest.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/buttons/UIEndTurnButton.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "engine/ui/Canvas.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

/// The game's own interface, over a small battle.
class BattleInterfaceTest : public HeroTest {
protected:
    void SetUp() override {
        world.assets.SetFolder("content");
        guestProfile.name = "Zendri";
        HeroTest::SetUp();
        input = &battle.Owner().Add<BattleInputManager>();
        EXPECT_NE(TakeErrors(), "") << "it has no keys here";
        Object& canvas = Make<Canvas>("Canvas").Owner();
        display = &Copy(*Assets::Get<Object>("interface/battle.json"),
                        [&](Object& copy) { copy.SetParent(&canvas); });
        RunSeconds(0.5);  // until everything has slid in
    }

    Object& Part(const char* path) { return *display->Find(path); }
    bool CanPress(const char* path) {
        return Part(path).IsActiveInTree() && Part(path).Get<QuibButton>()->IsInteractable();
    }
    void Press(const char* path) {
        Part(path).Get<QuibButton>()->Press();
        RunFrames(1);
    }
    void HoldEndTurn(double seconds) {
        auto& button = *Part("End turn").Get<UIEndTurnButton>();
        button.OnPointerDown({});
        RunSeconds(seconds);
        button.OnPointerUp({});
    }

    Ref<BattleInputManager> input;
    Ref<Object> display;
};

}  // namespace quib
