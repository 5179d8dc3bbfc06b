#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "input/haptics/RumblePattern.h"

namespace quib {

/// Standard rumble patterns, so that the same things always feel the same:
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

    /// Null if there is none.
    RumblePattern* GetPreset(Preset preset) const;
    /// Searches custom presets first. Ignores case.
    RumblePattern* GetPreset(std::string_view name) const;

    void Play(Preset preset, float strengthFactor = 1, float frequencyFactor = 1) const;
    void Stop(Preset preset) const;

    /// All that are loaded, such as for a list of patterns to try out.
    static std::vector<RumbleLibrary*> GetLibraries();

    bool Contains(const RumblePattern& pattern) const { return !NameOfPatternInLibrary(pattern).empty(); }
    /// Empty if the library doesn't contain it.
    std::string_view NameOfPatternInLibrary(const RumblePattern& pattern) const;

    Ref<RumblePattern> selection, success, warning, error;
    Ref<RumblePattern> lightImpact, mediumImpact, heavyImpact, rigidImpact, softImpact;
    std::vector<CustomPreset> patterns;

protected:
    void OnLoaded() override;

private:
    BOOST_DESCRIBE_CLASS(RumbleLibrary, (Asset),
                         (selection, success, warning, error, lightImpact, mediumImpact, heavyImpact,
                          rigidImpact, softImpact, patterns),
                         (), ())
};

}  // namespace quib
