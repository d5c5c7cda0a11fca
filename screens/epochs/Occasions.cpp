#include "screens/epochs/Occasions.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/account/AccountSession.h"
#include "client/city/ShardHandling.h"
#include "client/comms/ReportNews.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/EmpireVillages.h"
#include "client/epochs/EpochBundles.h"
#include "client/epochs/EpochNow.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "client/politics/GloryDelivery.h"
#include "client/politics/PlayerAlliance.h"
#include "client/scenes/SceneUpdater.h"
#include "client/store/CardCollection.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/Epochs.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/DonateGloryToHouse.h"
#include "model/politics/GloryRounds.h"
#include "model/rules/CityVotes.h"
#include "model/rules/GloryRules.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/epochs/PreEndOfWorldPanel.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/Prizes.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourTooltipFloat.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Login.h"
#include "ui/ways/ShownNews.h"
#include "ui/ways/Store.h"

#include <QTimer>

#include <set>

using namespace Loc::General;

namespace {

/// Returns the player's prize for the last epoch: the first bundle for the rank that the player's house has reached.
/// The player can't choose another one, as the world has ended.
ui::Reward lastPrize(const ClientUserData& user)
{
    const auto& epochs = user.epochRewardsData;
    const auto* previous = epochs && epochs->previous_epoch ? &*epochs->previous_epoch : nullptr;
    const int tier = previous ? indexIn(kEpochTiers, previous->tier) : -1;
    if (tier < 0 || !previous->bundles) return {};
    const auto& bundles = memberOfTier(*previous->bundles, size_t(tier));
    return elementsOf(bundles).empty() ? ui::Reward() : ui::rewardOf(bundles->front());
}

/// Returns the house that has won the epoch; none if it is unknown.
SenateGods winnerOf(const std::optional<ZelcorPreviousEpochRewardsData>& epoch)
{
    const bool hasWinner = epoch && epoch->houses && !elementsOf(epoch->houses->gold).empty();
    return hasWinner ? HouseIDForClient(epoch->houses->gold->front()) : SenateGods::none;
}

/// Returns the house's name in the house's colour.
std::string colouredName(SenateGods house)
{
    const std::string colour = ui::forText(ui::GetGodColor(house)).name().toStdString();
    return HighlightText("<b>" + getHouseNameFull(house) + "</b>", colour);
}

/// Tells the player in which house the epoch ended, and how this house did.
std::string describeOwnHouse(const ZelcorPreviousEpochRewardsData& epoch)
{
    return fill(key_YouWereAMemberOfHOUSEX(), {colouredName(HouseIDForClient(epoch.house))}) + " " +
           GetWhichFinishedX(epoch.position);
}

}

void showWorldEnd(ui::UICanvasManager& canvas, bool hasExit, const ui::Action& failed)
{
    askEpochDetails(canvas.client, [&canvas, hasExit, failed](bool hasDetails) {
        if (!hasDetails && failed) failed();
        if (!hasDetails) return;
        canvas.client.user.isWorldEnded = true;
        // The warning would cover the news. The last prize has been given to the player, so the cards are loaded again.
        if (auto* warning = canvas.find<PreEndOfWorldPanel>()) warning->DestroyPanel();
        canvas.client.cardCollection.refresh();
        const auto& previous = canvas.client.user.epochRewardsData->previous_epoch;
        const bool hasHouse = previous && HouseIDForClient(previous->house) != SenateGods::none;
        ui::Reward reward = hasHouse ? lastPrize(canvas.client.user) : ui::Reward();
        reward.advisor = AdvType::sntr;
        reward.heading = key_WorldEndPanelHeading();
        reward.text = key_WorldEndPanelContent();
        // If the player's own house has won, the text about that house says so.
        const bool hasWon = previous && previous->position == 1;
        const SenateGods winner = winnerOf(previous);
        if (!hasWon && winner != SenateGods::none)
            reward.text += " " + fill(Loc::Epochs::key_WorldIsWon(), {colouredName(winner)});
        if (hasHouse)
            reward.text += "\n\n" + describeOwnHouse(*previous) + " " + key_ToCelebrateYourTriumphYouWereAwarded();
        reward.text += " " + key_WorldEndPanelTip();
        reward.closing = key_WorldEndPanelContent2();
        reward.button = key_JoinANewWorld();
        reward.buttonAction = [&canvas] { canvas.to<ui::ways::Login>().SwitchWorlds(); };
        reward.hasExit = hasExit;
        canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
    });
}

