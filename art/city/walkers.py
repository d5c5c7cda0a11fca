"""Who walks the streets: art/draw residents carriers services beasts

A clip is a name, a direction and a frame: BaseMale_3_TR_0. People walk to the upper right (TR) or lower right (BR);
the game mirrors them for the other two. Residents have a class, 1 the poorest.
"""
import math
from mathutils import Vector
from troops import Figure, pose
from sheet import CITY, Sheet

FRAMES = 6
TALL = 0.36  # a grown-up in tiles
UP = Vector((0.5, 0, 0.87))  # how a staff is held


class Person(Figure):
    def stand(self, look, p):
        with self.at(0, 0, p.bob):
            if not look.get('robe'):
                self.legs(p, look.get('trousers', 'skin'), 'skin')
            else:
                self.turned(0, 0, 0, [(0.185, 0.06), (0.16, 0.25), (0.115, 0.52)], look['robe'], 12, 0.5)
                self.box(0.05 + 0.05 * p.legs[0] / 34, 0.05, 0, 0.13, 0.07, 0.05, 'leather')
                self.box(0.05 + 0.05 * p.legs[1] / 34, -0.05, 0, 0.13, 0.07, 0.05, 'leather')
            with self.turned_by(p.lean * 0.5, 'Y', (0, 0, 0.46)):
                self.trunk(look, 'robe' in look)
                self.head(look)
                if look.get('belly'):
                    self.ball(0.05, 0, 0.58, 0.15, look['chest'], 1)
                if look.get('drape'):  # a toga over the left shoulder
                    self.pole((0.02, 0.12, 0.80), (0.05, -0.10, 0.52), 0.075, look['drape'], 8)
                    self.turned(0, 0, 0, [(0.20, 0.22), (0.15, 0.45), (0.12, 0.56)], look['drape'], 12, 0.6)
                if look.get('bun'):
                    self.ball(-0.10, 0, 1.02, 0.055, look['hair'], 1)
                if look.get('veil'):
                    self.ball(-0.03, 0, 0.98, 0.112, look['veil'], 1, piece=0.6)
                    self.ball(-0.09, 0, 0.82, 0.10, look['veil'], 1.2, piece=0.6)
                carry = look.get('carry')
                lift = 135 if carry else None
                for side, arm in ((-0.15, lift or p.sword - 10), (0.15, 40 - p.sword)):
                    self.limb((0, side, 0.78), arm, 25, 0.145, 0.038, look.get('sleeve', look['chest']), 'skin')
                if carry:
                    self.goods(carry, look['load'])
                if look.get('tool'):
                    self.weapon(
                        look['tool'], self.limb((0, -0.15, 0.78), 40, 40, 0.145, 0.030, look['chest'], 'skin'), UP
                    )

    def goods(self, shape, paint):
        """On the shoulders, behind the head."""
        x, z = -0.06, 1.10
        if shape == 'jar':
            self.turned(x, 0, z - 0.03, [(0.05, 0), (0.11, 0.12), (0.10, 0.22), (0.05, 0.28), (0.07, 0.33)], paint, 10)
        elif shape == 'sack':
            self.ball(x - 0.03, 0, z + 0.10, 0.17, paint, 0.75, 0.15)
        elif shape == 'basket':
            self.turned(x, 0, z, [(0.13, 0), (0.18, 0.10)], 'thatch', 12)
            self.ball(x, 0, z + 0.10, 0.15, paint, 0.55, 0.4)
        elif shape == 'crate':
            self.box(x, 0, z, 0.30, 0.30, 0.20, paint)
        elif shape == 'rolls':
            for k in (-0.09, 0.0, 0.09):
                self.pole((x + k, -0.25, z + 0.07), (x + k, 0.25, z + 0.07), 0.055, paint, 8)
        else:  # beams
            for k in (-0.06, 0.06):
                self.pole((x - 0.42, k, z + 0.07), (x + 0.42, k, z + 0.07), 0.05, paint, 8)

    def animal(self, coat, length, high, thick, neck, t, mane=None, trunk=False, tusk=False):
        """A body on four legs; `neck` is how far and how high the head is carried."""
        wave = math.sin(t * math.tau) * 26
        for x, angle in ((length * 0.42, wave), (-length * 0.42, -wave)):
            for side in (1, -1):
                self.limb(
                    (x, side * thick * 0.55, high),
                    angle * side,
                    -max(0, -angle * side) * 0.6,
                    high * 0.5,
                    thick * 0.30,
                    coat,
                    coat,
                )
        with self.turned_by(90, 'Y', (0, 0, high)):
            self.turned(
                0,
                0,
                high,
                [
                    (0.02, -length * 0.62),
                    (thick, -length * 0.45),
                    (thick * 1.08, 0),
                    (thick, length * 0.42),
                    (0.03, length * 0.62),
                ],
                coat,
                12,
                0.6,
            )
        out, up = neck
        self.pole((length * 0.45, 0, high + thick * 0.2), (length * 0.5 + out, 0, high + up), thick * 0.48, coat, 8)
        head = length * 0.5 + out
        self.ball(head, 0, high + up, thick * 0.62, coat)
        self.pole((head, 0, high + up), (head + thick * 0.9, 0, high + up - thick * 0.35), thick * 0.36, coat, 8)
        if mane:
            self.ball(head - thick * 0.35, 0, high + up, thick * 0.95, mane, 1, 0.25)
        if trunk:
            self.pole((head + thick * 0.4, 0, high + up), (head + thick * 0.8, 0, high * 0.35), thick * 0.16, coat, 7)
            for side in (1, -1):
                self.ball(head - thick * 0.3, side * thick * 0.62, high + up, thick * 0.5, coat, 1)
                self.pole(
                    (head + thick * 0.4, side * thick * 0.3, high + up - thick * 0.4),
                    (head + thick * 1.0, side * thick * 0.35, high + up - thick * 0.6),
                    thick * 0.08,
                    'canvas',
                    6,
                )
        self.pole(
            (-length * 0.6, 0, high + thick * 0.2), (-length * 0.74, 0, high * 0.5), thick * 0.12, mane or coat, 6
        )


