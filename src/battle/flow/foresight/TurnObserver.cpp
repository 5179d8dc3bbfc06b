/*
 * Watches one turn and sums up what becomes of each element. The constructor records how things
 * stand before the turn. PhaseWillChange compares this with the field at the borders between
 * phases, while the subscribed events tell who strikes whom in between. Report then turns the
 * differences between announced and carried out blows into corrections. An element's position in
 * the field is its number throughout, also in the text that TurnOutcome writes and reads. Report
 * can be called just once, since it moves the outcomes away.
 */
#include "battle/flow/foresight/TurnObserver.h"

#include <algorithm>
#include <cstring>
#include <tuple>
#include <utility>

#include "battle/flow/foresight/ILooksForHeroes.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/lighting/LightModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {

// Writes the raw bytes of the elements and then those of the corrections, without any counts, so
// the reader has to know the number of elements. Both structs must remain plain values: a pointer
// in them would mean nothing to the reader.
std::string TurnOutcome::ToText() const {
    std::string text(reinterpret_cast<const char*>(elements.data()),
                     elements.size() * sizeof(ElementOutcome));
    return text.append(reinterpret_cast<const char*>(corrections.data()),
                       corrections.size() * sizeof(MarkCorrection));
}

// Leftover bytes that don't fill a whole T are dropped: 25 bytes give two values of 12. Copying
// the bytes avoids any demand on the alignment of the text.
template <class T>
static std::vector<T> FromBytes(std::string_view bytes) {
    std::vector<T> all(bytes.size() / sizeof(T));
    if (!all.empty()) std::memcpy(all.data(), bytes.data(), all.size() * sizeof(T));
    return all;
}

TurnOutcome TurnOutcome::FromText(std::string_view text, size_t elementCount) {
    const size_t size = elementCount * sizeof(ElementOutcome);
    // A text too short for all elements, such as the empty one after a failure, gives an empty
    // outcome.
    if (text.size() < size) return {};
    return {FromBytes<ElementOutcome>(text.substr(0, size)), FromBytes<MarkCorrection>(text.substr(size))};
}

// Null is allowed, for elements that are gone by now. For them, both values keep their defaults.
TurnObserver::Life::Life(const CellElement* element) {
    const ShieldBuff* buff = element ? ShieldBuff::Of(*element) : nullptr;
    if (buff) shield = buff->Hitpoints();
    if (element && element->Hitpoints() && !element->IsDepleted())
        hitpoints = element->Hitpoints()->Hitpoints();
}

int TurnObserver::Life::HeldUntil(const Life& later) const {
    return std::max(0, shield - later.shield);
}

// Gains count as zero, so a new shield doesn't make up for lost hitpoints. From 3 shield and 5
// hitpoints to 1 and 4, the shield has held 2, and 3 are lost in all.
int TurnObserver::Life::LostUntil(const Life& later) const {
    return HeldUntil(later) + std::max(0, hitpoints - later.hitpoints);
}

// The sets need a strict order, which glm vectors don't have, so the coordinates are compared one
// after the other.
bool TurnObserver::MarkedCell::operator<(const MarkedCell& other) const {
    return std::tie(number, place.x, place.y) < std::tie(other.number, other.place.x, other.place.y);
}

TurnObserver::TurnObserver(const Field& field) : field(field), outcomes(field.size()) {
    for (size_t i = 0; i < field.size(); ++i) {
        outcomes[i].place = PlaceOf(i);
        lives.emplace_back(field[i].Get());
        wasAsleep.push_back(IsAsleep(i));
        wasStunned.push_back(IsStunned(i));
        wasLit.push_back(IsLit(i));
    }
    // Until the heroes are done, the announced blows count as carried out.
    announced = carriedOut = LookAtMarks();
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All()) {
        const auto* pattern = hero && hero->IsReadyToAttack()
                                  ? dynamic_cast<PlayerActionPattern*>(hero->Attack()->pattern.Get())
                                  : nullptr;
        // What such a hero strikes may lose its hitpoints after the heroes' own phase, so
        // PhaseWillChange then counts the losses once more after that of the enemies.
        strikesLate |= pattern && pattern->ActsBeforeEnemyAttacks();
    }
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All())
        if (hero && hero->Hitpoints()) {  // they share their hitpoints
            // One subscription is enough. With one for each hero, the same loss would be counted
            // several times.
            hero->Hitpoints()->Container().OnHitpointsChanged.Subscribe(this, &TurnObserver::BlanketChanged);
            break;
        }
    Battle().OnBeforePhaseChanged.Subscribe(this, &TurnObserver::PhaseWillChange);
    Battle().OnAttackTaken.Subscribe(this, &TurnObserver::AttackTaken);
}

