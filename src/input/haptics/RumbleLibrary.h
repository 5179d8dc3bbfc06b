#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "input/haptics/RumblePattern.h"

namespace quib {

/// How the usual things feel, so that the same always feels the same:
///
///     InputManager::Rumble(RumbleLibrary::Preset::HeavyImpact);
class RumbleLibrary : public Asset {
public:
    enum class Preset {
        None,
        Selection,
        Success,
        Warning,
        Error,
        LightImpact,
        MediumImpact,
        HeavyImpact,
        RigidImpact,
        SoftImpact
    };
    BOOST_DESCRIBE_NESTED_ENUM(Preset, None, Selection, Success, Warning, Error, LightImpact, MediumImpact,
                               HeavyImpact, RigidImpact, SoftImpact)

    struct CustomPreset {
        std::string name;
        Ref<RumblePattern> pattern;

        BOOST_DESCRIBE_CLASS(CustomPreset, (), (name, pattern), (), ())
    };

    /// None if there is no such one.
    RumblePattern* GetPreset(Preset preset) const;
    /// The custom ones come first. Case doesn't matter.
    RumblePattern* GetPreset(std::string_view name) const;

    void Play(Preset preset, float strengthFactor = 1) const;
    void Stop(Preset preset) const;

    bool Contains(const RumblePattern& pattern) const { return !NameOfPatternInLibrary(pattern).empty(); }
    /// Empty if it isn't in here.
    std::string_view NameOfPatternInLibrary(const RumblePattern& pattern) const;

    Ref<RumblePattern> selection, success, warning, error;
    Ref<RumblePattern> lightImpact, mediumImpact, heavyImpact, rigidImpact, softImpact;
    std::vector<CustomPreset> patterns;

private:
    BOOST_DESCRIBE_CLASS(RumbleLibrary, (Asset),
                         (selection, success, warning, error, lightImpact, mediumImpact, heavyImpact,
                          rigidImpact, softImpact, patterns),
                         (), ())
};

}  // namespace quib
