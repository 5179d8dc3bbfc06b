/*
 * Registers two achievement backends one after the other, the first without a screen and the
 * second with one. The button must be inactive while only the first is there, and a press on a
 * button made later must reach the second alone.
 */
#include "ui/main/UIShowAchievementsButton.h"

#include "engine/EngineTest.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

struct Store : Tracked, AchievementsBackend {
    explicit Store(bool hasScreen) : hasScreen(hasScreen) {}
    std::string Identifier() const override { return hasScreen ? "with a screen" : "without one"; }
    std::shared_ptr<PlatformTask> Load() override { return PlatformTask::Done(); }
    void Achieved(const std::string&) override {}
    void Achieved(const std::string&, int, int) override {}
    bool CanShowAchievements() const override { return hasScreen; }
    void ShowAchievements() override { ++shown; }

    bool hasScreen;
    // Counts calls, so the test can tell which of the two backends was asked.
    int shown = 0;
};

class UIShowAchievementsButtonTest : public EngineTest {
protected:
    static QuibButton& MakeButton() {
        Object& button = Object::Create("button");
        button.Add<QuibButton>();
        button.Add<UIShowAchievementsButton>();
        return *button.Get<QuibButton>();
    }
};

TEST_F(UIShowAchievementsButtonTest, OpensTheScreenOfAStoreThatHasOne) {
    Store plain(false), store(true);
    Platformer::Current().UseService<Achievements>();
    Platformer::Current().RegisterBackend(plain);
    EXPECT_FALSE(MakeButton().Owner().IsActive()) << "there is nothing to open";
    Platformer::Current().RegisterBackend(store);
    // This is a second, new button, made after both backends were registered, so it doesn't show
    // whether the first one would become active later.
    MakeButton().Press();
    EXPECT_EQ(store.shown, 1);
    EXPECT_EQ(plain.shown, 0);
}

}  // namespace
}  // namespace quib