TurnOutcome TurnObserver::Report() {
    // The turn may have been cut off, for example by the limit of frames in PlayTurn. The closing
    // steps are then made up for here, as if the level ended.
    if (!isTurnOver) PhaseWillChange(Battle().CurrentPhase(), Phase::LevelEnd);
    // Added only now, because PhaseWillChange replaces carriedOut as a whole.
    carriedOut.insert(unmarkedHits.begin(),
                      unmarkedHits.end());  // a final blow ends the level before it is reported
    // Since the hitpoints are shared, each hero gets the whole harm, in place of what Blame may
    // have added to him.
    for (size_t i = 0; i < field.size(); ++i)
        if (IsHero(i)) outcomes[i].harm = harm;
    TurnOutcome outcome{std::move(outcomes), {}};
    // Blows in both sets need no correction. If (1, 2) and (1, 3) were announced, and (1, 3) and
    // (1, 4) are carried out, then (1, 2) becomes WontStrike and (1, 4) WillStrike.
    for (const MarkedCell& one : announced)
        if (!carriedOut.contains(one))
            outcome.corrections.push_back({one.number, one.place, MarkCorrection::WontStrike});
    for (const MarkedCell& one : carriedOut)
        if (!announced.contains(one))
            outcome.corrections.push_back({one.number, one.place, MarkCorrection::WillStrike});
    for (const MarkedCell& one : gazeMarks)
        outcome.corrections.push_back({one.number, one.place, MarkCorrection::WillMark});
    return outcome;
}

bool TurnObserver::IsHero(size_t number) const {
    return field[number] && field[number]->Is(ElementKind::Player);
}

/// Where the element died, if it is gone.
glm::ivec2 TurnObserver::PlaceOf(size_t number) const {
    const CellElement* element = field[number].Get();
    const Cell* cell = !element ? nullptr : element->MainCell() ? element->MainCell() : element->DeathCell();
    // Without any cell, the place noted last remains.
    return cell ? cell->coords : outcomes[number].place;
}

bool TurnObserver::IsAsleep(size_t number) const {
    const auto* module = field[number] ? field[number]->Proximity() : nullptr;
    return module && field[number]->MainCell() && !module->IsAlerted();
}

bool TurnObserver::IsStunned(size_t number) const {
    const auto* stun = field[number] ? field[number]->GetBuff<StunBuff>() : nullptr;
    return stun && !stun->HasExpired() && field[number]->MainCell();
}

bool TurnObserver::IsLit(size_t number) const {
    const auto* light = field[number] ? field[number]->Get<LightModule>() : nullptr;
    return light && light->IsEnabled();
}

// Heroes are left out, since corrections are about the blows of the others. A hero whose attack
// doesn't happen is reported through isIdle.
std::set<TurnObserver::MarkedCell> TurnObserver::LookAtMarks() const {
    std::set<MarkedCell> marked;
    for (size_t i = 0; i < field.size(); ++i)
        if (field[i] && !IsHero(i))
            for (const Ref<CellMark>& mark : field[i]->marks.EnumerateMarks(MarkTag::Attack))
                marked.insert({int(i), mark->cell->coords});
    return marked;
}

