#pragma once

namespace engine {

/// For components that load files when they wake. A scene wakes in one frame; what it reads before takes as
/// many as it needs.
class LoadsAhead {
public:
    /// When the component's file has been read and connected. It sleeps still, and changes nothing.
    virtual void LoadAhead() const = 0;

protected:
    ~LoadsAhead() = default;
};

}  // namespace engine
