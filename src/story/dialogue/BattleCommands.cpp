/*
 * Lets dialogue scripts direct a battle: turn and animate heroes, attack, move the camera, change
 * the music. OnCreated registers each command with the runner of the DialogueSystem on the same
 * object, and the runner's calls then arrive at the methods here. Most hero commands go through
 * Find and give up quietly when it returns null. Longer actions are started on the hero or boss
 * concerned, not on this component. Apart from the commands, NodeStarted and DialogueEnded share
 * originalDirections to undo turns after a skipped dialogue.
 */
#include "story/dialogue/BattleCommands.h"

#include <algorithm>

#include "battle/elements/exits/DestinationElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/IWalksInEnemyTurn.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/patterns/ActionPatternContext.h"
#include "battle/grid/field/Cell.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/DialogueCamera.h"
#include "game/flow/DialogueMusic.h"
#include "game/save/SaveKeeper.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(BattleCommands)

namespace {

// Null if there is no main CameraManager or it has no DialogueCamera; callers have to check.
DialogueCamera* CurrentCamera() {
    const CameraManager* cameras = CameraManager::Main();
    return cameras ? cameras->GetController<DialogueCamera>() : nullptr;
}

// Finds the enum value whose described name equals the given text in full, or nullopt. If case is
// ignored, "teleportin" finds TeleportIn.
template <class Enum>
std::optional<Enum> Read(std::string_view name, bool ignoresCase) {
    auto isSame = [&](char a, char b) {
        // The cast to uint8_t matters because std::tolower is undefined for negative values, which
        // a plain char can hold.
        return ignoresCase ? std::tolower(uint8_t(a)) == std::tolower(uint8_t(b)) : a == b;
    };
    for (const EnumValue& value : ValuesOf<Enum>())
        if (std::ranges::equal(std::string_view(value.name), name, isSame)) return Enum(value.value);
    return std::nullopt;
}

}  // namespace

void BattleCommands::OnCreated() {
    // Has to be set before OnEnabled, which subscribes to this system's events.
    system = Get<DialogueSystem>();
    CommandTable& commands = system->Runner().commands;
    commands.Add("cameraOn", this, &BattleCommands::CameraOn);
    commands.Add("cameraReset", this, &BattleCommands::CameraReset);
    commands.Add("cameraFocusBlockedPlayer", this, &BattleCommands::CameraFocusBlockedPlayer);
    commands.Add("characterDirection", this, &BattleCommands::CharacterDirection);
    commands.Add("animation", this, &BattleCommands::Animation);
    commands.Add("attack", this, &BattleCommands::Attack);
    commands.Add("bossTurn", this, &BattleCommands::BossTurn);
    commands.Add("switchMusic", this, &BattleCommands::SwitchMusic);
    commands.Add("unlockComboTuto", this, &BattleCommands::UnlockComboTuto);
    commands.Add("QuibTeleportIn", this, &BattleCommands::QuibTeleportIn);
}

void BattleCommands::OnEnabled() {
    WhileEnabled(system->Runner().OnNodeStart, &BattleCommands::NodeStarted);
    WhileEnabled(system->OnDialogueEnd, &BattleCommands::DialogueEnded);
}

/// A skipped dialogue leaves the heroes facing as they did before it.
void BattleCommands::NodeStarted(const std::string_view&) {
    if (!originalDirections.empty()) return;  // the same dialogue continues with another node
    if (const Battleground* battle = Battleground::Main())
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            if (hero) originalDirections.push_back({hero, hero->Direction()});
}

void BattleCommands::DialogueEnded(const DialogueSystem::End& end) {
    // The list is emptied however the dialogue ended. Otherwise NodeStarted would take the next
    // dialogue for a continuation and keep outdated directions. Heroes that have gone since then
    // are passed over.
    for (const Facing& facing : std::exchange(originalDirections, {}))
        if (facing.hero && end == DialogueSystem::End::Stopped) facing.hero->SetDirection(facing.direction);
}

