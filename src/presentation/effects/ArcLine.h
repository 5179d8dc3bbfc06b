#pragma once

#include "core/Engine.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// Lays the line of the same object as an arc from one thing to another, and follows both.
class ArcLine : public Component {
public:
    LineRenderer* Line() const { return line.Get(); }

    Ref<Object> start;
    Ref<Object> end;
    Ref<Object> top;   // hangs on its highest point, if there is one
    float height = 0;  // above the higher end
    float segmentsPerUnit = 1;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Ref<LineRenderer> line;
    uint32_t versions[3] = {};  // of the places for which it lies as it does

    BOOST_DESCRIBE_CLASS(ArcLine, (Component), (start, end, top, height, segmentsPerUnit), (), ())
};

}  // namespace quib
