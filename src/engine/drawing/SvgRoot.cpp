/*
 * Finds a drawing's measures by scanning only its root tag. FromRoot skips what precedes the tag,
 * ReadRoot splits it into names and values, and ReadNumbers parses those for MeasureSvg. The
 * attributes are views into the text, which must outlive them.
 */
#include "engine/drawing/SvgRoot.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

#include "engine/drawing/Picture.h"

namespace engine {
namespace {

using Attributes = std::map<std::string_view, std::string_view>;

/// Skips whatever comes before the root. Empty if there is no root.
std::string_view FromRoot(std::string_view text) {
    while (true) {
        // Without any '<' the text becomes empty, matches none of the beginnings below and is
        // returned like that.
        text.remove_prefix(std::min(text.find('<'), text.size()));
        // Comments are tested first because they begin with "<!" too. A document type with
        // brackets ends at "]>", as the declarations inside contain '>' themselves.
        std::string_view end;
        if (text.starts_with("<!--"))
            end = "-->";
        else if (text.starts_with("<?"))
            end = "?>";
        else if (text.starts_with("<!"))  // a document type, which may hold declarations of its own
            end = text.find('[') < text.find('>') ? "]>" : ">";
        else
            return text;
        size_t close = text.find(end);
        if (close == text.npos) return {};
        text.remove_prefix(close + end.size());
    }
}

/// The root's attributes. The library offers only some of them, and would have to read the whole file.
Attributes ReadRoot(std::string_view text) {
    static constexpr std::string_view blanks = " \t\r\n";
    Attributes attributes;
    text = FromRoot(text);
    text.remove_prefix(std::min(text.find_first_of(" \t\r\n>"), text.size()));
    while (true) {
        text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
        size_t equals = text.find('=');
        if (text.empty() || text[0] == '>' || text[0] == '/' || equals == text.npos) return attributes;
        std::string_view name = text.substr(0, text.find_first_of(" \t\r\n="));
        text.remove_prefix(equals + 1);
        text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
        if (text.empty()) return attributes;
        // Looking for the matching mark lets a value contain '>' or the other kind of quotation
        // mark.
        size_t end = text.find(text[0], 1);  // the same quotation mark
        if (end == text.npos) return attributes;
        attributes[name] = text.substr(1, end - 1);
        text.remove_prefix(end + 1);
    }
}

/// Returns how many numbers there were, up to `count`.
int ReadNumbers(const Attributes& attributes, std::string_view name, float* numbers, int count) {
    auto found = attributes.find(name);
    if (found == attributes.end()) return 0;
    const char* at = found->second.data();
    const char* end = at + found->second.size();
    for (int i = 0; i < count; ++i) {
        while (at != end && (*at == ' ' || *at == ',' || *at == '\n' || *at == '\t' || *at == '\r'))
            ++at;
        auto [next, error] = std::from_chars(at, end, numbers[i]);
        // On an error from_chars leaves the number alone, so the caller's default survives. It
        // stops at the first character that doesn't fit: "20px" gives 20.
        if (error != std::errc() || !std::isfinite(numbers[i])) return i;
        at = next;
    }
    return count;
}

}  // namespace

bool MeasureSvg(std::string_view text, Picture& picture) {
    Attributes root = ReadRoot(text);
    float box[4] = {0, 0, 0, 0};  // x, y, width, height
    if (ReadNumbers(root, "viewBox", box, 4) < 4) {
        // An incomplete viewBox may have left numbers here already.
        box[0] = box[1] = 0;
        ReadNumbers(root, "width", &box[2], 1);
        ReadNumbers(root, "height", &box[3], 1);
    }
    float perUnit = 100;
    ReadNumbers(root, "data-pixels-per-unit", &perUnit, 1);
    glm::vec2 size = glm::vec2(box[2], box[3]) / perUnit;
    // Also refuses what a data-pixels-per-unit of 0 leads to, infinity or NaN. Afterwards it is
    // safe to divide by the box's sides.
    auto makesSense = [](float side) { return side > 1e-4f && side < 1e4f; };
    if (!makesSense(size.x) || !makesSense(size.y)) return false;
    picture.size = size;
    picture.corner = glm::vec2(box[0], box[1]) / perUnit;

    float pivot[2];
    // The pivot is given in the drawing's coordinates, where y goes down. In a viewBox of "0 0 256
    // 256", "128 224" becomes (0.5, 1 - 224 / 256) = (0.5, 0.125).
    if (ReadNumbers(root, "data-pivot", pivot, 2) == 2)
        picture.pivot = {(pivot[0] - box[0]) / box[2], 1 - (pivot[1] - box[1]) / box[3]};

    float edges[4];  // one for all, or left, bottom, right, top
    // With no, two or three numbers, the border stays as it was.
    int count = ReadNumbers(root, "data-border", edges, 4);
    if (count == 4)
        picture.border = {edges[0] / perUnit, edges[1] / perUnit, edges[2] / perUnit, edges[3] / perUnit};
    if (count == 1)
        picture.border = {edges[0] / perUnit, edges[0] / perUnit, edges[0] / perUnit, edges[0] / perUnit};
    return true;
}

}  // namespace engine
