/*
 * Leads the player through the frames of a comic. Read shows the first frame and then waits for
 * isOver. Taps arrive in NextImg, which drops them while a dialogue runs and otherwise passes them
 * to TakeStep. That does one thing per tap: complete a line, hit a breakable frame, show the next
 * picture or leave the frame. LeaveFrame shows the next frame or, after the last, sets isOver.
 * Locks and minimum times are measured on the scaled clock.
 */
#include "story/comics/ComicProcessor.h"

#include "engine/animation/Timeline.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"
#include "engine/ui/UiImage.h"
#include "game/catalog/ObjectDialogueReference.h"
#include "game/flow/DialoguePlayer.h"
#include "input/InputManager.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/Sound.h"
#include "story/comics/ComicFrame.h"
#include "story/comics/DialogInComic.h"

namespace quib {

REGISTER_COMPONENT(ComicProcessor)

static double Now() {
    return World::Current().time.Exact(Clock::Scaled);
}

void ComicProcessor::OnEnabled() {
    // Starts afresh, so that enabling the comic again doesn't list its frames twice.
    frames.clear();
    for (Object* child : Owner().Children()) {
        if (!child->Name().starts_with("frame")) continue;
        child->SetActive(false);
        frames.push_back(child);
    }
    // In front of the frames.
    if (continueButton) continueButton->SetSiblingIndex(int(Owner().Children().size()));
    HideContinueButton();
}

Routine ComicProcessor::Read() {
    if (frames.empty()) co_return;
    ShowFrame(0);
    co_await Until([&] { return isOver; });
}

void ComicProcessor::ShowFrame(size_t index) {
    // Frame() still means the previous frame here, so it has to be hidden before the index
    // changes.
    if (index > 0) Frame().SetActive(false);
    currentFrameIndex = index;
    Object& frame = Frame();
    currentFrameTime = lockedUntil = Now();
    bubble = nullptr;
    HideContinueButton();
    const bool isBroken = frame.Tag() == TAG_COMIC_BREAK_FRAME;
    // Starts at 1 because ShowImg(0) shows the first child anyway. The children of a break frame
    // keep their state, and ComicBreak takes care of the second image.
    for (size_t i = 1; i < frame.Children().size() && !isBroken; ++i)
        frame.Children()[i]->SetActive(false);
    frame.SetActive(true);
    currentFrame = frame.Get<ComicFrame>();
    if (currentFrame) {
        for (const Ref<SoundDef>& sound : currentFrame->playSounds)
            Sound::Play(*this, sound.Get());
        for (const Ref<SoundDef>& sound : currentFrame->stopSounds)
            Sound::Stop(*this, sound.Get());
    }
    if (isBroken) {
        lockedUntil += breaking.Begin(*this, breakSteps, frame);
        return;
    }
    if (frame.Tag() == TAG_COMIC_BATTLE_FRAME) lockedUntil += timeBeforeFrameSkippable;
    ShowImg(0);
    const auto* reference = frame.Get<ObjectDialogueReference>();
    if (frame.Tag() == TAG_COMIC_DIALOG_FRAME && reference)
        Start(PlayFramesDialogue(reference->dialogueReference), dialogue);
}

void ComicProcessor::ShowImg(size_t index) {
    currentImgIndex = index;
    Sound::Play(*this, imgSound.Get());
    if (index >= Frame().Children().size()) return;
    Object& img = *Frame().Children()[index];
    img.SetActive(true);
    if (auto* first = img.GetInChildren<DialogInComic>()) OnLineReady(*first);
}

void ComicProcessor::OnLineReady(DialogInComic& dialogInComic) {
    bubble = &dialogInComic;
    bubble->WriteLine();
}

Routine ComicProcessor::PlayFramesDialogue(DialogueReference reference) {
    co_await AwaitIfAny(PlayDialogue(reference, DialoguePlayer::Skip::Refused));
    // Not NextImg: this routine is still running at this point, so NextImg would ignore the call.
    TakeStep();
}

bool ComicProcessor::HasMoreImgs() const {
    // With 3 children, index 1 has one more to come (2 < 3) and index 2 has none. A battle frame
    // shows just its first child.
    return Frame().Tag() != TAG_COMIC_BATTLE_FRAME && currentImgIndex + 1 < Frame().Children().size();
}

bool ComicProcessor::IsTooEarly() const {
    // Holds back leaving the frame, not its further pictures. Without a ComicFrame there is no
    // minimum.
    return currentFrame && Now() < currentFrameTime + currentFrame->minimumTime;
}

bool ComicProcessor::IsTyping() const {
    return bubble && bubble->IsTyping();
}

void ComicProcessor::NextImg() {
    if (!dialogue.IsRunning()) TakeStep();
}

void ComicProcessor::TakeStep() {
    HideContinueButton();
    if (isOver || frames.empty()) return;
    // A tap during typing is used up by completing the line, even while the frame is locked.
    if (IsTyping()) return bubble->FinishTyping();
    if (Now() < lockedUntil) return;
    // IsOver holds in ordinary frames: it starts out true, and a break frame is left once it is
    // true again. A break frame without steps is over at once and continues like an ordinary one.
    if (!breaking.IsOver()) {
        lockedUntil = Now() + breaking.Tap(*this, breakSteps, Frame());
        if (breaking.IsOver()) LeaveFrame();
    } else if (HasMoreImgs()) {
        ShowImg(currentImgIndex + 1);
    } else if (!IsTooEarly()) {
        if (Frame().Tag() == TAG_COMIC_BATTLE_FRAME && endAnimation) endAnimation->Play();
        LeaveFrame();
    }
}

void ComicProcessor::LeaveFrame() {
    if (currentFrameIndex + 1 < frames.size()) return ShowFrame(currentFrameIndex + 1);
    // Lets Read finish. The last frame isn't hidden, so its picture remains.
    isOver = true;
    for (const Ref<SoundDef>& sound : stopPermanentSounds)
        AudioManager::Instance()->StopPermanentSound(sound.Get());
}

/// Rasterizes the pictures of the next frame ahead, because large ones take a moment. Assumes that they are
/// shown at the size of this one.
void ComicProcessor::PrepareNextFrame() const {
    if (currentFrameIndex + 1 >= frames.size()) return;
    const auto* shown = Frame().GetInChildren<UiImage>();
    const float size = shown && shown->GetSprite() ? shown->GetSprite()->LastSize() : 0;
    if (size <= 0) return;
    // The next frame is still inactive, so inactive images have to be included.
    for (const UiImage* image : frames[currentFrameIndex + 1]->AllInChildren<UiImage>(Include::All))
        if (image->GetSprite()) image->GetSprite()->Prepare(size);
}

void ComicProcessor::OnFrame() {
    if (isOver || frames.empty()) return;
    if (bubble) bubble->ShowIfDue();
    PrepareNextFrame();
    if (currentFrame && currentFrame->continueAutomatically) {
        // Once the minimum time is over, this runs in each frame. It also completes a line that is
        // still typing and brings the remaining pictures without a tap.
        if (!IsTooEarly()) NextImg();
        return;
    }
    const InputManager* input = InputManager::Main();
    const bool waitsForPress =
        Frame().Tag() != TAG_COMIC_DIALOG_FRAME && Frame().Tag() != TAG_COMIC_BATTLE_FRAME;
    if (continueButton && waitsForPress && input && input->UsingGamepad() &&
        Now() > lastInputTime + secondsBeforeContinueButton)
        continueButton->SetActive(true);
}

void ComicProcessor::HideContinueButton() {
    // Restarts the wait for the button: with 5 seconds, a tap at 20 keeps it hidden until after
    // 25.
    lastInputTime = Now();
    if (continueButton) continueButton->SetActive(false);
}

}  // namespace quib
