#include "client/city/ShardHandling.h"

#include "base/Delta.h"
#include "base/Find.h"
#include "client/AwakeClock.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/Refusals.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/LoadingMessages.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/PlayerInSlot.h"
#include "model/empire/MapDefinition.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "net/Networking.h"

namespace {

// Between two attempts; each failure adds a second.
constexpr auto kFirstRetryDelay = 2s;
constexpr auto kLongestRetryDelay = 10s;
// The delay after three failures. The server may have deleted the update by then, so the whole city is loaded instead.
constexpr auto kDelayBeforeReload = 5s;

constexpr auto kBetweenUpdates = 12s;  // by then the next file has surely been published
constexpr auto kLongestGap = 100s;     // beyond this, loading the whole city is quicker than its updates
constexpr size_t kRememberedUpdates = 60;
// How far the server can be ahead while the client waits for the next update. A reply from a slow connection may have
// set the client's clock some seconds too late.
constexpr int64_t kMaxUpdatesAhead = 4;

// The time without a file after which the connection counts as lost; less if a request has failed.
constexpr auto kLongestSilence = 2min;
constexpr auto kLongestFailure = 40s;
// A busy server may answer calls and yet be late with the city's files. Beyond this, that counts as an outage, too.
constexpr auto kLongestDelayOfFiles = 5min;
// The time without data after which a request fails: early enough to replace two lost answers before that, but a slow
// connection answers only after several seconds.
constexpr auto kLongestPause = 12s;
constexpr auto kLongestPauseOfRetry = 8s;

}

ShardHandling::ShardHandling(ClientContext& context, ClientUserData& user, const Game& game)
    : m_context(context),
      m_user(user),
      m_game(game)
{
}

void ShardHandling::changeActiveShard(int64_t shardID)
{
    m_wantedShardID = shardID;
    m_lifetime.end();
    m_isLoading = true;
    m_isWaiting = false;
    m_nextRequest = 0;
    m_attempts = 0;
    m_retryDelay = kFirstRetryDelay;
    m_lastFrame = m_lastSuccess = m_lastUpdate = m_context.clock.machineMilliseconds();
    m_hasFailed = false;
    m_identifiers.clear();
    m_faking.shardChanged();
    if (!m_shard) return;
    m_shard.reset();
    m_context.notices.changed(Topic::CityShown);
}

void ShardHandling::resetShards()
{
    changeActiveShard(-1);
    BlockingShardChange = false;
    m_basePath.clear();
    m_newForum = {};
    m_pendingChanges.clear();
}

void ShardHandling::runSim()
{
    if (m_wantedShardID < 0) return;
    checkConnection();
    if (m_isWaiting || BlockingShardChange || m_context.clock.milliseconds() < m_nextRequest) return;
    m_isWaiting = true;
    if (m_shard && m_context.serverClock.getCurrentSystemTime() > m_updateTime + kLongestGap) m_isLoading = true;
    if (m_isLoading) askForShardInfo();
    else loadUpdate(m_shard->updateID + 1);
}

void ShardHandling::checkConnection()
{
    const int64_t now = m_context.clock.machineMilliseconds();
    if (now - m_lastFrame >= AwakeClock::kLongestFrame / 1ms)
        m_lastSuccess = m_lastUpdate = now;  // after a sleep the network starts anew
    m_lastFrame = now;
    if (now - m_lastSuccess <= (m_hasFailed ? kLongestFailure : kLongestSilence) / 1ms) return;
    m_lastSuccess = now;
    if (m_context.isFightingBattle()) return;
    m_context.endSession([this, reason = m_hasFailed ? m_reason : ""] {
        m_context.showLostConnection(reason.empty() ? Loc::Error::key_LostInternetConnection() : reason);
    });
}

std::optional<const Building> ShardHandling::building(int buildingID) const
{
    return m_shard ? m_shard->findBuilding(buildingID) : std::nullopt;
}

std::optional<const Building> ShardHandling::buildingAt(IPoint tile) const
{
    return m_shard ? buildingOn(*m_shard, tile) : std::nullopt;
}

std::optional<const EPtr> ShardHandling::entity(int entityID) const
{
    return m_shard ? m_shard->findEntity(entityID) : std::nullopt;
}

std::optional<const ShardResources> ShardHandling::citizen(int64_t userID) const
{
    return m_shard ? m_shard->getUserShardResources(userID) : std::nullopt;
}

void ShardHandling::writeUntilPublished(int64_t shardID, int64_t lastUpdateWithoutChange, ClientFaking::Change change)
{
    // A player who leaves the city and returns at once must still see the change.
    if (lastUpdateWithoutChange >= 0) m_pendingChanges.push_back({shardID, lastUpdateWithoutChange, change});
    if (!playingShard(shardID)) return;
    // A reply from far ahead means that the server's clock has been set forward a little. The client would need too
    // long to reach the update with the change, so the city and the time are loaded anew.
    const bool isWaitingForUpdate = !m_isWaiting && m_context.clock.milliseconds() < m_nextRequest;
    if (isWaitingForUpdate && lastUpdateWithoutChange > m_shard->updateID + kMaxUpdatesAhead) {
        m_isLoading = true;
        m_nextRequest = 0;
    }
    m_faking.addEarlyShardUpdateData(*m_shard, lastUpdateWithoutChange, std::move(change));
    m_context.notices.changed(Topic::City);
}

