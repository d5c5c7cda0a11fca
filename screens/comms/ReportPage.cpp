/*
 * Turns a report or an entry of the glory log into a `ReportPage`, which holds texts, facts,
 * armies and pictures but no widgets. `pageOf` creates a `PageWriter`, whose `write` sets the
 * common parts and then hands over to one method for the report's section. These methods share
 * `m_page` and add to it, so their order decides the order of the rows and which text remains. The
 * numbers in `reportData1` to `reportData3` mean something else in each kind of report. `placeOf`
 * works separately and finds what the map should show.
 */
#include "screens/comms/ReportPage.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/city/CityRecords.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "loc/ArmyTexts.h"
#include "loc/BuildingTexts.h"
#include "loc/CardTexts.h"
#include "loc/ConquestTexts.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Comms.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Senate.h"
#include "model/empire/MapDefinition.h"
#include "model/politics/SenateStructure.h"
#include "model/records/BattleReport.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "ui/Descriptions.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"

#include <algorithm>

using namespace Loc::General;
using enum ReportTypes;

namespace {

std::string description(std::string_view key, const std::vector<std::string>& values = {})
{
    // "Senate_Moved" leads to the key "Reports/key_Senate_Moved_desc". Callers often pass the name
    // of the report's type, so that name and the key in the translations have to agree. The values
    // fill the text by position.
    return fill(LocalizationManager::GetTranslation("Reports/key_" + std::string(key) + "_desc"), values);
}

/// Returns the text about an office that the player has gained or lost.
std::string officeText(bool isGained, const std::string& office, const std::string& placeName)
{
    return fill(isGained ? Loc::Reports::key_YouHoldAnOffice() : Loc::Reports::key_YouHaveLostAnOffice(),
                {office, placeName});
}

bool isOneOf(ReportTypes type, std::initializer_list<ReportTypes> types) { return contains(types, type); }

// Several rules here depend on parts of the type's name, such as "_Claim_" or "_Fail". Renaming a
// type can therefore change how its reports are read.
bool nameContains(ReportTypes type, std::string_view text) { return nameOfReport(type).find(text) != text.npos; }

/// Returns whether the report is about an attack on a town, village, stronghold or capital, or its defence.
bool isClaim(ReportTypes type) { return nameContains(type, "_Claim_"); }

/// Returns whether the battle was about a building that defends itself.
bool isAboutBuilding(ReportTypes type)
{
    return isOneOf(type, {Battle_Win_Attack_Vs_EnemyBuilding, Battle_Lose_Attack_Vs_EnemyBuilding,
                          Battle_Win_DefenseAsBuilding_Vs_Legion, Battle_Lose_DefenseAsBuilding_Vs_Legion});
}

/// Returns whether a battle took place on the empire map. A battle between legions took place there if its report
/// names no tile.
bool isOnEmpireMap(ReportTypes type, bool hasTile)
{
    const bool isAgainstInvaders = nameContains(type, "_Vs_Empire_");
    const bool isAgainstLegion = isOneOf(type, {Battle_Win_Attack_Vs_Legion, Battle_Lose_Attack_Vs_Legion,
                                                Battle_Win_Defense_Vs_Legion, Battle_Lose_Defense_Vs_Legion});
    return isAgainstInvaders || (isAgainstLegion && !hasTile);
}

/// Returns whether the player has beaten some armies of a raid or an invasion, but another player the last one. The
/// report contains no battle then.
bool isSharedVictory(const Report& report)
{
    // Both types are victories, so an empty `dataString` is the only sign that another player
    // finished the fight.
    return isOneOf(report.reportType, {Battle_Win_Defense_Vs_Empire_Raid, Battle_Win_Defense_Vs_Empire_Invasion}) &&
           report.dataString.empty();
}

bool isEviction(ReportTypes type)
{
    // Compares the types by their numeric order. A type that is added between these two counts as
    // an eviction as well.
    return isBetween(type, Eviction_Started_Target, Eviction_Activity_Cleared_Eviction);
}

/// Returns whether the report is about a place on the empire map, but not about a claim.
bool isNewsOfPlace(ReportTypes type)
{
    return isOneOf(type, {typeOf(MoreReportTypes::Place_Has_Barbs), typeOf(MoreReportTypes::Place_Besieged),
                          typeOf(MoreReportTypes::SacredSpace_TimeIsUp)});
}

/// Returns the place of the event. In most reports about a city this is `otherShardID`.
int64_t shardOf(const Report& report)
{
    // An import keeps `shardID` although it belongs to the same section, because its
    // `otherShardID` is the capital that `writeTrade` names. A negative `otherShardID` means that
    // there is no other place, so `shardID` is used then too.
    const bool isElsewhere = getReportSection(report.reportType) == ReportSections::City &&
                             report.reportType != ImportRequested && report.otherShardID >= 0;
    return isElsewhere ? report.otherShardID : report.shardID;
}

std::string nameOfPlace(const EmpireVillages& empire, int64_t shardID)
{
    // A place without a name on the empire map is treated as one that no longer exists, so the row
    // never has an empty value.
    const std::string name = empire.nameOf(shardID);
    return name.empty() ? Loc::Reports::key_CityNoLongerExists() : name;
}

std::string goods(Commodities commodity, int64_t amount)
{
    return fill(Loc::Comms::key_AmountOfGoods(),
                {FormatNumberToStringWithCommas(amount), getCommodityNameLocalized(commodity)});
}

/// Fills the page of a report. There is a function for each section.
class PageWriter {
public:
    // Keeps references to both arguments, which have to outlive the writer. `pageOf` uses the
    // writer within a single expression.
    PageWriter(const Client& client, const Report& report) : m_client(client), m_report(report) {}
    ReportPage write();

private:
    void add(const std::string& name, const std::string& value)
    {
        // The value goes in as it is, so that it may contain icons or other markup. Names that
        // players have chosen have to be escaped before, as `addPlayer` does.
        m_page.facts.push_back({{}, name, value, /*player=*/{}});
    }
    // Numbers get separators here. That is why `addShard` turns its ID into a string first: an ID
    // should be readable as one number.
    void add(const std::string& name, int64_t value) { add(name, FormatNumberToStringWithCommas(value)); }
    void addPlayer(const std::string& label, const std::string& name)
    {
        // Without a name there is no row, so callers needn't check for one. The name is stored
        // twice: escaped as the visible value and unchanged as the player it refers to.
        if (!name.empty()) m_page.facts.push_back({{}, label, escaped(name), name});
    }
    void addFutureTime(const std::string& name, DateTime time) { add(name, FormatTimeAndDate(time) + " (UTC)"); }
    void addPlace(int64_t shardID) { add(ui::nameOfKind(shardID), nameOfPlace(m_client.empire, shardID)); }
    void addPlace() { addPlace(m_shardID); }
    void addShard() { add(key_ShardID(), std::to_string(m_shardID)); }
    void setGoods(Commodities commodity, const std::string& amount)
    {
        m_page.highlight = ReportHighlight{{}, ui::GetComIcon(commodity), amount};
    }
    std::string player(const std::string& name) const
    {
        return ui::FormatUsernameString(name, m_client.user.m_userName);
    }

