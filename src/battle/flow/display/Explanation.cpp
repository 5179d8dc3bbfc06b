#include "battle/flow/display/Explanation.h"

#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/save/SaveKeeper.h"

namespace quib {

DialogueReference ExplanationOf(const BattleLevel* level, int timesAsked) {
    if (!level || !level->chapter) return {};
    if (level->help.IsSet()) {
        DialogueReference more = level->help;
        more.nodeName += "-more";
        return timesAsked % 2 == 1 && more.project->HasNode(more.nodeName) ? more : level->help;
    }
    const DialogueReference& together = level->chapter->tutoCombo;
    const GameSave* save = SaveKeeper::Current().Save();
    const bool isSaid = together.IsSet() && save && save->HasDialogBeenPlayed(together);
    return isSaid ? together : DialogueReference();
}

}  // namespace quib
