"""Makes the short sounds.

Each is a line or two further below. Whatever has a pitch takes it from F major, the key of the music.
"""
import pathlib
import re

import numpy as np

import recording
from instruments import (KIT, RATE, bass, bassoon, chime, clock, drop, hiss, horn, hum, jelly, kalimba, layers, marimba, music_box,
                         ocarina, pizzicato, smooth, spinet, struck, swell, tap, toy_piano, whistle, xylophone)
from score import key

EFFECTS = pathlib.Path(__file__).parent.parent / "content/sounds"
VOWELS = {"a": (800, 1250, 2600), "e": (480, 1900, 2600), "i": (300, 2300, 3000), "o": (450, 850, 2500), "u": (320, 680, 2300),
          "m": (230, 950, 2100)}


def after(seconds, sound):
    return np.concatenate([np.zeros(round(seconds * RATE)), sound])


def curve(values, t):
    """The values spread evenly over the time, with round corners."""
    return smooth(np.interp(t, np.linspace(0, t[-1], len(np.atleast_1d(values))), np.atleast_1d(values)), .012)


def voice(seconds, pitch, vowels, size=1.0, rough=0.0, breath=.04, attack=.015, release=.07):
    """A throat: the pitch in hertz and the vowels move along the sound. Small creatures have a small size, big ones growl."""
    t = clock(seconds)
    wobble = smooth(np.random.default_rng(len(vowels)).standard_normal(len(t)), .012) * (1 + 12 * rough)
    f = curve(pitch, t) * (1 + .012 * wobble)
    phase = 2 * np.pi * np.cumsum(f) / RATE
    mouth = [curve([VOWELS[v][i] / size for v in vowels], t) for i in range(3)]
    sound = np.zeros(len(t))
    for n in range(1, int(min(6500 / f.min(), 60)) + 1):
        level = .03 + sum(g * np.exp(-((n * f - m) / w) ** 2) for g, m, w in zip((1, .5, .22), mouth, (190 / size, 240 / size, 350 / size)))
        sound += level / n ** .25 / (1 + (n * f / 3500) ** 2) * np.sin(n * phase)     # never shrill
    sound *= 1 - rough * (.5 + .5 * np.sin(phase / 2 + np.sin(phase / 3)))
    return swell(sound + breath * hiss(seconds, 900 / size, 3800 / size), attack, release)


def notes(play, names, gap, ring=None):
    """Notes one after another; a struck instrument lets them ring together."""
    sounds = [after(i * gap, play(440 * 2 ** ((key(name) - 69) / 12), gap)) for i, name in enumerate(names.split())]
    return cut(layers(*sounds), ring) if ring else layers(*sounds)


def blow(play, names, gap, rest=0.0):
    """Notes of one breath; with a rest, each has its own."""
    return play([(i * gap * (1 + rest), gap, key(name), 1) for i, name in enumerate(names.split())])


def reed(names, gap):
    return blow(bassoon, names, gap, .25)


def slide(seconds, pitch, attack=.01, release=.06, second=.15):
    """A whistle that slides through the pitches."""
    phase = 2 * np.pi * np.cumsum(curve(pitch, clock(seconds))) / RATE
    return swell(np.sin(phase) + second * np.sin(2 * phase), attack, release)


def whoosh(seconds, start, end, seed=1):
    """Air that moves: noise whose band wanders from one pitch to the other."""
    t = clock(seconds)
    bands = np.geomspace(start, end, 7)
    return .3 * swell(sum(hiss(seconds, band * .7, band * 1.4, seed + i) * np.exp(-((t / seconds - (i + .5) / 7) / .17) ** 2)
                          for i, band in enumerate(bands)), .02, .05)


def grains(seconds, low, high, count, seed, ring=.012):
    """Rustling: many tiny taps."""
    chance = np.random.default_rng(seed)
    return layers(*[after(chance.uniform(0, seconds - .03), chance.uniform(.2, 1) * tap(.03, low, high, ring, seed + i)) for i in range(count)])


def creak(seconds, pitch, seed=2):
    """Old wood: it sticks and slips, faster and faster or slower."""
    t = clock(seconds)
    beats = np.cumsum(curve(pitch, t)) / RATE
    clicks = np.flatnonzero(np.diff(np.floor(beats)) > 0)
    chance = np.random.default_rng(seed)
    return layers(np.zeros(len(t)), *[after(at / RATE, chance.uniform(.6, 1) * struck(560, .035, [(1, 1, 1), (1.7, .6, .8), (3.1, .3, .5)])) for at in clicks])


def cut(sound, seconds):
    return swell(sound[:round(seconds * RATE)].copy(), .0005, seconds * .5)


def boom(start, end, seconds):
    return layers(drop(start, end, .05, seconds, seconds), .4 * tap(seconds, 150, 1100, seconds * .7), .25 * tap(.14, 700, 3500, .11))


