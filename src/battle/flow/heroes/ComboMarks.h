#pragma once

namespace quib {

class PlayerElement;

/// Shows where the other hero could stand to attack together with this one, if this one leads.
void MarkComboPositions(PlayerElement& hero);

}  // namespace quib
