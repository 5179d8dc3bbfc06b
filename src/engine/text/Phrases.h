#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/fields/StoredMap.h"

namespace engine {

/// Where a line of Japanese ends best. It has no spaces and may break nearly everywhere, but reads well only
/// where a word with all its endings is over.
///
/// What stands around a place speaks for or against an end there, and the weights in the file, which were
/// learned from many texts, say how much. They know less of texts for children, where many a word is written
/// as it sounds. So the file also has a list of `exceptions`: "すな時計" is never torn apart, "いつも|ある"
/// only at its bar. Whoever finds a bad break adds a word there.
class Phrases : public Asset {
public:
    /// Those of the game; none if it has no such file.
    static const Phrases* Japanese();

    /// For each character whether a phrase ends behind it.
    std::vector<bool> FindEnds(std::u32string_view text) const;

protected:
    void OnLoaded() override;

private:
    int WeightsAt(std::u32string_view text, size_t place) const;

    StoredMap<std::string, StoredMap<std::string, int>> weights;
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
