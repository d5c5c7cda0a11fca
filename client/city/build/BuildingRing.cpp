/*
 * Works out what the player may do with a tile of the city: the actions offered around a building,
 * and the cost, yield and follow-up of clearing a road, scrub or a ruin. `ringOf` is the centre of
 * the first half; it picks actions by the kind of building, the shard and the player's part in it.
 * An action that doesn't apply is left out, while one that is blocked for now stays in with the
 * text of its refusal. An empty string therefore means "allowed" throughout. The functions read
 * the shard without changing it; a trial clearing is done on a copy.
 */
#include "client/city/build/BuildingRing.h"

#include "base/Find.h"
#include "battle/forts/Forts.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/city/PlacementSearch.h"
#include "client/city/RoadLines.h"
#include "client/city/pages/BuildingPage.h"
#include "client/player/ClientUserData.h"
#include "loc/ArmyTexts.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/Upgrades.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/OwnershipAreas.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"

#include <algorithm>
#include <climits>

using enum buildingTypes;
using enum BuildingPanelFunctions;

namespace {

/// Explains how long a battle locks the fort.
std::string explainLock(const Building& building, const Shard& shard, int64_t gameTick)
{
    // The empty result tells `whyNotPlanned` that no battle locks the fort, so it goes on to its
    // other check.
    if (secondsLocked(building) == 0) return {};
    // The building still counts as locked here, even if the time left has run down to 0 at
    // `gameTick`. The text then says one second instead of zero or a negative time.
    const int64_t seconds = std::max<int64_t>(1, secondsLeftOfLock(shard, secondsLocked(building), gameTick));
    return fill(Loc::General::key_YourFortUnlocksFromBattleIn(), {FormatTimeFromSeconds(seconds, kInSentence)});
}

/// Explains why the fort's plan can't be opened. While an enemy is in the suburb, a fort can be repaired, but not
/// changed.
std::string whyNotPlanned(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick)
{
    // The lock comes first, so a fort that is both locked and under attack shows the time left.
    if (const std::string lock = explainLock(building, shard, gameTick); !lock.empty()) return lock;
    const bool isOnlyForRepair = battle::isUnderAttack(shard, user.userID);
    // Damage lifts this refusal: the plan has to open during an attack so that the fort can be
    // repaired. An undamaged fort has nothing to repair and stays closed.
    return isOnlyForRepair && !building.isFortForumDamaged(shard.gameTick())
               ? Loc::General::key_FortIsUnderAttackHeading()
               : "";
}

bool canSendLegion(const Building& building, const Shard& shard, const ClientUserData& user)
{
    // An ID of 0 gives the legion no building to go to, and the player needs a legion marker in
    // this very shard.
    return building.buildingID != 0 && user.legions.markerIn(shard);
}

/// Adds the actions of the player's own forum, except for the upgrade.
void addForumActions(BuildingRing& ring, const Building& forum, const Shard& shard, const ClientUserData& user,
                     int64_t gameTick)
{
    // The fort's action is added even when it is refused, so that its button can show the reason.
    ring.actions.push_back({fort, "IcnFort", whyNotPlanned(forum, shard, user, gameTick)});
    ring.actions.push_back({resourceSelect, "IcnResourceSelect"});
    const auto slot = shard.getUserShardResources(user.userID);
    if (!slot) return;
    // Leader and deputy get the same action and differ only in the sprite. Leader is tested first;
    // a player who is neither gets no such action.
    if (slot->SR1_Status_IsLeader()) ring.actions.push_back({cityLeaderVoting, "Leader32"});
    else if (slot->isDeputy()) ring.actions.push_back({cityLeaderVoting, "Deputy32"});
}

/// Adds the actions of the city centre's column and docks.
void addCentreActions(BuildingRing& ring, const Building& building, const Shard& shard, bool isMember,
                      bool isNewcomersIsland)
{
    // An open column leads to different pages: visitors see the leaders of the other city, members
    // vote and deliver glory. The visitor's action has to be added before the next check, which
    // returns for everyone who isn't a member.
    const bool isOpenColumn = building.Type() == Vavurod_column && building.B1_Unlocked();
    if (isOpenColumn && !isMember) ring.actions.push_back({otherCityViewLeaders, "IcnNews"});
    if (!isMember || isNewcomersIsland) return;
    if (isOpenColumn) {
        ring.actions.push_back({cityLeaderVoting, "IcnNews"});
        ring.actions.push_back({deliverGloryToHouse, "IcnGlory"});
    }
    if (building.Type() == Docks && ShardIdentifier::isPlayerShard(shard.ShardID))
        ring.actions.push_back({dock, "IcnExport"});
}

/// Returns "Level 4"; empty for buildings whose level isn't shown.
std::string describeLevel(const Building& building, int64_t gameTick, bool isNewcomersIsland)
{
    const buildingTypes type = building.Type();
    // Buildings that are closed to newcomers look the same at every level.
    const bool isClosed = isNewcomersIsland && isCityCentreFeedinDisabledBuilding(type);
    if (isClosed || opensLater(type)) return {};
    const int level = levelShown(building, gameTick);
    // A level of 0 or below gets no text, so nothing like "Level 0" appears under the heading.
    return level > 0 ? levelText(level) : "";
}

/// Tells on whose land a hut stands, since only the owner of the land can activate it. Empty for other buildings.
std::string describeLand(const Building& hut, const Shard& shard, const ClientUserData& user)
{
    // Buildings that aren't huts are treated like huts on unowned ground, so one check ends both
    // cases.
    const PlayerID owner = isBarbBuilding(hut.Type()) ? shard.getOwnerDataXY(tileOf(hut)) : PlayerID::Nobody;
    if (owner == PlayerID::Nobody) return {};
    if (shard.isUser(owner, user.userID)) return Loc::Battles::key_OnYourLand();
    const std::string neighbour = nameOfResident(shard, owner);
    // The name is empty if the owner's slot is no longer in use. The line is then dropped, since
    // it would otherwise lack its name.
    return neighbour.empty() ? "" : fill(Loc::Battles::key_OnLandOf(), {neighbour});
}

}

