"""Draws the interface's icons: one SHEET/NAME.svg for each picture, and same.tsv for the names that share one.

A new icon: draw it in signs.py (one colour, tinted by the interface) or goods.py (its own colours), give it a name below,
run `art/draw icons`, then look at it: art/icons/look.sh out.png 9 SHEET (9 in a row)
"""
import csv, sys
from pathlib import Path
import cards, honours, ornaments
from seals import BORDERS, CHARGES
from sets import *

HERE, OUT = Path(__file__).parent, Path(sys.argv[1])
LARGE = 3000  # bytes; a picture from there on is reported
ASKED_FOR = [(row["sheet"], row["name"]) for row in csv.DictReader(open(HERE / "names.tsv"), delimiter="\t")]
sheets = {}  # sheet -> name -> the picture's SVG elements
painted_pictures = {}  # (sheet, name) -> the painted picture that it shows
sizes = {}  # (sheet, name) -> "WIDTH HEIGHT" of the pictures that aren't 64 x 64


def add_outlined(sheet, pictures):
    """Pictures in their own colours, with the outline."""
    for name, body in pictures.items():
        sheets.setdefault(sheet, {})[name] = (
            f'<g stroke="{INK}" stroke-width="{LINE}" stroke-linejoin="round" stroke-linecap="round">{body}</g>'
            if body
            else ""
        )


def add_plain(sheet, pictures):
    """Pictures that bring no outline: most are black, which takes the interface's tint."""
    sheets.setdefault(sheet, {}).update(pictures)


def add_painted(sheet, pictures):
    """Other names of pictures that are painted, not drawn here: name -> file."""
    painted_pictures.update({(sheet, name): file for name, file in pictures.items()})


def named(pictures, table):
    """Pictures under the names that the game asks for, odd spellings included. The table gives them for each picture,
    separated by spaces."""
    return {name: pictures[key] for key, names in table.items() for name in names.split()}


# Goods, points, services and aurei, in texts, in lists and on the map. They are drawn for small sizes and painted for
# large ones: key of the picture -> its names in ResourceIconsSheet
ALSO_PAINTED = {
    **{name: f"resource_icon_{name}" for name in GOODS},
    "coin": "resource_icon_coin",
    "helmet": "resource_icon_helmet",
    "entertainment": "imgEntertainmentSupplied",
    "religion": "imgReligionSupplied",
    "medicine": "imgHealthcareSupplied",
    "administration": "imgAdminsitrationSupplied",
    "sanitation": "imgSanitationSupplied",
    "beauty": "imgGardenSupplied",
    "education": "imgEducationSupplied",
    "justice": "imgJusticeSupplied",
    "glory": "IcnGlory",
    "relocation": "IcnRelocationPoints",
    "research": "IcnResearch",
    "tactics": "icnTP",
    "imperial": "IcnImperialPoints",
    "prestige": "IcnPrestiege",
    "senate": "spqr",
    "fort": "IcnFort",
    "card_points": "IcnCardPoints",
    "boat": "imgBoat",
    "coverage": "imgCoverage",
    "exports": "imgExports",
    "fire": "imgFire",
    "work_permit": "imgWorkPermit",
    "cargo": "IcnCargo",
    "road_permit": "roadPermitIcon",
    **{name: name for name in PREMIUM},
}
add_outlined("ResourceIconsSheet", named(DRAWN, ALSO_PAINTED))
add_plain(
    "ResourceIconsSheet",
    named(
        SIGNS,
        {
            "clock": "timer",
            "damage": "IcnDamage",
            "speed": "IcnSpeed",
            "damage_building": "icnDamageBuilding",
            "triangle": "IcnRightTriangle",
            "collected": "IcnCollected",
            "cancel": "IcnCancel",
            "occupy": "IcnCapture",
            "raze": "IcnRaze",
            "build": "IcnBuild",
            "vault": "IcnVault",
            "health": "IcnHealth",
        },
    ),
)
add_plain("ResourceIconsSheet", {"WhiteCircleWithBlackOutline": circle(32, 32, 27, stroke=INK, stroke_width=4)})
add_plain("RichTextIconsSheet", named(SIGNS, {"military": "IcnCrossedSwordsSENATE"}))

