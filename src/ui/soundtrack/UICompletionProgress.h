#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class UiText;
}

namespace quib {

/// Shows in percent how much of the game is completed. Each text may be null. A JamJar on a text's parent
/// fills up accordingly.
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