// The comparison is exact, so "quib" in lower case also selects Zendri. Returns null, after
// reporting the command and name, if there is no battle or the hero is missing.
PlayerElement* BattleCommands::Find(const std::string& name, std::string_view command) const {
    const Battleground* battle = Battleground::Main();
    PlayerElement* hero = !battle ? nullptr : name == "Quib" ? battle->QuibPlayer() : battle->ZendriPlayer();
    Check(hero, "DialogueSystem {0} Command: No player found for '{1}'", command, name);
    return hero;
}

void BattleCommands::CameraOn(std::string name, float zoom) {
    // The camera is looked up before the hero, so a preview or a scene without a DialogueCamera
    // doesn't report a missing player.
    DialogueCamera* camera = DialogueSystem::IsInPreview() ? nullptr : CurrentCamera();
    PlayerElement* hero = camera ? Find(name, "CameraOn") : nullptr;
    if (hero) camera->LookAt(hero->Owner(), zoom);
}

void BattleCommands::CameraReset(float zoom) {
    if (DialogueCamera* camera = DialogueSystem::IsInPreview() ? nullptr : CurrentCamera())
        camera->EndLookAt(zoom);
}

/// For the dialogue of an exit that one hero has reached and the other can't.
void BattleCommands::CameraFocusBlockedPlayer() {
    auto* camera = DialogueSystem::IsInPreview() ? nullptr : CameraMovementManagerXZ::Instance();
    if (!camera || !Battleground::Main()) return;
    // The first exit with a blocked hero decides; later ones aren't looked at.
    for (const Ref<DestinationElement>& exit : Battle().AllOf<DestinationElement>())
        if (const PlayerElement* hero = exit->BlockedHero()) return void(camera->MoveToElement(*hero, {}));
}

void BattleCommands::CharacterDirection(std::string name, std::string direction) {
    PlayerElement* hero = DialogueSystem::IsInPreview() ? nullptr : Find(name, "CharacterDirection");
    if (!hero) return;
    // "player" means towards the other hero, and both need a cell for the direction to be worked
    // out. The other accepted words are fixed compass directions.
    if (direction == "player") {
        const PlayerElement* other = Battleground::Current().heroes.Other(*hero);
        if (!other || !other->MainCell() || !hero->MainCell())
            return LogWarning("No facing character for {0} in dialog.", name);
        return hero->SetDirection(GridTraversal::DirectionTo(*hero, other->MainCell()->coords));
    }
    constexpr std::pair<std::string_view, glm::ivec2> directions[] = {{"north", GridTraversal::Up},
                                                                      {"south", GridTraversal::Down},
                                                                      {"east", GridTraversal::Right},
                                                                      {"west", GridTraversal::Left}};
    // Words must match exactly: "north" turns the hero up, while "North" ends in the warning
    // below.
    for (const auto& [word, value] : directions)
        if (direction == word) return hero->SetDirection(value);
    LogWarning("Unknown direction {0} for character {1} in dialog.", direction, name);
}

void BattleCommands::Animation(std::string name, std::string animationName) {
    PlayerElement* hero = DialogueSystem::IsInPreview() ? nullptr : Find(name, "Animation");
    if (!hero) return;
    const auto type = Read<AnimationType>(animationName, true);
    // An unknown name is reported, but a hero without an AnimationModule is passed over silently.
    if (Check(type.has_value(), "DialogueSystem Animation Command: No animation found for '{0}'",
              animationName) &&
        hero->Animation())
        hero->Animation()->PlayAnimation(*type);
}

// Makes a hero attack outside the usual course of the battle. The attack is chosen first, because
// ForceIncidental needs one to work on, and the marks of all heroes are cleared before it is
// carried out.
void BattleCommands::Attack(std::string attacker) {
    PlayerElement* hero = DialogueSystem::IsInPreview() ? nullptr : Find(attacker, "Attack");
    if (!hero) return;
    HeroPair& heroes = Battleground::Current().heroes;
    heroes.ChooseAndMarkAttacks(hero);
    if (hero->Attack()) hero->Attack()->ForceIncidental();
    for (const Ref<PlayerElement>& one : heroes.All())
        if (one) one->marks.ClearMarks();
    // Subscribing before the start makes sure that the end is noticed, even if the attack finishes
    // immediately.
    hero->AfterAttack.Subscribe(this, &BattleCommands::AttackIsOver);
    hero->Start(hero->CarryOutAttack());
}

