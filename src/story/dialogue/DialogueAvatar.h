#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class DialogueCast;

/// The head of the speaker: a UiImage on its object or below it. A Timeline beside it plays when another one
/// appears.
class DialogueAvatar : public Component {
public:
    /// Hides it if there is no such picture.
    void Show(const DialogueCast& cast, std::string_view name, std::string_view expression);
    void Hide();
    /// Whose it is; empty while it is hidden.
    const std::string& Name() const { return name; }

private:
    std::string name;

    BOOST_DESCRIBE_CLASS(DialogueAvatar, (Component), (), (), ())
};

}  // namespace quib