std::string nameShown(const Building& building, const Shard& shard)
{
    if (!isBarbBuilding(building.Type())) return getBuildingName(building, shard.ShardID);
    // A hut's army ID is also the map ID of its battle.
    const EmpireEnemyTypes enemy = battle::SBattleMapDefinitions::GetEmpireEnemyTypeFromMapID(building.B4_ArmyID());
    // If the map ID leads to no named people, the hut falls back to the plain name of its type.
    const std::string people = GetEnemyTypeName(enemy);
    return people.empty() ? getBuildingName(building.Type()) : fill(Loc::General::key_Settlement(), {people});
}

std::string nameOfResident(const Shard& shard, PlayerID player)
{
    // The slot can be missing or unused, and both cases give an empty name. Callers such as
    // `describeLand` rely on that to leave out their text.
    const auto slot = shard.getPlayerSlot(player);
    return slot && slot->isUsed() ? escaped(slot->SR80_Username()) : "";
}

std::string whyNotToVault(const Building& building, const Shard& shard, int64_t gameTick)
{
    using enum BuildingsDelete::Obstacle;
    switch (BuildingsDelete::findObstacle(shard, building, gameTick)) {
    case Construction: return Loc::Error::key_CantVaultWhileConstructing();
    case Barbarians: return explainRefusal(ErrorCodes::ERROR_CODE_MOVEBUILDING__TOO_NEAR_BARBS);
    case Battle:
        // This obstacle covers two situations. A building locked in battle can tell how long the
        // lock lasts; otherwise there is no time to show, and the general refusal is used.
        return isLockedInBattle(building) ? explainLock(building, shard, gameTick)
                                          : explainRefusal(ErrorCodes::ERROR_CODE_MOVEBUILDING__UNDER_ATTACK);
    case Damage: return Loc::Error::key_CantVaultWhileFortIsDamaged();
    default: return {};
    }
}

bool CanMoveBuilding(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick)
{
    // These conditions depend on the building alone. The next line adds those that depend on the
    // player and on enemies, and any one of them is enough to refuse the move.
    if (!building.exists() || building.isConstructing(gameTick) || !buildingCanBeMoved(building.Type())) return false;
    return isPlayersBuilding(building, shard, user) && !attackerOf(shard, building) && !isLockedInBattle(building);
}

bool CheckIfUpgradable(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick)
{
    const buildingTypes type = building.Type();
    const bool isNewcomersIsland = ShardIdentifier::isFeedInShard(shard.ShardID);
    // In a player city only residents may upgrade. Other kinds of shard pass this check, so there
    // the type and rank decide.
    if (ShardIdentifier::isPlayerShard(shard.ShardID) && !shard.isHomeOf(user.userID)) return false;
    if (isNewcomersIsland && isCityCentreFeedinDisabledBuilding(type)) return false;

    const int rank = building.buildingUpgradeRank();
    const bool hasHighestRank = BuildingDonations::hasHighestRank(shard, building);
    if (isCityCentreDonationUpgradeBuilding(type)) {
        // For example, a building of rank 0 on the newcomers' island can still be upgraded, but at
        // rank 1 the answer is no, even if higher ranks exist elsewhere.
        const bool isFinishedOnIsland = isNewcomersIsland && rank == 1;  // newcomers build only the first level
        return !hasHighestRank && !isFinishedOnIsland;
    }
    if (type == Colony) return !hasHighestRank;
    if (!growsByType(type) && !hasUpgradePath(type)) return false;
    // This has to come before the checks for a next level. A building at work on its last level
    // would fail those, and the player would lose the way to its progress.
    if (building.isConstructing(gameTick)) return true;  // the same action shows the progress of the work
    if (growsByType(type) || type == Barracks) return hasNextLevel(user, building);
    const bool standsOnResource = isPrimaryResourceBuilding(type) || isBuildingResourceShardProductionBuilding(type);
    // The limit applies to the current rank: one below the maximum still allows an upgrade, the
    // maximum itself doesn't. Buildings on a resource aren't held to this limit.
    return standsOnResource || rank < GameSettings::MAX_PRODUCTION_BUILDING_LEVEL;
}

