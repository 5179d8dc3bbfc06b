#pragma once

#include <string>
#include <vector>

#include "battle/grid/Phase.h"
#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class Grid;

/// Tells level designers what they have forgotten, when the level starts: an objective that can't be reached,
/// a switch that opens nothing. Sits on the same object as the Battleground.
///
/// Elements report their own needs, see IHasNeeds. This class checks the level as a whole.
class LevelCheck : public Component {
public:
    /// A line for each mistake.
    static std::vector<std::string> FindMistakes(const Grid& grid);

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);

    BOOST_DESCRIBE_CLASS(LevelCheck, (Component), (), (), ())
};

}  // namespace quib
