#!/usr/bin/python3
"""Renders scores to Vorbis: render.py OUT City_01 …

Each part is played dry by FluidSynth (drums and reed by the small synthesis below), brought to
the level its score asks for, placed in one room and mixed to -20 LUFS.
"""
import struct, subprocess, sys, tempfile
from pathlib import Path
import numpy as np
from dsp import RATE, band, convolve, fade, highpass, kweight, loudness, lowpass, room, shape
from score import DUM, KA, TEK, VOICES, Note, Score

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
HERE = Path(__file__).parent
TARGET = -20.0  # LUFS
HIGHEST_PEAK = 0.84  # of full scale

# MIDI: the first byte of a message on channel 0, and the controllers
NOTE_OFF, NOTE_ON, CONTROL, PROGRAM = 0x80, 0x90, 0xB0, 0xC0
VOLUME, EXPRESSION, PEDAL = 7, 11, 64


def midi(notes, program, kind, seconds):
    """A MIDI file whose tick is a millisecond. The kind "probe" plays the notes as they are."""
    # Events: tick, rank among those of the same tick, message
    events = [
        (0, 0, bytes([PROGRAM, program])),
        (0, 1, bytes([CONTROL, VOLUME, 110])),
        (0, 1, bytes([CONTROL, EXPRESSION, 110])),
    ]
    corrections = corrections_of(program, kind, {note.pitch for note in notes}) if kind != "probe" else {}
    for note in notes:
        too_loud, early = corrections.get(note.pitch, (0, 0))
        start = int(max(0, note.begin - early) * 1000)
        end = int(max(note.end - early + overlap(note, notes, kind), note.begin + 0.08) * 1000)
        # FluidSynth's amplitude grows with the square of the velocity, so decibels are divided by 40 in place of 20
        velocity = int(min(126, max(20, note.velocity * 10 ** (-too_loud / 40))))
        events += [(start, 4, bytes([NOTE_ON, note.pitch, velocity])), (end, 2, bytes([NOTE_OFF, note.pitch, 0]))]
        if kind in ("held", "pad") and end - start > 600:  # swell and fade of a breath
            low, top = (50, 100) if kind == "pad" else (84, 116)
            for i in range(17):
                share = i / 16
                value = low + (top - low) * np.sin(np.pi * min(1, share * 1.12 + 0.06)) ** 0.7
                tick = int(start + (end - start) * share * 0.98)
                events.append((tick, 3, bytes([CONTROL, EXPRESSION, int(value)])))
        elif kind == "held":
            events.append((start, 3, bytes([CONTROL, EXPRESSION, 100])))
    events.append((int(seconds * 1000), 9, bytes([CONTROL, PEDAL, 0])))  # keeps the file as long as the piece
    events.sort(key=lambda event: event[:2])
    tempo = struct.pack(">I", 500000)[1:]  # microseconds to a beat of 500 ticks
    set_tempo, end_track = b"\x00\xff\x51\x03" + tempo, b"\x00\xff\x2f\x00"
    track, now = bytearray(set_tempo), 0
    for tick, _, message in events:
        track += variable_length(tick - now) + message
        now = tick
    track += end_track
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, 500) + b"MTrk" + struct.pack(">I", len(track)) + track


def variable_length(number):
    """As MIDI writes it: seven bits a byte, the first bit set in all but the last."""
    parts = [number & 127]
    while number := number >> 7:
        parts.insert(0, 128 | number & 127)
    return bytes(parts)


def overlap(note, notes, kind):
    """Seconds by which a note is slurred into the next."""
    if note.ends_phrase or kind not in ("held", "pad"):
        return 0
    is_repeated = any(
        other.pitch == note.pitch and 0 < other.begin - note.begin < note.end - note.begin + 0.1 for other in notes
    )
    if is_repeated:
        return -0.02  # a gap, without which both would sound as one long note
    return 0.07 if kind == "held" else 0.25


