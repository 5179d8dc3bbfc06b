#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Engine.h"

/// Text functions for tools and labels.
namespace quib {

/// Turns "HTTPServer" into "HTTP Server", and "myCamelCase" into "My Camel Case".
std::string PrettifyCamelCase(std::string_view input);

/// Splits at commas, with an optional space after each. Skips empty parts.
std::vector<std::string> SplitCommaSeparated(std::string_view input);

/// Replaces the keys one after another, so inserted text can be replaced again by a later key. In the text,
/// each key is between `prefix` and `postfix`.
std::string Replace(std::string input, const std::vector<std::pair<std::string, std::string>>& replacements,
                    std::string_view prefix = "", std::string_view postfix = "",
                    const std::function<std::string(const std::string&)>& transformer = {});

/// Ignores case. Inserted text isn't searched again.
std::string ReplaceCaseInsensitive(std::string input, std::string_view searched,
                                   std::string_view replacement);

/// Quotes an argument by the rules of Windows programs, if necessary or if `quoteAlways` is set.
std::string QuoteShellArgument(std::string_view argument, bool quoteAlways = false);

/// Runs a program without a shell and waits for its end. Returns the exit code. `output` is the standard
/// output, or the error output if the program failed. Throws if it can't be started.
int Execute(const std::string& command, const std::vector<std::string>& arguments, std::string& output);

}  // namespace quib
