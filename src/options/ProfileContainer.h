#pragma once

#include "engine/objects/Component.h"
#include "options/OptionStore.h"

namespace quib {

/// Loads the options of a build with the first scene, and applies them at once:
///
///     {"class": "ProfileContainer", "options": [{"name": "Stats", "value": "yes"}]}
///
/// Exists for the whole game. Further ones are ignored.
class ProfileContainer : public Component {
public:
    static constexpr int order = -900;  // before the rest of the scene

protected:
    void OnEnabled() override;

private:
    std::vector<OptionNode> options;

    BOOST_DESCRIBE_CLASS(ProfileContainer, (Component), (), (), (options))
};

}  // namespace quib