    void writeBattle();
    std::string describeEnemy(int level) const;
    ReportArmy army(const std::string& name, const std::string& owner,
                    const std::vector<ReportTroopData>& startingTroops,
                    const std::vector<ReportTroopData>& endingTroops) const;
    void writeSenate();
    void writeCard();
    void writeCityAttack();
    void writeClaim();
    void writeCity();
    void writeTrade();
    void writeAlliance();

    const Client& m_client;
    const Report& m_report;
    // This field and the next one are initialised from `m_report` and `m_client`. Members are
    // initialised in the order of their declaration, so both have to stay below those references.
    const int64_t m_shardID = shardOf(m_report);
    const std::string m_otherPlayer = player(m_report.otherUsername);
    ReportPage m_page;
};

ReportPage PageWriter::write()
{
    const ReportSections section = getReportSection(m_report.reportType);
    m_page.title = titleOf(m_report);
    m_page.time = FormatTimeAndDate(m_report.reportGeneratedDate);
    m_page.sprite = ui::GetReportsCategoryIcon(section);
    if (section != ReportSections::None) m_page.scene = "ReportScenes/" + wordOf(section);
    // Only a place on the empire map is named above the text. Reports of the Senate leave this
    // line empty even if their shard is such a place.
    if (m_client.empire.findPlace(m_shardID) && section != ReportSections::Senate)
        m_page.about = nameOfPlace(m_client.empire, m_shardID);
    const int suburb = m_client.user.cities.GetCityID(m_report.shardID);
    // The two IDs differ only if `shardOf` has chosen `otherShardID`, which means that the event
    // happened somewhere else than in the suburb.
    if (suburb >= 0 && m_shardID != m_report.shardID)  // names the player's suburb too, as the list of reports does
        m_page.about = fill(Loc::Comms::key_OfSuburb(), {suburbNumeral(suburb), m_page.about});
    switch (section) {
    case ReportSections::Defences:
    case ReportSections::Attacks: writeBattle(); break;
    case ReportSections::Senate: writeSenate(); break;
    case ReportSections::Cards: writeCard(); break;
    case ReportSections::Research: {
        const auto research = Researches(m_report.reportData1);
        m_page.highlight =
            ReportHighlight{{}, ui::GetResearchImage(research, m_report.reportData2), getResearchName(research)};
        if (research == Researches::Senate_Politics && !isForwarded(m_report))  // each level opens a god
            m_page.text = fill(Loc::Reports::key_CallOnTheNewGod(), {HighlightText(Loc::Senate::key_TheGods())});
        break;
    }
    case ReportSections::CityAttacks: writeCityAttack(); break;
    case ReportSections::City: writeCity(); break;
    case ReportSections::Alliances: writeAlliance(); break;
    case ReportSections::BarbBuildingAttacks:
        add(key_BuildingName(), getBuildingName(buildingTypes(m_report.reportData1)));
        break;
    case ReportSections::TaxCollectors: {
        const auto commodity = Commodities(m_report.reportData1);
        // With an amount, the goods are the highlight of the page. An amount of 0 means that the
        // collectors came back with nothing, and a text says why.
        if (m_report.reportData2 > 0) setGoods(commodity, goods(commodity, m_report.reportData2));
        else m_page.text = key_ForagingHousesDifferMessage();  // another house has turned the collectors away
        if (m_report.reportData3 > 0) add(Loc::Comms::key_FoundNoRoom(), m_report.reportData3);
        if (m_report.otherShardID > 0) addPlace(m_report.otherShardID);
        break;
    }
    case ReportSections::None: break;
    }
    // Has to follow the section's method. `writeCard` copies `m_page.time` into its rows, and the
    // sender's name would otherwise appear there beside the date.
    if (const std::string& sender = m_report.reportForwarderUsername; !sender.empty())
        m_page.time = withColon(key_From(), escaped(sender)) + " · " + m_page.time;
    // Title, time and place don't count as content. Cases that write nothing, such as the default
    // branches below, rely on this text, so they needn't supply one.
    if (m_page.text.empty() && !m_page.highlight && m_page.facts.empty() && m_page.armies.empty())
        m_page.text = Loc::Reports::key_ReportTypeDoesntHaveDescription();
    // A member isn't moved by a plain return, hence the explicit move. It leaves `m_page` used up,
    // so `write` can be called only once for each writer.
    return std::move(m_page);
}

// ---- Battles

std::string PageWriter::describeEnemy(int level) const
{
    const bool isHut = nameContains(m_report.reportType, "_Vs_BarbarianHut");
    using namespace Loc::Reports;
    std::string text;
    // This part of the name also matches "_Vs_BarbarianHut", so huts and armies both come here and
    // `isHut` tells them apart.
    if (nameContains(m_report.reportType, "_Vs_Barbarian")) {
        // A stored level of 0 is shown as 1 and one of 4 as 5. Raids and invasions take the other
        // branches and keep their level unchanged.
        ++level;  // levels of huts and armies count from 0
        if (ShardIdentifier::isPlayerShard(m_shardID))
            text = isHut ? key_Enemy_Suburb_Barb_Hut() : key_Enemy_Suburb_Barb_Army();
        else if (ShardIdentifier::isResourceShard(m_shardID))
            text = isHut ? key_Enemy_Town_Barb_Hut() : key_Enemy_Town_Barb_Army();
        else if (ShardIdentifier::isBarbarianStrongholdShard(m_shardID))
            text = isHut ? key_Enemy_Stronghold_Barb_Hut() : key_Enemy_Stronghold_Barb_Army();
        else if (ShardIdentifier::isSacredSpaceShard(m_shardID) && isHut) text = key_Enemy_SacredSpace_Barb_Hut();
    } else if (nameContains(m_report.reportType, "_Vs_Empire_Raid")) {
        text = key_Enemy_Raid();
    } else if (nameContains(m_report.reportType, "_Vs_Empire_Invasion")) {
        text = key_Enemy_Invasion();
    } else if (nameContains(m_report.reportType, "_Vs_TreasureCamp") &&
               ShardIdentifier::isSacredSpaceShard(m_shardID)) {
        text = key_Enemy_SacredSpace_TreasureCamp();
    }
    // Some combinations have no text of their own, such as a barbarian army at a sacred space.
    // `text` is then still empty.
    return fill(text, {std::to_string(level)});
}

ReportArmy PageWriter::army(const std::string& name, const std::string& owner,
                            const std::vector<ReportTroopData>& startingTroops,
                            const std::vector<ReportTroopData>& endingTroops) const
{
    ReportArmy army{{}, name, escaped(owner)};
    for (const ReportTroopData& troops : startingTroops) {
        // Troops missing from the final list have all fallen, so 0 remain. The number is also
        // capped by the initial one: if 40 started and 45 are listed at the end, 40 are shown.
        // Troops that appear only in the final list get no row.
        const auto* remaining = findIn(endingTroops, troops.troopType, &ReportTroopData::troopType);
        army.troops.push_back({{},
                               ui::GetTroopPicture(troops.troopType),
                               GetTroopNameLocalized(troops.troopType),
                               troops.count,
                               !remaining ? 0 : std::min(remaining->count, troops.count)});
    }
    return army;
}

void PageWriter::writeBattle()
{
    const bool isWon = isBattleReportWin(m_report.reportType);
    // Each battle sets 1 or -1 here. Pages of other sections leave the outcome at its default.
    m_page.outcome = isWon ? 1 : -1;
    if (isWon) m_page.sprite = "IcnGlory";
    // Puts the enemy in front of the place, as in "Barracks, Roma". The parameter is a copy that
    // collects the result, and a later call goes in front of an earlier one.
    const auto prependEnemy = [this](std::string enemy) {
        addPart(enemy, ", ", m_page.about);
        m_page.about = std::move(enemy);
    };
    if (isAboutBuilding(m_report.reportType) && m_report.reportData1 > 0)
        prependEnemy(getBuildingName(buildingTypes(m_report.reportData1)));
    // A lost defence counts as damage in itself, whatever `reportData2` says. A successful one
    // counts only if some damage was done.
    const bool isDamaged =  // reportData2 is the damage of a building that was held
        m_report.reportType == Battle_Lose_DefenseAsBuilding_Vs_Legion ||
        (m_report.reportType == Battle_Win_DefenseAsBuilding_Vs_Legion && m_report.reportData2 > 0);
    // The advice is meant for somebody who can still repair the building. It is left out for a
    // forwarded report and for a shard that the player no longer owns.
    if (isDamaged && !isForwarded(m_report) && m_client.user.cities.isUserShard(m_shardID))
        m_page.text = Loc::Reports::key_MendYourDefences();
    if (isLossOfLegion(m_report.reportType) && !isForwarded(m_report))
        m_page.text = Loc::Reports::key_MendYourLegionsFort();
    // Comes before the decoding because `dataString` is empty in this case and there is no battle
    // to read. The page then has no replay and no armies.
    if (isSharedVictory(m_report)) {
        m_page.text = fill(Loc::Reports::key_LastOfThemDrivenOff(), {m_otherPlayer});
        addPlace();
        add(Loc::Reports::key_ArmiesYouBeat(), outOf(m_report.reportData1, m_report.reportData2));
        return;
    }
    const auto battle = ReportsCommonFunctions::DecodeBattleData(m_report);
    if (!battle) return;  // the battle's data can't be read; the rest of the report can
    m_page.canReplay = true;
    // A negative level means that the battle names no such enemy. This also holds for raids and
    // camps, so `describeEnemy` gets levels from 0.
    if (battle->barbLevel >= 0) prependEnemy(describeEnemy(battle->barbLevel));

    // Decides whose name belongs to which army. The report has only its first owner and the other
    // player, so in a defence the other player is the attacker, and in an attack it is the
    // reverse.
    const bool isDefence = getReportSection(m_report.reportType) == ReportSections::Defences;
    // Troops fight only after the player has placed them on the battlefield. The city watch always fights; of its
    // reports, only those of lost attacks matter here.
    const bool isWatch = isOneOf(m_report.reportType,
                                 {Battle_Lose_Attack_CityWatch_Vs_Barbarian, Battle_Lose_Attack_CityWatch_Vs_Legion});
    const bool hasFought = isWatch || std::ranges::any_of(battle->tacticals, isPlacement, &TacticalSetup::powerType);
    // Only a lost attack can have been broken off without a fight. The text replaces any advice
    // that was set above.
    if (!hasFought && !isDefence && !isWon) {
        // No orders are known if the player left the battle. Troops may have fought in it, so the text only says that
        // it was broken off.
        m_page.text =
            battle->tacticals.empty() ? Loc::Reports::key_BattleBrokenOffEarly() : Loc::Reports::key_BattleBrokenOff();
    }
    // The first owner and not the reader, so that a forwarded report still names the player who
    // fought.
    const std::string& ownName = m_report.reportOriginalUsername;
    const std::string& enemyName = m_report.otherUsername;
    // A side without troops at the start gets no table at all, which is different from a table in
    // which everyone has fallen.
    if (!battle->startingAttackers.empty())
        m_page.armies.push_back(
            army(key_Attackers(), isDefence ? enemyName : ownName, battle->startingAttackers, battle->endingAttackers));
    if (!battle->startingDefenders.empty())
        m_page.armies.push_back(
            army(key_Defenders(), isDefence ? ownName : enemyName, battle->startingDefenders, battle->endingDefenders));

    // The two costs share one row. If only one was paid, the row contains just that amount; if
    // neither was, there is no row.
    std::string cost;
    if (battle->DenariiBattleCost > 0) cost = ui::exactAmountWithIcon(Commodities::fakeCoin, battle->DenariiBattleCost);
    if (battle->IPBattleCost > 0)
        addPart(cost, " ", ui::exactAmountWithIcon(Commodities::fakeImperialPoints, battle->IPBattleCost));
    if (!cost.empty()) add(key_Cost(), cost);
}

// ---- Senate and cards

void PageWriter::writeSenate()
{
    // The name of the type serves as the key of its description. The cases below therefore differ
    // mainly in the values they pass, which have to match the order of the placeholders in that
    // text.
    const std::string_view type = nameOfReport(m_report.reportType);
    const std::string data1 = std::to_string(m_report.reportData1);
    const std::string data2 = std::to_string(m_report.reportData2);
    // Converted before the division so that fractions of a point aren't lost. Only a report about
    // removed costs uses this value.
    const double points = double(m_report.reportData1) / GameSettings::senatePointMultiplier;
    switch (m_report.reportType) {
    case Senate_Removed_Cost:  // if reportData2 is 1, reportData1 counts stored points
        m_page.text = description(type, {m_report.reportData2 == 1 ? FormatDecimal(points) : data1});
        break;
    case Senate_Removed_Moved:
    case Senate_Moved: m_page.text = description(type, {m_otherPlayer}); break;
    // Here `reportData2` comes before `reportData1`, unlike the order of the fields.
    case Senate_Attacked: m_page.text = description(type, {m_otherPlayer, data2, data1}); break;
    case Senate_Received_Donation: m_page.text = description(type, {data1, m_otherPlayer}); break;
    case Senate_Entered_Senate: m_page.text = description(type); break;
    case Senate_Removed_TimedOut:
        m_page.text = description(type, {std::to_string(SenateStructure::SENATE_ANTECHAMBER_MAX_DURATION)});
        break;
    default: break;
    }
}

void PageWriter::writeCard()
{
    // Null for a card without a definition. The page then omits the name and commodity and still
    // shows the dates.
    const CardDefinitionData* card = getCardDefinition(Cards(m_report.reportData1));
    if (card) add(key_Card(), GetCardNameString(*card));
    if (card && card->effectType == CardEffectType::Production_Rate_Boost)  // these cards exist for each commodity
        add(key_Commodity(), getCommodityNameLocalized(card->commodity));
    // For these types the time of the report is the end of the card, so no later expiry is shown
    // further down.
    const bool isOver =
        isOneOf(m_report.reportType, {Cards_Card_Expired, Cards_Card_Canceled, Cards_Card_One_Shot_triggered});
    const bool wasPlayedBefore = m_report.reportType == Cards_Card_Defensive_triggered;  // it waited for an attack
    if (isOver) add(key_DateExpired(), m_page.time);
    else if (wasPlayedBefore) add(key_Date(), m_page.time);
    else add(key_DatePlayed(), m_page.time);
    int seconds = 0;  // how long the card works
    // The report's own duration takes precedence over the one in the card's definition. If neither
    // gives more than 0 seconds, the card has no expiry row.
    if (m_report.reportData2 > 0) seconds = m_report.reportData2;
    else if (card) seconds = card->durationSecs;
    // The duration counts from the time of the report. With 3600 seconds, a report of 12:00 shows
    // 13:00.
    if (seconds > 0 && !isOver) addFutureTime(key_DateExpires(), m_report.reportGeneratedDate + seconds * 1s);
}

// ---- Cities

/// Tells the owner of the report what to do now, or where things are.
std::string adviceAfterCityAttack(ReportTypes type)
{
    // Types without advice return an empty string, which leaves the page's text free for the
    // message that `write` adds to an otherwise empty page.
    if (isRobbery(type)) return Loc::Reports::key_MendYourForum();
    if (type == CityAttack_Captured_CityLost) return Loc::Reports::key_WaitsForYourNextSuburb();
    return type == CityAttack_Captured_BuildingGained ? Loc::Reports::key_CapturedHouseWaits() : "";
}

void PageWriter::writeCityAttack()
{
    // Handled apart from the attacks because `reportData1` is a reason here and not an amount. The
    // return keeps it from being read as one below.
    if (m_report.reportType == CityLost) {
        // On the newcomers' island there is no next suburb to wait for.
        if (!ShardIdentifier::isFeedInShard(m_report.shardID) && !isForwarded(m_report))
            m_page.text = Loc::Reports::key_WaitsForYourNextSuburb();
        add(key_Reason(), GetLocalizedCityLostReason(CityLostReasons(m_report.reportData1)));
        addPlace();
        return addShard();
    }
    addPlayer(key_Username(), m_report.otherUsername);
    // Only a first suggestion: the cases that have a description of their own replace it.
    if (!isForwarded(m_report)) m_page.text = adviceAfterCityAttack(m_report.reportType);
    using enum MoreReportTypes;
    if (m_report.reportType == typeOf(CityAttack_BeatenByFriend)) {
        // Two players are named here. The second one comes from `dataString`, which the other
        // attack reports in this method don't read.
        m_page.text = description(nameOfReport(m_report.reportType), {m_otherPlayer, player(m_report.dataString)});
        return;
    }
    // These attacks never took place, so there is no loot to list. The method returns before
    // `reportData1` could be shown as glory, points or buildings.
    if (isOneOf(m_report.reportType, {typeOf(CityAttack_TargetGone), typeOf(CityAttack_HomeGone),
                                      typeOf(CityAttack_TimeIsUp), typeOf(CityAttack_MovedThere)})) {
        m_page.text = description(nameOfReport(m_report.reportType), {m_otherPlayer});
        if (m_report.reportData1 > 0)  // the price of the attack, which is paid back
            setGoods(Commodities::fakeCoin, FormatNumberToStringWithCommas(m_report.reportData1));
        return;
    }
    const std::string amount = FormatNumberToStringWithCommas(m_report.reportData1);
    switch (m_report.reportType) {
    case CityAttack_Glory_Gained:
    case CityAttack_Glory_Stolen: setGoods(Commodities::fakeGlory, amount); break;
    case CityAttack_Buildings_Vandalized:
    case CityAttack_Vandalized_Buildings: add(key_BuildingsVandalized(), amount); break;
    case CityAttack_ImperialPoints_Gained:
    case CityAttack_ImperialPoints_Stolen: setGoods(Commodities::fakeImperialPoints, amount); break;
    case CityAttack_PillageCommodities_Gained:
    case CityAttack_PillageCommodities_Stolen:
        // Pillage is the exception: `reportData1` is the commodity and `reportData2` the amount.
        // In the cases above, `amount` already contains `reportData1` as a number.
        setGoods(Commodities(m_report.reportData1), FormatNumberToStringWithCommas(m_report.reportData2));
        break;
    case CityAttack_Captured_EnemyCity:
    case CityAttack_Captured_CityLost:
        addPlace();
        addShard();
        break;
    case CityAttack_Captured_BuildingGained:
    case CityAttack_Captured_BuildingLost:
        add(key_BuildingCaptured(), getBuildingName(buildingTypes(m_report.reportData1)));
        break;
    default: break;
    }
    // Applies to all attacks that get this far, including those of the default branch: a part of
    // the loot that found no room.
    if (m_report.reportData3 > 0) add(Loc::Comms::key_FoundNoRoom(), m_report.reportData3);
}

/// Reports about claims have no tile: `mapX` and `mapY` contain imperial points instead.
void PageWriter::writeClaim()
{
    // Role and result both come from the type's name, so the four combinations share this method.
    // The conditions below decide which numbers each side gets to see.
    const bool isAttack = nameContains(m_report.reportType, "_Claim_Attack_");
    const bool hasFailed = nameContains(m_report.reportType, "_Fail");
    addPlayer(Loc::Reports::key_ClaimedBy(), m_report.otherUsername);
    addPlace();
    // `dataString` contains the shard ID of the former owner as text. If it isn't a number, 0 is
    // looked up, and without a name there is no row.
    const std::string formerOwner = m_client.empire.nameOf(numberIn<int64_t>(m_report.dataString).value_or(0));
    if (isAttack && !hasFailed && !formerOwner.empty()) add(Loc::Reports::key_TakenFrom(), formerOwner);
    if (isAttack) add(key_NumIPSent(), m_report.mapX);
    add(key_IPLostClaiming(), m_report.mapY);
    // A failed attacker doesn't learn this number.
    if (!isAttack || !hasFailed) add(key_IPDefending(), m_report.reportData1);
    add(key_IPDefenderLost(), m_report.reportData2);
    addShard();
    const std::string placeName = nameOfPlace(m_client.empire, m_shardID);
    // A failed defence uses the text for a capital whatever the place is, with the place's name
    // filled in. A successful claim or defence gets no text, apart from the case below, as its
    // rows say enough.
    if (hasFailed) m_page.text = isAttack ? key_CaptureFailed() : description("Capital_Claim_Defend_Fail", {placeName});
    else if (!isAttack && m_report.otherUsername.empty())  // there was no attack by a player
        m_page.text = fill(Loc::Battles::key_PlaceHasHeld(), {placeName});
}

void PageWriter::writeTrade()
{
    // In a trade, `reportData1` is the commodity, `reportData2` the amount and `reportData3` the
    // seconds until an import arrives.
    const auto commodity = Commodities(m_report.reportData1);
    setGoods(commodity, goods(commodity, m_report.reportData2));
    addPlayer(key_RequestedBy(), m_report.otherUsername);
    const bool isImport = m_report.reportType == ImportRequested;
    // Null if the shard isn't a place with village data, and then the row is left out. A province
    // without a name leaves only the city's name, without empty brackets.
    if (const VillageMapData* capital = m_client.empire.GetVillageMapDataFromShardID(m_report.otherShardID)) {
        const std::string& province = m_client.empire.map()->provinceData[capital->ProvinceID].regionName;
        add(key_Capital(), capital->cityName + (province.empty() ? "" : " (" + province + ")"));
    }
    // Exports have no arrival time. An import reported at 08:00 with 7200 seconds arrives at
    // 10:00.
    if (isImport) addFutureTime(key_ArrivalTime(), m_report.reportGeneratedDate + m_report.reportData3 * 1s);
}

void PageWriter::writeCity()
{
    const ReportTypes type = m_report.reportType;
    const bool isOfDonation = type == typeOf(MoreReportTypes::City_DonationUsed);
    // The reader of a forwarded report wouldn't know whose claim or donation it is about. The row
    // is added before the branches, so it stands first in the list.
    if ((isClaim(type) || isReclaim(type) || isOfDonation) && isForwarded(m_report))
        addPlayer(key_OriginalUser(), m_report.reportOriginalUsername);
    if (isClaim(type)) return writeClaim();
    if (type == ImportRequested || type == ExportSent) return writeTrade();
    if (isReclaim(type)) {
        addPlace();
        addShard();
        if (!isForwarded(m_report)) m_page.text = Loc::Reports::key_ClaimItAgain();
    } else if (type == Wharf_Type_Change) {
        addPlayer(key_Username(), m_report.otherUsername);
        add(key_Commodity(), getCommodityNameLocalized(Commodities(m_report.reportData1)) + " → " +
                                 getCommodityNameLocalized(Commodities(m_report.reportData2)));
    } else if (isEviction(type)) {
        // An eviction has lapsed if the report doesn't name the player who cancelled it. The evicted player's report
        // has this name in `otherUsername`. The councillors' reports have it in `dataString`, and the evicted player in
        // `otherUsername`.
        const bool hasOwnLapsed = type == Eviction_Cancelled_Target && m_otherPlayer.empty();
        const bool hasOtherLapsed = type == Eviction_Cancelled_Councillors && m_report.dataString.empty();
        if (hasOwnLapsed) m_page.text = Loc::Reports::key_YourEvictionLapsed();
        else if (hasOtherLapsed) m_page.text = fill(Loc::Reports::key_EvictionLapsed(), {m_otherPlayer});
        else m_page.text = description(nameOfReport(type), {m_otherPlayer, player(m_report.dataString)});
        // Added to the text and not put in its place, so the evicted player reads what happened
        // first and then what to do.
        if (type == Eviction_Evicted_Target && !isForwarded(m_report))
            m_page.text += "\n" + Loc::Reports::key_WaitsForYourNextSuburb();
        if (m_client.empire.findPlace(m_shardID)) addPlace();
    } else if (type == typeOf(MoreReportTypes::Stronghold_Lawless)) {
        m_page.text = description("Stronghold_Lawless", {nameOfPlace(m_client.empire, m_shardID)});
    } else if (isNewsOfPlace(type)) {
        addPlace();
        // Only a siege has an attacker and points to list. The other news of places consists of
        // the place and its description.
        if (type == typeOf(MoreReportTypes::Place_Besieged)) {
            addPlayer(key_Attacker(), m_report.otherUsername);
            add(key_IPDefending(), m_report.reportData1);
            if (m_report.reportData2 > 0) add(key_IPDefenderLost(), m_report.reportData2);
        }
        m_page.text = description(nameOfReport(type), {nameOfPlace(m_client.empire, m_shardID)});
    } else if (type == typeOf(MoreReportTypes::City_OfficeGained) || type == typeOf(MoreReportTypes::City_OfficeLost)) {
        constexpr int kLeader = 1;
        const bool isGained = type == typeOf(MoreReportTypes::City_OfficeGained);
        // `reportData3` tells the two offices apart: 1 is the leader, and other values are read as
        // the deputy.
        const bool isOfLeader = m_report.reportData3 == kLeader;
        m_page.text = officeText(isGained, isOfLeader ? key_PraefectusUrbis() : key_Deputy(),
                                 nameOfPlace(m_client.empire, m_shardID));
        if (isOfLeader && !isGained && !isForwarded(m_report))
            m_page.text += "\n" + Loc::AlliancesPanel::key_HowOneLeadsACity();
        addPlayer(key_PraefectusUrbis(), m_report.otherUsername);  // the successor, if there is one
    } else if (isOfDonation) {
        addPlace();
        m_page.text = ui::describeDonation(m_report);
    } else if (type == Town_Has_Barbs && m_client.empire.GetVillageMapDataFromShardID(m_report.shardID)) {
        addPlace(m_report.shardID);
        m_page.text = description(nameOfReport(type));
    }
}

// ---- Alliances and houses

void PageWriter::writeAlliance()
{
    // Copied into a string so that endings such as "_House" and "_TooSmall" can be added to form
    // the key of a variant.
    const std::string type(nameOfReport(m_report.reportType));
    const std::string alliance = escaped(m_report.dataString);
    // reportData3 is 1 or 2 if the alliance had too few members for the house, and 0 if it has left by choice.
    const bool wasTooSmall = m_report.reportData3 == 1 || m_report.reportData3 == 2;
    const bool hasDecidedToLeave = m_report.reportData3 == 0;
    // The server's number is converted before use, so it mustn't be compared with `SenateGods`
    // directly.
    const SenateGods house = HouseIDForClient(m_report.reportData2);
    const bool isAboutHouse = house != SenateGods::none;
    // The title of an office that the alliance holds in its house. Only the alliance's leader bears it.
    const auto office = [house](AlliancePositions position) {
        return getHouseNameMember(house, position, AlliancePositions::Princeps);
    };
    if (m_report.reportType == typeOf(MoreReportTypes::Alliance_ApplicationRefused)) {
        m_page.text = description(type, {alliance});
        return;
    }
    if (m_report.reportType == typeOf(MoreReportTypes::House_ApplicationRefused)) {
        const std::string name = isAboutHouse ? getHouseNameFull(house) : key_None();
        // The same refusal has two texts. A house that refuses an alliance for its size uses the
        // key with "_TooSmall".
        m_page.text = description(wasTooSmall ? type + "_TooSmall" : type, {name});
        return;
    }
    switch (m_report.reportType) {
    case Alliance_VotedLeader:
    case Alliance_LostLeadership:
        // An alliance in a house gives its leader an office there as well. The text with "_House"
        // names that office, while the plain one needs no values.
        m_page.text =
            isAboutHouse ? description(type + "_House", {office(AlliancePositions::HouseDux)}) : description(type);
        addPlayer(key_Princeps(), m_report.otherUsername);  // the successor in the alliance
        break;
    case Alliance_PromotedToDeputy:
    case Alliance_DemotedToMember:
        m_page.text = isAboutHouse ? description(type + "_House", {office(AlliancePositions::HouseDuxDeputy)})
                                   : description(type);
        break;
    case Alliance_NewLeader: m_page.text = description(type) + ", " + m_otherPlayer; break;
    case Alliance_Joined: m_page.text = description(type) + ", " + alliance; break;
    case Alliance_ChangedHouse:
        // A house in the report means that the alliance has joined it, so the reasons for leaving
        // matter only without one. A value of `reportData3` other than 0, 1 or 2 leaves the text
        // empty.
        if (isAboutHouse) m_page.text = description(type) + ", " + getHouseNameFull(house);
        else if (wasTooSmall) m_page.text = description("Alliance_ChangedHouse_TooSmall_unaligned");
        else if (hasDecidedToLeave) m_page.text = description("Alliance_ChangedHouse_unaligned");
        break;
    case Alliance_ChangedHouse_Resize: m_page.text = description("Alliance_ChangedHouse_Resize_unaligned"); break;
    case House_AllianceLeft:
        if (wasTooSmall) m_page.text = description("House_AllianceLeft_TooSmall", {alliance});
        else if (hasDecidedToLeave) m_page.text = description(type, {alliance});
        break;
    case House_AllianceJoined:
    case House_AllianceLeft_Resize:
    case House_AllianceApplied: m_page.text = description(type, {alliance}); break;
    default:
        // Covers the types without a case of their own. A type without a name has no key to look
        // up, so its page gets the general text from `write`.
        if (!type.empty()) m_page.text = description(type, {m_otherPlayer});
    }
}

}

