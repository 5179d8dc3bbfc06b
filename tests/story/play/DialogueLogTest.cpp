/*
 * Plays one node of a dialogue file through the log and checks the answer it returns.
 */
#include "story/play/DialogueLog.h"

#include "engine/FileTest.h"
#include "engine/data/Assets.h"
#include "game/catalog/ScriptProject.h"

namespace quib {
namespace {

class DialogueLogTest : public FileTest {};

TEST_F(DialogueLogTest, AFileOfDialoguesIsFoundByItsPathAndAnswers) {
    Write("Door.txt",
          "title: In\n---\nOwl: Who?\n-> Me.\n    <<return true>>\n-> Nobody.\n    <<return false>>\n===\n");
    DialogueLog& player = Make<DialogueLog>();
    const RoutineHandle playing = player.Start(
        player.Play({Assets::Get<DialogueProject>("Door.txt"), "In"}, DialoguePlayer::Skip::Allowed, false));
    // The dialogue is over within Start, without a frame; the first option was taken, as the
    // second would answer false.
    EXPECT_FALSE(playing.IsRunning());
    EXPECT_EQ(player.Answer(), true);
}

}  // namespace
}  // namespace quib
