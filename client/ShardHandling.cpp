#include "client/ShardHandling.h"

#include "base/Delta.h"

namespace {

constexpr int64_t firstRetryDelay = 2'000;
constexpr int64_t longestRetryDelay = 10'000;
constexpr int64_t updateInterval = 12;  // seconds: the next file is then surely there

std::span<const uint8_t> bytesOf(const std::string& text) { return {reinterpret_cast<const uint8_t*>(text.data()), text.size()}; }

}

void ShardHandling::changeActiveShard(int64_t shardID)
{
    m_wantedShardID = shardID;
    ++m_visit;
    m_isLoading = true;
    m_isWaiting = false;
    m_nextRequest = 0;
    m_retryDelay = firstRetryDelay;
    m_shard.reset();
    m_faking.clear();
}

void ShardHandling::runSim()
{
    if (m_wantedShardID < 0 || m_isWaiting || m_clock.milliseconds() < m_nextRequest) return;
    m_isWaiting = true;
    if (m_isLoading) askForShardInfo();
    else loadUpdate(m_shard->updateID + 1);
}

void ShardHandling::predict(int64_t shardID, int64_t lastWithout, ClientFaking::Change change)
{
    if (m_shard && m_shard->ShardID == shardID) m_faking.apply(*m_shard, lastWithout, std::move(change));
}

DateTime ShardHandling::getCurrentSystemTime() const
{
    const int64_t elapsed = m_clock.milliseconds() - m_baseLocalTime;
    return {m_baseSystemTime.ticks + elapsed * DateTime::ticksPerMillisecond, m_baseSystemTime.kind};
}

void ShardHandling::askForShardInfo()
{
    GetInitialShardInfoParams request;
    request.thisShardID = m_wantedShardID;
    m_calls.send(request, m_lifetime, [this, visit = m_visit](const GetInitialShardInfo_ReturnData& reply) {
        if (visit != m_visit) return;
        if (!reply.Success || reply.updateID < 1) return tryAgainLater();
        m_baseSystemTime = reply.currentTime;
        m_baseLocalTime = m_clock.milliseconds();
        loadBase(reply.updateID - 1);  // the reply names the next update
    });
}

void ShardHandling::loadBase(int64_t updateID)
{
    fetch(ShardFiles::basePath(m_wantedShardID, ShardFiles::baseNumber(updateID)), [this, updateID](auto file) {
        auto image = ShardFiles::decodeBase(file);
        if (!image) return false;
        m_baseImage = std::move(*image);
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
        if (!snapshot->refreshBaseimage && !applyDelta(snapshot->delta, m_baseImage, m_snapshot)) return false;
        loadUpdate(updateID);
        return true;
    });
}

void ShardHandling::loadUpdate(int64_t updateID)
{
    fetch(ShardFiles::updatePath(m_wantedShardID, updateID), [this, updateID](auto file) {
        const auto update = ShardFiles::Update::decode(file);
        if (!update) return false;

        // A broken difference must not leave half an image, so it is worked out on the side. The update that a city is
        // loaded with may be as old as the snapshot: then the snapshot is the image.
        Bytes image = m_snapshot;
        const bool isSnapshotItself = m_isLoading && update->refreshSnapshot;
        if (!isSnapshotItself && !applyDelta(update->delta, m_snapshot, image)) return false;

        if (!m_shard) m_shard = std::make_unique<Shard>(m_wantedShardID);
        std::ranges::copy(image, m_shard->innerSpace.begin());  // in place: views point into it
        m_shard->updateID = updateID;
        if (update->refreshSnapshot) m_snapshot = std::move(image);
        m_faking.replay(*m_shard);

        const int64_t wait = (update->currentTime.plusSeconds(updateInterval).ticks - getCurrentSystemTime().ticks) / DateTime::ticksPerMillisecond;
        m_nextRequest = m_clock.milliseconds() + wait;
        m_retryDelay = firstRetryDelay;
        m_isLoading = false;
        m_isWaiting = false;
        return true;
    });
}

void ShardHandling::fetch(const std::string& path, std::function<bool(std::span<const uint8_t>)> use)
{
    m_http.get(fileHost + path, [this, watch = m_lifetime.watch(), visit = m_visit, use = std::move(use)](const HttpAnswer& answer) {
        if (watch.isOver() || visit != m_visit) return;
        if (!answer.isGood() || !use(bytesOf(answer.body))) tryAgainLater();
    });
}

void ShardHandling::tryAgainLater()
{
    m_isWaiting = false;
    m_nextRequest = m_clock.milliseconds() + m_retryDelay;
    m_retryDelay = std::min(m_retryDelay + 1'000, longestRetryDelay);
    m_isLoading |= m_retryDelay == longestRetryDelay;  // the next update may be gone: this machine was asleep
}