std::string titleOf(const ReportHeader& report)
{
    // The prefix depends on whether the report is forwarded, not on how often, so it appears once
    // at most.
    return (isForwarded(report) ? "FW: " : "") + FormatReportString(report.reportType);
}

ReportPage pageOf(const Client& client, const Report& report) { return PageWriter(client, report).write(); }

ReportPage pageOf(const Client& client, const GloryAuditEntry& entry, DateTime time)
{
    ReportPage page;
    page.isLog = true;
    page.title = ui::ConvertGloryLogToString(entry.eventType);
    page.time = FormatTimeAndDate(time);
    page.sprite = "IcnGlory";
    // A raid and a delivery fill different parts of the page: a raid has one place and one amount,
    // a delivery an amount for each house that it names.
    const bool isRaid = entry.eventType == GloryCityInfoEventTypes::steal;
    page.facts.push_back({{},
                          isRaid ? Loc::Reports::key_RaidedBy() : Loc::Reports::key_DeliveredBy(),
                          escaped(entry.userName),
                          entry.userName});
    if (isRaid) {
        page.facts.push_back({{}, ui::nameOfKind(entry.shardID), nameOfPlace(client.empire, entry.shardID)});
        page.highlight =
            ReportHighlight{{}, ui::GetComIcon(Commodities::fakeGlory), FormatNumberToStringWithCommas(entry.amount)};
    } else {
        // Creates one empty string for each god, so that a house's number can serve as its index.
        // Houses without a delivery keep the empty string.
        page.houses.emplace(kNumGods);
        for (const SenateGods house : entry.houses)
            if (isGod(house)) (*page.houses)[size_t(house)] = FormatNumberToStringWithCommas(entry.amount);
    }
    return page;
}

