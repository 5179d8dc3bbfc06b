/*
 * Collects the explanations available for a level, in a fixed order, and picks one by how often
 * the player has asked.
 */
#include "battle/flow/display/Explanation.h"

#include <vector>

#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/save/SaveKeeper.h"

namespace quib {

DialogueReference ExplanationOf(const BattleLevel* level, int timesAsked) {
    if (!level || !level->chapter) return {};
    std::vector<DialogueReference> all;
    if (level->help.IsSet()) {
        all.push_back(level->help);
        DialogueReference more = level->help;
        more.nodeName += "-more";
        if (more.project->HasNode(more.nodeName)) all.push_back(more);
    }
    const DialogueReference& together = level->chapter->tutoCombo;
    const GameSave* save = SaveKeeper::Current().Save();
    if (together.IsSet() && save && save->HasDialogBeenPlayed(together)) all.push_back(together);
    // Starts over after the last one: with three dialogues, timesAsked = 4 gives index 1, the
    // second. The count must not be negative.
    return all.empty() ? DialogueReference() : all[timesAsked % int(all.size())];
}

}  // namespace quib
