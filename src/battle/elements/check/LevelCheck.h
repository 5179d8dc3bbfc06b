#pragma once

#include <string>
#include <vector>

#include "battle/grid/Phase.h"
#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class Grid;

/// Tells who makes a level what he has forgotten, when it starts: an objective that nobody reaches, a switch
/// that opens nothing. It lies beside the Battleground.
///
/// What a single element needs it says itself, see IHasNeeds. Here is what concerns the level as a whole.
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
