/*
 * Picks a face and a depth for each head every frame, from the phase, the selection and the
 * planned combination. Show compares them with what the Head remembers and starts tweens only for
 * what has changed. HideBelowSheet crops each picture by its present position, so the cut follows
 * the sinking and rising without a tween of its own.
 */
#include "battle/hud/heroes/UIPlayerAvatars.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/Heads.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIPlayerAvatars)

static constexpr std::string_view normal = "normal", asleep = "sleep", angry = "angry";

/// The heads come up once the bed is there.
void UIPlayerAvatars::OnEnabled() {
    // Fresh heads have no hero, no face and a depth of 1, so the next Show sets everything anew.
    // The position below must match that depth: one full height of this area down.
    quib = {quibImage};
    zendri = {zendriImage};
    for (const Head* head : {&quib, &zendri})
        head->image->Area().SetAnchoredPosition({0, -Area().LocalRect().size.y});
    Update();
}

void UIPlayerAvatars::Update() {
    const HeroBattle& battle = HeroBattle::Current();
    const HeroSelection* selection = battle.Selection();
    const PlayerElement* awake = selection ? selection->Selected() : nullptr;
    if (!awake) awake = battle.MainPlayer();  // the one the next key would move

    const Phase phase = battle.CurrentPhase();
    // Relies on the order of the phases in the enum: all from Traps up to and including Hazards
    // count.
    const bool isMonstersTurn = Phase::Traps <= phase && phase <= Phase::Hazards;
    const bool isTogether = (BattleInputManager::IsConfirmHeld() || phase == Phase::PlayerResolution) &&
                            battle.heroes.PlayerCombination() != ActionPatternType::Solo;
    for (Head* head : {&quib, &zendri}) {
        HideBelowSheet(*head->image);
        PlayerElement* hero = head == &quib ? battle.QuibPlayer() : battle.ZendriPlayer();
        // Anger comes first, then the monsters' turn, which keeps both awake; otherwise only the
        // commanded hero is.
        const std::string_view face = isTogether ? angry : isMonstersTurn || hero == awake ? normal : asleep;
        Show(*head, hero, face, isMonstersTurn ? HidingDepth(hero) : 0);
    }
}

/// Cuts off what has sunk into the bed. It would show where the blanket doesn't reach any more.
void UIPlayerAvatars::HideBelowSheet(UiImage& image) {
    UiRect& area = image.Area();
    const float height = area.LocalRect().size.y * area.Owner().transform.LocalScale().y;
    // A picture 100 high that has sunk by 30 keeps its upper 0.7. The height includes the scale,
    // as sleeping heads are shrunk.
    if (height > 0)
        image.SetFill(FillFrom::Top, std::clamp(1 + area.AnchoredPosition().y / height, 0.0f, 1.0f));
}

float UIPlayerAvatars::HidingDepth(const PlayerElement* hero) const {
    // A hero without a profile or an entry in hidingPlaces stays up, at depth 0.
    if (!hero || !hero->playerProfile) return 0;
    const auto place = std::ranges::find(hidingPlaces, hero->playerProfile->name, &HidingPlace::hero);
    return place == hidingPlaces.end() ? 0 : place->depth;
}

void UIPlayerAvatars::Show(Head& head, PlayerElement* hero, std::string_view face, float depth) {
    head.image->SetEnabled(hero && hero->playerProfile);
    if (!head.image->IsEnabled()) return;
    if (head.hero != hero || head.face != face) {
        head.hero = hero;
        // Keeping a view is enough, as the faces passed in are constants that live as long as the
        // program.
        head.face = face;
        head.image->SetSprite(HeadOf(hero->playerProfile->name, face));
        Animate::To(head.image->Owner(), 0.25f, "localScale", glm::vec3(face == asleep ? asleepScale : 1))
            .Ease(EasingType::Back, EasingDirection::Out);
    }
    if (head.depth == depth) return;
    // A depth of 1 marks a head that hasn't come up yet, and only then does the move wait 0.3
    // seconds.
    const bool isNew = head.depth == 1;
    head.depth = depth;
    Animate::To(head.image->Area(), 0.35f, "anchoredPosition",
                glm::vec2(0, -depth * Area().LocalRect().size.y))
        .Delay(isNew ? 0.3f : 0)
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, EasingDirection::Out);
}

}  // namespace quib
