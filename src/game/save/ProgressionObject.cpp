/*
 * Shows or hides objects depending on the requirements, when the component is enabled and again
 * after each load.
 */
#include "game/save/ProgressionObject.h"

#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(ProgressionObject)

void ProgressionObject::OnEnabled() {
    SaveKeeper& saves = SaveKeeper::Current();
    WhileEnabled(saves.OnLoaded, &ProgressionObject::SaveLoaded);
    // Without a save yet, OnLoaded triggers the first check.
    if (saves.Save()) CheckRequirements();
}

void ProgressionObject::CheckRequirements() {
    const bool areMet = GameProgression::AreRequirementsMet(requirements);
    if (requirementsMet) requirementsMet->SetActive(areMet);
    if (requirementsFailed) requirementsFailed->SetActive(!areMet);
    const int count = int(randomRequirementsMet.size());
    // -1 matches no index, so all random objects get hidden if the requirements aren't met.
    const int shown = areMet && count > 0 ? World::Current().random.Range(0, count) : -1;
    for (int i = 0; i < count; ++i)
        if (Object* object = randomRequirementsMet[size_t(i)].Get()) object->SetActive(i == shown);
    // Comes last, so listeners find the objects already switched.
    OnRequirementsChecked(areMet);
}

}  // namespace quib
