/*
 * Builds a translation table from two scripts, and checks an existing table against a script that
 * has changed since. Building pairs nodes by name and their lines by position, then stores each
 * translated text under the name of the original line. Comparing needs no translated script: it
 * looks only at which line names the table has, and guesses which old name belongs to which new
 * line. Problems are returned as text with their place, not thrown.
 */
#include "story/script/Translation.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <unordered_set>

#include "engine/data/FileReader.h"

namespace quib {
namespace {

std::vector<const ScriptLine*> LinesOf(const Script& script, const ScriptNode& node) {
    std::vector<const ScriptLine*> lines;
    // Nodes are compared by address, so `node` has to be an element of this script's own list, not
    // a copy. The result points into the script and must not outlive it.
    for (const ScriptLine& line : script.lines)
        if (&script.nodes[line.node] == &node) lines.push_back(&line);
    return lines;
}

/// Skips leading markup that the original has too.
std::string_view WordsOf(std::string_view text, std::string_view original) {
    while (text.starts_with('[')) {
        // Without a closing "/]", npos + 2 wraps to 1, and the size check below ends the loop.
        // With the original "[expr=shock/]Yes", the text "[expr=shock/]Ja" becomes "Ja", while
        // markup that the translator changed stays.
        const std::string_view markup = text.substr(0, text.find("/]") + 2);
        if (markup.size() < 2 || !original.starts_with(markup)) break;
        text.remove_prefix(markup.size());
        original.remove_prefix(markup.size());
    }
    return text;
}

std::string PlaceOf(const Script& script, int line) {
    return script.file + ":" + std::to_string(line) + ": ";
}

}  // namespace

std::string MakeTranslationTable(const Script& original, const Script& translated,
                                 std::vector<std::string>& mistakes) {
    engine::Json table = engine::Json::object();
    for (const ScriptNode& node : original.nodes) {
        const ScriptNode* other = translated.FindNode(node.name);
        const std::vector<const ScriptLine*> lines = LinesOf(original, node);
        const std::vector<const ScriptLine*> others =
            other ? LinesOf(translated, *other) : std::vector<const ScriptLine*>();
        if (lines.size() != others.size()) {
            mistakes.push_back(PlaceOf(translated, other ? other->line : 1) + "expected " +
                               std::to_string(lines.size()) + " lines in " + node.name + ", got " +
                               std::to_string(others.size()));
            continue;
        }
        for (size_t i = 0; i < lines.size(); ++i)
            table[lines[i]->name] = WordsOf(others[i]->text, lines[i]->text);
    }
    return table.dump(4) + "\n";
}

std::vector<std::string> CompareTranslation(const Script& original, std::string_view text) {
    std::string mistake;
    const std::shared_ptr<const engine::Json> table = engine::ParseJson(text, mistake);
    // Without a table the parser's message is returned, and JSON that isn't an object gets a
    // message of its own.
    if (!table || !table->is_object()) return {table ? "expected {\"line\": \"translation\"}" : mistake};

    std::unordered_set<std::string_view> names;
    for (const ScriptLine& line : original.lines)
        names.insert(line.name);
    std::vector<std::string> unused;
    for (const auto& [name, translation] : table->items())
        if (!names.contains(name)) unused.push_back(name);

    std::vector<std::string> differences;
    for (const ScriptLine& line : original.lines) {
        // An empty translation counts as missing.
        if (table->contains(line.name) && table->at(line.name) != "") continue;
        // This is probably its old name: the next unused one of the same node.
        const std::string node = original.nodes[line.node].name + "/";
        auto old = std::find_if(unused.begin(), unused.end(),
                                [&](const auto& name) { return name.starts_with(node); });
        const bool isNew = old == unused.end();
        differences.push_back(PlaceOf(original, line.line) + line.name +
                              (isNew ? " is new" : " was " + *old));
        // Each old name is given out once, and what remains is reported as gone below. The message
        // above has to be built first, since erasing invalidates `old`.
        if (!isNew) unused.erase(old);
    }
    for (const std::string& name : unused)
        differences.push_back(original.file + ": " + name + " is gone");
    return differences;
}

}  // namespace quib
