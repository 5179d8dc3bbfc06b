"""What `render` does: each name is a score or an effect."""
import argparse
import multiprocessing
import os

import numpy as np

import check
import recording
from effects import EFFECTS, SOUNDS, volume
from effects import perform as perform_effect
from instruments import RATE
from music import MUSIC, perform
from score import Piece, all_scores


def render(name):
    """Says how it turned out, and whether the file in content/ is another one now."""
    if name in SOUNDS:
        sound = perform_effect(name)
        is_new = recording.save(sound, EFFECTS / f"{name}.ogg", 4)
        loud, advice = recording.punch(sound), f", volume {volume(name, sound):.2f}"
    else:
        sound = perform(Piece(name))
        is_new = recording.save(sound, MUSIC / f"{name}.ogg", 3)
        loud, advice = recording.loudness(sound), ""
    print(f"{name:20}{sound.shape[-1] / RATE:7.2f} s{loud:7.1f} LUFS, peak {np.abs(sound).max():.2f}{advice}{', new' if is_new else ''}", flush=True)
    return is_new


if __name__ == "__main__":
    reader = argparse.ArgumentParser(prog="studio/render", description="Renders music and sounds into content/. Files that sound as before stay untouched.")
    reader.add_argument("names", nargs="*", metavar="name", help="a score in studio/scores/ or a sound in studio/effects.py; without any, all of them")
    reader.add_argument("--check", action="store_true", help="render nothing, listen with numbers to the music that is there")
    given = reader.parse_args()
    for name in given.names:
        if name not in SOUNDS and name not in all_scores():
            reader.error(f"there is neither a score nor a sound called {name}")
    wanted = given.names or [*all_scores(), *SOUNDS]
    scores = [name for name in wanted if name not in SOUNDS]
    for piece in map(Piece, scores):        # mistakes in a score show before anything is rendered
        for complaint in check.complaints(piece):
            print(f"{piece.name} {complaint}")
    if given.check:
        check.listen(scores)
    else:
        with multiprocessing.Pool(os.cpu_count()) as pool:
            changed = sum(pool.imap_unordered(render, wanted))
        print(f"{changed} of {len(wanted)} sound different from before")