void ShardHandling::askForShardInfo()
{
    const std::string attempt = m_attempts == 0 ? "" : " " + std::to_string(m_attempts);
    showProgress(Loc::LoadingMessages::key_DownloadingShardData() + attempt);
    ++m_attempts;
    const DateTime requestTime = m_context.serverClock.getCurrentSystemTime();
    const auto onReply = [this, requestTime](const GetInitialShardInfo_ReturnData& reply) {
        if (!reply.Success || reply.updateID < 1) {
            const bool isRefusal = !reply.Success && !ClientPart::isAnswerLost(reply);
            return tryAgainLater(reply.ErrorCode,
                                 isRefusal ? explainRefusal(ErrorCodes(reply.ErrorCode), reply.ErrorString) : m_reason);
        }
        const int64_t machineTime = m_context.clock.machineMilliseconds();
        if (machineTime - m_lastUpdate <= kLongestDelayOfFiles / 1ms) m_lastSuccess = machineTime;
        // A reply that took long carries an old time, which must not set the clock back. But a clock that is ahead by a
        // minute or more is wrong, and is set all the same.
        const DateTime now = m_context.serverClock.getCurrentSystemTime();
        const bool tookLong = now - requestTime > 3s;
        const bool isSlightlyAhead = now > reply.currentTime && now - reply.currentTime < 1min;
        const bool isOldTime = tookLong && isSlightlyAhead;
        if (!isOldTime) m_context.serverClock.setCurrentSystemTime(reply.currentTime);
        takeShardInfo(reply);
        loadBase(reply.updateID - 1);  // the reply names the next update
    };
    if (m_game.hasMainWorld() && !ShardIdentifier::isFeedInShard(m_wantedShardID))
        m_context.calls.sendToMainWorld(GetInitialShardInfoParamsCW{.thisShardID = m_wantedShardID}, m_lifetime,
                                        onReply);
    else
        m_context.calls.send(CallKind::question(), GetInitialShardInfoParams{.thisShardID = m_wantedShardID},
                             m_lifetime, onReply);
}

/// Shows the progress while a city is loaded, unless the previous state of the same city is still on the screen.
void ShardHandling::showProgress(const std::string& text)
{
    if (m_isLoading && !m_shard) m_context.setLoadingMessage(text);
}

void ShardHandling::takeShardInfo(const GetInitialShardInfo_ReturnData& reply)
{
    const bool isFromMainWorld = reply.cw;  // the player is still on the newcomers' island
    if (isFromMainWorld) m_user.legions.takeOver(reply);
    else m_user.takeNews(reply);
    m_user.sacredSpaceExpiryDate = reply.sacredSpaceExpiry;
    if (isFromMainWorld) return;
    if (const auto& stock = reply.resourceShardParentInfo) m_user.stocks.import(stock->ownerShardID, *stock);
    if (reply.seals) m_user.names.importShardShields(*reply.seals);
}

void ShardHandling::loadBase(int64_t updateID)
{
    const std::string path = ShardFiles::basePath(m_wantedShardID, ShardFiles::baseNumber(updateID));
    if (path == m_basePath) return loadSnapshot(updateID);  // the same city is loaded again
    fetch(path, [this, updateID, path](auto file) {
        auto image = ShardFiles::decodeBase(file);
        if (!image) return false;
        m_baseImage = std::move(*image);
        m_basePath = path;
        loadSnapshot(updateID);
        return true;
    });
}

void ShardHandling::loadSnapshot(int64_t updateID)
{
    fetch(ShardFiles::snapshotPath(m_wantedShardID, ShardFiles::snapshotNumber(updateID)), [this, updateID](auto file) {
        const auto snapshot = ShardFiles::Snapshot::decode(file);
        if (!snapshot) return false;
        m_snapshot = m_baseImage;
        if (!snapshot->refreshBaseimage && !applyDelta(snapshot->delta, m_baseImage, m_snapshot)) {
            m_basePath.clear();
            return false;
        }
        loadUpdate(updateID);
        return true;
    });
}

void ShardHandling::loadUpdate(int64_t updateID)
{
    fetch(ShardFiles::updatePath(m_wantedShardID, updateID),
          [this, updateID](auto file) { return applyUpdate(updateID, file); });
}

