#include "battle/hud/UIPlayerAvatars.h"

#include <algorithm>
#include <cctype>

#include "battle/flow/Battleground.h"
#include "battle/flow/commander/BattleCommander.h"
#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIPlayerAvatars)

void UIPlayerAvatars::Update() {
    const Battleground& battle = Battleground::Current();
    const BattleCommander* commander = battle.Commander();
    const PlayerElement* awake = !commander              ? nullptr
                                 : commander->Selected() ? commander->Selected()
                                                         : commander->LastSelected();
    if (!awake) awake = battle.MainPlayer();
    Show(*quibImage, quibShown, battle.QuibPlayer(), awake == battle.QuibPlayer());
    Show(*zendriImage, zendriShown, battle.ZendriPlayer(), awake == battle.ZendriPlayer());
}

void UIPlayerAvatars::Show(UiImage& image, std::string& shown, const PlayerElement* hero, bool isAwake) {
    std::string picture;
    if (hero && hero->playerProfile) {
        std::string name = hero->playerProfile->name;
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        picture = "interface/head-" + name + (isAwake ? "-normal.svg" : "-sleep.svg");
    }
    image.SetEnabled(!picture.empty());
    if (picture == shown) return;
    shown = picture;
    if (picture.empty()) return;
    image.SetSprite(Assets::Get<Sprite>(picture));
    Animate::Stop(image.Owner(), "localScale");
    Animate::To(image.Owner(), 0.25f, "localScale", glm::vec3(isAwake ? 1 : asleepScale))
        .Ease(EasingType::Back, EasingDirection::Out);
}

}  // namespace quib
