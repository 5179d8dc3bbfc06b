#include "workshop/stats/Stats.h"

#include <algorithm>

#include "core/objects/InstanceOf.h"
#include "core/ui/SafeAreaRect.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiLine.h"
#include "engine/ui/UiText.h"
#include "options/OptionHelper.h"
#include "workshop/stats/StatsModules.h"

namespace quib {

REGISTER_COMPONENT(Stats)

Stats* Stats::Instance() {
    return InstanceOf<Stats>().Get();
}

Stats& Stats::CreateInstance() {
    Ref<Stats>& instance = InstanceOf<Stats>();
    if (!instance) {
        Object& object = Object::Create("Stats");
        OptionHelper::MakePersistent(object);
        instance = &object.Add<Stats>();
        if (auto* addModules = World::Current().Part<Defaults>().addDefaultModules) addModules(*instance);
    }
    return *instance;
}

void Stats::AddUsualModules(Stats& stats) {
    stats.AddModule<FPS>();
    stats.AddModule<Memory>();
    stats.AddModule<DeviceInfo>();
    stats.AddModule<GraphicsInfo>();
}

void Stats::OnCreated() {
    constexpr int aboveAll = 999999;
    Owner().Add<Canvas>().SetSortingOrder(aboveAll);
    Owner().Add<CanvasScaler>().SetScale(CanvasScale::Physical);
    Object& safeArea = Object::Create("SafeArea", &Owner());
    UiRect::Of(safeArea);
    Owner().Add<SafeAreaRect>();
    container = &Object::Create("Container", &safeArea);
    container->Add<UiImage>();
    auto& column = container->Add<UiColumn>();
    column.SetControl(true, true);
    column.SetExpand(true, false);
    container->Add<SizeFitter>();
    ApplyStyle();
}

void Stats::SetStyle(const Styling& value) {
    style = value;
    ApplyStyle();
}

void Stats::ApplyStyle() {
    for (Object* part : {&Owner(), container->Parent(), container.Get()})
        part->SetLayer(style.uiLayer);
    UiRect& rect = UiRect::Of(*container);
    rect.SetAnchors(style.alignment, style.alignment);
    rect.SetPivot(style.alignment);
    rect.SetAnchoredPosition({0, 0});
    container->Get<UiImage>()->SetColor(style.boxBackground);
    auto& column = *container->Get<UiColumn>();
    column.SetPadding(glm::vec4(style.boxPadding));
    column.SetSpacing(float(style.lineSpacing));
    for (const ModuleContext& context : modules)
        ApplyStyle(*context.text);
}

void Stats::ApplyStyle(UiText& text) const {
    TextStyle letters = text.Style();
    letters.size = float(style.fontSize);
    letters.color = style.fontColor;
    letters.horizontal = HorizontalAlignment::Left;
    letters.wraps = false;
    letters.hasMarkup = false;
    text.SetStyle(letters);
    text.Owner().SetLayer(style.uiLayer);
}

UiText& Stats::AddText() {
    auto& text = Object::Create("Text", container.Get()).Add<UiText>();
    text.SetCatchesPointers(false);
    ApplyStyle(text);
    return text;
}

Stats::IModule& Stats::AddModule(std::unique_ptr<IModule> module) {
    UiText& text = AddText();
    module->Start(text);
    modules.push_back({std::move(module), &text});
    return *modules.back().module;
}

Stats::IModule* Stats::GetModule(const std::type_info& type) const {
    for (const ModuleContext& context : modules)
        if (const IModule& module = *context.module; typeid(module) == type) return context.module.get();
    return nullptr;
}

void Stats::RemoveModule(const IModule& module) {
    const auto found = std::ranges::find_if(
        modules, [&](const ModuleContext& context) { return context.module.get() == &module; });
    if (found == modules.end()) return;
    found->text->Owner().Destroy();
    modules.erase(found);
}

std::vector<Stats::IModule*> Stats::AllModules() const {
    std::vector<IModule*> all;
    for (const ModuleContext& context : modules)
        all.push_back(context.module.get());
    return all;
}

void Stats::OnFrame() {
    const Time& time = World::Current().time;
    const double now = time.Exact(Clock::Unscaled);
    if (now - lastUpdate < updateInterval) return;
    const double passed = now - std::exchange(lastUpdate, now);
    const int frame = int(time.Frame()), frames = frame - std::exchange(lastFrameCount, frame);
    for (const ModuleContext& context : modules)
        context.module->Update(*context.text, passed, frames);
}

}  // namespace quib
