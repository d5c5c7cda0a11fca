#!/usr/bin/python3
"""Makes the interface sounds, each under the clip name that the game asks for.

A sound is a few strokes on wood, stone, bronze, skin or string, laid out in time.
"""
import sys
from collections import namedtuple
import numpy as np
from dsp import RATE, band, convolve, fade, highpass, kweight, lowpass, room, shape
from render import save, skin
from score import DUM, TEK

# Frequencies of the notes that are used
D3, F3, A3, D4, E4, G4, A4, D5, E5, F_SHARP_5, A5 = (
    440 * 2 ** ((pitch - 69) / 12) for pitch in (50, 53, 57, 62, 64, 67, 69, 74, 76, 78, 81)
)

# `chance` is the random source of one clip: the clips of a list differ a little in pitch and touch.
# `life` is how many seconds a sound takes to fall to a third.


def struck(hz, ratios, strengths, lives, rise, seconds=1.5):
    """Partials of these ratios to the frequency, each dying in its own time; `rise`: seconds to full strength."""
    t = np.arange(int(RATE * seconds)) / RATE
    sound = sum(
        strength * np.sin(2 * np.pi * hz * ratio * t) * np.exp(-t / life)
        for ratio, strength, life in zip(ratios, strengths, lives)
    )
    return sound * np.sin(np.clip(t / rise, 0, 1) * np.pi / 2) ** 2


def puff(chance, low, high, life, rise=0.002, seconds=0.6):
    """A breath of noise between two frequencies: the scrape of stone, leaves, a card."""
    t = np.arange(int(RATE * seconds)) / RATE
    noise = shape(chance.standard_normal((len(t), 1)), band(low, high))[:, 0]
    return noise / np.abs(noise).max() * np.exp(-t / life) * np.clip(t / rise, 0, 1)


def wood(chance, hz, life=0.035):
    lives = life, life * 0.5, life * 0.25
    return struck(hz * chance.uniform(0.97, 1.03), (1, 2.71, 5.1), (1, 0.3, 0.07), lives, rise=0.0015, seconds=0.4)


def stone(chance, hz, weight=1.0):
    """`weight`: how loud the blow's low thud is."""
    strengths, lives = (0.5, 0.4, 0.2, 0.08), (0.03, 0.024, 0.016, 0.01)
    blow = struck(hz * chance.uniform(0.95, 1.05), (1, 1.58, 2.43, 3.6), strengths, lives, rise=0.0015, seconds=0.6)
    blow += weight * struck(hz * 0.24, (1, 1.5), (1, 0.3), (0.075, 0.05), rise=0.004, seconds=0.6)
    return blow + 0.22 * puff(chance, 500, 2600, 0.03)


def bronze(hz, life=0.55):
    return struck(
        hz,
        (0.5, 1, 1.003, 2.0, 2.76, 4.07),
        (0.25, 0.6, 0.4, 0.22, 0.09, 0.03),
        (life, life, life, life * 0.5, life * 0.3, life * 0.15),
        rise=0.005,
        seconds=1.6,
    )


def string(hz, life=0.5):
    partial = np.arange(1, 13)
    ratios = partial * (1 + 0.00012 * partial * partial)  # a stiff string's partials lie a little too high
    strengths = np.sin(np.pi * partial * 0.23) / partial**1.35  # plucked at a quarter of its length
    return struck(hz, ratios, strengths, life / (1 + 0.35 * (partial - 1)), rise=0.003, seconds=1.6)


def lay(*strokes):
    """Lays sounds over each other. Each stroke: the second in which it begins, its strength, its sound."""
    mix = np.zeros(int(RATE * 3))
    for when, loud, sound in strokes:
        start = int(when * RATE)
        mix[start : start + len(sound)] += loud * sound[: len(mix) - start]
    return mix


def flip(chance):
    """A card is turned."""
    return lay((0, 0.8, puff(chance, 900, 3600, 0.04, 0.02)), (0.05, 0.16, wood(chance, 620, 0.014)))


def climb(notes, step, life=0.5):
    """Strokes for lay(): plucked notes, `step` seconds apart, each louder than the one before."""
    return [(i * step * (1 + 0.04 * i), 0.75 + 0.06 * i, string(hz, life)) for i, hz in enumerate(notes)]


