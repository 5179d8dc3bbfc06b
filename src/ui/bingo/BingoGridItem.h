#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

class BingoItem;

/// A cell of the bingo card. Shows its sticker once the player has collected it.
class BingoGridItem : public UiComponent {
public:
    void ShowSticker();
    /// Shows the sticker being slapped onto the card.
    void SlapSticker();

    Ref<BingoItem> bingoItem;
    // Markers that appear when the row or column is complete. Each names a bonus level.
    Ref<Object> linkedLine;
    Ref<Object> linkedCol;

protected:
    void OnEnabled() override { ShowSticker(); }

private:
    Ref<Object> sticker;

    BOOST_DESCRIBE_CLASS(BingoGridItem, (UiComponent), (bingoItem, linkedLine, linkedCol), (), (sticker))
};

}  // namespace quib
