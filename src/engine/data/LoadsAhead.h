#pragma once

namespace engine {

/// For components that load files when they wake. A whole scene wakes in one frame, but loading ahead may
/// take as many frames as it needs.
class LoadsAhead {
public:
    /// Called when the component's file is read and its references connected. The component still sleeps.
    virtual void LoadAhead() const = 0;

protected:
    ~LoadsAhead() = default;
};

}  // namespace engine