# Buttons, menus, rings and lists
add_plain(
    "UISheet",
    named(
        SIGNS,
        {
            "accept": "IcnAccept icnCheckmark",
            "cancel": "IcnCancel",
            "back": "IcnBack",
            "info": "IcnInfo",
            "question": "IcnQuestionMark",
            "menu": "menu",
            "upgrade": "IcnUpgrade",
            "move": "IcnMove",
            "spade": "IcnSpade",
            "spades": "IcnSpadeDouble",
            "military": "IcnMilitary IcnCrossedSwords_UI2 IcnAttacks_64",
            "sword": "IcnSingleSword icnSword",
            "fort": "IcnFort",
            "barracks": "IcnBarracks",
            "forager": "IcnForager",
            "export": "IcnExport",
            "trade": "IcnTrade",
            "select": "IcnResourceSelect",
            "news": "IcnNews",
            "glory": "IcnGlory IcnGlory_64",
            "legs": "IcnLegs",
            "cityview": "IcnCityview",
            "home": "IcnHome",
            "map": "IcnMap",
            "cancel_move": "IcnCancelMove2",
            "on": "IcnOn",
            "off": "IcnOff",
            "coverage": "IcnCoverage",
            "block": "IcnBlock",
            "to_vault": "IcnMoveToVault",
            "vault": "IcnVault icnChest",
            "cards": "IcnCards IcnCards_64",
            "card_pack": "IcnCardPacks",
            "services": "IcnServices",
            "locate_legion": "IcnLocateLegion",
            "cargo": "IcnCargo",
            "senate": "IcnSenate IcnSenate_64",
            "locate": "IcnForum",
            "settings": "IcnSettings",
            "ranks": "IcnLeaderboards",
            "alliance": "IcnAlliance IcnAlliance_64",
            "basic": "IcnBasic",
            "production": "IcnProduction",
            "housing": "IcnHousing",
            "gardens": "IcnGardens",
            "garden1": "IcnGardenSmall",
            "garden2": "IcnGardenMedium",
            "garden3": "IcnGardenLarge",
            "captured": "IcnCapturedBuilding",
            "build": "IcnBuild",
            "city": "IcnCity IcnCity_64",
            "storage": "IcnProductionCards",
            "coin": "IcnCoin",
            "research": "IcnResearch IcnResearch_64",
            "helmet": "IcnCommandPoints",
            "tactics": "IcnTacticalPoints",
            "tower": "IcnTower",
            "extract": "IcnExtractors",
            "gods": "IcnGods",
            "mail": "IcnMail IcnMail64",
            "read": "IcnRead",
            "your_alliance": "IcnYourAlliance64",
            "create_alliance": "IcnCreateAlliance64",
            "houses": "IcnAllianceHouses64",
            "eye": "IcnEye",
            "logout": "IcnLogout",
            "register": "IcnRegister",
            "shop": "IcnShop icnShop",
            "destroyed": "IcnBuildingsDestroyed",
            "shield": "IcnDefences_UI2 IcnDefences_64 icnShield",
            "lock": "icnLock",
            "arch": "icnArch",
            "pillage": "IcnPillage_64 IcnAttackPillage",
            "huts": "IcnBarbBuildingsAttacked_64",
            "tax": "IcnTaxCollection_64",
            "city_up": "IcnCenterUpgraded_64",
            "fire_out": "IcnFireExtinguished_64",
            "collected": "IcnCollected_64",
            "attack_glory": "IcnAttackGlory",
            "attack_points": "IcnAttackIPGrab",
            "raze": "IcnAttackRaze",
            "occupy": "IcnAttackOccupy",
            "chat": "IcnChat",
            "compose": "IcnCompose",
            "reports": "IcnReports",
            "delete": "IcnDelete",
            "muted": "IcnMuted",
            "alerts": "IcnAlerts",
            "favourite": "IcnStar",
            "search": "magnifier",
            "tower_hit": "imgDamageTower",
            "health": "imgHealth",
            "trebuchet": "icnTrebuchet",
            "bow": "imgDefence",
            "minus": "icnMinus",
            "plus": "IcnCross",
            "speed": "IcnSpeed",
            "arrow_shield": "imgShieldRanged",
            "armour": "icnArmourNew",
            "cavalry": "imgArmourCavalry",
            "axe": "imgAxe",
            "next": "arrowOuterGlow",
            "nexts": "arrowOuterGlowDouble",
        },
    ),
)
add_plain("UISheet", {f"Legion Icons-{name}": body for name, body in LEGIONS.items()})
add_outlined(
    "UISheet",
    named(
        DRAWN,
        {
            "coin": "IcnDenariiSmall",
            "helmet": "IcnCommandPointsSmall",
            "tactics": "IcnTacticalPointsColouredSmall",
            "imperial": "IcnImperialPointsSmall",
            "senate": "IcnSenatePointsSmall",
            "relocation": "IcnRelocationPointsSmall",
            "prestige": "IcnPrestiegeSmall",
            "tools": "UI_Top_Tools",
            "vevovo_small_pile": "vevovo_small_pile_62",
        },
    ),
)
add_outlined(
    "UISheet",
    {
        "icnInvisible": ban("hidden"),
        "icnNoAmmo": ban("arrow"),
        "icnNoPath": ban("route"),
        "icnNoTarget": ban("target"),
        "Uncontrolled": blank_niche("question"),
        "Unaligned": blank_niche("flag"),
        "icnShopSale": badge(
            rectangle(9, 27, 46, 31, "#f4e6c4")
            + rectangle(17, 41, 16, 11, WOOD)
            + area(AWNING, RED)
            + area("M24 6H32V28A7 7 0 0 1 18 28V22ZM41 6H53L59 22V27A6.5 6.5 0 0 1 46 28V22Z", IVORY, stroke="none"),
            "star",
            TYRIAN,
        ),
        "UI_Main_Top_blank_closed": circle(32, 32, 30, BRONZE) + circle(32, 32, 25.5, MARBLE, stroke_width=1.6),
        "Leader32": seal(GOLD, GOLD_LIGHT),
        "Leader64": seal(GOLD, GOLD_LIGHT),
        "Deputy32": seal(STEEL, "#ffffff"),
        "BannerIcon": laurel(GOLD, leaves=7, tie=False) + area(star(8, 32, 32, outer=13, inner=6), GOLD_LIGHT),
        "BannerIcon_2x": laurel(GOLD, leaves=7, tie=False) + area(star(8, 32, 32, outer=13, inner=6), GOLD_LIGHT),
        "tokenBarbarians": circle(32, 32, 30, CLAY_DARK, stroke=EDGE, stroke_width=1.5)
        + circle(32, 32, 28, "none", stroke=GOLD, stroke_width=1.5)
        + portrait("BarracksTroopSheet/GermanChief", 9, 8, 46),
        "BuildingGroundUnderlay": area("M32 17L62 32L32 47L2 32Z", "#c9b384"),
        "BuildingGroundUnderlayLong": area("M22 12L62 32L42 42L2 22Z", "#c9b384"),
        "emptySprite": "",
    },
)
add_plain("UISheet", {"WhiteCircleWithBlackOutline_Small": circle(32, 32, 27, stroke=INK, stroke_width=4)})
for prefix, suffix in (("medium", "Medium"), ("small", "Small"), ("extraSmall", "ExtraSmall")):
    stem = f"GodBannerAndIcons-{prefix}-"
    add_plain(
        "UISheet",
        {
            stem + f"banner{suffix}": area("M6 4H58V48L32 61L6 48Z"),
            **{stem + god + suffix: place(body, 15, 9, 34) for god, body in ATTRIBUTES.items()},
        },
    )
    add_outlined(
        "UISheet",
        {
            stem
            + "frill"
            + suffix: outlined_line("M6 47L32 60L58 47", GOLD, 3, 6.5)
            + rectangle(2, 1.5, 60, 6, GOLD, rx=3)
        },
    )

