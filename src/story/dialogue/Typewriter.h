#pragma once

#include <string_view>
#include <vector>

#include "story/dialogue/TypingStyle.h"

namespace quib {

/// Reveals a line letter by letter, with pauses and sounds. It only does the timing: the caller shows the
/// visible part of the text and plays the sounds.
///
///     typewriter.Begin(text, style, {.lettersPerSecond = 50, .voice = quibsVoice});
///     ...
///     for (const Ref<SoundDef>& sound : typewriter.Advance(seconds)) ...
///
/// Positions are characters of the text without markup, as in the text's layout.
class Typewriter {
public:
    /// Part of the line with a speed of its own.
    struct Span {
        int position, length;
        float lettersPerSecond;
    };
    struct TypingOptions {
        float lettersPerSecond;                    // 0: everything at once
        Ref<SoundDef> voice{};                     // played for ordinary letters; may be null
        std::string_view profileName = "default";  // chooses the sounds of effects
        std::vector<Span> spans{};
    };

    void Begin(std::string_view text, const TypingStyle& style, const TypingOptions& options);

    /// Returns the sounds of the letters that have appeared.
    std::vector<Ref<SoundDef>> Advance(float seconds);
    /// Shows the rest, and returns the sound of the line's ending.
    Ref<SoundDef> Finish();

    int Visible() const { return visible; }
    bool IsDone() const { return visible == int(letters.size()); }

private:
    struct Letter {
        float seconds = 0;  // before it appears
        float pause = 0;    // after it
        Ref<SoundDef> sound;
        bool isTaken = false;  // belongs to an effect
    };

    void AddEnding(std::u32string_view text, const TypingStyle& style, std::string_view profileName);
    void AddInline(std::u32string_view text, const CharactersEffect& effect, const Ref<SoundDef>& sound);
    void AddVoice(std::u32string_view text, const Ref<SoundDef>& voice, int silentBetween);

    std::vector<Letter> letters;
    Ref<SoundDef> endSound;
    int visible = 0;
    float saved = 0;  // unused time in seconds; negative during a pause
};

}  // namespace quib
