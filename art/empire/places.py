"""The sheet of the empire map: art/draw places. Its pictures go by these names in the game."""
import country, towns, travellers, tribes
from sheet import BATTLE, Sheet

VIEW = BATTLE._replace(px=64)


def places():
    sheet = Sheet(cell=(400, 330), pivot=(200, 195), columns=5, samples=16, view=VIEW)
    for level in range(towns.LEVELS):
        sheet.add(f"city_{level}", towns.city(level))
    for province_level in range(1, 6):  # a capital is as large as a city of level 4 to 8
        sheet.add(f"capital_{province_level}", towns.city(3 + province_level, capital=True))
    sheet.add("city_lost", towns.ruins())
    sheet.add("city_unfounded", towns.site())

    sheet.set_cell(cell=(250, 220), pivot=(125, 135))
    for level in range(5):
        sheet.add(f"village_{level}", tribes.village(level))
    for trade, goods in tribes.TRADES.items():  # one picture for all goods of a trade, found by a commodity's number
        sheet.add(f"town_{goods[0]}", tribes.town(trade))
        sheet.same[f"town_{goods[0]}"] = [f"town_{other}" for other in goods[1:]]
    for state in ("lawless", "dominated", "pacified"):
        sheet.add(f"stronghold_{state}", tribes.stronghold(state))
    sheet.add("stones_full", tribes.circle(is_open=False))
    sheet.add("stones_open", tribes.circle(is_open=True))

    sheet.set_cell(cell=(330, 250), pivot=(165, 165))
    for k in range(5):
        sheet.add(f"mountain_{k}", country.mountain(60 + k))
    for k in range(3):
        sheet.add(f"mountain_dry_{k}", country.mountain(70 + k, snow=country.NO_SNOW, dry=True))
    for k in range(2):
        sheet.add(f"hill_{k}", country.hill(60 + k))
        sheet.add(f"hill_dry_{k}", country.hill(70 + k, dry=True))
    sheet.set_cell(cell=(230, 170), pivot=(115, 100))
    for kind in country.WOODS:
        for k in range(3):
            sheet.add(f"wood_{kind}_{k}", country.wood(kind, k + 5))
    for k in range(3):
        sheet.add(f"fields_{k}", country.fields(k + 1, ("wheat", "greens", "vine", "wheat", "soil")))
        sheet.add(f"fields_dry_{k}", country.fields(k + 11, ("wheat", "dry", "soil", "wheat")))
    sheet.add("quay", country.quay(), views=8)
    for k in range(4):
        sheet.add(f"fire_{k}", tribes.blaze(k))

    sheet.set_cell(cell=(190, 230), pivot=(95, 165))
    for name, kind in (("legionary", "RomanLegionary"), ("barbarian", "MapBarbarian")):
        for k in range(4):
            sheet.add(f"{name}_march_{k}", travellers.legion(kind, k / 4), views=8)
    for k in range(4):
        sheet.add(f"collectors_march_{k}", travellers.collectors(k / 4), views=8)
    sheet.add("ship", travellers.ship(("canvas", "crimson")), views=8)
    sheet.add("pirates", travellers.ship(("night", "crimson")), views=8)
    return sheet
