/*
 * Keeps the phone's Vibrator in the current World, so Main returns what SetCurrent last stored
 * there.
 */
#include "input/haptics/Vibrator.h"

#include "engine/frame/World.h"

namespace quib {

namespace {

struct PhoneMotor : WorldPart {
    Ref<Vibrator> vibrator;
};

// Returns a reference, so that SetCurrent can assign through it.
Ref<Vibrator>& OfThisPhone() {
    return World::Current().Part<PhoneMotor>().vibrator;
}

}  // namespace

Vibrator* Vibrator::Main() {
    return OfThisPhone().Get();
}

void Vibrator::SetCurrent(Vibrator* value) {
    OfThisPhone() = value;
}

}  // namespace quib
