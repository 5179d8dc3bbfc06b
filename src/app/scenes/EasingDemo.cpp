/*
 * Builds a family of lanes for each easing type, and moves a dot in each lane up and down without
 * end. OnCreated collects the dots with their easing and starting place, and Move then sends them
 * all off together, over the same time.
 */
#include "app/scenes/EasingDemo.h"

#include "core/objects/Containers.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(EasingDemo)

void EasingDemo::OnCreated() {
    for (const EnumValue& type : ValuesOf<EasingType>())
        AddFamily(EasingType(type.value), type.name);
}

void EasingDemo::AddFamily(EasingType type, const std::string& name) {
    Object& added = Containers::CreateInstance(*family, &Owner());
    added.SetName(name);
    const Ref<Object> label = added.Find("Name");
    Ref(label->Get<UiText>())->SetText(name);
    for (const EnumValue& direction : ValuesOf<EasingDirection>()) {
        const Ref<Object> lane = added.Find(std::string("Lanes/") + direction.name);
        const EasingMethod easing = Easing::EasingForType(type, EasingDirection(direction.value));
        // Compares with the last dot kept, so a lane is hidden if its easing repeats the one
        // before.
        if (!dots.empty() && dots.back().easing == easing) {
            lane->SetActive(false);  // linear is the same in all directions
            continue;
        }
        const Ref<Object> dot = lane->Find("Dot");
        const Ref<UiRect> rect = dot->Get<UiRect>();
        dots.push_back({rect, easing, rect->AnchoredPosition()});
    }
}

void EasingDemo::OnEnabled() {
    Start(Move());
}

Routine EasingDemo::Move() {
    for (bool isUp = true;; isUp = !isUp) {
        // Both ends are reckoned from the stored start, so the dots can't drift over many rounds.
        for (const Dot& dot : dots)
            Animate::To(dot.rect, seconds, "anchoredPosition", dot.start + glm::vec2(0, isUp ? distance : 0))
                .Ease(dot.easing);
        // Waits out the movement and a rest before turning round.
        co_await Wait::ForSeconds(seconds + rest);
    }
}

}  // namespace quib
