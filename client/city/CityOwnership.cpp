#include "client/city/CityOwnership.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/ConquestTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Belongings.h"
#include "net/Networking.h"

#include <algorithm>
#include <utility>

namespace {

constexpr auto kQuietTime = 1min;  // without a check, while the world's files are out of date
constexpr auto kBetweenQuestions = 30s;

}

void CityOwnership::avoidNoCityCheckForAWhile() { m_quiet.begin(m_user.context.clock); }

void CityOwnership::updateUserShardsFromEmpireData(const std::vector<int64_t>& currentUserShards)
{
    openCities.clear();  // from now on the empire's file tells which cities have room
    const Clock& clock = m_user.context.clock;
    const bool isOnNewcomersIsland = m_user.game.isOnFeedInWorld();
    // During a battle the message would cover the troops, and the map couldn't open after it.
    const bool isFighting = m_user.context.isFightingBattle();
    if (!m_quiet.isOver(clock, kQuietTime) || isOnNewcomersIsland || isFighting) return;

    const auto knownShards = m_user.cities.getUserShardIDs();
    // The client keeps two lists of the player's cities. Both must agree with the world's file.
    const bool isSame =
        currentUserShards.size() == knownShards.size() && int(knownShards.size()) == m_user.cities.NumPlayerCities() &&
        std::ranges::all_of(knownShards, [&](int64_t shardID) { return contains(currentUserShards, shardID); });
    // Another reply may have reported a loss that the player hasn't been told of yet.
    const std::vector<int64_t> losses = listLosses();
    const auto isNew = [this](int64_t shardID) { return !contains(m_knownLosses, shardID); };
    if (!isSame || std::ranges::any_of(losses, isNew)) {
        if (m_pause.restartIfOver(clock, kBetweenQuestions)) refresh();
        return;
    }
    if (!knownShards.empty()) m_isReminded = false;
    m_knownLosses = losses;  // without the cities that were replaced, to tell if they are lost again
}

std::vector<int64_t> CityOwnership::listLosses() const
{
    return partOfEach(m_user.cities.getLostCityInfo(), &PlayerCityData::lostShardID);
}

void CityOwnership::refresh(std::function<void()> then)
{
    m_user.context.calls.send(
        CallKind::refresh(Topic::Cities), RefreshCityOwnershipParams{}, m_lifetime,
        [this, then = m_lifetime.guard(std::move(then))](const RefreshCityOwnership_ReturnData& reply) {
            if (!reply.Success) return then();
            m_user.takePossessions(reply);
            m_user.legions.forceLegionRefillRefresh();  // legions of a lost city are kept for the next one
            m_user.cities.importUserShardEntries(vectorOf(reply.userShardEntries));
            tellLostCities();
            then();
        });
}

/// A player who still has a city is told of each loss once; a player without one is reminded of all lost cities.
void CityOwnership::tellLostCities()
{
    const std::vector<int64_t> knownLosses = std::exchange(m_knownLosses, listLosses());
    const bool hasCity = m_user.cities.NumPlayerCities() > 0;
    if (m_isReminded && !hasCity) return;
    std::string lines;
    for (const PlayerCityData& suburb : m_user.cities.getLostCityInfo()) {
        if (hasCity && contains(knownLosses, suburb.lostShardID)) continue;
        lines += "\n" + fill(Loc::General::key_LostDueTo(),
                             {"<b>" + m_empire.nameOf(suburb.lostShardID) + "</b>",
                              "<b>" + HighlightText(GetLocalizedCityLostReason(suburb.lostReason), "A00") + "</b>"});
    }
    if (lines.empty()) return;
    m_isReminded = !hasCity;
    if (hasCity) lines += "\n\n" + Loc::Reports::key_WaitsForYourNextSuburb();  // without a city, the map says so
    m_user.context.showMessage(Loc::General::key_Information(),
                               "<line-height=130%>" + withColon(Loc::General::key_YouHaveLostTheseCities()) + lines +
                                   "</line-height>",
                               [this, hasCity] {
                                   if (!hasCity) lastCityLost();
                               });
}

void CityOwnership::showEvictionWarnings() const
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    std::string names;
    for (const PlayerCityData& suburb : m_user.cityData) {
        if (!hasEvictionNotice(suburb)) continue;
        const std::string name = m_empire.nameOf(suburb.thisShardID);
        if (name.empty()) continue;
        names += "\n" + name;
        if (suburb.evictionNoticeTime > now)
            names += " (" + fill(Loc::General::key_EvictionIn(), {timeUntil(suburb.evictionNoticeTime, now)}) + ")";
    }
    if (names.empty()) return;
    m_user.context.showMessage(Loc::General::key_Information(),
                               "<line-height=130%>" + withColon(Loc::General::key_MarkedForEviction()) + names +
                                   "</line-height>\n\n" + Loc::AlliancesPanel::key_HowToStay(),
                               [] {});
}

void CityOwnership::enter(const LoginUserAccountToken_ReturnData& reply)
{
    openCities = vectorOf(reply.availableShards);
    m_knownLosses = listLosses();  // reports tell of losses before the login
}

void CityOwnership::forget()
{
    openCities.clear();
    m_quiet.end();
    m_pause.end();
    m_isReminded = false;
    m_knownLosses.clear();
}
