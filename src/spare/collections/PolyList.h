#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/data/Record.h"
#include "engine/fields/Owned.h"
#include "engine/log/Log.h"
#include "engine/log/TypeName.h"

namespace quib {

/// A polymorphic list, stored as the class name and the JSON of each item. Classes are registered as for
/// Owned. For new data, prefer a list of Owned, whose files are readable.
template <class Base>
class PolyList {
public:
    std::vector<Owned<Base>> list;

    void BeforeWrite() {
        types.clear();
        serialized.clear();
        for (Owned<Base>& item : list) {
            const DescribedClass* type = OwnedFieldOf<Base>(item).Class();
            types.push_back(type ? type->name : "");
            serialized.push_back(type ? WriteRecord({item.Get(), *type}, Layout::Compact) : "");
        }
    }

    /// Empty text becomes null. An unknown class becomes the base class.
    void AfterRead() {
        list.clear();
        types.resize(serialized.size());
        for (size_t i = 0; i < serialized.size(); ++i) {
            OwnedFieldOf<Base> field(list.emplace_back());
            if (serialized[i].empty()) continue;
            if (!field.Make(types[i])) {
                const std::string base = TypeName(typeid(Base));
                LogWarning("PolyList: Type '{0}' not found. Falling back to base type '{1}'", types[i], base);
                if (!field.Make(base)) continue;
            }
            ReadRecord({field.Value(), *field.Class()}, serialized[i], "PolyList", UnknownFields::Ignored);
        }
    }

private:
    std::vector<std::string> serialized;
    std::vector<std::string> types;

    BOOST_DESCRIBE_CLASS(PolyList, (), (), (), (serialized, types))
};

}  // namespace quib
