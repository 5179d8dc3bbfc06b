/*
 * Lays one line after each frame from the parent element to every other group member that stands
 * on the grid. The lines form a pool that starts with the given thread and grows by copies when
 * more are needed. Lines left over are hidden and used again later.
 */
#include "battle/hud/monsters/LifeThreads.h"

#include <cmath>
#include <numbers>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(LifeThreads)

void LifeThreads::OnLateFrame() {
    const auto* element = Owner().GetInParents<CellElement>();
    if (!element || !element->Hitpoints() || !thread) return;
    if (lines.empty()) lines.push_back(thread);
    size_t used = 0;
    // If this fails, used stays 0 and the loop at the end hides all lines.
    if (element->MainCell() && !element->IsDepleted())
        for (const Ref<CellElement>& other : element->Hitpoints()->Container().GroupElements()) {
            if (!other || other == element || !other->MainCell()) continue;
            if (used == lines.size()) lines.push_back(Copy(thread->Owner(), &Owner()).Get<LineRenderer>());
            Lay(*lines[used++], *element, *other);
        }
    for (size_t i = 0; i < lines.size(); ++i)
        lines[i]->Owner().SetActive(i < used);
}

void LifeThreads::Lay(LineRenderer& line, const CellElement& from, const CellElement& to) const {
    constexpr int count = 24;
    const Transform& place = line.Owner().transform;
    // Both ends are converted to the line's own space, in which its points are stored.
    const glm::vec3 start = place.ToLocal(from.Owner().transform.WorldPosition());
    const glm::vec3 way = place.ToLocal(to.Owner().transform.WorldPosition()) - start;
    line.points.clear();
    for (int i = 0; i <= count; ++i) {
        const float share = float(i) / count;
        // One full wave, so both ends and the middle lie on the straight line. With a slack of 0.2
        // it strays by 0.2 at a quarter of the way and by -0.2 at three quarters.
        const float aside = slack * std::sin(share * 2 * std::numbers::pi_v<float>);
        line.points.push_back(start + way * share + glm::vec3(0, aside, 0));
    }
}

}  // namespace quib
