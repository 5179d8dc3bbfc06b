/*
 * Checks that a store button hides itself without a store address and, once the catalog supplies
 * one, stays visible and requests that page when pressed.
 */
#include "spare/menus/UIOpenStoreButton.h"

#include "engine/frame/Application.h"
#include "engine/ui/UiTest.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

using UIOpenStoreButtonTest = UiTest;

TEST_F(UIOpenStoreButtonTest, TheStoreButtonIsThereOnlyIfThereIsAStore) {
    struct Browser : Tracked {
        void Open(const std::string& address) { opened += address; }
        std::string opened;
    } browser;
    world.Part<Application>().OnWebPageRequested.Subscribe(&browser, &Browser::Open);
    auto& store = Place<QuibButton>("store", {0, 0}).Owner();
    store.Add<UIOpenStoreButton>();
    // No catalog has been opened in this test yet, so the component has switched its own object
    // off.
    EXPECT_FALSE(store.IsActive());
    GameSettings settings;
    settings.mainVersion.generalUrl = "https://example.org/game";
    Catalog::Current().Open(&settings, GameMode::Demo);
    // The object is inactive and is switched on by hand; the component must now leave it on.
    store.SetActive(true);
    EXPECT_TRUE(store.IsActive());
    store.Get<QuibButton>()->Press();
    EXPECT_EQ(browser.opened, "https://example.org/game");
}

}  // namespace
}  // namespace quib
