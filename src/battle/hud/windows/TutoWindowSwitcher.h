#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows its children one after the other, over and over. Needs at least two.
class TutoWindowSwitcher : public Component {
public:
    /// Shows only the child with this name. Without a name, it goes on with all of them.
    void ShowOnly(std::string_view name);

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Show(bool isShown) const;

    float switchInterval = 1;  // in seconds

    std::string only;  // empty: all
    std::vector<Ref<Object>> switchGOs;
    float timeFromLastSwitch = 0;
    int currentIndex = 0;  // kept, so it goes on where it stopped

    BOOST_DESCRIBE_CLASS(TutoWindowSwitcher, (Component), (), (), (switchInterval))
};

}  // namespace quib
