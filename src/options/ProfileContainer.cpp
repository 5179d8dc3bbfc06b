/*
 * Lets the first component enabled in a world load its stored options into RuntimeProfile and then
 * apply them, while a later one destroys its own object.
 */
#include "options/ProfileContainer.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "options/OptionHelper.h"
#include "options/RuntimeProfile.h"

namespace quib {

REGISTER_COMPONENT(ProfileContainer)

namespace {

struct FirstContainer : WorldPart {
    Ref<ProfileContainer> container;
};

}  // namespace

void ProfileContainer::OnEnabled() {
    Ref<ProfileContainer>& first = World::Current().Part<FirstContainer>().container;
    // Enabling the same component again changes nothing, so options changed since then are not
    // overwritten.
    if (first == this) return;
    if (first) {
        LogWarning("Multiple ProfileContainers loaded!");
        Owner().DestroyNow();
        return;
    }
    first = this;
    OptionHelper::MakePersistent(Owner());
    RuntimeProfile& profile = World::Current().Part<RuntimeProfile>();
    profile.Load(options);
    profile.Apply();
}

}  // namespace quib
