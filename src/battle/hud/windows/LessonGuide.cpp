/*
 * Lets a hand demonstrate what the current lesson asks for, once the player has been idle for a
 * while. OnFrame counts the idle time, which IsBusy sets back to 0, and then asks FindHandMotion
 * in each frame for two points on the screen. That one looks for a button that fits the topic, and
 * otherwise lets OnField find a way between heroes, monsters and cells. As the answer is sought
 * anew each time, the hand follows the plans as they change.
 */
#include "battle/hud/windows/LessonGuide.h"

#include <algorithm>
#include <glm/common.hpp>
#include <set>

#include "battle/elements/CurrentControls.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/hud/windows/TutoWindow.h"
#include "core/ui/UiPlaces.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/input/Fingers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(LessonGuide)

/// Where you would take hold of him.
static glm::vec2 MiddleOf(const CellElement& element) {
    const glm::vec3 feet = element.Owner().transform.WorldPosition();
    // The y of the figure's bounds becomes a z in the world, which puts the point halfway up from
    // his feet.
    return Camera::Main()->WorldToScreen(feet + glm::vec3(0, 0, FigureBounds(element).Max().y / 2));
}

/// For the guest, leaves out monsters that Quib will hit.
static const CellElement* NearestMonster(const PlayerElement& hero) {
    const PlayerElement* quib = HeroBattle::Current().QuibPlayer();
    std::set<const CellElement*> taken;
    if (quib && quib != &hero) taken = quib->FindStruck();
    // Only a strictly nearer monster replaces this one, so at equal distance the first in the list
    // stays. It remains null if no monster on the hero's grid is left.
    const CellElement* nearest = nullptr;
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element->Is(ElementKind::Enemy) && element->CurrentGrid() == hero.CurrentGrid() &&
            !taken.contains(element.Get()) &&
            (!nearest || GridTraversal::ManhattanDistance(hero, *element) <
                             GridTraversal::ManhattanDistance(hero, *nearest)))
            nearest = element.Get();
    return nearest;
}

static constexpr const char* sideBySide = "Side by side";  // the second half of a topic

/// The hero whom the hand should move. In some lessons, the other one follows.
static PlayerElement* FindHeroToPlan(const std::string& topic) {
    const HeroBattle& battle = HeroBattle::Current();
    PlayerElement *first = battle.MainPlayer(), *second = battle.ZendriPlayer();
    if (!first || !second || (topic != "CharacterMovement" && topic != sideBySide)) return first;
    const auto distance = [](const PlayerElement& hero) {
        const CellElement* monster = NearestMonster(hero);
        // Without a monster the distance is 0, so such a hero never counts as the farther one.
        return monster ? GridTraversal::ManhattanDistance(hero, *monster) : 0;
    };
    // The farther hero goes first and straight ahead. He couldn't get beside the other one.
    if (topic == sideBySide && distance(*second) > distance(*first)) std::swap(first, second);
    return first->plan.HasStartedPlanning() ? second : first;
}

/// The first of these places, seen from the first hero, where the second one can go.
static std::optional<glm::vec2> PlaceNextTo(PlayerElement& first, PlayerElement& second,
                                            std::initializer_list<glm::ivec2> offsets) {
    for (const glm::ivec2 offset : offsets) {
        const glm::ivec2 coords = first.GhostOrOwnCell()->coords + offset;
        // The cell where the second hero already stands is accepted without asking whether he can
        // traverse it.
        Cell* cell = first.CurrentGrid()->TryCellAt(coords);
        if (cell && (cell == second.MainCell() || second.CanTraverseCell(*cell)))
            return Camera::Main()->WorldToScreen(first.CurrentGrid()->WorldPointForCell(coords));
    }
    return {};
}

/// Where the second hero has a monster before him, too, if there is such a place.
static std::optional<glm::vec2> PlaceBeside(PlayerElement& first, PlayerElement& second) {
    // Left is ahead after a quarter turn: (0, 1) becomes (-1, 0).
    const glm::ivec2 ahead = first.GhostOrOwnDirection(), left(-ahead.y, ahead.x);
    const Cell* beforeLeft = first.CurrentGrid()->TryCellAt(first.GhostOrOwnCell()->coords + left + ahead);
    // Only the left side is examined. Without a monster there the right is tried first, and in
    // both cases the other side remains as a second choice.
    const bool isLeftBetter = beforeLeft && Holds(*beforeLeft, ElementKind::Enemy);
    return isLeftBetter ? PlaceNextTo(first, second, {left, -left})
                        : PlaceNextTo(first, second, {-left, left});
}

