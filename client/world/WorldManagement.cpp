#include "client/world/WorldManagement.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/TextFilter.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

using enum AccountRefusals;

namespace {

std::string address(const std::string& protocol, const std::string& host, std::optional<int32_t> port)
{
    return protocol + "://" + host + (port ? ":" + std::to_string(*port) : "");
}

std::string callAddress(const ZelcorWorldResponse& world)
{
    return address(world.hostProtocol, world.host, world.hostPort) + world.path;
}

std::string fileAddress(const ZelcorWorldResponse& world)
{
    return world.fileHost.empty() ? address(world.hostProtocol, world.host, world.hostPort)
                                  : address(world.fileHostProtocol, world.fileHost, world.fileHostPort);
}

WorldMapTypes mapTypeOf(const std::string& mapName)
{
    const std::string name = inSmallLetters(mapName);
    if (name == "empirealpha3") return WorldMapTypes::LateRepublic;
    return name == "empiremap5" ? WorldMapTypes::EarlyImperium : WorldMapTypes::EarlyRepublic;
}

/// Returns DateTime(), which means never, if the date is missing, 0, 1 or too late for a DateTime.
DateTime dateOf(std::optional<int64_t> unixSeconds)
{
    const bool isDate = unixSeconds && *unixSeconds > 1 && *unixSeconds < DateTime::maximum().toUnixSeconds();
    return isDate ? DateTime::fromUnixSeconds(*unixSeconds) : DateTime();
}

WorldDefinition define(const ZelcorWorldResponse& world, const ZelcorWorldResponse& island)
{
    WorldDefinition definition{.displayWorldID = world.worldID,
                               .epoch = world.epoch.value_or(0),
                               .worldName = world.worldName,
                               .online = world.online,
                               .playing = world.playingNow,
                               .acceptingNewPlayers = world.acceptingNewPlayers,
                               .recommended = world.recommended == 1,
                               .lastSeen = dateOf(world.lastSeen),
                               .activePlayers = world.activePlayer,
                               .gloryRound = world.gloryRound,
                               .leadingHouse = world.leadingHouse,
                               .worldStartDate = dateOf(world.worldStartDate),
                               .mapType = mapTypeOf(world.mapName)};

    const std::string files = fileAddress(world);
    definition.normalHostInfo = {.fullPath = callAddress(world),
                                 .hostShardPath = files,
                                 .hostRealShardPath = files,
                                 .hostEmpirePath = files,
                                 .worldID = world.worldID};
    definition.feedInHostInfo = {.fullPath = callAddress(island),
                                 .hostShardPath = fileAddress(island),
                                 .hostRealShardPath = files,
                                 .hostEmpirePath = files,
                                 .worldID = island.worldID,
                                 .realWorldID = world.worldID};
    return definition;
}

}

// Any spelling counts, as other servers may not write `kEndedMark`.
bool isNameOfEndedWorld(const std::string& worldName) { return containsText(worldName, "ended"); }

std::string localizedWorldName(const std::string& worldName)
{
    if (!worldName.ends_with(kEndedMark)) return worldName;
    return fill(Loc::Extras::key_WorldXHasEnded(), {worldName.substr(0, worldName.size() - kEndedMark.size())});
}

void WorldManagement::import(const ZelcorWorldsResponse& worlds)
{
    m_activeWorlds.clear();
    for (const ZelcorWorldResponse& world : elementsOf(worlds.normal)) {
        // A world without an island for newcomers isn't listed.
        const auto* island =
            findIn(elementsOf(worlds.feed), world.feedInWorld.value_or(-1), &ZelcorWorldResponse::worldID);
        if (island) m_activeWorlds.push_back(define(world, *island));
    }
    setDowntimeMessage(worlds);
    m_context.notices.changed(Topic::Worlds);
}

void WorldManagement::setDowntimeMessage(const ZelcorWorldsResponse& worlds)
{
    m_downtimeMessage.clear();
    switch (worlds.messageid) {
    case 1: m_downtimeMessage = Loc::Error::key_DowntimeMessage_ScheduledMaintenance(); return;
    case 2: m_downtimeMessage = Loc::Error::key_DowntimeMessage_UrgentMaintenance(); return;
    case 3: m_downtimeMessage = Loc::Error::key_DowntimeMessage_Patch(); return;
    default: break;
    }
    // The server sends the text of message 0. For numbers that the client doesn't know there is no text.
    constexpr int kLastKnownMessage = 3;
    if (worlds.messageid > kLastKnownMessage) return;
    const auto languageOf = [](const ZelcorDowntimeMessages& message) { return inSmallLetters(message.lang); };
    const auto& messages = elementsOf(worlds.messages);
    const auto* message = findIn(messages, inSmallLetters(LocalizationManager::CurrentLanguageCode()), languageOf);
    if (!message) message = findIn(messages | std::views::reverse, std::string_view("en"), languageOf);
    if (message) m_downtimeMessage = message->message;
}

void WorldManagement::refreshWorldsList(const Lifetime& owner, std::function<void(bool hasList)> then)
{
    m_context.accounts.profileCall(
        ProfileCommands::GetWorldListOnline, m_lifetime,
        [then = owner.guard(std::move(then))](const AccountAnswer& answer) { then(answer.success && answer.worlds); });
}

bool WorldManagement::loginIntoWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed,
                                     Entered entered)
{
    if (!world.online) return false;
    m_currentWorld = world;
    m_entry.end();

    // Shows the reason, then calls `failed`. Without a reason there is no message.
    const auto giveUp = [this, failed = owner.guard(failed)](const std::string& reason, std::string heading = {}) {
        if (heading.empty()) heading = Loc::General::key_Error();
        if (reason.empty()) failed();
        else m_context.showMessage(heading, reason, failed);
    };
    m_context.accounts.profileCall(
        ProfileCommands::EnterWorld, m_entry,
        [this, giveUp, entered](const AccountAnswer& answer) {
            if (answer.success && answer.enterWorldData) {
                const auto& host =
                    answer.enterWorldData->feedIn ? m_currentWorld.feedInHostInfo : m_currentWorld.normalHostInfo;
                return entered(host, answer);
            }
            if (answer.success) return giveUp(Loc::Error::key_ProblemsConnectingToGameWorldMissingWorldInfor());
            if (answer.error_code == toInt(ListIsOld))
                return refreshWorldsList(m_entry, [giveUp](bool) { giveUp({}); });
            if (answer.error_code == toInt(WorldHasClosed))
                return giveUp(
                    Loc::General::key_LoginWorldEndMessage(),
                    fill(Loc::General::key_WorldXHasClosed(), {escaped(localizedWorldName(m_currentWorld.worldName))}));
            giveUp(explainRefusal(answer));
        },
        std::to_string(m_currentWorld.displayWorldID));
    return true;
}
