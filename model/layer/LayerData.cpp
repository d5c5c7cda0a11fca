/*
 * Claims the shared search memory, empties its queue and makes earlier marks stale by taking a new
 * ID.
 */
#include "model/layer/LayerData.h"

LayerData::Spread::Spread(LayerData& data) : m_data(data)
{
    CHECK(!data.m_isBusy);
    data.m_isBusy = true;
    data.m_nodeStart = 0;
    data.m_nodeEnd = 0;
    if (++data.m_spreadID == 0) {  // IDs have wrapped around
        // 0 marks a tile as unreached, so a search can't have it as its ID.
        data.m_reachedBy.fill(0);
        data.m_spreadID = 1;
    }
}
