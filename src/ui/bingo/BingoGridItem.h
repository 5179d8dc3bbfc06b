#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

class BingoItem;

/// A cell of the bingo card: shows its sticker as soon as the player has it.
class BingoGridItem : public UiComponent {
public:
    void ShowSticker();
    /// It comes down on the card.
    void SlapSticker();

    Ref<BingoItem> bingoItem;
    // The marks of a full row and column, each of which names a level.
    Ref<Object> linkedLine;
    Ref<Object> linkedCol;

protected:
    void OnEnabled() override { ShowSticker(); }

private:
    Ref<Object> sticker;

    BOOST_DESCRIBE_CLASS(BingoGridItem, (UiComponent), (bingoItem, linkedLine, linkedCol), (), (sticker))
};

}  // namespace quib
