#pragma once

#include <boost/describe/enum.hpp>
#include <optional>
#include <variant>

#include "engine/data/Asset.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/analytics/Analytics.h"
#include "game/analytics/EventFile.h"

namespace quib {

/// Settings of the tracker.
class TrackerAPIConfig : public Asset {
public:
    std::string file;  // empty: writes nothing
    std::string eventSource;
    int flushAt = 1;         // number of events
    int flushInterval = 10;  // seconds

private:
    BOOST_DESCRIBE_CLASS(TrackerAPIConfig, (Asset), (file, eventSource, flushAt, flushInterval), (), ())
};

/// Writes events to a file, one per line, together with some data on the system. Off unless a scene contains
/// an enabled and configured tracker. Contains no personal data: an installation is identified only by a
/// random number.
class TrackerAPI : public Component {
public:
    static constexpr int order = -60;

    enum class Actions {
        ApplicationOpened = 16,
        ApplicationBackgrounded = 17,
        ApplicationClosed = 18,
        ApplicationInstalled = 19,
        ApplicationUpdated = 20,
        GameStarted = 21,
        GameOnboarding = 22,
        GameCompleted = 23,
        Error = 24,
        HeartBeat = 25,
        DeepLinkClicked = 26,
        ApplicationErrored = 27
    };
    BOOST_DESCRIBE_NESTED_ENUM(Actions, ApplicationOpened, ApplicationBackgrounded, ApplicationClosed,
                               ApplicationInstalled, ApplicationUpdated, GameStarted, GameOnboarding,
                               GameCompleted, Error, HeartBeat, DeepLinkClicked, ApplicationErrored)
    using Properties = StoredDictionary<std::string, std::variant<std::string, int>>;

    /// Additional properties that many events have.
    enum class MetaDataKeyNames {
        GameName = 0,
        GameId = 1,
        Timestamp = 2,
        Platform = 3,
        DeviceModel = 4,
        DeviceId = 5,
        Region = 6,
        GuildId = 9,
        GuildName = 10,
        PlayerLevel = 11,
        TimeZone = 12,
        FailureReason = 13,
        TextOfButtonOrLink = 14,
        PageOrScreen = 15,
        Position = 16,
        Url = 23,
        PackageName = 24,
        ErrorId = 25,
        Country = 26,
        FromBackground = 27,
        Version = 28,
        Build = 29,
        EventSource = 30
    };
    BOOST_DESCRIBE_NESTED_ENUM(MetaDataKeyNames, GameName, GameId, Timestamp, Platform, DeviceModel, DeviceId,
                               Region, GuildId, GuildName, PlayerLevel, TimeZone, FailureReason,
                               TextOfButtonOrLink, PageOrScreen, Position, Url, PackageName, ErrorId, Country,
                               FromBackground, Version, Build, EventSource)

    // The names that the file uses for properties and actions, such as "gameName" and "Game Completed". Can
    // be replaced for a service that expects others.
    StoredDictionary<MetaDataKeyNames, std::string> metaDataKeys;
    StoredDictionary<Actions, std::string> actionKeys;
    /// Facts on the game and the system, which each event carries as its context.
    StoredDictionary<std::string, Properties> globalContextData;

    /// Null if nothing is tracked.
    static TrackerAPI* Instance();

    void Track(Actions action, const Properties& properties = {});
    void Screen(Actions title, const Properties& properties = {});
    void Identify(const std::string& userId, const Properties& traits = {});
    void Group(const std::string& groupId, const Properties& traits = {});
    // These two wait for the next frame first.
    Routine TrackDelayed(Actions action, Properties properties);
    Routine IdentifyDelayed(std::string userId, Properties traits);

    /// Adds a property to all events from now on. Keeps an existing value.
    void SetGlobalMetaData(MetaDataKeyNames key, const std::string& value);
    /// Numbers replace an existing value.
    void SetGlobalMetaData(MetaDataKeyNames key, int value) { globalMetaData[metaDataKeys[key]] = value; }
    /// Adds these properties and the time to those of a single event, which keep their own values.
    Properties ApplyGlobalMetaData(Properties traits) const;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Write(std::string_view type, std::string_view nameKey, const std::string& name,
               const Properties& merged);
    void Quitting();

    bool analyticsEnabled = false;
    Ref<TrackerAPIConfig> config;

    std::optional<EventFile> events;
    Properties globalMetaData;

    BOOST_DESCRIBE_CLASS(TrackerAPI, (Component), (), (), (analyticsEnabled, config))
};

}  // namespace quib
