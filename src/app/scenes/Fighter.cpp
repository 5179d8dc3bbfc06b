#include "app/scenes/Fighter.h"

#include "app/playground/Island.h"
#include "battle/grid/view/GridView.h"
#include "core/objects/Containers.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/routines/Routine.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(Fighter)

void Fighter::OnCreated() {
    player = &Owner().Add<SpriteAnimationPlayer>();
}

SpriteClip* Fighter::Find(const std::string& clip) const {
    if (figure.empty() || clip.empty()) return nullptr;
    const bool hasBack = World::Current().assets.Has(figure + "-back.svg");
    return Assets::Get<SpriteClip>(figure + (isBehind && hasBack ? "-back/" : "/") + clip + ".clip");
}

float Fighter::LengthOf(const std::string& clip) const {
    const SpriteClip* found = Find(clip);
    return found ? float(found->Length()) : 0;
}

void Fighter::ShowFigure(const std::string& value) {
    player->Stop();
    figure = value.ends_with(".svg") ? "" : value;
    if (figure.empty())
        Ref(Get<SpriteRenderer>())->sprite = Assets::Get<Sprite>(value);
    else
        player->PlayIdle(Find("idle"));
}

void Fighter::Face(bool up, bool right) {
    isBehind = up;
    Owner().transform.SetLocalScale({right ? 1 : -1, 1, 1});
    if (!figure.empty()) ShowFigure(figure);
}

glm::ivec2 Fighter::EffectDirection() const {
    const bool right = Owner().transform.LocalScale().x > 0;
    return isBehind ? (right ? glm::ivec2(0, 1) : glm::ivec2(-1, 0))
                    : (right ? glm::ivec2(1, 0) : glm::ivec2(0, -1));
}

glm::vec3 Fighter::EffectPoint(glm::ivec2 coords) const {
    return Owner().transform.WorldPosition() + glm::vec3(Island::ToPicture({coords.x, -coords.y}), 0);
}

Object& Fighter::InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) {
    Object& copy = Containers::InstantiateAt(original, EffectPoint(coords));
    if (direction != glm::ivec2(0)) copy.transform.SetLocalAngle(GridView::AngleOnPicture(direction));
    return copy;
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
    co_await Wait::ForSeconds(1.5f * LengthOf("death"));
    if (!player->IsPlaying()) player->PlayIdle(Find("idle"));
}

}  // namespace quib
