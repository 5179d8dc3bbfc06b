#include "battle/hud/curtains/Victory.h"

#include <algorithm>
#include <vector>

#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/Sound.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(Victory)

void Victory::OnEnabled() {
    WhileEnabled(DeathLock::Current().OnAnyHitpointsDepleted, &Victory::ElementDied);
    WhileEnabled(Battle().OnPhaseChanged, &Victory::PhaseChanged);
    WhileEnabled(Battle().OnBeforeLevelEnd, &Victory::BeforeLevelEnd);
    WhileEnabled(World::Current().Part<UIWayToLevel::Question>().OnAsked, &Victory::ShowWay);
    if (bunting) bunting->SetActive(false);
}

void Victory::ElementDied(const HitpointsDepletedEventArgs& fall) {
    const CellElement* monster = fall.attack.target.Get();
    if (monster && monster->Is(ElementKind::Enemy) && monster->DeathCell())
        lastFall = monster->DeathCell()->coords;
}

void Victory::PhaseChanged(Phase, Phase to) {
    const Battleground& battle = Battleground::Current();
    if (to == Phase::LevelStart) {
        lastFall.reset();
        walks.clear();
        if (bunting) bunting->SetActive(false);
    }
    if (to == Phase::LevelEnd && battle.HasCompletedLevel() && !battle.IsCutsceneLevel() &&
        battle.MainPlayer())
        Start(Celebrate(), celebrating);
}

void Victory::ShowWay(UIWayToLevel::Way& way) {
    const Battleground& battle = Battleground::Current();
    way = {battle.LastLevel(), battle.Level(), walks};
}

Routine Victory::BeforeLevelEnd() {
    co_await RoutineHandle(celebrating);
}

/// Where the last monster fell, or beside the main hero if that cell isn't free or the party is elsewhere.
std::optional<glm::ivec2> Victory::PlaceForFlag() const {
    const PlayerElement* main = Battleground::Current().MainPlayer();
    const Cell* hero = main ? main->MainCell() : nullptr;
    if (!hero) return lastFall;
    const Grid& grid = hero->HomeGrid();
    auto isFree = [&](glm::ivec2 coords) {
        const Cell* cell = grid.TryCellAt(coords);
        return cell && cell->Elements().empty();
    };
    std::vector<glm::ivec2> places;
    if (lastFall) places.push_back(*lastFall);
    for (const glm::ivec2 offset : {glm::ivec2(0, -1), glm::ivec2(1, 0), glm::ivec2(-1, 0), glm::ivec2(0, 1)})
        places.push_back(hero->coords + offset);
    std::erase_if(places, [&](glm::ivec2 coords) { return !isFree(coords); });
    const auto* camera = CameraMovementManagerXZ::Instance();
    const auto seen = std::ranges::find_if(
        places, [&](glm::ivec2 coords) { return !camera || camera->ShowsAtParty(grid.CellAt(coords)); });
    if (seen != places.end()) return *seen;
    return places.empty() ? std::nullopt : std::optional(places.front());
}

void Victory::SoundIsOver(SoundSourceBase*, const FinishedPlayingArgs&) {
    AudioManager::Instance()->ResetSnapshot(*this, soundSnapshot.Get());
}

void Victory::OnDisabled() {
    AudioManager::Instance()->ResetSnapshot(*this, soundSnapshot.Get());
}

Routine Victory::Celebrate() {
    const Battleground& battle = Battleground::Current();
    const Ref<Grid> grid = battle.CurrentGrid();
    if (SoundSourceBase* playing = Sound::Play(*this, sound.Get()); playing && soundSnapshot) {
        AudioManager::Instance()->TransitionToSnapshot(*this, soundSnapshot.Get());
        playing->FinishedPlaying.Subscribe(this, &Victory::SoundIsOver);
    }
    if (const Cell* cell = battle.MainPlayer()->MainCell()) grid->InstantiateInCell(*confetti, cell->coords);
    for (const Ref<PlayerElement>& hero : battle.heroes.All()) {
        if (!hero || !hero->playerProfile || !hero->Animation()) continue;
        if (hero->Animation()->animations.move.down) walks.push_back(hero->Animation()->animations.move.down);
        const Ref<SpriteClip>* clip = cheers.Find(hero->playerProfile->name);
        if (clip) hero->Animation()->PlayAnimation(*clip, true);
    }
    if (bunting) AnimatedVisibility::Show(*bunting, true);
    co_await NextFrame();  // until the camera knows where it will go
    const auto place = grid ? PlaceForFlag() : std::nullopt;
    if (place) grid->InstantiateInCell(*flag, *place);
    co_await Wait::ForSeconds(seconds);
}

}  // namespace quib
