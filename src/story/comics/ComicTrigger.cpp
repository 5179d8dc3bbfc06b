/*
 * Hands its comic to PlayComic on the first frame, to close when it ends.
 */
#include "story/comics/ComicTrigger.h"

#include "engine/data/Describe.h"
#include "game/flow/ComicPlayer.h"

namespace quib {

REGISTER_COMPONENT(ComicTrigger)

void ComicTrigger::OnFirstFrame() {
    PlayComic(comicToLoadOnStart, ComicPlayer::After::Closes);
}

}  // namespace quib