BuildingRing ringOf(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick)
{
    const buildingTypes type = building.Type();
    const bool isMember = shard.isHomeOf(user.userID);
    const bool isOwn = isPlayersBuilding(building, shard, user);
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);
    const bool isNewcomersIsland = ShardIdentifier::isFeedInShard(shard.ShardID);
    // Worked out once for all branches below. `addUpgrade` tests it, so a branch only has to
    // decide whether this player may see the upgrade at all.
    const bool isUpgradable = CheckIfUpgradable(building, shard, user, gameTick);

    BuildingRing ring;
    ring.heading = nameShown(building, shard);
    ring.underText = describeLevel(building, shard.gameTick(), isNewcomersIsland);
    addPart(ring.underText, "\n", describeLand(building, shard, user));

    // Actions keep the order in which they are added. Without a refusal, the action counts as
    // possible.
    const auto add = [&ring](BuildingPanelFunctions function, const char* sprite, std::string refusal = {}) {
        ring.actions.push_back({function, sprite, std::move(refusal)});
    };
    const auto addUpgrade = [&] {
        if (isUpgradable) add(upgrade, "IcnUpgrade");
    };
    const auto addLegion = [&] {
        if (canSendLegion(building, shard, user)) add(moveLegionTo, "IcnMove");
    };

    // Another player's forum offers nothing but information about its owner. Returning here also
    // skips the general `info` action and the move to the vault.
    if (isForum(type) && !isOwn) {
        add(userinfo, "IcnInfo");
        return ring;
    }
    add(info, "IcnInfo");
    // Only the first matching branch runs, so the order matters for types that fit several tests.
    // A new type that fits none ends up in the last branch.
    if (isForum(type)) {
        addUpgrade();
        addForumActions(ring, building, shard, user, gameTick);
    } else if (isWharf(type)) {
        // Upgrade and trade have separate conditions: the upgrade depends on the wharf being
        // unlocked, while trade also needs a member, an unlocked building and a type other than
        // the empty wharf.
        if (isWharfUnlocked(shard, building)) addUpgrade();
        if (isMember && type != Wharf_Empty && building.B1_Unlocked()) add(trade, "IcnTrade");
    } else if (isCentreClickableBuilding(type)) {
        addUpgrade();
        addCentreActions(ring, building, shard, isMember, isNewcomersIsland);
    } else if (hasBlockingRadius(type)) {
        if (isOwn) {
            addUpgrade();
            add(fort, "IcnFort", whyNotPlanned(building, shard, user, gameTick));
        }
        if (isOwn && type == Barracks) add(barracks, "IcnBarracks");
    } else if (type == ExplorersCamp) {
        if (isOwn) {
            add(explorer, "IcnForager");
            addUpgrade();
        }
    } else if (IsStoneCircle(type)) {
        if (building.B1_StoneCircleInactive()) addLegion();  // legions attack active ones instead
    } else {
        // Three groups may see the upgrade: owners of buildings that aren't player services,
        // anyone at a service without workers, and anyone in a town. `isUpgradable` can still rule
        // it out.
        if ((isOwn && !isPlayerServiceBuilding(type)) || isWorkerlessServiceBuilding(type) || isTown) addUpgrade();
        if (isTown && isBuildingResourceShardProductionBuilding(type)) addLegion();
    }
    // Comes after the branches, so it applies to any kind of building that the player owns and may
    // delete. An obstacle doesn't remove the button but gives it a refusal.
    if (isOwn && buildingCanBeDeleted(type) && ShardIdentifier::isPlayerShard(shard.ShardID))
        add(delete_, "IcnMoveToVault", whyNotToVault(building, shard, gameTick));
    return ring;
}

