"""Plays the scores: notes become samples, samples become a file."""
import pathlib

import numpy as np

import recording
from instruments import BLOWN, INSTRUMENTS, KIT, RATE, swell
from score import Piece

MUSIC = pathlib.Path(__file__).parent.parent / "content/music"
LOUD = -20.0        # LUFS, less what a score says
QUALITY = 3
LEAD = .008         # seconds: every cut lies a moment before its beat, where it is quiet
JOIN = int(.03 * RATE)


def sounds(piece, instrument, notes, chance):
    """Where each sound starts, and its samples. Players breathe: a phrase of four bars swells and ebbs a little."""
    played, cache, late = [], {}, 0
    for before, note, after in zip([None, *notes], notes, [*notes[1:], None]):
        begin = piece.seconds(note.start) + LEAD
        length = piece.seconds(note.start + note.length) + LEAD - begin
        loud = note.loud * (.92 + .16 * np.sin(np.pi * (note.start / piece.bar % 4) / 4)) * (1.06 if note.start % 2 == 0 else 1)
        together = before and before.start == note.start and instrument != "kit"
        late = late + .009 if together else chance.uniform(0, .005) if note.start % piece.bar else 0     # a strum runs over the strings
        damp = note.damp
        if after and after.start > note.start and instrument != "kit" and abs(after.pitch - note.pitch) in (1, 2):
            damp = min(damp, after.start)       # neighbours would rub if both rang on
        damp = piece.seconds(damp) + LEAD - begin + .14
        played.append((begin, length, note.pitch, loud * chance.uniform(.92, 1.06), late, damp))
    if instrument in BLOWN:
        breath = []
        for one, after in zip(played, played[1:] + [None]):
            breath.append(one[:4])
            if not after or after[0] > one[0] + one[1] + 1e-6:
                yield round(breath[0][0] * RATE), BLOWN[instrument](breath)
                breath = []
        return
    for begin, length, pitch, loud, late, damp in played:
        which = (pitch, round(length, 3))
        if which not in cache:
            cache[which] = KIT[pitch]() if instrument == "kit" else INSTRUMENTS[instrument](440 * 2 ** ((pitch - 69) / 12), length)
        sound = loud * cache[which]
        if damp * RATE < len(sound):
            sound = swell(sound[:round(damp * RATE)], 0, .14)
        yield round((begin + late) * RATE), sound


def render(piece):
    """The piece as samples and, for pieces that end, what rings on after them."""
    size = piece.samples
    ring, joins = piece.head["ring"], piece.head["joins"]
    loops = not ring and not joins
    total = size if loops else size + int((ring or 4) * RATE)
    dry, wet = np.zeros((2, total)), np.zeros((2, total))
    chance = np.random.default_rng(7)
    for name, part in piece.parts.items():
        notes = piece.notes.get(name, [])
        if not notes:
            continue
        stem = np.zeros(total + 6 * RATE)
        for at, sound in sounds(piece, part["instrument"], notes, chance):
            stem[at:at + len(sound)] += sound
        if loops:
            stem[:6 * RATE] += stem[total:]
        stem = stem[:total]
        stem *= 10 ** ((part["level"] - recording.loudness(stem)) / 20)
        side = np.pi / 4 * (1 + part["pan"] / 100)
        both = np.array([np.cos(side), np.sin(side)])[:, None] * stem
        dry += both
        wet += both * part["room"] / 100
    mix = recording.brighten(dry + recording.reverberate(wet, recording.room()))
    gain = 10 ** ((LOUD + piece.head["loud"] - recording.loudness(mix[:, :total if ring else size])) / 20)
    return recording.tame(mix * gain), size


def perform(piece):
    """As it is heard in the game, with the echo of whatever came before."""
    sound, size = render(piece)
    if piece.head["joins"]:
        # Pieces that follow one another in any order all end in the same breath and begin with its echo.
        breath, end = render(Piece(piece.head["joins"]))
        breath = breath[:, end - JOIN:end + int(2.5 * RATE)]
        fade = np.linspace(0, 1, JOIN)
        sound = sound[:, :size]
        sound[:, -JOIN:] = sound[:, -JOIN:] * (1 - fade) + breath[:, :JOIN] * fade
        echo = breath[:, JOIN:JOIN + size]
        sound[:, :echo.shape[1]] += echo * np.cos(np.linspace(0, np.pi / 2, echo.shape[1])) ** 2
    elif piece.head["ring"]:
        sound *= np.minimum(1, np.arange(sound.shape[1])[::-1] / (.5 * RATE))
    return sound
