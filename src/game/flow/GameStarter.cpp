/*
 * Readies the game in a fixed order: the platform services first, then the saved game and the
 * settings, which load side by side. A state kept in the world, not in the component, tells how
 * far this has come, so other code can ask through static functions. It moves from Loading through
 * Starting to Ready, and StartGame then takes it to Started.
 */
#include "game/flow/GameStarter.h"

#include <optional>
#include <stdexcept>

#include "engine/data/Describe.h"
#include "engine/fields/Enums.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/analytics/TrackerAnalytics.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"

namespace quib {

REGISTER_COMPONENT(GameStarter)

namespace {

struct StartUp : WorldPart {
    GameStarter::StartState state = GameStarter::StartState::Loading;
    std::optional<TrackerAnalytics> tracker;
};

StartUp& Current() {
    return World::Current().Part<StartUp>();
}

/// Services stay loaded when the game returns to its splash.
template <class Service>
void Use() {
    auto& platformer = Platformer::Current();
    if (!platformer.GetService<Service>()) platformer.UseService<Service>();
}

}  // namespace

GameStarter::StartState GameStarter::State() {
    return Current().state;
}

void GameStarter::StartLoading() {
    Current().state = StartState::Loading;
}

void GameStarter::StartGame() {
    if (State() != StartState::Ready)
        throw std::logic_error("GameStarter.StartGame: Can only start game in Ready state (State = " +
                               std::string(NameOf(State())) + ")");
    Current().state = StartState::Started;
}

Routine GameStarter::Begin() {
    Current().state = StartState::Starting;
    // The tracker lives in the world as well, so a second run after a return to the splash finds
    // it there and registers no second backend.
    if (!Current().tracker && TrackerAnalytics::IsAvailable()) {
        LogInfo("Pallix: Registering Tracker analytics backend");
        Platformer::Current().RegisterBackend(Current().tracker.emplace());
    }
    Use<Storage>();
    Use<Achievements>();
    Use<Analytics>();
    co_await Platformer::Current().WaitForLoad();

    // Both start before either is awaited, so they overlap, and Ready is set only once both have
    // ended.
    const RoutineHandle save = Start(SaveKeeper::Current().Load());
    const RoutineHandle settings = Start(SettingsKeeper::Current().Load());
    co_await save;
    co_await settings;
    Current().state = StartState::Ready;
}

}  // namespace quib
