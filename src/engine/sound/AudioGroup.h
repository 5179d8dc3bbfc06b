#pragma once

#include <string>

#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

/// Sounds that are made louder and softer together. Groups form a tree: each file names its parent.
///
///     {"class": "AudioGroup", "parent": "sounds/all.json", "volume": -3, "parameter": "musicVolume"}
class AudioGroup : public Asset {
public:
    Ref<AudioGroup> parent;
    float volume = 0;       // in decibels
    std::string parameter;  // the name under which the game may change it: Mixer::SetParameter

protected:
    void OnLoaded() override;

private:
    BOOST_DESCRIBE_CLASS(AudioGroup, (Asset), (parent, volume, parameter), (), ())
};

}  // namespace engine
