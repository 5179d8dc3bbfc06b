#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/events/Multicast.h"
#include "engine/frame/World.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class UiText;
}

namespace quib {

/// A small box in front of everything else, with one line for each module.
class Stats : public Component, public PointerClickHandler {
public:
    class IModule {
    public:
        virtual ~IModule() = default;

        virtual void Start(UiText& text) = 0;
        /// Called about once a second, with the real seconds and frames since the last call.
        virtual void Update(UiText& /*text*/, double /*seconds*/, int /*frames*/) {}
    };
    class FPS;
    class Memory;
    class DeviceInfo;
    class GraphicsInfo;

    struct Styling {
        glm::vec2 alignment{0, 1};  // corner of the screen
        Color boxBackground{0, 0, 0, 0.5f};
        int boxPadding = 4;  // in points, like the two below
        int lineSpacing = 1;
        int fontSize = 4;
        Color fontColor{1, 1, 1, 1};
        int uiLayer = 0;  // see Object::Layer

        BOOST_DESCRIBE_CLASS(Styling, (),
                             (alignment, boxBackground, boxPadding, lineSpacing, fontSize, fontColor,
                              uiLayer),
                             (), ())
    };

    /// What new stats look like and contain, unless changed.
    struct Defaults : WorldPart {
        Styling defaultStyling;
        void (*addDefaultModules)(Stats&) = &Stats::AddUsualModules;  // may be null
    };

    /// May be null.
    static Stats* Instance();
    /// Creates one if necessary. It exists for the whole game.
    static Stats& CreateInstance();

    const Styling& Style() const { return style; }
    void SetStyle(const Styling& value);

    IModule& AddModule(std::unique_ptr<IModule> module);
    template <class Module>
    Module& AddModule() {
        return static_cast<Module&>(AddModule(std::make_unique<Module>()));
    }
    /// The module of exactly this class, or null.
    IModule* GetModule(const std::type_info& type) const;
    /// The first module of this class or one derived from it, or null.
    template <class Module>
    Module* GetModule() const {
        for (IModule* module : AllModules())
            if (auto* found = dynamic_cast<Module*>(module)) return found;
        return nullptr;
    }
    void RemoveModule(const IModule& module);
    std::vector<IModule*> AllModules() const;
    /// An empty line.
    UiText& AddText();

    Multicast<Stats&> OnClick;
    void OnPointerClick(const PointerEvent&) override { OnClick(*this); }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    struct ModuleContext {
        std::unique_ptr<IModule> module;
        Ref<UiText> text;
    };

    static void AddUsualModules(Stats& stats);
    void ApplyStyle();
    void ApplyStyle(UiText& text) const;

    Styling style = World::Current().Part<Defaults>().defaultStyling;
    double updateInterval = 1;
    Ref<Object> container;
    std::vector<ModuleContext> modules;  // in the order in which they were added
    double lastUpdate = 0;
    int lastFrameCount = 0;

    BOOST_DESCRIBE_CLASS(Stats, (Component), (), (), ())
};

}  // namespace quib
