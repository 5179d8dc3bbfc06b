/*
 * Plays the planned turn in a copy of the game and shows in the real one what came of it. A
 * changed plan only sets isOutdated; FrameOver then has Ask send the plans to the copy, and gives
 * the answer to Take once there is one. In the copy, PlayTurn runs frames under a Witness, which
 * packs a Fate for each element and the corrections of attack marks into one string. Both sides
 * know an element only by its index in field, so an answer is of use only with the field that its
 * copy was made with.
 */
#include "battle/flow/display/Foresight.h"

#include <algorithm>
#include <cstring>
#include <set>
#include <tuple>

#include "battle/flow/Battleground.h"
#include "battle/flow/heroes/PlannedTurn.h"
#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/data/Record.h"

namespace quib {

REGISTER_COMPONENT(Foresight)

// In the copy.

/// Sees the turn, and what comes of it for each of these.
class Foresight::Witness : public Tracked {
public:
    // Has to be made after the plans are taken over and before the turn starts: the places,
    // hitpoints and marks read here are what the end is compared with.
    explicit Witness(const std::vector<Standing>& field) : field(field) {
        for (const Standing& one : field) {
            // An element that is gone still gets an entry, so that the indices go on matching
            // those of field.
            fates.push_back({.place = one.element ? PlaceOf(*one.element, {0, 0}) : glm::ivec2(0)});
            hadLeft.push_back(one.element ? LeftOf(*one.element) : 0);
        }
        // Both start out equal, so nothing is corrected if the turn ends before the heroes are
        // done.
        announced = carriedOut = LookAtMarks();
        strikesLate = std::ranges::any_of(Battleground::Current().heroes.All(), &StrikesLate);
        Battle().OnBeforePhaseChanged.Subscribe(this, &Witness::PhaseWillChange);
        Battle().OnAttackTaken.Subscribe(this, &Witness::AttackTaken);
    }

    bool IsTurnOver() const { return isTurnOver; }
    /// Somebody may speak and wait for the player, who isn't there: then what has happened so far counts.
    void EndTurn() {
        // Passes LevelEnd, for which CompareWithMarks withdraws no marks: an attack that hasn't
        // struck yet may just not have had its time.
        if (!isTurnOver) PhaseWillChange(Battle().CurrentPhase(), Phase::LevelEnd);
    }
    // The fates come first, one for each entry of field, then as many corrections as there are.
    // Take and CorrectMarks read the bytes in that order, so both structs must stay free of
    // pointers and of members that own memory.
    std::string Tell() const {
        std::string told(reinterpret_cast<const char*>(fates.data()), fates.size() * sizeof(Fate));
        auto tell = [&](const MarkedCell& one, bool isStruck) {
            const Correction correction{one.number, one.place, isStruck};
            told.append(reinterpret_cast<const char*>(&correction), sizeof correction);
        };
        // If 3 had marked (2,4) and after the heroes' attacks marks (2,5) instead, this sends
        // (2,4) as not struck, and the next loop (2,5) as struck.
        for (const MarkedCell& one : announced)
            if (!carriedOut.contains(one)) tell(one, false);
        for (const MarkedCell& one : carriedOut)
            if (!announced.contains(one)) tell(one, true);
        return told;
    }

private:
    struct MarkedCell {
        int number;  // of whose mark it is, in the field
        glm::ivec2 place;

        bool operator<(const MarkedCell& other) const {
            return std::tie(number, place.x, place.y) < std::tie(other.number, other.place.x, other.place.y);
        }
    };

    static bool StrikesLate(const Ref<PlayerElement>& hero) {
        const auto* pattern = hero && hero->IsReadyToAttack()
                                  ? dynamic_cast<PlayerActionPattern*>(hero->Attack()->pattern.Get())
                                  : nullptr;
        return pattern && pattern->ActsBeforeEnemyAttacks();
    }

