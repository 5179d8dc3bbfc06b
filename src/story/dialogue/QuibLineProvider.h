#pragma once

#include "engine/objects/Component.h"
#include "story/script/LineProvider.h"

namespace quib {

/// The lines of the game's scripts in the player's language, with the names of the player's buttons in them.
class QuibLineProvider : public engine::Component, public LineProvider {
public:
    std::string TextOf(const Script& script, const ScriptLine& line) override;

private:
    BOOST_DESCRIBE_CLASS(QuibLineProvider, (engine::Component), (), (), ())
};

}  // namespace quib