void showEpochsEnd(ui::UICanvasManager& canvas, const ui::Action& failed)
{
    askEpochDetails(canvas.client, [&canvas, failed](bool hasDetails) {
        if (!hasDetails) return failed();
        ClientUserData& user = canvas.client.user;
        const auto& previous = user.epochRewardsData->previous_epoch;
        const SenateGods winner = winnerOf(previous);
        if (winner == SenateGods::none) return;
        user.hasEpochRewardToClaim = user.epochRewardsData->reward;
        canvas.client.notices.changed(Topic::Account);
        ui::Reward news{.advisor = AdvType::sntr,
                        .heading = key_LastEpochResult(),
                        .text = fill(Loc::Epochs::key_EpochIsWon(), {colouredName(winner)})};
        if (HouseIDForClient(previous->house) != SenateGods::none) news.text += "\n\n" + describeOwnHouse(*previous);
        else
            news.text += "\n\n" + (canvas.client.alliance.getUserHouse() == SenateGods::none
                                       ? Loc::Epochs::key_RewardNeedsAHouse()
                                       : Loc::Epochs::key_RewardTakesAWeek());
        if (user.CurrentEpoch() == user.settings().numEpochs) news.text += "\n\n" + key_EndOfWorldEnteredFinalEpoch();
        if (user.hasEpochRewardToClaim) {
            news.button = key_EpochRewards();
            news.buttonAction = [&canvas] { canvas.to<ui::ways::Epochs>().OpenEpochRewardsPanel(); };
            news.hasExit = true;
        }
        canvas.to<ui::ways::Store>().OpenRewardPanel(news);
    });
}

void showEndOfWorldRewards(ui::UICanvasManager& canvas)
{
    askEpochDetails(canvas.client, [&canvas](bool /*hasDetails*/) {
        const ui::Reward reward = lastPrize(canvas.client.user);
        canvas.client.user.hasEpochRewardToClaim = false;  // the player has received the prize already
        canvas.client.cardCollection.refresh();
        if (reward.goods.empty() && reward.cards.empty() && reward.packs.empty() && reward.toppers.empty()) return;
        canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
    });
}

/// Asks the player for feedback, after all popups with news have been closed.
static void askForFeedback(ui::UICanvasManager& canvas)
{
    QTimer::singleShot(0, &canvas, [&canvas] {
        if (auto* news = canvas.find("pnlReward")) return news->onClose([&canvas] { askForFeedback(canvas); });
        ui::ShowGameFeedbackPanel(canvas);
    });
}

void welcomeToRegion(ui::UICanvasManager& canvas, ProvinceZones region)
{
    const RegionWelcome welcome = welcomeTo(region);
    if (welcome.heading.empty()) return;
    ui::Reward reward{
        .advisor = AdvType::milt, .heading = welcome.heading, .button = key_EnterRegion(), .region = welcome};
    const bool hasLeftIsland = region == ProvinceZones::region1Homeland;  // the first after the newcomers' island
    if (hasLeftIsland) reward.onClosed = [&canvas] { askForFeedback(canvas); };
    canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
}

// ---- Events while the player is in a world

namespace {

/// Announces what happens to the player, the city, the alliance and the world while the game runs.
class OccasionWatcher : public QObject {
public:
    explicit OccasionWatcher(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas), m_client(canvas.client)
    {
        m_client.notices.listen(Topic::Empire, m_lifetime, [this] { checkWorld(); });
        m_client.notices.listen(Topic::CityShown, m_lifetime, [this] { checkRegion(); });
        m_client.notices.listen(Topic::City, m_lifetime, [this] { checkCouncil(); });
        m_client.lastRoundBegins = [this] { m_userToWarn = m_client.user.userID; };
        canvas.to<ui::ways::Epochs>().TellNewsOfAbsence = [this] {
            if (canAnnounce()) checkReports();
        };
    }

private:
    void checkWorld()
    {
        if (m_client.scenes.IsInBattleScene()) return;  // a popup would cover the battle, which goes on
        const int64_t userID = m_client.user.userID;    // below 1 outside of all worlds
        const int64_t userOfRunningWorld = m_client.user.isWorldEnded ? 0 : userID;
        const int64_t previousUser = std::exchange(m_userOfRunningWorld, userOfRunningWorld);
        if (userID < 1) return;
        if (userOfRunningWorld > 0) {
            if (!m_client.game.isOnFeedInWorld()) {  // newcomers take no part in the race for glory
                if (m_client.scenes.isMapShown()) checkEpoch();
                checkRound();
            }
            if (std::exchange(m_userToWarn, 0) == userID)
                m_canvas.to<ui::ways::Epochs>().OpenLastEpochBeforeWorldEndPanel();
            if (canAnnounce()) checkOffice();
        } else if (previousUser == userID) {  // the world has ended while the player was in it
            showWorldEnd(m_canvas, /*hasExit=*/false,
                         [this, userID] { m_userOfRunningWorld = userID; });  // tries again
        }
        checkGifts();
        const bool isHomeless = m_client.user.cities.NumPlayerCities() == 0;
        if (isHomeless && m_regionsKnownFor != accountAndWorld()) rememberLostRegions();
    }

