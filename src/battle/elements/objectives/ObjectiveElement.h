#pragma once

#include <optional>

#include "battle/elements/objectives/ObjectiveState.h"
#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/InputType.h"

namespace quib {

/// What the camera shows when an objective begins or is reached.
enum class CameraFocus {
    None = 0,
    ObjectiveTrigger = 1,  // what triggered it
    Player = 2,            // both heroes
    GridCoords = 3,
    CurrentPosition = 4,  // only zooms
};
BOOST_DESCRIBE_ENUM(CameraFocus, None, ObjectiveTrigger, Player, GridCoords, CurrentPosition)

enum class SelectPlayer { NoChange = 0, Quib = 1, Zendri = 2 };
BOOST_DESCRIBE_ENUM(SelectPlayer, NoChange, Quib, Zendri)

/// Something to do in a level. It is reached when everything linked to it has reported: switches that are on,
/// monsters that have died. While it is active, the recipients of its triggers are on, so a level can open a
/// door or an exit with it. The ObjectiveGraph decides the order.
class ObjectiveElement : public DummyElement,
                         public ISignalSender<ObjectiveSignal>,
                         public ISignalRecipient<ObjectiveSignal>,
                         public ISignalRecipient<TriggerSignal>,
                         public ISignalSender<TriggerSignal>,
                         public ISignalRecipient<DeathSignal>,
                         public ISignalSender<ObjectiveEffectSignal>,
                         public IHasNeeds {
public:
    ObjectiveState State() const { return state; }
    bool IsHidden() const { return isHidden; }
    bool IsShownInUI() const { return !isHidden && !description.empty(); }
    int SortOrder() const { return ancestryGeneration + displayOrder * 10000; }
    /// In the player's language, with the numbers filled in.
    std::string Description() const;
    Multicast<ObjectiveElement&> OnStateChanged;  // its state or its progress

    // How many reports it needs.
    virtual int TotalTriggers() const { return int(triggers.size() + deaths.size()); }
    virtual int ClearedTriggers() const;
    virtual int RemainingTriggers() const { return TotalTriggers() - ClearedTriggers(); }

    void Receive(ObjectiveSignal&) override {}  // the ObjectiveGraph follows these links, but sends nothing
    void Receive(TriggerSignal& signal) override;
    void Receive(DeathSignal& signal) override;
    void OnSenderConnected(ISignalSender<ObjectiveSignal>& sender, bool connected) override;
    void OnSenderConnected(ISignalSender<TriggerSignal>& sender, bool connected) override;
    void OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) override;
    void OnRecipientConnected(ISignalRecipient<TriggerSignal>& recipient, bool connected) override;
    using ISignalSender<ObjectiveSignal>::OnRecipientConnected;
    using ISignalSender<ObjectiveEffectSignal>::OnRecipientConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    std::string description;  // key in the table "BattleObjectives"; empty: not shown
    bool hidden = false;      // until it is active
    int displayOrder = 0;
    std::string identifier;  // in the saved game, for side quests that the level's record lists
    InputTypeMask inputs = InputTypeMask::All;  // counts as reached for players with other controls
    bool allAncestorObjectives = true;          // otherwise one of them is enough
    bool reachableOnlyWhenActive = true;
    bool allConnectedTriggers = true;  // otherwise one of them is enough
    float reachAfterDuration = -1;     // seconds after it became active; negative: never

    CameraFocus activateCameraFocus = CameraFocus::None;
    float activateCameraZoom = 0;
    float activateCameraDuration = -1;
    bool activateCameraHideUI = false;
    glm::ivec2 activateCameraCoords{0};
    InputDialogueReference onActivate;
    SelectPlayer activateSelection = SelectPlayer::NoChange;
    bool activateInPlayerTurn = false;  // its dialogue and camera wait for that

    CameraFocus reachedCameraFocus = CameraFocus::None;
    float reachedCameraZoom = 0;
    float reachedCameraDuration = -1;
    bool reachedCameraHideUI = false;
    glm::ivec2 reachedCameraCoords{0};
    InputDialogueReference onReached;
    bool closeDialogOnReached = false;
    bool killRemainingEnemies = false;

protected:
    void OnEnabled() override;
    void OnFrame() override;

    /// Begins and ends what the objective changes while it is active.
    virtual void BeginObjectiveEffect();
    virtual void EndObjectiveEffect();
    void ActivateObjective(glm::ivec2 triggerCoords);
    void ReachedObjective(glm::ivec2 triggerCoords);
    void TriggerOnStateChanged() { OnStateChanged(*this); }
    /// Stops waiting for monsters that vanished without dying, like a bomb that went off. Returns whether
    /// they were the last ones missing.
    virtual bool StopWaitingForVanished();
    /// For those who wait for deaths, which could come before the objective is active and then don't count.
    void ReportIfTooLate(LevelNeeds& needs) const;
    /// Where the camera finds the element, even after its death. (0, 0) if nowhere.
    static glm::ivec2 ElementToTriggerCoords(CellElement* element);

private:
    friend class ObjectiveGraph;

    struct Reporter {
        Ref<Tracked> sender;
        bool value = false;
        bool connected = true;
    };
    struct CameraRequest {
        CameraFocus focus;
        float zoom, duration;
        bool hidesUi;
        glm::ivec2 coords;
    };

    // Called by the ObjectiveGraph.
    void ReachIfOtherControls();
    void UpdateFromAncestors(bool areReached, bool areHidden, glm::ivec2 triggerCoords);
    void SetOptional() { state = state | ObjectiveState::Optional; }
    int ancestryGeneration = 0;

    bool Has(ObjectiveState flags) const { return HasAny(state, flags); }
    bool MayReport() const { return !reachableOnlyWhenActive || Has(ObjectiveState::Active); }
    void Connect(std::vector<Reporter>& reporters, Tracked* sender, bool connected);
    void Report(std::vector<Reporter>& reporters, const GridSignal& signal, bool value, const char* kind);
    bool IsAnyMissing() const;
    void SendTriggers(bool value);
    Routine AnnounceActivation(glm::ivec2 triggerCoords);
    Routine AnnounceReached(glm::ivec2 triggerCoords, bool wasActive);
    Routine Focus(CameraRequest request, glm::ivec2 triggerCoords);
    void KillEnemies();
    void PhaseChanged(Phase from, Phase to);
    bool CheckObjectiveIdentifier() const;
    void Save();

    ObjectiveState state = ObjectiveState::Inactive;
    bool isHidden = false;
    int objectiveSenders = 0;
    std::vector<Reporter> triggers, deaths;
    bool activeSignalsSent = false;
    std::optional<double> activationTime;
    std::optional<glm::ivec2> heldActivation;  // place of what triggered it, until the player's turn
    DialogueReference playedDialogue;

    BOOST_DESCRIBE_CLASS(ObjectiveElement, (DummyElement),
                         (description, hidden, displayOrder, identifier, inputs, allAncestorObjectives,
                          reachableOnlyWhenActive, allConnectedTriggers, reachAfterDuration,
                          activateCameraFocus, activateCameraZoom, activateCameraDuration,
                          activateCameraHideUI, activateCameraCoords, onActivate, activateSelection,
                          activateInPlayerTurn, reachedCameraFocus, reachedCameraZoom, reachedCameraDuration,
                          reachedCameraHideUI, reachedCameraCoords, onReached, closeDialogOnReached,
                          killRemainingEnemies),
                         (), ())
};

}  // namespace quib
