#pragma once

namespace quib {

class PlayerElement;

/// Marks the cells from which the other hero could join this one's attack, if this one leads.
void MarkComboPositions(PlayerElement& hero);

}  // namespace quib