# ---------------------------------------------------------------- residents

MEN = [
    dict(chest='hide', cloth='hide'),
    dict(chest='canvas', cloth='canvas'),
    dict(chest='blue', cloth='blue'),
    dict(chest='white', cloth='white', drape='crimson'),
    dict(chest='white', robe='white', drape='purple', cloth='white', belt='gold'),
]
WOMEN = [
    dict(chest='hide', robe='wood'),
    dict(chest='rose', robe='rose'),
    dict(chest='teal', robe='teal'),
    dict(chest='crimson', robe='crimson', belt='gold'),
    dict(chest='purple', robe='purple', belt='gold', veil='canvas'),
]
CLASSES = range(1, 6)


def resident(kind, rank):
    woman = 'Female' in kind
    look = dict((WOMEN if woman else MEN)[rank - 1], skin='skin', hair='mane' if rank % 2 else 'ginger', bun=woman)
    look.setdefault('cloth', look['chest'])
    if kind == 'Kid':
        look = dict(
            look,
            size=0.66,
            chest=('canvas', 'gold', 'leaf', 'crimson', 'blue')[rank - 1],
            cloth=('canvas', 'gold', 'leaf', 'crimson', 'blue')[rank - 1],
        )
        for grown in ('robe', 'drape'):
            look.pop(grown, None)
    if 'Heavy' in kind:
        look.update(belly=True, size=1.06)
    if 'Old' in kind:
        look.update(hair='grey', beard=None if woman else 'grey', tool='club', size=0.93)
    return look


# ---------------------------------------------------------------- carriers: commodity → what is on their shoulders

