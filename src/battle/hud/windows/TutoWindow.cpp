#include "battle/hud/windows/TutoWindow.h"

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
    const Ref<Object> next = wanted ? *wanted : currentTW;
    if (currentTW && currentTW != next) currentTW->SetActive(false);
    currentTW = next;
    if (!currentTW) return Clear();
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
    book->SetActive(true);
}

bool TutoWindow::IsBesideField() const {
    return book && book->IsActive() && book->Parent() == besideField;
}

/// The place may change its size, on a phone that is turned.
void TutoWindow::OnFrame() {
    if (!book || !book->Parent()) return;
    const float scale = UiRect::Of(*book->Parent()).LocalRect().size.x / UiRect::Of(*book).LocalRect().size.x;
    book->transform.SetLocalScale(glm::vec3(scale));
}

void TutoWindow::Clear() {
    for (const Ref<Object>& shown : {currentTW, book, background})
        if (shown) shown->SetActive(false);
    currentTW = nullptr;
}

}  // namespace quib
