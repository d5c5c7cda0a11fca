#pragma once

#include "battle/forts/Forts.h"
#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Store.h"

/// A player's changes to forts. A plan is sent and checked as a whole, costs nothing and applies immediately. A repair
/// is paid for at its start by the city that the fort belongs to, and removes the damage at its end.
namespace battle {

/// The fort points that the player's research allows.
int fortPointsOf(const Player& player, bool isLegion);
/// Returns the fault of a plan, or kAccepted.
ErrorCodes checkFortPlan(std::span<const CityDefenseItem> items, const Player& player, bool isLegion);

/// The items that a repair would include, and its price.
struct RepairOffer {
    RepairChoice choice;
    RepairBill bill;
};
/// Offers to repair at most `percent` of the damaged items, those nearest to `centre` first. -1, -1 stands for the
/// centre of the fort.
RepairOffer offerRepair(const Player& player, const CityDefenseSetups_Forts& fort, int percent, Cell centre);
/// Returns whether the player has the coins and the store has the goods.
bool canPay(const Player& player, const Store& store, const FortCost& price);

struct PlanFort : DeedOf<ApplyMasterDefenseSetupParams, Topic::Legions> {
    static ErrorCodes check(const Shard& city, const Player& player, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};

struct PlanLegionFort : DeedOf<ApplyMasterLegionSetupParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};

struct RepairFort : DeedOf<RepairBuildingDefenseSetupParams, Topic::Legions> {
    static int64_t cityOfStore(const Params& request) { return request.thisShardID; }
    static ErrorCodes check(const Shard& city, const Player& player, const Store& store, const Moment& moment,
                            const Params& request);
    /// Returns the numbers in the refusal's text.
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply);
    static Undo predict(Player& player, const Params& request);
};

struct RepairLegionFort : DeedOf<RepairLegionDefenseSetupParams, Topic::Legions> {
    static int64_t cityOfStore(const Player& player, const Params& request);
    static ErrorCodes check(const Player& player, const Store& store, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply);
    static Undo predict(Player& player, const Params& request);
};

}
