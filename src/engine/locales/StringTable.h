#pragma once

#include <string>
#include <unordered_map>

namespace engine {

/// The texts of one file by their keys. May be read on another thread, so mistakes are kept for LogMistakes.
class StringTable {
public:
    /// The file is a plain {"key": "text"}.
    void Read(const std::string& path);

    /// Null if the text is missing or empty, which means that it is still to be translated.
    const std::string* Find(const std::string& key) const;

    /// Logs each mistake once.
    void LogMistakes(const std::string& path);

private:
    std::unordered_map<std::string, std::string> texts;
    std::string mistakes;
};

}  // namespace engine