    // Prefers the ghost's cell, so a hero counts as standing where he is planned to go. An element
    // without a cell keeps the place that the caller knew last.
    static glm::ivec2 PlaceOf(CellElement& element, glm::ivec2 otherwise) {
        auto* moving = dynamic_cast<MovingElement*>(&element);
        const Cell* cell = moving ? moving->GhostOrOwnCell() : element.MainCell();
        return cell ? cell->coords : otherwise;
    }

    /// What its bar shows. Of those who share their hitpoints the first one has it.
    static int LeftOf(const CellElement& element) {
        if (!element.Hitpoints() || element.IsDepleted()) return 0;
        // The others of the group report 0, or the same loss would be told once for each of them.
        const auto& group = element.Hitpoints()->Container().GroupElements();
        if (!group.empty() && group.front() != &element) return 0;
        const auto* shield = ShieldBuff::Of(element);
        return shield ? shield->Hitpoints() : element.Hitpoints()->Hitpoints();
    }

    // Heroes are left out, since only the marks of the others are corrected. Several marks of one
    // element in the same cell become one entry.
    std::set<MarkedCell> LookAtMarks() const {
        std::set<MarkedCell> marked;
        for (size_t i = 0; i < field.size(); ++i)
            if (const CellElement* element = field[i].element.Get();
                element && !element->Is(ElementKind::Player))
                for (const Ref<CellMark>& mark : element->marks.EnumerateMarks(MarkTag::Attack))
                    marked.insert({int(i), mark->cell->coords});
        return marked;
    }

    /// What strikes nobody where a hero stands isn't carried out, unless it is still to come.
    void CompareWithMarks(bool isOver) {
        // Taken before the turn is over, so it holds the marks that are still up then. These
        // belong to attacks yet to come and must not be erased for having missed.
        const std::set<MarkedCell> later = LookAtMarks();
        for (size_t i = 0; i < field.size() && isOver; ++i)
            if (const CellElement* element = field[i].element.Get();
                element && element->Is(ElementKind::Player) && !fates[i].isStruck)
                std::erase_if(carriedOut, [&](const MarkedCell& one) {
                    return one.place == fates[i].place && !later.contains(one);
                });
        // Comes after the erasing, so that a stroke which did happen stays in.
        carriedOut.insert(strokes.begin(), strokes.end());
    }

    // Runs before each change of phase and settles what the ending phase has decided. Losses and
    // the fates of the others are settled after PlayerResolution, those of the heroes after
    // Enemies.
    void PhaseWillChange(Phase from, Phase to) {
        isTurnOver = to == Phase::PlayerPlanification || to == Phase::LevelEnd;
        for (size_t i = 0; i < field.size(); ++i) {
            CellElement* element = field[i].element.Get();
            Fate& fate = fates[i];
            const bool isHero = element && element->Is(ElementKind::Player);
            const glm::ivec2 place = element ? PlaceOf(*element, fate.place) : fate.place;
            // Reckoned from the start of the turn each time, so a second look replaces the first.
            // With 5 at the start, 3 after the heroes and 1 after the enemies, lost is 2, and
            // becomes 4 only if strikesLate. Healing doesn't make it negative.
            if (from == Phase::PlayerResolution || (from == Phase::Enemies && strikesLate))
                fate.lost = std::max(0, hadLeft[i] - (element ? LeftOf(*element) : 0));
            // Compares with the place before the phase: for heroes the one stored after
            // PlayerResolution, for the others the one from the constructor. So fate.place may
            // only be overwritten below.
            if (from == (isHero ? Phase::Enemies : Phase::PlayerResolution))
                fate.isStruck |= !element || !element->MainCell() || place != fate.place;
            if (from == Phase::PlayerResolution) fate.place = place;
        }
        // The heroes may have moved or removed attackers, so from here on the marks as they are
        // now count as what will be carried out.
        if (from == Phase::PlayerResolution && to != Phase::LevelEnd)
            carriedOut = LookAtMarks();
        else if (isTurnOver)
            CompareWithMarks(to != Phase::LevelEnd);
    }

