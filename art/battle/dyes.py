"""Troops that are others in another dye: art/draw dyes

A line is a troop, the one it is made from, and hues (0 to 360, from and to) with the hue, strength and brightness that
replace them. A troop that has a look of its own in troops.py is drawn there; its own picture then replaces this one.
"""
import os, sys
import numpy as np
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, '../kit'))
from pictures import read_png, write_png

RED, BLUE = (345, 12), (190, 250)
DYES = {
    'RomanPraetorian': ('RomanLegionary', {RED: (278, .70, .72)}),
    'RomanLegate': ('RomanLegionary', {RED: (46, .85, 1.05)}),
    'RomanVelite': ('RomanLightInfantry', {RED: (215, .45, .95)}),
    'RomanSapper': ('RomanLightInfantry', {RED: (28, .50, .55)}),
    'RomanLightCavalry': ('RomanHeavyCavalry', {RED: (34, .42, .80), BLUE: (4, .75, .9)}),
    'GermanLightInfantry': ('GermanHeavy', {BLUE: (95, .45, .80), RED: (36, .50, .80)}),
    'PirateChief': ('GermanChief', {BLUE: (355, .80, .85)}),
    'PirateHeavy': ('GermanHeavy', {BLUE: (45, .15, 1.25), RED: (178, .60, .85)}),
    'PirateSpearman': ('GermanHeavy', {BLUE: (178, .60, .85), RED: (45, .20, 1.1)}),
    'PirateKnifeman': ('GermanRabble', {(20, 62): (350, .60, .75)}),
}


def dyed(pixels, table):
    """The same picture with the hues of the table replaced; light and shade stay."""
    colour = pixels[..., :3].astype(float) / 255
    high, low = colour.max(2), colour.min(2)
    spread = np.maximum(high - low, 1e-6)
    r, g, b = np.moveaxis(colour, 2, 0)
    hue = np.where(high == r, (g - b) / spread % 6, np.where(high == g, (b - r) / spread + 2, (r - g) / spread + 4)) * 60
    strength = spread / np.maximum(high, 1e-6)
    out = colour.copy()
    for (start, end), (new, strong, bright) in table.items():
        inside = ((hue - start) % 360 <= (end - start) % 360) & (strength > .45)
        value = np.clip(high * bright, 0, 1)
        part = lambda n: value * (1 - strong * np.clip(np.minimum((n + new / 60) % 6, 4 - (n + new / 60) % 6), 0, 1))
        fresh = np.stack([part(5), part(3), part(1)], 2)
        out = np.where(inside[..., None], fresh, out)
    return np.dstack([(out * 255 + .5).astype(np.uint8), pixels[..., 3]])


if __name__ == '__main__':
    folder, names = sys.argv[1] + '/battle/', sys.argv[2:]
    for troop, (source, table) in DYES.items():
        if names and troop not in names:
            continue
        write_png(folder + troop + '.png', dyed(read_png(folder + source + '.png'), table))
        sheet = open(folder + source + '.json').read()
        open(folder + troop + '.json', 'w').write(sheet.replace(source + '_', troop + '_'))
        print(troop, 'from', source)