bool ShardHandling::applyUpdate(int64_t updateID, std::span<const uint8_t> file)
{
    const auto update = ShardFiles::Update::decode(file);
    if (!update) return false;
    // An HTTP cache may answer with an earlier update.
    const bool isRepeated = contains(m_identifiers, update->identifier);
    if (isRepeated && !m_isLoading) return false;

    // The difference is applied to a copy, since a broken one must not leave half an image.
    Bytes image = m_snapshot;
    // A snapshot that has just been loaded already contains the update that it was made from.
    const bool isInSnapshot = m_isLoading && update->refreshSnapshot;
    if (!isInSnapshot && !applyDelta(update->delta, m_snapshot, image)) return false;

    const bool isNewCity = !m_shard;
    showProgress(Loc::LoadingMessages::key_DownloadingShardDataSuccessful());
    if (!m_shard) m_shard = std::make_unique<Shard>(m_wantedShardID, m_user.map().levelOf(m_wantedShardID));
    std::ranges::copy(image, m_shard->innerSpace.begin());  // in place, since views point into it
    m_shard->updateID = updateID;
    if (update->refreshSnapshot) m_snapshot = std::move(image);
    placeNewForum();
    if (!isNewCity) m_newForum = {};  // from the next update on, the files contain the forum
    // Changes that are published by now are forgotten, for other cities too: all cities have the same update numbers.
    std::erase_if(m_pendingChanges,
                  [=](const PendingChange& pending) { return pending.lastUpdateWithoutChange < updateID; });
    if (m_isLoading) {
        m_faking.shardChanged();  // when the same city is loaded again, m_faking has some of the changes already
        for (const PendingChange& pending : m_pendingChanges)
            if (pending.shardID == m_shard->ShardID)
                m_faking.addEarlyShardUpdateData(*m_shard, pending.lastUpdateWithoutChange, pending.change);
    } else {
        m_faking.applyEarlyShardUpdateData(*m_shard);
    }

    m_identifiers.push_back(update->identifier);
    if (m_identifiers.size() > kRememberedUpdates) m_identifiers.pop_front();
    m_updateTime = update->currentTime;
    const int64_t wait = (update->currentTime + kBetweenUpdates - m_context.serverClock.getCurrentSystemTime()) / 1ms;
    m_lastSuccess = m_lastUpdate = m_context.clock.machineMilliseconds();
    m_nextRequest = m_context.clock.milliseconds() + wait;
    m_retryDelay = kFirstRetryDelay;
    m_isLoading = m_isWaiting = m_hasFailed = false;

    m_context.notices.changed(Topic::City);
    if (isNewCity) m_context.notices.changed(Topic::CityShown);
    updated(*m_shard, isNewCity);
    return true;
}

void ShardHandling::placeNewForum()
{
    if (m_newForum.shardID != m_shard->ShardID || m_newForum.player <= PlayerID::Nobody) return;
    auto forum = m_shard->getBuildingPtr(m_newForum.forumID);
    if (!forum || !forum->setFromByteArray(m_newForum.buildingData)) return;
    m_shard->setPlayerZoneMapping(m_newForum.zone, m_newForum.player);
    setBuildingLogic(*m_shard, tileOf(*forum), getBuildingSize(forum->Type()), forum->Type(), m_newForum.forumID);
    if (auto slot = m_shard->getShardResourcePtr(m_newForum.forumID)) {
        if (slot->SR8_UserID() != m_user.userID) slot->setFromByteArray(m_newForum.slot);
        slot->set_SR8_UserID(m_user.userID);
        slot->set_SR2_ForumTopper(m_newForum.forumTopper);
        // The vault finds the player's items by this number.
        slot->set_SR1_CityID(uint8_t(std::max(0, m_user.cities.GetCityID(m_shard->ShardID))));
        updatePlayerSlot(*m_shard, m_user, m_user.allianceID);
    }
}

void ShardHandling::fetch(const std::string& path, std::function<bool(std::span<const uint8_t>)> use)
{
    const bool isOnIsland = ShardIdentifier::isFeedInShard(m_wantedShardID);
    const std::string& host = isOnIsland || realFileHost.empty() ? fileHost : realFileHost;
    const bool isRetry = m_hasFailed && !m_isLoading;
    HttpRequest request{.url = host + path, .longestSilence = isRetry ? kLongestPauseOfRetry : kLongestPause};
    // A whole city takes minutes on a slow connection: each part that arrives shows that the connection works.
    request.onProgress = m_lifetime.guard([this] { m_lastSuccess = m_context.clock.machineMilliseconds(); });
    m_context.http.send(std::move(request), m_lifetime.guard([this, use = std::move(use)](const HttpAnswer& answer) {
        if (answer.isGood() && use(bytesOf(answer.body))) return;
        const bool isServerReached = answer.status != 0 || answer.isWorldSilent;
        tryAgainLater(answer.status, isServerReached ? Loc::Error::key_WorldIsOffline() : "");
    }));
}

void ShardHandling::tryAgainLater(int code, std::string reason)
{
    m_reason = std::move(reason);
    showProgress(Loc::LoadingMessages::key_DownloadingShardData() + " " +
                 withColon(Loc::General::key_Error(), std::to_string(code)));
    m_isWaiting = false;
    m_hasFailed = true;
    m_nextRequest = m_context.clock.milliseconds() + m_retryDelay / 1ms;
    m_retryDelay = std::min<std::chrono::milliseconds>(m_retryDelay + 1s, kLongestRetryDelay);
    const bool mayBeDeleted = code != 0 && m_retryDelay >= kDelayBeforeReload;
    if (mayBeDeleted || m_retryDelay == kLongestRetryDelay) m_isLoading = true;
}
