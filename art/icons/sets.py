"""Pictures that are put together from others, in families such as researches, quests and card faces."""
from arms import *
from signs import *
from pathlib import Path

THINGS = Path(__file__).parent / "../../assets/icons/Things"

IVORY = "#fbf3e1"
LAUREL, BLUE = "#5c7440", "#3f6b8c"
ROMAN = ("I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X")

DRAWN = {**GOODS, **POINTS, **SERVICES, **TRAFFIC, **PREMIUM, **ARMS}  # for small icons; large ones show PAINTED


def painted(name, otherwise=""):
    """The thing as art/things has painted it, for pictures that are seen large; `otherwise` if there is none."""
    return (
        f'<image xlink:href="../Things/{name}.png" width="64" height="64"/>'
        if (THINGS / f"{name}.png").exists()
        else otherwise
    )


# From here on, what is painted takes the place of what is drawn
GOODS, POINTS, SERVICES, TRAFFIC, PREMIUM, ARMS = (
    {name: painted(name, body) for name, body in table.items()}
    for table in (GOODS, POINTS, SERVICES, TRAFFIC, PREMIUM, ARMS)
)
TRAFFIC["cargo"] = painted("crate")
TRAFFIC["fire"] = '<image xlink:href="../HouseGloryScreen/Flame2.png" width="64" height="64"/>'
PAINTED = {**GOODS, **POINTS, **SERVICES, **TRAFFIC, **PREMIUM, **ARMS}

EDGE = "#4a2c14"  # the outline of brass


def enamel(x, y, radius, colour, sign, size):
    """A sign on dyed enamel in a brass rim, lit from above."""
    left, right = (f"{decimal(x + side * radius * .66)} {decimal(y - radius * .10)}" for side in (-1, 1))
    bow = f"A{decimal(radius * .70)} {decimal(radius * .70)} 0 0 1"
    shine = f'<path d="M{left}{bow} {right}Q{decimal(x)} {decimal(y - radius * .34)} {left}Z" fill="#fff" fill-opacity=".20" stroke="none"/>'
    return (
        circle(x, y, radius, GOLD, stroke=EDGE, stroke_width=1.3)
        + circle(x - 0.3, y - 0.5, decimal(radius * 0.94), "none", stroke=GOLD_LIGHT, stroke_width=0.9)
        + circle(x, y, decimal(radius * 0.83), colour, stroke=EDGE, stroke_width=0.9)
        + shine
        + place(coloured(SIGNS[sign], "#00000055"), x - size / 2, y - size / 2 + 0.9, size)
        + place(coloured(SIGNS[sign], IVORY), x - size / 2, y - size / 2, size)
    )


def badge(picture, sign, colour):
    """A picture with a round mark at its lower right: what is done to it."""
    return place_outlined(picture, 0, 0.5, 52) + enamel(48.5, 48.5, 14.5, colour, sign, 18.5)


def medal(sign, colour):
    """The mark of badge() alone, filling the picture."""
    return enamel(32, 32, 30, colour, sign, 35)


def portrait(file, x, y, size):
    return f'<image xlink:href="../{file}.png" x="{x}" y="{y}" width="{size}" height="{size}"/>'


NICHE = "M3 62V31A29 29 0 0 1 61 31V62Z"


def niche(god):
    """A god's portrait in the colour of the god's house."""
    return area(NICHE, HOUSE_COLOURS[god], stroke=EDGE, stroke_width=1.5) + portrait(
        "GodsBusts/" + god.title(), 6, 9, 52
    )


def pair(back, front):
    """Two pictures, the second in front of the first at the lower left."""
    return place_outlined(back, 20, 0, 44) + place_outlined(front, 0, 19, 45)