k = KIT
SOUNDS = {
    # Interface: fingers on wood and tines
    "select":         lambda: notes(marimba, "c5", .1, .16),
    "click":          lambda: notes(kalimba, "f5 c6", .045, .3),
    "back":           lambda: notes(kalimba, "c6 f5", .045, .3),
    "slide":          lambda: layers(whoosh(.16, 900, 2600), .25 * after(.1, notes(marimba, "a5", .1, .1))),
    "error":          lambda: reed("f3 e3", .09),
    "error-2":        lambda: reed("a#3 a3", .09),
    "error-3":        lambda: reed("f3 f3 e3", .07),
    "undo":           lambda: layers(.6 * whoosh(.2, 2800, 800, 91), after(.03, .7 * notes(marimba, "c6 a5 f5", .05, .3))),
    "turn":           lambda: layers(.35 * whoosh(.14, 700, 2100, 92), after(.1, layers(.9 * k["w"](), .5 * notes(marimba, "f4", .1, .3))), after(.17, .5 * notes(marimba, "c5", .1, .3)),
                                     after(.14, .22 * swell(grains(.5, 2400, 7000, 60, 93, .008), .02, .4))),
    "page":           lambda: layers(.8 * whoosh(.3, 1400, 4200, 5), .5 * grains(.28, 2000, 6500, 26, 9)),

    "versus":         lambda: layers(.7 * whoosh(.3, 500, 2600, 101), after(.22, .8 * notes(xylophone, "a4 a#4 a4 g#4", .065, .3)),
                                     after(.48, layers(*[level * blow(horn, note, .45) for note, level in (("d4", 1), ("a4", .8), ("d5", .6))], .7 * k["c"](), .7 * k["k"]()))),

    # The board that gives somebody away; the steps stand below
    "creak":          lambda: creak(.42, [38, 70, 52, 95]),

    # Heroes
    "jump":           lambda: slide(.17, [330, 480, 880], second=.25),
    "land":           lambda: layers(drop(170, 95, .02, .14, .12), .6 * tap(.09, 350, 1700, .07)),
    "strike":         lambda: layers(whoosh(.15, 700, 2600), after(.12, .9 * tap(.09, 500, 3000, .07)), after(.12, .6 * drop(300, 160, .01, .1, .09))),
    "strike-sword":   lambda: layers(whoosh(.16, 900, 3200, 8), after(.13, 1.2 * struck(470, .14, [(1, 1, 1), (2.6, .5, .6), (4.4, .25, .3)], .3))),
    "hit":            lambda: layers(.8 * drop(260, 95, .02, .2, .17), .7 * tap(.08, 600, 3200, .06), .7 * struck(349, .12, [(1, 1, 1), (2.4, .4, .5)])),
    "hurt":           lambda: voice(.27, [520, 700, 430], "aou", .75, release=.1),
    "push":           lambda: layers(.5 * swell(hiss(.36, 150, 900, 2) * (1 + .5 * np.sin(clock(.36) * 150)), .05, .12), after(.3, .8 * drop(130, 80, .02, .15, .13))),
    "combo":          lambda: layers(notes(xylophone, "f5 a5 c6 f6", .055, .45), after(.165, 1.5 * k["p"]()), after(.165, .5 * k["k"]())),
    "block":          lambda: layers(struck(698, .28, [(1, 1, 1), (1.52, .6, .7), (2.76, .4, .4)], .3), .6 * drop(220, 140, .01, .12, .1)),
    "special":        lambda: layers(.8 * whoosh(.3, 500, 3200, 87), notes(marimba, "c5 d5 c5 b4 c5", .055, .4), after(.275, layers(notes(xylophone, "f5", .1, .4), notes(kalimba, "f4 a5", .01, .6), .8 * k["k"](), .6 * k["n"]()))),
    "combo-ready":    lambda: layers(notes(kalimba, "f5 c6", .07, .5), .8 * after(.14, notes(kalimba, "a5 f6", .07, .6))),
    "cheer":          lambda: layers(voice(.34, [480, 760, 700], "iae", .72, release=.12), .4 * after(.1, notes(kalimba, "a5 c6", .07, .3))),

    # Guests: each brings a noise
    "horn":           lambda: layers(blow(horn, "c4 f4", .11), .7 * blow(horn, "f3 a3", .11), after(.22, layers(blow(horn, "f4", .42), .8 * blow(horn, "a4", .42), .6 * blow(horn, "c5", .42)))),
    "shadow":         lambda: layers(whoosh(.4, 2400, 500, 21), .5 * slide(.34, [262, 196, 175], .08, .15, .3), .25 * after(.3, notes(music_box, "d6", .1, .35))),
    "lure":           lambda: layers(.5 * swell(hiss(.09, 1800, 5200, 22), .02, .04), after(.12, .5 * swell(hiss(.16, 1500, 4600, 23), .03, .1)), .45 * after(.16, slide(.2, [587, 698, 587], .04, .1))),
    "glove":          lambda: layers(notes(jelly, "f4", .1, .4), after(.05, .5 * notes(jelly, "c5", .1, .35)), after(.11, .8 * drop(420, 170, .015, .16, .14)), after(.11, 1.1 * tap(.09, 600, 2800, .07))),
    "broom":          lambda: layers(whoosh(.2, 1400, 3600, 24), .35 * grains(.2, 2200, 6000, 20, 25), after(.19, whoosh(.2, 3400, 1300, 26)), after(.19, .35 * grains(.18, 1800, 5000, 20, 27))),
    "umbrella":       lambda: layers(.35 * k["r"](), after(.07, 1.5 * whoosh(.12, 500, 1900, 28)), after(.11, .9 * drop(240, 120, .015, .16, .13)), after(.11, .5 * tap(.12, 300, 1600, .1))),
    "mallet":         lambda: layers(.6 * whoosh(.15, 400, 1500, 29), after(.14, .8 * drop(220, 80, .025, .3, .22)), after(.14, 1.3 * struck(175, .3, [(1, .8, 1), (2.3, .8, .6), (4.2, .4, .3)], .5))),
    "wave":           lambda: layers(1.2 * whoosh(.3, 350, 1700, 30), .35 * grains(.28, 1500, 5000, 9, 31, .02)),
    "bounce":         lambda: layers(notes(jelly, "f4", .1, .45), .5 * after(.03, notes(jelly, "c5", .1, .4)), .5 * drop(150, 320, .03, .1, .1)),
    "lamp":           lambda: layers(.8 * k["j"](), after(.05, .9 * k["W"]()), after(.07, notes(music_box, "f5 c6 a6", .035, .9)), .35 * after(.07, swell(hiss(.5, 2500, 6500, 32), .15, .3))),

    # Monsters: each has one throat
    "chomper-idle":   lambda: voice(.42, [130, 150, 120, 140, 105], "mamam", 1.15, .25),
    "chomper-attack": lambda: layers(voice(.34, [150, 230, 170], "oam", 1.1, .45), after(.27, 1.3 * k["w"]()), after(.31, 1.6 * k["W"]())),
    "chomper-hurt":   lambda: voice(.26, [260, 320, 180], "aeo", 1.1, .3),
    "chomper-death":  lambda: layers(voice(.62, [240, 200, 130, 80], "aaou", 1.15, .35, release=.2), after(.56, k["w"]()), after(.66, .6 * k["w"]())),
    "slinger-idle":   lambda: layers(*[after(i * .11, voice(.09, [430 - 25 * i, 390 - 25 * i], "ie", .85)) for i in range(3)]),
    "slinger-attack": lambda: layers(1.3 * cut(pizzicato(175, .3) * 1.2, .3), slide(.12, [500, 240]) * .4, after(.05, .6 * voice(.13, [430, 520], "ea", .85)), after(.04, .5 * whoosh(.18, 900, 2500))),
    "slinger-hurt":   lambda: voice(.2, [480, 820, 700], "eii", .85),
    "slinger-death":  lambda: layers(voice(.55, [600, 480, 300, 190], "eiou", .85, .1, release=.2), after(.45, .8 * cut(pizzicato(117, .3), .3))),
    "skitter-idle":   lambda: layers(*[after(i * .055, voice(.045, [780 + 90 * (i % 3), 900], "ea", .6, attack=.006, release=.02)) for i in range(6)]),
    "skitter-attack": lambda: layers(slide(.1, [500, 1500]) * .35, after(.07, voice(.12, [760, 1080], "ia", .6, attack=.006, release=.05))),
    "skitter-hurt":   lambda: voice(.15, [1050, 1250, 850], "aea", .6, attack=.005),
    "skitter-death":  lambda: layers(voice(.38, [1200, 950, 700, 330], "iieu", .6, release=.1), after(.38, drop(350, 900, .02, .06, .08))),
    "stomper-idle":   lambda: voice(.75, [72, 82, 95, 70], "mmom", 1.45, .3, attack=.1, release=.25),
    "stomper-attack": lambda: layers(voice(.34, [90, 125, 85], "uoa", 1.4, .4), after(.22, 1.5 * boom(110, 48, .4))),
    "stomper-hurt":   lambda: voice(.42, [85, 95, 140], "uuo", 1.4, .3, attack=.05),
    "stomper-death":  lambda: layers(voice(.8, [130, 115, 90, 60], "aoou", 1.45, .35, attack=.06, release=.25), after(.72, 1.6 * boom(90, 42, .5))),
    "clinger-idle":   lambda: layers(voice(.3, [349, 392, 330, 370], "mimi", .8, .05), after(.26, .4 * drop(330, 660, .02, .06, .06))),
    "clinger-attack": lambda: layers(voice(.16, [392, 587], "mi", .8, .1, release=.04), after(.13, drop(700, 220, .02, .1, .1)), after(.13, .5 * tap(.06, 400, 1800, .05))),
    "clinger-hurt":   lambda: layers(drop(260, 780, .02, .07, .07), after(.05, voice(.17, [587, 698, 466], "iem", .8))),
    "clinger-death":  lambda: layers(drop(240, 720, .02, .08, .08), after(.06, voice(.48, [587, 523, 392, 262], "ieum", .8, .05, release=.2)), after(.5, .7 * k["D"]())),
    "ghost":          lambda: slide(.7, [330, 440, 415, 520, 350], .12, .25, .08) * (1 + .25 * np.sin(clock(.7) * 36)),
    "ghost-appear":   lambda: layers(slide(.5, [440, 523, 784, 1047], .18, .15, .08) * (1 + .3 * np.sin(clock(.5) * 40)), .3 * after(.4, notes(music_box, "c6", .1, .5))),
    "ghost-leave":    lambda: layers(slide(.6, [523, 587, 440, 262], .03, .35, .08) * (1 + .3 * np.sin(clock(.6) * 34)), .8 * after(.08, whoosh(.5, 900, 4200, 33))),
    "possess":        lambda: layers(slide(.26, [587, 698, 294], .05, .05, .1), after(.24, .9 * drop(240, 520, .03, .1, .1)), after(.33, .5 * voice(.2, [220, 294, 262], "uou", 1.0, .1))),
    "shadow-step":    lambda: layers(.7 * swell(hiss(.18, 250, 1000, 34), .05, .1), .5 * slide(.16, [196, 147], .04, .1, .2)),
    "goo":            lambda: layers(.8 * drop(330, 130, .05, .2, .18), .45 * swell(hiss(.2, 250, 1300, 35) * (1 + .8 * np.sin(clock(.2) * 190)), .01, .12), after(.13, .8 * k["D"]()), after(.21, .5 * k["d"]())),
    "tentacle":       lambda: layers(.7 * creak(.34, [45, 110, 70], 7), .6 * slide(.36, [131, 175, 262], .08, .1, .5), after(.3, .6 * grains(.12, 1500, 4500, 14, 36))),
    "spawner":        lambda: layers(.5 * creak(.22, [50, 80], 8), after(.2, .5 * k["M"]()), after(.24, slide(.16, [349, 698], .03, .06, .3)), after(.36, .7 * k["d"]())),
    "egg":            lambda: layers(grains(.16, 1200, 5000, 9, 3, .02), after(.2, voice(.12, [900, 1250], "ui", .55)), after(.36, voice(.1, [1000, 1300], "ui", .55))),

    # Bosses
    "mark":           lambda: layers(notes(pizzicato, "a4 d4", .06, .25), .5 * k["w"]()),
    "boss-angry":     lambda: layers(voice(.6, [98, 117, 147, 131], "mooa", 1.5, .4, attack=.12, release=.2), after(.5, 1.2 * boom(110, 50, .4))),
    "boss-weak":      lambda: layers(slide(.62, [440, 523, 349, 392, 262, 294, 196], .03, .15, .25), *[after(.5 + i * .085, .45 * notes(music_box, name, .1, .3)) for i, name in enumerate(("c6", "d6", "c6", "b5", "c6"))]),
    "boss-beaten":    lambda: layers(1.2 * boom(130, 44, .8), .5 * notes(toy_piano, "c6 a5 f5 d5 c5 a4 f4", .085, 1.1), after(.68, layers(k["m"](), k["c"]())), after(.95, .6 * notes(xylophone, "c5 f5", .09, .4))),
    "claw":           lambda: layers(1.6 * k["g"](), after(.13, 1.5 * k["g"]()), after(.25, .7 * drop(220, 90, .03, .2, .16)), after(.25, .7 * grains(.2, 500, 2600, 16, 37, .02))),
    "clone":          lambda: layers(.5 * creak(.2, [90, 140], 9), after(.12, notes(music_box, "a5 a5", .07, .5)), .4 * whoosh(.3, 2400, 900, 38)),
    "tea":            lambda: layers(1.5 * k["u"](), after(.1, k["u"]()), after(.16, .5 * swell(hiss(.3, 700, 2600, 39) * (1 + .5 * np.sin(clock(.3) * 120)), .06, .12))),
    "shiver":         lambda: layers(*[after(i * .058, .8 * k["W" if i % 2 else "w"]()) for i in range(7)], .35 * slide(.42, [587, 587], .05, .12) * (1 + .8 * np.sin(clock(.42) * 108))),
    "grow":           lambda: layers(.6 * creak(.45, [30, 60, 130], 10), .5 * slide(.42, [131, 175, 262], .1, .08, .4), after(.36, .45 * grains(.16, 1800, 5000, 14, 40))),
    "statue":         lambda: layers(.5 * creak(.24, [50, 95], 94), after(.24, 1.1 * struck(220, .2, [(1, .8, 1), (2.7, .7, .6), (4.6, .3, .3)], .6)), after(.24, .9 * drop(170, 70, .02, .25, .22)),
                                     after(.28, .7 * grains(.4, 450, 3200, 22, 95, .022)), after(.43, .5 * struck(294, .1, [(1, .8, 1), (2.7, .7, .6)], .5)), after(.55, .3 * struck(392, .08, [(1, .8, 1), (2.7, .7, .6)], .5))),
    "lock":           lambda: layers(struck(523, .3, [(1, .7, 1), (1.51, .6, .8), (2.76, .5, .5), (4.1, .2, .3)], .4), .7 * drop(200, 100, .02, .14, .12), *[after(.12 + i * .05 + i * i * .006, .4 * struck(880 + 87 * (i % 3), .11, [(1, 1, 1), (1.6, .6, .7), (2.9, .3, .4)])) for i in range(6)]),
    "steam":          lambda: layers(.9 * swell(hiss(.5, 900, 4200, 42), .02, .4), .5 * drop(220, 120, .03, .15, .12)),
    "gear-start":     lambda: layers(*[after(t, k["r"]()) for t in (0, .14, .25, .33, .39)], .35 * slide(.45, [131, 175, 262], .1, .1, .8)),
    "gear-corner":    lambda: layers(creak(.2, [70, 120], 11), after(.18, 1.2 * struck(262, .14, [(1, 1, 1), (2.4, .6, .6), (4.1, .3, .3)], .4))),
    "gear-idle":      lambda: layers(.5 * k["w"](), after(.476, .5 * k["r"]()), .12 * swell(hiss(.95, 200, 900, 82), .45, .45)),
    "gear-move":      lambda: layers(*[after(i * .119, k["r" if i % 2 else "w"]()) for i in range(4)], .12 * swell(hiss(.47, 250, 1300, 83), .2, .2)),
    "gear-stop":      lambda: layers(*[after(t, k["r"]()) for t in (0, .07, .16, .28)], .35 * slide(.4, [262, 175, 131], .03, .2, .8), after(.4, .4 * swell(hiss(.3, 1000, 4200, 43), .02, .22))),

    # The field
    "fire":           lambda: layers(1.1 * whoosh(.26, 300, 1600, 44), after(.08, .5 * grains(.34, 1300, 5500, 14, 45, .02)), .4 * drop(90, 140, .05, .2, .2)),
    "fire-out":       lambda: layers(.9 * swell(hiss(.42, 1100, 4800, 46), .008, .36), .8 * drop(440, 180, .04, .12, .1)),
    "glitch":         lambda: layers(*[after(t, .7 * notes(toy_piano, name, .05, .16)) for t, name in ((0, "f6"), (.035, "c5"), (.085, "a6"), (.11, "f5"), (.165, "d6"), (.185, "c6"))], after(.2, .7 * whoosh(.3, 3800, 900, 47)), after(.22, .6 * notes(music_box, "f6 c6", .06, .5))),
    "cube-tick":      lambda: layers(k["w"](), after(.09, 1.1 * k["W"]())),
    "cube":           lambda: layers(1.1 * boom(210, 60, .45), after(.04, .5 * blow(horn, "f4 c5", .05)), after(.1, .5 * grains(.45, 1500, 5500, 24, 48, .015))),
    "turret-charge":  lambda: layers(*[after(i * .07 - i * i * .003, .7 * k["r"]()) for i in range(6)], .5 * slide(.42, [349, 440, 698], .08, .04, .4)),
    "turret-burst":   lambda: layers(*[after(i * .075, (1 - .2 * i) * layers(drop(380 - 30 * i, 120, .02, .14, .12), .6 * tap(.1, 500, 2400, .08, 49 + i))) for i in range(3)]),
    "rebound":        lambda: layers(struck(262, .16, [(1, 1, 1), (2.5, .6, .6)], .4), notes(pizzicato, "f4", .1, .35), .4 * after(.02, slide(.18, [349, 523], .01, .1))),
    "maze":           lambda: layers(*[after(t, struck(p, .14, [(1, .8, 1), (2.4, .6, .6), (4.2, .3, .3)], .4)) for t, p in ((.1, 175), (.2, 220), (.27, 196), (.38, 262), (.43, 220))], .5 * swell(hiss(.45, 180, 1000, 85), .1, .1)),
    "charge":         lambda: layers(slide(.85, [262, 294, 349, 523, 698], .2, .06, .45) * (1 + .5 * np.sin(2 * np.pi * np.cumsum(np.linspace(5, 17, round(.85 * RATE))) / RATE)), after(.8, .5 * notes(toy_piano, "f5", .1, .3))),
    "flash":          lambda: layers(1.2 * boom(180, 55, .9), .5 * swell(hiss(1.1, 600, 4200, 86), .03, .9), after(.75, .35 * notes(music_box, "c6", .1, .6))),
    "squash":         lambda: layers(drop(340, 150, .03, .1, .09), .5 * tap(.09, 300, 1500, .07), after(.07, .4 * voice(.09, [880, 1047], "ui", .6, attack=.006))),
    "jail":           lambda: layers(struck(294, .3, [(1, .6, 1), (2.1, .6, .8), (3.7, .4, .5)], .3), after(.1, .6 * creak(.3, [60, 95], 12)), after(.4, struck(349, .3, [(1, .6, 1), (2.1, .6, .8), (3.7, .4, .5)], .3))),
    "goal":           lambda: notes(kalimba, "c5 f5 a5", .08, .8),
    "spikes":         lambda: layers(*[after(i * .022, struck(1047 * r, .22, [(1, 1, 1), (2.7, .4, .5)], .15)) for i, r in enumerate((1, 1.335, 1.5))], whoosh(.12, 1200, 3500)),
    "mine-armed":     lambda: layers(k["W"](), after(.09, notes(toy_piano, "c6 c6", .11, .26))),
    "mine":           lambda: layers(1.2 * boom(190, 46, .7), after(.01, .5 * drop(500, 1100, .03, .08, .1))),
    "turret":         lambda: layers(drop(420, 130, .02, .14, .12), .7 * tap(.1, 500, 2600, .08), after(.04, .4 * whoosh(.2, 2400, 900))),
    "chest":          lambda: layers(.5 * creak(.25, [40, 90]), after(.24, .7 * k["w"]()), after(.28, notes(music_box, "f5 a5 c6 f6", .075, .8))),
    "door":           lambda: layers(.5 * creak(.42, [75, 45, 60]), after(.42, 1.3 * struck(196, .2, [(1, .7, 1), (2.2, .8, .8), (3.9, .4, .5)], .4)), after(.42, .5 * drop(120, 70, .02, .2, .2))),
    "switch":         lambda: layers(.7 * k["w"](), after(.07, k["W"]()), after(.075, .5 * notes(marimba, "f5", .1, .25))),

    # Rewards
    "heart":          lambda: notes(kalimba, "f5 a5 c6", .085, .75),
    "step":           lambda: notes(marimba, "c5 f5", .07, .4),
    "power":          lambda: layers(notes(music_box, "c6 d6 f6 a6", .05, .7), .4 * whoosh(.25, 1500, 4500)),
    "claim":          lambda: notes(music_box, "f6", .1, .35),
    "claim-2":        lambda: notes(music_box, "a6", .1, .35),
    "claim-3":        lambda: notes(music_box, "c6", .1, .35),
    "star":           lambda: layers(notes(music_box, "c6 f6 a6", .09, 1.1), 1.2 * after(.18, k["t"]()), .5 * after(.18, notes(toy_piano, "f5", .1, .6))),
    "tick":           lambda: layers(k["W"](), .4 * notes(marimba, "f5", .1, .1)),
    "sticker":        lambda: layers(.45 * creak(.13, [160, 260], 13), after(.14, .8 * tap(.08, 300, 1800, .06)), after(.14, .5 * drop(230, 150, .01, .08, .07)), after(.16, .5 * notes(kalimba, "c6", .1, .3))),
    "bingo":          lambda: layers(notes(music_box, "c6 d6 c6 b5 c6 f6", .085, 1.1), after(.425, layers(.6 * notes(toy_piano, "a5", .1, .7), 1.2 * k["t"](), .6 * k["k"]()))),

    # Dialogue: one syllable for each letter or two
    "blip-quib":      lambda: voice(.065, [640, 760], "ia", .7, attack=.006, release=.03),
    "blip-zendri":    lambda: voice(.070, [390, 430], "ea", .85, attack=.006, release=.03),
    "blip-elder":     lambda: voice(.085, [225, 205], "oe", 1.0, .1, attack=.008, release=.04),
    "blip-monster":   lambda: voice(.095, [105, 95], "ao", 1.3, .35, attack=.008, release=.04),
    "blip-machine":   lambda: notes(toy_piano, "c5", .06, .07),
    "blip-tessik":    lambda: blow(horn, "c5", .045),
    "blip-mirelle":   lambda: voice(.075, [440, 466], "ui", .85, breath=.22, attack=.012, release=.04),
    "blip-shadow":    lambda: swell(layers(hiss(.08, 900, 1700, 60), .5 * hiss(.08, 2600, 4200, 61)), .015, .05),
    "blip-pellin":    lambda: layers(struck(349, .09, [(1, 1, 1), (2.7, .5, .6), (4.8, .25, .3)], .2), .5 * drop(440, 880, .02, .06, .06)),
    "blip-princess":  lambda: voice(.060, [587, 587, 523], "ie", .78, breath=.02, attack=.005, release=.025),
    "blip-orrin":     lambda: cut(blow(whistle, "a5 c6", .03), .09),
    "blip-sorvik":    lambda: voice(.075, [262, 330], "aa", .95, .45, attack=.004, release=.03),
    "blip-slime":     lambda: notes(jelly, "d5", .06, .11),
    "blip-yvrett":    lambda: voice(.110, [349, 311, 349, 330], "oeo", .95, .12, breath=.1, attack=.010, release=.04),
    "blip-vorn":      lambda: cut(blow(bassoon, "f3 a3", .05), .12),
    "blip-duskvane":  lambda: layers(voice(.085, [147, 131], "uu", 1.1, breath=.3, release=.04), .9 * voice(.085, [220, 247], "uu", 1.1, breath=.3, release=.04)),
    "blip-cogwyn":    lambda: layers(.7 * k["j"](), after(.03, notes(xylophone, "f5", .05, .06))),
    "blip-grimthorn": lambda: notes(spinet, "a4", .06, .10),
    "blip-velloquet": lambda: voice(.080, [175, 165], "mm", .85, breath=.02, attack=.010, release=.035),
    "blip-emberfell": lambda: layers(*[after(i * .036, voice(.032, [294, 311], "ie", 1.0, .1, attack=.005, release=.014)) for i in range(3)]),
    "blip-blubmere":  lambda: layers(voice(.110, [87, 110], "oa", 1.4, .15, attack=.012, release=.05), .6 * after(.05, drop(200, 420, .02, .06, .06))),
    "blip-wispwane":  lambda: cut(blow(hum, "c5 d5", .06), .14),
    "blip-owl":       lambda: cut(blow(ocarina, "f5", .08), .12),
    "blip-wood":      lambda: layers(struck(196, .09, [(1, .7, 1), (2.3, .8, .7), (4.1, .4, .4)], .3), .4 * creak(.09, [110, 160], 15)),
    "blip-fish":      lambda: voice(.16, [147, 131, 98], "aou", 1.0, .6, attack=.006, release=.04),
    "blip-dog":       lambda: voice(.13, [147, 262, 131], "uau", 1.15, .5, breath=.12, attack=.004, release=.05),

    # A message on a telephone
    "message":        lambda: layers(notes(marimba, "c6 a5 c6", .09, .4), .12 * swell(hiss(.2, 140, 420, 74) * (1 + np.sign(np.sin(clock(.2) * 300))), .01, .03)),

    # What is written in the comics
    "pop-1":          lambda: drop(280, 820, .022, .075, .10),
    "pop-2":          lambda: drop(360, 1080, .018, .065, .09),
    "pop-3":          lambda: layers(drop(220, 640, .025, .09, .11), .2 * tap(.04, 800, 3000, .03)),
    "zzz":            lambda: layers(k["z"](), after(.75, .3 * slide(.35, [349, 523, 440], .12, .15))),
    "dong":           lambda: layers(notes(chime, "f4", .1, 2.0), .5 * notes(chime, "c5", .1, 1.6), .3 * notes(chime, "f5", .1, 1.2), .3 * notes(chime, "f3", .1, 2.0), .2 * k["k"]()),
    "pling":          lambda: notes(music_box, "a6", .1, .8),
    "bam":            lambda: layers(boom(230, 73, .35), 1.2 * struck(262, .2, [(1, .7, 1), (2.3, .8, .6), (4.1, .4, .4)], .5)),
    "boing":          lambda: layers(notes(jelly, "c5", .1, .8), .6 * after(.02, notes(jelly, "f5", .1, .7)), .5 * slide(.3, [349, 698, 587], .01, .2, .4)),
    "tada":           lambda: layers(blow(horn, "c4", .07), after(.12, layers(blow(horn, "f4", .5), .8 * blow(horn, "a4", .5), .7 * blow(horn, "c5", .5), k["c"](), .6 * k["k"]()))),
    "clink":          lambda: layers(1.5 * k["u"](), after(.06, struck(2093, .3, [(1, .15, 1), (1.5, .08, .7)]))),
    "wheee":          lambda: slide(1.0, [1047, 1175, 880, 698, 523, 349, 262], .05, .15, .2),
    "stamp":          lambda: layers(.3 * k["r"](), after(.09, 1.1 * drop(170, 70, .02, .2, .17)), after(.09, tap(.08, 300, 1800, .06)), after(.2, .3 * creak(.1, [120, 80], 14))),
    "slurp":          lambda: layers(slide(.42, [131, 147, 220, 523], .06, .03, .4) * (1 + .7 * np.sin(clock(.42) * 170)), .3 * swell(hiss(.42, 500, 2600, 75), .2, .03), after(.42, .9 * k["d"]())),
    "splash":         lambda: layers(.9 * swell(hiss(.5, 500, 4500, 76), .006, .42), .8 * drop(260, 110, .04, .2, .18), *[after(.2 + i * .075, (.9 - .12 * i) * k["d" if i % 2 else "D"]()) for i in range(5)]),
    "plop":           lambda: layers(drop(392, 1175, .04, .16, .15), .2 * tap(.04, 500, 2000, .03)),
    "foomp":          lambda: layers(1.6 * whoosh(.2, 350, 1300, 77), after(.1, .8 * drop(196, 73, .035, .3, .24)), after(.1, .5 * tap(.2, 200, 1100, .16)), after(.2, .4 * grains(.25, 1500, 5000, 9, 78, .02))),
    "glug":           lambda: layers(*[after(t, drop(a, b, .045, .14, .13)) for t, a, b in ((0, 392, 784), (.16, 330, 659), (.36, 392, 784), (.5, 294, 587))]),
    "squeeze":        lambda: layers(slide(.3, [587, 880, 784], .04, .06, .35) * (1 + .2 * np.sin(clock(.3) * 210)), after(.3, .8 * k["d"]()), after(.39, .7 * k["D"]()), after(.46, .5 * k["d"]())),
    "doorbell":       lambda: layers(notes(chime, "a5", .1, 1.0), after(.42, notes(chime, "f5", .1, 1.6))),
}

