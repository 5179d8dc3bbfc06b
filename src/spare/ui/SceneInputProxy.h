#pragma once

#include <limits>
#include <map>
#include <memory>
#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiGraphic.h"

namespace engine {
class Collider;
}

namespace quib {

/// Passes clicks and drags that miss a menu's controls on to objects in the world. Lies invisibly behind the
/// controls. Targets need a collider, and an IInteractive component on the same object or above it. Objects
/// slightly beside the finger are found too.
class SceneInputProxy : public UiGraphic,
                        public PointerDownHandler,
                        public PointerUpHandler,
                        public DragHandler {
public:
    enum class TargetFilter { Undefined, Click, Drag };

    /// A pointer that is pressed.
    struct InputData {
        bool isDrag = false;
        Ref<Object> target;  // receives the events
        PointerEvent lastEventData;
        Ref<Collider> hit;  // the collider that was hit; null for global targets
    };

    static constexpr int notInterested = std::numeric_limits<int>::min();

    /// The highest value returned gets the click or drag; of equals, the nearest. All such components of its
    /// object then receive the events.
    class IInteractive {
    public:
        virtual bool IsEnabled() const = 0;
        virtual engine::Component& Component() = 0;
        virtual int OnBeforePointerClick(SceneInputProxy&, const InputData&) { return notInterested; }
        virtual int OnBeforeDrag(SceneInputProxy&, const InputData&) { return notInterested; }
        virtual void OnPointerClick(SceneInputProxy&, const InputData&) {}
        virtual void OnBeginDrag(SceneInputProxy&, const InputData&) {}
        virtual void OnDrag(SceneInputProxy&, const InputData&) {}
        virtual void OnEndDrag(SceneInputProxy&, const InputData&) {}

    protected:
        ~IInteractive() = default;
    };

    struct FindResult {
        void ApplyTo(InputData& data) const {
            data.target = target;
            data.hit = hit;
        }

        Ref<Object> target;
        int priority = notInterested;
        int rayPriority = notInterested;  // 1 directly under the finger, 0 beside it
        Ref<Collider> hit;
        float distance = 0;
    };

    /// The one enabled last, or null.
    static SceneInputProxy* Main();

    int InputCount() const { return int(presses.size()); }
    int PendingInputCount() const { return int(PendingInputs().size()); }
    std::vector<InputData*> CurrentInputs() const;
    std::vector<InputData*> PendingInputs() const { return InputsFor(nullptr); }  // without a target so far
    std::vector<InputData*> InputsFor(const Object* target) const;
    /// Null if the pointer isn't pressed.
    InputData* InputDataFor(int pointer) const;

    /// Returns false if the pointer has another target.
    bool TakeDrag(IInteractive& target, int pointer);
    bool PassDrag(IInteractive& from, IInteractive& to, int pointer);

    /// Global targets take part wherever the finger is.
    void AddGlobal(IInteractive& target);
    void RemoveGlobal(IInteractive& target);

    FindResult FindTarget(glm::vec2 place, const PointerEvent& event, TargetFilter filter);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegun(const PointerEvent& event) override;
    void OnDragged(const PointerEvent& event) override;
    void OnDragEnded(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    using Call = void (IInteractive::*)(SceneInputProxy&, const InputData&);
    struct PressEnd;

    FindResult FindTarget(glm::vec2 place, const InputData& data, TargetFilter filter);
    FindResult Cast(const Camera& camera, glm::vec2 place, const InputData& data, TargetFilter filter);
    int Priority(IInteractive& target, const InputData& data, TargetFilter filter);
    void Notify(const InputData& data, Call call);

    float fingerRadiusIn = 0.2f;  // in inches
    int layerMask = -1;           // of the objects that count
    int maxRaycastHits = 64;      // of those at one point

    std::map<int, std::shared_ptr<InputData>> presses;  // keyed by pointer
    std::vector<Ref<IInteractive>> globalTargets;
    std::vector<const Collider*> visited;  // during the current search

    BOOST_DESCRIBE_CLASS(SceneInputProxy, (UiGraphic), (), (), (fingerRadiusIn, layerMask, maxRaycastHits))
};

}  // namespace quib