# Names under which the game also asks for the portraits that art/people draws
PROFILES = {
    "Rabble": "RomanRabble",
    "Auxiliary": "RomanLightInfantry",
    "Legionary": "RomanLegionary",
    "LightCavalry": "RomanLightCavalry",
    "HeavyCavalry": "RomanHeavyCavalry",
    "Archer": "RomanArcher",
    "Legate": "RomanLegate",
    "Velite": "RomanVelite",
    "Praetorian": "RomanPraetorian",
    "Sapper": "RomanSapper",
}

RESEARCHED_TROOPS = {
    "Troop_Rabble": "RomanRabble",
    "Troop_LightInfantry": "RomanLightInfantry",
    "Troop_HeavyInfantry": "RomanLegionary",
    "Troop_LightCavalry": "RomanLightCavalry",
    "Troop_HeavyCavalry": "RomanHeavyCavalry",
    "Troop_RangedArcher": "RomanArcher",
    "Troop_RangedJavaliner": "RomanVelite",
    "Troop_PraetorianGuard": "RomanPraetorian",
    "Troop_Sapper": "RomanSapper",
    "Troop_Captain": "RomanLegate",
}

# The colours of the gods' houses
HOUSE_COLOURS = {
    "ceres": "#74ac75",
    "mercury": "#f7ef99",
    "vulcan": "#e4ac6d",
    "venus": "#efb0b3",
    "mars": "#aa6161",
    "neptune": "#6073b3",
    "jupiter": "#9175ac",
}

# What a research does to a thing: sign and colour of its badge
EFFECTS = {
    "Production": ("gear", LAUREL),
    "Forum_Storage": ("storage", BRONZE),
    "Range": ("coverage", BLUE),
    "Num_Place": ("plus", LAUREL),
    "Amount_Supplied": ("upgrade", TYRIAN),
    "Worship": ("flame", CLAY_DARK),
    "Devotion": ("health", RED),
}

# Researches are called THING_EFFECT. Where the thing's picture has another name: THING -> that name
THING_NAMES = {
    "BasicFurniture": "basic_furniture",
    "FineFurniture": "fine_furniture",
    "ExoticPlants": "exotic_plants",
    "ExoticAnimals": "exotic_animals",
    "Ivory": "ivory_carvings",
    "IvoryCarvings": "ivory_carvings",
    "Mosaics": "Mosaic",
    "Taverna": "entertainment",
    "Shrine": "religion",
    "Healer": "medicine",
    "PostOffice": "administration",
    "Washrooms": "sanitation",
    "Garden": "beauty",
    "Grammaticus": "education",
    "SmallCourt": "justice",
}

RESEARCH = {
    "1NoResearch": f'<g opacity=".45">{POINTS["research"]}</g>',
    "2MissingResearch": tablet(SIGNS["question"]),
    "CityAttack_Pillage": medal("pillage", CLAY_DARK),
    "CityAttack_ImperialPointRaid": medal("attack_points", CLAY_DARK),
    "CityAttack_Raze": medal("raze", CLAY_DARK),
    "CityAttack_Occupy": medal("occupy", CLAY_DARK),
    "CityAttack_GloryRaid": medal("attack_glory", CLAY_DARK),
    "CityAttack_CaptureBuilding": medal("captured", CLAY_DARK),
    "TacticalPower_Deploy": ARMS["standard"],
    "TacticalPower_ArrowVolley": ARMS["volley"],
    "TacticalPower_CatapultVolley": ARMS["catapult"],
    "TacticalPower_Heal": painted("heal"),
    "TacticalPower_Rally": ARMS["horn"],
    "TacticalPower_Sabotage": ARMS["torch"],
    "Fortification_Walls": ARMS["walls"],
    "Fortification_Arrow_Tower": ARMS["arrow_tower"],
    "Fortification_Fire_Tower": ARMS["fire_tower"],
    "Fortification_Ballista": ARMS["ballista"],
    "Fortification_Scorpio": ARMS["scorpio"],
    "Fortification_Onager": ARMS["onager"],
    "Fortification_Firepot": ARMS["firepot"],
    "Fortification_Caltrops": ARMS["caltrops"],
    "City_Fortifications": place_outlined(ARMS["palace"], 10, 0, 44) + place_outlined(ARMS["walls"], 4, 11, 56),
    "Legion_Fortifications": ARMS["palisade"],
    "Fort_Blocking_Radius": badge(POINTS["fort"], "block", CLAY_DARK),
    "Legion_Blocking_Radius": badge(ARMS["tent"], "block", CLAY_DARK),
    "Fort_Num_Buildings": badge(POINTS["fort"], "plus", LAUREL),
    "Maximum_Houses": badge(ARMS["house"], "plus", LAUREL),
    "Coin_Cap": badge(POINTS["coin"], "storage", BRONZE),
    "ImperialPoints_Cap": badge(POINTS["imperial"], "storage", BRONZE),
    "ImportExport_Commission": badge(TRAFFIC["boat"], "coin", BRONZE),
    "Collectors_MaxPerCity": badge(ARMS["basket"], "plus", LAUREL),
    "Collectors_Speed": badge(ARMS["basket"], "speed", BLUE),
    "Commodity_Collection_CP_Reduction": badge(POINTS["helmet"], "minus", CLAY_DARK),
    "Senate_Bribery": badge(ARMS["bag"], "coin", TYRIAN),
    "Senate_Fanaticism": place_outlined(ARMS["torch"], -11, 2, 60) + place_outlined(ARMS["torch"], 17, 2, 60),
}


