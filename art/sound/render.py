#!/usr/bin/python3
"""Renders scores to Vorbis: ./render.py [scores/City_01.txt ...]  (all without arguments)

Each part is played dry by FluidSynth (drums by the small synthesis below), brought to the
level its score asks for, placed in one room and mixed to -20 LUFS.
"""
import glob, os, struct, subprocess, sys, tempfile
import numpy as np
from dsp import RATE, band, convolve, highpass, kweight, loudness, lowpass, room, shape
from score import VOICES, Note, Score

FONT = '/usr/share/sounds/sf2/FluidR3_GM.sf2'
HERE = os.path.dirname(os.path.abspath(__file__))
TARGET = -20.0


def midi(notes, program, kind, seconds):
    """A MIDI file whose tick is a millisecond."""
    ev = [(0, 0, bytes([0xC0, program])), (0, 1, bytes([0xB0, 7, 110])), (0, 1, bytes([0xB0, 11, 110]))]
    known = habits(program, kind, {n.pitch for n in notes}) if kind != 'probe' else {}
    for n in notes:
        off, early = known.get(n.pitch, (0, 0))
        slur = 0 if n.last or kind not in ('held', 'pad') else 0.07 if kind == 'held' else 0.25
        if slur and any(m.pitch == n.pitch and 0 < m.sec - n.sec < n.end - n.sec + 0.1 for m in notes):
            slur = -0.02  # the same note again needs a new tongue
        a = int(max(0, n.sec - early) * 1000)
        b = int(max(n.end - early + slur, n.sec + 0.08) * 1000)
        vel = int(min(126, max(20, n.vel * 10 ** (-off / 40))))
        ev += [(a, 4, bytes([0x90, n.pitch, vel])), (b, 2, bytes([0x80, n.pitch, 0]))]
        if kind in ('held', 'pad') and b - a > 600:  # swell and fade of a breath
            low, top = (50, 100) if kind == 'pad' else (84, 116)
            for i in range(17):
                x = i / 16
                v = low + (top - low) * np.sin(np.pi * min(1, x * 1.12 + 0.06)) ** 0.7
                ev.append((int(a + (b - a) * x * 0.98), 3, bytes([0xB0, 11, int(v)])))
        elif kind == 'held':
            ev.append((a, 3, bytes([0xB0, 11, 100])))
    ev.append((int(seconds * 1000), 9, bytes([0xB0, 64, 0])))
    ev.sort(key=lambda e: e[:2])
    data, now = bytearray(b'\x00\xff\x51\x03' + struct.pack('>I', 500000)[1:]), 0
    for t, _, msg in ev:
        d, now = t - now, t
        var = [d & 127]
        while d := d >> 7:
            var.insert(0, 128 | d & 127)
        data += bytes(var) + msg
    data += b'\x00\xff\x2f\x00'
    return b'MThd' + struct.pack('>IHHH', 6, 0, 1, 500) + b'MTrk' + struct.pack('>I', len(data)) + data


def played(notes, program, kind, seconds):
    with tempfile.TemporaryDirectory() as d:
        open(d + '/a.mid', 'wb').write(midi(notes, program, kind, seconds))
        subprocess.run(
            [
                'fluidsynth',
                '-niq',
                '-R',
                '0',
                '-C',
                '0',
                '-g',
                '0.5',
                '-r',
                str(RATE),
                '-T',
                'raw',
                '-O',
                'float',
                '-F',
                d + '/a.raw',
                FONT,
                d + '/a.mid',
            ],
            check=True,
            capture_output=True,
        )
        return np.fromfile(d + '/a.raw', np.float32).reshape(-1, 2).astype(float)


def habits(program, kind, pitches):
    """How much louder than the middle each note of a sampled voice is (dB), and how much
    earlier its player must begin to be in time (s)."""
    pitches, gap = sorted(pitches), 2.0
    notes = [
        Note(
            part='', start=0, beats=1, pitch=p, vel=66, where='', last=False, sec=0.3 + i * gap, end=0.3 + i * gap + 1.4
        )
        for i, p in enumerate(pitches)
    ]
    x = shape(played(notes, program, 'probe', len(pitches) * gap + 1), kweight)
    loud, early = [], []
    for n in notes:
        y = (x[int(n.sec * RATE) : int((n.sec + 1.2) * RATE)] ** 2).sum(1)
        env = np.sqrt(np.convolve(y, np.ones(1764) / 1764, 'same'))
        loud.append(10 * np.log10(y.mean() + 1e-12))
        early.append(0 if kind == 'pluck' else min(0.16, 0.6 * np.argmax(env > env.max() * 0.5) / RATE))
    mid = np.median(loud)
    even = 0.15 if kind == 'pluck' else 0.8  # a plucked note is as loud as its attack
    return {p: (np.clip(l - mid, -5, 5) * even, e) for p, l, e in zip(pitches, loud, early)}


