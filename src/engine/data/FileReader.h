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

/// None, and what is wrong, if the text is no sound JSON. Does not log, so any thread may call it.
std::shared_ptr<const Json> ParseJson(std::string_view text, std::string& mistake);

/// Where in a file we are. Becomes a text only when there is something to say.
struct Place {
    const Place* outer;
    const char* separator;
    std::string_view name;

    std::string Text() const {
        std::string before = outer ? outer->Text() : "";
        return before + (before.empty() ? "" : separator) + std::string(name);
    }
};

/// What all texts with described fields have in common: a mistake is logged with its place and the rest is
/// read; references are connected when everything else is there, so that two files may refer to each other.
class FileReader {
public:
    /// A reader for a part of another file leaves its references to that file's reader.
    explicit FileReader(std::string file, FileReader* outer = nullptr);
    FileReader(const FileReader&) = delete;
    virtual ~FileReader();

    const std::string& File() const { return file; }

    /// None, and a logged mistake, if it is no sound JSON. Stays as long as this reader.
    const Json* Parse();
    const Json* ParseText(std::string_view text);

    /// The target is the path of a file, an asset in place, or null.
    void AddReference(const ReferenceField& field, const Json& target, std::string place);
    /// For a field that is about to go.
    void ForgetReference(const ReferenceField& field);
    void ConnectReferences();

    /// For what a player has stored, perhaps with a newer version of the game. Numbers that are too large for
    /// this one become the largest that it knows.
    void IgnoreUnknownFields() { ignoresUnknownFields = true; }
    bool IgnoresUnknownFields() const { return ignoresUnknownFields; }
    /// The others are the fields that exist, so that the author of the file needn't look into the code.
    void LogUnknownField(const Place& place, std::string_view name,
                         const std::vector<std::string_view>& others) const;
    void LogMistake(std::string_view place, std::string_view mistake) const;
    /// Something in the text had no place in the fields, also what wasn't worth a line in the log.
    bool HasLeftSomethingOut() const { return hasLeftSomethingOut; }

protected:
    /// An object of the file itself, by its name path; or none.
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

    /// What is wrong with it; empty if nothing is, or if that has been logged.
    std::string Connect(const Reference& reference) const;

    const std::string file;
    FileReader* const outermost;
    bool ignoresUnknownFields = false;
    mutable bool hasLeftSomethingOut = false;

    // Only the outermost reader uses these, for all its parts.
    std::map<std::string, std::shared_ptr<const Json>> parsed;
    std::vector<std::unique_ptr<FileReader>> parts;
    std::vector<Reference> references;
};

}  // namespace engine
