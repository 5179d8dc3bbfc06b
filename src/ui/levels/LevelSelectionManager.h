#pragma once

#include <vector>

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"
#include "input/actions/InputHookup.h"

namespace engine {
class CanvasGroup;
class ScrollView;
}  // namespace engine

namespace quib {

class BattleChapter;
class BattleLevel;
class GameSave;
class Menu;
class UIChapterButton;
class UILevelButton;
class UILevelMapButton;

/// The level selection: a column of chapters, and beside it the map of the chosen one. What can be played is
/// read from the saved game whenever the menu opens.
class LevelSelectionManager : public Component {
public:
    static constexpr int order = -1;  // buttons ask it when they wake

    /// None before the menu has been opened for the first time.
    static LevelSelectionManager* Instance();

    BattleChapter* CurrentChapter() const { return currentChapter.Get(); }
    /// Shows it at once, and lets keys and gamepads begin at the level, or else at the chapter.
    void SetCurrentChapter(BattleChapter& chapter, BattleLevel* level = nullptr);
    /// The same for the player: the old map fades out, the new one in.
    void ChangeChapterMap(UIChapterButton& button);

    /// While there is one, no other level can be chosen. It is seen when the menu opens the next time, and
    /// may be set before it has ever been open.
    static BattleLevel* LockToLevel();
    /// None ends it. A level that can't be played is refused.
    static void SetLockToLevel(BattleLevel* level);

    /// The first level on its map that can be chosen, or with a direction below 0 the last one.
    UILevelMapButton* GetLevelButton(const BattleChapter& chapter, int direction) const;
    UIChapterButton* ButtonForChapter(const BattleChapter* chapter) const;
    UILevelButton* ButtonForLevel(const BattleLevel& level) const;
    void SelectLevel(int direction);
    void MoveChapterSelection(MoveDirection direction);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct ChapterData {
        Ref<BattleChapter> chapter;
        Ref<UIChapterButton> button;
        Ref<CanvasGroup> map;
        std::vector<Ref<UILevelMapButton>> levelButtons;  // in their order
    };

    const ChapterData* Find(const BattleChapter* chapter) const;
    void SaveLoaded(GameSave&) { BuildChapters(); }
    void BuildChapters();
    void UpdateSelection();
    void SelectFirst(const ChapterData& data, const BattleLevel* level);
    Routine ChangeChapter(Ref<UIChapterButton> button);

    void MenuOpened(Menu&);
    void MenuClosed(Menu&) { Closed(); }
    void Closed();
    void NextChapter(const ActionEvent&) { MoveChapterSelection(MoveDirection::Down); }
    void PreviousChapter(const ActionEvent&) { MoveChapterSelection(MoveDirection::Up); }

    float chapterChangeDuration = 0.2f;  // in seconds, each way
    Ref<ScrollView> horizontalScroll;    // of the maps, if they are wider than the screen
    ActionReference nextChapter, previousChapter;

    std::vector<ChapterData> chapters;
    Ref<BattleChapter> currentChapter;
    Ref<Menu> levelSelectionMenu;
    bool isOpen = false;  // and has a selection of its own
    RoutineHandle change;
    InputHookup hookup;

    BOOST_DESCRIBE_CLASS(LevelSelectionManager, (Component), (), (),
                         (chapterChangeDuration, horizontalScroll, nextChapter, previousChapter))
};

}  // namespace quib
