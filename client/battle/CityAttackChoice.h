#pragma once

#include "base/Lifetime.h"
#include "model/records/BattleCalls.h"
#include "model/rules/BattleEnums.h"

#include <functional>
#include <vector>

class Client;

// An attack on another player's suburb begins on the empire map: whom, and for which prize. Then the legion stands in
// the city and fights its way to his forum.

/// Somebody who lives there, as the attacker sees him.
struct PreAttackInfoClient : PreAttackInfo {
    int gloryReward = 0;             // his share of what the city has
    int numHouseBandsAvailable = 0;  // of which the attacker may take one
    DateTime occupyRazeCooldownEnd;  // of the legion

    bool HasThisCommodity(Commodities commodity) const;
    bool hasAnyOfTheCommodities() const;
    int GetHighestAvailableHouseBracket() const;  // -1 = none
};

/// What the answer of the server means for this player.
std::vector<PreAttackInfoClient> describeTargets(const Client& client, const PreAttackCity_ReturnData& reply);

/// What the player has chosen so far.
struct CityAttackChoice {
    CityAttackPrizeTypes type = CityAttackPrizeTypes::Invalid;
    int64_t targetUserID = -1;
    Commodities commodity{};  // to carry off
    int houseBand = -1;
};

/// What a target brings and costs with one type of prize.
struct CityAttackOffer {
    int cost = 0;         // denarii
    int reward = 0;       // glory
    int64_t seconds = 0;  // until he can be attacked for all of it, or at all
    int percent = 100;    // of the prize, until then; 0 = he can't be attacked for it
    bool hasPrize = false;
};
CityAttackOffer offerOf(const Client& client, const PreAttackInfoClient& target, CityAttackPrizeTypes type,
                        bool hasVaultSpace);

/// Why a type of prize is closed to this legion; Accepted: it isn't.
struct PrizeRefusal {
    bool isRefused = false;
    ReasonWhyCityAttackTypeIsInvalid reason{};
    int provinceLevel = 0;
};
PrizeRefusal whyNotFor(const Client& client, const Legion& legion, CityAttackPrizeTypes type);
/// "Research needed: Pillage. Unlocks at rank 50"
std::string explainMissingResearch(const Client& client, CityAttackPrizeTypes type);
/// The same for the first prize that he will be able to win, as long as he can't win any; else nothing.
std::string whyNoPrizeAtAll(const Client& client);

/// Imperial points that he has no room for stay with his victim.
bool hasRoomForImperialPoints(const Client& client);

bool canAttackCity(Client& client, int32_t legionID);
/// But for a legion that holds the gate: that one is to be beaten first.
bool isKeptOutByGuards(Client& client, int32_t legionID);
/// Asks who lives there.
void preAttackCity(Client& client, int32_t legionID, const Lifetime& owner,
                   std::function<void(const PreAttackCity_ReturnData&)> then);
/// Sends the legion in, and the player after it. `then` hears of a refusal, too. False when the legion has gone.
bool attackCity(Client& client, int32_t legionID, const CityAttackChoice& choice, const Lifetime& owner,
                std::function<void(const AttackCity_ReturnData&)> then);

/// Which barbarians before a place are in a battle just now: the empire's file knows it only later. Every ten seconds
/// at most.
void refreshTargetTimers(Client& client, int64_t shardID, const Lifetime& owner);