    /// Regions of lost cities aren't new to a player who comes without a city.
    void rememberLostRegions()
    {
        m_regionsKnownFor = accountAndWorld();
        m_knownRegions.clear();
        for (const PlayerCityData& lost : m_client.user.cities.getLostCityInfo())
            m_knownRegions.insert(regionOf(lost.lostShardID));
    }

    /// Offices and reports are only compared when news can be announced at once: a later announcement could be about an
    /// office that the player has lost again.
    bool canAnnounce() const
    {
        return m_client.scenes.isMapShown() && ui::BehaviourTooltipFloat::isTimeForNews(m_canvas);
    }

    /// Reports the end of an epoch, also if it ended while the player was away.
    void checkEpoch()
    {
        const ClientUserData& user = m_client.user;
        const std::string settingName = "Epoch" + std::to_string(user.userID);
        const int64_t epoch = user.CurrentEpoch();
        const int64_t lastSeenEpoch = exchangeNumber(settingName, epoch, /*otherwise=*/0);
        if (lastSeenEpoch == epoch) return;
        // Where no epoch was stored yet, only an unclaimed prize shows that one has ended.
        const bool isKnownWorld = lastSeenEpoch > 0;
        const bool hasEnded = isKnownWorld ? epoch > lastSeenEpoch : user.hasEpochRewardToClaim;
        const auto tryAgain = [&settings = m_canvas.settings, settingName, lastSeenEpoch] {
            settings.writeNumber(settingName, lastSeenEpoch);
        };
        if (hasEnded) showEpochsEnd(m_canvas, tryAgain);
    }

    /// Reports the winner of a glory round, up to an hour after its end. The end of an epoch has a popup of its own.
    void checkRound()
    {
        const auto& last = m_client.empire.alliances.getLatestGloryRoundInfo();
        if (!last || !setIfDifferent(m_roundEnded, last->date)) return;
        if (readEpoch(m_client.user, m_client.empire.alliances).hasJustBegun) return;
        if (m_client.serverClock.getCurrentSystemTime() > last->date + 1h) return;
        m_canvas.news.tell(withColon(key_LastGloryRoundWinners(), getHouseNameFull(HouseIDForClient(last->houseID))));
    }

    /// Announces a new office in the player's alliance or house. The announcement stays until the player closes it.
    void checkOffice()
    {
        const PlayerAlliance& ownAlliance = m_client.alliance;
        // An alliance's position in its house is an office of its princeps alone.
        const auto inHouse = ownAlliance.isPrinceps() ? ownAlliance.UserAlliance()->alliancePositionWithinHouse
                                                      : AlliancePositions::Member;
        const bool isDux = inHouse == AlliancePositions::HouseDux;
        if (storeOffice("OfficeInHouse", toInt(inHouse)))
            announceOffice(getHouseNameMember(ownAlliance.getUserHouse(), inHouse, AlliancePositions::Princeps), {},
                           isDux ? Loc::AlliancesPanel::key_WhatADuxDoes()
                                 : Loc::AlliancesPanel::key_WhatADeputyDuxDoes());

        const AllianceMember* member = ownAlliance.ownMembership();
        const auto inAlliance = member ? member->positionWithinAlliance : AlliancePositions::Member;
        if (!storeOffice("OfficeInAlliance", toInt(inAlliance))) return;
        const bool hasJustFoundedIt = ownAlliance.UserAlliance()->members->size() < 2;
        if (hasJustFoundedIt) return;  // founders know about their office
        const bool isLeader = inAlliance == AlliancePositions::Princeps;
        announceOffice(isLeader ? key_Princeps() : key_Deputy(), ownAlliance.UserAlliance()->censoredName,
                       isLeader ? Loc::Tooltips::key_AlliancesPanelAlliancePrincepsBody()
                                : Loc::Tooltips::key_AlliancesPanelAllianceDeputatusBody());
    }