def played(notes, program, kind, seconds):
    """The notes as FluidSynth plays them."""
    with tempfile.TemporaryDirectory() as folder:
        midi_path, sound_path = f"{folder}/a.mid", f"{folder}/a.raw"
        with open(midi_path, "wb") as file:
            file.write(midi(notes, program, kind, seconds))
        dry = "-niq -R 0 -C 0 -g 0.5".split()  # without reverberation and chorus, at half the gain
        output = ["-r", str(RATE), "-T", "raw", "-O", "float", "-F", sound_path]
        subprocess.run(["fluidsynth", *dry, *output, FONT, midi_path], check=True, capture_output=True)
        return np.fromfile(sound_path, np.float32).reshape(-1, 2).astype(float)


def corrections_of(program, kind, pitches):
    """For each pitch of a sampled voice: how many dB to take away, so that all notes are about equally loud, and how
    many seconds earlier its player must begin to be in time."""
    pitches, gap = sorted(pitches), 2.0
    notes = [
        Note("", start=0, beats=1, pitch=pitch, velocity=66, begin=0.3 + i * gap, end=0.3 + i * gap + 1.4)
        for i, pitch in enumerate(pitches)
    ]
    sound = shape(played(notes, program, "probe", len(pitches) * gap + 1), kweight)
    loud, early = [], []
    window = RATE // 25
    for note in notes:
        power = (sound[int(note.begin * RATE) : int((note.begin + 1.2) * RATE)] ** 2).sum(1)
        envelope = np.sqrt(np.convolve(power, np.ones(window) / window, "same"))
        loud.append(10 * np.log10(power.mean() + 1e-12))
        attack = np.argmax(envelope > envelope.max() * 0.5) / RATE
        early.append(0 if kind == "pluck" else min(0.16, 0.6 * attack))
    middle = np.median(loud)
    # The share of the difference that is evened out: little for plucked notes, as their attack makes them loud
    evened = 0.15 if kind == "pluck" else 0.8
    return {pitch: (np.clip(level - middle, -5, 5) * evened, lead) for pitch, level, lead in zip(pitches, loud, early)}


def averaged(values, reach, mode="edge"):
    """Makes each value the mean of those up to `reach` before and after it, the near ones counting most; `mode`: how
    np.pad() continues the curve beyond its ends."""
    window = np.hanning(2 * reach + 1)
    return convolve(np.pad(values, reach, mode=mode), window / window.sum())[2 * reach :]


def smoothed(signal, milliseconds):
    return averaged(signal, int(RATE * milliseconds / 2000))


def phrases_of(notes):
    """The notes in order, in lists of those that are played in one breath."""
    phrases = []
    for note in sorted(notes, key=lambda note: note.start):
        last = phrases[-1][-1] if phrases else None
        if last and abs(last.start + last.beats - note.start) < 1e-6 and not last.ends_phrase:
            phrases[-1].append(note)
        else:
            phrases.append([note])
    return phrases


def reed(notes, seconds):
    """A soft reed pipe, one breath to a phrase."""
    chance, sound = np.random.default_rng(5), np.zeros((int(seconds * RATE) + 2 * RATE, 1))
    for phrase in phrases_of(notes):
        start = max(0, phrase[0].begin - 0.03)
        breath = blown(phrase, start, chance)
        first = int(start * RATE)
        sound[first : first + len(breath), 0] += breath[: len(sound) - first]
    return np.repeat(sound, 2, axis=1) * 0.2