def research(name):
    """The picture of a research: its own, a god's, or a thing with what is done to it."""
    if name in RESEARCH:
        return RESEARCH[name]
    if name.startswith("Senate_Politics_"):
        return badge(niche(name.removeprefix("Senate_Politics_").lower()), "senate", BLUE)
    if name.startswith("Senate_God_"):
        god, effect = name.removeprefix("Senate_God_").split("_")
        return badge(niche(god.lower()), *EFFECTS[effect])
    thing, effect = name.split("_", 1)
    return badge(PAINTED[THING_NAMES.get(thing, thing.lower())], *EFFECTS[effect])


def rising(picture):
    """A thing that grows."""
    return place_outlined(picture, 0, 17, 47) + place_outlined(area(UP, LEAF), 35, 0, 29)


HOME, CENTRE_BUILDING = ARMS["house"], ARMS["palace"]
CROSSED_SWORDS = painted("swords")
QUESTS = {
    "BuildingPlacement": pair(POINTS["tools"], HOME),
    "BuildingUpgrade": rising(HOME),
    "ResourceCollection": ARMS["basket"],
    "Research": POINTS["research"],
    "CenterBuildingDonation": pair(CENTRE_BUILDING, POINTS["coin"]),
    "CenterBuildingUpgrade": rising(CENTRE_BUILDING),
    "TownBuildingUpgrade": rising(ARMS["hut"]),
    "View_Screen": ARMS["eye"],
    "MigrateFromFeedin": pair(HOME, TRAFFIC["boat"]),
    "RankUp": rising(POINTS["prestige"]),
    "ExitCity": place_outlined(POINTS["fort"], 0, 0, 48)
    + place_outlined(area("M4 22H32V6L60 32L32 58V42H4Z", LEAF), 28, 30, 34),
    "EnterEnemyCity": pair(CROSSED_SWORDS, POINTS["fort"]),
    "DesignLegionFort": badge(ARMS["palisade"], "build", BRONZE),
    "PostToChat": ARMS["speech"],
    "SendMail": ARMS["letter"],
    "JoinAlliance": ARMS["rings"],
    "DestroyBarbHuts": pair(TRAFFIC["fire"], ARMS["hut"]),
    "OwnNumCities": pair(CENTRE_BUILDING, HOME),
    "OwnCityInProvince": badge(ARMS["map"], "city", TYRIAN),
    "PlayCard": POINTS["card_points"],
    "PlayNumCards": badge(POINTS["card_points"], "plus", LAUREL),
    "IPsToTown": pair(POINTS["imperial"], ARMS["hut"]),
    "IPsToVillage": pair(POINTS["imperial"], GOODS["wheat"]),
    "TaxCollectedCommodities": ARMS["bag"],
    "CommoditiesImported": pair(TRAFFIC["boat"], TRAFFIC["cargo"]),
    "CommoditiesExported": TRAFFIC["exports"],
    "RecruitTaxCollector": badge(ARMS["bag"], "person", LAUREL),
    "SellGoodsToWharf": badge(TRAFFIC["cargo"], "coin", BRONZE),
    "Vault_Building": pair(HOME, painted("chest")),
    "Unvault_Building": pair(painted("chest"), HOME),
    "Set_Building_Active": badge(HOME, "on", LAUREL),
    "Set_Building_Inactive": badge(HOME, "off", CLAY_DARK),
    "Send_Legion_Ally": pair(ARMS["standard"], ARMS["rings"]),
    "Return_Legion": pair(ARMS["standard"], HOME),
    "Use_Tactic_Heal": RESEARCH["TacticalPower_Heal"],
    "Use_Tactic_Catapult": ARMS["catapult"],
    "Use_Tactic_Rally": ARMS["horn"],
    "Use_Tactic_Sabotage": ARMS["torch"],
    "Vote_City_Forum": ARMS["urn"],
    "City_Watch": ARMS["lantern"],
    "icnQuest": area("M14 6H50Q58 6 58 14V19H50V50Q50 58 42 58H14Q6 58 6 50V45H14Z", "#f7ebcd")
    + area("M28 14H37L35 36H30ZM28.5 41H36.5V49H28.5Z", RED, stroke="none"),
}


