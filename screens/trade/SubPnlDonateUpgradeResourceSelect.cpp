/*
 * Shows what a shared building needs for its next level, what that level would change and who has
 * given, and sends gifts, the unlocking and the start of the upgrade through one server action.
 * Init keeps only the building's ID, so the building is looked up again whenever its data are
 * needed. RefreshData redraws the page when the client's data change and after a reply. Tapping
 * goods opens a SubPnlDonate, which takes its figures from describeGift and sends through donate.
 * m_gift and m_rankWhenOpened remember what that form was opened for, so RefreshData can close it
 * when it no longer applies.
 */
#include "screens/trade/SubPnlDonateUpgradeResourceSelect.h"

#include "base/Find.h"
#include "base/Share.h"
#include "client/Act.h"
#include "client/city/CityRecords.h"
#include "client/city/pages/BuildingPage.h"
#include "client/world/GameTick.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/Warehouse.h"
#include "model/rules/Buildings.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

void SubPnlDonateUpgradeResourceSelect::Init(IPoint tile)
{
    if (const auto building = client.shards.buildingAt(tile)) m_buildingID = building->buildingID;
    m_upgrade.setText(key_Upgrade());
    m_upgrade.onClick([this] {
        // The server starts the upgrade when it receives this special donation.
        m_upgrade.setSent(donate(Commodities::fakeCommand_DoUpgrade, /*amount=*/0, [this](bool isAccepted) {
            // Runs after a refusal too, so the button leaves its sent state whatever the answer.
            m_upgrade.setSent(false);
            if (isAccepted) canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::UpgradeStarted);
        }));
    });
    m_gifts.setEmptyText(key_NoDonations());
    Item(root, "goods").onTapped("tapped(int)", [this](int index) {
        const auto building = client.shards.building(m_buildingID);
        if (!building) return;
        const Shard& shard = *client.shards.playingShard();
        // The index counts the rows that RefreshData built from this same list, so the rows must
        // keep its order and skip no entry. at() throws if the list has no such entry.
        openDonate(BuildingDonations::needsOf(shard, *building).at(size_t(index)).commodity);
    });
    onChange({Topic::City, Topic::Cards, Topic::Cities}, [this] { RefreshData(); });
    RefreshData();
    // For a locked building the form for unlocking opens at once. openDonate gives it no way back
    // to the goods.
    const auto building = client.shards.building(m_buildingID);
    if (building && BuildingDonations::isLocked(*client.shards.playingShard(), *building))
        openDonate(Commodities::fakeImperialPoints);
}

void SubPnlDonateUpgradeResourceSelect::RefreshData()
{
    const auto building = client.shards.building(m_buildingID);
    if (!building) return;
    const Shard& shard = *client.shards.playingShard();
    // Other citizens may have upgraded the building or given the missing goods.
    const bool isUpgraded = building->buildingUpgradeRank() != m_rankWhenOpened;
    // The rank has to be compared as well, because the next level may need the same goods again. A
    // form opened at rank 3 closes at rank 4 even if its goods are still missing.
    if (m_gift != Commodities::nothing && (isUpgraded || !isStillNeeded(m_gift, *building, shard))) closeDonate();
    const bool isAtTop = BuildingDonations::hasHighestRank(shard, *building);
    m_prompt.setText(isAtTop ? key_BuildingIsAtMaximumLevel() : key_ChooseResource());

    constexpr double kNoBar = -1;
    QVariantList goods;
    // Starts as false at the highest rank, so the loop can't make it true there. Below that rank a
    // single unmet need is enough to clear it.
    bool isComplete = !isAtTop;
    for (const BuildingDonations::Need& need : BuildingDonations::needsOf(shard, *building)) {
        const std::string needed = ShortenValString(double(need.needed));
        const bool isNeeded = need.needed > 0;
        isComplete &= need.isMet();
        std::string amount = "–";
        // With 30 of 50 given the text is "30/50", and once the need is met just "50". Goods that
        // aren't needed keep the dash.
        if (isNeeded) amount = need.isMet() ? needed : ShortenValString(double(need.held)) + "/" + needed;
        goods << QVariantMap{{"sprite", Text(ui::GetComIcon(need.commodity))},
                             {"name", Text(getCommodityNameLocalized(need.commodity))},
                             {"amount", Text(amount)},
                             {"fill", isNeeded ? shareOf(need.held, need.needed) : kNoBar},
                             {"isNeeded", isNeeded},
                             {"isMet", need.isMet()}};
    }
    root.setIfDifferent("goods", goods);
    root.set("isComplete", isComplete);
    showChanges(*building, shard);
    ShowDonationsToThisBuilding(*building);
}

