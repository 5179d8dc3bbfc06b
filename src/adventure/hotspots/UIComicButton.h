#pragma once

#include "ui/levels/UILevelMapButton.h"

namespace quib {

class BattleChapter;
class RoomAsset;

/// Replays the comic from before or after a chapter, from the chapter's map. The game then continues from
/// there.
class UIComicButton : public UILevelMapButton {
public:
    enum class ComicType { BeforeChapter = 0, AfterChapter = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ComicType, BeforeChapter, AfterChapter)

    int ButtonOrder() const override { return comicType == ComicType::AfterChapter ? 100 : -100; }

protected:
    void OnEnabled() override;

private:
    bool IsComicUnlocked() const;
    void Clicked();
    void BeginChapter();
    static Routine BeginGame();

    Ref<BattleChapter> chapter;
    ComicType comicType = ComicType::BeforeChapter;
    Ref<RoomAsset> battleTriggerRoom;  // null: the room the chapter returns to

    Ref<Object> visual;  // active while it can be pressed

    BOOST_DESCRIBE_CLASS(UIComicButton, (UILevelMapButton), (), (),
                         (chapter, comicType, battleTriggerRoom, visual))
};

}  // namespace quib
