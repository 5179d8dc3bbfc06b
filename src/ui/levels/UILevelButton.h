#pragma once

#include "ui/levels/UILevelMapButton.h"

namespace engine {
class LocalizedText;
class UiImage;
}  // namespace engine

namespace quib {

class BattleChapter;
class BattleLevel;

/// A level on the map: shows how far the player has got with it, and leads there.
class UILevelButton : public UILevelMapButton {
public:
    enum class ReferenceType { LevelAsset = 0, ChapterAssetAndIndex = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ReferenceType, LevelAsset, ChapterAssetAndIndex)

    /// None, and a logged warning, if the file names none that belongs to a chapter.
    BattleLevel* GetLevel() const;
    int ButtonOrder() const override;

    /// Shows it as still closed, until the player sees it open.
    void ShowClosed();
    /// In front of the player. Only where levels have no order.
    void UnlockNonsequentialLevel();

protected:
    void OnEnabled() override;

private:
    static constexpr auto UnlockTriggerName = "Unlock";

    BattleLevel* FindLevel() const;
    void Clicked();
    void ShowState(const BattleLevel& shown);
    void ShowBadges(const BattleLevel& shown);

    ReferenceType referenceType = ReferenceType::LevelAsset;
    Ref<BattleLevel> level;
    Ref<BattleChapter> chapter;
    int levelIndex = 0;
    Ref<UiImage> levelImage;
    Ref<LocalizedText> levelName;  // there while the level can be played
    Ref<Object> closedVisual;      // there while it can't
    Ref<Object> latestLevelVisual, activeLevelVisual, incompletedVisual, completedVisual,
        incompleteChestVisual, completeChestVisual, incompleteObjectivesVisual, completeObjectivesVisual;

    BOOST_DESCRIBE_CLASS(UILevelButton, (UILevelMapButton), (), (),
                         (referenceType, level, chapter, levelIndex, levelImage, levelName, closedVisual,
                          latestLevelVisual, activeLevelVisual, incompletedVisual, completedVisual,
                          incompleteChestVisual, completeChestVisual, incompleteObjectivesVisual,
                          completeObjectivesVisual))
};

}  // namespace quib
