/*
 * Taps a hidden area at intervals of 0.3 seconds and checks that the fifth tap of an unbroken run
 * opens the cheat menu, provided that one is registered.
 */
#include "ui/main/UIHiddenCheatMenu.h"

#include "engine/ui/Selectable.h"
#include "ui/menus/MenuTest.h"

namespace quib {
namespace {

class UIHiddenCheatMenuTest : public MenuTest {
protected:
    void Tap(int count) {
        for (int i = 0; i < count; ++i) {
            area.OnPointerClick({});
            RunSeconds(0.3);
        }
    }
    UIHiddenCheatMenu& area = Make<UIHiddenCheatMenu>();
};

TEST_F(UIHiddenCheatMenuTest, FiveQuickTapsOpenItAndAPauseBeginsAnew) {
    MakeMenu(MenuId::Cheat);
    Tap(3);
    // With the 0.3 seconds after the third tap this makes a gap of 0.7, which ends the run. The
    // next four taps therefore count as four, not seven.
    RunSeconds(0.4);
    Tap(4);
    EXPECT_FALSE(manager.TopMenu());
    Tap(1);
    EXPECT_EQ(manager.TopMenuId(), MenuId::Cheat);
}

TEST_F(UIHiddenCheatMenuTest, NothingHappensWhereThereAreNoCheats) {
    Tap(6);
    EXPECT_FALSE(manager.TopMenu());
}

}  // namespace
}  // namespace quib
