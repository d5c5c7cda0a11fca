#!/usr/bin/python3
"""Makes the interface sounds, each under the clip name that the game asks for.

A sound is a few strokes on wood, stone, bronze, skin or string, laid out in time.
r is the variant's own random source: every clip of a list differs a little in pitch and touch.
"""
import os
import sys
import numpy as np
from dsp import RATE, band, convolve, highpass, kweight, lowpass, room, shape
from render import save, skin

D3, A3, D4, E4, F4, G4, A4, C5, D5, E5, Fs5, A5 = (
    440 * 2 ** ((m - 69) / 12) for m in (50, 57, 62, 64, 65, 67, 69, 72, 74, 76, 78, 81)
)


def struck(hz, ratios, amps, lives, soft, seconds=1.5):
    t = np.arange(int(RATE * seconds)) / RATE
    x = sum(a * np.sin(2 * np.pi * hz * q * t) * np.exp(-t / l) for q, a, l in zip(ratios, amps, lives))
    return x * np.sin(np.clip(t / soft, 0, 1) * np.pi / 2) ** 2


def puff(r, low, high, life, soft=0.002, seconds=0.6):
    """A breath of noise: the scrape of stone, leaves, a card."""
    t = np.arange(int(RATE * seconds)) / RATE
    x = shape(r.standard_normal((len(t), 1)), band(low, high))[:, 0]
    return x / np.abs(x).max() * np.exp(-t / life) * np.clip(t / soft, 0, 1)


def wood(r, hz, life=0.035):
    return struck(
        hz * r.uniform(0.97, 1.03), (1, 2.71, 5.1), (1, 0.3, 0.07), (life, life * 0.5, life * 0.25), 0.0015, 0.4
    )


def stone(r, hz, weight=1.0):
    x = struck(
        hz * r.uniform(0.95, 1.05), (1, 1.58, 2.43, 3.6), (0.5, 0.4, 0.2, 0.08), (0.03, 0.024, 0.016, 0.01), 0.0015, 0.6
    )
    x += weight * struck(hz * 0.24, (1, 1.5), (1, 0.3), (0.075, 0.05), 0.004, 0.6)
    return x + 0.22 * puff(r, 500, 2600, 0.03)


def bronze(hz, life=0.55):
    return struck(
        hz,
        (0.5, 1, 1.003, 2.0, 2.76, 4.07),
        (0.25, 0.6, 0.4, 0.22, 0.09, 0.03),
        (life, life, life, life * 0.5, life * 0.3, life * 0.15),
        0.005,
        1.6,
    )


def string(hz, life=0.5):
    k = np.arange(1, 13)
    return struck(
        hz, k * (1 + 0.00012 * k * k), np.sin(np.pi * k * 0.23) / k**1.35, life / (1 + 0.35 * (k - 1)), 0.003, 1.6
    )


def lay(*strokes):
    """(when, how loud, sound) ..."""
    out = np.zeros(int(RATE * 3))
    for when, loud, x in strokes:
        a = int(when * RATE)
        out[a : a + len(x)] += loud * x[: len(out) - a]
    return out


def flip(r):
    return lay((0, 0.8, puff(r, 900, 3600, 0.04, 0.02)), (0.05, 0.16, wood(r, 620, 0.014)))


def climb(notes, step, life=0.5):
    return [(i * step * (1 + 0.04 * i), 0.75 + 0.06 * i, string(hz, life)) for i, hz in enumerate(notes)]


def fall(r):
    return lay(
        (0, 0.9, skin(96, 1, r)),
        (0.04, 0.7, string(A3, 0.6)),
        (0.34, 0.65, string(440 * 2 ** (-16 / 12), 0.6)),
        (0.66, 0.8, string(D3, 0.7)),
        (0.66, 0.5, skin(84, 1, r)),
    )


