/*
 * Follows which clip a hero's animation player shows while he turns, walks, is hit, dies or plays
 * an effect. The fixture builds a hero with hitpoints, a picture and a clip pair for each kind of
 * animation. The clips differ in length, so the tests can let time pass and tell from the player
 * whether a clip went on, started over or gave way to another. Times are therefore tied to the
 * frame counts in the fixture.
 */
#include "battle/grid/modules/AnimationModule.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "engine/TestListener.h"
#include "engine/drawing/SpriteRenderer.h"
#include "presentation/audio/Sound.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {
namespace {

/// Plays at twelve frames a second.
struct Clip : SpriteClip {
    // The sprites are empty references, since only the timing matters. OnLoaded is called by hand
    // because no asset loader does it here. A clip of n frames lasts n / 12 seconds, so 6 frames
    // take half a second.
    explicit Clip(int frames) : SpriteClip(std::vector<Ref<Sprite>>(frames), 1, false, {}) { OnLoaded(); }
};

struct Clips {
    explicit Clips(int frames) : down(frames), up(frames) {}
    // The pair points into this object, so the clips have to outlive whatever keeps the pair.
    operator AnimationPair() { return {&down, &up}; }

    Clip down, up;
};

class AnimationModuleTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        hero = &Place<MovingElement>({1, 1}, [&](MovingElement& element) {
            element.Owner().Add<HitpointsModule>(
                [](HitpointsModule& hitpoints) { hitpoints.hitpoints = hitpoints.maxHitpoints = 3; });
            element.Owner().Add<AnimationModule>([&](AnimationModule& module) {
                module.visualRoot = picture = &Object::Create("Picture", &element.Owner());
                picture->Add<SpriteRenderer>();
                module.animations = {.idle = idle,
                                     .move = move,
                                     .hit = hit,
                                     .attack = attack,
                                     .death = death,
                                     .deathIdle = deathIdle,
                                     .spawn = spawn};
            });
        });
        player = hero->Get<SpriteAnimationPlayer>();
    }
    AnimationModule& Module() { return *hero->Animation(); }

    // In seconds, an attack lasts 0.5, a hit 0.25, a death 1 and a spawn about 0.42. The waits in
    // the tests are chosen around these values.
    Clips idle{10}, move{8}, attack{6}, hit{3}, death{12}, deathIdle{10}, spawn{5};
    // The references turn false once their object is destroyed, which lets a test ask whether the
    // hero is still there.
    Ref<MovingElement> hero;
    Ref<Object> picture;
    Ref<SpriteAnimationPlayer> player;
};

TEST_F(AnimationModuleTest, FourDirectionsHaveTwoClipsAndTheirMirrorImages) {
    struct {
        glm::ivec2 direction;
        bool isSeenFromBehind;
        // Two directions show the front and two the back. Within each pair, the second is the
        // first one mirrored by a negative x scale.
        float scale;
    } cases[] = {{{1, 0}, false, 1}, {{0, 1}, true, 1}, {{0, -1}, false, -1}, {{-1, 0}, true, -1}};
    for (const auto& [direction, isSeenFromBehind, scale] : cases) {
        hero->SetDirection(direction);
        EXPECT_EQ(picture->transform.LocalScale().x, scale);
        EXPECT_TRUE(player->IsIdle(isSeenFromBehind ? &idle.up : &idle.down));
        Module().PlayAnimation(AnimationType::Attack);
        EXPECT_TRUE(player->IsPlaying(isSeenFromBehind ? &attack.up : &attack.down));
    }
}

TEST_F(AnimationModuleTest, TurningDoesntRestartTheClip) {
    Module().PlayAnimation(AnimationType::Attack);
    // The attack takes 0.5 s. It has run for 0.3 s at the turn and for 0.56 s at the next check,
    // so it is over. Had the turn restarted it, it would have lasted until 0.8 s.
    RunSeconds(0.3);
    hero->SetDirection({0, 1});
    EXPECT_TRUE(player->IsPlaying(&attack.up));
    RunSeconds(0.26);
    EXPECT_FALSE(player->IsPlaying(&attack.up)) << "it didn't begin anew";

    Module().PlayAnimation(AnimationType::Attack, true);
    // Stopping a type that isn't the one playing must leave the current clip alone.
    Module().StopAnimation(AnimationType::Hit);
    EXPECT_TRUE(player->IsPlaying(&attack.up));
    Module().StopAnimation(AnimationType::Attack);
    EXPECT_FALSE(player->IsPlaying(&attack.up));
}

TEST_F(AnimationModuleTest, AWalkBeginsWithTheImpactOfItsEffect) {
    hero->moveStartEffect.animation = attack;
    // A negative delay lets the clip begin before the walk. The hero still stands in his cell
    // after 0.3 s and has left it after 0.5 s, as the lead is 0.4 s.
    hero->moveStartEffect.animationDelay = -0.4f;
    hero->Start(hero->MoveTo({5, 1}));
    RunSeconds(0.3);
    EXPECT_TRUE(player->IsPlaying(&attack.down));
    EXPECT_EQ(hero->Owner().transform.LocalPosition(), grid->LocalPointForCell({1, 1}));
    RunSeconds(0.2);
    EXPECT_NE(hero->Owner().transform.LocalPosition(), grid->LocalPointForCell({1, 1}));
}

TEST_F(AnimationModuleTest, StoppingAWalkEndsItsClip) {
    RoutineHandle walk = hero->Start(hero->MoveTo({5, 1}));
    RunSeconds(0.2);
    EXPECT_TRUE(player->IsPlaying(&move.down));
    // The walk is cut off from outside in the middle of the way, so the return to idle can't
    // depend on reaching the last cell.
    walk.Stop();
    EXPECT_TRUE(player->IsPlaying(&idle.down));
}

