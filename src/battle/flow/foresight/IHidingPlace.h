#pragma once

namespace quib {

/// Its fate would give away who hides in it. So none is told before it is opened.
class IHidingPlace {
public:
    virtual ~IHidingPlace() = default;
};

}  // namespace quib
