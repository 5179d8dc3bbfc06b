/*
 * Lists scripts and nodes, plays the chosen nodes one after another in a routine, and polls the
 * current script's file for changes. The list buttons call ChangeChapter and ChangeNode, which set
 * what PlayDialog will start. While PlayNodes runs, other methods steer it through flags:
 * interruptDialogs ends the run after the current node, and isRestarting repeats that node. Both
 * take effect only when the DialogueSystem's dialogue ends, so whoever sets them also ends it.
 */
#include "story/dialogue/preview/DialogPreviewManager.h"

#include <algorithm>

#include "core/objects/Containers.h"
#include "engine/basics/Time.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/catalog/ScriptProject.h"
#include "game/flow/GameManager.h"
#include "game/flow/GameStarter.h"
#include "game/flow/LoadingScreen.h"
#include "presentation/audio/SoundDef.h"
#include "story/dialogue/DialogueSystem.h"
#include "story/dialogue/preview/DialogPreviewButton.h"
#include "story/script/ScriptReader.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(DialogPreviewManager)
REGISTER_CALL(DialogPreviewManager, PlayDialog)
REGISTER_CALL(DialogPreviewManager, StopDialog)
REGISTER_CALL(DialogPreviewManager, ToggleFurigana)
REGISTER_CALL(DialogPreviewManager, ChangeBackground)
REGISTER_CALL(DialogPreviewManager, BackToStart)

namespace {

std::string FileOf(const ScriptProject& project) {
    // The file system needs the full path, while the lists and ReadText use the script's own
    // `file`.
    return World::Current().assets.FullPath(project.script->file);
}

}  // namespace

void DialogPreviewManager::OnFirstFrame() {
    if (!GameManager::Instance()) {
        Start(LoadRestOfGame());
        return;
    }
    FindScripts();
    std::vector<std::string> names;
    for (const Ref<ScriptProject>& script : dialogues)
        names.push_back(script->script->file);
    List(*chapterContent, names, false);
    if (!names.empty()) ChangeChapter(names.front());
}

/// Loads the rest of the game if it was started directly with this scene.
Routine DialogPreviewManager::LoadRestOfGame() {
    const auto* game = Assets::Get<GameSettings>("game/settings.json");
    if (!game) co_return;
    co_await game->global.LoadAsync();
    // StartGame has to wait until the starter reports that it is ready.
    co_await Until([] { return GameStarter::State() == GameStarter::StartState::Ready; });
    GameStarter::StartGame();
    const LoadSettings atOnce;
    GameManager::Current().ChangeState(GameState::DialogPreview, &atOnce);  // unloads this scene
}

void DialogPreviewManager::FindScripts() {
    const GameSettings& game = *Catalog::Current().Settings();
    auto add = [&](const Ref<DialogueProject>& project) {
        auto* script = dynamic_cast<ScriptProject*>(project.Get());
        // Projects of other kinds are skipped, and one shared by a chapter and a room is listed
        // once. The first script added is the one opened at the start.
        if (script && std::ranges::find(dialogues, script) == dialogues.end()) dialogues.push_back(script);
    };
    for (const Ref<BattleChapter>& chapter : game.chapters)
        add(chapter->dialogues);
    // This leaves out the additional projects as well as the rooms.
    if (chapterOnly) return;
    for (const Ref<RoomAsset>& room : game.rooms)
        add(room->dialogues);
    for (const Ref<DialogueProject>& project : additionalDialogueProjects)
        add(project);
}

void DialogPreviewManager::List(Object& container, const std::vector<std::string>& names, bool areNodes) {
    // Loops over a copy, because destroying a child may change the container's own list.
    for (Object* old : std::vector<Object*>(container.Children().begin(), container.Children().end()))
        old->Destroy();
    for (const std::string& name : names) {
        auto* button = Containers::CreateInstance(*buttonTemplate, &container).Get<DialogPreviewButton>();
        if (button) button->Show(*this, name, areNodes);
    }
}

void DialogPreviewManager::ChangeChapter(const std::string& path) {
    // An unknown path leaves the current script as it is.
    for (const Ref<ScriptProject>& script : dialogues)
        if (script->script->file == path) current = script;
    std::error_code error;
    // From here on, only later saves count as changes for ReloadIfChanged.
    if (current) lastChange = std::filesystem::last_write_time(FileOf(*current), error);
    ListNodes();
}

void DialogPreviewManager::ListNodes() {
    if (!current) return;
    std::vector<std::string> names{std::string(PLAY_ALL_DIALOGS)};
    for (const ScriptNode& node : current->script->nodes)
        names.push_back(node.name);
    List(*dialogNodeContent, names, true);
}

void DialogPreviewManager::ChangeNode(const std::string& selectedNode) {
    currentSelectedNode = selectedNode;
    selectedNodeDisplay->SetText(selectedNode);
}

void DialogPreviewManager::PlayDialog() {
    // Only one run at a time, because playedNode and the flags are shared by all runs.
    if (!current || currentSelectedNode.empty() || playing.IsRunning()) return;
    std::vector<std::string> nodes{currentSelectedNode};
    if (currentSelectedNode == PLAY_ALL_DIALOGS) {
        nodes.clear();
        // The names are copied, so a reload can replace the script during the run. Nodes added
        // meanwhile are not played until the next run.
        for (const ScriptNode& one : current->script->nodes)
            nodes.push_back(one.name);
    }
    Start(PlayNodes(std::move(nodes)), playing);
}

