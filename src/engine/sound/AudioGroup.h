#pragma once

#include <string>

#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

/// Sounds that are made louder and softer together. Groups stand in a tree: each is a file that names the one
/// it is a part of.
///
///     {"class": "AudioGroup", "parent": "sounds/all.json", "volume": -3, "parameter": "musicVolume"}
class AudioGroup : public Asset {
public:
    Ref<AudioGroup> parent;
    float volume = 0;  // in decibels
    std::string
        parameter;  // the name under which the game may change it further, as Mixer::SetParameter does

protected:
    void OnLoaded() override;

private:
    BOOST_DESCRIBE_CLASS(AudioGroup, (Asset), (parent, volume, parameter), (), ())
};

}  // namespace engine
