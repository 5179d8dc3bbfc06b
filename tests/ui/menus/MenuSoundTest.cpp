#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/sound/AudioSnapshot.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"
#include "presentation/audio/AudioTest.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

using MenuSoundTest = AudioTest;

TEST_F(MenuSoundTest, TheGameIsQuieterAsLongAsAMenuIsOpen) {
    world.assets.SetFolder("content");
    Assets::Get<AudioSnapshot>("sounds/mixer/moment.json")->levels = {{&group, -20.0f}};
    auto& manager = Make<MenuManager>();
    Object::Create("Main").Add<Menu>([&](Menu& menu) {
        FromJson(menu, R"({"menuId": "Main", "audioSnapshot": "sounds/mixer/moment.json"})", "test");
    });
    Hear(0);
    Play(Define({&Clip(60)}));
    EXPECT_EQ(LevelAfter(0.1), 0);
    manager.Open(MenuId::Main, 0);
    EXPECT_EQ(LevelAfter(1), -20);
    manager.Close(MenuId::Main, 0);
    EXPECT_EQ(LevelAfter(1), 0);
}

}  // namespace
}  // namespace quib