add_outlined(
    "ResearchesSheets",
    {
        name: research(name)
        for sheet, name in ASKED_FOR
        if sheet == "ResearchesSheets" and name not in RESEARCHED_TROOPS
    },
)
add_outlined("QuestIconsSheet", QUESTS)
add_plain("BattleTacticalPowers", POWERS)
add_plain("Icons", {f"BattleTacticalPowers/{number}": POWERS[name] for number, name in POWER_NUMBERS.items()})
add_outlined(
    "BarracksTroopSheet",
    named(
        ARMS,
        {
            "arrow_tower": "RomanTower",
            "fire_tower": "RomanFireTower",
            "walls": "RomanWall",
            "firepot": "RomanFirepot",
            "caltrops": "RomanCaltrops",
            "scorpio": "RomanScorpio",
            "onager": "RomanOnager",
            "ballista": "RomanBallista",
        },
    ),
)
add_painted(
    "TroopProfileImages", {f"{name}ProfileImage": f"BarracksTroopSheet/{troop}" for name, troop in PROFILES.items()}
)
add_painted("ResearchesSheets", {name: f"BarracksTroopSheet/{troop}" for name, troop in RESEARCHED_TROOPS.items()})
add_outlined(
    "CityAttackBanners",
    {
        "GloryRaidBanner": hanging("attack_glory", TYRIAN),
        "IPGrabBanner": hanging("attack_points", BLUE),
        "RazeBanner": hanging("raze", CLAY_DARK),
        "CaptureBanner": hanging("occupy", LAUREL),
        "VandaliseBanner": hanging("captured", WOOD_DARK),
        "PillageBanner": hanging("pillage", "#37302e"),
    },
)

