#pragma once

#include <string>
#include <unordered_map>

namespace engine {

/// The texts of one file by their keys. May be read on another thread, so it keeps its mistakes for
/// LogMistakes.
class StringTable {
public:
    /// The file is a plain {"key": "text"}.
    void Read(const std::string& path);

    /// None if it has no text, or an empty one: that is still to be translated.
    const std::string* Find(const std::string& key) const;

    /// Once.
    void LogMistakes(const std::string& path);

private:
    std::unordered_map<std::string, std::string> texts;
    std::string mistakes;
};

}  // namespace engine
