#pragma once

namespace quib {

/// An element whose fate would reveal who hides in it, so none is shown until it is opened.
class IHidingPlace {
public:
    virtual ~IHidingPlace() = default;
};

}  // namespace quib
