"""Reads scores for wrong notes, and listens to recordings with numbers."""
import itertools

import numpy as np

import recording
from instruments import RATE
from music import LEAD, MUSIC
from score import Piece, spell

TUNES = {"tune", "song", "box", "low", "mallet"}


def harmony(piece):
    """On beats 1 and 3 a tune has a tone of the chord, or one that goes on by step. No two tunes rub."""
    by_part = {name: sorted(notes) for name, notes in piece.notes.items() if name in TUNES}
    for name, notes in by_part.items():
        for note, after in zip(notes, notes[1:] + notes[:1]):
            chord = next(c for c in piece.chords if c.start <= note.start < c.end)
            strong = note.start % piece.bar in (0, 2 if piece.bar == 4 else 0)
            tones = chord.tones + ((chord.root + 2) % 12,) * (len(chord.tones) > 3)     # four-part chords bear a ninth
            if strong and note.pitch % 12 not in tones and abs(after.pitch - note.pitch) > 2:
                yield f"{name} {where(piece, note.start)}: {spell(note.pitch)} is foreign to the chord and leaps away"
            if after.start > note.start and abs(after.pitch - note.pitch) > 12 and after.start - note.start < 1.1:
                yield f"{name} {where(piece, note.start)}: leaps from {spell(note.pitch)} to {spell(after.pitch)}"
    for (one, a), (two, b) in itertools.combinations(by_part.items(), 2):
        for x in a:
            for y in b:
                together = min(x.start + x.length, y.start + y.length) - max(x.start, y.start)
                if together >= (.5 if max(x.start, y.start) % 2 == 0 else 1) and abs(x.pitch - y.pitch) % 12 in (1, 11):
                    yield f"{one} and {two} {where(piece, max(x.start, y.start))}: {spell(x.pitch)} rubs against {spell(y.pitch)}"


def parallels(piece):
    """Tune and bass don't march in fifths or octaves from one beat to the next."""
    def sounding(notes, beat):
        return next((n.pitch for n in notes if n.start <= beat < n.start + n.length), None)
    low = piece.notes.get("bass", [])
    for name in sorted(TUNES & set(piece.notes) - {"low"}):
        for beat in range(piece.length - 1):
            pairs = [(sounding(piece.notes[name], b), sounding(low, b)) for b in (beat, beat + 1)]
            if None in pairs[0] + pairs[1]:
                continue
            (a, b), (c, d) = pairs
            if (a - b) % 12 == (c - d) % 12 and (a - b) % 12 in (0, 7) and (c - a) * (d - b) > 0:
                yield f"{name} {where(piece, beat)}: {spell(a)} {spell(c)} over {spell(b)} {spell(d)}"


def where(piece, beat):
    start, name = max(mark for mark in piece.marks if mark[0] <= beat)
    return f"[{name}] bar {int((beat - start) // piece.bar) + 1} beat {(beat - start) % piece.bar + 1:g}"


def seam(first, second):
    """The jump from one recording into the next, in value and slope, against the steps just before it."""
    joined = np.concatenate([first[:, -400:], second[:, :400]], axis=1)
    value = np.abs(np.diff(joined, axis=1))
    slope = np.abs(np.diff(joined, 2, axis=1))
    before = slice(300, 397)
    return max(value[:, 399].max() / (value[:, before].max() + 2e-3), slope[:, 398:400].max() / (slope[:, before].max() + 2e-3))


def timing(piece, sound):
    """How late loud notes are heard, in ms, against the score."""
    mono = sound.mean(axis=0)
    hop = 64
    power = np.log(np.add.reduceat(np.diff(mono, prepend=0) ** 2, np.arange(0, len(mono), hop)) + 1e-7)
    rise = np.maximum(np.diff(power, prepend=power[0]), 0)
    late = []
    for beat in range(0, piece.length):
        at = int((piece.seconds(beat) + LEAD) * RATE / hop)
        window = rise[max(at - 12, 0):at + 16]
        if len(window) and window.max() > 1.2:
            late.append((np.argmax(window) - min(at, 12)) * hop / RATE * 1000)
    return np.median(late) if late else 0, len(late)


def tone(sound):
    """Shares of the power in dB: below 150 Hz, 150 to 2000, 2000 to 5000, above."""
    power = np.sum(np.abs(np.fft.rfft(sound)) ** 2, axis=0)
    pitch = np.fft.rfftfreq(sound.shape[1], 1 / RATE)
    edges = [20, 150, 2000, 5000, 20000]
    return [10 * np.log10(power[(pitch >= a) & (pitch < b)].sum() / power.sum() + 1e-9) for a, b in zip(edges, edges[1:])]


def complaints(piece):
    return [*harmony(piece), *parallels(piece)]


def listen(names):
    """To the files as they are."""
    sounds = {}
    for name in names:
        piece, sound = Piece(name), recording.load(MUSIC / f"{name}.ogg")
        sounds[name] = sound
        late, heard = timing(piece, sound)
        print(f"{name:15}{sound.shape[1]:8} samples, {recording.loudness(sound):.1f} LUFS, peak {np.abs(sound).max():.2f}, "
              f"bands {' '.join(f'{x:.0f}' for x in tone(sound))} dB, {late:+.0f} ms at {heard} beats"
              + ("" if piece.head["ring"] else f", seam {seam(sound, sound):.2f}"))
    family = [name for name in names if Piece(name).head["joins"]]
    for one, two in itertools.product(family, family):
        if seam(sounds[one], sounds[two]) > 1.5:
            print(f"{one} clicks into {two}: {seam(sounds[one], sounds[two]):.2f}")
