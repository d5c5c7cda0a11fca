/*
 * Offers the ways into the place that a legion is heading for and sends it in by the chosen one.
 * Init() builds m_entrances for the destination and gives the picture one marker per entrance in
 * the same order, so an index tapped there is also an index of m_entrances. choose() records it
 * and labels the button, and send() turns it into a march request. The legion is kept by ID and
 * looked up again when needed, as it may be gone by then.
 */
#include "screens/empire/PnlSelectEntryPoint.h"

#include "client/Act.h"
#include "client/empire/MovementRules.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/actions/LegionOrders.h"
#include "model/layer/Combat.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/PlacePage.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

#include <cmath>

using namespace Loc::General;

namespace {

// The middle of the place on the picture, which is 760 x 520 units large.
constexpr double kMiddleX = 380;
constexpr double kMiddleY = 280;

/// Converts a tile of the place's map into a point of the picture.
std::pair<double, double> toPicture(int x, int y)
{
    // A double, so that the divisions below keep their fractions although x and y are integers.
    constexpr double kSide = 160;  // tiles
    constexpr double kHalfWidth = 300;
    constexpr double kHalfHeight = 190;
    // Turns the square of tiles into a diamond: x - y runs across, x + y runs down. Tile (80, 80)
    // lands in the middle at (380, 280), tile (0, 0) at the top at (380, 90) and tile (160, 0) at
    // the right corner at (680, 280).
    return {kMiddleX + (x - y) / kSide * kHalfWidth, kMiddleY + (x + y - kSide) / kSide * kHalfHeight};
}

}

std::vector<PnlSelectEntryPoint::Entrance> PnlSelectEntryPoint::entrancesOf(int64_t shardID) const
{
    if (!ShardIdentifier::isResourceShard(shardID)) {
        using enum StrongholdEntryPoint;
        return {{380, 74, toInt(North), key_EnterFromNorthPoint()},
                {650, 265, toInt(East), key_EnterFromEastPoint()},
                {370, 440, toInt(South), key_EnterFromSouthPoint()},
                {118, 250, toInt(West), key_EnterFromWestPoint()}};
    }
    // A town has its outpost as an entrance in any case. The second one is added only for a legion
    // that has stood there, at the point of its stored marker tile.
    std::vector<Entrance> entrances{{380, 440, toInt(TownEntryPoint::outpost), key_EnterAtOutpost()}};
    const Legion* legion = findLegion(client.user, m_legionID);
    if (legion && hasStoodIn(*legion, shardID)) {
        const auto [x, y] = toPicture(legion->markerX, legion->markerY);
        entrances.push_back(
            {x, y, toInt(TownEntryPoint::previousMarkerPosition), key_EnterFromPreviousMarkerPosition()});
    }
    return entrances;
}

void PnlSelectEntryPoint::Init(int32_t legionID)
{
    // Must be set before entrancesOf() runs, which finds the legion by this ID.
    m_legionID = legionID;
    const Legion* legion = findLegion(client.user, legionID);
    if (!legion) return DestroyPanel();
    const PlacePage page = readPlace(client, legion->destShard);
    heading.setText(page.title);
    root.set("placeText", page.strongholdState.empty() ? page.name : page.strongholdState);
    root.set("sprite", ShardIdentifier::isResourceShard(legion->destShard) ? "CityEntryPointBGs/BarbTown"
                                                                           : "CityEntryPointBGs/BarbStronghold");
    m_entrances = entrancesOf(legion->destShard);
    QVariantList markers;
    for (const Entrance& entrance : m_entrances) {
        // Direction from the entrance to the middle, in degrees. As y grows downwards, the
        // northern entrance at (380, 74) gives atan2(206, 0), which is 90 and points down into the
        // place.
        const double angle = std::atan2(kMiddleY - entrance.y, kMiddleX - entrance.x) * 180 / M_PI;
        markers << QVariantMap{{"x", entrance.x}, {"y", entrance.y}, {"angle", angle}};
    }
    root.set("entrances", markers);
    root.onTapped("chosen(int)", [this](int index) { choose(index); });
    m_send.onPay([this] { send(); });
    constexpr int kNone = -1;
    // A single entrance is chosen at once; among several the player has to pick, and the button
    // starts out asking for that.
    choose(m_entrances.size() == 1 ? 0 : kNone);
}

void PnlSelectEntryPoint::choose(int index)
{
    m_chosenEntrance = index;
    root.set("chosenEntrance", index);
    m_send.setText(index < 0 ? key_PleaseSelectAnEntryPoint() : m_entrances[index].text);
    m_send.setReason(index < 0 ? Loc::EmpireMap::key_TapAnArrow() : "");
}

// Needs a chosen entrance, as m_chosenEntrance is used as an index as it is.
void PnlSelectEntryPoint::send()
{
    const Legion* legion = findLegion(client.user, m_legionID);
    if (!legion) return FadeAwayAndDestroyPanel();
    const int64_t entrance = m_entrances[m_chosenEntrance].number;  // takes the place of the shard
    const MoveLegionParams request{.legionID = m_legionID, .targetShardID = entrance, .asFriend = !legion->hostile};
    m_send.setSent(marchLegion(client, request, lifetime, [this](const MoveLegion_ReturnData& reply) {
        m_send.setSent(false);
        // After a refusal the panel stays open with its choice, and the button is already
        // released.
        if (!reply.Success) return;
        Bytes record = vectorOf(reply.legionMarkerEPtr);
        const auto& showCity = canvas.to<ui::ways::Scenes>().ShowCity;
        // The city is opened at the legion's tile if the reply holds a marker and ShowCity is set;
        // otherwise the scene opens without a tile.
        if (record.empty() || !showCity) return client.scenes.OpenShardScene(reply.newShardID);
        const EPtr marker(record);  // where the legion stands now
        showCity(reply.newShardID, tileOf(marker));
    }));
}
