#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Field.h"

namespace engine {

using Json = nlohmann::ordered_json;

/// What all files with described fields have in common: a mistake is logged with its place and the rest is
/// read; references are connected when everything else is there, so that two files may refer to each other.
class FileReader {
public:
    explicit FileReader(std::string file) : file(std::move(file)) {}
    virtual ~FileReader() = default;

    const std::string& File() const { return file; }

    /// None, and a logged mistake, if the file is no sound JSON. Stays as long as this reader.
    const Json* Parse();

    /// The target is the path of a file, an asset in place, or null.
    void AddReference(const ReferenceField& field, const Json& target, std::string place);
    void ConnectReferences();

    void LogMistake(std::string_view place, std::string_view mistake) const;

protected:
    /// False if there is nothing of this name, or if the field wants something else.
    virtual bool PointInside(const ReferenceField&, std::string_view) const { return false; }

private:
    struct Reference {
        ReferenceField field;
        const Json* target;
        std::string place;
    };

    bool Connect(const Reference& reference) const;

    const std::string file;
    std::shared_ptr<const Json> json;
    std::vector<Reference> references;
};

}  // namespace engine