Routine DialogPreviewManager::PlayNodes(std::vector<std::string> nodes) {
    const Ref<DialogueSystem> system = DialogueSystem::Instance();
    browsingGroup->SetAlpha(0);
    browsingGroup->SetInteractable(false);
    const auto own =
        std::ranges::find(settings, current->Id(), [](const auto& one) { return one.project.Id(); });
    // A script without an entry of its own gets the default scene.
    const SceneReference scene = own == settings.end() ? defaultBackground : own->backgroundScene;
    if (scene.IsSet()) co_await scene.LoadAsync();
    background->Owner().SetActive(chosenBackground > 0);
    // StopDialog may have been called while nothing was playing, and its flag would end this run
    // before the first node.
    interruptDialogs = false;
    for (size_t i = 0; i < nodes.size() && !interruptDialogs; ++i) {
        overlayCanvas->SetActive(true);
        playedNode = nodes[i];
        nodeNameDisplay->SetText(current->script->file + "\n" + playedNode);
        // Runs once unless ReloadIfChanged asks for a restart. It sets isRestarting and abandons
        // the dialogue, which ends the wait, and the same node starts again from the new script.
        // The flag is cleared first, so one save causes one restart.
        do {
            isRestarting = false;
            system->StartDialogue({current.Get(), playedNode}, DialoguePlayer::Skip::Allowed);
            co_await While([&] { return system->DialogInProgress(); });
        } while (isRestarting);
        overlayCanvas->SetActive(false);
        if (LoadingScreen* screen = LoadingScreen::Main()) {
            co_await screen->FadeIn(dialogPreviewLoading);
            co_await screen->FadeOut(dialogPreviewLoading);
        }
    }
    background->Owner().SetActive(false);
    if (scene.IsSet() && scene.Scene()) co_await scene.UnloadAsync();
    static constexpr float fadeSeconds = 0.25f;
    Animate::To(*browsingGroup, fadeSeconds, "alpha", 1.0f);
    // Waits as long as the fade takes, so the lists react only when they are fully visible. Until
    // then `playing` still runs, and PlayDialog does nothing.
    co_await Wait::ForSeconds(fadeSeconds);
    browsingGroup->SetInteractable(true);
}

void DialogPreviewManager::StopDialog() {
    // Without the flag, PlayNodes would go on with the next node.
    interruptDialogs = true;
    DialogueSystem::Instance()->StopDialog();
}

void DialogPreviewManager::OnFrame() {
    // Unscaled time keeps the checks going when the game's time is slowed or stopped.
    const double now = World::Current().time.Exact(Clock::Unscaled);
    if (!current || now < nextChangeCheck) return;
    nextChangeCheck = now + 0.3;
    ReloadIfChanged();
}

void DialogPreviewManager::ReloadIfChanged() {
    std::error_code error;
    const auto changed = std::filesystem::last_write_time(FileOf(*current), error);
    // If the time can't be read, lastChange stays the same and the next check tries again. Any
    // different time counts, even an older one, as when an old copy is put back.
    if (error || changed == lastChange) return;
    // Set before reading, so mistakes are logged once per save and not at every check.
    lastChange = changed;
    const std::string file = current->script->file;
    const std::optional<std::string> text = World::Current().assets.ReadText(file);
    if (!text) return;
    std::vector<std::string> mistakes;
    current->SetScript(ReadScript(file, *text, mistakes));
    // Adds unknown commands and unsuitable arguments to the reader's mistakes, before they are
    // played. The new script is used in spite of mistakes.
    DialogueSystem::Instance()->Runner().commands.Check(*current->script, mistakes);
    for (const std::string& mistake : mistakes)
        LogError("{0}", mistake);
    ListNodes();
    if (!playing.IsRunning()) return;
    // If the node was renamed or removed, it can't start over, and PlayNodes goes on with the next
    // name. The flag must be set before Abandon ends the dialogue PlayNodes is waiting for.
    isRestarting = current->script->FindNode(playedNode);
    DialogueSystem::Instance()->Abandon();
}

void DialogPreviewManager::ToggleFurigana() {
    DialogueSystem& system = *Ref(DialogueSystem::Instance());
    system.SetFurigana(!system.Furigana());
}

void DialogPreviewManager::ChangeBackground() {
    // There is one more choice than pictures: with 3 pictures the values go 0, 1, 2, 3, 0. Picture
    // n is therefore at index n - 1.
    chosenBackground = (chosenBackground + 1) % (backgrounds.size() + 1);
    const Ref<Sprite> sprite = chosenBackground > 0 ? backgrounds[chosenBackground - 1] : nullptr;
    // Changes the picture even during a run, but PlayNodes decides at its start whether the
    // background is shown.
    background->sprite = sprite;
    backgroundChoice->SetSprite(sprite);
    backgroundChoice->Owner().SetActive(bool(sprite));
}

void DialogPreviewManager::BackToStart() {
    GameManager::Current().LoadStartScene();
}

}  // namespace quib