def reed(notes, seconds):
    """A soft reed pipe. A phrase is one breath: the pitch glides from note to note, the tongue
    only dips the tone, vibrato grows on long notes."""
    rng, out = np.random.default_rng(5), np.zeros((int(seconds * RATE) + 2 * RATE, 1))

    def soft(x, ms):  # smoothed over some milliseconds
        half = int(RATE * ms / 2000)
        win = np.hanning(2 * half + 1)
        y = np.pad(x, half, mode='edge')
        n = 1 << int(np.ceil(np.log2(len(y) + len(win))))
        return np.fft.irfft(np.fft.rfft(y, n) * np.fft.rfft(win / win.sum(), n), n)[2 * half : 2 * half + len(x)]

    phrases = []
    for n in sorted(notes, key=lambda n: n.start):
        if phrases and abs(phrases[-1][-1].start + phrases[-1][-1].beats - n.start) < 1e-6 and not phrases[-1][-1].last:
            phrases[-1].append(n)
        else:
            phrases.append([n])
    for ph in phrases:
        a, end = max(0, ph[0].sec - 0.03), ph[-1].end
        t = np.arange(int((end - a + 0.25) * RATE)) / RATE
        tone, loud, depth, tongue = (np.zeros(len(t)) for _ in range(4))
        for i, n in enumerate(ph):
            u = t - (n.sec - a if i else 0)
            here, long = u >= 0, (ph[i + 1].sec if i + 1 < len(ph) else end) - n.sec
            x = np.clip(u / long, 0, 1)
            tone[here] = n.pitch
            loud[here] = ((n.vel - 64) * 0.16 + min(2.5, long) * (np.sin(np.pi * x**0.8) - 0.6))[here]
            depth[here] = (13 * np.clip((u - 0.4) / 0.6, 0, 1) * (long > 0.7))[here]
            if i:
                again = n.pitch == ph[i - 1].pitch
                tongue += (0.8 if again else 0.22) * np.exp(-((u / (0.03 if again else 0.02)) ** 2))
        drift = soft(rng.standard_normal(len(t)), 400) * 100
        beat = 2 * np.pi * np.cumsum(4.8 + 0.01 * drift) / RATE
        wave = soft(depth, 80) * np.sin(beat)
        cents = 100 * soft(tone, 55) + wave + np.clip(drift, -4, 4) - 35 * np.exp(-t / 0.05)
        hz = 440 * 2 ** ((cents - 6900) / 1200)
        amp = 10 ** ((soft(loud, 90) + 0.05 * wave) / 20) * (1 - np.clip(tongue, 0, 0.85))
        amp *= (
            np.sin(np.clip(t / 0.09, 0, 1) * np.pi / 2) ** 2
            * np.cos(np.clip((t - (end - a)) / 0.16, 0, 1) * np.pi / 2) ** 2
        )
        phase, y = 2 * np.pi * np.cumsum(hz) / RATE, np.zeros(len(t))
        for k in range(1, 17):
            f = k * hz
            body = (1 + 0.5 * np.exp(-(((f - 850) / 350) ** 2))) / (1 + (f / 1500) ** 2) ** 0.9
            y += np.sin(k * phase + 2.1 * k * k) * body / k**0.8 * (1 if k % 2 else 0.5) * amp ** (1 + 0.12 * (k - 1))
        air = shape(rng.standard_normal((len(t), 1)), band(500, 2800))[:, 0]
        y += air * amp * (0.012 + 0.03 * np.exp(-t / 0.06))
        i = int(a * RATE)
        out[i : i + len(y), 0] += y[: len(out) - i]
    return np.repeat(out, 2, axis=1) * 0.2


def skin(hz, stroke, rng):
    """One stroke on a skin drum: a few membrane modes with a falling pitch, and the hand."""
    t = np.arange(int(RATE * 1.4)) / RATE
    life = {1: 0.34, 2: 0.10, 3: 0.06}[stroke]
    x = np.zeros(len(t))
    for ratio, amp in ((1, 1), (1.594, 0.42), (2.136, 0.24), (2.653, 0.12)):
        amp = amp if stroke == 1 else {1: 0.35}.get(ratio, amp * 1.6)
        bend = hz * ratio * (t + 0.018 * 0.16 * (1 - np.exp(-t / 0.018)))
        x += amp * np.sin(2 * np.pi * bend) * np.exp(-t / (life / ratio**0.8))
    hand = shape(rng.standard_normal((len(t), 1)), band(350, 1800 if stroke == 1 else 3200))[:, 0]
    x += (0.05 if stroke == 1 else 0.16) * hand * np.exp(-t / 0.014)
    return x * np.minimum(1, t / 0.0025)


