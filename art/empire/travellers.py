"""Who travels on the empire map: legions, war bands, collectors with their cart, ships."""
import troops
from towns import MapPiece
from troops import figure

troops.LOOKS["MapBarbarian"] = {
    **{key: look for key, look in troops.LOOKS["GermanHeavy"].items() if key != "helmet"},
    "chest": "pale",
    "face": "timber",  # of the shield
}


def legion(troop, t):
    """Six men of a legion or a war band and their standard, on the march; t: the time (0 to 1) within a stride."""
    model = MapPiece(seed=7)
    for k in range(6):
        column, row = k % 3, k // 3
        soldier = figure(troop, "Walk", (t + k * 0.37) % 1)  # each out of step with the others
        with model.at((column - 1) * 0.52 - 0.1, (row - 0.5) * 0.62):
            model.add_figure(soldier)
    model.pole((0.75, 0, 0), (0.75, 0, 1.95), 0.03, "timber")
    model.box(0.75, 0, 1.40, 0.03, 0.46, 0.42, "crimson" if troop == "RomanLegionary" else "blue")
    model.pole((0.75, -0.27, 1.84), (0.75, 0.27, 1.84), 0.025, "gold")
    model.ball(0.75, 0, 2.0, 0.08, "gold")
    return model


def collectors(t):
    """An ox draws the cart, two men walk beside it."""
    model = MapPiece(seed=9)
    with model.at(-0.15, 0, 0, scale=2.5):
        model.cart(0, 0, load="canvas", z=0)
    for x, y, delay in ((0.30, -0.62, 0), (-0.55, 0.62, 0.5)):
        with model.at(x, y, scale=0.92):
            model.add_figure(figure("RomanSapper", "Walk", (t + delay) % 1))
    return model


def ship(cloth):
    """A ship under sail; `cloth`: the colours of the sail and its stripes."""
    model = MapPiece(seed=12)
    model.ship(0, 0, 1.7, cloth)
    return model
