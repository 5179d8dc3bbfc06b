#pragma once

#include <boost/describe/enum.hpp>
#include <map>
#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Something a line of dialogue can trigger by name: the camera looks elsewhere, somebody walks away.
class IDialogueMarker {
public:
    /// When to start it. Scene files may contain the numbers.
    enum class ExecuteAt { BeginningOfLine = 0, EndOfLine = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ExecuteAt, BeginningOfLine, EndOfLine)

    virtual const std::string& MarkerId() const = 0;
    virtual ExecuteAt ExecuteInDialogue() const = 0;
    /// Empty if the marker is done at once.
    virtual Routine MarkerCoroutine() = 0;
    /// Undoes the marker after the dialogue.
    virtual void Reset() {}

protected:
    ~IDialogueMarker() = default;
};

/// The markers that exist now, by id:
///
///     DialogueMarkers::Current().Register(*this);
class DialogueMarkers {
public:
    /// Those of the battle, or in the house, of the thing in use.
    static DialogueMarkers& Current();
    /// Additional ones for the house, such as camera positions. Kept apart because their ids are plain
    /// numbers.
    static DialogueMarkers& OfHouse();

    /// Replaces an older marker with the same id.
    void Register(IDialogueMarker& marker);
    void Unregister(IDialogueMarker& marker);
    /// Null if there is none.
    IDialogueMarker* GetMarker(std::string_view id) const;

private:
    std::map<std::string, Ref<IDialogueMarker>, std::less<>> markers;
};

}  // namespace quib