# Orders in battle, in one colour
def dart(x, y):
    """An arrow that comes down to the left."""
    return (
        f'<g transform="translate({x} {y})">'
        + line("M47 7L28 34M47 7L55 5M47 7L45 1M41 15L50 13M41 15L39 7", width=3.4)
        + area("M20 45L23 27L35 35Z")
        + "</g>"
    )


FROM_ABOVE = area("M24 2H40V16H52L32 36L12 16H24Z")  # an arrow down: troops that are put into the battle
POWERS = {
    "troopDeploymentIcon2": place(area(SHIELD), 0, 20, 44) + place(FROM_ABOVE, 33, -1, 32),
    "MissileDeploymentIcon": place(SIGNS["bow"], -2, 18, 46) + place(FROM_ABOVE, 33, -1, 32),
    "CavalryDeploymentIcon": place(area(HORSE), -5, 17, 47) + place(FROM_ABOVE, 33, -1, 32),
    "SapperDeploymentIcon": place(SIGNS["axe"], -5, 17, 47) + place(FROM_ABOVE, 33, -1, 32),
    "DeployAll": place(area(BANNER), 12, -2, 40) + place(area(HELMET), -1, 34, 30) + place(area(HELMET), 34, 34, 30),
    "arrowVolleyIconW": "".join(dart(x, y) for x, y in ((-18, 1), (-6, 9), (6.5, 17))),
    "barrageIconW": "".join(circle(x, y, 9.5) for x, y in ((14, 18), (33, 32), (51, 48)))
    + line("M3 36L10 43M9 52L18 60M26 5L33 12M42 14L54 26", width=5),
    "sabotageIcon": area(FLAME, transform="translate(13 -1) scale(.6)") + area("M22 38H42V43H39L35 63H29L25 43H22Z"),
    "rallyIconW": area("M3 9L9 3L34 26L54 21Q64 32 44 52L37 56L29 33Z") + line("M46 6L52 3M55 13L61 11", width=4.5),
    "healthIconW": area(HEART + "M27 22V30H19V39H27V47H37V39H45V30H37V22Z"),
    "circleIconW": area(ring(32, 32, 29, hole=22)),
    "BoostIcon": area("M32 4L58 28L50 36L32 19L14 36L6 28ZM32 28L58 52L50 60L32 43L14 60L6 52Z"),
    "ArtilleryIcon": SIGNS["trebuchet"],
}
POWER_NUMBERS = {  # the game's number of each tactical power
    1: "circleIconW",
    13: "troopDeploymentIcon2",
    8: "MissileDeploymentIcon",
    0: "arrowVolleyIconW",
    2: "barrageIconW",
    10: "sabotageIcon",
    4: "CavalryDeploymentIcon",
    11: "SapperDeploymentIcon",
    9: "rallyIconW",
    6: "DeployAll",
    7: "healthIconW",
}

