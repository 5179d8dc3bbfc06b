#include "adventure/rooms/RoomPlan.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(RoomPlan)

}  // namespace quib
