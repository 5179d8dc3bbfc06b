#pragma once

#include "core/Engine.h"

namespace quib {

class LevelNeeds;

/// An element that makes no sense by itself: a switch needs something to switch, a boss the places where he
/// lands. When a level starts, the element reports what is missing, and level designers read it in the log:
///
///     void Lamp::ReportNeeds(LevelNeeds& needs) const {
///         needs.Sender<TriggerSignal>(*this);
///         needs.Require(brightness > 0, "it is dark even when it is on");
///     }
class IHasNeeds {
public:
    virtual void ReportNeeds(LevelNeeds& needs) const = 0;

protected:
    ~IHasNeeds() = default;
};

}  // namespace quib
