/*
 * Carries a player's record over from the newcomers' island to its main world. emigrate() first
 * makes the checks that can refuse the move, then gives up the island's city, copies the record,
 * hands reports, letters and the ranking to the new user ID, and finally seeks a plot in the main
 * world. That last step can still fail, and the changes made before it aren't taken back within
 * the function itself.
 */
#include "world/homes/Emigration.h"

#include "base/Find.h"
#include "model/city/Vault.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/citizens/Population.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/players/Guide.h"
#include "world/war/Battles.h"
#include "world/war/Legions.h"

using enum ErrorCodes;

namespace {

/// Replaces the old user ID in the settler's belongings. Legion IDs contain the world's number, so they change as well.
void replaceUserID(Citizen& settler)
{
    // settler.userID must already be the new one here, since everything below is derived from it.
    for (PlayerCityData& suburb : settler.cityData) suburb.userID = settler.userID;
    for (Legion& legion : settler.legions) {
        // The barracks among the transient items still hold the former ID, so it is kept to find
        // them after the legion has got its new one.
        const int32_t formerID = legion.legionID;
        legion.legionID = legionIDOf(settler, formerID);
        legion.UserID = settler.userID;
        if (legion.formations)
            for (Cohort_FormationSetup& cohort : *legion.formations) cohort.legionID = legion.legionID;
        for (TransientUserData& item : settler.transientItems)
            if (isBarracksOf(formerID, item)) item.data = legion.legionID;
    }
    for (TransientUserData& item : settler.transientItems) item.UserID = settler.userID;
}

}

ErrorCodes checkPlotForNewcomer(World& mainWorld, int64_t cityShardID, int forumSlot)
{
    const City* city = mainWorld.visit(cityShardID);  // founds it if it is new
    if (!city || !ShardIdentifier::isInHomeland(cityShardID)) return ERROR_CODE__MOVE_SHARDS__INVALID_SHARD;
    const int plot = plotOfForumSlot(cityShardID, forumSlot);
    // A plot can be free on the ground and yet be reserved, so both the city and the list of
    // occupants are asked.
    const auto occupants = mainWorld.places.occupantsFor(kNewcomer, cityShardID, mainWorld.now());
    const bool isTaken =
        !isFreePlot(city->shard, plot) || contains(occupants, forumSlot, &ShardOccupancyData::forumSlot);
    return isTaken ? ERROR_CODE__MOVE_SHARDS__NO_AVAILABLE_CITY : kAccepted;
}

ErrorCodes emigrate(World& island, Citizen& newcomer, const MoveShardsParams& request)
{
    World* mainWorld = mainWorldOf(island);
    // Keeps an account from getting a second citizen in the main world. A newcomer without a home
    // has no city to move from.
    if (!mainWorld || homeOf(newcomer) < 1 || mainWorld->citizens.hasAccount(newcomer.accountID))
        return ERROR_CODE__MOVE_SHARDS__ALREADY_LEFT_WORLD;
    if (mainWorld->hasEnded()) return ERROR_CODE_GENERIC_WORLD_ENDED;
    const int price = getRelocationPointCostForInitialMigration();
    if (newcomer.relocationPoints < price) return ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_RELOCATION_POINTS;
    const bool hasChosenPlot = request.newShardID > 0;
    if (hasChosenPlot)
        if (const ErrorCodes refusal = checkPlotForNewcomer(*mainWorld, request.newShardID, request.forumSlot);
            refusal != kAccepted)
            return refusal;
    // This only counts plots, so that a full world refuses before anything of the newcomer's is
    // changed. giveHome() can still fail later.
    if (!hasChosenPlot && !hasFreePlot(*mainWorld)) return ERROR_CODE__MOVE_SHARDS__NO_AVAILABLE_CITY;

    endGuide(island, newcomer);  // the main world has none, and an unfinished lesson would block deeds there for ever
    endUnfoughtBattle(island, newcomer);
    // Collected before leaveCity(), after which homeOf() no longer leads to this city.
    // renameNamesakes() needs the names of these simulated neighbours at the end.
    std::set<std::string> neighbours;
    for (const ShardOccupancyData& resident : island.places.at(homeOf(newcomer)).residents)
        if (const Citizen* neighbour = island.citizens.read(resident.userID); neighbour && !isPerson(*neighbour))
            neighbours.insert(neighbour->userName);
    leaveCity(island, newcomer, kFirstHome);
    // Paid before the record is copied, so that the settler gets only the rest: with 5 points and
    // a price of 2, 3 go along.
    newcomer.relocationPoints -= price;
    Citizen& settler = mainWorld->citizens.add(newcomer.userName, newcomer.accountID);
    // The settler is a copy of the newcomer, with the ID and the name that the main world has given.
    const int64_t userID = settler.userID;
    // The assignment below overwrites the whole record, so the ID and the name are saved first and
    // put back after it.
    const std::string name = settler.userName;
    settler = newcomer;
    settler.userID = userID;
    settler.userName = name;
    // These fields belong to the stay on the island and start afresh in the main world.
    settler.session.clear();
    settler.battleLock.reset();
    settler.lastShardVisited = -1;
    settler.freeMigrateUsed = settler.movedFromProtected = false;
    replaceUserID(settler);
    island.reports.changeOwner(newcomer.userID, userID);
    island.letters.changeOwner(newcomer.userID, userID);
    // The ranking by beaten barbarians
    island.database().run("UPDATE fallen SET userID = ?, worldID = ? WHERE userID = ?", userID, mainWorld->plan.worldID,
                          newcomer.userID);
    newcomer.legions.clear();  // they belong to the settler now

    // If this fails, the refusal undoes all changes above.
    const bool isSettled = hasChosenPlot
                               ? settleOn(*mainWorld, settler, request.newShardID, request.forumSlot, kFirstHome)
                               : giveHome(*mainWorld, settler);
    if (!isSettled) return ERROR_CODE__MOVE_SHARDS__NO_AVAILABLE_CITY;
    renameNamesakes(*mainWorld, homeOf(settler), neighbours);
    return kAccepted;
}
