#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "presentation/audio/Playlist.h"

namespace quib {

/// PartialRandom never picks the same item twice in a row.
enum class SoundItemSelection { Sequential, Random, PartialRandom, FirstOnly };
BOOST_DESCRIBE_ENUM(SoundItemSelection, Sequential, Random, PartialRandom, FirstOnly)

/// Cycles through a list of items.
class ItemPlaylist : public Playlist {
public:
    ItemPlaylist(const std::vector<SoundItem>& items, SoundItemSelection mode) : items(items), mode(mode) {}

    bool Advance() override;
    const SoundItem* Current() const override { return current; }

private:
    int NextIndex();

    const std::vector<SoundItem>& items;
    const SoundItemSelection mode;
    const SoundItem* current = nullptr;
    int last = -1;
};

}  // namespace quib
