#pragma once

#include <vector>

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"
#include "input/actions/InputHookup.h"

namespace engine {
class CanvasGroup;
class ScrollView;
class Selectable;
}  // namespace engine

namespace quib {

class BattleChapter;
class BattleLevel;
class GameSave;
class Menu;
class QuibButton;
class RefusalLabel;
class UIChapterButton;
class UILevelButton;
class UILevelMapButton;

/// The level selection: a column of chapters, and the map of the current one. Reads from the saved game what
/// can be played whenever the menu opens.
class LevelSelectionManager : public Component {
public:
    static constexpr int order = -1;  // before the buttons, which need it when they wake

    /// Null until the menu has been opened once.
    static LevelSelectionManager* Instance();

    BattleChapter* CurrentChapter() const { return currentChapter.Get(); }
    /// Switches the map at once. Sets the initial selection to the level if given, or else to the chapter.
    void SetCurrentChapter(BattleChapter& chapter, BattleLevel* level = nullptr);
    /// The same with a transition: the old map fades out and the new one fades in.
    void ChangeChapterMap(UIChapterButton& button);
    /// What keys select first. Does nothing while the menu is closed.
    void SetDefaultSelection(QuibButton& target);

    /// While set, no other level can be chosen. Takes effect the next time the menu opens. Can be set before
    /// the menu has ever been open.
    static BattleLevel* LockToLevel();
    /// Null removes the lock. Refuses levels that can't be played.
    static void SetLockToLevel(BattleLevel* level);

    /// The first usable button on the chapter's map, or the last one if `direction` is negative.
    UILevelMapButton* GetLevelButton(const BattleChapter& chapter, int direction) const;
    UIChapterButton* ButtonForChapter(const BattleChapter* chapter) const;
    void SelectLevel(int direction);
    void MoveChapterSelection(MoveDirection direction);
    /// Says why this control can't be used, by a text of the table "Interface".
    void Refuse(Selectable& control, const std::string& reason);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct ChapterData {
        Ref<BattleChapter> chapter;
        Ref<UIChapterButton> button;
        Ref<CanvasGroup> map;
        std::vector<Ref<UILevelMapButton>> levelButtons;  // sorted by ButtonOrder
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

    float chapterChangeDuration = 0.2f;  // seconds for each fade
    Ref<ScrollView> horizontalScroll;    // for maps wider than the screen
    Ref<Object> bonusLevelsContainer;    // helps people who edit the file
    ActionReference nextChapter, previousChapter;
    Ref<RefusalLabel> refusals;

    std::vector<ChapterData> chapters;
    Ref<BattleChapter> currentChapter;
    Ref<Menu> levelSelectionMenu;
    bool isOpen = false;  // the menu has a selection of its own
    RoutineHandle change;
    InputHookup hookup;

    BOOST_DESCRIBE_CLASS(LevelSelectionManager, (Component), (), (),
                         (chapterChangeDuration, horizontalScroll, bonusLevelsContainer, nextChapter,
                          previousChapter, refusals))
};

}  // namespace quib
