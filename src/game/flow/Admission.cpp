/*
 * Decides whether a battle level or a room may be loaded, through a chain of checks that stops at
 * the first failure, so a refusal gives one reason. GameManager asks here before it starts the
 * routine that loads the place.
 */
#include "game/flow/Admission.h"

#include "engine/log/Log.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"

namespace quib {

bool MayPlay(const BattleLevel& level) {
    const std::string name = level.Name();
    // An empty path is tested before the scene, or it would be reported as a missing scene ''. A
    // level without a chapter skips the chapter test.
    return Check(!level.blueprint.path.empty(), "LoadLevel: Blueprint scene path null or empty ({0})",
                 name) &&
           Check(level.blueprint.IsSet(), "Cannot load level {0}: There is no scene '{1}'", name,
                 level.blueprint.path) &&
           Check(!level.chapter || !level.chapter->IsLocked(), "Cannot load level {0}: Chapter is locked",
                 name) &&
           Check(!level.IsLocked(), "Cannot load level {0}: Level is locked", name);
}

bool MayEnter(const RoomAsset& room) {
    return Check(!room.roomScene.path.empty(), "LoadRoom: Room scene path null or empty ({0})",
                 room.Name()) &&
           Check(room.roomScene.IsSet(), "Cannot load room {0}: There is no scene '{1}'", room.Name(),
                 room.roomScene.path) &&
           Check(!room.IsLocked(), "Cannot load room {0}: Room is locked", room.Name());
}

}  // namespace quib
