#include <librsvg/rsvg.h>

#include <ctime>
#include <memory>
#include <stdexcept>

#include "engine/drawing/Picture.h"
#include "engine/drawing/SvgRoot.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

/// Frees objects of C libraries.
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

/// Turns the library's "on line 3 column 7 of data: ..." into "3:7: ...", like all other messages.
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

using Surface = std::unique_ptr<cairo_surface_t, Free<cairo_surface_destroy>>;

/// Counts this thread's work only: on a busy machine, a good picture may have to wait for long.
double WorkedSeconds() {
    timespec worked{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
    return double(worked.tv_sec) + double(worked.tv_nsec) * 1e-9;
}

/// Checks the clock whenever something is drawn, and stops all drawing when it has taken too long.
class Watch {
public:
    explicit Watch(cairo_surface_t* target)
        : surface(cairo_surface_create_observer(target, CAIRO_SURFACE_OBSERVER_NORMAL)) {
        for (auto watch :
             {cairo_surface_observer_add_paint_callback, cairo_surface_observer_add_mask_callback,
              cairo_surface_observer_add_fill_callback, cairo_surface_observer_add_stroke_callback,
              cairo_surface_observer_add_glyphs_callback})
            watch(surface.get(), &Look, this);
    }

    cairo_surface_t* Get() const { return surface.get(); }
    bool IsOver() const { return WorkedSeconds() > end; }

private:
    static void Look(cairo_surface_t*, cairo_surface_t* target, void* watch) {
        if (static_cast<Watch*>(watch)->IsOver()) cairo_surface_finish(target);
    }

    double end = WorkedSeconds() + 10;
    Surface surface;
};

Pixels SvgPicture::Draw(glm::ivec2 size) const {
    using Handle = std::unique_ptr<RsvgHandle, Free<g_object_unref>>;
    using Error = std::unique_ptr<GError, Free<g_error_free>>;
    using Context = std::unique_ptr<cairo_t, Free<cairo_destroy>>;

    GError* error = nullptr;
    // Without a file name it can't refer to other files.
    Handle handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (!handle) throw std::runtime_error(Readable(Error(error).get()));

    Pixels pixels(size);
    Surface surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data.data()),
                                                        CAIRO_FORMAT_ARGB32, size.x, size.y, size.x * 4));
    Watch watch(surface.get());
    Context context(cairo_create(watch.Get()));
    // Whole pixels rarely match the picture's exact shape: stretch it that last bit.
    RsvgRectangle place{0, 0, this->size.x * 100.0, this->size.y * 100.0};
    cairo_scale(context.get(), size.x / place.width, size.y / place.height);
    if (!rsvg_handle_render_document(handle.get(), context.get(), &place, &error))
        throw std::runtime_error(Readable(Error(error).get()));
    if (watch.IsOver()) throw std::runtime_error("takes too long to draw");
    cairo_surface_flush(surface.get());

    for (uint32_t& pixel : pixels.data)  // the library has blue in the lowest byte
        pixel = (pixel & 0xff00ff00u) | (pixel >> 16 & 255) | (pixel & 255) << 16;
    return pixels;
}

/// Finds things that our pictures don't need, and on which the library can spend hours or crash. Empty if
/// there are none.
std::string_view FindDanger(std::string_view text) {
    if (text.size() > 256 * 1024) return "larger than 256 KB";
    // Another encoding, or a picture within the picture, would hide the rest from this check.
    const size_t encoding = text.find("encoding=");
    const bool isEncoded = encoding != text.npos && encoding < text.find("?>");
    const std::string_view name = isEncoded ? text.substr(encoding + 10, 5) : "UTF-8";
    if ((name != "UTF-8" && name != "utf-8") || text.find('\0') != text.npos) return "only UTF-8 can be read";
    if (text.find("data:") != text.npos) return "pictures within pictures can't be drawn";
    if (text.find("<use") != text.npos || text.find(":use") != text.npos)
        return "parts can't be used again: a few of them within each other are millions";
    if (text.find("<!ENTITY") != text.npos) return "entities can't be read";
    if (text.find("<text") != text.npos || text.find(":text") != text.npos)
        return "text can't be drawn: fonts differ from machine to machine, so turn it into paths";
    for (size_t at = text.find("filter"); at != text.npos; at = text.find("filter", at + 1))
        if (!text.substr(at).starts_with("filters"))
            return "filters can't be drawn";  // but "color-interpolation-filters" is everywhere
    return "";
}

}  // namespace

std::shared_ptr<const Picture> ReadSvg(std::string name, std::string text) {
    std::string_view danger = FindDanger(text);
    auto picture = std::make_shared<SvgPicture>(text);
    if (Check(danger.empty(), "{0}: {1}", name, danger) &&
        Check(MeasureSvg(text, *picture), "{0}: this is no SVG picture, or it has no size", name)) {
        picture->name = std::move(name);
        return picture;
    }
    return std::make_shared<MissingPicture>(std::move(name));
}

}  // namespace engine
