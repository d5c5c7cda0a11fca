/*
 * Lists the signs of the empire map that are visible at the current height of its view. Each move
 * of the map calls showSigns(), which reads the height and has signsAt() build a new list only if
 * it changed. The list uses the zoom limits and colours that the map's own code defines, so a
 * change there reaches the legend too.
 */
#include "screens/empire/BehaviourPnlEmpireLegend.h"

#include "base/SetIfDifferent.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/rules/EmpireMapEnums.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/map/EmpireMapView.h"
#include "screens/empire/map/EmpireZoom.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;
using namespace Loc::EmpireMap;

namespace {

/// Returns the signs that the map shows at a height of its view, in map units.
QVariantList signsAt(double height)
{
    using Loc::EmpireMap::key_SacredSpace;  // Loc::General has one, too
    using enum eZoomDistances;
    // A sign counts as shown as soon as it is at all opaque, so one that is still fading in or out
    // is listed.
    const auto isShown = [height](eZoomDistances zoom) { return opacityBelow(zoom, height) > 0; };
    QVariantList signs;
    /// `kind` tells what `look` is: the name of a "sprite", or the colour of a "dot" or of "land".
    const auto add = [&](eZoomDistances zoom, const char* kind, const ui::Text& look, const ui::Text& name) {
        if (isShown(zoom)) signs << QVariantMap{{kind, look}, {"name", name}};
    };
    // Close up, places appear as pictures, and the early return keeps the dots and land colours of
    // the far view out of the list. Each picture still has its own limit within this view.
    if (isShown(playerCitySprites)) {
        add(capitalSprites, "sprite", "places/capital_4", key_Capital());
        add(playerCitySprites, "sprite", "places/city_5", key_City());
        add(barbTownSprites, "sprite", "places/town_5", key_Town());
        add(barbVillageSprites, "sprite", "places/village_2", key_Village());
        add(barbStrongholdSprites, "sprite", "places/stronghold_lawless", key_Stronghold());
        add(SacredSpacesSprites, "sprite", "places/stones_open", key_SacredSpace());
        add(movingObjectsAppear, "sprite", "places/ship_v0", key_TradeShip());
        add(movingObjectsAppear, "sprite", "places/collectors_march_0_v6", key_Collectors());
        add(movingObjectsAppear, "sprite", "places/legionary_march_0_v6", key_Legion());
        add(movingObjectsAppear, "sprite", "places/barbarian_march_0_v6", key_Barbarian());
        add(playerCitySprites, "dot", DotColours::kOwn, key_YourPlace());  // the colour of the ground of own places
        return signs;
    }
    // Land is coloured by region or by the owner's house. The regions are listed only while
    // subRegionsShow is hidden, and the houses at the end need it shown, so the two meanings never
    // appear together.
    if (!isShown(subRegionsShow))
        for (const auto region : allBetween(ProvinceZones::region1Homeland, ProvinceZones::region5Rome))
            add(maxZoomDistance, "land", regionColour(toInt(region)).name(), ConvertProvinceZoneToName(region));
    add(capitalCircles, "dot", DotColours::kCapital, key_Capital());
    add(playerCityCircles, "dot", DotColours::kCity, key_City());
    add(playerCityCircles, "dot", DotColours::kOwn, key_YourPlace());
    add(barbStrongholdCircles, "dot", DotColours::kStronghold, key_Stronghold());
    add(sacredSpacesCircles, "dot", DotColours::kSacredSpace, key_SacredSpace());
    // A town appears as the goods that it makes, such as fish.
    add(barbTownCircles, "sprite", ui::GetComIcon(Commodities::Fish), key_Town());
    for (const SenateGods god : kAllGods)  // the colours of the owners' houses
        add(subRegionsShow, "land", houseColour(god).name(), getHouseNameVerbose(god));
    return signs;
}

}

void BehaviourPnlEmpireLegend::Init()
{
    root.set("name", key_Legend());
    root.set("note", key_ColouredLandHasPlayers());
    Button(root, "btnCloseOpen").onClick([this] { FadeAwayAndDestroyPanel(); });
    if (EmpireMap* map = EmpireMap::of(canvas)) connect(map, &EmpireMap::moved, this, [this] { showSigns(); });
    showSigns();
}

void BehaviourPnlEmpireLegend::showSigns()
{
    const EmpireMap* map = EmpireMap::of(canvas);
    // Without a map or a view the height counts as 0.
    const double height = map && map->view() ? map->view()->heightInMapUnits() : 0;
    // m_height starts at -1, so even a height of 0 fills the list the first time. Sliding the map
    // without zooming changes nothing here, and a small zoom that gives the same signs leaves the
    // panel's property alone.
    if (setIfDifferent(m_height, height)) root.setIfDifferent("signs", signsAt(height));
}