TEST_F(AnimationModuleTest, AHitInterruptsAWalkButDoesntEndIt) {
    // At one cell a second he turns the corner after 1 s and arrives after 2 s. The first hit at
    // 0.3 s covers the walk until 0.55 s, and the second at 1.9 s until 2.15 s. The looks at 0.6
    // s, 1.2 s and 2.2 s thus find him walking, walking upwards and standing.
    hero->Start(hero->MoveAlongPath({{1, 1}, {2, 1}, {2, 2}}, grid->cellSize));
    RunSeconds(0.3);
    hero->ReceiveAttack({.damage = 1});
    RunSeconds(0.1);
    EXPECT_TRUE(player->IsPlaying(&hit.down));
    RunSeconds(0.2);
    EXPECT_TRUE(player->IsPlaying(&move.down));
    RunSeconds(0.6);
    EXPECT_TRUE(player->IsPlaying(&move.up)) << "around the corner";
    RunSeconds(0.7);
    hero->ReceiveAttack({.damage = 1});
    RunSeconds(0.3);
    EXPECT_TRUE(player->IsPlaying(&idle.up)) << "he has arrived meanwhile";
}

TEST_F(AnimationModuleTest, HitsAndDeathsAreSeen) {
    hero->WasSpawnedBy(*hero);
    EXPECT_TRUE(player->IsPlaying(&spawn.down));
    // A probe only asks what an attack would do, so it mustn't be seen.
    hero->ReceiveAttack({.damage = 1, .isProbe = true});
    EXPECT_FALSE(player->IsPlaying(&hit.down));
    hero->ReceiveAttack({.damage = 1});
    EXPECT_TRUE(player->IsPlaying(&hit.down));

    bool isStill = false;
    // The listener looks at the player at the moment of destruction, because afterwards there is
    // no module left to ask.
    const TestListener witness(hero->Hitpoints()->OnDeathDestroy, [&](HitpointsModule& module) {
        isStill = !module.Get<SpriteAnimationPlayer>()->IsPlaying();
    });
    // While the lock is held, the hero has no hitpoints left (3 - 1 - 2) but waits in his death
    // idle, however long that takes. Releasing it starts the death clip, whose 12 frames put the
    // destruction between 0.9 s and 1.1 s later.
    std::optional<DeathLock::Hold> lock(std::in_place);
    hero->ReceiveAttack({.damage = 2});
    EXPECT_TRUE(player->IsIdle(&deathIdle.down));
    RunSeconds(2);
    lock.reset();
    EXPECT_TRUE(player->IsPlaying(&death.down));
    RunSeconds(0.9);
    EXPECT_TRUE(hero) << "its death takes a second";
    RunSeconds(0.2);
    EXPECT_FALSE(hero);
    EXPECT_TRUE(isStill) << "its last picture must not be the first one of the clip";
}

TEST_F(AnimationModuleTest, AnEffectComesIntoTheCellOrASoundIsHeard) {
    AudioGroup group;
    AudioClip tone(44100, {std::vector<float>(44100)});
    SoundDef sound;
    sound.mixerGroup = &group;
    sound.items.emplace_back().clip = &tone;
    Object& sparks = Object::Create("Sparks");
    sparks.SetActive(false);
    auto& effects = *grid->Owner().Find("Effects");
    // With both an object and a sound given, the object appears in the hero's cell and the sound
    // stays silent. The sound is heard when it comes alone.
    Module().PlayAnimation({.instantiate = &sparks, .sound = &sound});
    EXPECT_FALSE(Sound::IsPlaying(Module(), &sound));
    ASSERT_EQ(effects.Children().size(), 1u);
    EXPECT_EQ(effects.Children()[0]->transform.LocalPosition(), grid->LocalPointForCell({1, 1}));
    Module().PlayAnimation({.sound = &sound});
    EXPECT_TRUE(Sound::IsPlaying(Module(), &sound));
}

TEST_F(AnimationModuleTest, EffectsPlayClipsAtTheirTime) {
    // Nine frames last 0.75 s against 0.5 s for the front clip. The end is reckoned from the
    // longer of the two: 0.75 - 0.25 = 0.5.
    Clip longer{9};
    AnimationEffect effect;
    effect.animation = {&attack.down, &longer};
    effect.animationDelay = -0.25f;
    const EffectTiming timing = Dovarozuv::Perform(effect, Module());
    EXPECT_FLOAT_EQ(timing.lead, 0.25f);
    EXPECT_FLOAT_EQ(timing.end, 0.5f) << "it takes as long as from behind";
    EXPECT_TRUE(player->IsPlaying(&attack.down));

    // The same effect on the element instead of its module is reported as an error that names the
    // type it got.
    Dovarozuv::Perform(effect, *hero);
    EXPECT_NE(TakeErrors().find("target is not an AnimationModule (got MovingElement)"), std::string::npos);
}

TEST_F(AnimationModuleTest, BurningToDeathPlaysNoHitClip) {
    hero->flammable = true;
    // Without this the hero would be destroyed after the clip, and there would be no player left
    // to ask.
    hero->Hitpoints()->destroyOnDeath = false;
    // The blow alone would leave 2 of the 3 hitpoints and call for the hit clip. The fire kills
    // within the same call, so the death clip has to win.
    hero->ReceiveAttack({.damage = 1, .damageType = DamageType::Ignite});
    EXPECT_TRUE(player->IsPlaying(&death.down)) << "catching fire has hurt more than the blow";
    RunSeconds(2);
    EXPECT_FALSE(player->IsPlaying()) << "he stays lying";
}

}  // namespace
}  // namespace quib
