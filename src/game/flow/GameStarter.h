#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Brings in what the game needs of the player and of his machine: services, saved game, settings. It belongs
/// to the global scene. The loader waits for it while the splash plays.
class GameStarter : public Component {
public:
    enum class StartState { Loading, Starting, Ready, Started };
    BOOST_DESCRIBE_NESTED_ENUM(StartState, Loading, Starting, Ready, Started)

    static StartState State();
    /// The game begins from the start, even if it was running already.
    static void StartLoading();
    /// Throws unless it is ready.
    static void StartGame();

protected:
    void OnFirstFrame() override { Start(Begin()); }

private:
    Routine Begin();

    BOOST_DESCRIBE_CLASS(GameStarter, (Component), (), (), ())
};

}  // namespace quib
