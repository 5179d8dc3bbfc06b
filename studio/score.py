"""Reads a score. README.md says how one is written."""
import pathlib
import re
from typing import NamedTuple

from instruments import RATE

SCORES = pathlib.Path(__file__).parent / "scores"
NAMES = ["c", "c#", "d", "eb", "e", "f", "f#", "g", "ab", "a", "bb", "b"]
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11), "6": (0, 4, 7, 9),
          "m6": (0, 3, 7, 9), "dim": (0, 3, 6, 9), "m7b5": (0, 3, 6, 10), "sus": (0, 5, 7, 10)}
NOTE = r"[a-g][#b]?\d"


class Note(NamedTuple):
    start: float            # in beats from the beginning
    length: float
    pitch: object           # a key of the piano (60 is the middle c), or a letter of the kit
    loud: float
    damp: float = 1e9       # a chord's tones stop ringing when the next chord comes


class Chord(NamedTuple):
    start: float
    end: float
    root: int               # pitch classes from here on
    tones: tuple
    low: int


class Piece:
    def __init__(self, name):
        self.name = name
        self.head = {"tempo": 120, "swing": 50, "beats": 4, "loud": 0, "ring": 0, "joins": None, "form": []}
        self.parts = {}         # name: instrument, level, pan, room, around
        self.notes = {}         # of each part
        self.chords = []
        self.marks = []         # where each section starts, and its name
        self.length = 0         # in beats
        sections, section = {}, None
        for number, line in enumerate(with_themes(name), 1):
            if not line.strip() or line.startswith("# "):
                continue
            try:
                if start := re.fullmatch(r"\[(\S+)(?: like (\S+))?\]", line.strip()):
                    section = sections[start[1]] = dict(sections[start[2]]) if start[2] else {}
                elif ":" in line:
                    part, text = line.split(":")
                    section[part.strip()] = text
                elif "=" in line:
                    part, text = line.split("=")
                    instrument, *words = text.split()
                    self.parts[part.strip()] = {"instrument": instrument, "around": 60, **{k: float(v) for k, v in zip(words[::2], words[1::2])}}
                else:
                    word, *values = line.split()
                    self.head[word] = values if word == "form" else values[0] if word == "joins" else float(values[0])
            except (KeyError, ValueError, TypeError) as mistake:
                raise SystemExit(f"{name}, line {number}: {line}: {mistake!r}")
        self.bar = int(self.head["beats"])
        for name in self.head["form"]:
            self.add(name, dict(sections[name]))
        size = self.length * 60 / self.head["tempo"] * RATE
        self.samples = round(size)
        if abs(size - self.samples) > 1e-6:
            raise SystemExit(f"{self.name}: {size} samples; choose a tempo that gives a whole number")

    def add(self, name, section):
        start, chords = self.length, []
        self.marks.append((start, name))
        for bar in section.pop("chords").split("|"):
            names = bar.split()
            for i, text in enumerate(names):
                chords.append(chord(text, self.length + i * self.bar / len(names), self.bar / len(names)))
            self.length += self.bar
        self.chords += chords
        for part, text in section.items():
            bars = [re.findall(r"\([^)]*\)|\S+", bar) for bar in text.split("|")]
            wrong = next((i for i, bar in enumerate(bars, 1) if len(bar) != self.bar * 2), None)
            if part not in self.parts or wrong or (self.length - start) // self.bar % len(bars):
                raise SystemExit(f"{self.name} [{name}] {part}: " + (f"bar {wrong} has {len(bars[wrong - 1])} steps" if wrong else "unknown, or too many bars"))
            steps = sum(bars, []) * ((self.length - start) // self.bar // len(bars))
            self.notes.setdefault(part, []).extend(self.read(steps, start, Player(self.parts[part], chords)))

    def read(self, steps, start, player):
        """Each step is half a beat; brackets divide one."""
        notes, held = [], 0
        for i, step in enumerate(steps):
            tokens = step.strip("()").split()
            for j, token in enumerate(tokens):
                when, length = start + (i + j / len(tokens)) / 2, .5 / len(tokens)
                if token == "-":
                    notes[len(notes) - held:] = [note._replace(length=note.length + length) for note in notes[len(notes) - held:]]
                    continue
                keys = player.keys(token.strip("!?"), when) if token != "." else []
                held = len(keys)
                loud = 1.35 if "!" in token else .7 if "?" in token else 1.0
                notes += [Note(when, length, key, loud, player.damp(token, when)) for key in keys]
        return notes

    def seconds(self, beat):
        """Swing makes the first half of a beat longer."""
        whole, part = divmod(beat, 1)
        swing = self.head["swing"] / 100
        part = part * 2 * swing if part <= .5 else swing + (part - .5) * 2 * (1 - swing)
        return (whole + part) * 60 / self.head["tempo"]


class Player:
    """Knows which keys a token of the score means while the chords change."""
    def __init__(self, part, chords):
        self.part, self.chords, self.around = part, chords, int(part["around"])
        self.voices = []        # four keys for each chord; every voice moves as little as it can
        for chord in chords:
            stacks = [[p for p in range(low, low + 25) if p % 12 in chord.tones][:4]
                      for low in range(self.around - 9, self.around + 4) if low % 12 in chord.tones]
            last = self.voices[-1] if self.voices else None
            self.voices.append(min(stacks, key=lambda stack: abs(sum(stack) / 4 - self.around - 3) / 2
                                   + (sum(abs(a - b) for a, b in zip(stack, last)) if last else 0)))

    def index(self, when):
        return next(i for i, chord in enumerate(self.chords) if when < chord.end - 1e-9)

    def damp(self, token, when):
        return self.chords[self.index(when)].end if token[0] in "x1234" else 1e9

    def keys(self, token, when):
        if self.part["instrument"] == "kit":
            return list(token)
        if re.fullmatch(rf"{NOTE}(\+{NOTE})*", token):
            return [key(note) for note in token.split("+")]
        now = self.index(when)
        chord, before, after = self.chords[now], self.chords[now - 1], self.chords[(now + 1) % len(self.chords)]
        root = near(chord.low, self.around)
        if token == "x":
            return self.voices[now]
        if token.isdigit():
            return [self.voices[now][int(digit) - 1] for digit in token]
        if token == "R":
            return [root]
        if token == "O":
            return [root + 12]
        if token == "V":        # the fifth, but the root while the chord is new
            new = when == chord.start and (now == 0 or before[2:] != chord[2:])
            return [root if new else near(chord.tones[2] if chord.low != chord.tones[2] else chord.root, self.around)]
        if token == "N":        # a half step beside the next root
            next_root = near(after.low, root)
            return [next_root - 1 if next_root >= root else next_root + 1]
        raise SystemExit(f"nobody can play {token!r}")


def all_scores():
    """Of what the game plays."""
    return sorted({file.stem for file in SCORES.glob("*.txt")} - {"themes", "last-breath"})


def with_themes(name):
    """The lines of a score, where {main +12} stands for a tune of themes.txt, twelve half steps higher, and `after title`
    for all of that score, which the next lines then change."""
    tunes = dict(re.findall(r"^([\w-]+):(.*)", (SCORES / "themes.txt").read_text(), re.M))

    def tune(match):
        return re.sub(rf"\b{NOTE}", lambda note: spell(key(note[0]) + int(match[2] or 0)), tunes[match[1]])
    lines = [re.sub(r"\{([\w-]+) ?([+-]\d+)?\}", tune, line) for line in (SCORES / f"{name}.txt").read_text().splitlines()]
    return sum((with_themes(line[6:]) if line.startswith("after ") else [line] for line in lines), [])


def key(note):
    flat = note[1:].count("b")
    return NAMES.index(note[0]) + note.count("#") - flat + 12 * (int(note[-1]) + 1)


def spell(key):
    return NAMES[key % 12] + str(key // 12 - 1)


def near(tone, key):
    """The nearest key of that pitch class."""
    return key - 6 + (tone - key + 6) % 12


def chord(text, start, length):
    name = re.fullmatch(r"([A-G][#b]?)([^/]*)(?:/([A-G][#b]?))?", text)
    if not name or name[2] not in CHORDS:
        raise SystemExit(f"unknown chord {text}")
    root = key(name[1].lower() + "0") % 12
    low = key(name[3].lower() + "0") % 12 if name[3] else root
    return Chord(start, start + length, root, tuple((root + step) % 12 for step in CHORDS[name[2]]), low)
