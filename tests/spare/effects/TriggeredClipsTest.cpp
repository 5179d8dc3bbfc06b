/*
 * Checks how triggers and flags choose the clip an object shows, and how a preview holds a clip at
 * one moment. Each test starts with a copy of a button from JSON, whose clips each put it at an x
 * of their own. Tests set triggers, then call Shown, which runs a frame and reads the clip from
 * the position. Time therefore moves on with each look.
 */
#include "spare/effects/TriggeredClips.h"

#include "engine/FileTest.h"
#include "engine/animation/Animator.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "spare/effects/ClipPreview.h"

namespace engine {
namespace {

class TriggeredClipsTest : public FileTest {
protected:
    TriggeredClipsTest() {
        int place = 0;
        // calm holds x at 0, sink at 1, flash at 2 and glow at 3, the order Shown relies on.
        for (const char* name : {"calm", "sink", "flash", "glow"})
            Write(std::string(name) + ".json",
                  R"({"class": "SpriteClip", "frames": 6, "curves": [{"field": "position",
                "vectors": [[)" +
                      std::to_string(place++) + ", 0]]}]}");
        Write("button.json",
              R"({"name": "Button", "components": [{"class": "TriggeredClips", "start": "calm.json",
            "clips": [{"trigger": "pressed", "clip": "sink.json"}, {"trigger": "glowing", "clip": "glow.json"},
                      {"trigger": "performed", "clip": "flash.json", "playsToEnd": true}]}]})");
        button = &Copy(*Assets::Get<Object>("button.json"));
        triggers = button->Get<TriggeredClips>();
    }

    /// The clip that shows after a frame.
    std::string Shown() {
        // Triggers and flags take effect in a frame, so one has to pass before the position is
        // read.
        RunFrames(1);
        static const char* const names[] = {"calm", "sink", "flash", "glow"};
        return names[int(button->transform.LocalPosition().x)];
    }

    Ref<Object> button;
    Ref<TriggeredClips> triggers;
};

TEST_F(TriggeredClipsTest, ATriggerIsUsedUpOnce) {
    EXPECT_EQ(Shown(), "calm");
    triggers->SetTrigger("pressed");
    EXPECT_EQ(Shown(), "sink");
    RunSeconds(1);
    EXPECT_EQ(Shown(), "sink");  // until the next trigger

    // performed plays to its end, so the later triggers have to wait. The unknown one is ignored
    // and pressed is withdrawn, which leaves glowing to follow.
    triggers->SetTrigger("performed");
    triggers->SetTrigger("unknown");
    triggers->SetTrigger("pressed");
    triggers->SetTrigger("glowing");
    triggers->ResetTrigger("pressed");
    EXPECT_EQ(Shown(), "flash");
    RunSeconds(0.3);
    EXPECT_EQ(Shown(), "flash");
    // 0.3 s falls short of 0.417 s; 0.4 s and the frames run by Shown go past it.
    RunSeconds(0.1);  // the clip lasts 5/12 s
    EXPECT_EQ(Shown(), "glow");
}

TEST_F(TriggeredClipsTest, AFlagHolds) {
    triggers->SetFlag("glowing", true);
    EXPECT_EQ(Shown(), "glow");
    // Unlike a used trigger, a lowered flag brings back the start clip.
    triggers->SetFlag("glowing", false);
    EXPECT_EQ(Shown(), "calm");
    // Raised and lowered between two frames, a flag leaves no trace.
    triggers->SetFlag("glowing", true);
    triggers->SetFlag("glowing", false);
    EXPECT_EQ(Shown(), "calm");
}

TEST_F(TriggeredClipsTest, StartsAnewWithItsObjectUnlessTheAnimatorKeepsItsState) {
    for (bool keepsState : {false, true}) {
        button->Get<Animator>()->keepsState = keepsState;
        triggers->SetTrigger("pressed");
        EXPECT_EQ(Shown(), "sink");
        button->SetActive(false);
        // Frames pass while the button is inactive, so a kept state has to last through them.
        RunFrames(3);
        button->SetActive(true);
        EXPECT_EQ(Shown(), keepsState ? "sink" : "calm");
    }
}

TEST_F(TriggeredClipsTest, APreviewHoldsAClipAtOneMoment) {
    Write("slide.json", R"({"class": "SpriteClip", "frames": 6, "curves": [
        {"field": "position", "vectors": [[0, 0], [5, 0]]}]})");
    Object& figure = Object::Create("Figure");
    auto& preview = figure.Add<quib::ClipPreview>();
    EXPECT_EQ(TakeErrors(), "Could not find animator as child of Figure\n");
    figure.Add<Animator>();
    // The preview looked for an Animator when it was added; enabling it again makes it look once
    // more.
    preview.SetEnabled(false);
    preview.SetEnabled(true);
    preview.clip = Assets::Get<SpriteClip>("slide.json");
    // The curve covers 0 to 5 in five frame steps, so x equals the frame number. Going back to 0
    // shows that the time is set and does not run on.
    for (float middle : {2.5f, 0.0f}) {
        preview.time = middle / 12;  // the clip has 12 frames a second
        RunSeconds(0.3);
        EXPECT_NEAR(figure.transform.LocalPosition().x, middle, 0.01f);
    }
}

}  // namespace
}  // namespace engine
