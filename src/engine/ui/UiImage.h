#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// The side from which an image fills up, or the way round from the top.
enum class FillFrom { Left, Right, Bottom, Top, Clockwise, Counterclockwise };
BOOST_DESCRIBE_ENUM(FillFrom, Left, Right, Bottom, Top, Clockwise, Counterclockwise)

/// Shows a sprite in its rectangle, or plain colour without one. If the sprite has a border, that keeps its
/// size and only the middle is stretched.
class UiImage : public UiGraphic, public LayoutItem {
public:
    Sprite* GetSprite() const { return sprite.Get(); }
    void SetSprite(Ref<Sprite> value);
    /// Shown instead of the image's own sprite, until this is null again.
    void SetOverrideSprite(Ref<Sprite> value) { overrideSprite = value; }

    /// How much of the image is shown, as in a progress bar: from 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value) { fillAmount = value; }
    void SetFill(FillFrom from, float amount) { fillFrom = from, fillAmount = amount; }

    /// Gives its rectangle the size of the sprite.
    void SetNaturalSize();

    const void* Batch(const Paint& paint) override;
    void Draw(DrawList& list, const Paint& paint) override;
    LayoutSize Measure(int axis) override;

protected:
    void OnDisabled() override;

private:
    const Sprite* Choose(const Paint& paint);
    const SpriteImage* ImageFor(const Sprite& sprite, const Paint& paint);
    Rect PictureRect(const Sprite* sprite);
    Rect FilledPart() const;

    Ref<Sprite> sprite;
    bool keepsAspect = false;
    bool repeats = false;  // side by side, as often as there is room
    FillFrom fillFrom = FillFrom::Left;
    float fillAmount = 1;
    Ref<Sprite> overrideSprite;
    Ref<const Sprite> shown;

    BOOST_DESCRIBE_CLASS(UiImage, (UiGraphic), (), (), (sprite, keepsAspect, repeats, fillFrom, fillAmount))
};

}  // namespace engine
