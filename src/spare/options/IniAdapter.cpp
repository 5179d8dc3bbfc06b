/*
 * Turns trees of options into lines of text and back. Writing walks each tree and emits the full
 * name of every node that has a value, quoting what would otherwise read back differently. Reading
 * cuts pieces off the front of a string_view: TakeName consumes the name, and TakeValue then
 * expects the equals sign at what is left, so they must run in this order on the same view.
 */
#include "spare/options/IniAdapter.h"

#include <algorithm>
#include <cstdint>

#include "engine/log/Log.h"
#include "options/Texts.h"

namespace quib {
namespace {

/// One step in the path to a node.
struct NamePart {
    std::string name;
    bool isVariant;
};

/// Bytes from 128 on belong to letters of other alphabets.
bool IsInName(char c) {
    // The casts matter: isalnum is undefined for negative values, and a plain char may be signed.
    return std::isalnum(uint8_t(c)) || c == '_' || uint8_t(c) >= 128;
}

void SkipBlanks(std::string_view& text) {
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\v\f"), text.size()));
}

/// Removes and returns the quoted text at the beginning. Null if the closing quote is missing.
std::optional<std::string> TakeQuoted(std::string_view& text) {
    std::string taken;
    for (size_t i = 1; i < text.size(); ++i) {
        if (text[i] == '"') {
            text.remove_prefix(i + 1);
            return taken;
        }
        // A backslash only escapes n, a quote or another backslash. Before other characters it is
        // kept, so "C:\temp" stays as it is.
        const char next = text[i] == '\\' && i + 1 < text.size() ? text[i + 1] : 0;
        if (next == 'n' || next == '"' || next == '\\') {
            ++i;
            taken += next == 'n' ? '\n' : next;
        } else {
            taken += text[i];
        }
    }
    return std::nullopt;
}

/// Removes and returns the name at the beginning. Empty if there is none.
std::vector<NamePart> TakeName(std::string_view& text) {
    std::vector<NamePart> parts;
    SkipBlanks(text);
    while (true) {
        if (!parts.empty() && text.starts_with('[')) {
            text.remove_prefix(1);
            std::optional<std::string> variant;
            if (text.starts_with('"')) {
                variant = TakeQuoted(text);
            } else if (const size_t end = text.find(']'); end != text.npos) {
                variant = text.substr(0, end);
                text.remove_prefix(end);
            }
            // An empty result marks the name as invalid. Part of the text may be consumed by then,
            // so callers must not use the rest.
            if (!variant || !text.starts_with(']')) return {};
            text.remove_prefix(1);
            parts.push_back({*variant, true});
            continue;
        }
        if (!parts.empty()) {
            // After the first part, each further one needs a dot or a bracket. Any other character
            // ends the name.
            if (!text.starts_with('.')) break;
            text.remove_prefix(1);
        }
        const size_t length = std::ranges::find_if_not(text, IsInName) - text.begin();
        if (length == 0) return {};
        parts.push_back({std::string(text.substr(0, length)), false});
        text.remove_prefix(length);
    }
    SkipBlanks(text);
    return parts;
}

std::optional<std::string> TakeValue(std::string_view text) {
    if (!text.starts_with('=')) return std::nullopt;
    text = Trimmed(text.substr(1));
    if (!text.starts_with('"')) return std::string(text);
    const std::string_view whole = text;
    const std::optional<std::string> quoted = TakeQuoted(text);
    // With more text behind the closing quote, the quotes count as part of the value: "a" b is
    // kept whole, while "a" alone becomes a.
    return quoted && text.empty() ? *quoted : std::string(whole);
}

std::string Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') quoted += '\\';
        quoted += c == '\n' ? "\\n" : std::string(1, c);
    }
    return quoted + '"';
}

void Write(std::string& text, const OptionNode& node, const std::string& path) {
    if (!node.value.empty()) {
        // A plain value must come back unchanged from TakeValue. One that has quotes of its own,
        // such as "a", would lose them, so it is quoted again.
        const bool isPlain = Trimmed(node.value) == node.value && !node.value.starts_with('"') &&
                             std::ranges::none_of(node.value, [](char c) { return uint8_t(c) < ' '; });
        text += path + " = " + (isPlain ? node.value : Quoted(node.value)) + "\n";
    }
    for (const OptionNode& variant : node.variants) {
        // Blanks need no quotes here, since TakeName takes everything up to the closing bracket as
        // it is.
        const bool isPlain = variant.name.find_first_of("[]\"\n") == std::string::npos;
        Write(text, variant, path + "[" + (isPlain ? variant.name : Quoted(variant.name)) + "]");
    }
    for (const OptionNode& child : node.children)
        Write(text, child, path + "." + child.name);
}

OptionNode& GetOrCreate(std::vector<OptionNode>& nodes, const std::string& name) {
    if (const OptionNode* known = FindNode(nodes, name)) return const_cast<OptionNode&>(*known);
    // Adding a node may move its siblings, which invalidates earlier references into the same
    // list.
    nodes.emplace_back().name = name;
    return nodes.back();
}

}  // namespace

std::string IniAdapter::Save(const std::vector<OptionNode>& store) {
    std::string text;
    for (const OptionNode& root : store)
        Write(text, root, root.name);
    return text;
}

void IniAdapter::Load(std::vector<OptionNode>& store, std::string_view text) {
    while (!text.empty()) {
        const size_t length = std::min(text.find('\n'), text.size());
        const std::string_view line = text.substr(0, length);
        text.remove_prefix(std::min(length + 1, text.size()));
        const std::string_view content = Trimmed(line);
        if (content.empty() || content.starts_with('#') || content.starts_with("//")) continue;
        std::string_view rest = line;
        const std::vector<NamePart> name = TakeName(rest);
        const std::optional<std::string> value = TakeValue(rest);
        if (name.empty() || !value) {
            LogWarning("Failed to read line in Ini file: {0}", line);
            continue;
        }
        // From here on, only lists below the current node can grow, so the pointer stays valid on
        // the way down. Quality[High].Shadows leads to the root Quality, its variant High and the
        // child Shadows of that variant.
        OptionNode* node = &GetOrCreate(store, name[0].name);
        for (size_t i = 1; i < name.size(); ++i)
            node = &GetOrCreate(name[i].isVariant ? node->variants : node->children, name[i].name);
        node->value = *value;
    }
}

std::optional<std::string> IniAdapter::NameToPath(std::string_view name) {
    const std::vector<NamePart> parts = TakeName(name);
    if (parts.empty() || !name.empty()) return std::nullopt;
    std::string path;
    for (const NamePart& part : parts)
        path += (path.empty() ? "" : part.isVariant ? ":" : "/") + part.name;
    return path;
}

std::optional<std::string> IniAdapter::GetValue(std::string_view line) {
    // The condition runs first and shortens the line, so TakeValue sees it from the equals sign
    // on.
    return TakeName(line).empty() ? std::nullopt : TakeValue(line);
}

}  // namespace quib