# What each god carries, in one colour, for the banners
ATTRIBUTES = {
    "Ceres": line("M32 62V22", width=4)
    + "".join(
        f'<path d="M0 0Q-8 -6 -4 -17Q6 -11 0 0Z" fill="#000" transform="translate(32 {y}) scale({side} 1) rotate(38)"/>'
        for y in (54, 42, 30)
        for side in (1, -1)
    )
    + area("M32 20Q25 11 32 1Q39 11 32 20Z"),
    "Mercury": line("M32 14V62", width=4.5)
    + circle(32, 8, 6)
    + line("M22 22C22 32 42 32 42 40C42 48 26 48 32 56M42 22C42 32 22 32 22 40C22 48 38 48 32 56", width=3.6)
    + mirrored_pair(area("M36 16Q46 4 62 8Q58 22 38 20Z")),
    "Vulcan": area("M4 30H18V26H60Q58 38 42 40V47L50 55V61H18V55L26 47V40Q8 40 4 30Z")
    + area("M22 4H44V16H36V22H31V16H22Z"),
    "Venus": area(
        symmetric("M32 6Q38 2 42 8Q50 6 51 15Q60 17 57 27L42 50L47 53L45 60H32")
        + "M31 14H33V48H31ZM20 18L28 48L26 48L17 20ZM44 18L36 48L38 48L47 20Z"
    ),
    "Mars": place(area(ring(32, 32, 31, hole=25) + ring(32, 32, 9)), 0, 24, 40)
    + line("M32 32L52 12", width=5)
    + area("M60 4L57 23L41 7Z"),
    "Neptune": area(
        "M29.5 2H34.5V62H29.5ZM10 6L16 2L20 10V22Q20 30 29 30V36Q14 36 14 22V10ZM54 6L48 2L44 10V22Q44 30 35 30V36Q50 36 50 22V10ZM32 0L38 10H26Z"
    ),
    "Jupiter": area(BOLT),
}

# Senate shields
SHIELD_DYES = {
    "": STONE,
    "_black": "#37302e",
    "_blue": "#4b79b8",
    "_green": "#5c8a4c",
    "_orange": "#dd8a36",
    "_pink": "#dc8fa8",
    "_purple": "#77508f",
    "_red": "#b23a33",
    "_teal": "#3f8d8d",
    "_white": "#f6f1e6",
    "_yellow": "#e6c445",
}
METALS = {
    "gold": (GOLD, GOLD_LIGHT),
    "platinum": ("#e4e8ea", "#ffffff"),
    "silver": ("#b3bcc4", "#dbe1e5"),
    "copper": ("#b97146", "#e0a277"),
    "dark": ("#4c4541", "#7a706a"),
}


def senate_shield(colour, is_bare):
    boss = circle(32, 32, 8, GOLD) + line("M32 10V20M32 44V54M15 32H20M44 32H49", GOLD, 4)
    return (
        area(SCUTUM, colour)
        + area(
            "M18 10Q32 6 46 10Q49 32 46 54Q32 58 18 54Q15 32 18 10Z",
            "none",
            stroke=GOLD if colour != SHIELD_DYES["_yellow"] else GOLD_DARK,
            stroke_width=2,
        )
        + ("" if is_bare else boss)
    )


# The colours of the card packs
PACKS = "White", "Red", "Purple", "Blue", "Orange", "Black"


