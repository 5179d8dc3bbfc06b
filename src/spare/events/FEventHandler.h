#pragma once

#include "core/events/FEvent.h"

namespace quib {

/// An FEvent that also says who fires it:
///
///     FEventHandler<DoorArgs> OnOpened;
///     OnOpened.Fire(this, {.width = 2});
template <class EventArgs>
using FEventHandler = FEvent<Tracked*, EventArgs>;

}  // namespace quib
