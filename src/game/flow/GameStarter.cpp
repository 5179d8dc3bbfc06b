#include "game/flow/GameStarter.h"

#include <stdexcept>

#include "engine/data/Describe.h"
#include "engine/data/Enums.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"

namespace quib {

REGISTER_COMPONENT(GameStarter)

namespace {

struct StartUp : WorldPart {
    GameStarter::StartState state = GameStarter::StartState::Loading;
};

StartUp& Current() {
    return World::Current().Part<StartUp>();
}

/// A service that the player's machine can't reach must not keep him from playing.
constexpr double longestWait = 10;  // seconds

/// They stay when the game goes back to its splash.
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
    Use<Storage>();
    const RoutineHandle services = Start(Platformer::Current().WaitForLoad());
    const double start = World::Current().time.Exact(Clock::Real);
    while (services.IsRunning() && World::Current().time.Exact(Clock::Real) - start < longestWait)
        co_await NextFrame();
    if (services.IsRunning())
        LogWarning("GameStarter: Some services don't answer, the game starts without them");

    const RoutineHandle save = Start(SaveKeeper::Current().Load());
    const RoutineHandle settings = Start(SettingsKeeper::Current().Load());
    co_await save;
    co_await settings;
    Current().state = StartState::Ready;
}

}  // namespace quib
