#pragma once

#include "ui/levels/UILevelMapButton.h"

namespace quib {

class BattleChapter;
class RoomAsset;

/// On the map of a chapter: tells again how it began, or how it ended. The heroes are where that was, and the
/// chapter goes on from there.
class UIComicButton : public UILevelMapButton {
public:
    enum class ComicType { BeforeChapter = 0, AfterChapter = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ComicType, BeforeChapter, AfterChapter)

    int ButtonOrder() const override { return comicType == ComicType::AfterChapter ? 100 : -100; }

protected:
    void OnEnabled() override;

private:
    bool IsTold() const;
    void Clicked();
    void BeginChapter();
    static Routine BeginGame();

    Ref<BattleChapter> chapter;
    ComicType comicType = ComicType::BeforeChapter;
    Ref<RoomAsset> battleTriggerRoom;  // none: the one to which the chapter returns

    Ref<Object> visual;  // there as long as it can be pressed

    BOOST_DESCRIBE_CLASS(UIComicButton, (UILevelMapButton), (), (),
                         (chapter, comicType, battleTriggerRoom, visual))
};

}  // namespace quib
