#pragma once

#include <boost/describe/enum.hpp>
#include <map>
#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Something that a line of a dialogue can set off by name: the camera looks elsewhere, somebody walks away.
class IDialogueMarker {
public:
    /// When it begins. Files may keep the numbers.
    enum class ExecuteAt { BeginningOfLine = 0, EndOfLine = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ExecuteAt, BeginningOfLine, EndOfLine)

    virtual const std::string& MarkerId() const = 0;
    virtual ExecuteAt ExecuteInDialogue() const = 0;
    /// None if it is done at once.
    virtual Routine MarkerCoroutine() = 0;
    /// Puts things back as they were before the dialogue.
    virtual void Reset() {}

protected:
    ~IDialogueMarker() = default;
};

/// The markers that are there, by their ids:
///
///     DialogueMarkers::Current().Register(*this);
class DialogueMarkers {
public:
    /// Those of the battle, or of the house while something there is used.
    static DialogueMarkers& Current();
    /// What the house has beside them, such as places for its camera: they are numbered by themselves.
    static DialogueMarkers& OfHouse();

    /// The later one of two with the same id counts.
    void Register(IDialogueMarker& marker);
    void Unregister(IDialogueMarker& marker);
    /// None if there is no such one.
    IDialogueMarker* GetMarker(std::string_view id) const;

private:
    std::map<std::string, Ref<IDialogueMarker>, std::less<>> markers;
};

}  // namespace quib