# Monsters with a trick
SOUNDS |= {
    "pincushion-idle":   lambda: layers(voice(.26, [330, 300, 340], "umu", .95, .2), .3 * grains(.2, 3000, 7000, 6, 201, .02)),
    "pincushion-attack": lambda: layers(voice(.2, [330, 460], "ui", .95, .3), *[after(.16 + i * .035, .5 * cut(pizzicato(587 + 120 * i, .12), .12)) for i in range(4)]),
    "pincushion-hurt":   lambda: layers(voice(.22, [420, 560, 380], "uiu", .95, .25), .4 * cut(pizzicato(880, .2), .2)),
    "pincushion-death":  lambda: layers(voice(.5, [460, 380, 240], "iuo", .95, .3, release=.2), *[after(.3 + .07 * i, .45 * cut(pizzicato(988 - 110 * i, .15), .15)) for i in range(5)]),
    "bouncer-idle":      lambda: layers(voice(.4, [98, 110, 92], "mom", 1.3, .15, attack=.06), .3 * swell(hiss(.3, 200, 900, 202), .08, .15)),
    "bouncer-attack":    lambda: layers(voice(.28, [105, 140, 98], "oam", 1.3, .25), after(.2, 1.1 * drop(190, 70, .03, .22, .18)), after(.2, .6 * swell(hiss(.2, 250, 1300, 203), .004, .16))),
    "bouncer-hurt":      lambda: layers(.9 * swell(hiss(.24, 250, 1500, 204), .006, .2), voice(.24, [130, 165, 120], "ou", 1.3, .2)),
    "bouncer-death":     lambda: layers(voice(.6, [165, 140, 98, 73], "oaom", 1.3, .2, release=.25), after(.3, .8 * swell(hiss(.6, 300, 2600, 205), .1, .45))),
    "sheep-idle":        lambda: voice(.5, [330, 345, 330, 300], "eae", .95, .1, attack=.03, release=.12) * (1 + .55 * np.sin(clock(.5) * 56)),
    "sheep-attack":      lambda: layers(voice(.24, [370, 440, 392], "eae", .95, .25) * (1 + .5 * np.sin(clock(.24) * 62)), after(.2, drop(240, 110, .02, .14, .12))),
    "sheep-hurt":        lambda: voice(.28, [440, 523, 415], "eie", .95, .15) * (1 + .5 * np.sin(clock(.28) * 66)),
    "sheep-death":       lambda: voice(.75, [440, 392, 330, 247], "eaeo", .95, .15, release=.3) * (1 + .5 * np.sin(clock(.75) * 48)),
    "doll-idle":         lambda: layers(struck(440, .08, [(1, .7, 1), (2.3, .7, .7), (4.1, .3, .4)], .3), after(.12, struck(392, .08, [(1, .7, 1), (2.3, .7, .7), (4.1, .3, .4)], .3)), after(.14, .6 * voice(.14, [523, 587], "ui", .8))),
    "doll-attack":       lambda: layers(whoosh(.16, 500, 1900, 206), after(.14, 1.2 * struck(294, .12, [(1, .7, 1), (2.3, .8, .7), (4.1, .4, .4)], .4)), after(.04, .5 * voice(.14, [523, 698], "ai", .8))),
    "doll-hurt":         lambda: layers(struck(349, .1, [(1, .7, 1), (2.3, .7, .7), (4.1, .3, .4)], .4), after(.05, voice(.16, [698, 784, 523], "oio", .8))),
    "doll-open":         lambda: layers(.7 * creak(.3, [60, 120, 200], 207), after(.28, drop(260, 820, .02, .1, .11)), after(.36, notes(xylophone, "f5 a5 c6", .07, .3))),
    "doll-death":        lambda: layers(voice(.4, [698, 523, 330], "iou", .8, release=.15), *[after(.25 + .09 * i, (1 - .15 * i) * struck(440 - 40 * i, .08, [(1, .7, 1), (2.3, .7, .7), (4.1, .3, .4)], .3)) for i in range(5)]),
    "cuckoo-idle":       lambda: layers(k["W"](), after(.16, .8 * k["w"]())),
    "cuckoo-aim":        lambda: layers(.4 * k["r"](), after(.12, .4 * k["r"]()), after(.24, .5 * k["W"]())),
    "cuckoo-attack":     lambda: layers(blow(ocarina, "d6 a#5", .16, .15), after(.34, .9 * whoosh(.2, 350, 1500, 208)), after(.36, .8 * drop(196, 330, .03, .14, .12))),
    "cuckoo-hurt":       lambda: layers(struck(262, .12, [(1, .7, 1), (2.3, .8, .7), (4.1, .4, .4)], .4), after(.04, notes(jelly, "a5", .1, .35))),
    "cuckoo-death":      lambda: layers(blow(ocarina, "d6 a#5 a5 f5", .13, .1), after(.3, notes(jelly, "c5", .1, .5)), after(.5, 1.1 * boom(170, 70, .25)), after(.55, .5 * k["r"]())),
    "knitter-idle":      lambda: layers(*[after(.085 * i, (.9 if i % 2 else .6) * k["w" if i % 2 else "W"]()) for i in range(4)]),
    "knitter-attack":    lambda: layers(*[after(.05 * i, .6 * k["w" if i % 2 else "W"]()) for i in range(7)], after(.34, notes(kalimba, "f5 a5 c6", .06, .5))),
    "knitter-hurt":      lambda: layers(voice(.24, [523, 659, 494], "iei", .88, .1), .5 * k["w"]()),
    "knitter-death":     lambda: layers(voice(.6, [587, 494, 392, 262], "ieou", .88, .12, release=.22), after(.5, .6 * k["W"]()), after(.6, .5 * k["w"]())),
    "potlid-idle":       lambda: layers(struck(523, .14, [(1, .5, 1), (2.41, .5, .8), (3.9, .3, .5)], .3), after(.16, struck(587, .12, [(1, .5, 1), (2.41, .5, .8)], .3))),
    "potlid-attack":     lambda: layers(whoosh(.16, 500, 2200, 211), after(.14, struck(392, .3, [(1, .6, 1), (2.41, .6, .9), (3.9, .4, .6), (5.6, .2, .4)], .4))),
    "potlid-block":      lambda: struck(698, .5, [(1, .5, 1), (2.41, .5, 1), (3.9, .35, .8), (5.6, .2, .6)], .3) * (1 + .3 * np.sin(clock(.5) * 60)),
    "potlid-hurt":       lambda: layers(struck(330, .16, [(1, .6, 1), (2.41, .5, .6)], .4), after(.04, voice(.2, [392, 466, 349], "uou", .95))),
    "potlid-death":      lambda: layers(voice(.4, [440, 349, 247], "oua", .95, release=.15), *[after(.3 + .12 * i - .01 * i * i, (1 - .13 * i) * struck(587 - 20 * i, .16, [(1, .5, 1), (2.41, .5, .8), (3.9, .3, .5)], .3)) for i in range(6)]),
    "teapot-idle":       lambda: layers(k["u"](), after(.12, .7 * k["u"]()), .25 * swell(hiss(.3, 900, 3200, 210), .1, .15)),
    "teapot-hurt":       lambda: layers(struck(1047, .2, [(1, .5, 1), (2.7, .4, .6)], .3), after(.03, .6 * voice(.2, [392, 466, 370], "uou", 1.0))),
    "teapot-death":      lambda: layers(struck(880, .3, [(1, .5, 1), (2.7, .4, .6)], .3), after(.15, voice(.4, [440, 330, 220], "ouo", 1.0, release=.2)), after(.35, .9 * swell(hiss(.4, 500, 4000, 209), .006, .3)), after(.45, .7 * k["d"]())),
}

