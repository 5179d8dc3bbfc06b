#include "app/QuickReader.h"

namespace quib {

REGISTER_COMPONENT(QuickReader)

}  // namespace quib
