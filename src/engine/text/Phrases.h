#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/fields/StoredDictionary.h"

namespace engine {

/// Where a line of Japanese ends best. Japanese has no spaces and may break nearly everywhere, but it reads
/// well only if a line ends with a whole word and all its endings.
///
/// The characters around a place speak for or against a break there. The weights in the file, learned from
/// many texts, say how much. They know less about texts for children, where many words are written as they
/// sound. So the file also has a list of `exceptions`: "すな時計" is never torn apart, "いつも|ある" only at
/// its bar. If you find a bad break, add the word there.
class Phrases : public Asset {
public:
    /// The game's own; null if it has no such file.
    static const Phrases* Japanese();

    /// For each character, whether a phrase ends after it.
    std::vector<bool> FindEnds(std::u32string_view text) const;

protected:
    void OnLoaded() override;

private:
    int WeightsAt(std::u32string_view text, size_t place) const;

    StoredDictionary<std::string, StoredDictionary<std::string, int>> weights;
    std::vector<std::string> exceptions;

    struct Exception {
        std::u32string word;
        std::vector<bool> ends;
    };
    std::vector<Exception> words;
    std::unordered_map<uint64_t, int> known;
    int threshold = 0;

    BOOST_DESCRIBE_CLASS(Phrases, (Asset), (), (), (weights, exceptions))
};

}  // namespace engine
