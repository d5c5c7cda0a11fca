#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Cities.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/MilitaryEnums.h"

#include <optional>

class ClientUserData;
class Shard;

/// A captured building in the vault: how long it is kept, and whether the city has room for it.
struct CapturedBuildingVaultItem {
    TransientUserData transientItem;
    DateTime deletionTime;  // DateTime() = kept for ever; the player may discard it
    bool canTake = false;

    bool canDelete() const { return deletionTime == DateTime(); }

    // Unused part of the agreed interface:
    bool CanSwapWithThisVaultedBuilding(const TransientUserData& vaulted) const;
};

/// Returns the level of a building in the vault. The type of a house is its level.
int levelInVault(buildingTypes type, int storedLevel);

/// Buildings that stand in no city: stored for a move or for later, or captured from other players.
class BuildingVault : public ClientPart {
public:
    explicit BuildingVault(ClientUserData& user) : m_user(user) {}

    void setTransientItems(const List<TransientUserData>& items);

    std::vector<TransientUserData> getAvailableTransferredBuildings(int64_t shardID) const;
    std::vector<TransientUserData> getTransientCapturedBuildings(int64_t shardID) const;
    std::vector<CapturedBuildingVaultItem> getCapturedBuildingVault(const Shard& shard) const;
    int maxCapturedBuildings() const;  // in the vault of a city
    bool HasVaultSpaceForCapturedBuilding(int64_t shardID) const;

    /// Returns the stored building that best replaces a ruin; none if no building of its kind is stored.
    std::optional<TransientUserData> getCloseVaultedBuildingAvailable(int64_t shardID, buildingTypes type,
                                                                      int level) const;

    /// Marks the list as outdated when buildings have disappeared from the displayed city, or when an attack has ended.
    void detectTransientChanges(const Shard& shard, bool isNewCity);
    void onReply(const CommonReturnData& reply) override;
    void update() override;
    void forget() override;

    // Unused part of the agreed interface:
    int countTransientBuildingTypes(int64_t shardID, buildingTypes type) const;
    int countTransientHouses(int64_t shardID) const;

private:
    ClientUserData& m_user;
    int m_lastCount = 0;  // of the player's buildings in the displayed city
    bool m_wasUnderAttack = false;
    bool m_isOutdated = false;  // the vault may have changed without the client's knowledge
    Pause m_pause;
    Lifetime m_lifetime;
};