def blown(phrase, start, chance):
    """The sound of one phrase, which begins at `start`: the pitch glides from note to note, the tongue only dips the tone,
    vibrato grows on long notes."""
    end = phrase[-1].end
    t = np.arange(int((end - start + 0.25) * RATE)) / RATE
    # Pitch in half tones, loudness in dB, vibrato in cents, and how far the tongue closes the reed
    pitch, loud, vibrato, tongue = (np.zeros(len(t)) for _ in range(4))
    for i, note in enumerate(phrase):
        onset = note.begin - start if i else 0  # the first note begins with the breath, a little early
        since = t - onset
        has_begun = since >= 0
        length = (phrase[i + 1].begin if i + 1 < len(phrase) else end) - note.begin
        share = np.clip(since / length, 0, 1)
        pitch[has_begun] = note.pitch
        swell = (note.velocity - 64) * 0.16 + min(2.5, length) * (np.sin(np.pi * share**0.8) - 0.6)
        loud[has_begun] = swell[has_begun]
        vibrato[has_begun] = (13 * np.clip((since - 0.4) / 0.6, 0, 1) * (length > 0.7))[has_begun]
        if i:
            is_repeated = note.pitch == phrase[i - 1].pitch
            closed, duration = (0.8, 0.03) if is_repeated else (0.22, 0.02)
            tongue += closed * np.exp(-((since / duration) ** 2))
    drift = smoothed(chance.standard_normal(len(t)), 400) * 100
    vibrato_phase = 2 * np.pi * np.cumsum(4.8 + 0.01 * drift) / RATE
    wave = smoothed(vibrato, 80) * np.sin(vibrato_phase)
    cents = 100 * smoothed(pitch, 55) + wave + np.clip(drift, -4, 4) - 35 * np.exp(-t / 0.05)
    hz = 440 * 2 ** ((cents - 6900) / 1200)  # A4 is pitch 69
    strength = 10 ** ((smoothed(loud, 90) + 0.05 * wave) / 20) * (1 - np.clip(tongue, 0, 0.85))
    strength *= (
        np.sin(np.clip(t / 0.09, 0, 1) * np.pi / 2) ** 2
        * np.cos(np.clip((t - (end - start)) / 0.16, 0, 1) * np.pi / 2) ** 2
    )
    phase, tone = 2 * np.pi * np.cumsum(hz) / RATE, np.zeros(len(t))
    for k in range(1, 17):  # partials; the even ones are weaker, as in a closed pipe
        partial = k * hz
        body = (1 + 0.5 * np.exp(-(((partial - 850) / 350) ** 2))) / (1 + (partial / 1500) ** 2) ** 0.9
        weight = 1 if k % 2 else 0.5
        tone += np.sin(k * phase + 2.1 * k * k) * body / k**0.8 * weight * strength ** (1 + 0.12 * (k - 1))
    air = shape(chance.standard_normal((len(t), 1)), band(500, 2800))[:, 0]
    return tone + air * strength * (0.012 + 0.03 * np.exp(-t / 0.06))


def skin(hz, stroke, chance):
    """One stroke (DUM, TEK or KA) on a skin drum: a few membrane modes with a falling pitch, and the hand."""
    is_open = stroke == DUM
    t = np.arange(int(RATE * 1.4)) / RATE
    life = {DUM: 0.34, TEK: 0.10, KA: 0.06}[stroke]
    sound = np.zeros(len(t))
    for ratio, strength in ((1, 1), (1.594, 0.42), (2.136, 0.24), (2.653, 0.12)):
        if not is_open:  # the lowest mode hardly sounds
            strength = 0.35 if ratio == 1 else strength * 1.6
        # The pitch starts 16 % higher and falls within hundredths of a second
        cycles = hz * ratio * (t + 0.018 * 0.16 * (1 - np.exp(-t / 0.018)))
        sound += strength * np.sin(2 * np.pi * cycles) * np.exp(-t / (life / ratio**0.8))
    hand = shape(chance.standard_normal((len(t), 1)), band(350, 1800 if is_open else 3200))[:, 0]
    sound += (0.05 if is_open else 0.16) * hand * np.exp(-t / 0.014)
    return sound * np.minimum(1, t / 0.0025)


def drummed(notes, part, seconds):
    """The notes of a drum, stroke by stroke."""
    chance, sound = np.random.default_rng(3), np.zeros((int(seconds * RATE) + 2 * RATE, 2))
    hz = {"frame": 104, "bigdrum": 68}[part]
    for note in notes:
        stroke = note.pitch
        hit = skin(hz * chance.uniform(0.985, 1.015) * (1 if stroke == DUM else 1.9), stroke, chance)
        first = max(0, int(note.begin * RATE))
        loudness_of_stroke = {DUM: 1, TEK: 0.5, KA: 0.3}[stroke]
        sound[first : first + len(hit)] += (hit * (note.velocity / 100) ** 1.6 * loudness_of_stroke)[:, None]
    return sound


