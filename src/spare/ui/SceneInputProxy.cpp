#include "spare/ui/SceneInputProxy.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "core/math/Vectors.h"
#include "core/objects/InstanceOf.h"
#include "core/ui/ScreenSizes.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace quib {

REGISTER_COMPONENT(SceneInputProxy)

SceneInputProxy* SceneInputProxy::Main() {
    return InstanceOf<SceneInputProxy>().Get();
}

void SceneInputProxy::OnEnabled() {
    UiGraphic::OnEnabled();
    InstanceOf<SceneInputProxy>() = this;
}

void SceneInputProxy::OnDisabled() {
    presses.clear();
    if (InstanceOf<SceneInputProxy>() == this) InstanceOf<SceneInputProxy>() = nullptr;
    UiGraphic::OnDisabled();
}

std::vector<SceneInputProxy::InputData*> SceneInputProxy::CurrentInputs() const {
    std::vector<InputData*> all;
    for (const auto& [pointer, data] : presses)
        all.push_back(data.get());
    return all;
}

std::vector<SceneInputProxy::InputData*> SceneInputProxy::InputsFor(const Object* target) const {
    std::vector<InputData*> all = CurrentInputs();
    std::erase_if(all, [&](const InputData* data) { return data->target.Get() != target; });
    return all;
}

SceneInputProxy::InputData* SceneInputProxy::InputDataFor(int pointer) const {
    const auto found = presses.find(pointer);
    return found == presses.end() ? nullptr : found->second.get();
}

bool SceneInputProxy::TakeDrag(IInteractive& target, int pointer) {
    InputData* data = InputDataFor(pointer);
    Object& object = target.Component().Owner();
    if (!data || (data->target && data->target != &object)) return false;
    data->target = &object;
    return true;
}

bool SceneInputProxy::PassDrag(IInteractive& from, IInteractive& to, int pointer) {
    InputData* data = InputDataFor(pointer);
    if (!data || data->target != &from.Component().Owner()) return false;
    data->target = &to.Component().Owner();
    if (data->isDrag) Notify(*data, &IInteractive::OnBeginDrag);
    return true;
}

void SceneInputProxy::AddGlobal(IInteractive& target) {
    RemoveGlobal(target);
    globalTargets.push_back(&target);
}

void SceneInputProxy::RemoveGlobal(IInteractive& target) {
    std::erase_if(globalTargets, [&](const Ref<IInteractive>& one) { return !one || one.Get() == &target; });
}

int SceneInputProxy::Priority(IInteractive& target, const InputData& data, TargetFilter filter) {
    switch (filter) {
        case TargetFilter::Click: return target.OnBeforePointerClick(*this, data);
        case TargetFilter::Drag: return target.OnBeforeDrag(*this, data);
        default:
            throw std::invalid_argument(
                fmt::format("SceneInputProxy: Invalid target filter: {0}", int(filter)));
    }
}

using Result = SceneInputProxy::FindResult;

static const Result& PickBetter(const Result& one, const Result& two) {
    if (one.priority != two.priority) return one.priority > two.priority ? one : two;
    if (one.rayPriority != two.rayPriority) return one.rayPriority > two.rayPriority ? one : two;
    return one.hit && two.hit && one.distance < two.distance ? one : two;
}

/// Finds the object under this point with the highest priority.
Result SceneInputProxy::Cast(const Camera& camera, glm::vec2 place, const InputData& data,
                             TargetFilter filter) {
    const glm::vec2 point = XY(camera.ScreenToWorld(place));
    std::vector<Collider*> hits = World::Current().Part<Physics>().At(point, layerMask);
    hits.resize(std::min(hits.size(), size_t(std::max(maxRaycastHits, 0))));
    FindResult best;
    for (Collider* hit : hits) {
        if (std::ranges::find(visited, hit) != visited.end()) continue;
        visited.push_back(hit);
        const float distance = camera.Owner().transform.ToLocal(hit->Owner().transform.WorldPosition()).z;
        for (const Object* object = &hit->Owner(); object; object = object->Parent()) {
            const auto components = object->Components();  // copied, since the calls may change them
            for (engine::Component* component : components) {
                auto* interactive = dynamic_cast<IInteractive*>(component);
                if (!interactive || !interactive->IsEnabled()) continue;
                const int priority = Priority(*interactive, data, filter);
                if (priority == notInterested) continue;
                best = PickBetter({&interactive->Component().Owner(), priority, 0, hit, distance}, best);
            }
        }
    }
    return best;
}

