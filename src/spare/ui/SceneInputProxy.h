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

/// Lies invisibly behind the controls of a menu and takes what these leave, clicks and drags, to things in
/// the world. These have a collider, and a component that is IInteractive, on their object or above it. A
/// finger is no point: what lies a little beside it is found, too.
class SceneInputProxy : public UiGraphic,
                        public PointerDownHandler,
                        public PointerUpHandler,
                        public DragHandler {
public:
    enum class TargetFilter { Undefined, Click, Drag };

    /// A pointer that is down.
    struct InputData {
        bool isDrag = false;
        Ref<Object> target;  // who hears of it
        PointerEvent lastEventData;
        Ref<Collider> hit;  // by which it was found; none if it listens to all
    };

    static constexpr int notInterested = std::numeric_limits<int>::min();

    /// The highest answer gets the click or drag, of equals the nearest. All such components of its object
    /// then hear it.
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
        int rayPriority = notInterested;  // 1 right under the finger, 0 beside it
        Ref<Collider> hit;
        float distance = 0;
    };

    /// The last one that was enabled, or none.
    static SceneInputProxy* Main();

    int InputCount() const { return int(presses.size()); }
    int PendingInputCount() const { return int(PendingInputs().size()); }
    std::vector<InputData*> CurrentInputs() const;
    std::vector<InputData*> PendingInputs() const { return InputsFor(nullptr); }  // not taken yet
    std::vector<InputData*> InputsFor(const Object* target) const;
    /// None if it isn't down.
    InputData* InputDataFor(int pointer) const;

    /// False if another target has the pointer.
    bool TakeDrag(IInteractive& target, int pointer);
    bool PassDrag(IInteractive& from, IInteractive& to, int pointer);

    /// Takes part wherever the finger is.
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

    FindResult FindTarget(glm::vec2 place, const InputData& data, TargetFilter filter);
    FindResult Cast(const Camera& camera, glm::vec2 place, const InputData& data, TargetFilter filter);
    int Priority(IInteractive& target, const InputData& data, TargetFilter filter);
    void Tell(const InputData& data, Call call);

    float fingerRadiusIn = 0.2f;  // in inches
    int layerMask = -1;           // of the objects that count

    std::map<int, std::shared_ptr<InputData>> presses;  // by pointer
    std::vector<Ref<IInteractive>> globalTargets;
    std::vector<const Collider*> visited;  // in the search that is under way

    BOOST_DESCRIBE_CLASS(SceneInputProxy, (UiGraphic), (), (), (fingerRadiusIn, layerMask))
};

}  // namespace quib