PAIRS = ((A4, D5), (G4, D5), (D5, A5), (A4, E5))
# clip names, seconds at most, loudness of the loudest tenth of a second, sound of variant i
SOUNDS = [
    (
        ['click_reports_03', 'click_reports_05', 'click_reports_06', 'click_reports_07', 'click_reports_08'],
        0.14,
        -29,
        lambda r, i: wood(r, (560, 600, 525, 640, 580)[i], 0.022),
    ),
    (
        ['select_04', 'select_08'],
        0.22,
        -29,
        lambda r, i: lay((0, 0.8, wood(r, 470 - 30 * i, 0.024)), (0.065, 0.7, wood(r, 350 - 20 * i, 0.03))),
    ),
    (
        [f'brevanth_iface_{n}m' for n in (108, 109, 110, 111)],
        0.8,
        -25,
        lambda r, i: lay(
            (0, 0.3, wood(r, 500, 0.02)), (0, 0.8, string(PAIRS[i][0], 0.25)), (0.085, 0.8, string(PAIRS[i][1], 0.3))
        ),
    ),
    (
        [f'drop marble_0{n}' for n in (1, 2, 3)],
        0.6,
        -22,
        lambda r, i: lay((0, 1, stone(r, 330 - 25 * i, 1.5)), (0.10 + 0.02 * i, 0.3, stone(r, 420 + 20 * i, 0.5))),
    ),
    (
        [f'but_chop_0{n}' for n in (1, 2, 3, 4)],
        0.35,
        -25,
        lambda r, i: lay((0, 0.9, stone(r, (470, 510, 440, 540)[i], 0.6)), (0.09, 0.35, stone(r, 600, 0.2))),
    ),
    (
        [f'wc_chop_0{n}' for n in range(1, 9)],
        0.45,
        -25,
        lambda r, i: lay(
            (0, 1, wood(r, 210 + 12 * (i * 3 % 8), 0.04)),
            (0, 0.16, puff(r, 400, 2200, 0.02)),
            (0.05, 0.10 + 0.02 * (i % 3), puff(r, 1200, 4200, 0.09, 0.03)),
        ),
    ),
    (
        ['brevanth_questcollect_01'],
        1.2,
        -24,  # upgrade started
        lambda r, i: lay((0, 0.5, wood(r, 300, 0.04)), *climb((D4, A4, D5), 0.12, 0.45)),
    ),
    (
        ['wheel_win_03a'],
        1.5,
        -23,  # rank up
        lambda r, i: lay(*climb((D4, G4, A4, D5), 0.11), (0.44, 0.55, bronze(D5, 0.4))),
    ),
    (
        ['fort_clkon'],
        1.3,
        -22,  # a legion marches
        lambda r, i: lay(
            (0, 1, skin(112, 1, r)),
            (0.24, 0.5, skin(190, 2, r)),
            (0.40, 1, skin(108, 1, r)),
            (0.40, 0.3, bronze(D4, 0.35)),
        ),
    ),
    (
        ['gamestart_01'],
        1.5,
        -22,  # battle won
        lambda r, i: lay((0, 0.8, skin(104, 1, r)), *climb((D4, A4, D5, Fs5), 0.10, 0.5), (0.42, 0.5, bronze(D5, 0.4))),
    ),
    (['brevanth_unknownstash_02'], 1.5, -23, lambda r, i: fall(r)),  # battle lost
    ([f'brevanth_cards_single_flipover_0{n}' for n in (1, 2, 3, 4)], 0.25, -28, lambda r, i: flip(r)),
    (
        ['slot_payout_level1'],
        1.2,
        -24,  # a pack of cards bought
        lambda r, i: lay((0, 0.5, flip(r)), (0.1, 0.7, string(A4, 0.4)), (0.2, 0.8, string(D5, 0.45))),
    ),
    (
        ['brevanth_cards_reveal5', 'brevanth_cards_reveal5_02'],
        1.5,
        -24,  # one pack, many packs opened
        lambda r, i: lay(
            *((k * 0.11, 0.45, flip(r)) for k in range(5)),
            *((0.06 + k * 0.11, 0.6, string(hz, 0.35)) for k, hz in enumerate((D4, E4, G4, A4, D5))),
            *([(0.62, 0.4, bronze(D5, 0.35))] if i else []),
        ),
    ),
    (
        ['province_01a'],
        1.1,
        -26,  # a city is chosen: its market bell
        lambda r, i: lay((0, 0.5, bronze(A4, 0.3)), (0.10, 0.5, string(D5, 0.35))),
    ),
    (
        ['parish_01a'],
        1.3,
        -26,  # a capital
        lambda r, i: lay((0, 0.5, bronze(D4, 0.4)), (0.14, 0.4, bronze(A4, 0.35)), (0.14, 0.4, string(D5, 0.4))),
    ),
    (
        ['obelisk_clkon'],
        1.1,
        -25,  # a stronghold: a heavy gate
        lambda r, i: lay((0, 1, stone(r, 240, 2)), (0.16, 0.8, skin(78, 1, r))),
    ),
    (
        ['largetemple2_clkon'],
        1.5,
        -27,  # sacred stones
        lambda r, i: lay((0, 0.6, string(D3, 0.7)), (0.05, 0.5, string(A3, 0.7)), (0.22, 0.35, bronze(E5, 0.5))),
    ),
    (
        ['wm_banditcamp3'],
        0.9,
        -25,  # a town or village
        lambda r, i: lay(
            (0, 0.8, wood(r, 240, 0.05)), (0.11, 0.5, wood(r, 310, 0.04)), (0.11, 0.25, puff(r, 300, 1500, 0.06))
        ),
    ),
    (
        [f'mq_woodcreak_0{n}a' for n in (1, 2, 3)],
        0.8,
        -25,  # a ship is loaded: planks give way
        lambda r, i: lay(
            *((0.028 * k * (1 + 0.03 * k), 0.25 + 0.03 * k, wood(r, 150 + 9 * k + 14 * i, 0.02)) for k in range(9)),
            (0.36, 0.9, wood(r, 170, 0.07)),
            (0.37, 0.2, puff(r, 200, 1200, 0.07)),
        ),
    ),
    (
        ['marble cart_02', 'mill_clkon'],
        1.2,
        -25,  # collectors set out: a cart's wheels
        lambda r, i: lay(
            *((0.15 * k, 0.8 - 0.08 * k, wood(r, (200, 260)[k % 2] + 30 * i, 0.04)) for k in range(6)),
            *((0.07 + 0.15 * k, 0.2, stone(r, 380, 0.3)) for k in range(6)),
        ),
    ),
    (
        [f'pick_0{n}' for n in range(1, 6)],
        0.5,
        -24,  # rubble is cleared
        lambda r, i: lay(
            (0, 0.25, bronze(1500 + 90 * i, 0.04)),
            (0, 0.9, stone(r, 430 + 20 * i, 0.7)),
            (0.10 + 0.01 * i, 0.25, stone(r, 620, 0.2)),
        ),
    ),
    (
        ['brevanth_play'],
        1.5,
        -24,  # a god answers, a place is won
        lambda r, i: lay((0, 0.6, skin(100, 1, r)), *climb((D4, A4, D5), 0.07, 0.6), (0.24, 0.45, bronze(A4, 0.5))),
    ),
    (
        [f'gb_bucketdn_0{n}' for n in (1, 3, 4)],
        0.4,
        -25,  # put down in a fort
        lambda r, i: lay((0, 0.9, wood(r, 230 + 20 * i, 0.045)), (0.03, 0.5, stone(r, 360, 0.8))),
    ),
    (
        [f'gb_bucketup_0{n}' for n in (1, 2, 4, 5)],
        0.4,
        -26,  # taken up again
        lambda r, i: lay((0, 0.3, puff(r, 500, 2400, 0.05, 0.02)), (0.07, 0.7, wood(r, 340 + 18 * i, 0.03))),
    ),
    (
        ['mq_pick_08a'],
        1.1,
        -24,  # all of it: stones tumble
        lambda r, i: lay(
            *((0.09 * k * (1 + 0.06 * k), 0.9 - 0.1 * k, stone(r, 300 + 35 * (k * 3 % 5), 1)) for k in range(7))
        ),
    ),
    (
        ['brevanth_repair_01'],
        1.0,
        -24,  # hammers
        lambda r, i: lay(
            *((0.17 * k, 0.8, wood(r, 290, 0.035)) for k in range(4)),
            *((0.17 * k, 0.12, bronze(1180, 0.05)) for k in range(4)),
        ),
    ),
    (
        ['slot_payout_level2'],
        1.5,
        -23,  # a code, or gold
        lambda r, i: lay(
            *((0.05 * k, 0.2, bronze(1400 + 160 * (k * 2 % 5), 0.06)) for k in range(8)),
            *climb((A4, D5, Fs5, A5), 0.09, 0.45),
        ),
    ),
    (
        ['brevanth_iface_19b'],
        0.5,
        -27,  # gold coins are chosen
        lambda r, i: lay((0, 0.4, bronze(1480, 0.05)), (0.06, 0.35, bronze(1760, 0.05))),
    ),
]

if __name__ == '__main__':
    hall, seed = room(0.45, 11)[:, :1], 0
    for names, longest, loud, make in SOUNDS:
        for i, name in enumerate(names):
            seed += 1
            x = make(np.random.default_rng(seed), i)[:, None]
            x = np.vstack([x, np.zeros((RATE // 2, 1))])
            x = shape(x + 0.16 * convolve(x, hall), lambda f: lowpass(6500, 1)(f) * highpass(55)(f))[
                : int(longest * RATE)
            ]
            heard = np.nonzero(np.abs(x[:, 0]) > np.abs(x).max() * 0.002)[0]
            x = x[: heard[-1] + 1]
            fade = min(len(x) // 3, int(0.25 * RATE))
            x[-fade:] *= (np.cos(np.linspace(0, np.pi, fade)) * 0.5 + 0.5)[:, None]
            x[:22] *= np.linspace(0, 1, 22)[:, None]
            p = np.convolve(shape(x, kweight)[:, 0] ** 2, np.ones(4410) / 4410)
            x *= 10 ** ((loud + 0.7 - 10 * np.log10(p.max())) / 20)
            x *= min(1, 0.6 / np.abs(x).max())
            save(x, f'{sys.argv[1]}/{name}.ogg', name)