// Two equal points stand for a tap, different ones for a drag. FindHandMotion relies on this to
// tell a selection from a movement.
std::optional<LessonGuide::HandMotion> LessonGuide::OnField(const std::string& topic) const {
    PlayerElement *hero = FindHeroToPlan(topic), *guest = Battleground::Current().ZendriPlayer();
    if (!hero || !hero->MainCell()) return {};
    const glm::vec2 place = MiddleOf(hero->GhostOrSelf());
    const CellElement* monster = NearestMonster(*hero);
    if (topic == "CharacterSwapButton" && guest) return HandMotion{MiddleOf(*guest), MiddleOf(*guest)};
    const auto lead = [](PlayerElement& one, std::optional<glm::vec2> to) {
        return to ? std::optional(HandMotion{MiddleOf(one.GhostOrSelf()), *to}) : std::nullopt;
    };
    PlayerElement* other = HeroBattle::Current().heroes.Other(*hero);
    // Has to come before the next case, which also accepts this topic and would lead the second
    // hero to a monster instead of to the first hero's side.
    if (topic == sideBySide && other && other->plan.HasStartedPlanning())
        return lead(*hero, PlaceBeside(*other, *hero));
    if ((topic == "CharacterMovement" || topic == sideBySide || topic == "SoloAttack") && monster)
        return HandMotion{place, MiddleOf(*monster)};
    if (topic == "ComboBasics1" && guest && guest != hero) {
        const glm::ivec2 ahead = hero->GhostOrOwnDirection();
        // Before him only if there is no room behind.
        return lead(*guest, PlaceNextTo(*hero, *guest, {-ahead, ahead}));
    }
    if (topic != "DirectionChange") return {};
    // A distance of 1 means a cell directly beside him; a diagonal one would be 2.
    if (monster && GridTraversal::ManhattanDistance(*hero, *monster) == 1)
        return HandMotion{place, MiddleOf(*monster)};
    const glm::vec3 besides = hero->Owner().transform.WorldPosition() + glm::vec3(1.1f, 0, -0.3f);
    return HandMotion{place, Camera::Main()->WorldToScreen(besides)};
}

std::optional<LessonGuide::HandMotion> LessonGuide::FindHandMotion() const {
    const auto* lesson = Get<TutoWindow>();
    if (!lesson || !lesson->Topic() || !Camera::Main()) return {};
    // A copy, as the topic may be exchanged below for the one whose motion fits the moment.
    std::string topic = *lesson->Topic();
    if (topic == "ComboBasics1" && lesson->Picture() == "2") topic = sideBySide;
    // A joint attack that misses nobody is better left alone.
    if (topic == "SwapAttacks" && !HeroBattle::Current().heroes.DoesAnyEscapeCombo()) topic = "LaunchTurn";
    auto pressing = [&](const std::string& what) -> std::optional<HandMotion> {
        Object* button = lesson->ButtonFor(what);
        if (!button) return {};
        const glm::vec2 place = GetScreenRect(UiRect::Of(*button)).Center();
        return HandMotion{place, place};
    };
    if (const auto way = pressing(topic)) return way;
    const auto way = OnField(topic);
    const PlayerElement* hero = FindHeroToPlan(topic);
    // In the lessons for two, FindHeroToPlan turns to the second hero once the first has a plan,
    // so this only becomes true when both have one.
    const bool isPlanned = hero && hero->plan.HasStartedPlanning();
    const bool isDone = isPlanned && !(way && way->from == way->to);  // a drag, but not a mere selection
    return isDone ? pressing("LaunchTurn") : way;
}

bool LessonGuide::IsBusy() const {
    const Battleground* battle = Battleground::Main();
    const MenuManager* menus = MenuManager::Instance();
    const InputType controls = LessonControls();
    // A finger on the screen counts too, so the wait begins again when the last one is lifted.
    return !battle || battle->IsInputLocked() || (menus && menus->CaptureInput()) ||
           controls == InputType::Gamepad || controls == InputType::MouseAndKeyboard ||
           !World::Current().Part<Fingers>().Down().empty();
}

void LessonGuide::OnEnabled() {
    WhileEnabled(World::Current().Part<Fingers>().OnTap, &LessonGuide::Tapped);
}

void LessonGuide::OnFrame() {
    // A single busy frame costs the whole wait. The unscaled clock goes on even while the game's
    // time is slowed or stopped.
    waited = IsBusy() ? 0 : waited + World::Current().time.Delta(Clock::Unscaled);
    const std::optional<HandMotion> way = waited > patience ? FindHandMotion() : std::nullopt;
    hand->SetActive(way.has_value());
    if (!way) return;
    // With seconds at 2, a round takes 3 seconds and pass runs from 0 to 1.5. The motion lies
    // between 0 and about 1, and the remainder is the rest.
    const float pass = std::fmod(waited - patience, seconds + 1) / seconds;  // and a moment of rest
    auto part = [pass](float from, float to) { return glm::smoothstep(from, to, pass); };
    const auto* canvas = Owner().Get<Canvas>();
    // The hand stays at the start until 0.25, so that it has come down before it travels, and has
    // arrived at 0.8, before it lifts.
    hand->transform.SetWorldPosition(canvas->FromScreen(glm::mix(way->from, way->to, part(0.25f, 0.8f))));
    // Shrinks from 1.25 to 1 as if pressing, and grows back at the end. Where both points are
    // equal, this alone shows the tap.
    hand->transform.SetLocalScale(glm::vec3(1.25f - 0.25f * part(0.05f, 0.2f) + 0.25f * part(0.85f, 1)));
    // Fades in until 0.1 and out from 0.9 to 1.05. During the rest the difference is 0, so the
    // jump back to the start isn't seen.
    Ref(hand->Get<CanvasGroup>())->SetAlpha(part(0, 0.1f) - part(0.9f, 1.05f));
}

}  // namespace quib
