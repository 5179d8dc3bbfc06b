#pragma once

namespace quib {

/// Who looks what will become of it would learn whom it hides. So nothing is known of it before it is opened.
class IHidingPlace {
public:
    virtual ~IHidingPlace() = default;
};

}  // namespace quib
