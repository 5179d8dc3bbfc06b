#pragma once

#include "engine/objects/Component.h"
#include "options/OptionStore.h"

namespace quib {

/// Brings the options of a build with the first scene, and has them done at once:
///
///     {"class": "ProfileContainer", "options": [{"name": "Stats", "value": "yes"}]}
///
/// Stays for the whole game; a second one is refused.
class ProfileContainer : public Component {
public:
    static constexpr int order = -900;  // the rest of the scene finds them done

protected:
    void OnEnabled() override;

private:
    std::vector<OptionNode> options;

    BOOST_DESCRIBE_CLASS(ProfileContainer, (Component), (), (), (options))
};

}  // namespace quib
