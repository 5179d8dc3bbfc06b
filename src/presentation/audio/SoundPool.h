#pragma once

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Keeps unused sound sources for reuse. Exists for the whole game, and also takes over sounds that outlive
/// their scene or object.
class SoundPool : public Component {
public:
    /// Created if no scene contains one.
    static SoundPool& Current();

    /// A source made from the template, as a child of `parent`.
    SoundSourceBase& Get(SoundSourceBase& original, Object& parent);
    /// Sources return themselves after playing.
    void Return(SoundSourceBase& source);

    /// For sounds without a template of their own.
    SoundSourceBase& DefaultTemplate();

protected:
    void OnFrame() override;

private:
    using Sources = std::vector<Ref<SoundSourceBase>>;

    Ref<SoundSourceBase> defaultTemplate;
    Sources idle;  // longest unused first
    Sources returned;

    BOOST_DESCRIBE_CLASS(SoundPool, (Component), (), (), (defaultTemplate))
};

}  // namespace quib
