/*
 * Builds events as single lines of JSON and gives them to an EventFile, which writes them in the
 * background. An event's properties are merged with the global ones, then Write adds the
 * installation's id and the context. OnCreated opens the file only if the tracker is enabled and
 * configured; until then `events` is empty, and calls to track something end in the log at most.
 * OnFrame keeps the file going, and quitting or destroying the tracker flushes it.
 */
#include "game/analytics/TrackerAPI.h"

#include <SDL_platform.h>

#include <cctype>
#include <ctime>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <random>

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/data/Preferences.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Application.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "options/Version.h"

namespace quib {
namespace {

using Json = nlohmann::ordered_json;

REGISTER_ASSET(TrackerAPIConfig)
REGISTER_COMPONENT(TrackerAPI)

/// Turns "GameCompleted" into "Game Completed".
std::string TextOf(TrackerAPI::Actions action) {
    std::string text;
    for (char letter : NameOf(action)) {
        // No space goes before the first letter, so "GameCompleted" only gets one before the C.
        // The cast is needed because isupper is undefined for negative chars.
        if (!text.empty() && std::isupper(uint8_t(letter))) text += ' ';
        text += letter;
    }
    return text;
}

/// Turns "GameName" into "gameName".
std::string TextOf(TrackerAPI::MetaDataKeyNames key) {
    // The one key that doesn't follow the rule, which would give "pageOrScreen".
    if (key == TrackerAPI::MetaDataKeyNames::PageOrScreen) return "pageOrScreenName";
    std::string text(NameOf(key));
    text[0] = char(std::tolower(uint8_t(text[0])));
    return text;
}

/// Fills the table with the names of all values.
template <class Enum>
void Fill(StoredDictionary<Enum, std::string>& names) {
    // Goes through the enumerators listed in BOOST_DESCRIBE_NESTED_ENUM, so a value that is
    // missing there gets no name.
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
        [&](auto one) { names[one.value] = TextOf(one.value); });
}

// Visiting the variant keeps its type: numbers stay JSON numbers and text becomes a string.
Json AsJson(const TrackerAPI::Properties& properties) {
    Json json = Json::object();
    for (const auto& [key, value] : properties)
        std::visit([&](const auto& content) { json[key] = content; }, value);
    return json;
}

// The indent of -1 puts everything on one line, and line breaks within strings are escaped, so
// each event stays one line of the file. Invalid UTF-8 is replaced, where the default would throw
// an exception.
std::string ToText(const Json& json) {
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

/// Such as "2026-12-23T00:46:11Z".
std::string Timestamp() {
    const std::time_t now = std::time(nullptr);
    std::tm utc{};
    gmtime_r(&now, &utc);
    char text[32];
    // strftime returns the number of characters written, here 20, which becomes the length of the
    // string.
    return {text, std::strftime(text, sizeof(text), "%Y-%m-%dT%H:%M:%SZ", &utc)};
}

/// Random, so that it reveals nothing about the player or the machine. Doesn't use the game's own random
/// numbers, which have to be reproducible.
std::string InstallationId() {
    auto& preferences = World::Current().Part<Preferences>();
    std::string id = preferences.Get("AnalyticsId");
    // Made once and then kept in the preferences, so that later events and sessions carry the same
    // id.
    if (!id.empty()) return id;
    std::random_device lot;
    for (int i = 0; i < 4; ++i)
        id += std::to_string(lot());
    preferences.Set("AnalyticsId", id);
    return id;
}

std::string TimeZone() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return local.tm_zone;
}

}  // namespace

TrackerAPI* TrackerAPI::Instance() {
    return InstanceOf<TrackerAPI>().Get();
}

void TrackerAPI::OnCreated() {
    Ref<TrackerAPI>& tracker = InstanceOf<TrackerAPI>();
    // While one tracker is registered, another removes itself before it opens the file.
    if (tracker) return Destroy();
    tracker = this;
    Fill(metaDataKeys);
    Fill(actionKeys);
    // The name tables are filled before this exit because Track, Screen and SetGlobalMetaData look
    // names up even when nothing is written.
    if (!analyticsEnabled || !config || config->file.empty()) return;
    const auto& screen = World::Current().Part<engine::Screen>();
    globalContextData = {
        {"app", {{"name", "Quib"}, {"version", Version::ProjectVersion().MajorMinorPatch()}}},
        {"os", {{"name", SDL_GetPlatform()}}},
        {"screen",
         {{"width", screen.Pixels().x},
          {"height", screen.Pixels().y},
          {"density", int(screen.DotsPerInch())}}}};
    const std::filesystem::path folder = World::Current().Part<Preferences>().Folder();
    events.emplace(folder / config->file, config->flushAt, config->flushInterval);
    if (!config->eventSource.empty()) SetGlobalMetaData(MetaDataKeyNames::EventSource, config->eventSource);
    World::Current().Part<Application>().OnQuitting.Subscribe(this, &TrackerAPI::Quitting);
}

