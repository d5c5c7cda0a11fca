/*
 * Lets the player choose the goods of a wharf and sends the choice as a change of the building's
 * type. A tap only sets m_chosen, and the button sends it. UpdateInfo redraws the page after a
 * tap, after the reply and when the city changes, and checks in advance whether the change would
 * be refused. showRefusal then shows a short reason, or through showLeaders the people who may
 * decide, with a way to the vote if there is no leader.
 */
#include "screens/trade/SubPnlWharfResourceSelect.h"

#include "client/Act.h"
#include "loc/Markup.h"
#include "loc/texts/Buildings.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/ChangeWharfType.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/TradeRules.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/City.h"
#include "ui/ways/Politics.h"

using namespace Loc::General;

void SubPnlWharfResourceSelect::Init(IPoint tile)
{
    if (const auto wharf = client.shards.buildingAt(tile)) m_buildingID = wharf->buildingID;
    Label(root, "pnlResourceScrollable/txtHeading").setText(key_SelectCommodity());
    m_select.setText(key_Select());
    m_goods.onTap([this](const WharfGoods& goods) {
        // The row's ID is the number of the goods in the enum, so a cast brings the goods back.
        m_chosen = Commodities(goods.id);
        UpdateInfo();
    });
    m_select.onClick([this] {
        m_select.setSent(client.act<ChangeWharfType>(request(m_chosen), lifetime, [this](const auto& reply) {
            m_select.setSent(false);
            // After a refusal the choice stays, so the player can try again without choosing anew.
            if (reply.Success) m_chosen = Commodities::nothing;
            UpdateInfo();
        }));
    });
    m_cityForum.setText(Loc::Buildings::key_CityForum());
    m_cityForum.onClick([this] { goToCityForum(); });
    onChange({Topic::City}, [this] { UpdateInfo(); });
    UpdateInfo();
}

// Goods correspond to types of wharf, so choosing goods means asking for another building type.
// The check in UpdateInfo and the button both use this request.
ChangeWharfTypeParams SubPnlWharfResourceSelect::request(Commodities commodity) const
{
    return {.buildingID = m_buildingID, .buildType = getWharfFromCommodityType(commodity)};
}

void SubPnlWharfResourceSelect::UpdateInfo()
{
    const auto wharf = client.shards.building(m_buildingID);
    if (!wharf) return;
    const Commodities current = getCommodityTypeFromBuildingType(wharf->Type());
    std::vector<WharfGoods> goods;
    // Goods that the player's rank doesn't allow get no row. If the wharf already trades in such
    // goods, they still appear as the current ones below.
    for (const Commodities commodity : getCombinedDisplayOrder())
        if (isCommodityAvailableForRank(commodity, client.user.rank))
            goods.push_back({goodsRow(commodity), commodity == current});
    m_goods.show(std::move(goods));
    // An empty record stands for no goods, which is the case for m_chosen until the player taps a
    // row.
    const auto recordOf = [](Commodities commodity) {
        return commodity == Commodities::nothing ? QVariantMap() : ui::valuesOf(goodsRow(commodity));
    };
    root.set("current", recordOf(current));
    root.set("chosen", recordOf(m_chosen));
    // A player without an office chooses the goods of a new wharf once and for all.
    const auto ownSlot = client.shards.citizen(client.user.userID);
    // Wharf_Wood stands for any wharf that already has goods.
    const bool isFinal =
        ownSlot && !ChangeWharfType::mayChange(*client.shards.playingShard(), *ownSlot, buildingTypes::Wharf_Wood);
    root.set("note", isFinal ? Loc::Trade::key_ChooseForGood() : "");
    const bool hasChosen = m_chosen != Commodities::nothing;
    // Only the choice decides whether the button is enabled. A refusal is shown on the page but
    // doesn't disable it.
    m_select.enable(hasChosen);
    // The reasons to show don't depend on the goods, so wood stands for them until the player has chosen.
    showRefusal(client.check<ChangeWharfType>(request(hasChosen ? m_chosen : Commodities::Wood)));
}

void SubPnlWharfResourceSelect::goToCityForum()
{
    const Shard& shard = *client.shards.playingShard();
    const auto& city = canvas.to<ui::ways::City>();
    // The building that players know as the city forum is the column of the code.
    for (const Building& column : findByBuildingTypeList(shard, buildingTypes::Vavurod_column))
        city.LookAt(tileOf(column));
    // Has to come before the panel closes, because the canvas is reached through this page.
    canvas.to<ui::ways::Politics>().OpenCityLeaderVotingPanel(/*isOther=*/false);
    city.ClosePanelForBuilding();  // closes this page, too
}

/// Shows the city's leader and deputies, as only they can change the wharf.
void SubPnlWharfResourceSelect::showLeaders(const Shard& shard)
{
    // UpdateInfo can lead here many times, and without clearing, the same people would be added
    // again.
    m_leader.clear();
    m_deputies.clear();
    for (const ShardResources& slot : shard.getResidents()) {
        const bool isLeader = slot.SR1_Status_IsLeader();
        // The right to evict others picks out the people to show. Whoever has it and isn't the
        // leader is listed as a deputy.
        if (!slot.HasAuthorityToEvictOtherPlayers()) continue;
        const ui::UserSealAndSurround seal{(isLeader ? m_leader : m_deputies).add()};
        seal.UpdateSealToUserID(slot.SR8_UserID());
        seal.SetUsernameText(escaped(slot.SR80_Username()));
        seal.SetTxtAndSurroundRank(slot.SR2_Rank());
        seal.ShowLeaderIconFromShardResources(slot);
    }
    // Known only after the loop. Without a leader both headings stay empty, and the text asks for
    // a vote instead of naming who may change the wharf.
    const bool hasLeader = m_leader.count() > 0;
    root.set("leaderHeading", hasLeader ? key_YourCurrentPrefectusIs() : "");
    root.set("deputiesHeading", hasLeader && m_deputies.count() ? key_YourCurrentDeputatiAre() : "");
    root.set("refusal", hasLeader ? key_OnlyLeadersAndDeputiesCanChange() : key_NoPrefectusAssignedVoteForOne());
    root.set("refusalSprite", hasLeader ? "icnLock" : "Leader32");
    // goToCityForum calls this function directly, so the button appears only if it's set.
    m_cityForum.show(!hasLeader && canvas.to<ui::ways::Politics>().OpenCityLeaderVotingPanel);
}

void SubPnlWharfResourceSelect::showRefusal(ErrorCodes refusal)
{
    using enum ErrorCodes;
    if (refusal == ERROR_CODE_CHANGEWHARFTYPE__ONLY_LEADER_DEPUTY_CAN_CHANGE)
        return showLeaders(*client.shards.playingShard());
    // Stays empty for every other code, which also clears a reason shown before.
    std::string reason;
    if (refusal == ERROR_CODE_CHANGEWHARFTYPE__NO_ROOM_FOR_COMMODITIES) reason = key_EmptyBeforeChanging();
    if (refusal == ERROR_CODE_CHANGEWHARFTYPE__NOT_UPGRADED_TO_LEVEL_1) reason = key_NeedsUpgrade();
    // Takes back what an earlier showLeaders has set, for instance when the player gains an office
    // while the page is open.
    root.set("leaderHeading", "");
    root.set("deputiesHeading", "");
    m_cityForum.hide();
    root.set("refusal", reason);
    root.set("refusalSprite", "icnLock");
}