add_outlined(
    "UISenate",
    {
        **{f"int_god-portraits_{god}": niche(god) for god in HOUSE_COLOURS},
        "int_god-portraits_random": blank_niche("question"),
        **{
            f"shield_senate_{look}{name}": senate_shield(colour, is_bare=look == "blank")
            for look in ("mock", "blank")
            for name, colour in SHIELD_DYES.items()
        },
        **{
            f"shield_metal_ring_{name}": area(ring(32, 32, 30, hole=21), dark)
            + circle(32, 32, 25.5, "none", stroke=light, stroke_width=2.4)
            for name, (dark, light) in METALS.items()
        },
        "BackgroundGreen": rectangle(2, 2, 60, 60, LAUREL, rx=6),
        "BackgroundBrown": rectangle(2, 2, 60, 60, WOOD_DARK, rx=6),
    },
)
add_plain(
    "UISenate",
    named(
        SIGNS,
        {
            "military": "senate_shield_action_sword",
            "move": "senate_shield_action_move",
            "give": "senate_shield_action_handshake",
            "question": "icnQuestion_Gradient",
        },
    ),
)

for level in range(1, 9):
    colour = cards.LEVEL_COLOURS[level - 1][1]
    add_outlined(
        "CardElementsSheet",
        {
            f"lvl{level}Amount": circle(32, 32, 29, colour)
            + circle(32, 32, 24, "none", stroke=IVORY, stroke_width=1.6),
            f"lvl{level}Time": rectangle(2, 14, 60, 36, colour, rx=18)
            + rectangle(7, 19, 50, 26, "none", rx=13, stroke=IVORY, stroke_width=1.6),
            f"CardPointContainerLvl{level}": area("M12 12H52L62 32L52 52H12L2 32Z", colour)
            + area("M15 17H49L56.5 32L49 47H15L7.5 32Z", "none", stroke=IVORY, stroke_width=1.6),
        },
    )
add_outlined(
    "CardElementsSheet",
    {
        f"{hours}Hours": circle(32, 32, 30, GOLD)
        + circle(32, 32, 25.5, IVORY, stroke_width=1.6)
        + number(f"{hours}h", 22 if hours < 10 else 17, TYRIAN, width=3)
        for hours in (4, 6, 8, 12)
    },
)
add_outlined(
    "CardPacksSheet",
    {name + colour: painted(name + colour) for colour in PACKS for name in ("cardPack", "cardPackAngle")},
)
add_outlined(
    "CardsSheet",
    {
        # Cards for one good end in what they do: "Water_Production_Rate"
        name: CARD_FACES.get(name) or CARD_FACES["_".join(name.split("_")[-2:])]
        for sheet, name in ASKED_FOR
        if sheet == "CardsSheet"
    },
)

