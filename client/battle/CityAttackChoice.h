#pragma once

#include "base/Lifetime.h"
#include "model/records/BattleCalls.h"
#include "model/rules/BattleEnums.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Client;

// An attack on another player's suburb begins on the empire map, with the choice of a target and a prize. Then the
// legion enters the city and fights its way to the target's forum.

/// A resident of the city as a target of the attack.
struct PreAttackInfoClient : PreAttackInfo {
    int gloryReward = 0;               // the resident's share of the city's glory
    int numHouseBandsAvailable = 0;    // ranges of levels (`houseBrackets`) with a house that can be captured
    bool hasHousesToResearch = false;  // which can be captured after further research
    DateTime occupyRazeCooldownEnd;    // of the attacking legion
    RecentBattles recentBattles;       // against this resident

    bool HasThisCommodity(Commodities commodity) const;
    bool hasAnyOfTheCommodities() const;
    int GetHighestAvailableHouseBracket() const;  // -1 = none
};

/// Returns the highest range of levels of which the player's research allows to capture houses.
int highestHouseBracket(const Client& client);

/// Works out what the server's answer means for this player.
std::vector<PreAttackInfoClient> describeTargets(const Client& client, const PreAttackCity_ReturnData& reply);

/// What the player has chosen so far.
struct CityAttackChoice {
    CityAttackPrizeTypes type = CityAttackPrizeTypes::Invalid;
    int64_t targetUserID = -1;
    Commodities commodity = Commodities::nothing;  // for pillage
    int houseBand = -1;                            // for capturing: index in the target's `houseBrackets`, -1 = none
};

/// The cost and the reward of an attack on a target for one type of prize.
struct CityAttackOffer {
    int cost = 0;         // coins
    int reward = 0;       // glory
    int64_t seconds = 0;  // until the full prize is available again
    int percent = 100;    // percentage of the prize available now; 0 = no attack possible
    bool hasPrize = false;
};
CityAttackOffer offerOf(const Client& client, const PreAttackInfoClient& target, CityAttackPrizeTypes type,
                        bool hasVaultSpace);

/// What the player couldn't pay for a battle. A price that the player can pay is 0 here.
struct UnaffordablePrices {
    int coins = 0;
    int imperialPoints = 0;
    int commandPoints = 0;
};
/// An attack is paid twice: `entryCost` coins to enter the city, then coins and imperial points for the battle at
/// the target's forum, and command points for the way there. Returns what the player couldn't pay after having entered.
UnaffordablePrices unaffordablePricesOfForumBattle(const Client& client, const Legion& legion,
                                                   const PreAttackInfoClient& target, int entryCost);

/// Why a legion can't choose a type of prize.
struct PrizeRefusal {
    bool isRefused = false;
    ReasonWhyCityAttackTypeIsInvalid reason{};
    int provinceLevel = 0;  // named in the refusal's text
};
PrizeRefusal refusalOfPrize(const Client& client, const Legion& legion, CityAttackPrizeTypes type);
/// For example "Research needed: Pillage. Unlocks at rank 50".
std::string explainMissingResearch(const Client& client, CityAttackPrizeTypes type);
/// The same text for the prize whose research needs the lowest rank. Empty if the legion can choose a prize.
std::string whyNoPrize(const Client& client, const Legion& legion);

/// Explains why a legion that stands before a foreign city can't attack it yet; empty = it can. Returns nothing where
/// there is no city to attack.
std::optional<std::string> whyNoCityAttack(const Client& client, const Legion& legion);
/// Requests the list of targets.
void preAttackCity(Client& client, int32_t legionID, const Lifetime& owner,
                   std::function<void(const PreAttackCity_ReturnData&)> then);
/// Sends the legion into the city and shows the player that city. `then` also receives a refusal. Returns false if the
/// legion no longer exists or the rules refuse the attack.
bool attackCity(Client& client, int32_t legionID, const CityAttackChoice& choice, const Lifetime& owner,
                std::function<void(const AttackCity_ReturnData&)> then);

/// Returns whether leaving the battle also ends the player's attack on a suburb.
bool wouldLeavingEndAttack(const Client& client);
/// Returns `text`, which is about leaving the battle, with a warning if this also ends the player's attack on a suburb.
std::string warnOfAttacksEnd(const Client& client, const std::string& text);

/// Updates which barbarian invasions at a place are locked in a battle. The empire's file tells it, too, but later.
/// Asks the server every ten seconds at most.
void refreshTargetTimers(Client& client, int64_t shardID, const Lifetime& owner);
