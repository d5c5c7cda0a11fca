/*
 * Shows one world's facts: its name as the heading, a banner with the epoch and the leading house,
 * and a list of lines. Each update builds that list anew and leaves out facts that the world
 * doesn't have.
 */
#include "screens/login/LoginScreenWorldInfo.h"

#include "client/world/WorldManagement.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Leaderboards.h"
#include "model/politics/Members.h"

using namespace Loc::General;

void LoginScreenWorldInfo::UpdateToWorld(const WorldDefinition& world)
{
    heading.setText(escaped(localizedWorldName(world.worldName)));
    m_banner.SetEpochNumber(world.epoch);
    // 0 means none, although it is also the number of Ceres.
    const SenateGods leader = world.leadingHouse == 0 ? SenateGods::none : HouseIDForClient(world.leadingHouse);
    m_banner.SetBannerColorToGod(leader);
    std::vector<ui::Fact> lines;
    const auto add = [&lines](const std::string& name, const std::string& value) {
        // Drops a fact without a value, so that no name stands alone.
        if (!value.empty()) lines.push_back({.name = name, .value = value});
    };
    if (world.lastSeen != DateTime()) add(key_LastLogin(), FormatTimeAndDate(world.lastSeen));
    if (isGod(leader)) add(Loc::Leaderboards::key_LeadingHouse(), getHouseNameShort(leader));
    // The key is put together at run time, so the texts need one entry for each word that wordOf()
    // can return here.
    add(key_MapType(), LocalizationManager::GetTranslation("General/key_" + wordOf(world.mapType)));
    if (world.worldStartDate != DateTime())
        add(key_WorldAge(), FormatAge(world.worldStartDate, DateTime::machineNow()));
    if (world.activePlayers > 0) add(key_ActivePlayers(), FormatNumberToStringWithCommas(world.activePlayers));
    m_lines.setLines(lines);
}
