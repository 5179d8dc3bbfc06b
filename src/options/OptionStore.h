#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"

namespace quib {

/// The value of an option as a text, with those of its variants and of what lies below it:
///
///     {"name": "Stats", "value": "yes"}
struct OptionNode {
    std::string name;  // of a variant: what it is told apart by
    std::string value;
    std::vector<OptionNode> variants;
    std::vector<OptionNode> children;

    BOOST_DESCRIBE_CLASS(OptionNode, (), (name, value, variants, children), (), ())
};

/// Upper and lower case count as the same. None if there is no such name.
const OptionNode* FindNode(const std::vector<OptionNode>& nodes, std::string_view name);

}  // namespace quib
