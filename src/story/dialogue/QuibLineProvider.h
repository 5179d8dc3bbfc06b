#pragma once

#include "engine/objects/Component.h"
#include "story/script/LineProvider.h"

namespace quib {

/// Translates the lines of the game's scripts, and fills in the names of the player's buttons.
class QuibLineProvider : public engine::Component, public LineProvider {
public:
    std::string TextOf(const Script& script, const ScriptLine& line) override;

private:
    BOOST_DESCRIBE_CLASS(QuibLineProvider, (engine::Component), (), (), ())
};

}  // namespace quib
