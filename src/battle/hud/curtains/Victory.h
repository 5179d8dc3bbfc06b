#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSnapshot.h"
#include "presentation/audio/SoundDef.h"
#include "ui/loading/UIWayToLevel.h"

namespace quib {

class SoundSourceBase;
struct FinishedPlayingArgs;
struct HitpointsDepletedEventArgs;
enum class Phase;

/// Celebrates when the level is won: a flag stands where the last monster went puff, the heroes cheer, and it
/// rains confetti. It belongs to the battle, as the interface may be hidden behind a dialogue at that moment.
class Victory : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ElementDied(const HitpointsDepletedEventArgs& fall);
    void PhaseChanged(Phase from, Phase to);
    /// Whatever comes after the level waits for the party.
    Routine BeforeLevelEnd();
    Routine Celebrate();
    void SoundIsOver(SoundSourceBase*, const FinishedPlayingArgs&);
    std::optional<glm::ivec2> PlaceForFlag() const;
    void ShowWay(UIWayToLevel::Way& way);

    Ref<Object> bunting;
    Ref<Object> flag;                                       // template, put into a cell
    Ref<Object> confetti;                                   // template, all around the main hero
    StoredDictionary<std::string, Ref<SpriteClip>> cheers;  // by hero
    Ref<SoundDef> sound;
    Ref<AudioSnapshot> soundSnapshot;  // how the rest sounds while it plays
    float seconds = 2;

    std::optional<glm::ivec2> lastFall;
    std::vector<Ref<SpriteClip>> walks;  // walking clips of the heroes who have won
    RoutineHandle celebrating;

    BOOST_DESCRIBE_CLASS(Victory, (Component), (), (),
                         (bunting, flag, confetti, cheers, sound, soundSnapshot, seconds))
};

}  // namespace quib
