#pragma once

#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <functional>
#include <memory>

/// Changes that the server has granted but not yet published. Each is written into the city's data at once, and again
/// over every update that doesn't contain it yet.
class ClientFaking {
public:
    using Change = std::function<void(Shard&)>;

    /// Writes the change at once. `lastUpdateWithoutChange` is the last update that doesn't contain it, as the reply
    /// names it.
    void addEarlyShardUpdateData(Shard& shard, int64_t lastUpdateWithoutChange, Change change);

    /// Writes the pending changes again. Called after an update has overwritten the city's data.
    void applyEarlyShardUpdateData(Shard& shard);

    /// Forgets the changes, because the player has gone to another city or the city is loaded anew.
    void shardChanged() { m_earlyShardUpdateData.clear(); }

private:
    struct EarlyShardEntry {
        int64_t lastUpdateWithoutChange;
        Change change;
    };
    void write(Shard& shard, const Change& change);

    std::vector<EarlyShardEntry> m_earlyShardUpdateData;
    std::unique_ptr<LayerData> m_layers = std::make_unique<LayerData>();  // for path searches
};
