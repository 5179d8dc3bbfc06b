#include "battle/hud/buttons/TutoComboButton.h"

#include "battle/SkirmishTest.h"
#include "battle/flow/display/Explanation.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/DialoguePlayer.h"
#include "game/save/SaveKeeper.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

/// Only says that a dialogue has ended.
struct Speaker : Component, DialoguePlayer {
    Routine StartDialogueAndWait(DialogueReference, Skip, bool) override { return {}; }
    std::optional<bool> DialogReturnValue() const override { return {}; }
    Multicast<std::string>& OnNodeComplete() override { return nodeComplete; }

    Multicast<std::string> nodeComplete;

    BOOST_DESCRIBE_CLASS(Speaker, (Component), (), (), ())
};
REGISTER_COMPONENT(Speaker)

namespace {

/// A level of a chapter that explains how its heroes strike together.
class TutoComboButtonTest : public SkirmishTest {
protected:
    void SetUp() override {
        settings.dialogueProjectIDs["Test"] = &project;
        Catalog::Current().Open(&settings, GameMode::Retail);
        SaveKeeper::Current().Reset();
        chapter.tutoCombo = {&project, "combo"};
        level.blueprint.path = "level.json";
        level.chapter = &chapter;
    }
    void Hear() { SaveKeeper::Current().Save()->MarkDialogAsPlayed(chapter.tutoCombo); }

    DialogueProject project;
    GameSettings settings;
    BattleChapter chapter;
    BattleLevel level;
};

TEST_F(TutoComboButtonTest, IsThereAsSoonAsTheJointStrikeHasBeenExplained) {
    Play({"Q..V", "...c"});
    battle.StartLevel(level);
    RunToDecision();
    auto& speaker = Make<Speaker>("Speaker");
    Object& object = Object::Create("?");
    const auto& button = object.Add<QuibButton>();
    object.Add<TutoComboButton>();
    RunFrames(1);
    EXPECT_FALSE(button.IsInteractable());
    Hear();
    speaker.nodeComplete("combo");
    RunFrames(1);
    EXPECT_TRUE(button.IsInteractable());
}

TEST_F(TutoComboButtonTest, ExplainsTheLevelFirstAndThenTheJointStrike) {
    level.help = {&project, "help"};
    EXPECT_EQ(ExplanationOf(&level, 1).nodeName, "help");
    Hear();
    for (const auto& [timesAsked, node] : {std::pair(0, "help"), {1, "combo"}, {2, "help"}})
        EXPECT_EQ(ExplanationOf(&level, timesAsked).nodeName, node);
}

}  // namespace
}  // namespace quib
