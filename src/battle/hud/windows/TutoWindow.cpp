#include "battle/hud/windows/TutoWindow.h"

#include "battle/hud/ComesAndGoes.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/UiRect.h"

namespace quib {

REGISTER_COMPONENT(TutoWindow)

void TutoWindow::ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) {
    if (tutoWindow.empty()) return Clear();
    const Ref<Object>* wanted = windows.Find(std::string(tutoWindow));
    if (!wanted)
        LogError("Unknow tuto window : {0}", tutoWindow);
    else if (!*wanted)
        LogInfo("Missing tuto window : {0}", tutoWindow);
    if (wanted) currentTW = *wanted;
    if (!currentTW) return Clear();
    for (const auto& [topic, window] : windows)
        if (window && window != currentTW) window->SetActive(false);
    Place(backgroundActive);
    currentTW->SetActive(true);
    if (background) background->SetActive(backgroundActive);
}

void TutoWindow::Place(bool backgroundActive) {
    if (!book) return;
    const Ref<Object>& place = backgroundActive ? overBackground : besideField;
    if (place && book->Parent() != place) {
        book->SetActive(false);  // it drops in anew
        book->SetParent(place.Get());
    }
    OnFrame();
    ComesAndGoes::Show(*book, true);
}

bool TutoWindow::IsBesideField() const {
    return book && currentTW && book->Parent() == besideField;
}

/// The place may change its size, on a phone that is turned.
void TutoWindow::OnFrame() {
    if (!book || !book->Parent()) return;
    const float scale = UiRect::Of(*book->Parent()).LocalRect().size.x / UiRect::Of(*book).LocalRect().size.x;
    book->transform.SetLocalScale(glm::vec3(scale));
}

/// The book leaves with its last page.
void TutoWindow::Clear() {
    if (book) ComesAndGoes::Show(*book, false);
    if (background) background->SetActive(false);
    currentTW = nullptr;
}

void TutoWindow::OnDisabled() {
    Clear();
    if (book) book->SetActive(false);
}

}  // namespace quib
