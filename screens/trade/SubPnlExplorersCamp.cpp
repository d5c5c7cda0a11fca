/*
 * Runs two pages, of which Init picks one through m_page: the first buys collectors for coins, one
 * at a time, and the second lists the collectors of the current city with their tasks and calls
 * parties back. Init prepares the texts and handlers of both pages, and UpdatePanel then refreshes
 * only the one in use, leaving the list to UpdateRows. Buying and calling back each ask the player
 * first, and the request goes out only from the confirming answer.
 */
#include "screens/trade/SubPnlExplorersCamp.h"

#include "client/Act.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/TopBar.h"
#include "client/world/Game.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Collectors.h"
#include "model/rules/Explorers.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

#include <algorithm>

using namespace Loc::General;

namespace {

/// Returns what the party does, without the place, which stands in the next line: "Bringing wood home from".
std::string describeTask(const Explorer& party)
{
    if (party.State != ExplorerStates::Return)
        return fill(key_ForagerTravellingToStatus(), {getCommodityNameLocalized(party.CommodityType)});
    if (party.AmountRemaining < 1) return Loc::EmpireMap::key_CollectorsReturnEmptyFrom();  // called back or refused
    return fill(key_ForagerReturningWithStatus(), {getCommodityNameLocalized(party.CommodityType)});
}

// Used both to explain why buying is impossible and to buy, so the reason shown belongs to the
// very request that would be sent.
MakeExplorersParams requestForOneCollector()
{
    return {.thisBuildingID = -1,  // the city's highest compound
            .numToMake = 1};
}

}

void SubPnlExplorersCamp::Init(ui::subPanels page)
{
    // Has to be set before UpdatePanel runs below, which chooses the page by it.
    m_page = page;
    root.set("isTracking", page == ui::subPanels::track);
    Label(root, "pnlRecruit/txtPurpose").setText(key_TaxCollectorsInfo2());
    root.set("howToText", key_TaxCollectorsInfo3());
    root.set("sources",
             QVariantList{QVariantMap{{"sprite", "places/town_5"}, {"text", Text(key_TaxCollectorsInfoTown())}},
                          QVariantMap{{"sprite", "places/village_2"}, {"text", Text(key_TaxCollectorsInfoVillage())}}});
    root.set("hints", QVariantMap{{"look", Text(Loc::Tooltips::key_LegionUISendtoMapTitle())},
                                  {"callBack", Text(Loc::Tooltips::key_LegionUICancelMoveTitle())}});
    Label(root, "pnlRecruit/txtCollectors").setText(key_Collectors());
    Label(root, "pnlRecruit/TextContainer2").setText(key_TaxCollectorsInfo());
    m_buy.onPay([this] { BuyExplorer(); });
    m_rows.setEmptyText(key_TaxCollectorsInfo());
    // Every option other than "look" calls the party back, so a further option would need its own
    // branch before that call.
    m_rows.onAct([this](const CollectorRow& row, const QString& option) {
        if (option == "look")
            return canvas.to<ui::ways::Scenes>().FollowOnEmpireMap(
                EmpireMovers::createID(MMVO::EXPLORER, int32_t(row.partyID)), row.targetShardID);
        askToCallBack(row.partyID);
    });
    onChange({Topic::City, Topic::Balances, Topic::Explorers, Topic::Cities}, [this] { UpdatePanel(); });
    UpdatePanel();
}

void SubPnlExplorersCamp::UpdatePanel()
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return;
    if (m_page == ui::subPanels::track) return UpdateRows();

    const int count = countCollectors(client.user, shard->ShardID);
    const int maxCount = MakeExplorers::maxCollectors(*shard, client.user);
    root.set("count", count);
    // With 3 collectors and a limit that has dropped to 0, the page shows 3 of 3 instead of 3 of
    // 0.
    root.set("maxCount", std::max(maxCount, count));  // collectors stay when the compound has been demolished
    m_coins.setText(GetShortTopBarCount(client.user, Commodities::fakeCoin).theString);
    const bool isFull = count >= maxCount;
    // The price depends on how many collectors the city already has. At the limit it's 0, as there
    // is nothing to buy.
    const double price = isFull ? 0 : getMakeExplorerCoinCost(count);
    m_buy.setText(isFull ? key_MaxCollectors() : key_BuyCollector());
    m_buy.setPrice(int64_t(price), Commodities::fakeCoin, client.user.coinBase < price);
    m_buy.setReason(client.explain<MakeExplorers>(requestForOneCollector()));
}

