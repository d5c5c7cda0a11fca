#include "client/player/BuildingVault.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/city/Vault.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Shard.h"
#include "net/Networking.h"

#include <algorithm>

namespace {

constexpr auto kBetweenQuestions = 30s;

bool isHouseItem(const TransientUserData& item) { return isHouse(buildingTypes(item.ItemType)); }

}

int levelInVault(buildingTypes type, int storedLevel) { return isHouse(type) ? getHouseLevel(type) : storedLevel; }

void BuildingVault::setTransientItems(const List<TransientUserData>& items)
{
    if (!items) return;
    m_user.transientItems = *items;
    m_user.context.notices.changed(Topic::Cities);
}

std::vector<TransientUserData> BuildingVault::getAvailableTransferredBuildings(int64_t shardID) const
{
    const int32_t cityID = m_user.cities.GetCityID(shardID);
    if (cityID < 0) return {};
    return getBuildingsInVault(m_user, cityID);
}

std::vector<TransientUserData> BuildingVault::getTransientCapturedBuildings(int64_t shardID) const
{
    const int32_t cityID = m_user.cities.GetCityID(shardID);
    if (cityID < 0) return {};
    return getCapturedHouses(m_user, cityID, m_user.context.serverClock.getCurrentSystemTime());
}

std::vector<CapturedBuildingVaultItem> BuildingVault::getCapturedBuildingVault(const Shard& shard) const
{
    const bool hasRoom = !isLimitReached(shard, m_user, buildingTypes::House);
    std::vector<CapturedBuildingVaultItem> vault;
    for (const TransientUserData& item : getTransientCapturedBuildings(shard.ShardID))
        vault.push_back({item, deletionTime(item), hasRoom});
    return vault;
}

int BuildingVault::maxCapturedBuildings() const
{
    return GetNumCapturedBuildingsCanSaveInVault(
        getResearchLevel(m_user.researches, Researches::CityAttack_CaptureBuilding));
}

bool BuildingVault::HasVaultSpaceForCapturedBuilding(int64_t shardID) const
{
    return int(getTransientCapturedBuildings(shardID).size()) < maxCapturedBuildings();
}

std::optional<TransientUserData> BuildingVault::getCloseVaultedBuildingAvailable(int64_t shardID, buildingTypes type,
                                                                                 int level) const
{
    const bool wantsHouse = isHouse(type);
    const auto candidates = allWhere(getAvailableTransferredBuildings(shardID), [&](const TransientUserData& item) {
        return wantsHouse ? isHouseItem(item) : item.ItemType == toInt(type);
    });
    // The nearest level is the best; of two equally near ones, the lower.
    const auto order = [&](const TransientUserData& item) {
        const int itemLevel = levelInVault(buildingTypes(item.ItemType), item.level);
        return std::pair(std::abs(int64_t{itemLevel} - levelInVault(type, level)), itemLevel);
    };
    const auto best = std::ranges::min_element(candidates, {}, order);
    return best != candidates.end() ? std::optional(*best) : std::nullopt;
}

void BuildingVault::detectTransientChanges(const Shard& shard, bool isNewCity)
{
    const auto slot = shard.getUserShardResources(m_user.userID);
    if (!slot) return;
    const int count = int(shard.getUserBuildings(m_user.userID).size());
    const bool isUnderAttack = slot->isUnderAttack();

    const bool hasAttackEnded = m_wasUnderAttack && !isUnderAttack;
    const bool mayHaveLostBuildings = count < m_lastCount || hasAttackEnded;
    m_lastCount = count;
    m_wasUnderAttack = isUnderAttack;
    if (mayHaveLostBuildings && !isNewCity) m_isOutdated = true;
}

void BuildingVault::onReply(const CommonReturnData& reply)
{
    // A building may have entered or left the vault by an order whose answer was lost or came too late.
    if (m_user.isOvertaken(reply) || isAnswerLost(reply)) m_isOutdated = true;
}

void BuildingVault::update()
{
    if (!m_isOutdated || !m_pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) return;
    m_isOutdated = false;
    m_user.context.calls.send(CallKind::refresh(), GetTransientItemListParams{}, m_lifetime,
                              [this](const GetTransientItemList_ReturnData& reply) {
                                  if (reply.Success) m_user.takePossessions(reply);
                              });
}

void BuildingVault::forget()
{
    m_lastCount = 0;
    m_wasUnderAttack = m_isOutdated = false;
    m_pause.end();
}

// Unused part of the agreed interface:

int BuildingVault::countTransientBuildingTypes(int64_t shardID, buildingTypes type) const
{
    return int(std::ranges::count_if(getAvailableTransferredBuildings(shardID), [type](const TransientUserData& item) {
        return isSameKind(buildingTypes(item.ItemType), type);
    }));
}

int BuildingVault::countTransientHouses(int64_t shardID) const
{
    return int(std::ranges::count_if(getAvailableTransferredBuildings(shardID), isHouseItem));
}

bool CapturedBuildingVaultItem::CanSwapWithThisVaultedBuilding(const TransientUserData& vaulted) const
{
    return isHouseItem(vaulted) && vaulted.ItemType < transientItem.ItemType;
}
