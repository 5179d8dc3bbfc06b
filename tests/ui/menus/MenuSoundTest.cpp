/*
 * Plays a long clip and measures its level while menus and the music player change the mix. An
 * open menu and a playing piece each apply an audio snapshot, which lowers the group by 20 and is
 * lifted again afterwards. The last test measures the piece itself as its page is switched off.
 */
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/sound/AudioSnapshot.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"
#include "game/catalog/UnlockableItem.h"
#include "presentation/audio/AudioTest.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"
#include "ui/soundtrack/OSTManager.h"
#include "ui/soundtrack/UIOstItem.h"

namespace quib {
namespace {

using MenuSoundTest = AudioTest;

TEST_F(MenuSoundTest, TheGameIsQuieterAsLongAsAMenuIsOpen) {
    world.assets.SetFolder("content");
    // Changes the loaded asset in memory. The menu names the same path and so gets these levels,
    // whatever the file holds.
    Assets::Get<AudioSnapshot>("sounds/mixer/moment.json")->levels = {{&group, -20.0f}};
    auto& manager = Make<MenuManager>();
    Object::Create("Main").Add<Menu>([&](Menu& menu) {
        FromJson(menu, R"({"menuId": "Main", "audioSnapshot": "sounds/mixer/moment.json"})", "test");
    });
    Hear(0);
    // The clip lasts 60 seconds, far longer than all the measurements together, so a change of
    // level can't come from its end.
    Play(Define({&Clip(60)}));
    EXPECT_EQ(LevelAfter(0.1), 0);
    manager.Open(MenuId::Main, 0);
    EXPECT_EQ(LevelAfter(1), -20);
    manager.Close(MenuId::Main, 0);
    // The way back is gradual: after 0.1 seconds the level is still below -10, and after another
    // second it is 0.
    EXPECT_LT(LevelAfter(0.1), -10) << "no leap";
    EXPECT_EQ(LevelAfter(1), 0);
}

TEST_F(MenuSoundTest, TheGameIsQuieterAsLongAsThePlayerListensToItsMusic) {
    world.assets.SetFolder("content");
    Assets::Get<AudioSnapshot>("sounds/mixer/listening.json")->levels = {{&group, -20.0f}};
    auto& player = Object::Create("Music").Add<OSTManager>([](OSTManager& player) {
        FromJson(player, R"({"ostSnapshot": "sounds/mixer/listening.json"})", "test");
    });
    auto& row = Object::Create("Piece", &player.Owner()).Add<UIOstItem>();
    // The piece has no sound of its own here, so what is measured is the effect of the snapshot on
    // the other clip.
    OSTItem piece;
    Hear(0);
    Play(Define({&Clip(60)}));
    player.PlayOst(piece, row);
    EXPECT_EQ(LevelAfter(1), -20);
    player.PlayOst(piece, row);  // the second time stops it
    EXPECT_EQ(LevelAfter(1), 0);
}

TEST_F(MenuSoundTest, AFoundPieceFadesOutWhenItsPageIsTurned) {
    world.assets.SetFolder("content");
    auto& player = Object::Create("Music").Add<OSTManager>([](OSTManager& player) {
        FromJson(player, R"({"ostSnapshot": "sounds/mixer/listening.json"})", "test");
    });
    OSTItem piece;
    piece.soundDef = &Define({&Clip(60)});
    piece.soundDef->fadeOutDuration = 1;
    Hear(0);
    player.PlayOst(piece, Make<UIOstItem>("Piece", &player.Owner()));
    EXPECT_EQ(LevelAfter(1), 0);
    player.Owner().SetActive(false);
    // The fade-out lasts 1 second. After 0.2 the piece is still well audible, and after 1.2 in
    // total it is practically silent.
    EXPECT_GT(LevelAfter(0.2), -20);
    EXPECT_LT(LevelAfter(1), -80);
}

}  // namespace
}  // namespace quib