// Gives every collector a row of its own, first those who travel and then those who rest at home.
void SubPnlExplorersCamp::UpdateRows()
{
    const int64_t cityShardID = client.game.PlayingShardID;
    std::vector<CollectorRow> rows;
    const auto addRow = [&rows]() -> CollectorRow& {
        CollectorRow& row = rows.emplace_back();
        row.id = int(rows.size());
        return row;
    };
    for (const Explorer& party : client.user.explorers.ShardExplorersForShardID(cityShardID)) {
        // A party of 3 makes three rows with the same partyID, so calling back from any of them
        // brings back all three.
        for (int i = 0; i < party.NumExplorers; ++i) {
            CollectorRow& row = addRow();
            row.partyID = party.ExplorersID;
            row.targetShardID = party.SettlementID;
            row.until = party.EndDate;
            row.sprite = ui::GetComIcon(party.CommodityType);
            row.task = describeTask(party);
            row.place = client.empire.nameOf(party.SettlementID);
            row.isAway = true;
            // A party on its way home can't be called back again.
            row.canCallBack = party.State != ExplorerStates::Return;
            // The handler in Init calls this function without testing it, so the row has to tell
            // whether it's set.
            row.canLook = bool(canvas.to<ui::ways::Scenes>().FollowOnEmpireMap);
        }
    }
    const int count = countCollectors(client.user, cityShardID);
    // The parties hold only collectors who are away, and the rest of the count is at home. With 5
    // collectors and parties of 2 and 1, two resting rows are added. If the rows already reach the
    // count, none are.
    while (int(rows.size()) < count) {
        CollectorRow& row = addRow();
        row.sprite = "IcnHome";
        row.task = key_ForagerRestingStatus();
    }
    m_rows.show(std::move(rows));
}

/// Asks first, as the whole party returns with empty hands.
void SubPnlExplorersCamp::askToCallBack(int64_t partyID)
{
    // Nothing here handles the reply. The list is redrawn when one of the topics from Init reports
    // a change.
    const auto callBack = [this, partyID] { client.act<CancelExplorers>({.explorerID = partyID}); };
    ui::CreateQuestionPanel(
        *this,
        {.message = Loc::EmpireMap::key_ConfirmCollectorsBack(),
         .answers = {{.text = Loc::Tooltips::key_LegionUICancelMoveTitle(), .action = callBack, .isDangerous = true},
                     {key_Cancel()}}});
}

void SubPnlExplorersCamp::BuyExplorer()
{
    const auto buy = [this] {
        // The button counts as sent only if the request really went out, and any reply, a refusal
        // too, ends that state.
        m_buy.setSent(client.act<MakeExplorers>(requestForOneCollector(), lifetime, [this](const auto&) {
            m_buy.setSent(false);
            UpdatePanel();
        }));
    };
    // Counted again at the press, so the question names the price for the present number of
    // collectors and not one kept from an earlier refresh.
    const int count = countCollectors(client.user, client.game.PlayingShardID);
    const auto cost = int64_t(getMakeExplorerCoinCost(count));
    const std::string price = ui::exactAmountWithIcon(Commodities::fakeCoin, cost);
    ui::CreateQuestionPanel(*this, {.heading = key_Confirmation(),
                                    .message = key_ConfirmBuyingCollector(),
                                    .answers = {{key_Yes() + "   " + price, buy}, {key_No()}},
                                    .advisor = AdvType::sntr});
}