void BattleCommands::AttackIsOver(PlayerElement& hero, const std::shared_ptr<ActionPattern::Context>&) {
    // Unsubscribes at once, so that the hero's later attacks in the battle don't reset the idle
    // animation as well.
    hero.AfterAttack.Unsubscribe(this, &BattleCommands::AttackIsOver);
    if (hero.Animation()) hero.Animation()->ResetIdle();
}

void BattleCommands::BossTurn() {
    const Battleground* battle = Battleground::Main();
    CellElement* boss = battle ? battle->Boss() : nullptr;
    if (!boss) return;
    // A boss that walks during its turn has to prepare the move before EnemyTurn creates the
    // routine.
    if (auto* walker = dynamic_cast<IWalksInEnemyTurn*>(boss)) walker->PrepareMove();
    // An empty routine means that there is nothing to carry out over time, so nothing is started.
    if (Routine turn = boss->EnemyTurn()) boss->Start(std::move(turn));
}

void BattleCommands::SwitchMusic(std::string musicType) {
    // Unlike animation names, music names must match in case.
    const auto type = Read<MusicType>(musicType, false);
    if (!type) return LogWarning("No music type found for {0}", musicType);
    auto* music = World::Current().scenes.FindFirst<DialogueMusic>();
    if (music && Battleground::Main()) music->ChangeTo(*type);
}

void BattleCommands::UnlockComboTuto() {
    const Battleground* battle = DialogueSystem::IsInPreview() ? nullptr : Battleground::Main();
    const BattleLevel* level = battle ? battle->Level() : nullptr;
    GameSave* save = SaveKeeper::Current().Save();
    // Unlocking means recording the chapter's combo tutorial as already played. Without a save,
    // level, chapter or tutorial nothing is recorded.
    if (save && level && level->chapter && level->chapter->tutoCombo.IsSet())
        save->MarkDialogAsPlayed(level->chapter->tutoCombo);
}

RoutineHandle BattleCommands::QuibTeleportIn() {
    if (DialogueSystem::IsInPreview()) return {};
    const Battleground* battle = Battleground::Main();
    PlayerElement* quib = battle ? battle->QuibPlayer() : nullptr;
    // TeleportIn uses the animation and its visualRoot without checking them, so both are required
    // here.
    const bool isThere = quib && quib->Animation() && quib->Animation()->visualRoot;
    if (!Check(isThere, "DialogueSystem QuibTeleportIn Command: No Quib player found")) return {};
    system->SetEnvironmentActive(true);
    // The handle covers TeleportIn but not TurnBack, which runs separately. Whoever waits for it
    // can go on about a second before Quib turns back.
    return quib->Start(TeleportIn(quib));
}

/// Runs on Quib, so that he still appears if the dialogue is skipped.
Routine BattleCommands::TeleportIn(Ref<PlayerElement> quib) {
    const Ref<AnimationModule> animation = quib->Animation();
    const Ref<Object> seen = animation->visualRoot;
    // Called while the visual root is still active, before the next line hides it.
    animation->OnWillDisable();
    seen->SetActive(false);
    co_await Wait::ForSeconds(1);
    // Read after the wait, so a turn made during that first second is kept and restored later.
    const glm::ivec2 direction = quib->Direction();
    quib->SetDirection(GridTraversal::Right);
    seen->SetActive(true);
    co_await AwaitIfAny(animation->PlayAnimationAndWait(AnimationType::TeleportIn));
    co_await Wait::ForSeconds(0.5);
    // Together with the half second above, the old direction returns 1.5 s after the animation
    // ends.
    quib->Start(TurnBack(quib, direction));
}

Routine BattleCommands::TurnBack(Ref<PlayerElement> hero, glm::ivec2 direction) {
    co_await Wait::ForSeconds(1);
    // The hero may have been removed during the wait.
    if (hero) hero->SetDirection(direction);
}

}  // namespace quib
