/*
 * Every part subscribes its reset on construction to one event kept in the world, which BeginLevel
 * fires.
 */
#include "battle/grid/LevelPart.h"

namespace quib {
namespace {

struct LevelBeginnings : WorldPart {
    Multicast<> OnLevelBegins;
};

}  // namespace

LevelPart::LevelPart() {
    World::Current().Part<LevelBeginnings>().OnLevelBegins.Subscribe(this, &LevelPart::ResetLevelState);
}

void LevelPart::BeginLevel() {
    World::Current().Part<LevelBeginnings>().OnLevelBegins();
}

}  // namespace quib