# Steps: no two feet come down alike. The pitch is a factor; what is fixed at a seed changes with `i`.
STEPS = {
    "stone":  lambda i, p: layers(.6 * tap(.08, 250 * p, 1300 * p, .06, 1 + i), .5 * drop(190 * p, 120 * p, .01, .08, .06)),
    "wood":   lambda i, p: layers(struck(262 * p, .09, [(1, .7, 1), (2.3, .7, .7), (4.1, .3, .4)], .3), .15 * tap(.05, 500, 2200, .03, 1 + i)),
    "carpet": lambda i, p: layers(.5 * swell(hiss(.11, 120 * p, 600 * p, 3 + i), .012, .08), .6 * drop(120 * p, 80 * p, .02, .1, .08)),
    "grass":  lambda i, p: layers(.35 * grains(.13, 1500 * p, 5500, 18, 4 + 20 * i), .25 * tap(.08, 200, 800 * p, .06, 1 + i)),
    "tiles":  lambda i, p: layers(struck(523 * p, .06, [(1, .5, 1), (2.7, .6, .6), (5.1, .25, .3)], .25), .35 * tap(.05, 900, 3500, .035, 1 + i), .25 * after(.035 + .006 * i, drop(700 * p, 1150 * p, .01, .03, .03))),
    "paper":  lambda i, p: layers(.35 * grains(.12, 1400, 5000 * p, 9, 15 + 20 * i, .016), .3 * tap(.07, 350, 1300, .05, 1 + i), .3 * drop(170 * p, 120 * p, .01, .08, .06)),
    "metal":  lambda i, p: layers(struck(349 * p, .16, [(1, .5, 1), (2.41, .5, .8), (3.9, .35, .5), (5.6, .15, .3)], .3), .4 * drop(150 * p, 100 * p, .01, .08, .07)),
    "tatami": lambda i, p: layers(.3 * swell(hiss(.10, 900 * p, 3200 * p, 6 + i), .012, .07), .5 * drop(150 * p, 110 * p, .01, .09, .07)),
    "paws":   lambda i, p: layers(.5 * tap(.05, 500 * p, 2200 * p, .035, 1 + i), .35 * after(.028, tap(.04, 700 * p, 2600 * p, .025, 11 + i)), .3 * drop(260 * p, 180 * p, .01, .05, .04)),
    "heavy":  lambda i, p: layers(.9 * drop(150 * p, 78 * p, .02, .2, .16), .5 * tap(.12, 180 * p, 900 * p, .09, 1 + i), .25 * after(.05, grains(.12, 500, 2400, 7, 50 + i, .014))),
    "wet":    lambda i, p: layers(.6 * drop(300 * p, 620 * p, .025, .08, .07), .35 * swell(hiss(.09, 500 * p, 2400 * p, 30 + i), .006, .07)),
}
SOUNDS |= {f"step-{floor}{f'-{i + 1}' if i else ''}": lambda one=one, i=i, p=p: one(i, p)
           for floor, one in STEPS.items() for i, p in enumerate((1, 1.08, .94, 1.03))}

