#pragma once

#include "battle/forts/Forts.h"
#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Store.h"

/// What a player does with his forts. A plan travels whole, costs nothing and stands at once, or is refused as a whole.
/// A repair is paid at once, by the city that it belongs to, and heals at its end.
namespace battle {

/// Points that his research lets him spend.
int fortPointsOf(const Player& player, bool isLegion);
/// What is wrong with a plan; kAccepted = it may stand.
ErrorCodes checkFortPlan(std::span<const CityDefenseItem> items, const Player& player, bool isLegion);

/// What a repair around a point would mend and cost. -1, -1 is the fort's own centre.
struct RepairOffer {
    RepairChoice choice;
    RepairBill bill;
};
RepairOffer offerRepair(const Player& player, const CityDefenseSetups_Forts& fort, int percent, Cell centre);
/// By commodity number, as a Store is asked for it.
std::vector<double> goodsOf(const FortCost& cost);

struct PlanFort : DeedOf<ApplyMasterDefenseSetupParams, Topic::Legions> {
    static ErrorCodes check(const Shard& city, const Player& player, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};

struct PlanLegionFort : DeedOf<ApplyMasterLegionSetupParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};

struct RepairFort : DeedOf<RepairBuildingDefenseSetupParams, Topic::Legions> {
    static int64_t storeOf(const Params& request) { return request.thisShardID; }
    static ErrorCodes check(const Shard& city, const Player& player, const Store& store, const Moment& moment,
                            const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply);
    static Undo foretell(Player& player, const Params& request);
};

struct RepairLegionFort : DeedOf<RepairLegionDefenseSetupParams, Topic::Legions> {
    static int64_t storeOf(const Player& player, const Params& request);
    static ErrorCodes check(const Player& player, const Store& store, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply);
    static Undo foretell(Player& player, const Params& request);
};

}
