#include "battle/hud/windows/LessonGuide.h"

#include <algorithm>
#include <glm/common.hpp>

#include "battle/elements/CurrentControls.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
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
    return Camera::Main()->WorldToScreen(feet + glm::vec3(0, 0, FigureBounds(element).Max().y / 2));
}

static const CellElement* NearestMonster(const PlayerElement& hero) {
    const CellElement* nearest = nullptr;
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element->Is(ElementKind::Enemy) && element->CurrentGrid() == hero.CurrentGrid() &&
            (!nearest || GridTraversal::ManhattanDistance(hero, *element) <
                             GridTraversal::ManhattanDistance(hero, *nearest)))
            nearest = element.Get();
    return nearest;
}

/// The hero whom the hand should move. In lessons about walking, the guest follows Quib.
static PlayerElement* FindHeroToPlan(const std::string& topic) {
    const Battleground& battle = Battleground::Current();
    PlayerElement *hero = battle.MainPlayer(), *guest = battle.ZendriPlayer();
    const bool isGuestNext = topic == "CharacterMovement" && hero && hero->plan.HasStartedPlanning();
    return isGuestNext && guest ? guest : hero;
}

std::optional<LessonGuide::HandMotion> LessonGuide::OnField(const std::string& topic) const {
    PlayerElement *hero = FindHeroToPlan(topic), *guest = Battleground::Current().ZendriPlayer();
    if (!hero || !hero->MainCell()) return {};
    const glm::vec2 place = MiddleOf(hero->GhostOrSelf());
    const CellElement* monster = NearestMonster(*hero);
    if (topic == "CharacterSwapButton" && guest) return HandMotion{MiddleOf(*guest), MiddleOf(*guest)};
    if ((topic == "CharacterMovement" || topic == "SoloAttack") && monster)
        return HandMotion{place, MiddleOf(*monster)};
    if (topic == "ComboBasics1" && guest && guest != hero) {
        for (const int step : {-1, 1}) {  // behind him, or before him if there is no room
            const glm::ivec2 coords = hero->GhostOrOwnCell()->coords + step * hero->GhostOrOwnDirection();
            Cell* cell = hero->CurrentGrid()->TryCellAt(coords);
            if (!cell || (cell != guest->MainCell() && !guest->CanTraverseCell(*cell))) continue;
            const glm::vec3 place = hero->CurrentGrid()->WorldPointForCell(coords);
            return HandMotion{MiddleOf(guest->GhostOrSelf()), Camera::Main()->WorldToScreen(place)};
        }
        return {};
    }
    if (topic != "DirectionChange") return {};
    if (monster && GridTraversal::ManhattanDistance(*hero, *monster) == 1)
        return HandMotion{place, MiddleOf(*monster)};
    const glm::vec3 besides = hero->Owner().transform.WorldPosition() + glm::vec3(1.1f, 0, -0.3f);
    return HandMotion{place, Camera::Main()->WorldToScreen(besides)};
}

std::optional<LessonGuide::HandMotion> LessonGuide::FindHandMotion() const {
    const auto* lesson = Get<TutoWindow>();
    if (!lesson || !lesson->Topic() || !Camera::Main()) return {};
    std::string topic = *lesson->Topic();
    if (topic == "ComboBasics1" && lesson->Picture() == "2") topic = "CharacterMovement";  // side by side
    auto pressing = [&](const std::string& what) -> std::optional<HandMotion> {
        Object* button = lesson->ButtonFor(what);
        if (!button) return {};
        const glm::vec2 place = GetScreenRect(UiRect::Of(*button)).Center();
        return HandMotion{place, place};
    };
    if (const auto way = pressing(topic)) return way;
    const auto way = OnField(topic);
    const PlayerElement* hero = FindHeroToPlan(topic);
    const bool isPlanned = hero && hero->plan.HasStartedPlanning();
    const bool isDone = isPlanned && !(way && way->from == way->to);  // a drag, but not a mere selection
    return isDone ? pressing("LaunchTurn") : way;
}

bool LessonGuide::IsBusy() const {
    const Battleground* battle = Battleground::Main();
    const MenuManager* menus = MenuManager::Instance();
    const InputType controls = LessonControls();
    return !battle || battle->IsInputLocked() || (menus && menus->CaptureInput()) ||
           controls == InputType::Gamepad || controls == InputType::MouseAndKeyboard ||
           !World::Current().Part<Fingers>().Down().empty();
}

void LessonGuide::OnEnabled() {
    WhileEnabled(World::Current().Part<Fingers>().OnTap, &LessonGuide::Tapped);
}

void LessonGuide::OnFrame() {
    waited = IsBusy() ? 0 : waited + World::Current().time.Delta(Clock::Unscaled);
    const std::optional<HandMotion> way = waited > patience ? FindHandMotion() : std::nullopt;
    hand->SetActive(way.has_value());
    if (!way) return;
    const float pass = std::fmod(waited - patience, seconds + 1) / seconds;  // and a moment of rest
    auto part = [pass](float from, float to) { return glm::smoothstep(from, to, pass); };
    const auto* canvas = Owner().Get<Canvas>();
    hand->transform.SetWorldPosition(canvas->FromScreen(glm::mix(way->from, way->to, part(0.25f, 0.8f))));
    hand->transform.SetLocalScale(glm::vec3(1.25f - 0.25f * part(0.05f, 0.2f) + 0.25f * part(0.85f, 1)));
    Ref(hand->Get<CanvasGroup>())->SetAlpha(part(0, 0.1f) - part(0.9f, 1.05f));
}

}  // namespace quib
