/*
 * Builds a table of glory per day, with a column for each kind of place and a line for each region
 * from Homeland to Rome. Init computes it once, using the level band and type of the city being
 * played, and hands it to the view as nested lists. The panel has two exits: the back button runs
 * goBack, while closing runs the action kept in m_leave.
 */
#include "screens/politics/PnlGloryPerDay.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "loc/ConquestTexts.h"
#include "loc/Labels.h"
#include "loc/texts/General.h"
#include "model/rules/GloryRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "ui/CitySelectorItem.h"

using namespace Loc::General;

namespace {

// One column of the table: sprite and name form its head, type and state go to the glory rule. The
// state stays none for places other than strongholds.
struct PlaceKind {
    ui::Text sprite;
    std::string name;
    ShardType type;
    strongholdState state = strongholdState::none;
};

/// Glory depends on a stronghold's state, not on its type, so one type stands for all.
PlaceKind stronghold(strongholdState state)
{
    return {"places/stronghold_" + wordOf(state), GetStrongholdStateNOSTATUSString(state, /*coloured=*/false),
            ShardType::BARB_STRONGHOLD_2_INNER, state};
}

}

void PnlGloryPerDay::Init(const Action& goBack, const Action& leave)
{
    heading.setText(key_GloryPerDayHeading());
    m_leave = leave;
    // goBack is captured by value because the tap comes long after Init has returned. Without an
    // action, no listener is set.
    if (goBack) SetBackButtonListener([this, goBack] { FadeAwayAndDestroyPanel(goBack); });

    // Without a city, the band is 0 and a mainland type stands in, so the column remains but its
    // head has no level line.
    const Shard* city = client.shards.playingShard();
    const int cityLevelBand = city ? client.empire.levelBandOf(city->ShardID) : 0;
    const ShardType cityType = city ? ShardIdentifier::getType(city->ShardID) : ShardType::PLAYER_LEVEL_1_MAINLAND;
    const std::string cityColumn = key_City() + (cityLevelBand > 0 ? "\n" + levelText(cityLevelBand) : "");
    // Glory doesn't depend on what a town produces, so one type stands for all.
    const PlaceKind kinds[] = {{ui::cityPicture(cityLevelBand), cityColumn, cityType},
                               {"places/village_2", key_Village(), ShardType::SETTLEMENT_START},
                               {"places/town_5", key_Town(), ShardType::RESOURCE_Marble},
                               {"places/capital_4", key_Capital(), ShardType::TRADE},
                               stronghold(strongholdState::lawless),
                               stronghold(strongholdState::dominated),
                               stronghold(strongholdState::pacified)};
    QVariantList places;
    QVariantList regions;
    for (const auto& kind : kinds) places << QVariantMap{{"sprite", kind.sprite}, {"name", Text(kind.name)}};
    for (const auto region : allBetween(ProvinceZones::region1Homeland, ProvinceZones::region5Rome)) {
        QVariantList cells{Text(ConvertProvinceZoneToName(region))};
        // Runs over the same array as the heads, which keeps cells and columns aligned. With the
        // region's name in front, a line has 1 + 7 = 8 cells.
        for (const auto& kind : kinds)
            cells << ui::bubbleText(GetGloryPerDayFromShardTypeAndLevel(kind.type, region, cityLevelBand, kind.state));
        // The QVariant wrapper is needed: streaming a list into a QVariantList would append its
        // elements one by one and lose the division into lines.
        regions << QVariant(cells);
    }
    root.set("noneText", key_NA());
    root.set("places", places);
    root.set("regions", regions);
}

void PnlGloryPerDay::OnCustomClose() { FadeAwayAndDestroyPanel(m_leave); }
