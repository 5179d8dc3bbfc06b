/*
 * Registers TestView in one place, as several files include its header.
 */
#include "story/script/ScriptTest.h"

namespace quib {
REGISTER_COMPONENT(TestView)
}
