#pragma once

#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/Field.h"

namespace engine {

class Object;

using Json = nlohmann::ordered_json;

/// Null, with the reason in `mistake`, if the text isn't valid JSON. Doesn't log, so any thread may call it.
std::shared_ptr<const Json> ParseJson(std::string_view text, std::string& mistake);

/// A place in a file. Becomes a text only when there is something to report.
struct Place {
    const Place* outer;
    const char* separator;
    std::string_view name;

    std::string Text() const {
        std::string before = outer ? outer->Text() : "";
        return before + (before.empty() ? "" : separator) + std::string(name);
    }
};

/// What all readers of described fields have in common: mistakes are logged with their place and reading goes
/// on. References are connected at the end, so that two files may refer to each other.
class FileReader {
public:
    /// A reader for a part of another file leaves its references to that file's reader, `outer`.
    explicit FileReader(std::string file, FileReader* outer = nullptr);
    FileReader(const FileReader&) = delete;
    virtual ~FileReader();

    const std::string& File() const { return file; }

    /// Null, and a logged mistake, if it isn't valid JSON. The result lives as long as this reader.
    const Json* Parse();
    const Json* ParseText(std::string_view text);

    /// The target is the name path of an object in this file, the path of another file, an asset in place, or
    /// null.
    void AddReference(const ReferenceField& field, const Json& target, std::string place);
    /// For a field that is about to be destroyed.
    void ForgetReference(const ReferenceField& field);
    void ConnectReferences();

    /// For what a player has stored, perhaps with a newer version of the game. Numbers that are too large
    /// become the largest that this version knows.
    void IgnoreUnknownFields() { ignoresUnknownFields = true; }
    bool IgnoresUnknownFields() const { return ignoresUnknownFields; }
    /// `others` are the fields that do exist, so that the author of the file needn't look into the code.
    void LogUnknownField(const Place& place, std::string_view name,
                         const std::vector<std::string_view>& others) const;
    void LogMistake(std::string_view place, std::string_view mistake) const;
    /// Whether the fields couldn't take all of the text, even if that wasn't worth a line in the log.
    bool HasSkippedData() const { return hasSkippedData; }

protected:
    /// An object of the file itself, by its name path, or null.
    virtual Object* FindInside(std::string_view) const { return nullptr; }

    template <class Reader>
    Reader& AddPart(std::unique_ptr<Reader> part) {
        Reader& added = *part;
        outermost->parts.push_back(std::move(part));
        return added;
    }
    size_t PartCount() const { return outermost->parts.size(); }

private:
    struct Reference {
        const FileReader* reader;
        ReferenceField field;
        const Json* target;
        std::string place;
    };

    /// Returns the mistake; empty if there is none, or if it has been logged.
    std::string Connect(const Reference& reference) const;

    const std::string file;
    FileReader* const outermost;
    bool ignoresUnknownFields = false;
    mutable bool hasSkippedData = false;

    // Only the outermost reader uses these, for all its parts.
    std::map<std::string, std::shared_ptr<const Json>> parsed;
    std::vector<std::unique_ptr<FileReader>> parts;
    std::vector<Reference> references;
};

}  // namespace engine
