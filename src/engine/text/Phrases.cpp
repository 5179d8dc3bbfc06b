/*
 * Judges after which characters of a Japanese text a phrase ends. Loading turns the weights into
 * one table, keyed by kind of neighbour and characters, and derives the threshold from their sum.
 * FindEnds then adds up the weights around each place, compares them with that threshold, and lets
 * the exceptions overrule the outcome.
 */
#include "engine/text/Phrases.h"

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/text/Utf8.h"

namespace engine {

REGISTER_ASSET(Phrases)

namespace {

/// Some characters beside a place, with their name in the file.
struct Neighbours {
    std::string_view name;
    int begin;  // counted from the place
    int length;
};
constexpr Neighbours neighbours[] = {{"UW1", -3, 1}, {"UW2", -2, 1}, {"UW3", -1, 1}, {"UW4", 0, 1},
                                     {"UW5", 1, 1},  {"UW6", 2, 1},  {"BW1", -2, 2}, {"BW2", -1, 2},
                                     {"BW3", 0, 2},  {"TW1", -3, 3}, {"TW2", -2, 3}, {"TW3", -1, 3},
                                     {"TW4", 0, 3}};

// Each character moves the key up by 16 bits, so the kind ends up in front and the same characters
// in another position get another key. For kind 1 and U+3042 the key is 0x23042.
uint64_t KeyOf(size_t kind, std::u32string_view characters) {
    uint64_t key = kind + 1;
    for (char32_t character : characters)
        key = key << 16 ^ character;
    return key;
}

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    while (!text.empty())
        characters += TakeCharacter(text);
    return characters;
}

/// These characters always do.
bool EndsPhrase(char32_t character) {
    constexpr std::u32string_view signs = U"、。！？…：」』）　 ";
    return signs.find(character) != signs.npos;
}

}  // namespace

const Phrases* Phrases::Japanese() {
    constexpr const char* path = "fonts/phrases-ja.json";
    return World::Current().assets.Has(path) ? Assets::Get<Phrases>(path) : nullptr;
}

void Phrases::OnLoaded() {
    int sum = 0;
    for (size_t kind = 0; kind < std::size(neighbours); ++kind) {
        const auto* ofKind = weights.Find(std::string(neighbours[kind].name));
        if (!ofKind) continue;
        for (const auto& [characters, weight] : *ofKind) {
            known[KeyOf(kind, ToCharacters(characters))] = weight;
            sum += weight;
        }
    }
    // A place is a break if the weights found there outweigh those not found, which means they
    // exceed half of all. With weights 5, -3 and 8 the threshold is 5: finding 5 and -3 gives 2
    // and no break, finding 8 gives one.
    threshold = sum / 2;
    for (const std::string& exception : exceptions) {
        Exception& one = words.emplace_back();
        for (char32_t character : ToCharacters(exception)) {
            if (character != U'|') {
                one.word += character;
                one.ends.push_back(false);
            } else if (!one.ends.empty()) {
                // The bar marks the character before it: "いつも|ある" has its only end after the
                // third. A bar at the front has nothing to mark.
                one.ends.back() = true;
            }
        }
    }
}

int Phrases::WeightsAt(std::u32string_view text, size_t place) const {
    int sum = 0;
    for (size_t kind = 0; kind < std::size(neighbours); ++kind) {
        const int begin = int(place) + neighbours[kind].begin, length = neighbours[kind].length;
        // Near the start and the end of the text some neighbours don't exist and have no say.
        if (begin < 0 || begin + length > int(text.size())) continue;
        const auto weight = known.find(KeyOf(kind, text.substr(size_t(begin), size_t(length))));
        if (weight != known.end()) sum += weight->second;
    }
    return sum;
}

std::vector<bool> Phrases::FindEnds(std::u32string_view text) const {
    // The loop below leaves out the last character, so a text always ends with a phrase.
    std::vector<bool> ends(text.size(), true);
    for (size_t i = 0; i + 1 < text.size(); ++i)
        ends[i] = EndsPhrase(text[i]) || WeightsAt(text, i + 1) > threshold;
    // Runs last, to overrule the weights. The place after the word's last character keeps its
    // verdict, since an exception speaks only about its inside.
    for (const Exception& one : words)
        for (size_t at = text.find(one.word); at != text.npos; at = text.find(one.word, at + 1))
            for (size_t i = 0; i + 1 < one.word.size(); ++i)
                ends[at + i] = one.ends[i];
    return ends;
}

}  // namespace engine
