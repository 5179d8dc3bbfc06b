#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class DialogueCast;

/// Shows the speaker's head, using a UiImage on its object or below it. A Timeline beside it plays whenever
/// the speaker changes.
class DialogueAvatar : public Component {
public:
    /// Hides the avatar if there is no such picture.
    void Show(const DialogueCast& cast, std::string_view name, std::string_view expression);
    void Hide();
    /// The speaker's name; empty while hidden.
    const std::string& AvatarName() const { return name; }

private:
    std::string name;

    BOOST_DESCRIBE_CLASS(DialogueAvatar, (Component), (), (), ())
};

}  // namespace quib
