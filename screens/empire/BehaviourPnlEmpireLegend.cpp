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

enum Zoom { Near, Middle, Far };

Zoom zoomOf(const EmpireMapView& view)
{
    const double height = view.heightInMapUnits();  // of the visible part of the map, in map units
    if (height > heightAt(eZoomDistances::subRegionsShow)) return Far;
    return height > heightAt(eZoomDistances::playerCitySprites) ? Middle : Near;
}

/// `kind` tells what `look` is: the name of a "sprite", or the colour of a "dot" or of "land".
QVariantMap sign(const char* kind, const ui::Text& look, const ui::Text& name)
{
    return {{kind, look}, {"name", name}};
}

QVariantList signsOf(Zoom zoom)
{
    using Loc::EmpireMap::key_SacredSpace;  // Loc::General has one, too
    if (zoom == Near)
        return {sign("sprite", "places/capital_4", key_Capital()),
                sign("sprite", "places/city_5", key_City()),
                sign("sprite", "places/town_5", key_Town()),
                sign("sprite", "places/village_2", key_Village()),
                sign("sprite", "places/stronghold_lawless", key_Stronghold()),
                sign("sprite", "places/stones_open", key_SacredSpace()),
                sign("sprite", "places/ship_v0", key_TradeShip()),
                sign("sprite", "places/collectors_march_0_v6", key_Collectors()),
                sign("sprite", "places/legionary_march_0_v6", key_Legion()),
                sign("sprite", "places/barbarian_march_0_v6", key_Barbarian()),
                sign("dot", DotColours::kOwn, key_YourPlace())};  // close up, the ground of own places has this colour
    QVariantList signs;
    if (zoom == Far)
        for (const auto region : allBetween(ProvinceZones::region1Homeland, ProvinceZones::region5Rome))
            signs << sign("land", regionColour(toInt(region)).name(), ConvertProvinceZoneToName(region));
    signs << sign("dot", DotColours::kCapital, key_Capital());
    if (zoom == Far) return signs;
    signs << sign("dot", DotColours::kCity, key_City()) << sign("dot", DotColours::kOwn, key_YourPlace())
          << sign("dot", DotColours::kStronghold, key_Stronghold())
          << sign("dot", DotColours::kSacredSpace, key_SacredSpace());
    // A town appears as the goods that it makes, such as fish.
    signs << sign("sprite", ui::GetComIcon(Commodities::Fish), key_Town());
    for (const SenateGods god : kAllGods)  // the colours of the owners' houses
        signs << sign("land", houseColour(god).name(), getHouseNameVerbose(god));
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
    const int zoom = map && map->view() ? zoomOf(*map->view()) : Near;
    if (setIfDifferent(m_zoom, zoom)) root.set("signs", signsOf(Zoom(zoom)));
}
