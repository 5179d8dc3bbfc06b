/*
 * Finds patterns by preset or by name, and names by pattern, and keeps a list of loaded libraries
 * in the current World. Play and Stop look up the preset and leave the rest to Rumbler, which
 * ignores null, so a preset without a pattern does nothing.
 */
#include "input/haptics/RumbleLibrary.h"

#include <boost/algorithm/string/predicate.hpp>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(RumbleLibrary)

namespace {

struct LoadedLibraries : WorldPart {
    std::vector<Ref<RumbleLibrary>> all;
};

}  // namespace

void RumbleLibrary::OnLoaded() {
    World::Current().Part<LoadedLibraries>().all.emplace_back(this);
}

std::vector<RumbleLibrary*> RumbleLibrary::GetLibraries() {
    std::vector<RumbleLibrary*> loaded;
    // Entries are not removed from the list, so references that have become empty are skipped
    // here.
    for (const Ref<RumbleLibrary>& library : World::Current().Part<LoadedLibraries>().all)
        if (library) loaded.push_back(library.Get());
    return loaded;
}

RumblePattern* RumbleLibrary::GetPreset(Preset preset) const {
    switch (preset) {
        case Preset::Selection: return selection.Get();
        case Preset::Success: return success.Get();
        case Preset::Warning: return warning.Get();
        case Preset::Error: return error.Get();
        case Preset::LightImpact: return lightImpact.Get();
        case Preset::MediumImpact: return mediumImpact.Get();
        case Preset::HeavyImpact: return heavyImpact.Get();
        case Preset::RigidImpact: return rigidImpact.Get();
        case Preset::SoftImpact: return softImpact.Get();
        case Preset::None: break;
    }
    return nullptr;
}

RumblePattern* RumbleLibrary::GetPreset(std::string_view name) const {
    // Otherwise an empty name would match a custom preset that has no name yet.
    if (name.empty()) return nullptr;
    // The first match decides, even if its pattern is null; the standard presets are then not
    // searched.
    for (const CustomPreset& custom : patterns)
        if (boost::iequals(custom.name, name)) return custom.pattern.Get();
    // The number of a preset works as well as its name: "heavyimpact" and "7" both give
    // heavyImpact, unless a custom preset has that name.
    for (const EnumValue& preset : ValuesOf<Preset>())
        if (boost::iequals(preset.name, name) || std::to_string(preset.value) == name)
            return GetPreset(Preset(preset.value));
    return nullptr;
}

void RumbleLibrary::Play(Preset preset, float strengthFactor, float frequencyFactor) const {
    Rumbler::Play(GetPreset(preset), strengthFactor, frequencyFactor);
}

void RumbleLibrary::Stop(Preset preset) const {
    Rumbler::Stop(GetPreset(preset));
}

std::string_view RumbleLibrary::NameOfPatternInLibrary(const RumblePattern& pattern) const {
    for (const CustomPreset& custom : patterns)
        if (custom.pattern == &pattern) return custom.name;
    // Preset::None gives null, which never equals the address of a pattern.
    for (const EnumValue& preset : ValuesOf<Preset>())
        if (GetPreset(Preset(preset.value)) == &pattern) return preset.name;
    return {};
}

}  // namespace quib