// Lists only the figures that differ at the next level, each group under the name of its stat.
void SubPnlDonateUpgradeResourceSelect::showChanges(const Building& building, const Shard& shard)
{
    std::vector<ui::Fact> changes;
    for (const BuildingStat& stat : readBuildingPage(building, shard, client.user).stats) {
        // Comparing the size with this number tells whether the stat has its heading yet. A stat
        // with three rows of which one changes adds two facts, the heading and that row, and a
        // stat without changes adds none.
        const size_t numBefore = changes.size();
        for (const BuildingStat::Row& row : stat.rows) {
            if (row.next.empty() || row.next == row.value) continue;
            const bool isFirstChange = changes.size() == numBefore;
            if (isFirstChange) changes.push_back({.name = stat.name, .sprite = stat.sprite});
            changes.push_back({.value = row.value, .note = row.label, .next = row.next});
        }
    }
    // At rank 4 the heading names level 5. An empty text removes the heading of an earlier refresh
    // when nothing changes.
    m_next.setText(
        changes.empty() ? Text() : Text(fill(key_PageAtLevel(), {std::to_string(building.buildingUpgradeRank() + 1)})));
    m_changes.setLines(changes);
}

void SubPnlDonateUpgradeResourceSelect::ShowDonationsToThisBuilding(const Building& building)
{
    std::vector<GiftRow> gifts;
    for (const ShardHistory& entry : GetShardCentreHistoryForBuildingID(client, building.buildingID)) {
        using enum ShardHistoryTypes;
        if (entry.type != Donation && entry.type != Upgrade && entry.type != Unlocked) continue;
        GiftRow& row = gifts.emplace_back();
        // Taken after the row was added, so the IDs start at 1 and follow the order of the rows
        // shown.
        row.id = int64_t(gifts.size());
        // Only the displayed name is escaped. The comparison for isOwn needs the raw one, as
        // escaping could change it.
        row.giver = escaped(entry.userName);
        // The history of a city has only names, that of a town has IDs, too.
        row.isOwn = entry.userID == client.user.userID || entry.userName == client.user.m_userName;
        // The entry lies in the past, so the sign is turned to get its age: -120 seconds until the
        // tick means 120 seconds ago.
        row.note = timeAgo(-client.gameTick.secondsUntil(entry.tick), {.numSignificantvalues = 1});
        if (entry.type == Donation) {
            row.sprite = ui::GetComIcon(entry.Commodity);
            row.amount = ShortenValString(double(entry.amount));
        } else if (entry.type == Upgrade) {
            row.sprite = "IcnUpgrade";
            row.amount = key_Upgrade();
        } else {
            row.sprite = ui::GetComIcon(Commodities::fakeImperialPoints);
            // Extends the time set above, so it has to come after it.
            row.note = key_Unlocked() + " · " + row.note;
        }
    }
    m_gifts.show(std::move(gifts));
}

/// Returns whether the gift is still needed. Another player may have given it.
bool SubPnlDonateUpgradeResourceSelect::isStillNeeded(Commodities gift, const Building& building,
                                                      const Shard& shard) const
{
    // Imperial points pay for unlocking and aren't looked up among the needs, so the lock itself
    // decides.
    if (gift == Commodities::fakeImperialPoints) return BuildingDonations::isLocked(shard, building);
    const auto needs = BuildingDonations::needsOf(shard, building);
    const auto* need = findIn(needs, gift, &BuildingDonations::Need::commodity);
    // Goods that are missing from the list count as no longer needed.
    return need && !need->isMet();
}

