#include "app/scenes/EffectViewer.h"

#include <algorithm>
#include <filesystem>

#include "app/scenes/ChoiceButton.h"
#include "core/objects/Containers.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/UiText.h"
#include "presentation/audio/Sound.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

REGISTER_COMPONENT(EffectViewer)
REGISTER_CALL(EffectViewer, Strike)
REGISTER_CALL(EffectViewer, NextStriker)
REGISTER_CALL(EffectViewer, NextTarget)
REGISTER_CALL(EffectViewer, TurnAround)
REGISTER_CALL(EffectViewer, ShowPage)

void EffectViewer::OnFirstFrame() {
    ShowFigures();
    ShowPage("clips");
}

void EffectViewer::ChangeFigure(size_t& index) {
    index = (index + 1) % figures.size();
    ShowFigures();
    if (page == "clips") ShowPage(page);
}

void EffectViewer::TurnAround() {
    isUpward = !isUpward;
    ShowFigures();
}

void EffectViewer::ShowFigures() {
    striking.Stop();
    target->Owner().SetActive(true);
    partner->Owner().SetActive(false);
    const glm::vec3 nextCell(1.28f, isUpward ? 0.905f : -0.905f, 0);
    target->Owner().transform.SetLocalPosition(striker->Owner().transform.LocalPosition() + nextCell);
    // As in a battle: effects in the farther cell are drawn behind whoever stands in the nearer one.
    Ref(striker->Get<SpriteRenderer>())->sortingOrder = isUpward ? 50 : 0;
    striker->Face(isUpward, true);
    target->Face(!isUpward, false);
    striker->ShowFigure("figures/" + figures[strikerIndex].name);
    target->ShowFigure("figures/" + figures[targetIndex].name);
    ShowName(strikerButton, figures[strikerIndex].name);
    ShowName(targetButton, figures[targetIndex].name);
}

void EffectViewer::ShowName(const Ref<Object>& button, const std::string& shown) {
    const Ref<Object> name = button->Find("Name");
    Ref(name->Get<UiText>())->SetText(shown);
}

void EffectViewer::Strike() {
    for (Group& group : groups)
        for (Act& act : group.acts)
            if (act.striker == figures[strikerIndex].name && !act.blow.instantiate.empty()) return Begin(act);
}

EffectViewer::Act* EffectViewer::FindAct(const std::string& name) {
    for (Group& group : groups)
        for (Act& act : group.acts)
            if (group.name == page && act.name == name) return &act;
    return nullptr;
}

void EffectViewer::Begin(Act& act) {
    const auto figure = std::ranges::find(figures, act.striker, &Figure::name);
    if (figure != figures.end()) strikerIndex = figure - figures.begin();
    ShowFigures();
    if (figure == figures.end() && !act.striker.empty()) {
        striker->ShowFigure(act.striker);
        ShowName(strikerButton, std::filesystem::path(act.striker).stem());
    }
    target->Owner().SetActive(!act.blow.instantiate.empty());
    if (act.isCombo) {
        partner->Owner().SetActive(true);
        partner->Face(isUpward, true);
        partner->ShowFigure("figures/quib");
    }
    Start(Perform(act), striking);
}

Routine EffectViewer::Perform(Act act) {
    const EffectTarget here = EffectTarget::From(*striker);
    EffectTiming timing;
    if (act.isCombo)
        timing = Dovarozuv::Perform(act.strike.CreateContext(here),
                                    help.CreateContext(EffectTarget::From(*partner)),
                                    act.center.CreateContext(EffectTarget::From(*striker, MiddleOfHeroes())));
    else
        timing = Dovarozuv::Perform(act.strike, here);
    co_await Wait::ForSeconds(timing.lead);
    if (!act.becomes.empty()) striker->ShowFigure(act.becomes);
    if (act.blow.instantiate.empty()) co_return;
    const glm::ivec2 ahead = striker->EffectDirection();
    for (int i = 1; i <= act.reach; ++i) {
        Dovarozuv::Perform(act.blow, EffectTarget::From(*striker, ahead * i, ahead));
        if (i == 1) PlayTargetHit();
        co_await Wait::ForSeconds(act.pace);
    }
}

glm::vec3 EffectViewer::MiddleOfHeroes() const {
    return (striker->Owner().transform.WorldPosition() + partner->Owner().transform.WorldPosition()) / 2.0f;
}

/// Every third blow is fatal.
void EffectViewer::PlayTargetHit() {
    Figure& struck = figures[targetIndex];
    Dovarozuv::Perform(++blows % 3 == 0 ? struck.death : struck.hurt, *target);
}

Routine EffectViewer::Walk() {
    striker->Play("walk");
    for (int i = 0; i < 2; ++i) {
        Dovarozuv::Perform(step, *striker);
        co_await Wait::ForSeconds(striker->LengthOf("walk") / 2);
    }
}

void EffectViewer::ShowPage(std::string name) {
    page = std::move(name);
    for (Object* choice : choices->Children()) {
        choice->SetActive(false);  // a second finger may press it in this very frame
        choice->Destroy();
    }
    for (const Group& group : groups)
        for (const Act& act : group.acts)
            if (page == group.name) AddChoice(act.name);
    const std::pair<const char*, const std::vector<std::string>&> pages[] = {
        {"clips", figures[strikerIndex].clips}, {"views", views}, {"sounds", sounds}, {"music", music}};
    for (const auto& [pageName, entries] : pages)
        if (page == pageName)
            for (const std::string& entry : entries)
                AddChoice(entry);
}

void EffectViewer::AddChoice(const std::string& choice) {
    Object& button = Containers::CreateInstance(*choiceButton, choices.Get());
    Ref(button.GetInChildren<UiText>())->SetText(choice);
    button.Add<ChoiceButton>([&](ChoiceButton& added) { added.viewer = this, added.choice = choice; });
}

void EffectViewer::Choose(const std::string& choice) {
    if (page == "clips" && choice == "walk") {
        Start(Walk(), striking);
    } else if (page == "clips") {
        striker->Play(choice);
    } else if (Act* act = FindAct(choice)) {
        Begin(*act);
    } else if (page == "views") {
        Assets::Get<SpecialEffect>("effects/" + choice + ".json")->Trigger(EffectTarget::From(*target));
    } else if (page == "sounds") {
        Sound::Play(*this, Assets::Get<SoundDef>("sounds/" + choice + ".json"));
    } else {
        jukebox->Play(choice);
    }
}

}  // namespace quib
