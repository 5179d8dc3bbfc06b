/*
 * Types dialogue lines into a speech bubble and keeps the speaker's head, name label, background
 * and continue arrow in step with them. RunLine either makes the window listen or passes the line
 * to ShowLine, which settles the look and then calls StartTyping. From there OnFrame advances the
 * typewriter until LineAnimationComplete, unless FinishTyping gets there first. The members
 * characterName, chosenType, shownHead and shownExpression outlive a line, so a later line
 * inherits whatever it doesn't set itself. The flag isTyping is set only while there is a text to
 * type into.
 */
#include "story/dialogue/DialogueWindow.h"

#include <algorithm>

#include "core/objects/ObjectExtensions.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/text/Markup.h"
#include "engine/text/Utf8.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "story/dialogue/DialogueAvatar.h"
#include "story/dialogue/DialogueCast.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

REGISTER_COMPONENT(DialogueWindow)

namespace {

// Speaker without a head or name label of its own. The line's dname attribute can supply both.
constexpr std::string_view somebody = "none";

bool EqualIgnoringCase(std::string_view one, std::string_view other) {
    // The casts to uint8_t matter: std::tolower is undefined for negative values, which the bytes
    // of non-ASCII letters have where char is signed.
    return std::ranges::equal(
        one, other, [](char a, char b) { return std::tolower(uint8_t(a)) == std::tolower(uint8_t(b)); });
}

/// The value of [name=value/] in a line; empty if there is none.
std::string ValueIn(const LineText& line, std::string_view name) {
    const LineAttribute* attribute = line.Find(name);
    if (!attribute) return "";
    // In [name=value/] the value is a property with the same name as the attribute, hence the
    // second search for it.
    const LineProperty* property = attribute->Find(name);
    const bool isSet = property && !property->text.empty();
    Check(isSet, "[{0}=NAME/] attribute is missing NAME property (on line {1})", name, line.text);
    return isSet ? property->text : "";
}

/// Converts a position that counts tags such as <b> to one that doesn't.
int WithoutTags(const std::string& text, int position) {
    // Steps over whole UTF-8 characters, so that the part cut off below never ends inside one.
    std::string_view rest = text;
    for (int i = 0; i < position && !rest.empty(); ++i)
        TakeCharacter(rest);
    MarkedText before;
    // Only the text before the position is parsed, and its visible characters are counted. In
    // "<b>Hi</b>", position 5 cuts off "<b>Hi", which gives 2.
    ReadMarkup(std::string_view(text).substr(0, text.size() - rest.size()), true, before);
    return int(before.characters.size());
}

// Removes the ruby tags, including the reading inside the opening one, but keeps the text between
// them: "<r=abc>X</r>" becomes "X". Other tags stay for the markup parser.
std::string WithoutRuby(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const size_t begin = std::min(text.find('<'), text.size());
        plain += text.substr(0, begin);
        text.remove_prefix(begin);
        const size_t end = text.find('>');
        const bool isRuby = text.starts_with("<r=") || text.starts_with("<ruby=") ||
                            text.starts_with("</r>") || text.starts_with("</ruby>");
        // A '<' that doesn't open a ruby tag is copied alone, and the rest of its tag follows as
        // plain text in the next round. At the end of the text this is 0, which ends the loop.
        const size_t taken = isRuby && end != text.npos ? end + 1 : std::min<size_t>(text.size(), 1);
        if (!isRuby) plain += text.substr(0, taken);
        text.remove_prefix(taken);
    }
    return plain;
}

}  // namespace

DialogueWindow::Position DialogueWindow::ParsePosition(std::string_view position) {
    // The limits leave out Undefined, Battle and Adventure, which aren't sides of the screen.
    for (const EnumValue& side : ValuesOf<Position>())
        if (side.value > 0 && side.value <= int(Position::Bottom) && EqualIgnoringCase(side.name, position))
            return Position(side.value);
    return Position::Undefined;
}

// Forgets the expression and bubble type of the previous character. It doesn't open the window,
// which happens when the next line is run; an empty name closes it.
void DialogueWindow::ChangeAvatar(std::string_view name) {
    characterName = name;
    shownExpression = "normal";
    shownHead = name == somebody ? "" : name;
    chosenType.clear();
    if (name.empty()) Clear();
}

