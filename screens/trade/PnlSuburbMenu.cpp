/*
 * Shows the player's cities as a list, with a second tab for planning permissions and sub-panels
 * for the relocation fund and the loot table. Init() sets up the controls once and ends in
 * showPage(), which closes the sub-panels, opens the page and has DisplayUrbanLines() draw the
 * list. Changes of balances, cities, legions or the empire call DisplayUrbanLines() again, and
 * lineOf() turns each city into a row. Which sub-panel is open is kept in flags of the root item,
 * such as isDonating and isLootOpen, so opening and closing have to set them in pairs.
 */
#include "screens/trade/PnlSuburbMenu.h"

#include "base/Share.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/empire/EmpireVillages.h"
#include "client/world/CityMoves.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/ArmyTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/NewHome.h"
#include "model/actions/PlanningPermissions.h"
#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/trade/SubPnlBattleLootTable.h"
#include "screens/trade/SubPnlDonate.h"
#include "screens/trade/SuburbPanelPlanningPermissions.h"
#include "ui/CitySelectorItem.h"
#include "ui/GoToLegion.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Scenes.h"

using namespace Loc::General;
using namespace Loc::SuburbPanel;

bool PnlSuburbMenu::canMigrate() const { return client.cityMoves.canMigrateOffWorld(); }

void PnlSuburbMenu::Init(Page page)
{
    if (canMigrate()) client.game.migrationSigns.toSuburbs = false;  // the player has followed the sign to this panel
    showTabs();
    root.set("locateHint", Loc::Tooltips::key_FortUILocateLegionTitle());
    root.set("lootHint", Loc::Tooltips::key_FortUILootTableTitle());
    m_fund.onClick([this] {
        // The price is worked out at the click, so it fits the cities that the player has by then.
        // Going back or giving closes the sub-panel, as closeDonate() is passed as `leave`.
        const int price = getNextHomeCost(client.user, client.user.map());
        donateToFund(price, [this] { closeDonate(); });
    });
    m_toItaly.setText(key_MigrateSuburb());
    m_toItaly.onClick([this] {
        // The number of the page is used as the index of its tab, so Page and the entries in
        // showTabs() must keep the same order: Cities is 0, Permissions is 1.
        m_tabs.SetTabPressed(toInt(Page::Permissions));
        showPage(Page::Permissions);
    });
    m_lines.onAct([this](const SuburbRow& line, const QString& option) {
        if (option == "loot") return showLootTable(line.shardID);
        if (option == "locate") {
            // The panel only makes way if the jump to the legion succeeded; otherwise the player
            // stays in the list.
            if (ui::GoToLegion(canvas, line.legionID)) FadeAwayAndDestroyPanel();
            return;
        }
        if (option == "view") return canvas.to<ui::ways::Scenes>().ShowForum(line.shardID, client.user.userID);
        // What remains is the wish to found the city. The selector opens after the panel has faded
        // and is destroyed, so the callback captures the canvas and a copy of the ID, but neither
        // `this` nor `line`.
        FadeAwayAndDestroyPanel({}, [&canvas = canvas, cityID = int32_t(line.id)] {
            canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound(cityID, ProvinceZones::none);
        });
    });
    onChange({Topic::Balances, Topic::Cities, Topic::Legions, Topic::Empire}, [this] { DisplayUrbanLines(); });
    m_tabs.SetTabPressed(toInt(page));
    showPage(page);
}

void PnlSuburbMenu::showTabs()
{
    std::vector<ui::TabSystem::Entry> tabs{
        {.text = key_CitySuburbsOverviewHeading(), .action = [this] { showPage(Page::Cities); }, .sprite = "IcnForum"}};
    // The bubble needs both the right to migrate and a sign that hasn't been followed yet.
    // showPage() clears the sign when the permissions open.
    const bool hasSign = canMigrate() && client.game.migrationSigns.toPermissions;
    // After the end of the world no city can be moved or founded any more, so the list of cities
    // is the only tab.
    if (!client.user.isWorldEnded)
        tabs.push_back({.text = key_PlanningPermissionPanelHeading(),
                        .action = [this] { showPage(Page::Permissions); },
                        .sprite = "IcnMap",
                        .bubble = hasSign ? "!" : ""});
    m_tabs.Setup(tabs);
}