def drummed(notes, part, seconds):
    rng, out = np.random.default_rng(3), np.zeros((int(seconds * RATE) + 2 * RATE, 2))
    base = {'frame': 104, 'bigdrum': 68}[part]
    for n in notes:
        hit = skin(base * rng.uniform(0.985, 1.015) * (1 if n.pitch == 1 else 1.9), n.pitch, rng)
        a = max(0, int(n.sec * RATE))
        out[a : a + len(hit)] += (hit * (n.vel / 100) ** 1.6 * {1: 1, 2: 0.5, 3: 0.3}[n.pitch])[:, None]
    return out


def render(path):
    s, name = Score(path), os.path.basename(path)[:-4]
    size = int(s.length * RATE)
    dry, wet = np.zeros((size, 2)), np.zeros((size, 2))
    for part, opt in s.parts.items():
        program, kind, _, _, warm, lift = VOICES[part]
        notes = [n for n in s.notes if n.part == part]
        if program is None:
            x = drummed(notes, part, s.length) if kind == 'drum' else reed(notes, s.length)
        else:
            x = played(notes, program, kind, s.length + 1)
        x = np.vstack([x, np.zeros((max(0, size - len(x)), 2))])[:size]
        x = shape(
            x,
            lambda f: lowpass(warm, 1)(f)
            * highpass(45 if kind == 'drum' else 60)(f)
            * 10 ** (lift / 20 / (1 + (1400 / np.maximum(f, 1)) ** 2)),
        )
        x *= 10 ** ((opt['level'] - 24 - loudness(x)) / 20)
        a = (opt.get('pan', 0) / 100 + 1) * np.pi / 4
        mid = x.mean(1, keepdims=True)
        x = (0.35 * x + 0.65 * mid) * [np.cos(a) * 2**0.5, np.sin(a) * 2**0.5]
        dry += x
        wet += x * 10 ** (opt.get('room', -9) / 20)
    mix = dry + convolve(shape(wet, highpass(160)), room())
    mix = ride(shape(mix, lambda f: highpass(32)(f) * 10 ** (0.15 / (1 + (2200 / np.maximum(f, 1)) ** 2))))
    fade = int(RATE * 1.2)
    mix[-fade:] *= (np.cos(np.linspace(0, np.pi, fade)) * 0.5 + 0.5)[:, None]
    mix[:441] *= np.linspace(0, 1, 441)[:, None]
    mix *= 10 ** ((TARGET - loudness(mix)) / 20)
    peak = np.abs(mix).max()
    if peak > 0.84:  # rare: round the tops by a short dip
        env = np.abs(mix).max(1)
        need = np.minimum(1, 0.84 / np.maximum(env, 1e-9))
        hop = 64
        low = np.minimum.reduceat(need, np.arange(0, size, hop))
        low = np.minimum.reduce([np.roll(low, k) for k in range(-8, 9)])
        low = np.convolve(np.pad(low, 8, mode='edge'), np.hanning(17) / np.hanning(17).sum(), 'valid')
        mix *= np.interp(np.arange(size), np.arange(len(low)) * hop + hop / 2, low)[:, None]
    save(mix, f'{OUT}/{name[:-3]}/{name}.ogg', s.head['title'])
    print(f'{name}: {size / RATE:.1f} s, {s.bars} bars, peak before rounding {20 * np.log10(peak):.1f} dB')


def ride(mix):
    """A slow hand on the fader: soft passages up, loud ones down, at most 3 dB."""
    hop = RATE // 10
    p = (shape(mix, kweight)[: len(mix) // hop * hop] ** 2).reshape(-1, hop, 2).mean(1).sum(1)
    win = np.hanning(61) / np.hanning(61).sum()
    level = 10 * np.log10(np.convolve(np.pad(p, 30, mode='reflect'), win, 'valid') + 1e-12)
    gain = np.clip((np.median(level) - level) * 0.55, -3, 3)
    gain = np.convolve(np.pad(gain, 15, mode='edge'), np.hanning(31) / np.hanning(31).sum(), 'valid')
    return mix * 10 ** (np.interp(np.arange(len(mix)), np.arange(len(gain)) * hop + hop / 2, gain) / 20)[:, None]


def save(x, path, title, quality='3'):
    rng = np.random.default_rng(1)
    pcm = x * 32767 + (rng.random(x.shape) - rng.random(x.shape)) * (np.abs(x) > 1e-5)
    pcm = np.clip(np.round(pcm), -32768, 32767).astype('<i2')
    subprocess.run(
        [
            'oggenc',
            '-Q',
            '-s',
            '1',
            '-r',
            '-B',
            '16',
            '-C',
            str(x.shape[1]),
            '-R',
            str(RATE),
            '-q',
            quality,
            '-t',
            title,
            '-o',
            path,
            '-',
        ],
        input=pcm.tobytes(),
        check=True,
    )


if __name__ == '__main__':
    OUT, *names = sys.argv[1:]
    for name in names:
        render(f'{HERE}/scores/{name}.txt')