bool DialogueWindow::IsSpokenBy(std::string_view name) const {
    // A window without a character matches no speaker, not even an empty name.
    return !characterName.empty() && EqualIgnoringCase(characterName, name);
}

bool DialogueWindow::IsVisible() const {
    return Owner().IsActiveInTree() && bubble && bubble->IsActive();
}

void DialogueWindow::ResetWindow() {
    Clear();
    if (!defaultCharacter.empty()) ChangeAvatar(defaultCharacter);
    // Must follow ChangeAvatar, which clears the chosen type.
    chosenType = defaultDialogType;
}

void DialogueWindow::Clear() {
    isTyping = false;
    characterName.clear();
    Show(small, false);
    Show(bubble, false);
    if (avatar) avatar->Hide();
    Owner().SetActive(false);
}

// Lines

void DialogueWindow::RunLine(const DialogueLine& line, LineAnswer finished) {
    const LineAttribute* speaker = line.text.Find("character");
    // Each path that doesn't type the line answers at once, so that this window doesn't hold up
    // the dialogue.
    if (!speaker) return finished();
    const std::string name = speaker->Find("name")->text;
    if (!IsSpokenBy(name)) {
        Listen();
        return finished();
    }
    // The line itself is const, so the speaker attribute is taken out of a copy.
    LineText text = line.text;
    text.Delete(*text.Find("character"));
    ShowLine(text, name);
    // Otherwise the answer is left to InterruptLine, so the line stays until the player moves on.
    // With "continue", the script goes on while the line is still being typed.
    if (text.Find("continue")) finished();
}

void DialogueWindow::Listen() {
    isTyping = false;
    Show(bubble, false);
    Show(small, false);
    // With size 0, or without a named character, the whole window is hidden instead of only its
    // bubble.
    const bool isSeen = listenerSize > 0 && !characterName.empty() && characterName != somebody;
    Owner().SetActive(isSeen);
    if (!isSeen || !avatar) return;
    avatar->Show(DialogueSystem::Instance()->Cast(), shownHead, shownExpression);
    avatar->Owner().transform.SetLocalScale(glm::vec3(listenerSize));
}

void DialogueWindow::ShowLine(const LineText& line, const std::string& speaker) {
    DialogueSystem& system = *DialogueSystem::Instance();
    Owner().SetActive(true);
    Show(small, false);
    // Undoes the smaller scale that Listen gives the avatar.
    if (avatar) avatar->Owner().transform.SetLocalScale(glm::vec3(1));

    const std::string displayName = ValueIn(line, "dname");
    // An unnamed speaker may be somebody else on each line, so the head is chosen anew from dname,
    // and the expression below falls back to "normal". A named character keeps the last
    // expression.
    if (speaker == somebody) shownHead = system.InCostume(displayName);
    if (const std::string expression = ValueIn(line, "expr"); !expression.empty())
        shownExpression = expression;
    else if (speaker == somebody)
        shownExpression = "normal";
    if (avatar) avatar->Show(system.Cast(), shownHead, shownExpression);

    // The type is remembered: after [window=spike/], later lines use "spike" too, until
    // ChangeAvatar or ResetWindow replaces it. Without a choice, the cast entry of the shown head
    // decides.
    if (const std::string type = ValueIn(line, "window"); !type.empty()) chosenType = type;
    ChangeDialogType(chosenType.empty() ? system.Cast().Find(shownHead).window : chosenType);
    if (HasAny(windowPosition, Position::Bottom | Position::Adventure)) SetTextMargin(system.TextMargin());
    SetLocalizedDialogName(displayName.empty() ? speaker : displayName);
    const std::string soundKey = ValueIn(line, "sprofile");
    // The voice comes from sprofile if given, else from the shown head, else from the speaker's
    // name.
    StartTyping(line, !soundKey.empty() ? soundKey : shownHead.empty() ? speaker : shownHead);
    system.LineAppeared(*this);
}

void DialogueWindow::ChangeDialogType(const std::string& type) {
    const Ref<Sprite>* sprite = backgrounds.Find(type);
    // An unknown type keeps the previous background, and the bubble is shown all the same.
    if (Check(sprite, "Unknown dialog window type : {0}", type) && background) background->SetSprite(*sprite);
    Show(bubble, true);
}

