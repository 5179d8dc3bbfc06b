/*
 * Parses JSON and afterwards points fields at the objects and assets that the text names.
 * AddReference only collects, and ConnectReferences later resolves the whole list through Connect.
 * A reader for a part uses the lists of the outermost reader but logs under its own file name. A
 * mistake is logged and remembered in hasSkippedData, and reading goes on.
 */
#include "engine/data/FileReader.h"

#include <nlohmann/json.hpp>

#include "engine/basics/LongWork.h"
#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace engine {

/// Readers recurse with each level of nesting, and a broken file may have a million.
static bool IsTooDeep(std::string_view text) {
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        char letter = text[i];
        // Brackets within strings don't count. The character after a backslash is skipped, so an
        // escaped quote doesn't end the string.
        if (letter == '"') isInText = !isInText;
        if (isInText && letter == '\\') ++i;
        if (isInText) continue;
        if (letter == '[' || letter == '{') ++depth;
        if (letter == ']' || letter == '}') --depth;
        if (depth > 200) return true;
    }
    return false;
}

std::shared_ptr<const Json> ParseJson(std::string_view text, std::string& mistake) {
    if (IsTooDeep(text)) {
        mistake = "its brackets are nested too deep";
        return nullptr;
    }
    try {
        return std::make_shared<Json>(Json::parse(text));
    } catch (const Json::exception& error) {
        mistake = error.what();
        mistake.erase(0, mistake.find(']') + 2);  // the library's error number
        return nullptr;
    }
}

FileReader::FileReader(std::string file, FileReader* outer)
    : file(std::move(file)), outermost(outer ? outer->outermost : this) {}

FileReader::~FileReader() = default;

const Json* FileReader::Parse() {
    auto known = outermost->parsed.find(file);
    if (known != outermost->parsed.end()) return known->second.get();
    std::optional<std::string> text = World::Current().assets.ReadText(file);
    return text ? ParseText(*text) : nullptr;
}

const Json* FileReader::ParseText(std::string_view text) {
    std::string mistake;
    // A text that fails is stored as null, so Parse neither reads the file nor logs the mistake
    // again. The outermost reader holds the JSON because references keep pointers into it until
    // they are connected.
    std::shared_ptr<const Json>& json = outermost->parsed[file];
    json = ParseJson(text, mistake);
    if (!json) LogMistake("", mistake);
    return json.get();
}

void FileReader::AddReference(const ReferenceField& field, const Json& target, std::string place) {
    outermost->references.push_back({this, field, &target, std::move(place)});
}

void FileReader::ForgetReference(const ReferenceField& field) {
    std::erase_if(outermost->references, [&](const Reference& one) { return one.field == field; });
}

void FileReader::ConnectReferences() {
    // The list must not change during this loop, even while the work is paused, as that could move
    // or remove the entry in use.
    for (const Reference& reference : references) {
        LongWork::AllowPause();
        const std::string mistake = reference.reader->Connect(reference);
        if (!mistake.empty()) reference.reader->LogMistake(reference.place, mistake);
    }
    references.clear();
}

std::string FileReader::Connect(const Reference& reference) const {
    const Json& target = *reference.target;
    Assets& assets = World::Current().assets;
    if (target.is_null()) return reference.field.Clear(), "";
    Tracked* found = nullptr;
    if (target.is_object()) {
        found = assets.GetInline(target, file, reference.place);
        if (!found) return "";
    } else {
        // Here the target must be a string, as get_ref throws for other types.
        const auto& path = target.get_ref<const std::string&>();
        found = FindInside(path);
        // Names inside the file come first. Only a text with a dot is then tried as the path of an
        // asset: "materials/outline.json" is, "Splash/Logo" isn't.
        if (!found && path.find('.') != path.npos) found = assets.Get(path, file + ": " + reference.place);
        if (!found) return "there is no " + target.dump();
    }
    if (Assets::PointAt(reference.field, found)) return "";
    return "expected a " + reference.field.TypeName() + ", which " +
           (target.is_string() ? target.dump() : "the asset there") + " isn't";
}

void FileReader::LogUnknownField(const Place& place, std::string_view name,
                                 const std::vector<std::string_view>& others) const {
    // Set before the return, so that HasSkippedData also tells of fields that aren't worth a line
    // in the log.
    hasSkippedData = true;
    if (ignoresUnknownFields) return;
    std::string mistake = "there is no field \"" + std::string(name) + "\"";
    // Comparing addresses finds the first name, which gives: there is no field "colour" among
    // size, color.
    for (const std::string_view& other : others)
        mistake += (&other == others.data() ? " among " : ", ") + std::string(other);
    LogMistake(place.Text(), mistake);
}

void FileReader::LogMistake(std::string_view place, std::string_view mistake) const {
    hasSkippedData = true;
    LogError("{0}: {1}{2}{3}", file, place, place.empty() ? "" : ": ", mistake);
}

}  // namespace engine
