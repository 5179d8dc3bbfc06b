#include "app/player/LevelTasks.h"

#include <algorithm>

#include "battle/elements/exits/DestinationElement.h"
#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/elements/objectives/ObjectiveKillAllElement.h"
#include "battle/elements/switches/InvisibleSwitchElement.h"
#include "battle/elements/switches/SwitchElement.h"
#include "battle/elements/tutorials/TutorialTriggerElement.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/bosses/velloquet/SwitchElementBossSpy.h"
#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"
#include "battle/flow/Battleground.h"

namespace quib {

template <class Signal>
static bool Leads(const CellElement& sender, const CellElement& to) {
    const auto* sends = dynamic_cast<const ISignalSender<Signal>*>(&sender);
    return sends && std::ranges::any_of(sends->recipients, [&](const Ref<ISignalRecipient<Signal>>& one) {
               return dynamic_cast<const CellElement*>(one.Get()) == &to;
           });
}

static bool IsOn(const SwitchElement& button) {
    return button.activeObject && button.activeObject->IsActive();
}

void LevelTasks::Add(const CellElement& element, std::set<const CellElement*>& known) {
    if (!known.insert(&element).second) return;
    for (const Ref<CellElement>& sender : Battle().AllElements()) {
        const bool isDeath = Leads<DeathSignal>(*sender, element);
        if (isDeath && sender->Hitpoints())
            AddTarget(*sender);
        else if (isDeath || Leads<TriggerSignal>(*sender, element))
            AddSender(*sender, known);
    }
}

/// For a boss, this includes his outstretched arms. One who appears only when bells are rung can't be hit
/// before; one who only hurts himself must see a hero where he should strike.
void LevelTasks::AddTarget(CellElement& target) {
    const size_t count = targets.size();
    if (target.ReceiveAttack({.damage = 10, .isProbe = true}) == DamageResult::Ignored)
        for (const Ref<SwitchElementBossGhost>& bell : Battle().AllOf<SwitchElementBossGhost>())
            if (bell->IsArmed()) targets.push_back(bell);
    for (const Ref<SwitchElementBossSpy>& button : Battle().AllOf<SwitchElementBossSpy>())
        if (button->switchInteractable) places.push_back(button->MainCell()->coords);
    if (targets.size() > count) return;
    targets.push_back(&target);
    if (const auto* boss = dynamic_cast<BossElement*>(&target))
        for (const Ref<BossPartElement>& part : boss->Parts())
            if (part && part->MainCell() && HasAny(part->blocking, Blocking::Target)) targets.push_back(part);
}

void LevelTasks::AddSender(CellElement& sender, std::set<const CellElement*>& known) {
    if (dynamic_cast<ObjectiveElement*>(&sender)) return;
    using Trigger = SwitchElement::TriggerType;
    if (dynamic_cast<DestinationElement*>(&sender)) {
        AddExits();
    } else if (auto* button = dynamic_cast<SwitchElement*>(&sender)) {
        const bool staysDown = button->disableAfterUse || isForGood;
        if (IsOn(*button) && staysDown && button->trigger != Trigger::StandingButton) return;
        if (button->trigger == Trigger::Attack)
            targets.push_back(button);
        else
            places.push_back(button->MainCell()->coords);
    } else if (auto* zone = dynamic_cast<InvisibleSwitchElement*>(&sender)) {
        if (zone->playerTriggered) places.push_back(zone->MainCell()->coords);
    } else if (auto* lesson = dynamic_cast<TutorialTriggerElement*>(&sender)) {
        using Lesson = TutorialTriggerElement::Trigger;
        const bool isBlow =
            lesson->trigger == Lesson::QuibAttacked || lesson->trigger == Lesson::ZendriAttacked ||
            lesson->trigger == Lesson::ComboAttack || lesson->trigger == Lesson::ComboAvailable;
        if (isBlow) AddEverybody();
    } else {
        Add(sender, known);
    }
}

void LevelTasks::AddEverybody() {
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element->Hitpoints() && Battleground::ElementCountsAsEnemy(*element, false, true, false))
            targets.push_back(element);
}

void LevelTasks::AddExits() {
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (auto* exit = dynamic_cast<DestinationElement*>(element.Get()); exit && exit->IsDesignated())
            places.push_back(exit->MainCell()->coords);
}

LevelTasks LevelTasks::For(const CellElement& element) {
    LevelTasks tasks;
    tasks.isForGood = false;
    std::set<const CellElement*> known;
    tasks.Add(element, known);
    return tasks;
}

LevelTasks LevelTasks::OfLevel() {
    LevelTasks tasks;
    for (const Ref<ObjectiveElement>& objective : ObjectiveGraph::Current().CurrentObjectives()) {
        const ObjectiveState state = objective->State();
        if (!HasAny(state, ObjectiveState::Active) ||
            HasAny(state, ObjectiveState::Reached | ObjectiveState::Optional))
            continue;
        if (const auto* kills = dynamic_cast<const ObjectiveKillAllElement*>(objective.Get())) {
            for (const Ref<CellElement>& element : Battle().AllElements())
                if (const Ref<Tracked> original = element->TemplateOrGroup();
                    original && std::ranges::find(kills->targets, original) != kills->targets.end())
                    tasks.targets.push_back(element);
        } else {
            std::set<const CellElement*> known;
            tasks.Add(*objective, known);
        }
    }
    if (tasks.IsEmpty()) tasks.AddEverybody();
    if (tasks.IsEmpty()) tasks.AddExits();
    return tasks;
}

}  // namespace quib