void DialogueWindow::SetLocalizedDialogName(const std::string& key) {
    if (!dialogName) return;
    const std::string* shown = World::Current().Part<Locales>().FindText("DialogNamesMapping", key);
    // A name without a translation is shown as it stands in the script.
    dialogName->SetText(shown && !shown->empty() ? *shown : key);
    Object& label = *dialogName->Owner().Parent();
    label.SetActive(!dialogName->Text().empty() && key != somebody);
    // Measured after the text is set, so that the label fits the new name: a preferred width of
    // 100 with a padding of 62 gives 162.
    UiRect::Of(label).SetLength(0, dialogName->Measure(0).preferred + labelPadding);
}

float DialogueWindow::ReadSpeed(const LineText& line) const {
    const TypingStyle& style = DialogueSystem::Instance()->Style();
    const LineAttribute* attribute = line.Find("tspeed");
    const LineProperty* speed = attribute ? attribute->Find("tspeed") : nullptr;
    if (!attribute) return style.dialogtypeSpeedNormal;
    // Named speeds come before numbers. A positive integer is used directly as letters per second,
    // and whatever else is given logs an error and falls back to the normal speed.
    const float named = speed ? style.SpeedNamed(speed->text) : 0;
    if (named > 0) return named;
    const bool isNumber = speed && speed->kind == LineProperty::Kind::Integer;
    if (isNumber && speed->number > 0) return speed->number;
    if (!speed || speed->text.empty() || (isNumber && speed->number == 0))
        LogError("[tspeed=VALUE/] attribute is missing VALUE property (on line {0})", line.text);
    else
        LogError("[tspeed=VALUE/] attribute have an invalid VALUE property (on line {0})", line.text);
    return style.dialogtypeSpeedNormal;
}

std::vector<Typewriter::Span> DialogueWindow::ReadSpans(const LineText& line) const {
    std::vector<Typewriter::Span> spans;
    for (const LineAttribute& attribute : line.attributes) {
        if (attribute.name != "ts" || attribute.length == 0) continue;
        const LineProperty* speed = attribute.Find("ts");
        const bool isValid = speed && speed->kind == LineProperty::Kind::Integer && speed->number > 0;
        if (!Check(
                isValid,
                "[ts=VALUE]TEXT[/ts] attribute have an invalid VALUE property. Must be integer. Text : {0}",
                line.text))
            continue;
        // The typewriter counts visible characters, so both ends are converted. In "<b>Oh</b> no",
        // a span over "no" has position 10 and length 2; the ends 10 and 12 become 3 and 5, so it
        // begins at 3 with length 2.
        const int begin = WithoutTags(line.text, attribute.position);
        const int end = WithoutTags(line.text, attribute.position + attribute.length);
        spans.push_back({begin, end - begin, speed->number});
    }
    return spans;
}

void DialogueWindow::StartTyping(const LineText& line, const std::string& soundKey) {
    const DialogueSystem& system = *DialogueSystem::Instance();
    if (!text) return;
    // Must come before Begin, which reads the parsed text from the layout.
    text->SetText(system.Furigana() ? line.text : WithoutRuby(line.text));
    const bool typesNow = useTypewriterEffect && !system.IsRefreshing();
    const Speaker& speaker = system.Cast().Find(soundKey);
    typewriter.Begin(text->Layout().ParsedText(), system.Style(),
                     {.lettersPerSecond = typesNow ? ReadSpeed(line) : 0,
                      .voice = speaker.voice,
                      .profileName = speaker.profileName,
                      .spans = ReadSpans(line)});
    text->SetVisibleCharacters(typewriter.Visible());
    // Has to precede LineAnimationComplete below, because it resets isArrowDue.
    HideContinueArrow();
    ShowHoldProgress(0);
    isTyping = true;
    // A line with nothing left to type completes here instead of waiting for a frame.
    if (typewriter.IsDone()) LineAnimationComplete();
}

void DialogueWindow::OnFrame() {
    // Asked again every frame, because whether a press can continue may change while the line
    // stands there.
    if (isArrowDue) Show(continueArrow, DialogueSystem::Instance()->CanBeContinued());
    if (!isTyping) return;
    // Unscaled time keeps the typing independent of the game's time scale.
    const float seconds = World::Current().time.Delta(Clock::Unscaled);
    for (const Ref<SoundDef>& sound :
         typewriter.Advance(seconds * DialogueSystem::Instance()->SpeedMultiplier()))
        Play(sound);
    ShowTyped();
    if (typewriter.IsDone()) LineAnimationComplete();
}

