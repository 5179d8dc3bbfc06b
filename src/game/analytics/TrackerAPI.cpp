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
        if (!text.empty() && std::isupper(uint8_t(letter))) text += ' ';
        text += letter;
    }
    return text;
}

/// Such as "2026-12-23T00:46:11Z".
std::string Timestamp() {
    const std::time_t now = std::time(nullptr);
    std::tm utc{};
    gmtime_r(&now, &utc);
    char text[32];
    return {text, std::strftime(text, sizeof(text), "%Y-%m-%dT%H:%M:%SZ", &utc)};
}

/// Random, so that it reveals nothing about the player or the machine. Doesn't use the game's own random
/// numbers, which have to be reproducible.
std::string InstallationId() {
    auto& preferences = World::Current().Part<Preferences>();
    std::string id = preferences.Get("AnalyticsId");
    if (!id.empty()) return id;
    std::random_device lot;
    for (int i = 0; i < 4; ++i)
        id += std::to_string(lot());
    preferences.Set("AnalyticsId", id);
    return id;
}

Json Context() {
    const auto& screen = World::Current().Part<engine::Screen>();
    return {
        {"app", {{"name", "Quib"}, {"version", Version::ProjectVersion().MajorMinorPatch()}}},
        {"os", {{"name", SDL_GetPlatform()}}},
        {"locale", Locales::SystemLanguage()},
        {"screen",
         {{"width", screen.Pixels().x}, {"height", screen.Pixels().y}, {"density", screen.DotsPerInch()}}}};
}

}  // namespace

TrackerAPI* TrackerAPI::Instance() {
    return InstanceOf<TrackerAPI>().Get();
}

void TrackerAPI::OnCreated() {
    Ref<TrackerAPI>& tracker = InstanceOf<TrackerAPI>();
    if (tracker) return Destroy();
    tracker = this;
    if (!analyticsEnabled || !config || config->file.empty()) return;
    const std::filesystem::path folder = World::Current().Part<Preferences>().Folder();
    events.emplace(folder / config->file, config->flushAt, config->flushInterval);
    if (!config->eventSource.empty()) SetGlobalMetaData(MetaDataKeyNames::EventSource, config->eventSource);
    World::Current().Part<Application>().OnQuitting.Subscribe(this, &TrackerAPI::Quitting);
}

void TrackerAPI::OnFrame() {
    if (events) events->Update();
}

void TrackerAPI::OnDestroyed() {
    Quitting();
}

void TrackerAPI::Quitting() {
    if (events) events->Flush();
}

void TrackerAPI::Track(Actions action, const Properties& properties) {
    Write("track", "event", TextOf(action), properties);
}

void TrackerAPI::Screen(Actions title, const Properties& properties) {
    Write("screen", "name", TextOf(title), properties);
}

void TrackerAPI::Identify(const std::string& userId, const Properties& traits) {
    Write("identify", "userId", userId, traits);
}

void TrackerAPI::Group(const std::string& groupId, const Properties& traits) {
    Write("group", "groupId", groupId, traits);
}

Routine TrackerAPI::TrackDelayed(Actions action, Properties properties) {
    co_await NextFrame();
    Track(action, properties);
}

Routine TrackerAPI::IdentifyDelayed(std::string userId, Properties traits) {
    co_await NextFrame();
    Identify(userId, traits);
}

std::string TrackerAPI::MetaDataKey(MetaDataKeyNames key) {
    if (key == MetaDataKeyNames::PageOrScreen) return "pageOrScreenName";
    std::string name(NameOf(key));
    if (!name.empty()) name[0] = char(std::tolower(uint8_t(name[0])));
    return name;
}

void TrackerAPI::SetGlobalMetaData(const std::string& key, const std::string& value) {
    if (!globalMetaData.Contains(key)) globalMetaData[key] = value;
}

/// The log mentions that an event was written but not its contents, because people share logs more readily
/// than that file.
void TrackerAPI::Write(std::string_view type, std::string_view nameKey, const std::string& name,
                       const Properties& properties) {
    if (!events) return LogInfo("Analytics disabled - Attempted to fire TrackerAPI.{0}()", type);
    Json merged = Json::object();
    for (const Properties* from : {&properties, &std::as_const(globalMetaData)})
        for (const auto& [key, value] : *from)
            if (!merged.contains(key)) merged[key] = value;
    merged["timestamp"] = Timestamp();
    const Json event = {{"type", type},
                        {nameKey, name},
                        {"anonymousId", InstallationId()},
                        {"properties", merged},
                        {"context", Context()}};
    events->Add(event.dump(-1, ' ', false, Json::error_handler_t::replace));
    LogInfo("Fired TrackerAPI.{0}()", type);
}

}  // namespace quib
