#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/basics/Color.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"
#include "workshop/stats/StatsModule.h"

namespace quib {

/// A small box in front of everything else, with one line for each module.
class Stats : public Component, public PointerClickHandler {
public:
    struct Styling {
        glm::vec2 alignment{0, 1};  // corner of the screen
        Color boxBackground{0, 0, 0, 0.5f};
        int boxPadding = 4;  // in points, like the two below
        int lineSpacing = 1;
        int fontSize = 4;
        Color fontColor{1, 1, 1, 1};

        BOOST_DESCRIBE_CLASS(Styling, (),
                             (alignment, boxBackground, boxPadding, lineSpacing, fontSize, fontColor), (), ())
    };

    /// May be null.
    static Stats* Instance();
    /// Creates one if necessary. It exists for the whole game.
    static Stats& CreateInstance();

    const Styling& Style() const { return style; }
    void SetStyle(const Styling& value);

    StatsModule& AddModule(std::unique_ptr<StatsModule> module);
    /// The module of exactly this class, or null.
    StatsModule* GetModule(const std::type_info& type) const;
    void RemoveModule(const StatsModule& module);
    std::vector<StatsModule*> AllModules() const;

    Multicast<Stats&> OnClick;
    void OnPointerClick(const PointerEvent&) override { OnClick(*this); }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    struct ModuleContext {
        std::unique_ptr<StatsModule> module;
        Ref<UiText> text;
    };

    UiText& AddText();
    void ApplyStyle();
    void ApplyStyle(UiText& text) const;

    Styling style;
    double updateInterval = 1;
    Ref<Object> container;
    std::vector<ModuleContext> modules;  // in the order in which they were added
    double lastUpdate = 0;
    int lastFrameCount = 0;

    BOOST_DESCRIBE_CLASS(Stats, (Component), (), (), ())
};

}  // namespace quib
