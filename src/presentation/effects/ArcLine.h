#pragma once

#include "core/Engine.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// Bends the line on its object into an arc between two objects, and follows both.
class ArcLine : public Component {
public:
    LineRenderer* Line() const { return line.Get(); }

    Ref<Object> start;
    Ref<Object> end;
    Ref<Object> top;   // moved to the highest point; may be null
    float height = 0;  // above the higher end
    float segmentsPerUnit = 1;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Ref<LineRenderer> line;
    uint32_t versions[3] = {};  // of the transforms, at the last update

    BOOST_DESCRIBE_CLASS(ArcLine, (Component), (start, end, top, height, segmentsPerUnit), (), ())
};

}  // namespace quib
