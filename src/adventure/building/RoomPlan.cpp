/*
 * Fills a default plan from JSON; when no text is returned or it is empty, the defaults stay, such
 * as a size of 1920 by 1080.
 */
#include "adventure/building/RoomPlan.h"

#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

RoomPlan RoomPlan::Read(const std::string& path) {
    RoomPlan plan;
    const auto text = World::Current().assets.ReadText(path);
    if (text && Check(!text->empty(), "{0}: there is nothing in it", path))
        FromJson(plan, *text, path, UnknownFields::Reported);
    return plan;
}

}  // namespace quib
