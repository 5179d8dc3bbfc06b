#pragma once

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Keeps the sources that play nothing, for the next sounds. It stays for the whole game, and so do sounds
/// whose scene or object has gone before them.
class SoundPool : public Component {
public:
    /// The one of the game. Where no scene has one, it is made.
    static SoundPool& Instance();

    /// A copy of the template, below an object.
    SoundSourceBase& Get(SoundSourceBase& original, Object& parent);
    /// Sources do it themselves at the end of each play.
    void Return(SoundSourceBase& source);

    /// For sounds that name none.
    SoundSourceBase& DefaultTemplate();

protected:
    void OnFrame() override;

private:
    using Sources = std::vector<Ref<SoundSourceBase>>;

    Ref<SoundSourceBase> defaultTemplate;
    Sources idle;  // the longest first
    Sources returned;

    BOOST_DESCRIBE_CLASS(SoundPool, (Component), (), (), (defaultTemplate))
};

}  // namespace quib
