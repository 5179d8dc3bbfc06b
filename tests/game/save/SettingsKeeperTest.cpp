/*
 * Follows settings from the stored text into the running game and back. Load puts a JSON text into
 * the preferences and lets the keeper read it; the language switcher then starts with the result,
 * and the tests look at the settings object, the audio manager and the selected locale. Writing
 * goes the other way and is set off here by the application losing its focus.
 */
#include "game/save/SettingsKeeper.h"

#include "engine/data/Preferences.h"
#include "engine/frame/Application.h"
#include "engine/locales/Locales.h"
#include "game/GameTest.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/LanguageSwitcher.h"

namespace quib {
namespace {

class SettingsKeeperTest : public GameTest {
protected:
    SettingsKeeperTest() {
        // The order matters: the language button steps through this list and wraps round from ja
        // to en.
        Write("texts/locales.json", R"({"class": "LocaleList", "locales": [
            {"class": "Locale", "code": "en"}, {"class": "Locale", "code": "fr"}, {"class": "Locale", "code": "ja"}]})");
        Platformer::Current().UseService<Storage>();
    }

    GameUserSettings& Load(const std::string& text) {
        preferences.Set("SettingsData", text);
        Make<LanguageSwitcher>().Start(keeper.Load());
        return *keeper.UserSettings();
    }

    Preferences& preferences = world.Part<Preferences>();
    SettingsKeeper& keeper = SettingsKeeper::Current();
};

TEST_F(SettingsKeeperTest, OnlyRealChangesAreWritten) {
    GameUserSettings& settings = Load("");
    EXPECT_EQ(settings.MusicVolume(), 0.7f);
    // Setting the value that is already there must not count as a change.
    settings.SetMusicVolume(0.7f);
    EXPECT_FALSE(settings.HasUnsavedChanges());
    settings.SetPreferredInputType(InputType::Gamepad);
    // This goes past the settings object, yet the text written below has to hold the 0.5.
    AudioManager::Instance()->SetVolume(AudioManager::VolumeChannel::Effects, 0.5f);
    EXPECT_TRUE(settings.HasUnsavedChanges());
    world.Part<Application>().SetFocus(false);
    EXPECT_FALSE(settings.HasUnsavedChanges());
    EXPECT_EQ(preferences.Get("SettingsData"),
              R"({"musicVolume":0.7,"effectVolume":0.5,"ostVolume":0.7,"rumbleStrength":1,"locale":"",)"
              R"("preferredInputType":2})");

    // No loss of focus follows, so the stored text above still says 0.7. Loading again must not
    // bring that back over the newer value.
    settings.SetMusicVolume(0.25f);
    Make<LanguageSwitcher>().Start(keeper.Load());  // the game returns to its start
    EXPECT_EQ(settings.MusicVolume(), 0.25f);
}

TEST_F(SettingsKeeperTest, TheGameIsAsThePlayerLeftIt) {
    Load(R"({"musicVolume": 0.25, "effectVolume": 0.5, "ostVolume": 9, "locale": "ja"})");
    EXPECT_EQ(AudioManager::Instance()->GetVolume(AudioManager::VolumeChannel::Music), 0.25f);
    EXPECT_EQ(AudioManager::Instance()->GetVolume(AudioManager::VolumeChannel::Effects), 0.5f);
    // The saved 9 is out of range and is cut to 1.
    EXPECT_EQ(AudioManager::Instance()->GetVolume(AudioManager::VolumeChannel::OST), 1);
    auto& locales = world.Part<Locales>();
    EXPECT_EQ(locales.Selected()->Code(), "ja");
    // An unknown code stays in the settings, while the game goes on in the language it had.
    EXPECT_EQ(Load(R"({"locale": "xx"})").Locale(), "xx");
    EXPECT_EQ(locales.Selected()->Code(), "ja");
    EXPECT_EQ(TakeErrors(), "Could not find locale for 'xx' in save\n");
    // Text that can't be parsed gives the defaults, and the error tells under which key the old
    // text is kept.
    EXPECT_EQ(Load("{broken").MusicVolume(), 0.7f);
    EXPECT_NE(TakeErrors().find("it is kept as SettingsData.broken"), std::string::npos);
}

TEST_F(SettingsKeeperTest, AButtonGoesThroughTheLanguages) {
    GameUserSettings& settings = Load(R"({"locale": "fr"})");
    auto& switcher = Make<LanguageSwitcher>();
    for (const char* code : {"ja", "en", "fr"}) {
        switcher.SwitchLanguage();
        EXPECT_EQ(settings.Locale(), code);
        EXPECT_EQ(world.Part<Locales>().Selected()->Code(), code);
    }
}

}  // namespace
}  // namespace quib
