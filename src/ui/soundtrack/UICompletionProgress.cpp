/*
 * Counts opened chests, finished quests and completed levels over all chapters and shows each as a
 * percentage and, where there is one, a jar. The counts start from zero at each call, so nothing
 * carries over between updates.
 */
#include "ui/soundtrack/UICompletionProgress.h"

#include <cmath>

#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/save/SaveKeeper.h"
#include "ui/soundtrack/JamJar.h"

namespace quib {

REGISTER_COMPONENT(UICompletionProgress)

namespace {

struct Count {
    int done = 0, all = 0;

    void Add(bool isDone) {
        done += isDone;
        ++all;
    }
    void Show(const Ref<UiText>& text) const {
        if (!text) return;
        // An empty category shows 0%, which avoids dividing by zero. One of three gives 33%.
        const float part = all > 0 ? float(done) / all : 0;
        text->SetText(std::to_string(std::lround(100 * part)) + "%");
        if (auto* jar = text->Owner().Parent()->Get<JamJar>()) jar->Fill(part);
    }
};

}  // namespace

void UICompletionProgress::UpdatePercentages() {
    const GameSettings* settings = Catalog::Current().Settings();
    const GameSave* save = SaveKeeper::Current().Save();
    // Without settings or a save, the texts keep what they showed before.
    if (!settings || !save) return;
    Count chests, quests, levels;
    for (const Ref<BattleChapter>& chapter : settings->chapters)
        for (const Ref<BattleLevel>& level : chapter->levels) {
            if (level->chestItem) chests.Add(save->IsChestOpened(*level));
            (chapter->countLevelsAsQuests ? quests : levels).Add(save->IsLevelCompleted(*level));
            for (const std::string& objective : level->objectives)
                if (!objective.empty()) quests.Add(save->IsObjectiveCleared(*level, objective));
        }
    chests.Show(chestPercentage);
    quests.Show(questPercentage);
    levels.Show(levelsPercentage);
}

}  // namespace quib
