/*
 * Reads the clips of a figure from JSON and answers what a part does at a frame. Each clip is an
 * object in which a few keys are settings and the others name parts. A MovesReader fills one
 * FigureClip at a time and logs what it can't use, leaving the default in place. Afterwards, poses
 * look up a part with Find and blend its lists with At.
 */
#include "engine/animation/FigureClip.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/animation/Curve.h"
#include "engine/data/Describe.h"
#include "engine/data/ValueReader.h"

namespace engine {

static constexpr int mostFrames = 1000;
// In the order of PartProperty, since the position of a name is used as the index into `moves`.
// The assertion below only compares the lengths, so a swapped pair would go unnoticed.
static constexpr std::string_view moveNames[] = {"x", "y", "ahead", "turn", "size", "squash", "fade"};
static_assert(std::size(moveNames) == size_t(PartProperty::Count));

// A move without values gives `otherwise`, the resting value: 1 for a size, for example, but 0 for
// a turn. For [-4, 4] over 8 looping frames, frame 2 is halfway: -4 + 8 * 0.5 = 0.
double PartAnimation::At(PartProperty move, double otherwise, int frame, int frames, bool loops) const {
    const std::vector<double>& values = moves[size_t(move)];
    if (values.empty()) return otherwise;
    CurvePlace place = PlaceOnCurve(frame, int(values.size()), frames, loops);
    return values[place.from] + (values[place.to] - values[place.from]) * place.share;
}

const PartAnimation* FigureClip::Find(std::string_view part) const {
    for (const PartAnimation& one : parts)
        if (one.part == part) return &one;
    return nullptr;
}

namespace {

class MovesReader {
public:
    MovesReader(FileReader& file, const std::vector<std::string>& parts) : file(file), parts(parts) {}

    // The settings are compared first, so a part called "frames", "hold", "loop" or "events" can't
    // be moved by a clip.
    void Read(const Json& clip, FigureClip& moves) {
        if (!clip.is_object()) return file.LogMistake(moves.name, "expected a clip");
        for (const auto& [key, value] : clip.items()) {
            std::string place = moves.name + "." + key;
            ValueReader reader(file, value, {nullptr, "", place});
            if (key == "frames")
                ReadCount(value, moves.frames, place);
            else if (key == "hold")
                ReadCount(value, moves.hold, place);
            else if (key == "loop")
                reader.Visit(moves.loops);
            else if (key == "events")
                VisitValue(moves.events, reader);
            else if (!HasPart(key))
                file.LogMistake(moves.name, "the figure has no part \"" + key + "\"");
            else
                ReadPart(value, moves.parts.emplace_back(PartAnimation{.part = key}), place);
        }
    }

private:
    bool HasPart(const std::string& name) const {
        return std::find(parts.begin(), parts.end(), name) != parts.end();
    }

    // Takes whole numbers only: 8.0 is a mistake, as is 0. After a mistake, the count keeps its
    // value from before, which is 1 for a new clip.
    void ReadCount(const Json& value, int& count, const std::string& place) {
        if (value.is_number_integer() && value >= 1 && value <= mostFrames)
            count = value;
        else
            file.LogMistake(place, "expected a number from 1 to " + std::to_string(mostFrames));
    }

    void ReadPart(const Json& value, PartAnimation& part, const std::string& place) {
        if (!value.is_object()) return file.LogMistake(place, "expected what the part does");
        for (const auto& [key, values] : value.items()) {
            // The position found here is also the index of the list in `part.moves`.
            auto move = std::find(std::begin(moveNames), std::end(moveNames), key);
            if (key == "show")
                ReadList(values, part.show, place + ".show", "expected the names of variants",
                         [](const Json& one) { return one.is_string(); });
            else if (move != std::end(moveNames))
                ReadList(values, part.moves[move - std::begin(moveNames)], place + "." + key,
                         "expected numbers",
                         [](const Json& one) { return one.is_number() && std::abs(double(one)) < 1e6; });
            else
                file.LogMistake(place, "a part can't \"" + key + "\"");
        }
        // Variants are listed among the parts with their full names, so "joy" for the part "face"
        // is looked up as "face.joy". An unknown one is logged but stays in the list; while its
        // turn lasts, no variant of the part matches, and all are hidden.
        for (const std::string& variant : part.show)
            if (!HasPart(part.part + "." + variant))
                file.LogMistake(place + ".show", "there is no variant \"" + variant + "\"");
    }

    /// A single value, or a list.
    template <class Value>
    void ReadList(const Json& json, std::vector<Value>& list, const std::string& place, const char* mistake,
                  bool (*fits)(const Json&)) {
        // Wraps a single value, so that "joy" is read like ["joy"].
        Json values = json.is_array() ? json : Json::array({json});
        // Checks every element before converting, because the conversion throws on a wrong type.
        // One bad element rejects the whole list, and the move then counts as absent. An empty
        // list is a mistake, too.
        if (values.empty() || values.size() > mostFrames || !std::all_of(values.begin(), values.end(), fits))
            return file.LogMistake(place, mistake);
        list = values.get<std::vector<Value>>();
    }

    FileReader& file;
    const std::vector<std::string>& parts;
};

}  // namespace

// Returns no clips if the file can't be parsed. Each clip is read completely before the next one
// is added, since adding can move the earlier ones in memory.
std::vector<FigureClip> ReadFigureClips(const std::string& file, const std::vector<std::string>& parts) {
    std::vector<FigureClip> clips;
    FileReader reader(file);
    const Json* json = reader.Parse();
    if (!json) return clips;
    if (json->is_object()) {
        for (const auto& [name, clip] : json->items())
            MovesReader(reader, parts).Read(clip, clips.emplace_back(FigureClip{.name = name}));
    } else {
        reader.LogMistake("", "expected clips by their names");
    }
    reader.ConnectReferences();
    return clips;
}

}  // namespace engine