# Numbers, in strokes: a digit is 10 wide and 16 high
DIGITS = {
    "0": "M5 0Q10 0 10 8Q10 16 5 16Q0 16 0 8Q0 0 5 0Z",
    "1": "M1 4L6 0V16",
    "2": "M0 4Q1 0 5 0Q10 0 10 5Q10 8 0 16H10",
    "3": "M0 1H10L5 7Q10 7 10 11Q10 16 5 16Q1 16 0 13",
    "4": "M7 16V0L0 11H10",
    "5": "M9 0H2L1 7Q10 4 10 11Q10 16 5 16Q1 16 0 13",
    "6": "M8 0Q0 4 0 11Q0 16 5 16Q10 16 10 11Q10 6.5 5 6.500Q2 6.5 0 9.5",
    "7": "M0 0H10L4 16",
    "8": "M5 7.500Q1 7.5 1 3.800Q1 0 5 0Q9 0 9 3.800Q9 7.5 5 7.500Q10 7.5 10 11.800Q10 16 5 16Q0 16 0 11.800Q0 7.5 5 7.500Z",
    "9": "M2 16Q10 12 10 5Q10 0 5 0Q0 0 0 5Q0 9.5 5 9.500Q8 9.5 10 6.5",
    "+": "M5 4V12M1 8H9",
    "I": "M5 0V16M2 0H8M2 16H8",
    "V": "M0 0L5 16L10 0",
    "X": "M0 0L10 16M10 0L0 16",
    "h": "M0 0V16M0 9Q10 5 10 11V16",
}


def number(text, size, colour, width=2.6, y=32):
    """Figures in the middle, `size` units high; `width` is that of their strokes, in the digits' own units."""
    scale, x, strokes = size / 16, 0, ""
    for digit in text:
        is_narrow = digit in "1I"
        strokes += f'<path d="{DIGITS[digit]}" transform="translate({x - (2 if is_narrow else 0)} 0)"/>'
        x += 6 if is_narrow else 13  # with a gap of 3
    left = 32 - (x - 3) * scale / 2
    return (
        f'<g transform="matrix({scale:.3g} 0 0 {scale:.3g} {left:.3g} {y - size / 2:.3g})" fill="none" stroke="{colour}" stroke-width="{width}" '
        f'stroke-linecap="round" stroke-linejoin="round">{strokes}</g>'
    )


def level_badge(text, colour):
    face, writing = {"": ("#3b2a26", IVORY), "Red": (RED, IVORY), "Gold": (GOLD, INK)}[colour]
    return (
        circle(32, 32, 29, face)
        + circle(32, 32, 25, "none", stroke=writing, stroke_width=1.4)
        + number(text, 30 if len(text) < 3 else 20, writing, width=2.9)
    )


def numeral(text):
    return (
        circle(32, 32, 29, TYRIAN)
        + circle(32, 32, 25, "none", stroke=GOLD, stroke_width=1.6)
        + number(text, 26 if len(text) < 3 else 20, GOLD_LIGHT, width=2.7)
    )


def ban(sign):
    """What can't be done: the sign before a red stroke, in a red ring."""
    return (
        circle(32, 32, 30, IVORY)
        + line("M12 12L52 52", RED, 4)
        + circle(32, 32, 28, "none", stroke=RED, stroke_width=4)
        + place(coloured(SIGNS[sign], INK), 12, 12, 40)
    )


def alarm(sign):
    """A map mark in red, over a building that has a problem."""
    return circle(32, 32, 30, RED) + place(coloured(SIGNS[sign], IVORY), 12, 12, 40)


def seal(metal, light):
    """The mark of an alliance's leader or deputy."""
    return (
        area(star(16, 32, 32, outer=31, inner=27), metal)
        + circle(32, 32, 21, light)
        + area(star(5, 32, 33, outer=17, inner=7), TYRIAN)
    )