    /// Announces a new office in the city that is shown. Tells the player when no more votes to cast accumulate, and
    /// the leader when the city can hold no more glory.
    void checkCouncil()
    {
        const Shard* city = m_client.shards.playingShard();
        const auto ownSlot = m_client.shards.citizen(m_client.user.userID);
        if (!ownSlot || !ShardIdentifier::isPlayerShard(city->ShardID)) return;
        if (m_client.user.isWorldEnded || !canAnnounce()) return;
        const bool isLeader = ownSlot->SR1_Status_IsLeader();
        AlliancePositions office = AlliancePositions::Member;
        if (isLeader) office = AlliancePositions::Princeps;
        else if (ownSlot->isDeputy()) office = AlliancePositions::Deputy;
        if (storeOffice("OfficeInCity" + std::to_string(city->ShardID) + "_", toInt(office)))
            announceOffice(isLeader ? key_PraefectusUrbis() : key_Deputy(), m_client.empire.nameOf(city->ShardID),
                           isLeader ? Loc::AlliancesPanel::key_WhatAPraefectusDoes()
                                    : Loc::AlliancesPanel::key_WhatACityDeputyDoes());

        const int votes = votesToCast(m_client.user, *city);
        const int votesPerDay = ownSlot->SR1_VotesPerDay();
        const bool areVotesFull = votesPerDay > 0 && votes >= getCityVoteCap(votesPerDay);
        if (isNewlyFull(m_citiesOfUnusedVotes, city->ShardID, areVotesFull))
            m_canvas.news.tellOfCity(fill(Loc::AlliancesPanel::key_VotesAreFull(), {std::to_string(votes)}));

        const DonateGloryInfo glory = getDonateGloryInfo(m_client);
        const DonateGloryToHouseParams smallest{.percent = GameSettings::GLORY_MIN_DONATION_PERCENTAGE,
                                                .houseByte = createGloryDonationByte(glory.houses)};
        const bool canDeliver = isLeader && m_client.check<DonateGloryToHouse>(smallest) == kAccepted;
        if (isNewlyFull(m_citiesFullOfGlory, city->ShardID, canDeliver && glory.isFull()))
            m_canvas.news.tellOfCity(Loc::AlliancesPanel::key_GloryStoreIsFull());
    }

    /// Updates the full cities. Returns whether this one has just become one of them.
    static bool isNewlyFull(std::set<int64_t>& fullCities, int64_t shardID, bool isFull)
    {
        if (!isFull) fullCities.erase(shardID);
        return isFull && fullCities.insert(shardID).second;
    }

    /// Stores the player's office; 0 = none. Returns whether the player has gained one. The loss of an office needs no
    /// announcement, as the player gets a report.
    bool storeOffice(const std::string& settingPrefix, int office) const
    {
        const std::string settingName = settingPrefix + std::to_string(m_client.user.userID);
        return exchangeNumber(settingName, office, /*otherwise=*/0) != office && office != 0;
    }

    void announceOffice(const std::string& office, const std::string& place, const std::string& duties) const
    {
        m_canvas.news.announce(Loc::AlliancesPanel::key_YourOffice(),
                               "<b>" + office + "</b>" + (place.empty() ? "" : " (" + escaped(place) + ")") + "\n\n" +
                                   duties);
    }

    /// Tells what has happened to the player's suburbs, legions, places and offices since the last visit. Each line
    /// leads to its report.
    void checkReports()
    {
        const ClientUserData& user = m_client.user;
        const auto reports = m_client.reports.getReports(ReportSections::None);
        const int64_t newestID = reports.empty() ? 0 : reports.front()->reportID;
        const int64_t newestKnownID = exchangeNumber("NewestReport" + std::to_string(user.userID), newestID, newestID);
        const std::pair<int64_t, int> login(user.userID, m_client.session.loginNumber());
        if (!setIfDifferent(m_reportedLogin, login)) return;  // the player was here when the reports came
        // The map would open reports of losses, though the player knows about them from here or an earlier visit.
        const auto recordAsShown = [&](const ReportHeader* report) {
            m_canvas.to<ui::ways::ShownNews>().recordOnce(user.userID, Topic::Reports, report->reportID);
        };
        for (const ReportHeader* report : reports)
            if (report->reportID <= newestKnownID) recordAsShown(report);
        std::string lines;
        for (const ReportHeader* report : findImportantNews(m_client, newestKnownID)) {
            recordAsShown(report);
            const std::string place = m_client.empire.nameOf(report->shardID);
            addPart(lines, "\n\n",
                    linked(FormatReportString(report->reportType), "Report:" + std::to_string(report->reportID)) +
                        (place.empty() ? "" : " · " + place));
        }
        if (!lines.empty()) m_canvas.news.announce(key_SinceYouWereLastOn(), lines);
    }

