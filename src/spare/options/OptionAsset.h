#pragma once

#include "engine/data/Assets.h"
#include "options/OptionValues.h"

namespace quib {

/// An option whose value is an asset, such as a different logo for each store: {"name": "Logo", "value":
/// "title/logo.svg"}
template <class T>
class OptionAsset : public ValueOption<Ref<T>> {
public:
    void Load(std::string_view text) override {
        guidValue = text;
        ValueOption<Ref<T>>::Load(text);
    }
    /// What was loaded, even if there is no such asset.
    std::string Save() const override { return guidValue; }

protected:
    Ref<T> Parse(std::string_view text) const override { return Assets::Get<T>(std::string(text)); }

private:
    std::string guidValue;  // the asset's path
};

}  // namespace quib
