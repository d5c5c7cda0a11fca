#pragma once

#include "client/empire/EmpireAlliances.h"
#include "client/empire/EmpireMovers.h"
#include "client/empire/EmpirePlaces.h"

#include <memory>
#include <unordered_map>

class ClientUserData;
class MapDefinition;
struct EmpireStatus;

/// The empire map in the form that panels need: places, owners, movements and alliances. The changing state is in
/// Things. Topic::Empire announces changes.
class EmpireVillages {
public:
    explicit EmpireVillages(ClientUserData& user);

    EmpireAlliances alliances;
    EmpireMovers movers;

    /// Creates all places of a world's map. `knownShardID` is a city of the player's world.
    void init(std::shared_ptr<const MapDefinition> map, int64_t knownShardID);
    const MapDefinition* map() const { return m_map.get(); }

    /// Takes a file of the empire.
    void setEmpireMapData(const EmpireStatus& status, const EmpireChanges& changes);
    /// Takes the goods of the villages on the newcomers' island, which the empire's file lacks.
    void importFeedinSettlements(const FeedInSettlements& settlements);
    /// Clears what init() doesn't replace when the player enters another world.
    void clearData();

    // ---- Look-ups. Only the position in an ID matters, not its world, type and system. But for each city of the
    // newcomers' island they find the one place that stands for it.
    const VillageMapData* GetVillageMapDataFromShardID(int64_t shardID) const;
    const VillageMapData* GetVillageMapDataFromXYID(int32_t xyID) const;
    const SettlementMapData* GetSettlementMapDataFromShardID(int64_t shardID) const;
    const CommonMapShardData* findPlace(int64_t shardID) const;  // of any kind
    /// The name of a city, town or village; empty for a place that isn't on the map.
    std::string nameOf(int64_t shardID) const;
    /// The level by which panels choose a city's picture; 0 for a place that isn't on the map.
    int levelBandOf(int64_t cityShardID) const;
    const std::vector<VillageMapData>& places() const { return m_places; }               // all except villages
    const std::vector<SettlementMapData>& settlements() const { return m_settlements; }  // the villages
    const std::vector<ClientInvasionMarkerInfo>& invasionMarkersInfo() const { return m_invasionMarkers; }
    const std::map<int64_t, Bytes>& shields() const { return m_shields; }  // by player
    bool isActiveProvince(int32_t provinceID) const;

    // ---- Ownership
    /// Returns whether a lawless stronghold next to the place, in the same province, blocks it for all players.
    bool StrongholdLocked(int64_t shardID) const;
    SenateGods GetHouseGod(const CommonMapShardData& place) const;
    /// The points that the place loses with each decay.
    int GetIPDecayValue(const CommonMapShardData& place) const;

    struct GloryEntry {
        std::string name;
        int32_t glory;
        int32_t allianceID;
    };
    std::vector<GloryEntry> gloryLeaderBoard() const;  // highest first

    // ---- Changes that replies tell before the file does
    /// `captureIPs`: the imperial points that hold the place for the owner.
    void setOwner(int64_t shardID, int64_t ownerShardID, int32_t captureIPs = 0);
    /// Lowers the number of cargoes that a place has left.
    void limitCargoes(int64_t shardID, int32_t most);
    void ImportOccupancyData(int64_t shardID, const std::vector<ShardOccupancyData>& occupants);
    /// Marks a stronghold as dominated, or even as pacified.
    void clientSideSetDominated(int64_t shardID, bool isPacified);
    /// Sets until when a battle keeps the legion or the barbarian army busy.
    void updateLegionLock(int32_t legionID, DateTime until);
    void updateInvasionLock(int32_t invasionID, DateTime until);
    /// Removes the barbarian armies that a victory drives off.
    void weakenInvasion(int32_t invasionID);

    // Unused part of the agreed interface:
    /// Also true for a pacified stronghold.
    bool DominatedStronghold(const VillageMapData& stronghold) const;
    bool PacifiedStronghold(const VillageMapData& stronghold) const;
    /// Towns, capitals, strongholds and sacred spaces that these cities own.
    std::vector<int64_t> getCityOwnedShardsForEmpireMovement(const std::vector<int64_t>& cities) const;
    std::vector<int64_t> getCityOwnedSettlements(const std::vector<int64_t>& cities) const;
    std::vector<int64_t> getAllShardsForHouse(SenateGods god) const;
    int64_t getTradeNodeIDFromCityID(int64_t cityShardID) const;

private:
    void changePlace(int64_t shardID, const std::function<void(Place&)>& change);
    void showIsland();

    ClientUserData& m_user;
    std::shared_ptr<const MapDefinition> m_map;
    std::vector<VillageMapData> m_places;
    std::vector<SettlementMapData> m_settlements;
    std::unordered_map<int32_t, size_t> m_placesAt;  // by xyID; look-ups only, since the order is undefined
    std::unordered_map<int32_t, size_t> m_settlementsAt;
    std::vector<ClientInvasionMarkerInfo> m_invasionMarkers;
    std::map<int64_t, Bytes> m_shields;
    std::vector<int32_t> m_activeProvinces;
};