    /// Tells what has arrived while the player was away: daily gifts, rewards for invited friends, and prizes of epochs
    /// that the player hasn't chosen in time.
    void checkGifts()
    {
        const ClientUserData& user = m_client.user;
        // Every account has skins: while the list is empty, the server hasn't sent it yet.
        const bool isAccountKnown = m_client.cardCollection.areBalancesKnown() && !user.skins.empty();
        if (!m_client.scenes.IsInShardScene() || !isAccountKnown) return;
        const std::pair<int64_t, int> login(user.profileAccountID, m_client.session.loginNumber());
        const bool hasJustLoggedIn = setIfDifferent(m_comparedLogin, login);
        const int64_t newAurei = storeBalance("Aurei", user.vavurod);
        const int64_t newCardPoints = storeBalance("CardPoints", user.cardPoints);
        // The only skins in gifts are statues.
        const int64_t newStatues = storeBalance("Statues", std::ssize(user.skins));
        if (!hasJustLoggedIn || newAurei < 1) return;  // all these gifts include aurei
        std::string note = fill(Loc::Epochs::key_AureiWhileAway(), {FormatNumberToStringWithCommas(newAurei)});
        if (newCardPoints > 0)
            note += "\n" + withColon(key_CardPoints(), "+" + FormatNumberToStringWithCommas(newCardPoints));
        if (newStatues > 0) note += "\n" + key_EpochRewardsToppersDesc();
        m_canvas.news.tell(note);
    }

    /// Stores a balance of the account. Returns by how much it has grown since it was last stored; 0 if it never was.
    int64_t storeBalance(const std::string& name, int64_t balance) const
    {
        const int64_t before = exchangeNumber(name + std::to_string(m_client.user.profileAccountID), balance, balance);
        return std::max<int64_t>(0, balance - before);
    }

    /// Stores a number. Returns the one that was stored before, or `otherwise` if there was none.
    int64_t exchangeNumber(const std::string& setting, int64_t number, int64_t otherwise) const
    {
        const int64_t before = m_canvas.settings.number(setting, otherwise);
        if (m_canvas.settings.read(setting) != std::to_string(number)) m_canvas.settings.writeNumber(setting, number);
        return before;
    }

    std::pair<int64_t, int64_t> accountAndWorld() const
    {
        return {m_client.user.profileAccountID, m_client.user.worldID};
    }

    /// Welcomes the player to a region where none of the player's cities was before.
    void checkRegion()
    {
        const ClientUserData& user = m_client.user;
        const Shard* city = m_client.shards.playingShard();
        if (!city || !user.cities.isUserShard(city->ShardID)) return;
        std::set<ProvinceZones> regions;
        for (const int64_t shardID : user.cities.getUserShardIDs()) regions.insert(regionOf(shardID));
        const ProvinceZones region = regionOf(city->ShardID);
        const bool areRegionsKnown = m_regionsKnownFor == accountAndWorld();
        const bool isNew = areRegionsKnown && !m_knownRegions.contains(region);
        m_regionsKnownFor = accountAndWorld();
        m_knownRegions = std::move(regions);
        if (isNew) welcomeToRegion(m_canvas, region);
    }

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    int64_t m_userOfRunningWorld = 0;  // the user who was in this world while it was running
    int64_t m_userToWarn = 0;          // the player who hasn't been told yet that the world's last round may have begun
    std::pair<int64_t, int> m_reportedLogin;  // the user and number of the login whose reports were announced
    std::pair<int64_t, int> m_comparedLogin;  // the account and number of the login after which balances were compared
    DateTime m_roundEnded;                    // end of the last round that was reported
    std::set<int64_t> m_citiesOfUnusedVotes;  // the player's cities whose votes the player has been reminded of
    std::set<int64_t> m_citiesFullOfGlory;    // the player's cities whose full store of glory has been reported
    std::pair<int64_t, int64_t> m_regionsKnownFor;  // the accountAndWorld() to which the known regions belong
    std::set<ProvinceZones> m_knownRegions;         // regions in which the player had a city
    Lifetime m_lifetime;
};

}

void watchOccasions(ui::UICanvasManager& canvas)
{
    new OccasionWatcher(canvas);  // the canvas deletes it
}
