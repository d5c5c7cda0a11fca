#include "screens/empire/PnlJoinCity.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/CityMoves.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/rules/MapDistance.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "screens/empire/PlacePage.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/Losses.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Trade.h"

#include <climits>

using namespace Loc::General;
using namespace Loc::EmpireMap;

namespace {

/// Returns the picture of the player's forum as it is now, or of a new one.
std::string pictureOfForum(const Client& client, const HomeOffer& offer)
{
    buildingTypes type = buildingTypes::Forum;
    const Shard* city = client.shards.playingShard(offer.currentShardID);
    if (offer.isMove() && city)
        if (const auto forum = city->getUserForum(client.user.userID)) type = forum->Type();
    return ui::pictureOfBuilding(type);
}

/// Names the office that the player loses by leaving the city. Empty if there is none.
std::string warnOfOfficeLoss(const Client& client, int64_t cityShardID)
{
    const Shard* city = client.shards.playingShard(cityShardID);
    const auto ownSlot = city ? city->getUserShardResources(client.user.userID) : std::nullopt;
    // Who is a Deputy is only known of the loaded city.
    if (!ownSlot) return key_MovingEndsOffice();
    if (!ownSlot->HasAuthorityToEvictOtherPlayers()) return {};
    return fill(Loc::AlliancesPanel::key_OfficeGoesToo(),
                {ownSlot->SR1_Status_IsLeader() ? key_PraefectusUrbis() : key_Deputy()});
}

/// Tells what a move brings and ends.
std::string describeMove(const Client& client, const HomeOffer& offer)
{
    const bool mayHoldOffice = !warnOfOfficeLoss(client, offer.currentShardID).empty();
    return key_MovingBrings() + (mayHoldOffice ? " " + key_MovingEndsOffice() : "");
}

}

void PnlJoinCity::Init(int64_t cityShardID, const HomeOffer& offer)
{
    m_shardID = cityShardID;
    m_offer = offer;
    heading.setText(offer.isMove() ? key_RelocateCurrentForumHere() : key_FoundANewForumHere());
    root.set("forum", pictureOfForum(client, offer));
    root.onTapped("chosen(int)", [this](int uiSlot) {
        m_uiSlot = uiSlot;
        refresh();
    });
    m_cancel.setText(key_Cancel());
    m_cancel.onClick([this] { FadeAwayAndDestroyPanel(); });
    m_donate.setText(key_Donate());
    m_donate.onClick([this] {
        HidePanel();  // the page of the fund would be covered
        canvas.to<ui::ways::Trade>().OpenRelocationFund(priceOf(client, m_offer, m_shardID),
                                                        lifetime.guard([this] { UnHidePanel(); }));
    });
    m_join.setText(offer.isMove() ? key_RelocateCurrentForum() : key_JoinCity());
    m_join.onPay([this] { askToJoin(); });
    onChange({Topic::Empire, Topic::Balances, Topic::Cities, Topic::City}, [this] { refresh(); });
    refresh();
}

void PnlJoinCity::refresh()
{
    if (isPanelClosing()) return;
    PlacePage page = readPlace(client, m_shardID);
    if (page.kind.empty()) return FadeAwayAndDestroyPanel();  // the map has changed
    // A place's panel has the city's name as its heading. This panel's heading names the action, so the name takes the
    // large line beside the picture, whose usual text becomes the small line above it.
    page.note = page.name;
    page.name = page.title;
    page.god = toInt(SenateGods::none);                                     // hides the banner of the house
    if (m_uiSlot >= 0 && page.residents[m_uiSlot].rank > 0) m_uiSlot = -1;  // another player has taken the plot
    root.set("page", ui::valuesOf(page));
    root.set("selectedIndex", m_uiSlot);
    if (m_offer.isMove()) root.set("effects", describeMove(client, m_offer));
    else root.set("effects", m_offer.hasBeenLost ? key_ReturningBrings() : key_FoundingBrings());
    showCosts();
    m_plotText.setText(m_uiSlot < 0 ? key_SelectAFreeForumSlot() : fill(key_PlotX(), {std::to_string(m_uiSlot + 1)}));
    m_join.setReason(m_uiSlot < 0 ? key_ChoosePlotFirst() : whyNoHome(client, m_offer, m_shardID, m_uiSlot));
}