    /// A hero is struck where that wasn't marked by whoever does it.
    void Strike(const ElementAttack& attack) {
        // A hero who died of it has no main cell any more, but his stroke still needs a place.
        const Cell* cell = attack.target->MainCell() ? attack.target->MainCell() : attack.target->DeathCell();
        const MarkedCell* marked = nullptr;
        for (const MarkedCell& one : carriedOut) {
            const CellElement* by = field[one.number].element.Get();
            if (!cell || !by || (by != attack.origin && by != attack.attacker)) continue;
            // One fitting mark is enough, whichever it is. Otherwise the stroke goes to the number
            // of a mark by the same element; one without marks gets no correction.
            if (one.place == cell->coords) return;
            marked = &one;
        }
        if (marked) strokes.insert({marked->number, cell->coords});
    }

    void AttackTaken(const ElementAttack& attack, DamageResult) {
        const bool isHero = attack.target && attack.target->Is(ElementKind::Player);
        if (isHero && attack.damage > 0 && Battle().CurrentPhase() != Phase::PlayerResolution) Strike(attack);
        // An attack without damage still counts as a strike on the others, but not on a hero.
        const auto struck = std::ranges::find(field, attack.target, &Standing::element);
        if (struck != field.end())
            fates[struck - field.begin()].isStruck |=
                attack.damage > 0 || !attack.target->Is(ElementKind::Player);
    }

