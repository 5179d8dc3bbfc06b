/*
 * Learns from the attacks of a battle how hard and how far monsters and heroes strike.
 * TurnBegins() must run at the start of each turn, since AttackTaken() judges each blow by the
 * places and marks noted there. These are replaced every turn, while what was learned is kept by
 * name and so applies to all monsters of that name.
 */
#include "app/player/Experience.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

// The number of the planned attack is part of the key, so each attack of a hero has its own
// damage.
static std::string AttackName(const PlayerElement& hero) {
    return hero.Owner().Name() + std::to_string(int(hero.PlannedAttack()));
}

void Experience::TurnBegins(Battleground& battle) {
    // Subscribes only when the battle is another one than last time, so calling this each turn
    // adds no second subscription.
    if (watched != &battle) battle.OnAttackTaken.Subscribe(this, &Experience::AttackTaken);
    watched = &battle;
    places.clear();
    warnings.clear();
    for (const Ref<CellElement>& element : battle.AllElements()) {
        if (element->MainCell()) places[element.Id().Key()] = element->MainCell()->coords;
        for (const Ref<CellMark>& mark : element->marks.EnumerateMarks(MarkTag::Attack))
            warnings.insert({element.Id().Key(), mark->cell.Get()});
    }
}

const Experience::KnownAttack& Experience::Of(const CellElement& monster) const {
    // Static, so that the returned reference stays valid for monsters nobody has met yet.
    static const KnownAttack unknown;
    const auto known = knownAttacks.find(monster.Owner().Name());
    return known == knownAttacks.end() ? unknown : known->second;
}

bool Experience::Knows(const CellElement& monster) const {
    return knownAttacks.contains(monster.Owner().Name());
}

int Experience::DamageOf(const PlayerElement& hero) const {
    const auto known = heroDamage.find(AttackName(hero));
    // Until a blow has been seen, 10 is assumed for Solo and 20 for the other attacks.
    if (known != heroDamage.end()) return known->second;
    return hero.PlannedAttack() == ActionPatternType::Solo ? 10 : 20;
}

void Experience::AttackTaken(const ElementAttack& attack, DamageResult) {
    const Ref<CellElement> striker = attack.OriginOrAttacker();
    if (!striker || !attack.target || attack.damage <= 0) return;
    if (const auto* hero = dynamic_cast<const PlayerElement*>(striker.Get())) {
        int& known = heroDamage[AttackName(*hero)];
        known = std::max(known, attack.damage);
    } else if (attack.target->Is(ElementKind::Player) && attack.target->MainCell()) {
        // Must be asked before the next line, because operator[] creates the entry. The first blow
        // replaces the default damage; later ones can only raise it.
        const bool isNew = !knownAttacks.contains(striker->Owner().Name());
        KnownAttack& known = knownAttacks[striker->Owner().Name()];
        const glm::ivec2 place = attack.target->MainCell()->coords;
        const auto from = places.find(striker.Id().Key());
        // Counts from where the striker stood when the turn began, so its walk is included: from
        // (2, 3) to a hero at (4, 4) makes 3. One that wasn't there yet counts as 1.
        const int reach = from == places.end() ? 1 : GridTraversal::ManhattanDistance(from->second, place);
        known.damage = isNew ? attack.damage : std::max(known.damage, attack.damage);
        known.reach = std::max(known.reach, reach);
        known.isAnnounced |= warnings.contains({striker.Id().Key(), attack.target->MainCell()});
    }
}

}  // namespace quib
