#pragma once

#include "model/shard/Shard.h"

#include <functional>

/// Changes that the server has granted but not yet published. Each is written into the shard image at once, and again
/// over every update that still lacks it.
class ClientFaking {
public:
    using Change = std::function<void(Shard&)>;

    /// Writes it at once. `lastWithout` is the last update that does not hold it yet, as the reply names it.
    void addEarlyShardUpdateData(Shard& shard, int64_t lastWithout, Change change);

    /// After an update has overwritten the image.
    void applyEarlyShardUpdateData(Shard& shard);

    void shardChanged() { m_earlyShardUpdateData.clear(); }

private:
    struct EarlyShardEntry {
        int64_t lastWithout;
        Change change;
    };
    std::vector<EarlyShardEntry> m_earlyShardUpdateData;
};