    // Its indices tie together fates, hadLeft and MarkedCell::number, so it must not change while
    // the witness lives.
    const std::vector<Standing>& field;
    std::vector<Fate> fates;
    std::vector<int> hadLeft;
    std::set<MarkedCell> announced, carriedOut;
    std::set<MarkedCell> strokes;  // elsewhere
    bool strikesLate = false;      // one of the heroes, when the others have their turn
    bool isTurnOver = false;
};

std::string Foresight::PlayTurn(const std::string& plans) const {
    constexpr double frameSeconds = 1.0 / 20;
    // At 1/20 second for each frame this is a minute of play. A turn that waits for input ends
    // here, and EndTurn settles what has happened until then.
    constexpr int mostFrames = 1200;
    PlannedTurn planned;
    // The empty answer is shorter than the fates that Take expects, which makes it a failure
    // there.
    if (!FromJson(planned, plans, "plans") || !planned.TakeOver()) return "";
    TakeBackCorrections();
    // Subscribes before the movement ends, so that it sees each change of phase from the first on.
    Witness witness(field);
    Battleground::Current().EndPlayerMovement();
    for (int frame = 0; frame < mostFrames && !witness.IsTurnOver(); ++frame)
        World::Current().RunFrame(frameSeconds);
    witness.EndTurn();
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
    if (!main || main->fates.empty()) return nullptr;
    // The result points into fates, which Ask, Take and PhaseChanged alter. It must not be kept
    // beyond the frame.
    const auto known =
        std::ranges::find(main->field, &element, [](const Standing& one) { return one.element.Get(); });
    return known == main->field.end() ? nullptr : &main->fates[known - main->field.begin()];
}

// Each change of phase drops the copy, which stands in a turn that is passing. The fates stay
// while the turn is played, and go only when the next planning begins.
void Foresight::PhaseChanged(Phase, Phase to) {
    rehearsal.reset();
    if (to != Phase::PlayerPlanification) return;
    fates.clear();
    TakeBackCorrections();
}

void Foresight::FrameOver() {
    const Battleground& battle = Battleground::Current();
    // The copy runs frames, too. Without the first check it would ask for a copy of its own.
    if (World::Current().IsRehearsal() || battle.CurrentPhase() != Phase::PlayerPlanification) return;
    // However many plans change within a frame, they lead to one question.
    if (std::exchange(isOutdated, false)) Ask();
    if (const auto told = rehearsal ? rehearsal->Answer() : std::nullopt) Take(*told);
}

std::vector<Foresight::Standing> Foresight::LookAtField() {
    std::vector<Standing> field;
    // Ghosts belong to the plans. If they were in here, moving one would look like a changed
    // field, and Ask would need a new copy each time.
    for (const Ref<CellElement>& one : Battleground::Current().AllElements())
        if (!one->Is(ElementKind::PlayerGhost))
            field.push_back({one, one->MainCell(), one->Hitpoints() ? one->Hitpoints()->Hitpoints() : 0});
    return field;
}

/// The copy stands at the beginning of the turn. If something but the plans has changed since, it takes
/// another one.
void Foresight::Ask() {
    std::vector<Standing> now = LookAtField();
    // With the same field the old fates stay visible until the new answer comes. With another one
    // their indices would point to the wrong elements, so they go at once. The field is replaced
    // before the copy is made, so that both number alike.
    if (!rehearsal || now != field) {
        field = std::move(now);
        fates.clear();
        rehearsal.emplace([this](const std::string& plans) { return PlayTurn(plans); });
    }
    rehearsal->Ask(ToJson(PlannedTurn::Now()));
}

/// If it has failed, one that is made now knows the plans already. But they may lead to a mistake in the
/// game.
void Foresight::Take(const std::string& told) {
    if (told.size() < field.size() * sizeof(Fate)) {
        rehearsal.reset();
        constexpr int mostFailures = 3;
        // The first and second failure in a row ask again in the next frame, the third doesn't: 3
        // % 3 is 0. Then it waits until a plan changes.
        isOutdated = ++failures % mostFailures != 0;
        return;
    }
    failures = 0;
    fates.resize(field.size());
    const size_t size = fates.size() * sizeof(Fate);
    std::memcpy(fates.data(), told.data(), size);
    MarkLandings();
    CorrectMarks(std::string_view(told).substr(size));
}

void Foresight::CorrectMarks(std::string_view told) {
    TakeBackCorrections();
    // Copies each correction out, since bytes within a string needn't be aligned for it. A rest
    // shorter than one correction is ignored.
    for (Correction one; told.size() >= sizeof one; told.remove_prefix(sizeof one)) {
        std::memcpy(&one, told.data(), sizeof one);
        // Since the question was asked the element may have vanished or left its grid, and then
        // there is no cell to correct.
        CellElement* element = field[one.number].element.Get();
        if (element && element->MainCell())
            element->marks.Correct(element->CurrentGrid()->CellAt(one.place), one.isStruck);
    }
}

void Foresight::TakeBackCorrections() const {
    for (const Standing& one : field)
        if (one.element) one.element->marks.TakeBackCorrections();
}

/// They go with the marks of the attacks, when a plan changes.
void Foresight::MarkLandings() {
    // Marks for all who aren't heroes are put on the main player, so that they vanish with his.
    MovingElement* main = Battleground::Current().MainPlayer();
    for (size_t i = 0; i < field.size(); ++i) {
        auto* moving = dynamic_cast<MovingElement*>(field[i].element.Get());
        const Cell* cell = moving ? moving->GhostOrOwnCell() : nullptr;
        // Only a surprise is marked: a hero planned for (3,2) who ends up at (5,2) gets a mark at
        // (5,2), one who stays at (3,2) gets none.
        if (!cell || cell->coords == fates[i].place) continue;
        const bool isHero = moving->Is(ElementKind::Player);
        MovingElement* marking = isHero ? moving : main;
        if (const Ref<Object>& mark = isHero ? landingMark : stopMark; mark && marking)
            marking->marks.MarkCell(
                fates[i].place, {.mark = *mark, .tag = MarkTag::Attack, .color = Color(), .isCertain = true});
    }
}

}  // namespace quib
