#include "battle/flow/display/Foresight.h"

#include <algorithm>
#include <cstring>

#include "battle/flow/Battleground.h"
#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(Foresight)

// In the copy.

/// Sees the turn, and what comes of it for each of these.
class Foresight::Witness : public Tracked {
public:
    explicit Witness(const std::vector<Ref<CellElement>>& elements) : elements(elements) {
        for (const Ref<CellElement>& element : elements) {
            fates.push_back({.place = PlaceOf(*element, {0, 0})});
            hadLeft.push_back(LeftOf(*element));
        }
        strikesLate = std::ranges::any_of(Battleground::Current().heroes.All(), &StrikesLate);
        Battle().OnBeforePhaseChanged.Subscribe(this, &Witness::PhaseWillChange);
        Battle().OnAttackTaken.Subscribe(this, &Witness::AttackTaken);
    }

    bool IsTurnOver() const { return isTurnOver; }
    std::string Tell() const {
        return {reinterpret_cast<const char*>(fates.data()), fates.size() * sizeof(Fate)};
    }

private:
    static bool StrikesLate(const Ref<PlayerElement>& hero) {
        const auto* pattern = hero && hero->IsReadyToAttack()
                                  ? dynamic_cast<PlayerActionPattern*>(hero->Attack()->pattern.Get())
                                  : nullptr;
        return pattern && pattern->ActsBeforeEnemyAttacks();
    }

    static glm::ivec2 PlaceOf(CellElement& element, glm::ivec2 otherwise) {
        auto* moving = dynamic_cast<MovingElement*>(&element);
        const Cell* cell = moving ? moving->GhostOrOwnCell() : element.MainCell();
        return cell ? cell->coords : otherwise;
    }

    /// What its bar shows. Of those who share their hitpoints the first one has it.
    static int LeftOf(const CellElement& element) {
        if (!element.Hitpoints() || element.IsDepleted()) return 0;
        const auto* shield = element.GetBuff<ShieldBuff>();
        if (shield && !shield->HasExpired() && shield->Hitpoints() > 0) return shield->Hitpoints();
        const auto& group = element.Hitpoints()->Container().GroupElements();
        return group.empty() || group.front() == &element ? element.Hitpoints()->Hitpoints() : 0;
    }

    void PhaseWillChange(Phase from, Phase to) {
        isTurnOver = to == Phase::PlayerPlanification || to == Phase::LevelEnd;
        for (size_t i = 0; i < elements.size(); ++i) {
            CellElement* element = elements[i].Get();
            Fate& fate = fates[i];
            const bool isHero = element && element->Is(ElementKind::Player);
            const glm::ivec2 place = element ? PlaceOf(*element, fate.place) : fate.place;
            if (from == Phase::PlayerResolution || (from == Phase::Enemies && strikesLate))
                fate.lost = std::max(0, hadLeft[i] - (element ? LeftOf(*element) : 0));
            if (from == (isHero ? Phase::Enemies : Phase::PlayerResolution))
                fate.isStruck |= !element || !element->MainCell() || place != fate.place;
            if (from == Phase::PlayerResolution) fate.place = place;
        }
    }

    void AttackTaken(const ElementAttack& attack, DamageResult) {
        const auto struck = std::ranges::find(elements, attack.target);
        if (struck != elements.end())
            fates[struck - elements.begin()].isStruck |=
                attack.damage > 0 || !attack.target->Is(ElementKind::Player);
    }

    const std::vector<Ref<CellElement>>& elements;
    std::vector<Fate> fates;
    std::vector<int> hadLeft;
    bool strikesLate = false;  // one of the heroes, when the others have their turn
    bool isTurnOver = false;
};

/// Somebody may speak and wait for the player, who isn't there: then it tells what has come of it so far.
std::string Foresight::PlayTurn() const {
    constexpr double frameSeconds = 1.0 / 20;
    constexpr int mostFrames = 1200;
    Witness witness(asked);
    Battleground::Current().EndPlayerMovement();
    for (int frame = 0; frame < mostFrames && !witness.IsTurnOver(); ++frame)
        World::Current().RunFrame(frameSeconds);
    return witness.Tell();
}

// In the game.

void Foresight::OnEnabled() {
    InstanceOf<Foresight>() = this;
    Battleground& battle = Battleground::Current();
    WhileEnabled(battle.OnPhaseChanged, &Foresight::PhaseChanged);
    WhileEnabled(battle.heroes.OnAttacksMarked, &Foresight::PlansChanged);
    WhileEnabled(World::Current().OnFrameOver, &Foresight::FrameOver);
}

const Foresight::Fate* Foresight::Of(const CellElement& element) {
    const Foresight* main = InstanceOf<Foresight>().Get();
    if (!main) return nullptr;
    const auto known = std::ranges::find(main->elements, &element, &Ref<CellElement>::Get);
    return known == main->elements.end() ? nullptr : &main->fates[known - main->elements.begin()];
}

void Foresight::PhaseChanged(Phase, Phase to) {
    rehearsal.reset();
    if (to == Phase::PlayerPlanification) elements.clear();
}

void Foresight::FrameOver() {
    const Battleground& battle = Battleground::Current();
    if (World::Current().IsRehearsal() || battle.CurrentPhase() != Phase::PlayerPlanification) return;
    if (std::exchange(isOutdated, false)) {
        asked = battle.AllElements();
        rehearsal.emplace([this] { return PlayTurn(); });
    }
    if (const auto told = rehearsal ? rehearsal->Answer() : std::nullopt) Take(*told);
}

void Foresight::Take(const std::string& told) {
    rehearsal.reset();
    isOutdated = told.size() != asked.size() * sizeof(Fate);  // it has failed
    if (isOutdated) return;
    elements = std::move(asked);
    fates.resize(elements.size());
    std::memcpy(fates.data(), told.data(), told.size());
    MarkLandings();
}

/// They go with the marks of the attacks, when a plan changes.
void Foresight::MarkLandings() {
    MovingElement* main = Battleground::Current().MainPlayer();
    for (size_t i = 0; i < elements.size(); ++i) {
        auto* moving = dynamic_cast<MovingElement*>(elements[i].Get());
        const Cell* cell = moving ? moving->GhostOrOwnCell() : nullptr;
        if (!cell || cell->coords == fates[i].place) continue;
        const bool isHero = moving->Is(ElementKind::Player);
        MovingElement* marking = isHero ? moving : main;
        if (const Ref<Object>& mark = isHero ? landingMark : stopMark; mark && marking)
            marking->marks.MarkCell(
                fates[i].place, {.mark = *mark, .tag = MarkTag::Attack, .color = Color(), .isCertain = true});
    }
}

}  // namespace quib
