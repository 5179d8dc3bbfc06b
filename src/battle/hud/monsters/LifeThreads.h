#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/drawing/LineRenderer.h"

namespace quib {

class CellElement;

/// Draws threads on the floor from its parent element to all those who share its hitpoints.
class LifeThreads : public Component {
protected:
    void OnLateFrame() override;

private:
    void Lay(LineRenderer& line, const CellElement& from, const CellElement& to) const;

    Ref<LineRenderer> thread;  // the first one; all others are copies
    float slack = 0.2f;        // how far it strays from the straight line

    std::vector<Ref<LineRenderer>> lines;

    BOOST_DESCRIBE_CLASS(LifeThreads, (Component), (), (), (thread, slack))
};

}  // namespace quib
