#pragma once

#include "core/data/Flags.h"

namespace quib {

/// What a tool that prepares builds may do with an option. A class of options names its own:
///
///     static constexpr auto Capabilities = OptionCapabilities::PresetOptionOnly;
enum class OptionCapabilities {
    None = 0,

    HasAssociatedFeature = 1,  // code that a build can leave out together with the option
    CanIncludeOption = 2,
    ConfiguresBuild = 4,
    CanPlayInEditor = 8,
    ExecuteInEditMode = 16,

    PresetDefault = CanIncludeOption | ConfiguresBuild | CanPlayInEditor,
    PresetWithFeature = PresetDefault | HasAssociatedFeature,
    PresetOptionOnly = CanIncludeOption | CanPlayInEditor,
};
constexpr void IsSetOfFlags(OptionCapabilities) {}

template <class AnyOption>
constexpr OptionCapabilities CapabilitiesOf() {
    if constexpr (requires { AnyOption::Capabilities; })
        return AnyOption::Capabilities;
    else
        return OptionCapabilities::PresetDefault;
}

}  // namespace quib