def hanging(sign, colour):
    """A banner of heavy cloth hung from a rod."""
    folds = "".join(
        f'<path d="M{x} 8H{x + 5}V{right_end}L{x} {left_end}Z" fill="{tone}" fill-opacity=".13" stroke="none"/>'
        for x, left_end, right_end, tone in (  # the ends lie on the pointed hem
            (10, 50, 51, "#fff"),
            (21, 54, 55, "#000"),
            (33, 59, 57, "#fff"),
            (46, 54, 52, "#000"),
        )
    )
    return (
        area("M9 7H55V50L32 62L9 50Z", colour, stroke=EDGE, stroke_width=1.3)
        + folds
        + line("M12 47L32 57.500L52 47", EDGE, 3.6)
        + line("M12 47L32 57.500L52 47", GOLD, 2.2)
        + line("M12 47L32 57.500L52 47", GOLD_LIGHT, 0.7)
        + rectangle(4, 2, 56, 6, GOLD, rx=3, stroke=EDGE, stroke_width=1.3)
        + line("M7 4H57", GOLD_LIGHT, 1.2)
        + place(coloured(SIGNS[sign], "#00000055"), 15, 11, 34)  # its shadow
        + place(coloured(SIGNS[sign], IVORY), 15, 10, 34)
    )


def blank_niche(sign):
    """A niche without a god."""
    return area(NICHE, STONE) + place(coloured(SIGNS[sign], INK), 14, 16, 36)


# Card faces: what a card does; the interface lays the goods' own icon over the first two
CARD_FACES = {
    "Production_Rate": painted("cog"),
    "Warehouse_Capacity": painted("storehouse"),
    "Coin_Boost": POINTS["coin"],
    "Coin_Capacity_Boost": research("Coin_Cap"),
    "Tax_Boost": badge(ARMS["bag"], "upgrade", LAUREL),
    "Research_Points_Boost": badge(POINTS["research"], "plus", LAUREL),
    "Research_Speed_Boost": badge(POINTS["research"], "speed", BLUE),
    "Research_Completion_Time_Boost": badge(POINTS["research"], "clock", BLUE),
    "Research_Complete": badge(POINTS["research"], "accept", LAUREL),
    "Research_Queue": badge(POINTS["research"], "menu", BRONZE),
    "Building_Construction_Speed_Boost": badge(POINTS["tools"], "speed", BLUE),
    "Building_Complete": badge(ARMS["house"], "accept", LAUREL),
    "Building_Build_Teams": badge(POINTS["tools"], "plus", LAUREL),
    "Minor_Works": badge(ARMS["house"], "clock", BLUE),
    "Major_Works": badge(ARMS["palace"], "clock", BLUE),
    "Command_Point_Boost": badge(POINTS["helmet"], "plus", LAUREL),
    "Command_Point_Capacity_Boost": badge(POINTS["helmet"], "storage", BRONZE),
    "Command_Point_Cost_Reduction": research("Commodity_Collection_CP_Reduction"),
    "Battle_Rewards_Boost_Triumph_Noted": badge(ARMS["standard"], "glory", TYRIAN),
    "Attack_Cost_Reduction": badge(CROSSED_SWORDS, "minus", CLAY_DARK),
    "Battle_FreePower": badge(ARMS["horn"], "plus", LAUREL),
    "Tactical_Points_Boost": badge(POINTS["tactics"], "plus", LAUREL),
    "Tactical_Points_Faster_Refresh": badge(POINTS["tactics"], "speed", BLUE),
    "Tactical_Points_Capacity_Boost": badge(POINTS["tactics"], "storage", BRONZE),
    # The game spells these two with XX
    "XXImperial_Points_Faster_Refresh": badge(POINTS["imperial"], "speed", BLUE),
    "XXImperial_Points_Capacity_Boost": research("ImperialPoints_Cap"),
    "Army_Speed_Boost": badge(ARMS["standard"], "speed", BLUE),
    "Fort_Build_Speed_Boost": badge(POINTS["fort"], "speed", BLUE),
    "Fort_Build_Completion_Boost": badge(POINTS["fort"], "accept", LAUREL),
    "Fort_Tower_Fire_Speed_Boost": badge(ARMS["arrow_tower"], "speed", BLUE),
    "Fort_Spike_Trap_Damage_Boost": badge(ARMS["caltrops"], "damage", CLAY_DARK),
    "Fort_Fire_Trap_Damage_Boost": badge(ARMS["firepot"], "damage", CLAY_DARK),
    "Fort_Scorpian_Damage_Boost": badge(ARMS["scorpio"], "damage", CLAY_DARK),
    "Fort_Onager_Fire_Rate_Boost": badge(ARMS["onager"], "speed", BLUE),
    "Fort_Balista_Fire_Rate_Boost": badge(ARMS["ballista"], "speed", BLUE),
    "Fort_Fire_Tower_Damage_Boost": badge(ARMS["fire_tower"], "damage", CLAY_DARK),
    "CityCentre_Hospital": badge(ARMS["palace"], "health", RED),
    "CityCentre_SenateHouse": badge(ARMS["palace"], "senate", TYRIAN),
    "CityCentre_Park": SERVICES["beauty"],
    "CityCentre_Academy": SERVICES["education"],
    "CityCentre_Baths": SERVICES["sanitation"],
    "CityCentre_Court": SERVICES["justice"],
    "CityCentre_Pantheon": SERVICES["religion"],
    "CityCentre_Circus": painted("horse"),
    "CityCentre_Coliseum": CROSSED_SWORDS,
    "ImportExport_Speed_Boost": badge(TRAFFIC["boat"], "speed", BLUE),
    "ImportExport_Speed_Boost_OneShot": badge(TRAFFIC["boat"], "clock", BLUE),
    "ImportExport_CargoCapacity_Boost": badge(TRAFFIC["boat"], "storage", BRONZE),
    "Explorer_Speed_Boost": research("Collectors_Speed"),
    "Explorer_Collection_Boost": badge(ARMS["basket"], "upgrade", LAUREL),
    "Prestige_Boost": badge(POINTS["prestige"], "plus", LAUREL),
    "Instant0": place_outlined(painted("crate"), 8, 10, 48),
    "Instant1": painted("crate"),
    "Instant2": pair(painted("crate"), painted("crate")),
    "Instant3": painted("crates"),
    "Instant4": painted("crates_and_chest"),
}


