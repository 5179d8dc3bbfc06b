#pragma once

#include "battle/grid/modules/ElementModule.h"
#include "presentation/effects/Effect.h"

namespace quib {

class HitpointsModule;

/// Its element blows up when it dies, and sets fire to those around it.
class ArenaBlast : public ElementModule {
public:
    int range = 1;  // in steps
    int damage = 20;
    Ref<Object> effect;  // a template for the cell

protected:
    void OnModuleEnable() override;

private:
    void BlowUp(HitpointsModule&);

    BOOST_DESCRIBE_CLASS(ArenaBlast, (ElementModule), (range, damage, effect), (), ())
};

}  // namespace quib