# A hero who is chosen says so: two syllables, and a tine that tells it from talk
SOUNDS |= {f"choose-{who}": lambda who=who: layers(SOUNDS[f"blip-{who}"](), after(.085, .8 * SOUNDS[f"blip-{who}"]()), .3 * notes(kalimba, "c5 f5", .085, .3))
           for who in ("quib", "zendri", "tessik", "mirelle", "pellin", "princess", "orrin", "sorvik", "slime", "yvrett")}

LOOPS = {"gear-idle": 41984, "gear-move": 20992}       # samples: four beats of the ratchet, and two
SOFT = ("select", "step-", "creak", "land", "blip-", "tick", "slide", "page", "mark", "shadow-step", "gear-idle", "gear-move")     # heard so often that they stay 6 dB below the others


def perform(name):
    sound = SOUNDS[name]()
    loud = np.flatnonzero(np.abs(sound) > np.abs(sound).max() * .003)
    sound = sound[max(loud[0] - 20, 0):loud[-1] + 1]
    if name in LOOPS:
        sound = np.pad(sound, (0, max(LOOPS[name] - len(sound), 0)))[:LOOPS[name]]
    sound = np.fft.irfft(np.fft.rfft(sound) * (np.fft.rfftfreq(len(sound), 1 / RATE) > 30), len(sound))
    sound = swell(sound, .0008, min(.02, len(sound) / RATE / 4))
    goal = -21 if name.startswith(SOFT) else -15
    for _ in range(3):      # rounding the peaks costs a little loudness
        sound = recording.tame(sound * 10 ** ((goal - recording.punch(sound)) / 20))
    return sound


# How loud a sound is heard in the game, in LUFS over 0.4 s; the music is at -20. The first one that fits holds.
WEIGHTS = [
    (-18.8, r"mine|cube|flash|boss-beaten|stomper-attack"),
    (-20.0, r"hit.*"),
    (-26.5, r".*-idle|gear-move|cuckoo-aim|combo-ready|choose-.*|claim.*"),
    (-30.0, r"step-.*|blip-.*|select|tick|mark|page|land|shadow-step|creak"),
    (-21.5, r".*-attack|strike.*|mallet|claw|glove|broom|umbrella|spikes|squash|turret(-burst)?|tentacle|fire|wave|special|combo|push|goo|rebound|horn"),
    (-23.5, r".*"),
]


def volume(name, sound):
    """What content/sounds/ should say of it. The game plays sounds 6 dB softer, on both sides."""
    heard = np.repeat(np.atleast_2d(sound)[:1], 2, 0) / 2
    loudest = -.691 + 10 * np.log10(recording.windows(np.pad(heard, ((0, 0), (17640, 17640))), .4, .01).max())
    goal = next(goal for goal, names in WEIGHTS if re.fullmatch(names, name))
    return round(10 ** ((goal - loudest) / 20) * 20) / 20