def play_part(score, part, settings):
    """One part at its level, in its place between left and right."""
    voice, size = VOICES[part], int(score.length * RATE)
    notes = [note for note in score.notes if note.part == part]
    if voice.kind == "drum":
        sound = drummed(notes, part, score.length)
    elif voice.program is None:
        sound = reed(notes, score.length)
    else:
        sound = played(notes, voice.program, voice.kind, score.length + 1)
    sound = np.vstack([sound, np.zeros((max(0, size - len(sound)), 2))])[:size]
    sound = shape(
        sound,
        lambda hz: lowpass(voice.warmth, 1)(hz)
        * highpass(45 if voice.kind == "drum" else 60)(hz)
        * 10 ** (voice.lift / 20 / (1 + (1400 / np.maximum(hz, 1)) ** 2)),
    )
    # Level 0 is -24 LUFS
    sound *= 10 ** ((settings["level"] - 24 - loudness(sound)) / 20)
    angle = (settings.get("pan", 0) / 100 + 1) * np.pi / 4
    middle = sound.mean(1, keepdims=True)  # mixed in, it narrows the part's own stereo sound
    return (0.35 * sound + 0.65 * middle) * [np.cos(angle) * 2**0.5, np.sin(angle) * 2**0.5]


def render(path, out):
    score, name = Score(path), path.stem
    size = int(score.length * RATE)
    dry, wet = np.zeros((size, 2)), np.zeros((size, 2))
    for part, settings in score.parts.items():
        sound = play_part(score, part, settings)
        dry += sound
        wet += sound * 10 ** (settings.get("room", -9) / 20)
    mix = dry + convolve(shape(wet, highpass(160)), room())
    lift = 3  # of the high end, in dB
    mix = shape(mix, lambda hz: highpass(32)(hz) * 10 ** (lift / 20 / (1 + (2200 / np.maximum(hz, 1)) ** 2)))
    mix = even_out(mix)
    fade(mix, RATE // 100, int(RATE * 1.2))
    mix *= 10 ** ((TARGET - loudness(mix)) / 20)
    peak = np.abs(mix).max()
    if peak > HIGHEST_PEAK:
        mix = dip_peaks(mix)
    folder = name[:-3]  # City_01 goes into City
    save(mix, f"{out}/{folder}/{name}.ogg", score.head["title"])
    print(f"{name}: {size / RATE:.1f} s, {score.bars} bars, peak before rounding {20 * np.log10(peak):.1f} dB")


def stretched(values, hop, count):
    """Stretches a curve that has one value for every `hop` samples to one for each of `count` samples."""
    return np.interp(np.arange(count), np.arange(len(values)) * hop + hop / 2, values)[:, None]


def dip_peaks(mix):
    """Rounds the rare tops by making the music softer around them for a moment."""
    gain = np.minimum(1, HIGHEST_PEAK / np.maximum(np.abs(mix).max(1), 1e-9))
    hop = 64
    gain = np.minimum.reduceat(gain, np.arange(0, len(mix), hop))
    gain = np.minimum.reduce([np.roll(gain, k) for k in range(-8, 9)])
    return mix * stretched(averaged(gain, 8), hop, len(mix))


def even_out(mix):
    """Makes soft passages slowly louder and loud ones softer, by at most 3 dB."""
    hop = RATE // 10
    power = (shape(mix, kweight)[: len(mix) // hop * hop] ** 2).reshape(-1, hop, 2).mean(1).sum(1)
    level = 10 * np.log10(averaged(power, 30, mode="reflect") + 1e-12)
    gain = np.clip((np.median(level) - level) * 0.55, -3, 3)
    return mix * 10 ** (stretched(averaged(gain, 15), hop, len(mix)) / 20)


def save(sound, path, title, quality="3"):
    """Writes Vorbis, with a little noise in place of the steps of 16 bits."""
    chance = np.random.default_rng(1)
    noise = (chance.random(sound.shape) - chance.random(sound.shape)) * (np.abs(sound) > 1e-5)
    samples = np.clip(np.round(sound * 32767 + noise), -32768, 32767).astype("<i2")
    raw = ["-r", "-B", "16", "-C", str(sound.shape[1]), "-R", str(RATE)]
    # -s: a serial number of its own would make every file differ
    command = ["oggenc", "-Q", "-s", "1", *raw, "-q", quality, "-t", title, "-o", path, "-"]
    subprocess.run(command, input=samples.tobytes(), check=True)


if __name__ == "__main__":
    for name in sys.argv[2:]:
        render(HERE / f"scores/{name}.txt", out=sys.argv[1])