def defeat(chance):
    return lay(
        (0, 0.9, skin(96, DUM, chance)),
        (0.04, 0.7, string(A3, 0.6)),
        (0.34, 0.65, string(F3, 0.6)),
        (0.66, 0.8, string(D3, 0.7)),
        (0.66, 0.5, skin(84, DUM, chance)),
    )


COLLECTED = ((A4, D5), (G4, D5), (D5, A5), (A4, E5))  # the two notes of each clip for collected goods

# names: of the clips; seconds: at most; loudness: of the loudest tenth of a second, in LUFS; make: the sound of clip i
Clips = namedtuple("Clips", "names seconds loudness make")
SOUNDS = [
    # A button
    Clips(
        ["click_reports_03", "click_reports_05", "click_reports_06", "click_reports_07", "click_reports_08"],
        seconds=0.14,
        loudness=-29,
        make=lambda chance, i: wood(chance, (560, 600, 525, 640, 580)[i], 0.022),
    ),
    # A panel closes
    Clips(
        ["select_04", "select_08"],
        seconds=0.22,
        loudness=-29,
        make=lambda chance, i: lay(
            (0, 0.8, wood(chance, 470 - 30 * i, 0.024)), (0.065, 0.7, wood(chance, 350 - 20 * i, 0.03))
        ),
    ),
    # Goods are collected
    Clips(
        [f"brevanth_iface_{n}m" for n in (108, 109, 110, 111)],
        seconds=0.8,
        loudness=-25,
        make=lambda chance, i: lay(
            (0, 0.3, wood(chance, 500, 0.02)),
            (0, 0.8, string(COLLECTED[i][0], 0.25)),
            (0.085, 0.8, string(COLLECTED[i][1], 0.3)),
        ),
    ),
    # A building is placed
    Clips(
        [f"drop marble_0{n}" for n in (1, 2, 3)],
        seconds=0.6,
        loudness=-22,
        make=lambda chance, i: lay(
            (0, 1, stone(chance, 330 - 25 * i, 1.5)), (0.10 + 0.02 * i, 0.3, stone(chance, 420 + 20 * i, 0.5))
        ),
    ),
    # A road is placed
    Clips(
        [f"but_chop_0{n}" for n in (1, 2, 3, 4)],
        seconds=0.35,
        loudness=-25,
        make=lambda chance, i: lay(
            (0, 0.9, stone(chance, (470, 510, 440, 540)[i], 0.6)), (0.09, 0.35, stone(chance, 600, 0.2))
        ),
    ),
    # Scrub is cleared
    Clips(
        [f"wc_chop_0{n}" for n in range(1, 9)],
        seconds=0.45,
        loudness=-25,
        make=lambda chance, i: lay(
            (0, 1, wood(chance, 210 + 12 * (i * 3 % 8), 0.04)),
            (0, 0.16, puff(chance, 400, 2200, 0.02)),
            (0.05, 0.10 + 0.02 * (i % 3), puff(chance, 1200, 4200, 0.09, 0.03)),
        ),
    ),
    # An upgrade starts
    Clips(
        ["brevanth_questcollect_01"],
        seconds=1.2,
        loudness=-24,
        make=lambda chance, i: lay((0, 0.5, wood(chance, 300, 0.04)), *climb((D4, A4, D5), 0.12, 0.45)),
    ),
    # A player rises in rank
    Clips(
        ["wheel_win_03a"],
        seconds=1.5,
        loudness=-23,
        make=lambda chance, i: lay(*climb((D4, G4, A4, D5), 0.11), (0.44, 0.55, bronze(D5, 0.4))),
    ),
    # A legion marches
    Clips(
        ["fort_clkon"],
        seconds=1.3,
        loudness=-22,
        make=lambda chance, i: lay(
            (0, 1, skin(112, DUM, chance)),
            (0.24, 0.5, skin(190, TEK, chance)),
            (0.40, 1, skin(108, DUM, chance)),
            (0.40, 0.3, bronze(D4, 0.35)),
        ),
    ),
    # A battle is won
    Clips(
        ["gamestart_01"],
        seconds=1.5,
        loudness=-22,
        make=lambda chance, i: lay(
            (0, 0.8, skin(104, DUM, chance)), *climb((D4, A4, D5, F_SHARP_5), 0.10, 0.5), (0.42, 0.5, bronze(D5, 0.4))
        ),
    ),
    # A battle is lost
    Clips(["brevanth_unknownstash_02"], seconds=1.5, loudness=-23, make=lambda chance, i: defeat(chance)),
    # A free card is turned over
    Clips(
        [f"brevanth_cards_single_flipover_0{n}" for n in (1, 2, 3, 4)],
        seconds=0.25,
        loudness=-28,
        make=lambda chance, i: flip(chance),
    ),
    # A pack of cards is bought
    Clips(
        ["slot_payout_level1"],
        seconds=1.2,
        loudness=-24,
        make=lambda chance, i: lay((0, 0.5, flip(chance)), (0.1, 0.7, string(A4, 0.4)), (0.2, 0.8, string(D5, 0.45))),
    ),
    # A pack of cards is opened; the second clip is for several packs at once
    Clips(
        ["brevanth_cards_reveal5", "brevanth_cards_reveal5_02"],
        seconds=1.5,
        loudness=-24,
        make=lambda chance, i: lay(
            *((k * 0.11, 0.45, flip(chance)) for k in range(5)),
            *((0.06 + k * 0.11, 0.6, string(hz, 0.35)) for k, hz in enumerate((D4, E4, G4, A4, D5))),
            *([(0.62, 0.4, bronze(D5, 0.35))] if i else []),
        ),
    ),
    # A city is chosen: its market bell
    Clips(
        ["province_01a"],
        seconds=1.1,
        loudness=-26,
        make=lambda chance, i: lay((0, 0.5, bronze(A4, 0.3)), (0.10, 0.5, string(D5, 0.35))),
    ),
    # A capital is chosen
    Clips(
        ["parish_01a"],
        seconds=1.3,
        loudness=-26,
        make=lambda chance, i: lay(
            (0, 0.5, bronze(D4, 0.4)), (0.14, 0.4, bronze(A4, 0.35)), (0.14, 0.4, string(D5, 0.4))
        ),
    ),
    # A stronghold is chosen: a heavy gate
    Clips(
        ["obelisk_clkon"],
        seconds=1.1,
        loudness=-25,
        make=lambda chance, i: lay((0, 1, stone(chance, 240, 2)), (0.16, 0.8, skin(78, DUM, chance))),
    ),
    # Sacred stones are chosen
    Clips(
        ["largetemple2_clkon"],
        seconds=1.5,
        loudness=-27,
        make=lambda chance, i: lay(
            (0, 0.6, string(D3, 0.7)), (0.05, 0.5, string(A3, 0.7)), (0.22, 0.35, bronze(E5, 0.5))
        ),
    ),
    # A town or village is chosen
    Clips(
        ["wm_banditcamp3"],
        seconds=0.9,
        loudness=-25,
        make=lambda chance, i: lay(
            (0, 0.8, wood(chance, 240, 0.05)),
            (0.11, 0.5, wood(chance, 310, 0.04)),
            (0.11, 0.25, puff(chance, 300, 1500, 0.06)),
        ),
    ),
    # A ship is loaded: planks give way
    Clips(
        [f"mq_woodcreak_0{n}a" for n in (1, 2, 3)],
        seconds=0.8,
        loudness=-25,
        make=lambda chance, i: lay(
            *(
                (0.028 * k * (1 + 0.03 * k), 0.25 + 0.03 * k, wood(chance, 150 + 9 * k + 14 * i, 0.02))
                for k in range(9)
            ),
            (0.36, 0.9, wood(chance, 170, 0.07)),
            (0.37, 0.2, puff(chance, 200, 1200, 0.07)),
        ),
    ),
    # Collectors set out: a cart's wheels
    Clips(
        ["marble cart_02", "mill_clkon"],
        seconds=1.2,
        loudness=-25,
        make=lambda chance, i: lay(
            *((0.15 * k, 0.8 - 0.08 * k, wood(chance, (200, 260)[k % 2] + 30 * i, 0.04)) for k in range(6)),
            *((0.07 + 0.15 * k, 0.2, stone(chance, 380, 0.3)) for k in range(6)),
        ),
    ),
    # Rubble is cleared
    Clips(
        [f"pick_0{n}" for n in range(1, 6)],
        seconds=0.5,
        loudness=-24,
        make=lambda chance, i: lay(
            (0, 0.25, bronze(1500 + 90 * i, 0.04)),
            (0, 0.9, stone(chance, 430 + 20 * i, 0.7)),
            (0.10 + 0.01 * i, 0.25, stone(chance, 620, 0.2)),
        ),
    ),
    # A god answers, a place is won
    Clips(
        ["brevanth_play"],
        seconds=1.5,
        loudness=-24,
        make=lambda chance, i: lay(
            (0, 0.6, skin(100, DUM, chance)), *climb((D4, A4, D5), 0.07, 0.6), (0.24, 0.45, bronze(A4, 0.5))
        ),
    ),
    # Something is placed in a fort
    Clips(
        [f"gb_bucketdn_0{n}" for n in (1, 3, 4)],
        seconds=0.4,
        loudness=-25,
        make=lambda chance, i: lay((0, 0.9, wood(chance, 230 + 20 * i, 0.045)), (0.03, 0.5, stone(chance, 360, 0.8))),
    ),
    # Something is taken out of a fort
    Clips(
        [f"gb_bucketup_0{n}" for n in (1, 2, 4, 5)],
        seconds=0.4,
        loudness=-26,
        make=lambda chance, i: lay(
            (0, 0.3, puff(chance, 500, 2400, 0.05, 0.02)), (0.07, 0.7, wood(chance, 340 + 18 * i, 0.03))
        ),
    ),
    # A whole fort is taken away: stones tumble
    Clips(
        ["mq_pick_08a"],
        seconds=1.1,
        loudness=-24,
        make=lambda chance, i: lay(
            *((0.09 * k * (1 + 0.06 * k), 0.9 - 0.1 * k, stone(chance, 300 + 35 * (k * 3 % 5), 1)) for k in range(7))
        ),
    ),
    # A fort is repaired: hammers
    Clips(
        ["brevanth_repair_01"],
        seconds=1.0,
        loudness=-24,
        make=lambda chance, i: lay(
            *((0.17 * k, 0.8, wood(chance, 290, 0.035)) for k in range(4)),
            *((0.17 * k, 0.12, bronze(1180, 0.05)) for k in range(4)),
        ),
    ),
    # A code is redeemed, or aurei have been bought
    Clips(
        ["slot_payout_level2"],
        seconds=1.5,
        loudness=-23,
        make=lambda chance, i: lay(
            *((0.05 * k, 0.2, bronze(1400 + 160 * (k * 2 % 5), 0.06)) for k in range(8)),
            *climb((A4, D5, F_SHARP_5, A5), 0.09, 0.45),
        ),
    ),
    # A bundle of aurei is chosen in the shop
    Clips(
        ["brevanth_iface_19b"],
        seconds=0.5,
        loudness=-27,
        make=lambda chance, i: lay((0, 0.4, bronze(1480, 0.05)), (0.06, 0.35, bronze(1760, 0.05))),
    ),
]


