/*
 * Opens the comic menu, creates an instance of the wanted comic in it and starts its reading
 * routine. OnFrame watches that routine and, once it has ended, decides when the last picture may
 * go. Closing the menu leads to Forget through MenuIsGone, which destroys the instance. So
 * currentComic marks a comic being read, while shown outlasts the reading.
 */
#include "story/comics/ComicManager.h"

#include <limits>

#include "core/objects/Containers.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/UiImage.h"
#include "game/flow/GameManager.h"
#include "story/comics/ComicProcessor.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(ComicManager)
REGISTER_CALL(ComicManager, NextImg)

void ComicManager::OnEnabled() {
    // OnEnabled can run again, and a second connection would advance the comic twice per press.
    hookup.Clear();
    hookup.Connect(continueAction, "continue").ToPerformed(this, &ComicManager::ContinuePerformed);
    if (!menu) return;
    if (MenuManager* menus = MenuManager::Instance()) menus->Register(*menu);
    WhileEnabled(menu->OnBeforeDeactivation, &ComicManager::MenuIsGone);
}

RoutineHandle ComicManager::Play(Ref<Object> comic, After newAfter) {
    MenuManager* menus = MenuManager::Instance();
    if (!comic || !menus || !menu) return {};
    Forget();
    menus->Open(MenuId::Comic);
    // Read before the instance exists, since it decides which container the instance goes into.
    const auto* wanted = comic->Get<ComicProcessor>();
    const bool isWide = wanted && wanted->noGlobalSafeArea;
    comicContainer->SetActive(!isWide);
    unsafeComicContainer->SetActive(isWide);
    shown = &Containers::CreateInstance(*comic, isWide ? unsafeComicContainer.Get() : comicContainer.Get());
    currentComic = shown->Get<ComicProcessor>();
    // Relies on the instance's OnEnabled having run, as that collects the frames.
    if (!currentComic || !currentComic->HasFrames()) {
        LogInfo("No comic found for {0}", comic->Name());
        Close(0);
        return {};  // nothing to wait for
    }
    if (background) {
        background->SetSprite(currentComic->backgroundSprite);
        background->SetColor(currentComic->backgroundColor);
    }
    after = newAfter;
    return currentComic->Start(currentComic->Read(), reading);
}

void ComicManager::NextImg() {
    if (currentComic) currentComic->NextImg();
}

void ComicManager::OnFrame() {
    if (!shown || reading.IsRunning()) return;
    const double now = World::Current().time.Exact(Clock::Unscaled);
    // Succeeds just in the first frame after the end, so endedAt is stamped once. If that is 10,
    // the menu closes after 11, unless the game is loading then.
    if (std::exchange(currentComic, nullptr)) endedAt = now;
    // Keep the last picture until the loading screen covers it, or close if nothing is loaded after all.
    constexpr double longestWait = 1;
    const GameManager* game = GameManager::Instance();
    const bool isCovered = game && game->IsLoading();
    if (after == After::Closes || (!isCovered && now > endedAt + longestWait)) Close(fadeOut);
}

void ComicManager::Close(float fadeDuration) {
    after = After::StaysOpen;
    // Together with StaysOpen, this keeps OnFrame from closing again while the menu fades out.
    endedAt = std::numeric_limits<double>::infinity();
    if (shown) AnnounceEnd(*shown);  // its music fades out with its last picture
    MenuManager* menus = MenuManager::Instance();
    // If the menu isn't open, no deactivation will call Forget, so it is called directly.
    if (menus && menu->IsOpen())
        menus->Close(MenuId::Comic, fadeDuration);
    else
        Forget();
}

void ComicManager::Forget() {
    currentComic = nullptr;
    if (shown) DestroyWithWarning(*shown);
    shown = nullptr;
}

}  // namespace quib