ClearableTile clearableAt(const Shard& shard, IPoint position)
{
    const Tile tile = shard.tile(position);
    switch (tile.type()) {
    case logicType::Road1: return {{.commandPoints = GameSettings::ROAD_DELETE_COST}, RoadRuinOrScrub::road};
    case logicType::Scrub: return {clearingOf(shard, Commodities::scrub), RoadRuinOrScrub::scrub};
    // Only a ruin's anchor leads on to the code below. Any other tile type returns the default
    // result with kind `none`, which means that there is nothing to clear.
    case logicType::RuinAnchor: break;
    default: return {};
    }
    ClearableTile ruin{clearingOf(shard, Commodities::fakeRuin), RoadRuinOrScrub::ruin};
    // The memory layer keeps what stood here. Its `value` changes meaning with `logic`: for a hut
    // it is the player who destroyed it, for a building it is the building's type. If neither
    // matches, the ruin stays without a type and with level 0.
    const TileMemory memory = decodeMemoryLayer(tile.memory());
    if (memory.logic == logicType::BarbHutRuins) {
        ruin.ruinOf = BarbHall;
        ruin.destroyer = nameOfResident(shard, PlayerID(memory.value));
    } else if (memory.logic == logicType::Building) {
        ruin.ruinOf = buildingTypes(memory.value);
        ruin.ruinLevel = memory.buildingLevel;
    }
    return ruin;
}

std::string whyNotReplaced(const Shard& shard, const ClientUserData& user, IPoint ruin,
                           const PlaceBuildingParams& replacement)
{
    // The ruin is removed from a copy before the check, so the rules judge the ground as it will
    // be after clearing, while the displayed city keeps its ruin.
    Shard cleared(shard);
    removeRuins(cleared, ruin);
    const ErrorCodes refusal = PlaceBuilding::check(cleared, user, replacement);
    return refusal == kAccepted ? "" : explainRefusal(refusal);
}

std::vector<Loss> lossesOfClearing(const ClearableTile& tile, const Shard& shard, const ClientUserData& user)
{
    std::vector<Loss> losses;
    const auto slot = shard.getUserShardResources(user.userID);
    // Without a slot the room can't be compared with the yield, so no loss is reported and
    // `withYieldThatFits` leaves the yield as it is.
    if (!slot) return losses;
    for (const auto& [commodity, amount] :
         {std::pair(Commodities::Wood, tile.wood), {Commodities::Stone, tile.stone}}) {
        const int room = int(roomFor(shard, user, commodity));
        // For example, a yield of 50 wood with room for 30 gives a loss of 20. A yield that fits
        // exactly isn't listed.
        if (amount > room) losses.push_back({commodity, amount - room});
    }
    return losses;
}

ClearableTile withYieldThatFits(ClearableTile tile, const Shard& shard, const ClientUserData& user)
{
    for (const auto& [commodity, amount] : lossesOfClearing(tile, shard, user)) {
        // Choosing between two fields is enough because `lossesOfClearing` reports wood and stone
        // only. Another commodity added there would be taken off the stone here. With 50 wood and
        // a loss of 20, 30 remain.
        int& yield = commodity == Commodities::Wood ? tile.wood : tile.stone;
        yield -= amount;
    }
    return tile;
}

std::optional<IPoint> GetClosestRoad(const Shard& shard, const ClientUserData& user, IPoint removed,
                                     std::optional<IPoint> removedBefore)
{
    const PlayerID player = shard.findPlayer(user.userID);
    // The removed tile is ruled out explicitly, since the search square contains it and the shard
    // may still show its road.
    const auto isNext = [&](IPoint tile) { return tile != removed && isRemovableRoad(shard, player, tile); };
    if (removedBefore) {
        // The step from the earlier piece to this one gives the direction. After (4, 5) and then
        // (5, 5), the tile tried first is (6, 5). If no removable road lies there, the search
        // below takes over.
        const IPoint next = removed + straightDirection(removed - *removedBefore);
        if (isNext(next)) return next;
    }
    // Only look nearby, since the player is removing this road, not one at the other end of the city.
    constexpr int kReach = 3;
    const std::vector<IPoint> around = squareAround(removed, kReach);
    // Distances are squared, so the limit is 3 * 3 + 1 = 10. A road three tiles straight away has
    // 9 and is found; a corner of the square has 18 and isn't. `INT_MAX` puts unsuitable tiles
    // beyond the limit.
    const IPoint* nearest = findNearest(around, kReach * kReach + 1, [&](IPoint tile) {
        return isNext(tile) ? distanceSquared(tile, removed) : INT_MAX;
    });
    // The tile is copied out because the pointer leads into the local `around`. Null means that no
    // removable road is near.
    return nearest ? std::optional(*nearest) : std::nullopt;
}

// Unused part of the agreed interface:

int GetBuildingLevel(const Building& building, int64_t gameTick)
{
    const buildingTypes type = building.Type();
    // A house's level depends on the tick, while forums and huts have theirs in the type itself.
    // Only the remaining buildings use the stored rank, and 0 stands for no level.
    if (isHouse(type)) return building.getEffectiveHouseUpgradeRank(gameTick);
    if (isForum(type)) return getForumLevel(type);
    if (isServiceBuilding(type) || !building.exists()) return 0;
    return isBarbBuilding(type) ? getHutLevel(type) : building.buildingUpgradeRank();
}
