#pragma once

#include "base/Check.h"
#include "model/shard/ShardLayout.h"

#include <array>
#include <cstdint>
#include <vector>

/// What searches over the tiles of a city work in: numbers for each tile, a queue, the last route. It is made once and
/// lent to every search, because most run many times a second. Tiles go by their index, y · 162 + x.
///
/// The results stay until the next search begins: read them at once.
class LayerData {
public:
    static constexpr int kNumTiles = ShardLayout::kMapWidth * ShardLayout::kMapHeight;
    static constexpr int MAXROUTESIZE = 1024;

    enum class Layer { First, Second, Third };
    /// What the last search wrote on a tile: 1 at its start, one more for each step.
    uint16_t getSpreadData(Layer layer, int x, int y) const
    {
        return m_spread[size_t(layer)][size_t(y * ShardLayout::kMapWidth + x)];
    }

    /// Was the tile reached at all? Else its number is an older one.
    bool isReachedByLast(int ofset) const { return m_reachedBy[size_t(ofset)] == m_spreadID; }

    struct Node {
        int16_t x = 0, y = 0;
        int mapOfset = 0;
        int16_t initialX = 0, initialY = 0;  // the start from which this tile was reached
    };

    /// One search. A second one must not begin before the first has ended; it would fill the same tiles.
    class Spread {
    public:
        explicit Spread(LayerData& data);
        ~Spread() { m_data.m_isBusy = false; }
        Spread(const Spread&) = delete;
        Spread& operator=(const Spread&) = delete;

        bool isReached(int ofset) const { return m_data.m_reachedBy[size_t(ofset)] == m_data.m_spreadID; }
        void reach(Layer layer, int ofset, int value)
        {
            m_data.m_spread[size_t(layer)][size_t(ofset)] = static_cast<uint16_t>(value);
            m_data.m_reachedBy[size_t(ofset)] = m_data.m_spreadID;
        }
        int value(Layer layer, int ofset) const { return m_data.m_spread[size_t(layer)][size_t(ofset)]; }

        /// Nothing happens when as many nodes as tiles have been queued.
        void addToNodeList(const Node& node)
        {
            if (m_data.m_nodeEnd < kNumTiles) m_data.m_nodes[size_t(m_data.m_nodeEnd++)] = node;
        }
        /// The node that has waited longest; none when the queue is empty. It stays where it is.
        const Node* next()
        {
            return m_data.m_nodeStart < m_data.m_nodeEnd ? &m_data.m_nodes[size_t(m_data.m_nodeStart++)] : nullptr;
        }
        int numProcessed() const { return m_data.m_nodeStart; }

    private:
        LayerData& m_data;
    };

    /// The last route, step by step.
    struct RouteStep {
        int direction = 0;  // a `Dircs` number
        int time = 0;
    };
    std::vector<RouteStep> route;

    /// Tiles that foreign legions and forts block, for the search under way.
    std::array<bool, kNumTiles> clientChainBlockingLayer{};
    std::array<bool, kNumTiles> clientChainAIBlockingLayer{};

private:
    // Instead of clearing its numbers each search has an id, and a tile remembers the search that reached it last.
    std::array<std::array<uint16_t, kNumTiles>, 3> m_spread{};
    std::array<uint16_t, kNumTiles> m_reachedBy{};
    uint16_t m_spreadID = 0;
    bool m_isBusy = false;

    std::array<Node, kNumTiles> m_nodes{};
    int m_nodeStart = 0;
    int m_nodeEnd = 0;
};
