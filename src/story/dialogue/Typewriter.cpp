/*
 * Gives each character of a line a delay before it, a pause after it and perhaps a sound, then
 * spends elapsed time on them. Begin prepares all of this in a fixed order: speeds, the ending
 * effect, inline effects in the style's order, and the voice last. The effects mark their letters
 * as taken, so an earlier one keeps its letters and the voice fills only what is left. Advance
 * then reveals letters as time allows, and Finish jumps to the end.
 */
#include "story/dialogue/Typewriter.h"

#include <algorithm>

#include "engine/text/Utf8.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    while (!text.empty())
        characters += TakeCharacter(text);
    return characters;
}

/// Invisible characters and non-breaking spaces make no sound.
bool IsSilent(char32_t character) {
    return character == U'\u200b' || character == U'\u00a0';
}

}  // namespace

void Typewriter::Begin(std::string_view shown, const TypingStyle& style, const TypingOptions& options) {
    const std::u32string text = ToCharacters(shown);
    letters.assign(text.size(), {});
    endSound = nullptr;
    saved = 0;
    // At speed 0 all letters count as visible, so the next line returns before any sound or pause
    // is set, and Finish returns null.
    visible = options.lettersPerSecond > 0 ? 0 : int(text.size());
    if (IsDone()) return;
    for (Letter& letter : letters)
        letter.seconds = 1 / options.lettersPerSecond;
    // Spans are clipped to the text: position -2 with length 5 covers letters 0 to 2. Where spans
    // overlap, the later one wins.
    for (const Span& span : options.spans)
        for (int i = std::max(span.position, 0); i < span.position + span.length && i < int(text.size()); ++i)
            letters[i].seconds = 1 / span.lettersPerSecond;
    AddEnding(text, style, options.profileName);
    for (const CharactersEffect& effect : style.inlineCharactersEffects)
        AddInline(text, effect, effect.SoundFor(options.profileName));
    if (options.voice) AddVoice(text, options.voice, style.defaultCharacterNumberBetweenSound);
}

void Typewriter::AddEnding(std::u32string_view text, const TypingStyle& style, std::string_view profileName) {
    for (const CharactersEffect& effect : style.endingCharactersEffects) {
        const std::u32string wanted = ToCharacters(effect.characters);
        if (wanted.empty() || !text.ends_with(wanted)) continue;
        const size_t first = text.size() - wanted.size();
        // The sound goes with the first letter of the ending. A copy stays in endSound for Finish,
        // which may skip that letter.
        letters[first].sound = endSound = effect.SoundFor(profileName);
        for (size_t i = first; i < text.size(); ++i)
            letters[i].isTaken = true;
        return;
    }
}

void Typewriter::AddInline(std::u32string_view text, const CharactersEffect& effect,
                           const Ref<SoundDef>& sound) {
    const std::u32string wanted = ToCharacters(effect.characters);
    if (wanted.empty()) return;
    // The search goes on behind the whole match, so "..." is found in "......" at 0 and 3, not at
    // 1 or 2.
    for (size_t at = text.find(wanted); at != text.npos; at = text.find(wanted, at + wanted.size())) {
        if (letters[at].isTaken) continue;
        letters[at].sound = sound;
        for (size_t i = at; i < at + wanted.size(); ++i) {
            letters[i].isTaken = true;
            const bool isLast = i + 1 == at + wanted.size();
            // For "..." with a pause of 0.2 seconds, this is 0.2 after the last dot, or 0.2 after
            // each dot.
            if (isLast || effect.pauseSecondsPerCharacter) letters[i].pause = effect.pauseSeconds;
        }
    }
}

/// Gives a sound to the first letter, then to one after every `silentBetween` silent ones. Starts over after
/// an effect.
void Typewriter::AddVoice(std::u32string_view text, const Ref<SoundDef>& voice, int silentBetween) {
    // Starting with the full count lets the first letter sound. With 2 silent letters between,
    // "abcdef" sounds at a and d.
    int silent = silentBetween;
    for (size_t i = 0; i < text.size(); ++i) {
        if (letters[i].isTaken) {
            silent = silentBetween;
        } else if (IsSilent(text[i]) || silent < silentBetween) {
            ++silent;
        } else {
            letters[i].sound = voice;
            silent = 0;
        }
    }
}

std::vector<Ref<SoundDef>> Typewriter::Advance(float seconds) {
    std::vector<Ref<SoundDef>> heard;
    saved += seconds;
    while (!IsDone() && saved >= letters[visible].seconds) {
        const Letter& letter = letters[visible++];
        // The pause can make `saved` negative, which holds back the next letter until it is paid
        // off. Without pauses, 0.05 seconds at 50 letters per second show two letters and leave
        // 0.01 for the next call.
        saved -= letter.seconds + letter.pause;
        if (letter.sound) heard.push_back(letter.sound);
    }
    return heard;
}

Ref<SoundDef> Typewriter::Finish() {
    // Sounds of the skipped letters are dropped. The ending's sound is returned even if Advance
    // has already returned it.
    visible = int(letters.size());
    return endSound;
}

}  // namespace quib