Result SceneInputProxy::FindTarget(glm::vec2 place, const PointerEvent& event, TargetFilter filter) {
    InputData data;
    data.lastEventData = event;
    return FindTarget(place, data, filter);
}

Result SceneInputProxy::FindTarget(glm::vec2 place, const InputData& data, TargetFilter filter) {
    static constexpr glm::vec2 RayOffsets[] = {{0, 0}, {0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    visited.clear();
    FindResult best;
    const Camera* camera = data.lastEventData.camera ? data.lastEventData.camera.Get() : Camera::Main();
    const float radius = InchesToPixels(fingerRadiusIn, 72);
    for (size_t i = 0; camera && i < std::size(RayOffsets); ++i) {
        FindResult found = Cast(*camera, place + radius * RayOffsets[i], data, filter);
        if (!found.target) continue;
        found.rayPriority = i == 0;
        best = PickBetter(best, found);
    }
    const auto globals = globalTargets;
    for (const Ref<IInteractive>& target : globals) {
        if (!target || !target->IsEnabled()) continue;
        const int priority = Priority(*target, data, filter);
        if (priority > best.priority) best = {&target->Component().Owner(), priority, 0, nullptr, 0};
    }
    return best;
}

void SceneInputProxy::Notify(const InputData& data, Call call) {
    if (!data.target) return;
    const auto components = data.target->Components();
    for (engine::Component* component : components)
        if (auto* interactive = dynamic_cast<IInteractive*>(component);
            interactive && interactive->IsEnabled())
            (interactive->*call)(*this, data);
}

void SceneInputProxy::OnPointerDown(const PointerEvent& event) {
    auto data = std::make_shared<InputData>();
    data->lastEventData = event;
    presses[event.pointer] = data;
}

/// Targets can still ask for a press while they hear that it ends. Then it is over, even if one throws.
struct SceneInputProxy::PressEnd {
    ~PressEnd() {
        if (proxy.InputDataFor(pointer) == data.get()) proxy.presses.erase(pointer);
    }
    SceneInputProxy& proxy;
    const int pointer;
    const std::shared_ptr<InputData> data;
};

void SceneInputProxy::OnPointerUp(const PointerEvent& event) {
    const auto pressed = presses.find(event.pointer);
    if (pressed == presses.end() || pressed->second->isDrag) return;
    const auto data = pressed->second;
    data->lastEventData = event;
    const PressEnd end{*this, event.pointer, data};
    FindTarget(event.place, *data, TargetFilter::Click).ApplyTo(*data);
    Notify(*data, &IInteractive::OnPointerClick);
}

void SceneInputProxy::OnDragBegun(const PointerEvent& event) {
    const auto pressed = presses.find(event.pointer);
    if (pressed == presses.end()) return;
    const auto data = pressed->second;
    data->lastEventData = event;
    data->isDrag = true;
    if (!data->target) FindTarget(event.pressPlace, *data, TargetFilter::Drag).ApplyTo(*data);
    Notify(*data, &IInteractive::OnBeginDrag);
}

void SceneInputProxy::OnDragged(const PointerEvent& event) {
    const auto pressed = presses.find(event.pointer);
    if (pressed == presses.end()) return;
    const auto data = pressed->second;
    data->lastEventData = event;
    Notify(*data, &IInteractive::OnDrag);
}

void SceneInputProxy::OnDragEnded(const PointerEvent& event) {
    const auto pressed = presses.find(event.pointer);
    if (pressed == presses.end()) return;
    const auto data = pressed->second;
    data->lastEventData = event;
    const PressEnd end{*this, event.pointer, data};
    Notify(*data, &IInteractive::OnEndDrag);
}

}  // namespace quib
