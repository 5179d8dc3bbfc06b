#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>

namespace quib {

/// Where the game is sold. The shops of single platforms are only noted down; the player is led to the
/// general page.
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
    /// In the player's browser.
    void Open() const;
};
BOOST_DESCRIBE_STRUCT(StoreLink, (),
                      (switchAppId, switchLabel, steamAppId, steamLabel, microsoftAppId, microsoftLabel,
                       generalUrl, generalLabel))

}  // namespace quib