# Numbers and map marks
for sheet in ("NumberCircles", "TroopLevelSheet", "Icons"):
    add_outlined(
        sheet,
        {
            f"{level}{colour}": level_badge(str(level), colour)
            for colour in ("", "Red", "Gold")
            for level in (*range(1, 100), "100+")
        },
    )
# "RomanNumerals/0" shows I
add_outlined("Icons", {f"RomanNumerals/{k}": numeral(text) for k, text in enumerate(ROMAN)})
add_outlined(
    "Icons",
    {
        "RedPermitIcon": alarm("permit"),
        "RedFireIcon": alarm("flame"),
        "RedSleepIcon": alarm("moon"),
        "RedRoadIcon": alarm("road"),
        "IcnClosed": alarm("cancel"),
        "MissingImagePlaceholder": tablet(SIGNS["question"]),
    },
)
add_plain("Icons", named(SIGNS, {"lock": "IcnLock"}))
add_outlined("Icons", PATH)
add_outlined("WorldIcons", {str(k + 1): numeral(ROMAN[k]) for k in range(3)})

# The players' seals, in a box of 128 x 128
for sheet, parts in (("Seals/Borders", BORDERS), ("Seals/Icons", CHARGES)):
    add_plain(sheet, {name: f'<g transform="scale(2)">{body}</g>' for name, body in parts.items()})
    sizes.update({(sheet, name): "128 128" for name in parts})

# The shop and the login screen
add_outlined(
    "Storefront",
    {
        f"Shop_VavurodScreen_Button-{k + 1:02}": PREMIUM[f"vevovo_{name}"]
        for k, name in enumerate(
            ("tiny_pile", "small_pile", "medium_pile", "helmet", "urn", "urns", "chest", "chests", "cart")
        )
    },
)


def ribbon(colour, extra=""):
    return (
        area("M2 20H14V44H2L8 32ZM62 20H50V44H62L56 32Z", colour)
        + rectangle(9, 15, 46, 25, colour)
        + line("M13 19.5H51M13 35.5H51", IVORY, 1.6)
        + extra
    )


snowflake = "".join(turn(line("M32 27V19M29 20L32 23L35 20", IVORY, 2), k * 60, 32, 27) for k in range(6))
add_outlined(
    "Storefront",
    {
        "Shop_Banner_blue": ribbon("#3f6b9c"),
        "Shop_Banner_Cyan": ribbon("#3f9aa8"),
        "Shop_Banner_Cyan_Snow": ribbon("#3f9aa8", snowflake),
        "Shop_Banner_Orange": ribbon("#dd8334"),
        "Shop_Banner_Orange_pumpkin": ribbon(
            "#dd8334",
            ellipse(26, 29, 8, 8, "#c9641c")
            + ellipse(38, 29, 8, 8, "#c9641c")
            + ellipse(32, 29, 7, 9, ORANGE)
            + line("M32 20Q32 16 36 15", LEAF_DARK, 3),
        ),
    },
)
screen = (
    rectangle(4, 8, 56, 38, STEEL_DARK, rx=3) + rectangle(9, 13, 46, 28, "#f4e6c4") + area("M26 46H38L42 58H22Z", STEEL)
)
add_outlined(
    "Storefront",
    {
        "desktopstore": screen + place(coloured(SIGNS["shop"], TYRIAN), 21, 15, 23),
        "Shop_Element_ButtonDesktopStore": screen + place(coloured(SIGNS["shop"], TYRIAN), 21, 15, 23),
    },
)
add_plain(
    "LoginPanelLinkButtons",
    {
        "ReportABugIcon": area(
            "M22 14Q22 4 32 4Q42 4 42 14ZM18 18H30V60Q14 56 14 36Q14 26 18 18ZM46 18H34V60Q50 56 50 36Q50 26 46 18Z"
        )
        + line("M13 24L5 18M12 37H3M14 48L6 55M51 24L59 18M52 37H61M50 48L58 55", width=4.5),
        "FeedbackIcon": area("M4 8H60V46H32L17 61V46H4ZM13 17V22H51V17ZM13 31V36H39V31Z"),
        "KnowledgeBaseIcon": mark(SIGNS["research"], SIGNS["question"]),
    },
)

