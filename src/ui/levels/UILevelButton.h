#pragma once

#include "ui/levels/UILevelMapButton.h"

namespace engine {
class LocalizedText;
class UiImage;
}  // namespace engine

namespace quib {

class BattleChapter;
class BattleLevel;

/// A level on the map. Shows the player's progress in it, and loads it.
class UILevelButton : public UILevelMapButton {
public:
    enum class ReferenceType { LevelAsset = 0, ChapterAssetAndIndex = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ReferenceType, LevelAsset, ChapterAssetAndIndex)

    /// Logs a warning and returns null if no level is set or it belongs to no chapter.
    BattleLevel* GetLevel() const;
    int ButtonOrder() const override;
    void OnPointerClick(const PointerEvent& event) override;

    /// Shows the level as locked until UnlockNonsequentialLevel.
    void ShowClosed();
    /// Unlocks the level and plays the animation. Only for chapters without an order.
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
    Ref<LocalizedText> levelName;  // active while the level can be played
    Ref<Object> closedVisual;      // active while it can't
    Ref<Object> latestLevelVisual, activeLevelVisual, incompletedVisual, completedVisual,
        incompleteChestVisual, completeChestVisual, incompleteObjectivesVisual, completeObjectivesVisual;

    BOOST_DESCRIBE_CLASS(UILevelButton, (UILevelMapButton), (), (),
                         (referenceType, level, chapter, levelIndex, levelImage, levelName, closedVisual,
                          latestLevelVisual, activeLevelVisual, incompletedVisual, completedVisual,
                          incompleteChestVisual, completeChestVisual, incompleteObjectivesVisual,
                          completeObjectivesVisual))
};

}  // namespace quib
