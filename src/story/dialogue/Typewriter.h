#pragma once

#include <string_view>
#include <vector>

#include "story/dialogue/TypingStyle.h"

namespace quib {

/// Shows a line letter by letter, with pauses and sounds. It only counts: the display asks how much of the
/// text can be seen, and plays the sounds.
///
///     typewriter.Begin(text, style, {.lettersPerSecond = 50, .voice = quibsVoice});
///     ...
///     for (const Ref<SoundDef>& sound : typewriter.Advance(seconds)) ...
///
/// Places are characters of the text without markup, as the text's layout counts them.
class Typewriter {
public:
    /// Some letters at a speed of their own.
    struct Span {
        int position, length;
        float lettersPerSecond;
    };
    struct Manner {
        float lettersPerSecond;  // 0: all of it at once
        Ref<SoundDef> voice{};   // for ordinary letters, or none
        std::vector<Span> spans{};
    };

    void Begin(std::string_view text, const TypingStyle& style, const Manner& manner);

    /// Gives the sounds of what has appeared meanwhile.
    std::vector<Ref<SoundDef>> Advance(float seconds);
    /// Shows the rest. The end of a line is heard all the same.
    Ref<SoundDef> Finish();

    int Visible() const { return visible; }
    bool IsDone() const { return visible == int(letters.size()); }

private:
    struct Letter {
        float seconds = 0;  // until it appears
        float pause = 0;    // after it
        Ref<SoundDef> sound;
        bool isTaken = false;  // by an effect
    };

    void AddEnding(std::u32string_view text, const TypingStyle& style);
    void AddInline(std::u32string_view text, const CharactersEffect& effect);
    void AddVoice(std::u32string_view text, const Ref<SoundDef>& voice, int silentBetween);

    std::vector<Letter> letters;
    Ref<SoundDef> endSound;
    int visible = 0;
    float saved = 0;  // seconds that no letter has used yet; below 0 in a pause
};

}  // namespace quib
