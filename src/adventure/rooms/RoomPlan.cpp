/*
 * Fills a plan from JSON text; if the text can't be read, the plan keeps its default values.
 */
#include "adventure/rooms/RoomPlan.h"

#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/frame/World.h"

namespace quib {

RoomPlan RoomPlan::Read(const std::string& path) {
    RoomPlan plan;
    if (const auto text = World::Current().assets.ReadText(path))
        FromJson(plan, *text, path, UnknownFields::Reported);
    return plan;
}

}  // namespace quib
