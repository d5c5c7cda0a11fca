/*
 * Tells players what has become of the cards they played. For a town that changes hands, it looks
 * up each card's player among the city's residents, writes the reports and then makes the cards
 * ownerless.
 */
#include "world/news/CardReports.h"

#include "model/city/CityCards.h"
#include "model/city/Suburb.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"

void reportCard(World& world, Citizen& citizen, ReportTypes type, Cards card, int64_t shardID, DateTime time,
                DateTime::Duration timeLeft)
{
    Report report;
    report.reportType = type;
    report.shardID = shardID;
    report.reportData1 = toInt(card);
    report.reportData2 = int32_t(timeLeft / 1s);
    world.reports.write(citizen, report, time);
}

/// Reports to the players of a city that their cards in one of its towns are no longer theirs.
static void reportOwnerlessCards(World& world, const Shard& town, const Shard& city, std::optional<PlayerID> player)
{
    for (const CardCityCentreSections section : allCardSections())
        for (const CityInPlayCard& card : getCityInPlayCards(town, section)) {
            if (player && card.playerID != *player) continue;
            // A card names its player by the ID within the city, not by the account. Without such
            // a resident, no report is written.
            if (Citizen* resident = world.citizens.findResident(city, card.playerID))
                reportCard(world, *resident, ReportTypes::Cards_Card_Canceled, card.cardType, town.ShardID,
                           world.now());
        }
}

void clearTownCardOwners(World& world, int64_t townID, int64_t cityShardID, std::optional<PlayerID> player)
{
    City* town = ShardIdentifier::isResourceShard(townID) ? world.city(townID) : nullptr;
    if (!town) return;
    // Must come before clearCardOwners(), as the reports need the owners. If the city can't be
    // read there are no reports, but the cards still lose their owners.
    if (const City* city = world.cities.read(cityShardID))
        reportOwnerlessCards(world, town->shard, city->shard, player);
    clearCardOwners(town->shard, player);
}
