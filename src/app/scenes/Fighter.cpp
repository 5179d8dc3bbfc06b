#include "app/scenes/Fighter.h"

#include "core/routines/Wait.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(Fighter)

void Fighter::OnCreated() {
    player = &Owner().Add<SpriteAnimationPlayer>();
}

SpriteClip* Fighter::Find(const std::string& clip) const {
    return Assets::Get<SpriteClip>(figure + (isBehind ? "-back/" : "/") + clip + ".clip");
}

float Fighter::LengthOf(const std::string& clip) const {
    const SpriteClip* found = Find(clip);
    return found ? float(found->Length()) : 0;
}

void Fighter::Become(const std::string& value) {
    figure = value;
    player->Stop();
    player->PlayIdle(Find("idle"));
}

void Fighter::Face(bool up, bool right) {
    isBehind = up;
    Owner().transform.SetLocalScale({right ? 1 : -1, 1, 1});
    if (!figure.empty()) Become(figure);
}

void Fighter::Play(const std::string& clip) {
    SpriteAnimationPlayer::PlayConfig config;
    if (clip == "death") config.onEnded.emplace(this, &Fighter::StayDown);
    player->Play(Find(clip), config);
}

void Fighter::StayDown(const SpriteClip*, bool completed) {
    if (!completed) return;
    player->Stop();
    Start(GetUp());
}

Routine Fighter::GetUp() {
    co_await Wait::ForSeconds(1);
    if (!player->IsPlaying()) player->PlayIdle(Find("idle"));
}

}  // namespace quib