def finished(sound, hall, seconds, loudness):
    """The sound in a small hall, cut where it can't be heard any more, and brought to that loudness."""
    sound = np.vstack([sound[:, None], np.zeros((RATE // 2, 1))])
    sound = shape(sound + 0.16 * convolve(sound, hall), lambda hz: lowpass(6500, 1)(hz) * highpass(55)(hz))
    sound = sound[: int(seconds * RATE)]
    heard = np.nonzero(np.abs(sound[:, 0]) > np.abs(sound).max() * 0.002)[0]
    sound = sound[: heard[-1] + 1]
    fade(sound, RATE // 2000, min(len(sound) // 3, int(0.25 * RATE)))
    tenth = RATE // 10
    power = np.convolve(shape(sound, kweight)[:, 0] ** 2, np.ones(tenth) / tenth)
    # A power of 0 dB is -0.7 LUFS
    sound *= 10 ** ((loudness + 0.7 - 10 * np.log10(power.max())) / 20)
    return sound * min(1, 0.6 / np.abs(sound).max())


if __name__ == "__main__":
    hall = room(seconds=0.45, seed=11)[:, :1]  # one channel, as the sounds have
    seed = 0
    for clips in SOUNDS:
        for i, name in enumerate(clips.names):
            seed += 1
            sound = finished(clips.make(np.random.default_rng(seed), i), hall, clips.seconds, clips.loudness)
            save(sound, f"{sys.argv[1]}/{name}.ogg", name)
