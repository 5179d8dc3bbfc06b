#include "app/scenes/EffectShow.h"

#include "app/scenes/ChoiceButton.h"
#include "core/objects/Containers.h"
#include "core/routines/Wait.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/UiText.h"
#include "presentation/audio/Sound.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

REGISTER_COMPONENT(EffectShow)
REGISTER_CALL(EffectShow, Strike)
REGISTER_CALL(EffectShow, NextStriker)
REGISTER_CALL(EffectShow, NextTarget)
REGISTER_CALL(EffectShow, TurnAround)
REGISTER_CALL(EffectShow, ShowPage)

void EffectShow::OnFirstFrame() {
    ShowFigures();
    ShowPage("clips");
}

void EffectShow::ChangeFigure(size_t& index) {
    index = (index + 1) % figures.size();
    ShowFigures();
    if (page == "clips") ShowPage(page);
}

void EffectShow::TurnAround() {
    isUpward = !isUpward;
    ShowFigures();
}

void EffectShow::ShowFigures() {
    striking.Stop();
    const glm::vec3 nextCell(1.28f, isUpward ? 0.905f : -0.905f, 0);
    target->Owner().transform.SetLocalPosition(striker->Owner().transform.LocalPosition() + nextCell);
    // As in a battle: what happens in the farther cell is seen behind whoever stands in the nearer one.
    Ref(striker->Get<SpriteRenderer>())->sortingOrder = isUpward ? 50 : 0;
    striker->Face(isUpward, true);
    target->Face(!isUpward, false);
    striker->Become("figures/" + figures[strikerIndex].name);
    target->Become("figures/" + figures[targetIndex].name);
    ShowName(strikerButton, figures[strikerIndex]);
    ShowName(targetButton, figures[targetIndex]);
}

void EffectShow::ShowName(const Ref<Object>& button, const Figure& shown) {
    const Ref<Object> name = button->Find("Name");
    Ref(name->Get<UiText>())->SetText(shown.name);
}

void EffectShow::Strike() {
    striking.Stop();
    Start(PerformStrike(), striking);
}

/// Every third blow is one too many.
Routine EffectShow::PerformStrike() {
    Figure& by = figures[strikerIndex];
    const EffectTiming timing = Dovarozuv::Perform(by.strike.CreateContext(EffectTarget::From(*striker)),
                                                   by.blow.CreateContext(EffectTarget::From(*target)));
    co_await Wait::ForSeconds(timing.lead);
    Figure& struck = figures[targetIndex];
    Dovarozuv::Perform(++blows % 3 == 0 ? struck.death : struck.hurt, *target);
}

Routine EffectShow::Walk() {
    striker->Play("walk");
    for (int i = 0; i < 2; ++i) {
        Dovarozuv::Perform(step, *striker);
        co_await Wait::ForSeconds(striker->LengthOf("walk") / 2);
    }
}

void EffectShow::ShowPage(std::string name) {
    page = std::move(name);
    for (Object* choice : choices->Children()) {
        choice->SetActive(false);  // a second finger may be on it in this very frame
        choice->Destroy();
    }
    const std::pair<const char*, const std::vector<std::string>&> pages[] = {
        {"clips", figures[strikerIndex].clips},
        {"effects", effects},
        {"views", views},
        {"sounds", sounds},
        {"music", music}};
    for (const auto& [pageName, entries] : pages)
        if (page == pageName)
            for (const std::string& entry : entries)
                AddChoice(entry);
}

void EffectShow::AddChoice(const std::string& choice) {
    Object& button = Containers::CreateInstance(*choiceButton, choices.Get());
    Ref(button.GetInChildren<UiText>())->SetText(choice);
    button.Add<ChoiceButton>([&](ChoiceButton& added) { added.show = this, added.choice = choice; });
}

void EffectShow::Choose(const std::string& choice) {
    if (page == "clips" && choice == "walk") {
        Start(Walk(), striking);
    } else if (page == "clips") {
        striker->Play(choice);
    } else if (page == "effects") {
        Effect effect;
        effect.instantiate = {Assets::Get<Object>("effects/" + choice + ".json")};
        Dovarozuv::Perform(effect, *target);
    } else if (page == "views") {
        Assets::Get<SpecialEffect>("effects/" + choice + ".json")->Trigger(EffectTarget::From(*target));
    } else if (page == "sounds") {
        Sound::Play(*this, Assets::Get<SoundDef>("sounds/" + choice + ".json"));
    } else {
        jukebox->Play(choice);
    }
}

}  // namespace quib
