"""Points on lines, rings and circles. Angles are in radians."""
import math

SUN = -0.50, -0.86, 1.25  # where it stands: high, to the left of the screen, so that short shadows fall to the right
GOLDEN_ANGLE = 2.39996  # things that are each turned by it from the last one lie evenly over a disc


def between(start, end, share):
    """The point (x, y) after that share of the way."""
    return start[0] + (end[0] - start[0]) * share, start[1] + (end[1] - start[1]) * share


def spline(a, b, c, d, t):
    """The smooth curve from b (t = 0) to c (t = 1) through four points (Catmull-Rom), for numbers or arrays."""
    return 0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3)


def sides(ring):
    """The ring's corners in pairs, the last with the first."""
    return zip(ring, ring[1:] + ring[:1])


def on_circle(r, angle, z, x=0, y=0):
    """The point at that angle and height on a circle round (x, y)."""
    return x + r * math.cos(angle), y + r * math.sin(angle), z


def ring_faces(sides, rings=2):
    """The faces between rings of `sides` points each, by the points' numbers."""
    return [
        (ring + k, ring + (k + 1) % sides, ring + sides + (k + 1) % sides, ring + sides + k)
        for ring in range(0, (rings - 1) * sides, sides)
        for k in range(sides)
    ]


def around(count, r, x=0, y=0, start=0):
    """`count` points (x, y) on a circle round that point, the first at the angle `start`."""
    angles = [k * math.tau / count + start for k in range(count)]
    return [(x + r * math.cos(angle), y + r * math.sin(angle)) for angle in angles]
