#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Loads the platform services, the saved game and the player's settings. Part of the global scene. The
/// loader waits for it while the splash plays.
class GameStarter : public Component {
public:
    enum class StartState { Loading, Starting, Ready, Started };
    BOOST_DESCRIBE_NESTED_ENUM(StartState, Loading, Starting, Ready, Started)

    static StartState State();
    /// Resets the state, even if the game was already running.
    static void StartLoading();
    /// Throws unless the state is Ready.
    static void StartGame();

protected:
    void OnFirstFrame() override { Start(Begin()); }

private:
    Routine Begin();

    BOOST_DESCRIBE_CLASS(GameStarter, (Component), (), (), ())
};

}  // namespace quib