ReportPlace placeOf(const Report& report)
{
    using Kind = ReportPlace::Kind;
    // The city at the event's shard is the starting point. The branches below change only what
    // differs, so types without a rule show that city without a tile.
    ReportPlace place{Kind::City, shardOf(report)};
    const ReportTypes type = report.reportType;
    // Both coordinates have to be present. Claims may pass this test too, because they keep
    // imperial points in these fields, so their branch must not call `setTile`.
    const bool hasTile = report.mapX >= 0 && report.mapY >= 0;
    const auto setTile = [&] {
        if (hasTile) place.tile = {report.mapX, report.mapY};
    };
    switch (getReportSection(type)) {
    case ReportSections::Defences:
    case ReportSections::Attacks:
        // A battle between legions without a tile goes to the empire map. With a tile it stays in
        // the city and the tile is marked.
        if (isOnEmpireMap(type, hasTile)) place.kind = Kind::Empire;
        // A battle between the city watch and a legion shows the whole city.
        else if (!isOneOf(type, {Battle_Win_Attack_CityWatch_Vs_Legion, Battle_Lose_Attack_CityWatch_Vs_Legion,
                                 Battle_Win_Defense_CityWatch_Vs_Legion, Battle_Lose_Defense_CityWatch_Vs_Legion}))
            setTile();
        break;
    case ReportSections::Senate:
        place.kind = Kind::Senate;
        // A forwarded report shows the seat of its first owner.
        place.userID = isForwarded(report) ? report.reportOriginalUserID : report.reportOwnerUserID;
        break;
    case ReportSections::Cards:
        // A card that isn't played on a suburb or a city centre works everywhere.
        if (const CardDefinitionData* card = getCardDefinition(Cards(report.reportData1)); card && !card->affectsShards)
            place.kind = Kind::Empire;
        break;
    case ReportSections::CityAttacks:  // the forum of the player who was attacked
        // These are the attacker's reports, so the forum belongs to the other player. Types that
        // match neither condition leave `userID` at its default.
        if (isOneOf(type, {CityAttack_Glory_Gained, CityAttack_Buildings_Vandalized, CityAttack_ImperialPoints_Gained,
                           CityAttack_PillageCommodities_Gained, CityAttack_Captured_BuildingGained}))
            place.userID = report.otherUserID;
        else if (isRobbery(type)) place.userID = report.reportOriginalUserID;  // the victim got the report
        break;
    case ReportSections::City:
        // A changed wharf and a used donation belong to a building in the city, so they can have a
        // tile. Evictions and offices match neither branch and show the city as a whole.
        if (type == Wharf_Type_Change || type == typeOf(MoreReportTypes::City_DonationUsed)) setTile();
        else if (isClaim(type) || isReclaim(type) || isNewsOfPlace(type) || type == ImportRequested ||
                 type == ExportSent)
            place.kind = Kind::Empire;
        break;
    case ReportSections::Alliances: place.kind = Kind::Alliance; break;
    case ReportSections::BarbBuildingAttacks: setTile(); break;
    case ReportSections::TaxCollectors: place.kind = Kind::Empire; break;
    default: break;
    }
    return place;
}
