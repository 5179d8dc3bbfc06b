#pragma once

#include <vector>

#include "ui/buttons/ActivatableQuibButton.h"

namespace engine {
class CanvasGroup;
class UiGraphic;
}  // namespace engine

namespace quib {

class BattleChapter;
class LevelSelectionManager;

/// The tab of a chapter in the level selection.
class UIChapterButton : public ActivatableQuibButton {
public:
    /// A marker for a chest or a side quest of the chapter.
    struct BadgeVisual {
        Ref<Object> incomplete, complete;
    };

    BattleChapter* Chapter() const { return chapter.Get(); }
    CanvasGroup* ChapterMap() const { return chapterMap.Get(); }

    void OnMove(MoveEvent& event) override;
    void OnSelect() override;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnabled() override;

private:
    void Clicked();
    std::string WhyClosed() const;
    void ShowState();
    void ShowBadges();

    Ref<BattleChapter> chapter;
    Ref<CanvasGroup> chapterMap;
    Ref<UiGraphic> portrait;  // a silhouette until the chapter is playable
    Ref<Object> completedVisual;
    std::vector<BadgeVisual> chestVisuals, objectiveVisuals;
    Ref<LevelSelectionManager> manager;

    BOOST_DESCRIBE_CLASS(UIChapterButton, (ActivatableQuibButton), (), (),
                         (chapter, chapterMap, portrait, completedVisual, chestVisuals, objectiveVisuals))
};
BOOST_DESCRIBE_STRUCT(UIChapterButton::BadgeVisual, (), (incomplete, complete))

}  // namespace quib