// Called before the change, so the field still shows how the phase "from" has ended. If the level
// ends straight after the heroes' phase, OthersAreDone is skipped, but shields and bosses are
// still looked at.
void TurnObserver::PhaseWillChange(Phase from, Phase to) {
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All())
        if (to == Phase::PlayerResolution && hero && hero->IsReadyToAttack()) {
            hero->Attack()->OnExecuteAttack.Subscribe(this, &TurnObserver::HeroStrikes);
            hero->AfterAttack.Subscribe(this, &TurnObserver::HeroIsDone);
        }
    isTurnOver = to == Phase::PlayerPlanification || to == Phase::LevelEnd;
    if (from == Phase::PlayerResolution) HeroesAreDone();
    // Also after the traps' phase, since cannons only then see who has jumped.
    if (from == Phase::PlayerResolution || from == Phase::Traps) {
        // The marks still there are the blows to come, after all pushes and deaths so far. The set
        // threatening keeps growing instead, so HeroIsStruck knows whoever had a mark after either
        // phase.
        carriedOut = LookAtMarks();
        for (const MarkedCell& one : carriedOut)
            threatening.insert(one.number);
    }
    // Otherwise the losses stay as they were after the heroes' phase, without what enemies do to
    // each other.
    if (from == Phase::Enemies && strikesLate) CountLosses();
    if (from != Phase::PlayerResolution && isTurnOver) OthersAreDone();
    for (size_t i = 0; i < field.size() && isTurnOver; ++i)
        outcomes[i].shieldAfterTurn = Life(field[i].Get()).shield;
    if (isTurnOver) BossesAreDone();
}

Routine TurnObserver::HeroStrikes() {
    // HeroIsDone reads and resets this flag, so one hero has to be done before the next one
    // strikes. The empty routine gives the attack nothing to wait for.
    hasStruck = true;
    return {};
}

void TurnObserver::HeroIsDone(PlayerElement& hero, const std::shared_ptr<ActionPattern::Context>&) {
    const auto found = std::ranges::find(field, &hero, &Ref<CellElement>::Get);
    if (!std::exchange(hasStruck, false) && found != field.end())
        outcomes[found - field.begin()].isIdle = true;
}

// Compares with the state before the turn and overwrites the last result, so a second call doesn't
// count anything twice.
void TurnObserver::CountLosses() {
    for (size_t i = 0; i < field.size(); ++i) {
        const Life now(field[i].Get());
        outcomes[i].lost = lives[i].LostUntil(now);
        outcomes[i].absorbed = lives[i].HeldUntil(now);
    }
}

void TurnObserver::HeroesAreDone() {
    CountLosses();
    for (size_t i = 0; i < field.size(); ++i) {
        const bool isGone = !field[i] || !field[i]->MainCell();
        // Anybody but a hero who is gone or has moved by now counts as struck, even if the push
        // did no damage.
        if (!IsHero(i)) outcomes[i].isStruck |= isGone || PlaceOf(i) != outcomes[i].place;
        // Has to follow the comparison above. From here on it is the place from which
        // OthersAreDone tells whether a hero was moved.
        outcomes[i].place = PlaceOf(i);
        // A slain sleeper is no longer asleep either, so without the check for isGone he would
        // count as woken.
        outcomes[i].isWoken = !isGone && wasAsleep[i] && !IsAsleep(i);
        outcomes[i].isStunned = !wasStunned[i] && IsStunned(i);
        outcomes[i].isToggled = !isGone && wasLit[i] != IsLit(i);
    }
}

/// A blow on a hero's cell that doesn't hit him counts as not carried out, unless it is still to come.
void TurnObserver::OthersAreDone() {
    // Marks that are there at the end of the turn belong to blows still to come, so they stay,
    // even on a hero's cell.
    const std::set<MarkedCell> later = LookAtMarks();
    for (size_t i = 0; i < field.size(); ++i) {
        const bool isGone = !field[i] || !field[i]->MainCell();
        outcomes[i].vanishes = isGone && !outcomes[i].isStruck && !Battle().IsLevelEnding();
        if (!IsHero(i)) continue;
        // IsHero has already ruled out null.
        const bool isMoved = !field[i]->MainCell() || PlaceOf(i) != outcomes[i].place;
        const bool runsToExit = Battle().IsLevelEnding();
        // If the hero was neither struck nor moved, the blows on his cell are taken out of
        // carriedOut, and Report turns the announced ones among them into WontStrike.
        if (struckLater.contains(i) || (isMoved && !runsToExit))
            outcomes[i].isStruck = true;
        else
            std::erase_if(carriedOut, [&](const MarkedCell& one) {
                return one.place == outcomes[i].place && !later.contains(one);
            });
    }
}

