/*
 * Checks visual effects as scenes use them: particles along an arc, pictures that change with the
 * language, and components wired together from JSON. The particle test builds its objects in code,
 * while the others write files, load a scene and let frames pass before they look at the result.
 * References between objects are given in the files as plain names.
 */
#include <cmath>

#include "engine/FileTest.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/locales/Locales.h"
#include "engine/scenes/Scenes.h"
#include "spare/effects/ArcParticles.h"
#include "spare/effects/BasicLocalizedSprite.h"
#include "spare/effects/ScreenShakeRoot.h"

namespace quib {
namespace {

using EffectsTest = FileTest;

TEST_F(EffectsTest, ParticlesRiseAlongAnArc) {
    Ref<Object> from = &Object::Create("from"), to = &Object::Create("to");
    to->transform.SetLocalPosition({4, 0, 0});
    Object& owner = Object::Create("arc");
    auto& particles = owner.Add<ParticleSystem>();
    particles.lifetime = {0.5f, 0.5f};
    owner.Add<ArcParticles>(
        [&](ArcParticles& arc) { arc.start = from, arc.end = to, arc.height = 1, arc.particlesPerUnit = 5; });
    RunFrames(100);
    // The arc y = 1 - (x / 2 - 1)² from x = 0 to 4 is 2(√2 + asinh 1) = 4.59 long, and five
    // particles per unit make about 23.
    EXPECT_NEAR(float(particles.Particles().size()), 4.59f * 5, 2);
    for (const Particle& particle : particles.Particles())
        EXPECT_NEAR(particle.place.y, 1 - std::pow(particle.place.x / 2 - 1, 2), 1e-3);
}

TEST_F(EffectsTest, PicturesFollowTheLanguage) {
    Write("texts/locales.json",
          R"({"class": "LocaleList", "locales": ["texts/en.json", "texts/zh.json", "texts/de.json"]})");
    for (std::string code : {"en", "zh", "de"}) {
        Write("texts/" + code + ".json", R"({"class": "Locale", "code": ")" + code + "\"}");
        Write(code + ".svg", R"(<svg viewBox="0 0 10 10"/>)");
    }
    Write("sign.json", R"([{"name": "sign", "components": [
        {"class": "SpriteRenderer"}, {"class": "BasicLocalizedSprite", "en": "en.svg", "zh": "zh.svg"}]}])");
    world.scenes.Load("sign.json");
    RunFrames(2);
    auto& locales = world.Part<Locales>();
    const auto* shown = world.scenes.FindObject("sign")->Get<SpriteRenderer>();
    // The sign names no picture for de, so the English one shows.
    for (auto [code, file] : {std::pair("en", "en.svg"), {"zh", "zh.svg"}, {"de", "en.svg"}}) {
        locales.Select(*locales.Find(code));
        // The picture has changed as soon as Select returns, with no frame in between.
        EXPECT_EQ(shown->sprite->Path(), file);
    }
}

TEST_F(EffectsTest, ASceneCanSetUpItsAnimatorsAndShakes) {
    Write("scene.json", R"([
        {"name": "view", "components": [{"class": "ScreenShakeRoot"}]},
        {"name": "menus", "components": [{"class": "UICameraShakeRoot", "screenShakeRoot": "view",
                                          "effect": {"class": "ScreenShake"}}]},
        {"name": "door", "components": [{"class": "AnimatorKeepState"}, {"class": "Animator"}]}])");
    world.scenes.Load("scene.json");
    RunFrames(2);
    const auto* root = world.scenes.FindObject("menus")->Get<UICameraShakeRoot>();
    // The file gives only the object's name, and the reference finds the ScreenShakeRoot on it.
    EXPECT_EQ(root->screenShakeRoot->Owner().Name(), "view");
    EXPECT_TRUE(root->effect);
    // AnimatorKeepState is listed ahead of the Animator it changes, so it must cope with that
    // order.
    EXPECT_TRUE(world.scenes.FindObject("door")->Get<Animator>()->keepsState);
}

}  // namespace
}  // namespace quib
