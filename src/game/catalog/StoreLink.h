#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>

namespace quib {

/// Where the game is sold. Only the general page is used; the data for single stores is kept for later.
struct StoreLink {
    uint64_t switchAppId = 0;
    std::string switchLabel;
    int steamAppId = 0;
    std::string steamLabel;
    int microsoftAppId = 0;
    std::string microsoftLabel;
    std::string generalUrl;
    std::string generalLabel;

    bool CanOpen() const { return !generalUrl.empty(); }
    const std::string& Label() const { return generalLabel; }
    /// Opens the page in the player's browser.
    void Open() const;
};
BOOST_DESCRIBE_STRUCT(StoreLink, (),
                      (switchAppId, switchLabel, steamAppId, steamLabel, microsoftAppId, microsoftLabel,
                       generalUrl, generalLabel))

}  // namespace quib
