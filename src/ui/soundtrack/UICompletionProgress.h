#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class UiText;
}

namespace quib {

/// How much of the game is done, in percent. Each text may be none; the JamJar around one fills up to it.
class UICompletionProgress : public Component {
public:
    void UpdatePercentages();

protected:
    void OnEnabled() override { UpdatePercentages(); }

private:
    Ref<UiText> chestPercentage;
    Ref<UiText> questPercentage;
    Ref<UiText> levelsPercentage;

    BOOST_DESCRIBE_CLASS(UICompletionProgress, (Component), (), (),
                         (chestPercentage, questPercentage, levelsPercentage))
};

}  // namespace quib