LOADS = {
    'jar': dict(
        Water='blue',
        Oil='olive',
        Wine='purple',
        Honey='amber',
        Pottery='clay',
        Glassware='glass',
        Dye='crimson',
        Cosmetics='pink',
        Tableware='silver',
    ),
    'sack': dict(Wheat='wheat', Salt='white', Wool='white', Spice='orange', Clay='rawclay'),
    'basket': dict(
        Fish='fish',
        Vegetables='leaf',
        Meat='meat',
        Bread='bread',
        Lemons='lemon',
        Flowers='flower',
        Cakes='pink',
        Exotic_plants='leaf',
        Amber='amber',
        Mosaics='teal',
        Jewellery='gold',
        Exotic_Animals='orange',
        Utensils='bronze',
    ),
    'crate': dict(
        Stone='stone',
        Marble='white',
        Iron='wrought',
        Gold='gold',
        Lead='lead',
        Silver='silver',
        BasicFurniture='timber',
        FineFurniture='door',
        IvoryCarvings='bone',
        Busts='marble',
    ),
    'rolls': dict(
        Tunics='canvas',
        Togas='white',
        Furs='fur',
        Carpets='crimson',
        Dresses='pink',
        Cushions='crimson',
        Silk='gold',
        Linen='linen',
    ),
    'beam': dict(Wood='timber', Plumbing='lead'),
}

# ---------------------------------------------------------------- those on duty

TOGA, TUNIC = dict(chest='white', cloth='white', robe='white'), dict(chest='canvas', cloth='canvas')
DUTY = {
    'Academy': dict(TOGA, drape='blue', beard='grey', hair='grey'),
    'Baths': dict(TOGA, drape='teal', hair='mane'),
    'CityWatch': dict(chest='steel', cloth='crimson', helmet='steel', crest='crimson', tool='spear'),
    'Court': dict(TOGA, drape='crimson', hair='grey'),
    'FireDepot': dict(chest='leather', cloth='crimson', helmet='bronze', carry='jar', load='blue'),
    'Gladiator1': dict(chest='skin', cloth='crimson', helmet='gold', tool='sword'),
    'Gladiator2': dict(chest='skin', cloth='teal', helmet='steel', crest='teal', tool='spear'),
    'Grammaticus': dict(TOGA, drape='ochre', beard='grey', hair='grey', tool='club'),
    'Healer': dict(chest='leaf', cloth='leaf', robe='leaf', hair='mane', carry='basket', load='leaf'),
    'Hospital': dict(TOGA, hair='mane', belt='crimson', carry='basket', load='crimson'),
    'LocalGov': dict(TOGA, drape='purple', hair='grey'),
    'PostOffice': dict(chest='gold', cloth='gold', hair='mane', pack=True),
    'Priestess': dict(TOGA, hair='ginger', veil='gold'),
    'Virgin': dict(TOGA, hair='mane', veil='white'),
    'Priest': dict(chest='purple', cloth='purple', robe='purple', veil='white'),
    'Shrine': dict(TOGA, drape='gold', hair='grey'),
    'SmallCourt': dict(TOGA, drape='ochre', hair='mane'),
    'Taverna': dict(TUNIC, hair='ginger', belly=True, carry='jar', load='clay'),
    'Washroom': dict(TUNIC, hair='mane', carry='jar', load='silver'),
    'Watchtower': dict(chest='leather', cloth='teal', helmet='bronze', tool='spear'),
    'Column': dict(TUNIC, hair='mane', carry='crate', load='marble'),
}


def walk(look, t):
    p = pose('Walk', t)
    f = Person(1, 5)
    with f.at(0, 0, 0, 0, TALL / 1.06 * look.get('size', 1)):
        f.stand(dict(dict(skin='skin', belt='leather', cloth=look['chest']), **look), p)
    return f


def beside(model, look, t, x, y):
    man = walk(look, t)
    for paint, (points, faces, pieces, smooth) in man.faces.items():
        with model.at(x, y):
            model.mesh(paint, points, faces, 0.5, True)


