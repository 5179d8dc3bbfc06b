"""Room, loudness and files: what turns notes into a recording."""
import pathlib
import shutil
import subprocess
import tempfile
import wave

import numpy as np

from instruments import RATE


def room(seconds=1.25, seed=11):
    """The answer of a small wooden room, left and right: a few early echoes, then a tail whose highs die first."""
    rng = np.random.default_rng(seed)
    n = int(seconds * 1.3 * RATE)
    t = np.arange(n) / RATE
    pitch = np.fft.rfftfreq(n, 1 / RATE)
    sides = []
    for _ in range(2):
        tail = np.zeros(n)
        edges = [180, 400, 900, 2000, 4200, 8000]
        for low, high, share in zip(edges, edges[1:], [.9, 1, .95, .75, .45]):
            noise = np.fft.rfft(rng.standard_normal(n)) * ((pitch >= low) & (pitch < high))
            tail += np.fft.irfft(noise, n) * np.exp(-6.9 * t / (seconds * share)) * (1 if low < 2000 else .6)
        tail *= 1 - np.exp(-t / .012)
        tail = np.concatenate([np.zeros(int(.014 * RATE)), tail])[:n]
        tail /= np.sqrt(np.sum(tail ** 2))
        for _ in range(6):
            tail[int(rng.uniform(.008, .045) * RATE)] += rng.uniform(.06, .16) * rng.choice([-1, 1])
        sides.append(tail)
    return np.array(sides)


def reverberate(sound, answer):
    """Sound and answer in one circle: whatever rings past the end comes back at the beginning."""
    n = sound.shape[-1]
    return np.fft.irfft(np.fft.rfft(sound, n) * np.fft.rfft(answer[:, :n], n), n)


def brighten(sound, decibels=3, above=2800):
    """A little air on top."""
    pitch, gain = np.fft.rfftfreq(sound.shape[-1], 1 / RATE) / above, 10 ** (decibels / 20)
    return np.fft.irfft(np.fft.rfft(sound) * np.sqrt((1 + (gain * pitch) ** 2) / (1 + pitch ** 2)), sound.shape[-1])


def heard(sound):
    """The power that reaches the ear, sample by sample: the two filters of ITU-R BS.1770."""
    n = np.shape(sound)[-1]
    turn = 1j * np.tan(np.pi * np.fft.rfftfreq(n, 1 / RATE) / RATE)
    head, low = turn / np.tan(np.pi * 1681.97 / RATE), turn / np.tan(np.pi * 38.135 / RATE)
    curve = (1.5849 * head ** 2 + 1.7797 * head + 1) / (head ** 2 + 1.4141 * head + 1)
    curve = curve * low ** 2 / (low ** 2 + 1.9987 * low + 1)
    return np.sum(np.fft.irfft(np.fft.rfft(np.atleast_2d(sound)) * curve, n) ** 2, axis=0)


def windows(sound, seconds, step):
    size, total = int(seconds * RATE), np.concatenate([[0], np.cumsum(heard(sound))])
    starts = np.arange(0, max(len(total) - 1 - size, 0) + 1, int(step * RATE))
    return (total[np.minimum(starts + size, len(total) - 1)] - total[starts]) / size + 1e-12


def punch(sound):
    """How loud a short sound is: its strongest 0.15 s."""
    return -.691 + 10 * np.log10(windows(sound, .15, .005).max())


def loudness(sound):
    """How loud a piece is, in LUFS: blocks of 0.4 s, silence left out."""
    blocks = windows(sound, .4, .1)
    blocks = blocks[blocks > 10 ** (-6.93)]
    if not len(blocks):
        return -99.0
    blocks = blocks[blocks > blocks.mean() / 10]
    return -.691 + 10 * np.log10(blocks.mean())


def tame(sound, knee=.62, top=.86):
    """Rounds the few highest peaks; everything below the knee stays as it is."""
    size = np.abs(sound)
    over = np.maximum(size - knee, 0) / (top - knee)
    return np.where(size > knee, np.sign(sound) * (knee + (top - knee) * np.tanh(over)), sound)


def save(sound, path, quality):
    """Ogg Vorbis through oggenc; the file has exactly as many samples as the sound. False if it sounds like that already."""
    sound = np.atleast_2d(sound)
    noise = np.random.default_rng(5).uniform(-.5, .5, sound.shape) / 32768
    data = (np.clip(sound + noise, -1, 1) * 32767).astype("<i2").T.tobytes()
    with tempfile.TemporaryDirectory() as folder:
        work, made = pathlib.Path(folder) / "sound.wav", pathlib.Path(folder) / "sound.ogg"
        with wave.open(str(work), "wb") as file:
            file.setparams((len(sound), 2, RATE, 0, "NONE", ""))
            file.writeframes(data)
        subprocess.run(["oggenc", "-Q", "-q", str(quality), "-s", "1", "-o", str(made), str(work)], check=True)
        if path.exists() and same(load(path), load(made)):
            return False
        shutil.copyfile(made, path)
        return True


def same(one, other):
    """Other machines round differently; nobody hears that."""
    return one.shape == other.shape and np.abs(one - other).max() < .002


def load(path):
    data = subprocess.run(["oggdec", "-Q", "-o", "-", str(path)], check=True, capture_output=True).stdout
    return np.frombuffer(data[44:], "<i2").reshape(-1, data[22]).T / 32768      # a WAV file: its head is 44 bytes, byte 22 says mono or stereo