void DialogueWindow::ShowTyped() {
    text->SetVisibleCharacters(typewriter.Visible());
    // The small bubble repeats the same text, so it gets the same count, but only while it is
    // active. Whoever activates it must call this again.
    UiText* other = small && small->IsActive() ? small->GetInChildren<UiText>(Include::All) : nullptr;
    if (other) other->SetVisibleCharacters(typewriter.Visible());
}

void DialogueWindow::FinishTyping() {
    if (!isTyping) return;
    Play(typewriter.Finish());
    ShowTyped();
    LineAnimationComplete();
}

void DialogueWindow::LineAnimationComplete() {
    isTyping = false;
    isArrowDue = DialogueSystem::Instance()->LineIsComplete();
}

void DialogueWindow::Play(const Ref<SoundDef>& sound) {
    if (sound) Sound::Play(*this, sound.Get());
}

void DialogueWindow::InterruptLine(const DialogueLine&, LineAnswer finished) {
    FinishTyping();
    finished();
}

// The first press completes the text and the next one asks for the following line. While a line
// that can't be interrupted is typing, presses do nothing.
void DialogueWindow::UserRequestedViewAdvancement() {
    if (!isTyping)
        requestInterrupt();
    else if (DialogueSystem::Instance()->Interruptible())
        FinishTyping();
}

// Does both steps in one press, without asking whether the line is interruptible.
void DialogueWindow::UserRequestedImmediateViewAdvancement() {
    FinishTyping();
    requestInterrupt();
}

// Other parts

void DialogueWindow::HideContinueArrow() {
    // Without this, OnFrame could show the arrow again in the next frame.
    isArrowDue = false;
    Show(continueArrow, false);
}

void DialogueWindow::ShowHoldProgress(float part) {
    if (holdFill) holdFill->SetFillAmount(part);
}

void DialogueWindow::ToggleIcon(const Ref<Sprite>& sprite) {
    if (!icon) return;
    icon->SetSprite(sprite);
    icon->Owner().SetActive(bool(sprite));
}

void DialogueWindow::SetTextMargin(std::optional<float> margin) {
    if (!text) return;
    UiRect& place = UiRect::Of(text->Owner());
    const glm::vec2 min = place.OffsetMin(), max = place.OffsetMax();
    // Remembered before the first change, so that null can restore them. The right offset is
    // negative inside the bubble: -40 means a margin of 40.
    if (!initialMargins) initialMargins = {min.x, -max.x};
    const glm::vec2 margins = margin ? glm::vec2(*margin) : *initialMargins;
    place.SetOffsets({margins.x, min.y}, {-margins.y, max.y});
}

void DialogueWindow::TriggerAnimation(const std::string& trigger) {
    const auto* tracks = animations.Find(trigger);
    if (!tracks || !animation) return;
    // All animations share one timeline, so a new trigger cuts off the one still playing. Unknown
    // triggers are ignored above and leave it running.
    animation->Stop();
    animation->tracks = *tracks;
    animation->Play();
}

void DialogueWindow::ShowSmall(bool isShown) {
    if (!small || small->IsActive() == isShown) return;
    small->SetActive(isShown);
    // The typing may have gone on while the small bubble was hidden, so its visible characters
    // have to catch up.
    if (text) ShowTyped();
}

// Leaves isTyping alone, so OnFrame goes on typing into the small bubble. A window without one
// completes the line instead.
void DialogueWindow::MakeSmall() {
    HideContinueArrow();
    if (!small) return FinishTyping();
    const Ref<UiText> smallText = small->GetInChildren<UiText>(Include::All);
    if (smallText && text) smallText->SetText(text->Text());
    Show(bubble, false);
    if (avatar) avatar->Owner().SetActive(false);
    Show(small, true);
    // Only after the small bubble is active, since ShowTyped skips an inactive one.
    if (text) ShowTyped();
    if (auto* head = small->GetInChildren<DialogueAvatar>(Include::All))
        head->Show(DialogueSystem::Instance()->Cast(), shownHead, shownExpression);
}

}  // namespace quib
