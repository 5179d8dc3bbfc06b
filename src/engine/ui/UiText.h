#pragma once

#include <string>

#include "engine/events/Multicast.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// A text in its rectangle, centered unless its style says otherwise:
///
///     {"class": "UiText", "text": "New <b>game</b>", "style": {"size": 40}}
class UiText : public UiGraphic, public LayoutItem {
public:
    UiText();

    const std::string& Text() const { return text; }
    void SetText(std::string value);
    const TextStyle& Style() const { return style; }
    void SetStyle(const TextStyle& value);
    /// How many characters are shown, for text that is being typed. All of them if negative.
    int VisibleCharacters() const { return visibleCharacters; }
    void SetVisibleCharacters(int value) { visibleCharacters = value; }

    /// The layout of the current text.
    const TextLayout& Layout();

    Multicast<> OnChanged;  // of the text

    const void* Batch(const Paint& paint) override;
    void Draw(DrawList& list, const Paint& paint) override;
    LayoutSize Measure(int axis) override;

private:
    std::string text;
    TextStyle style;
    int visibleCharacters = -1;
    TextLayout layout;

    BOOST_DESCRIBE_CLASS(UiText, (UiGraphic), (), (), (text, style, visibleCharacters))
};

}  // namespace engine
