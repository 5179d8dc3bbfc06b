#include "app/scenes/Jukebox.h"

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/audio/MusicDirector.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(Jukebox)

void Jukebox::Play(const std::string& name) {
    Assets& assets = World::Current().assets;
    const std::string path = "music/" + name + ".json";
    Tracked* chosen = assets.Has(path) ? assets.Get(path) : nullptr;
    auto* next = dynamic_cast<MusicItem*>(chosen);
    Ref(Get<MusicDirector>())->Change(next, atOnce->IsOn() || !next);
    Sound::Stop(*this, tune.Get());
    tune = dynamic_cast<SoundDef*>(chosen);
    Sound::Play(*this, tune.Get());
}

}  // namespace quib
