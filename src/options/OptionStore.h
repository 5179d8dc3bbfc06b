#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"

namespace quib {

/// The stored value of an option, with those of its variants and children:
///
///     {"name": "Stats", "value": "yes"}
struct OptionNode {
    std::string name;  // for variants, the parameter
    std::string value;
    std::vector<OptionNode> variants;
    std::vector<OptionNode> children;

    BOOST_DESCRIBE_CLASS(OptionNode, (), (name, value, variants, children), (), ())
};

/// Ignores case. Null if there is none.
const OptionNode* FindNode(const std::vector<OptionNode>& nodes, std::string_view name);

}  // namespace quib
