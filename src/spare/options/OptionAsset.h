#pragma once

#include "engine/data/Assets.h"
#include "options/OptionValues.h"

namespace quib {

/// An option whose value is an asset, such as a different logo for each store: {"name": "Logo", "value":
/// "title/logo.svg"}
template <class T>
class OptionAsset : public ValueOption<Ref<T>> {
public:
    std::string Save() const override { return this->value ? this->value->Path() : ""; }

protected:
    Ref<T> Parse(std::string_view text) const override { return Assets::Get<T>(std::string(text)); }
};

}  // namespace quib