def on_ground(outline, angle=0.0):
    """A path of the outline's points (x to the right, y away from us), turned and laid on the map's ground."""
    cosine, sine = math.cos(math.radians(angle)), math.sin(math.radians(angle))
    return (
        "M"
        + "L".join(
            f"{decimal(32 + x * cosine - y * sine)} {decimal(32 - (x * sine + y * cosine) / 2)}" for x, y in outline
        )
        + "Z"
    )


# A legion's way over the map. The game tints these pictures: what is white takes the tint
FLAT_ARROW = [(27, 0), (3, 21), (3, 9), (-24, 9), (-17, 0), (-24, -9), (3, -9), (3, -21)]
PATH = {
    "arrow_large_"
    + name: area(on_ground([(x, y - 4) for x, y in FLAT_ARROW], angle), INK, opacity=0.35, stroke="none")
    + area(on_ground(FLAT_ARROW, angle), "#fff")
    for name, angle in (("Up", 90), ("DiagUp", 45), ("Horizontal", 0), ("DiagDown", -45), ("Down", -90))
}
PATH["Circle_large"] = (
    ellipse(32, 34, 28, 14, INK, opacity=0.35, stroke="none")
    + ellipse(32, 32, 28, 14, "#fff")
    + ellipse(32, 32, 19, 9.5, INK, stroke="none", opacity=0.55)
    + ellipse(32, 32, 13, 6.5, "#fff")
)
PATH["circleShadow"] = ellipse(32, 32, 20, 10, INK, opacity=0.3, stroke="none") + ellipse(
    32, 32, 15, 7.5, INK, opacity=0.3, stroke="none"
)