void PnlJoinCity::showCosts()
{
    std::vector<ui::Fact> facts;
    const std::vector<int64_t> ownCities = client.user.cities.getUserShardIDs();
    const auto distanceTo = [this](int64_t city) { return getMapDistance(city, m_shardID); };
    if (const int64_t* nearest = findNearest(ownCities, INT_MAX, distanceTo); nearest && m_offer.isMove())
        facts.push_back({.name = key_DistanceToYourNearestCity(),
                         .value = FormatNumberToStringWithCommas(distanceTo(*nearest)),
                         .sprite = "IcnMap"});
    const int cost = priceOf(client, m_offer, m_shardID);
    const bool isTooExpensive = client.user.relocationFund < cost;
    if (cost > 0)
        facts.push_back({.name = key_RelocationFund(),
                         .value = ShortenValString(client.user.relocationFund),
                         .sprite = ui::GetComIcon(Commodities::fakeCoin),
                         .isBad = isTooExpensive});
    m_facts.setLines(facts);
    m_donate.show(isTooExpensive && canvas.to<ui::ways::Trade>().OpenRelocationFund);
    if (cost > 0) m_join.setPrice(cost, Commodities::fakeCoin, isTooExpensive);
    else m_join.setPrice(key_Free());
}

void PnlJoinCity::askToJoin()
{
    using ShardIdentifier::isInHomeland;
    const auto nameOf = [this](int64_t cityShardID) { return client.empire.nameOf(cityShardID); };
    const int64_t oldShardID = m_offer.currentShardID;
    const int cost = priceOf(client, m_offer, m_shardID);
    const std::string price =
        cost > 0 ? " " + fill(key_ItWillCost(), {ui::exactAmountWithIcon(Commodities::fakeCoin, cost)}) : "";
    std::string question = key_ConfirmFoundInCity() + price;
    if (m_offer.isMove()) {
        const bool staysInItaly = isInHomeland(oldShardID) && isInHomeland(m_shardID);
        question = staysInItaly ? key_ConfirmOnlyMoveInItaly() : key_ConfirmRelocateToCity() + price;
        addPart(question, " ", warnOfOfficeLoss(client, oldShardID));
        addPart(question, " ", ui::describeLossesOfMove(client, oldShardID, m_shardID));
        if (isInHomeland(oldShardID) && !staysInItaly) question += " " + key_NoWayBackToItaly();
    }
    const std::string cities = (m_offer.isMove() ? nameOf(oldShardID) + " → " : "") + nameOf(m_shardID);
    ui::CreateQuestionPanel(*this, {.heading = key_Confirmation(),
                                    .message = "<b>" + cities + "</b>\n" + question,
                                    .answers = ui::yesOrNo([this] { moveIn(); }, m_offer.isMove())});
}

/// The new city may open before `onAnswer` is called. Then this panel has closed with the map, and `onAnswer` does
/// nothing.
void PnlJoinCity::moveIn()
{
    const bool hasBeenTaken = m_uiSlot < 0;  // by another player, while the question was open
    if (hasBeenTaken) return client.showError(ErrorCodes::ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE, {});
    const auto onAnswer = [this](bool isAccepted) {
        m_join.setSent(false);
        if (isAccepted) FadeAwayAndDestroyPanel();
        else refresh();
    };
    const int slot = forumSlotOf(m_shardID, m_uiSlot);
    m_join.setSent(m_offer.isMove()
                       ? client.cityMoves.relocateCity(m_offer.currentShardID, m_shardID, slot, lifetime, onAnswer)
                       : client.cityMoves.foundCity(m_shardID, slot, m_offer.cityID, lifetime, onAnswer));
}
