#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Engine.h"

/// Small work on texts, for tools and labels.
namespace quib {

/// For letters from A to Z.
bool EqualsIgnoreCase(std::string_view one, std::string_view other);

/// "HTTPServer" becomes "HTTP Server", "myCamelCase" "My Camel Case".
std::string PrettifyCamelCase(std::string_view input);

/// The parts between commas, each with or without a blank after it. Empty ones count for nothing.
std::vector<std::string> SplitCommaSeparated(std::string_view input);

/// Replaces the keys, one after the other: what came for one may be replaced again for a later one. In the
/// text each key stands between prefix and postfix.
std::string Replace(std::string input, const std::vector<std::pair<std::string, std::string>>& replacements,
                    std::string_view prefix = "", std::string_view postfix = "",
                    const std::function<std::string(const std::string&)>& transformer = {});

/// Ignores case. What was inserted isn't looked at again.
std::string ReplaceCaseInsensitive(std::string input, std::string_view searched,
                                   std::string_view replacement);

/// Quotes it for the way programs on Windows read their arguments, but only if needed, unless `quoteAlways`.
std::string QuoteShellArgument(std::string_view argument, bool quoteAlways = false);

/// Runs a program, without a shell between, and waits for its end. Gives its exit code; `output` is what it
/// said, or if it failed what it complained about. Throws if it can't be started.
int Execute(const std::string& command, const std::vector<std::string>& arguments, std::string& output);

}  // namespace quib
