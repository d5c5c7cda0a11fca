/*
 * Works out which part of a damaged fort to repair and what that costs, then sends the order to
 * the server. The choice consists of a percentage and a centre; when either changes, the marked
 * items, the cost and the affordable percentage are computed again together, so that they match.
 * setupInitialRepairsPlan has to run first, as it sets the centre and copies the damage that
 * isOutdated compares with. The fort is looked up through the plans at each use, since it can
 * disappear in the meantime.
 */
#include "client/battle/FortRepairs.h"

#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/rules/Services.h"

#include <algorithm>
#include <type_traits>

using battle::Cell;

std::optional<Store> FortRepairs::store() const
{
    return m_client.deeds.storeIn(m_plans.isLegion()
                                      ? battle::RepairLegionFort::cityOfStore(m_client.user, {.legionID = m_plans.id()})
                                      : m_client.game.PlayingShardID);
}

bool FortRepairs::canPay(int percent) const
{
    const auto* fort = m_plans.fort();
    const auto goods = store();
    // An unknown stock counts as unable to pay, so a damaged fort has an affordable percentage of
    // 0 until the server has told the stock.
    if (!fort || !goods) return false;
    const battle::RepairOffer offer = battle::offerRepair(m_client.user, *fort, percent, m_centre);
    return battle::canPay(m_client.user, *goods, offer.bill.toPay);
}

void FortRepairs::setupInitialRepairsPlan()
{
    const auto* fort = m_plans.fort();
    if (!fort) return;
    m_damage = vectorOf(fort->damageData);
    const bool isRunning = m_plans.state() == FortPlanningState::repairing;
    const Cell chosen = isRunning ? Cell(fort->repairCentreX, fort->repairCentreY) : Cell::minusOne();
    m_centre = battle::getFortCentrePos(battle::unpacked(*fort), chosen);
    m_percent = isRunning ? fort->repairPercent : 100;
    updateMarksAndCost();
    // With 40 percent affordable, the choice drops from 100 to 40 and the marks are made again.
    // With 0 it stays at 100, so the full price is shown.
    const bool canPayOnlyForPart = m_affordablePercent > 0 && m_affordablePercent < 100;
    if (isRunning || !canPayOnlyForPart) return;
    m_percent = m_affordablePercent;
    updateMarksAndCost();
    if (m_choice.marked < 1) setPercent(100);  // too little for a single item
}

bool FortRepairs::isOutdated() const
{
    const auto* fort = m_plans.fort();
    return fort && vectorOf(fort->damageData) != m_damage;
}

/// Called when the player has chosen another percentage or centre.
void FortRepairs::updateMarksAndCost()
{
    const auto* fort = m_plans.fort();
    if (!fort) return;
    m_affordablePercent = 100;  // also for a repair under way, which is paid already
    // Tries 100, 99, 98 and so on until an offer can be paid. The centre must be set before,
    // because canPay prices each offer from there.
    if (m_plans.state() == FortPlanningState::needsRepair)
        while (m_affordablePercent > 0 && !canPay(m_affordablePercent)) --m_affordablePercent;
    m_items = *battle::unpacked(*fort).itemList;
    m_choice =
        battle::flagItemsForRepair(battle::updateItemListWithRing(m_items, m_centre), m_percent, m_affordablePercent);
    m_cost = battle::offerRepair(m_client.user, *fort, m_percent, m_centre).bill.toPay;
}

void FortRepairs::setPercent(int percent)
{
    if (setIfDifferent(m_percent, std::clamp(percent, 0, 100))) updateMarksAndCost();
}

void FortRepairs::updateRepairCenter(Cell centre)
{
    if (setIfDifferent(m_centre, centre)) updateMarksAndCost();
}

int FortRepairs::cooldownSecondsRemaining() const
{
    const auto* fort = m_plans.fort();
    return fort ? int(std::max<int64_t>(0, m_client.serverClock.secondsUntil(fort->repairStartTime))) : 0;
}

// The deed's type travels in an empty type_identity value, so a single generic lambda serves both
// kinds of fort. Both calls of `use` must return the same type, as the return type is deduced from
// them.
template <class Use> auto FortRepairs::withOrder(const Use& use) const
{
    const auto withChoice = [this](auto request) {
        request.repairPercent = m_percent;
        request.repairX = m_centre.x;
        request.repairY = m_centre.y;
        return request;
    };
    if (m_plans.isLegion())
        return use(std::type_identity<battle::RepairLegionFort>(),
                   withChoice(RepairLegionDefenseSetupParams{.legionID = m_plans.id()}));
    return use(std::type_identity<battle::RepairFort>(),
               withChoice(RepairBuildingDefenseSetupParams{.thisShardID = m_client.game.PlayingShardID,
                                                           .buildingID = m_plans.id()}));
}

std::string FortRepairs::explainObstacle() const
{
    return withOrder(
        [this]<class Deed>(std::type_identity<Deed>, const auto& request) { return m_client.explain<Deed>(request); });
}

// The price and the paying city are captured when the order is sent, so a percentage chosen while
// the answer is on its way doesn't alter what is deducted.
bool FortRepairs::repairFort(const Lifetime& owner, std::function<void(ErrorCodes)> then)
{
    // The answer contains no stock of goods, so the cost is deducted here, even if `owner` has ended.
    const auto onReply = [&client = m_client, price = m_cost, goods = store(),
                          then = owner.guard(std::move(then))](const auto& reply) {
        // The stock is reduced before `then` runs, so `then` already finds the new amounts.
        if (reply.Success && goods)
            for (const battle::FortCostPart& part : battle::kFortCostParts)
                if (const int amount = price.*part.amount; amount > 0 && isGoods(part.commodity))
                    client.deeds.addToStore(goods->shardID, part.commodity, -amount);
        then(reply.Success ? kAccepted : ErrorCodes(reply.ErrorCode));
    };
    return withOrder([&]<class Deed>(std::type_identity<Deed>, const auto& request) {
        // The reply handler must outlive `owner` for the deduction; only `then` is tied to
        // `owner`, by the guard.
        return m_client.act<Deed>(request, Lifetime::forever(), onReply);
    });
}
