/*
 * Turns a lesson's name into a page of the book and keeps that page fitting until the lesson ends.
 * ChangeTutoWindow picks the window and picture, Place hangs the book beside the field or over the
 * background, and OnFrame then fits its scale and hides it while nothing can be tried. They share
 * currentTW: while it is null there is no lesson, so Topic finds nothing and a click presses no
 * button.
 */
#include "battle/hud/windows/TutoWindow.h"

#include <algorithm>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/hud/windows/TutoWindowSwitcher.h"
#include "engine/animation/Timeline.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/UiRect.h"
#include "ui/layout/AnimatedVisibility.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(TutoWindow)

void TutoWindow::ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) {
    if (tutoWindow.empty()) return Clear();
    // "move-2" gives the topic "move" and the picture "2". Without a dash, both limits stop at the
    // end of the text: "move" is all topic and the picture is empty. Otherwise substr would start
    // past the end and throw.
    const size_t dash = std::min(tutoWindow.find('-'), tutoWindow.size());
    currentPicture = tutoWindow.substr(std::min(dash + 1, tutoWindow.size()));
    const Ref<Object>* wanted = windows.Find(std::string(tutoWindow.substr(0, dash)));
    if (!wanted)
        LogError("Unknow tuto window : {0}", tutoWindow);
    else if (!*wanted)
        LogInfo("Missing tuto window : {0}", tutoWindow);
    // An unknown topic leaves the former window current, while a known one without an object ends
    // the lesson.
    if (wanted) currentTW = *wanted;
    if (!currentTW) return Clear();
    for (const auto& [topic, window] : windows)
        if (window && window != currentTW) window->SetActive(false);
    Place(backgroundActive);
    // This works before the window is active, because the switcher remembers the name and applies
    // it in OnEnabled.
    if (auto* pictures = currentTW->Get<TutoWindowSwitcher>()) pictures->ShowOnly(currentPicture);
    currentTW->SetActive(true);
    if (background) background->SetActive(backgroundActive);
}

void TutoWindow::Place(bool backgroundActive) {
    if (!book) return;
    const Ref<Object>& place = backgroundActive ? overBackground : besideField;
    // A book that already lies in the right place stays as it is, so turning to another page
    // doesn't make it drop in again.
    if (place && book->Parent() != place) {
        book->SetActive(false);  // so that it drops in again
        book->SetParent(place.Get());
    }
    // Gives the book its scale and visibility now instead of a frame later.
    OnFrame();
}

bool TutoWindow::IsBesideField() const {
    return book && currentTW && book->Parent() == besideField;
}

const std::string* TutoWindow::Topic() const {
    // Searches by window, so if topics share one, the first of them is returned.
    for (const auto& [topic, window] : windows)
        if (window && window == currentTW) return &topic;
    return nullptr;
}

Object* TutoWindow::ButtonFor(const std::string& topic) const {
    const Ref<Object>* button = places.Find(topic);
    return button && *button && (*button)->IsActiveInTree() ? button->Get() : nullptr;
}

void TutoWindow::OnPointerClick(const PointerEvent&) {
    // The page plays even if the input is locked or the topic has no button.
    if (auto* page = book ? book->GetInChildren<Timeline>() : nullptr) page->Play();
    const BattleUIElements* button = Topic() ? buttons.Find(*Topic()) : nullptr;
    Battleground* battle = Battleground::Main();
    if (!button || !battle || battle->IsInputLocked()) return;
    battle->activeElements.OnTriggered(*button);
    if (*button == BattleUIElements::SwitchPlayers && battle->Commander())
        battle->Commander()->CycleSelection();
}

/// While heroes and monsters act, the book would only cover them.
bool TutoWindow::CanBeTried() const {
    const MenuManager* menus = MenuManager::Instance();
    return !Battleground::Main() || Battle().CurrentPhase() == Phase::PlayerPlanification ||
           (menus && menus->CaptureInput());
}

/// No lesson outlives its level. The place may change its size when a phone is turned.
void TutoWindow::OnFrame() {
    // Without a battle, LevelStart stands in, which doesn't end the lesson.
    const Phase phase = Battleground::Main() ? Battle().CurrentPhase() : Phase::LevelStart;
    if (currentTW && (phase == Phase::LevelEnd || phase == Phase::Other)) Clear();
    if (!book || !book->Parent()) return;
    // Skipped once the lesson is over, so the book that Clear hides isn't shown again.
    if (currentTW) AnimatedVisibility::Show(*book, CanBeTried());
    // Only the width counts: a book 400 wide in a place 600 wide is scaled by 1.5.
    const float scale = UiRect::Of(*book->Parent()).LocalRect().size.x / UiRect::Of(*book).LocalRect().size.x;
    book->transform.SetLocalScale(glm::vec3(scale));
}

/// The book leaves with its last page.
void TutoWindow::Clear() {
    if (book) AnimatedVisibility::Show(*book, false);
    if (background) background->SetActive(false);
    currentTW = nullptr;
}

void TutoWindow::OnDisabled() {
    Clear();
    if (book) book->SetActive(false);
}

}  // namespace quib