void TrackerAPI::OnFrame() {
    if (events) events->Update();
}

// Can follow a flush on quitting. That does no harm, since lines already written are cleared and
// an empty rest isn't written.
void TrackerAPI::OnDestroyed() {
    Quitting();
}

void TrackerAPI::Quitting() {
    if (events) events->Flush();
}

void TrackerAPI::Track(Actions action, const Properties& properties) {
    const Properties merged = ApplyGlobalMetaData(properties);
    LogInfo(events ? "Fired TrackerAPI.Track() with name: {0} and properties: {1}"
                   : "Analytics disabled - Attempted to fire TrackerAPI.Track() with name: {0} and "
                     "properties: {1}",
            NameOf(action), ToText(AsJson(merged)));
    Write("track", "event", actionKeys[action], merged);
}

void TrackerAPI::Screen(Actions title, const Properties& properties) {
    const Properties merged = ApplyGlobalMetaData(properties);
    LogInfo(events ? "Fired TrackerAPI.Screen() with title: {0} and properties: {1}"
                   : "Analytics disabled - Attempted to fire TrackerAPI.Screen() with name:{0} and "
                     "properties: {1}",
            NameOf(title), ToText(AsJson(merged)));
    Write("screen", "name", actionKeys[title], merged);
}

/// The log doesn't mention who plays, because people share logs more readily than the file.
void TrackerAPI::Identify(const std::string& userId, const Properties& traits) {
    LogInfo(events ? "Fired TrackerAPI.Identify()"
                   : "Analytics disabled - Attempted to fire TrackerAPI.Identify()");
    Write("identify", "userId", userId, ApplyGlobalMetaData(traits));
}

void TrackerAPI::Group(const std::string& groupId, const Properties& traits) {
    Write("group", "groupId", groupId, ApplyGlobalMetaData(traits));
}

// Takes its arguments by value, because the routine goes on in a later frame, when references to
// the caller's objects could be dangling. The same holds for IdentifyDelayed.
Routine TrackerAPI::TrackDelayed(Actions action, Properties properties) {
    co_await NextFrame();
    Track(action, properties);
}

Routine TrackerAPI::IdentifyDelayed(std::string userId, Properties traits) {
    co_await NextFrame();
    Identify(userId, traits);
}

void TrackerAPI::SetGlobalMetaData(MetaDataKeyNames key, const std::string& value) {
    const std::string& name = metaDataKeys[key];
    // The first text wins. An event source from the config is therefore kept if the game sets
    // another one later.
    if (!globalMetaData.Contains(name)) globalMetaData[name] = value;
}

TrackerAPI::Properties TrackerAPI::ApplyGlobalMetaData(Properties traits) const {
    for (const auto& [key, value] : globalMetaData)
        if (!traits.Contains(key)) traits[key] = value;
    // Set last, so it replaces any "timestamp" among the event's own or the global properties.
    traits["timestamp"] = Timestamp();
    return traits;
}

void TrackerAPI::Write(std::string_view type, std::string_view nameKey, const std::string& name,
                       const Properties& merged) {
    if (!events) return;
    // The facts are added after these two, so one with the key "locale" or "timezone" would
    // replace them.
    Json context = {{"locale", Locales::SystemLanguage()}, {"timezone", TimeZone()}};
    for (const auto& [key, facts] : globalContextData)
        context[key] = AsJson(facts);
    // Pairs that begin with a string become a JSON object, and ordered_json keeps their order:
    // {"type":"track","event":"Game Completed",...}. The key of the name depends on the type of
    // event.
    events->Add(ToText({{"type", type},
                        {nameKey, name},
                        {"anonymousId", InstallationId()},
                        {"properties", AsJson(merged)},
                        {"context", context}}));
}

}  // namespace quib