/// Also counts harm that bosses do to themselves, since some can be led to it.
void TurnObserver::BossesAreDone() {
    // Replaces the earlier count for bosses with the loss over the whole turn.
    for (size_t i = 0; i < field.size(); ++i)
        if (field[i] && field[i]->Is(ElementKind::Boss))
            outcomes[i].lost = lives[i].LostUntil(Life(field[i].Get()));
    // What these monsters have marked at the end of the turn is where they will aim next. Report
    // passes it on as WillMark.
    for (const MarkedCell& one : LookAtMarks())
        if (dynamic_cast<const ILooksForHeroes*>(field[one.number].Get())) gazeMarks.insert(one);
}

void TurnObserver::AttackTaken(const ElementAttack& attack, DamageResult) {
    const auto struck = std::ranges::find(field, attack.target);
    if (struck == field.end() || attack.damage < 0) return;  // it may have healed him
    const size_t number = struck - field.begin();
    const CellElement* by = attack.OriginOrAttacker().Get();
    const bool isByHero = by && by->Is(ElementKind::Player);
    // A hero counts as struck only if somebody other than a hero does him damage. For all others,
    // an attack without damage is enough.
    if (IsHero(number) && (attack.damage == 0 || isByHero)) return;
    outcomes[number].isStruck = true;
    if (!IsHero(number) || Battle().CurrentPhase() == Phase::PlayerResolution) return;
    struckLater.insert(number);
    HeroIsStruck(attack);
}

/// What a heart gives beyond the maximum is lost again at the end of the turn, without anybody's fault.
void TurnObserver::BlanketChanged(const HitpointsEventArgs& change) {
    const ElementAttack& attack = change.attack;
    // Losses come as negative changes: -2 adds 2 to the harm, and healing by 1 takes 1 off again.
    const int taken = -change.hitpointsDelta;
    harm += taken;
    if (taken > 0 && attack.target) Blame(attack, taken);
}

/// Blames whoever started the attack, if he was there before the turn. Burning elements hurt themselves.
void TurnObserver::Blame(const ElementAttack& attack, int taken) {
    const Ref<CellElement>& delivering = attack.attacker ? attack.attacker : attack.target;
    // The origin comes first. If it isn't in the field, perhaps because it only appeared during
    // the turn, the blame goes to whoever delivered the blow, and if he isn't there either, to
    // nobody.
    auto culprit = std::ranges::find(field, attack.origin ? attack.origin : delivering);
    if (culprit == field.end()) culprit = std::ranges::find(field, delivering);
    if (culprit == field.end()) return;
    ElementOutcome& outcome = outcomes[culprit - field.begin()];
    outcome.harm += taken;
    const auto& heroes = HeroBattle::Current().heroes.All();
    // Bit i stands for the hero at position i: harm to the second one gives 2, harm to the first
    // two gives 3.
    for (size_t i = 0; i < heroes.size(); ++i)
        if (heroes[i] == attack.target) outcome.hurtHeroes |= 1 << i;
}

/// The attacker may have marked other cells, but not this one.
void TurnObserver::HeroIsStruck(const ElementAttack& attack) {
    // A hero who died of the blow has no cell any more, so the one where he died is used.
    const Cell* cell = attack.target->MainCell() ? attack.target->MainCell() : attack.target->DeathCell();
    // Only elements that had marks after the heroes' or the traps' phase are considered. If the
    // cell was marked after all, merging the sets in Report leaves a single entry.
    for (const int one : threatening)
        if (cell && field[one] && (field[one] == attack.origin || field[one] == attack.attacker))
            unmarkedHits.insert({one, cell->coords});
}

}  // namespace quib
