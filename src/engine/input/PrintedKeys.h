#pragma once

#include <map>
#include <string>

#include "engine/events/Multicast.h"
#include "engine/frame/World.h"
#include "engine/input/Control.h"

namespace engine {

/// What is printed on the player's keys where that differs from a US keyboard: "Z" on W in France.
class PrintedKeys : public WorldPart {
public:
    using Names = std::map<Key, std::string>;

    /// What to call a key with this character printed on it. Empty if a US keyboard has the same there, or if
    /// the character belongs to another alphabet: such keyboards also show the US characters.
    static std::string NameOf(Key key, uint32_t printed);

    /// Empty if it is the same as on a US keyboard.
    const std::string& On(Control key) const {
        static const std::string nothing;
        const auto found = key.kind == DeviceKind::Keyboard ? names.find(Key(key.index)) : names.end();
        return found == names.end() ? nothing : found->second;
    }

    void Set(Names value) {
        if (std::exchange(names, value) != value) OnChanged();
    }
    Multicast<> OnChanged;

private:
    Names names;
};

}  // namespace engine