void PnlSuburbMenu::showPage(Page page)
{
    const bool showsPermissions = page == Page::Permissions;
    if (showsPermissions && canMigrate()) {
        client.game.migrationSigns.toPermissions = false;
        // The tabs are built anew to remove the bubble, as its text is fixed when they are set up.
        showTabs();
    }
    closeDonate();
    closeLootTable();
    heading.setText(showsPermissions ? key_PlanningAdministrationPanelHeading() : key_CitySuburbsOverviewHeading());
    root.set("showsPermissions", showsPermissions);
    // The permissions are closed even if they are asked for again, so that they open afresh with
    // the arguments that suit the player now.
    canvas.closeIn(m_permissions);
    if (showsPermissions) {
        if (canMigrate())  // selects the move to Italy, which the player can afford
            canvas.openIn<SuburbPanelPlanningPermissions>(m_permissions, /*cityID=*/0, /*region=*/kHomeland);
        else canvas.openIn<SuburbPanelPlanningPermissions>(m_permissions);
    }
    DisplayUrbanLines();
}

void PnlSuburbMenu::DisplayUrbanLines()
{
    m_points.setText(wholeNumber(client.user.relocationPoints));
    m_fund.setText(key_RelocationFund() + "  " + ShortenValString(client.user.relocationFund));
    std::vector<SuburbRow> lines;
    // The player's cities, and those that the player may found now. The next one, still locked, is left out.
    for (const PlayerCityData& suburb : client.user.cities.getCityDataForUrbanPanel(/*dontAddNextEmptyCity=*/true))
        lines.push_back(lineOf(suburb));
    const bool isNewcomer = client.game.isOnFeedInWorld();
    root.set("hasFund", !isNewcomer);  // a newcomer has nothing to save for
    // This case must come before the newcomer's, since a player who is ready to leave the island
    // is still a newcomer and would get the tutorial text. The empty text in the last case removes
    // advice from an earlier update.
    if (canMigrate()) root.set("newcomerAdvice", key_ItalyAwaitsYou());
    else if (isNewcomer) root.set("newcomerAdvice", key_Region0TutorialInfoBody());
    else root.set("newcomerAdvice", "");
    root.set("canMigrate", canMigrate());
    m_fund.enable(!client.user.isWorldEnded);
    root.set("hasLoot", !client.user.isWorldEnded);
    m_lines.show(std::move(lines));
}

// Fills a row for one of three cases: a city yet to be founded, the newcomer's city on the island,
// or a city in a province. The first two return early, so fields that don't concern them keep
// their defaults, such as a legionID of -1.
SuburbRow PnlSuburbMenu::lineOf(const PlayerCityData& suburb) const
{
    SuburbRow line;
    line.id = suburb.ID;
    line.shardID = suburb.thisShardID;
    line.numeral = suburbNumeral(suburb.ID);
    line.isFounded = isFounded(suburb);
    if (!line.isFounded) {
        line.sprite = "IcnCross";
        line.name = key_UnfoundedSuburb();
        line.region = key_FoundingPermissionUnlockedTitle();
        line.foundText = fill(key_FoundSuburbX(), {line.numeral});
        // The way to the selector is a callback that may be unset. Without it the row offers no
        // founding, as the click in Init() would call it.
        line.canFound = bool(canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound);
        return line;
    }
    line.sprite = ui::cityPicture(client.empire.levelBandOf(suburb.thisShardID)).toStdString();
    line.name = client.empire.nameOf(suburb.thisShardID);
    if (ShardIdentifier::isFeedInShard(suburb.thisShardID)) {
        const double needed = getRelocationPointCostForInitialMigration();
        const double owned = client.user.relocationPoints;
        line.name = key_TutorialCity();
        line.isHere = true;
        line.progress = shareOf(owned, needed);
        // Both numbers are cut to whole points, not rounded: 39.6 of 40 points reads as 39, so the
        // goal doesn't seem reached too early.
        line.points = withColon(key_UrbanPointsNeededToMigrateToMainland(), outOf(int64_t(owned), int64_t(needed)));
        return line;
    }
    line.region = ConvertProvinceZoneToName(regionOf(suburb.thisShardID));
    line.isHere = suburb.thisShardID == client.game.PlayingShardID;
    line.viewText = key_View();
    line.canView = bool(canvas.to<ui::ways::Scenes>().ShowForum);
    const Legion* legion = client.user.legions.getThisPlayersLegionFromShardID(suburb.thisShardID);
    // This text stands for a city without a legion and is replaced below once a legion is found.
    line.legionPlace = key_NoCityBarracksPlaced();
    if (!legion) return line;
    line.legionID = legion->legionID;
    line.legion = GetLegionName(legion->legionNameID);
    line.legionSprite = ui::GetLegionIcon(legion->legionNameID);
    // Whether the legion marches depends on the server's time at this moment, so the text is as
    // old as the last update of the list.
    const bool isOnMarch = isMarching(*legion, client.serverClock.getCurrentSystemTime());
    line.legionPlace = isOnMarch ? key_Marching() : client.empire.nameOf(placeOf(*legion));
    return line;
}

