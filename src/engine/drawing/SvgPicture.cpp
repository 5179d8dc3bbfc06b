#include <librsvg/rsvg.h>

#include <charconv>
#include <cmath>
#include <map>
#include <memory>
#include <stdexcept>

#include "engine/drawing/Picture.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

/// Frees what the C libraries gave.
template <auto free>
struct Free {
    template <class T>
    void operator()(T* thing) const {
        free(thing);
    }
};

class SvgPicture : public Picture {
public:
    explicit SvgPicture(std::string text) : text(std::move(text)) {}

    Pixels Draw(glm::ivec2 size) const override;

private:
    std::string text;
};

/// "on line 3 column 7 of data: ..." as the library says it becomes "3:7: ...", as everybody else does.
std::string Readable(const GError* error) {
    std::string message = error ? error->message : "can't be drawn";
    int line = 0, column = 0, length = 0;
    size_t place = message.find("on line ");
    if (place == message.npos ||
        std::sscanf(message.c_str() + place, "on line %d column %d of data: %n", &line, &column, &length) < 2)
        return message;
    message.erase(0, place + size_t(length));
    while (message.ends_with('\n'))
        message.pop_back();
    return std::to_string(line) + ":" + std::to_string(column) + ": " + message;
}

Pixels SvgPicture::Draw(glm::ivec2 size) const {
    using Handle = std::unique_ptr<RsvgHandle, Free<g_object_unref>>;
    using Error = std::unique_ptr<GError, Free<g_error_free>>;
    using Surface = std::unique_ptr<cairo_surface_t, Free<cairo_surface_destroy>>;
    using Context = std::unique_ptr<cairo_t, Free<cairo_destroy>>;

    GError* error = nullptr;
    // Without the name of a file it can't refer to any other.
    Handle handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (!handle) throw std::runtime_error(Readable(Error(error).get()));

    Pixels pixels(size);
    Surface surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data.data()),
                                                        CAIRO_FORMAT_ARGB32, size.x, size.y, size.x * 4));
    Context context(cairo_create(surface.get()));
    // Whole pixels are rarely of the picture's own shape: stretch it that last bit.
    RsvgRectangle place{0, 0, this->size.x * 100.0, this->size.y * 100.0};
    cairo_scale(context.get(), size.x / place.width, size.y / place.height);
    if (!rsvg_handle_render_document(handle.get(), context.get(), &place, &error))
        throw std::runtime_error(Readable(Error(error).get()));
    cairo_surface_flush(surface.get());

    for (uint32_t& pixel : pixels.data)  // the library has blue in the lowest byte
        pixel = (pixel & 0xff00ff00u) | (pixel >> 16 & 255) | (pixel & 255) << 16;
    return pixels;
}

using Attributes = std::map<std::string_view, std::string_view>;

/// Steps over what may stand before the root. Nothing if there is no root.
std::string_view FromRoot(std::string_view text) {
    while (true) {
        text.remove_prefix(std::min(text.find('<'), text.size()));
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

/// The attributes of the root. The library shows only some of them, and would have to read the whole file.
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
        size_t end = text.find(text[0], 1);  // the same quotation mark
        if (end == text.npos) return attributes;
        attributes[name] = text.substr(1, end - 1);
        text.remove_prefix(end + 1);
    }
}

/// How many numbers there were, up to `count`.
int ReadNumbers(const Attributes& attributes, std::string_view name, float* numbers, int count) {
    auto found = attributes.find(name);
    if (found == attributes.end()) return 0;
    const char* at = found->second.data();
    const char* end = at + found->second.size();
    for (int i = 0; i < count; ++i) {
        while (at != end && (*at == ' ' || *at == ',' || *at == '\n' || *at == '\t' || *at == '\r'))
            ++at;
        auto [next, error] = std::from_chars(at, end, numbers[i]);
        if (error != std::errc() || !std::isfinite(numbers[i])) return i;
        at = next;
    }
    return count;
}

/// Reads size, pivot and border. False if it has no size that makes sense.
bool Measure(const Attributes& root, Picture& picture) {
    float box[4] = {0, 0, 0, 0};  // x, y, width, height
    if (ReadNumbers(root, "viewBox", box, 4) < 4) {
        box[0] = box[1] = 0;
        ReadNumbers(root, "width", &box[2], 1);
        ReadNumbers(root, "height", &box[3], 1);
    }
    float perUnit = 100;
    ReadNumbers(root, "data-pixels-per-unit", &perUnit, 1);
    constexpr float largest = 1e6f;
    if (!(box[2] > 0 && box[3] > 0 && box[2] <= largest && box[3] <= largest && perUnit > 0)) return false;
    picture.size = glm::vec2(box[2], box[3]) / perUnit;

    float pivot[2];
    if (ReadNumbers(root, "data-pivot", pivot, 2) == 2)
        picture.pivot = {(pivot[0] - box[0]) / box[2], 1 - (pivot[1] - box[1]) / box[3]};

    float edges[4];  // one for all, or left, bottom, right, top
    int count = ReadNumbers(root, "data-border", edges, 4);
    if (count == 4)
        picture.border = {edges[0] / perUnit, edges[1] / perUnit, edges[2] / perUnit, edges[3] / perUnit};
    if (count == 1)
        picture.border = {edges[0] / perUnit, edges[0] / perUnit, edges[0] / perUnit, edges[0] / perUnit};
    return true;
}

}  // namespace

std::shared_ptr<const Picture> ReadSvg(std::string name, std::string text) {
    Attributes root = ReadRoot(text);
    auto picture = std::make_shared<SvgPicture>(text);
    if (!Check(Measure(root, *picture), "{0}: this is no SVG picture, or it has no size", name))
        return std::make_shared<MissingPicture>(std::move(name));
    picture->name = std::move(name);
    return picture;
}

}  // namespace engine