# The houses' columns are painted once, for all their sizes; a short top shows the tall one's picture
add_painted(
    "HouseGloryScreen",
    {
        f"HouseScreen_Size{size:02}_{part}": f"HouseGloryScreen/{part.replace('Short', 'Tall')}"
        for size in range(1, 5)
        for part in (
            "PillarMiddle",
            *(f"PillarBase_Rings{rings:02}" for rings in range(1, 5)),
            *(
                f"PillarTop{form}_{colour}"
                for form in ("Short", "Tall")
                for colour in ("Green", "Yellow", "Orange", "Pink", "Red", "Blue", "Purple", "Blank")
            ),
        )
    },
)

# Pictures of any size
rank_layers, rank_levels = honours.ranks()
for sheet, pictures in {
    "HouseGloryScreen": {f"banner{k}": honours.worn_banner(k) for k in range(1, 8)},
    "RankLevelIconsSheet": rank_layers,
    "RankLevelIconsLargeSheet": rank_layers,
    "CardElementsSheet": cards.cards(),
    "UISheet": ornaments.pointers(),
    "Ornaments": ornaments.ornaments(),
}.items():
    add_plain(sheet, {name: body for name, (_, _, body) in pictures.items()})
    sizes.update({(sheet, name): f"{width} {height}" for name, (width, height, _) in pictures.items()})
(OUT / "RankIconData.xml").write_text(honours.rank_table(rank_levels))

# Write each picture once; same.tsv lists its other names
LINKED = ' xmlns:xlink="http://www.w3.org/1999/xlink"'
files = {}  # SVG elements -> the file that holds them
same, large = [], []
for sheet, pictures in sheets.items():
    for old in (OUT / sheet).glob("*.svg"):
        old.unlink()
    for name, body in pictures.items():
        if body in files:
            same.append(f"{sheet}\t{name}\t{files[body]}")
            continue
        size = sizes.get((sheet, name), "64 64")
        text = f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {size}"{LINKED if "<image" in body else ""}>{body}</svg>\n'
        if len(text) >= LARGE:
            large.append(f"{sheet}/{name} {len(text)}")
        path = OUT / sheet / f"{name}.svg"
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text)
        files[body] = f"{sheet}/{name}.svg"
same += [f"{sheet}\t{name}\t{file}.png" for (sheet, name), file in painted_pictures.items()]
(OUT / "same.tsv").write_text("sheet\tname\tfile\n" + "\n".join(same) + "\n")
# Drawn with an outline where they are small, painted where there is room: goods, points and services
painted_versions = [
    (files[sheets["ResourceIconsSheet"][name]], key)
    for key, names in ALSO_PAINTED.items()
    for name in names.split()
    if painted(key)
]
(OUT / "near.tsv").write_text(
    "outline\tpainted\n" + "".join(f"{file}\tThings/{key}.png\n" for file, key in painted_versions)
)

# What exists as PNG is painted, not drawn here
wanted = {(sheet, name) for sheet, name in ASKED_FOR if not (OUT / sheet / f"{name}.png").exists()}
drawn = {(sheet, name) for sheet, pictures in sheets.items() for name in pictures} | set(painted_pictures)
# The interface's own files ask for all pictures of these folders, which names.tsv doesn't list
for sheet in ("HouseGloryScreen", "RankLevelIconsSheet", "RankLevelIconsLargeSheet", "Ornaments"):
    wanted |= {(sheet, name) for name in sheets[sheet]}
print(
    len(files),
    "pictures for",
    len(drawn),
    "names; missing:",
    sorted(wanted - drawn) or "none",
    "; not asked for:",
    sorted(drawn - wanted) or "none",
)
print(LARGE, "bytes or more:", large or "none")