void PnlSuburbMenu::showLootTable(int64_t cityShardID)
{
    root.set("isLootOpen", true);
    canvas.openIn<SubPnlBattleLootTable>(m_loot, cityShardID);
    SetBackButtonListener([this] { closeLootTable(); });
}

// showPage() calls this too, whether or not a table is open, so that no back button is left over
// from the page before.
void PnlSuburbMenu::closeLootTable()
{
    canvas.closeIn(m_loot);
    root.set("isLootOpen", false);
    ShouldShowBackButton(false);
}

/// `price`: the coins that the player needs for the next move; 0 = unknown.
static SubPnlDonate::Purpose describeFund(const Client& client, int price)
{
    SubPnlDonate::Purpose purpose;
    // Falls below 0 when the fund holds more than the price. With an unknown price of 0 it can't
    // be above 0, so neither of the two notes below is added.
    const int missing = price - client.user.relocationFund;
    purpose.note = key_FundKeepsAll();
    if (price > 0 && missing < 1) purpose.note = key_FundHasEnough() + " " + purpose.note;
    if (missing > 0)
        purpose.note =
            fill(key_FundLacks(), {FormatNumberToStringWithCommas(price), FormatNumberToStringWithCommas(missing)}) +
            " " + purpose.note;
    // Nothing comes back, and the suburb needs coins, too. So the whole purse is only offered where it pays a step.
    const auto purse = int64_t(client.user.coinBase);
    // With a price of 5000 and 3000 in the fund, 2000 are missing: a purse of 2500 suggests 2000,
    // a purse of 1500 can't close the gap and suggests its half, 750. A fund that suffices
    // suggests 0, and an unknown price half of the purse.
    purpose.suggested = price > 0 && missing <= purse ? std::max(0, missing) : purse / 2;
    purpose.title = key_DonateDenariiToTheRelocationFundForThisCitySub();
    purpose.name = key_RelocationFund();
    purpose.sprite = "places/city_5";
    purpose.gift = Commodities::fakeCoin;
    purpose.held = client.user.relocationFund;
    purpose.needed = GameSettings::RELOCATION_FUND_CAP;  // gifts are accepted until the fund is full
    purpose.owned = client.user.coinBase;
    return purpose;
}

void PnlSuburbMenu::donateToFund(int price, Action leave)
{
    root.set("isDonating", true);
    canvas.openIn<SubPnlDonate>(
        m_donate, [this, price] { return describeFund(client, price); },
        [this](int64_t amount, SubPnlDonate::OnAnswer onAnswer) {
            const DonateDenariiToCityfundParams gift{.amount = int32_t(amount)};  // no city, as all share one fund
            return client.act<DonateDenariiToCityfund>(gift, lifetime,
                                                       [this, onAnswer = std::move(onAnswer)](const auto& reply) {
                                                           // The sub-panel hears of the outcome first; then the
                                                           // list is drawn again, since its fund button shows
                                                           // the total as well.
                                                           onAnswer(reply.Success);
                                                           DisplayUrbanLines();
                                                       });
        },
        leave);
}

void PnlSuburbMenu::closeDonate()
{
    canvas.closeIn(m_donate);
    root.set("isDonating", false);
}
