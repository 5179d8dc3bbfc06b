#pragma once

#include <filesystem>
#include <vector>

#include "engine/objects/Component.h"
#include "game/catalog/LoadSettings.h"
#include "game/catalog/SceneReference.h"
#include "game/flow/IStateManager.h"
#include "story/script/Script.h"

namespace engine {
class CanvasGroup;
class Sprite;
class SpriteRenderer;
class UiImage;
class UiText;
}  // namespace engine

namespace quib {

class DialogPreviewButton;
class DialogueProject;
class ScriptProject;

/// The scene shown behind a script.
struct DialogPreviewSetting {
    Ref<DialogueProject> project;
    SceneReference backgroundScene;

    BOOST_DESCRIBE_CLASS(DialogPreviewSetting, (), (project, backgroundScene), (), ())
};

/// A tool for writers: lists the game's scripts and their nodes, and plays the chosen node or a whole script.
/// When a script is saved, it is reloaded at once, and the current node starts over.
///
///     ./play --scene scenes/dialog-preview.json
class DialogPreviewManager : public Component, public IStateManager {
public:
    static constexpr std::string_view PLAY_ALL_DIALOGS = "Play All Dialogs";

    GameState AssociatedState() const override { return GameState::DialogPreview; }
    Routine Load() override { return {}; }
    Routine Unload() override { return {}; }

    void ChangeChapter(const std::string& path);
    /// PLAY_ALL_DIALOGS stands for all nodes of the script.
    void ChangeNode(const std::string& selectedNode);
    void PlayDialog();
    void StopDialog();
    void ToggleFurigana();
    /// Steps through the pictures that can replace the background, and back to each script's own scene.
    void ChangeBackground();
    void BackToStart();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine LoadRestOfGame();
    void FindScripts();
    void List(Object& container, const std::vector<std::string>& names, bool areNodes);
    void ListNodes();
    Routine PlayNodes(std::vector<std::string> nodes);
    void ReloadIfChanged();

    std::vector<Ref<DialogueProject>> additionalDialogueProjects;  // besides those of chapters and rooms
    bool chapterOnly = false;                                      // lists only the chapters' scripts
    LoadSettings dialogPreviewLoading;                             // shown briefly after each node
    std::vector<DialogPreviewSetting> settings;
    SceneReference defaultBackground;
    std::vector<Ref<Sprite>> backgrounds;
    Ref<SpriteRenderer> background;  // hides the scene, except for its figures
    Ref<UiImage> backgroundChoice;   // a thumbnail of the background
    Ref<Object> chapterContent;      // list of scripts
    Ref<Object> dialogNodeContent;   // list of nodes
    Ref<Object> buttonTemplate;
    Ref<CanvasGroup> browsingGroup;
    Ref<Object> overlayCanvas;  // visible while a dialogue plays
    Ref<UiText> nodeNameDisplay;
    Ref<UiText> selectedNodeDisplay;

    std::vector<Ref<ScriptProject>> dialogues;
    Ref<ScriptProject> current;
    std::string currentSelectedNode{PLAY_ALL_DIALOGS};
    std::string playedNode;
    size_t chosenBackground = 0;  // 0: the script's own scene
    bool interruptDialogs = false;
    bool isRestarting = false;
    RoutineHandle playing;
    std::filesystem::file_time_type lastChange;
    double nextChangeCheck = 0;

    BOOST_DESCRIBE_CLASS(DialogPreviewManager, (Component), (), (),
                         (additionalDialogueProjects, chapterOnly, dialogPreviewLoading, settings,
                          defaultBackground, backgrounds, background, backgroundChoice, chapterContent,
                          dialogNodeContent, buttonTemplate, browsingGroup, overlayCanvas, nodeNameDisplay,
                          selectedNodeDisplay))
};

}  // namespace quib