def beast(kind, t):
    f, s = Person(1, 5), 0.36
    with f.at(0, 0, 0, 0, s):
        if kind.endswith('Dog'):
            f.animal(
                {'MuttDog': 'soil', 'FamilyDog': 'timber', 'PedigreeDog': 'white'}[kind],
                0.34,
                0.20,
                0.09,
                (0.08, 0.12),
                t,
            )
        elif kind == 'Giraffe':
            f.animal('gold', 0.75, 1.0, 0.20, (0.40, 1.15), t)
        elif kind.startswith('Elephant'):
            f.animal('grey', 1.0, 0.62, 0.37, (0.20, 0.22), t, trunk=True)
        elif kind == 'Donkey':
            f.animal('soil', 0.60, 0.42, 0.15, (0.18, 0.30), t)
            f.box(-0.05, 0, 0.52, 0.32, 0.44, 0.16, 'canvas')
        elif kind.startswith('Lion'):
            f.animal('ochre', 0.70, 0.42, 0.17, (0.14, 0.20), t, mane='hide')
        elif kind.startswith('Tiger'):
            f.animal('orange', 0.70, 0.42, 0.17, (0.14, 0.16), t)
        elif kind == 'Chariot':
            p = pose('Walk', t)
            for side in (-0.22, 0.22):
                with f.at(0.55, side):
                    f.horse(p, 'horse' if side > 0 else 'grey')
            with f.at(-0.55, 0):
                for side in (1, -1):
                    with f.turned_by(90, 'X', (0, side * 0.32, 0.26)):
                        f.turned(0, side * 0.32, 0.24, [(0.26, 0), (0.26, 0.05)], 'crimson', 14)
                f.box(0, 0, 0.26, 0.50, 0.52, 0.07, 'timber')
                f.box(0.24, 0, 0.30, 0.06, 0.52, 0.42, 'gold')
        elif kind == 'Litter':
            f.box(0, 0, 0.50, 0.95, 0.52, 0.06, 'timber')
            f.box(0, 0, 0.56, 0.80, 0.46, 0.50, 'crimson')
            f.box(0, 0, 1.05, 0.92, 0.56, 0.07, 'gold')
            for side in (-0.24, 0.24):
                f.pole((-0.95, side, 0.52), (0.95, side, 0.52), 0.03, 'wood')
    if 'WithHuman' in kind:
        beside(f, dict(TUNIC, hair='mane', tool='spear'), t, 0 if 'Elephant' not in kind else -0.04, -0.16)
    if kind == 'Chariot':
        beside(f, dict(chest='crimson', helmet='bronze'), 0.25, -0.20, 0)
    if kind == 'Litter':
        for x, y in ((0.30, -0.08), (0.30, 0.08), (-0.30, -0.08), (-0.30, 0.08)):
            beside(f, dict(TUNIC, hair='mane'), t, x, y)
    return f


# ---------------------------------------------------------------- sheets


def sheet(clips, cell=(44, 48), pivot=(22, 34)):
    """clips: name → figure(t)"""
    drawn = Sheet(cell, pivot, columns=36, samples=16, view=CITY)
    for name, make in clips.items():
        for k in range(FRAMES):
            f = make(k / FRAMES)
            for way, turn in (('TR', 90), ('BR', 0)):
                drawn.waiting.append(('%s_%s_%d' % (name, way, k), f, turn))
    return drawn


def residents():
    people = {
        '%s_%d' % (kind, rank): lambda t, look=resident(kind, rank): walk(look, t)
        for kind in ('BaseMale', 'BaseFemale', 'Kid', 'HeavyMale', 'HeavyFemale', 'OldMale', 'OldFemale')
        for rank in CLASSES
    }
    people.update({kind: lambda t, kind=kind: beast(kind, t) for kind in ('MuttDog', 'FamilyDog', 'PedigreeDog')})
    return sheet(people)


def carriers():
    return sheet(
        {
            'CarryWalker_' + good: lambda t, look=dict(TUNIC, hair='mane', carry=shape, load=paint): walk(look, t)
            for shape, goods in LOADS.items()
            for good, paint in goods.items()
        }
    )


def services():
    return sheet({'ServiceWalker_' + name: lambda t, look=look: walk(look, t) for name, look in DUTY.items()})


def beasts():
    """Those that need more room: the circus's, and a rich man's litter."""
    wild = {
        'ServiceWalker_' + kind: lambda t, kind=kind: beast(kind, t)
        for kind in (
            'Giraffe',
            'Elephant',
            'ElephantWithHuman',
            'Donkey',
            'Chariot',
            'Lion',
            'LionWithHuman',
            'TigerWithHuman',
        )
    }
    return sheet(dict(wild, Litter=lambda t: beast('Litter', t)), (92, 86), (46, 58))
