#include "screens/city/PnlCoverage.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/MapGround.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"

#include <QPointer>

#include <cmath>

namespace {

const QColor kBlueTint("#0082a0");  // ground closed to other players' legions

/// Keeps taps from the map while the panel is open.
struct CoverageMode : ui::MapMode {
    explicit CoverageMode(PnlCoverage& panel) : panel(&panel) {}
    bool tap(QPointF) override { return true; }
    void stepBack() override { panel->OnCustomClose(); }
    void end() override  // also called when the panel closes first; DestroyPanel() then does nothing
    {
        if (panel) panel->DestroyPanel();
    }
    bool hidesDisplays() const override { return true; }
    QPointer<PnlCoverage> panel;  // the window may be destroyed before the mode
};

/// Draws the circles around the player's forts, barracks, forum and legions that other legions can't enter.
void drawBlockedCircles(engine::MapLayer& layer, const Shard& shard, PlayerID player)
{
    for (const Building& building : shard.getPlayerBuildings(player))
        if (hasFort(building.Type())) layCircle(layer, circleOf(building), kBlueTint);
    for (const EPtr entity : shard.entities())
        if (isLegion(entity) && entity.E2_Player() == player) layCircle(layer, circleOf(entity), kBlueTint);
}

}

void PnlCoverage::Init(int buildingID)
{
    m_buildingID = buildingID;
    exit.setText(Loc::General::key_Back());

    const Shard* shard = client.shards.playingShard();
    const auto building = client.shards.building(buildingID);
    CityMap* city = CityMap::of(canvas);
    if (!building || !city) return;
    CityMapView& map = city->view();
    const buildingTypes type = building->Type();

    std::vector<int> reached;
    std::vector<int> missed;
    const bool isAboutServices = isHouse(type) || isServiceBuilding(type);
    if (isHouse(type)) {
        auto services = calcServicesSupplyingHouse(*shard, *building);
        reached = std::move(services.buildingIDs);
        missed = std::move(services.outOfRangeServiceBuildingIDs);
        root.set("nearText", Loc::General::key_PageServesHouse());
    } else if (isServiceBuilding(type)) {
        const HousesOfService houses = calcHousesForService(*shard, type, building->Player(), tileOf(*building));
        reached = houses.houseIDs;
        missed = houses.outOfRangeHouseIDs;
        root.set("nearText", Loc::General::key_PageReachesHouse());
        m_marks = map.markRange(houses.range);
    } else {
        root.set("nearText", Loc::General::key_PageNoLegion());
        root.set("nearColour", kBlueTint);
        drawBlockedCircles(map.groundShapes(), *shard, building->Player());
    }
    if (reached.empty() && isAboutServices) root.set("nearText", Loc::General::key_PageNobodyReached());
    if (!missed.empty()) root.set("farText", Loc::General::key_PageJustMissed());
    std::vector<std::pair<int, QColor>> tints;
    for (const int id : reached) tints.emplace_back(id, kGreenTint);
    for (const int id : missed) tints.emplace_back(id, kRedTint);
    map.tintBuildings(tints);
    map.showOwnGround(true);
    map.CenterCameraToBuilding(*building);
    connect(&map, &CityMapView::frame, this, [&map, buildingID, tints, time = 0.0](double seconds) mutable {
        constexpr double kPulse = 4;  // radians a second
        time += seconds;
        auto allTints = tints;
        // The building itself pulses.
        allTints.emplace_back(buildingID, QColor(255, 255, 255, int(192 + 63 * std::cos(time * kPulse))));
        map.tintBuildings(std::move(allTints));
    });
    map.update();

    canvas.modes.begin<CoverageMode>(*this);
    onClose([this] {
        m_marks.clear();
        canvas.modes.end(canvas.modes.as<CoverageMode>());
        CityMapView& map = CityMap::of(canvas)->view();
        map.tintBuildings({});
        map.showOwnGround(false);
        map.groundShapes().clear();
    });
}

void PnlCoverage::OnCustomClose()
{
    const auto building = client.shards.building(m_buildingID);
    DestroyPanel();
    if (building) canvas.to<ui::ways::City>().OpenPanelForBuilding(tileOf(*building));
}