// Builds the purpose from the current data each time the form asks. The result is empty if the
// building, the store of the paying city or the need for these goods can't be found.
std::optional<SubPnlDonate::Purpose> SubPnlDonateUpgradeResourceSelect::describeGift(Commodities commodity) const
{
    const auto building = client.shards.building(m_buildingID);
    if (!building) return {};
    const Shard& shard = *client.shards.playingShard();

    SubPnlDonate::Purpose purpose;
    purpose.gift = commodity;
    purpose.name = getBuildingName(*building, shard.ShardID);
    const BuildingPage page = readBuildingPage(*building, shard, client.user);
    purpose.sprite = ui::pictureOfBuilding(page.type, page.rank, page.pictureState);
    purpose.isAllOrNothing = commodity == Commodities::fakeImperialPoints;
    purpose.title = purpose.isAllOrNothing
                        ? key_Unlock()
                        : fill(Loc::Trade::key_DonateGoods(), {getCommodityNameLocalized(commodity)});
    if (purpose.isAllOrNothing) {
        // held stays 0, so the form takes the whole cost as its amount: a cost of 50 gives a gift
        // of 50.
        purpose.needed = getBuildingUnlockCost(building->Type());
        purpose.owned = int(client.user.ImperialPoints());
        return purpose;
    }
    const std::optional<Store> store = client.deeds.storeIn(payingCityOf(shard));
    const auto needs = BuildingDonations::needsOf(shard, *building);
    const auto* need = findIn(needs, commodity, &BuildingDonations::Need::commodity);
    if (!store || !need) return {};
    purpose.held = need->held;
    purpose.needed = need->needed;
    purpose.owned = amountHeld(*store, client.user, commodity);
    purpose.capacity = storageCapFor(commodity, shard, client.user, store);
    return purpose;
}

void SubPnlDonateUpgradeResourceSelect::openDonate(Commodities commodity)
{
    // Checked first so that no form opens without a purpose. A result also means that the building
    // exists, which the lookup of its rank below relies on.
    const auto purpose = describeGift(commodity);
    if (!purpose) return;
    canvas.closeIn(m_donatePlace);
    m_gift = commodity;
    m_rankWhenOpened = client.shards.building(m_buildingID)->buildingUpgradeRank();
    root.set("isDonating", true);
    canvas.openIn<SubPnlDonate>(
        m_donatePlace, [this, commodity] { return describeGift(commodity); },
        [this, commodity](int64_t amount, SubPnlDonate::OnAnswer onAnswer) {
            return donate(commodity, amount, std::move(onAnswer));
        },
        purpose->isAllOrNothing ? Action() : Action([this] { closeDonate(); }));
}

void SubPnlDonateUpgradeResourceSelect::closeDonate()
{
    canvas.closeIn(m_donatePlace);
    // Tells RefreshData that no form is open, so it doesn't try to close one again.
    m_gift = Commodities::nothing;
    root.set("isDonating", false);
}

bool SubPnlDonateUpgradeResourceSelect::donate(Commodities commodity, int64_t amount, SubPnlDonate::OnAnswer onAnswer)
{
    BuildingDonationsParams gift{.thisBuildingID = m_buildingID, .commodity = commodity, .amount = amount};
    if (const auto building = client.shards.building(m_buildingID))
        gift.currentBuildingRank = building->buildingUpgradeRank();
    // The form gets the answer first and may close itself through closeDonate. The form for
    // unlocking has no such action, so it's RefreshData that closes it once the building is no
    // longer locked.
    return client.act<BuildingDonations>(gift, lifetime, [this, onAnswer = std::move(onAnswer)](const auto& reply) {
        onAnswer(reply.Success);
        RefreshData();
    });
}
