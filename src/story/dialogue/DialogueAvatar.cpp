/*
 * Swaps the picture to the current speaker's head and remembers the name to tell a new speaker
 * from a new expression.
 */
#include "story/dialogue/DialogueAvatar.h"

#include "engine/animation/Timeline.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiImage.h"
#include "story/dialogue/DialogueCast.h"

namespace quib {

REGISTER_COMPONENT(DialogueAvatar)

void DialogueAvatar::Show(const DialogueCast& cast, std::string_view newName, std::string_view expression) {
    const Ref<Sprite> head = cast.HeadOf(newName, expression);
    if (!head) return Hide();
    // Include::All also finds the image while it is inactive, as it is after Hide.
    Ref(Owner().GetInChildren<UiImage>(Include::All))->SetSprite(head);
    // The exchange stores the new name and yields the old one. Hide clears it, so a speaker who
    // returns counts as new.
    const bool isNew = std::exchange(name, std::string(newName)) != newName;
    Owner().SetActive(true);
    if (auto* hop = Get<Timeline>(); hop && isNew) hop->Play();
}

void DialogueAvatar::Hide() {
    name.clear();
    Owner().SetActive(false);
}

}  // namespace quib
