#pragma once

#include "base/Check.h"
#include "model/shard/Tiles.h"

#include <array>
#include <cstdint>
#include <vector>

/// The memory that searches over the tiles of a city use: numbers for each tile, a queue, the last route. It is created
/// once and passed to every search, because many run several times a second. Tiles are identified by
/// tileIndexOf().
///
/// Results are only valid until the next search begins.
class LayerData {
public:
    static constexpr int MAXROUTESIZE = 1024;

    enum class Layer { First, Second, Third };  // the numbers that a search can write on each tile
    /// The number that the last search wrote on a tile: 1 at its start, increasing with each step.
    uint16_t getSpreadData(Layer layer, IPoint tile) const { return m_spread[size_t(layer)][tileIndexOf(tile)]; }

    /// Returns whether the last search reached the tile. Otherwise its number is from an earlier search.
    bool isReachedByLast(int tileIndex) const { return m_reachedBy[tileIndex] == m_spreadID; }

    struct Node {
        int16_t x = 0;
        int16_t y = 0;
        int mapOfset = 0;  // the tile's index
        // The start from which this tile was reached.
        int16_t initialX = 0;
        int16_t initialY = 0;
    };

    /// A search in progress. Only one can exist at a time, because they use the same tiles.
    class Spread {
    public:
        explicit Spread(LayerData& data);
        ~Spread() { m_data.m_isBusy = false; }
        Spread(const Spread&) = delete;

        bool isReached(int tileIndex) const { return m_data.isReachedByLast(tileIndex); }
        void reach(Layer layer, int tileIndex, int value)
        {
            m_data.m_spread[size_t(layer)][tileIndex] = uint16_t(value);
            m_data.m_reachedBy[tileIndex] = m_data.m_spreadID;
        }
        int value(Layer layer, int tileIndex) const { return m_data.m_spread[size_t(layer)][tileIndex]; }

        /// The queue has room for as many nodes as there are tiles. Further ones are ignored.
        void addToNodeList(const Node& node)
        {
            if (m_data.m_nodeEnd < ShardLayout::kNumTiles) m_data.m_nodes[m_data.m_nodeEnd++] = node;
        }
        /// Reaches a tile, from which the search goes on.
        void enter(IPoint tile, int steps)
        {
            reach(Layer::First, tileIndexOf(tile), steps);
            addToNodeList({int16_t(tile.x), int16_t(tile.y), tileIndexOf(tile)});
        }
        /// Returns the next node in the queue, or nullptr. The node remains valid during the search.
        const Node* next()
        {
            return m_data.m_nodeStart < m_data.m_nodeEnd ? &m_data.m_nodes[m_data.m_nodeStart++] : nullptr;
        }
        int numProcessed() const { return m_data.m_nodeStart; }

    private:
        LayerData& m_data;
    };

    /// The last route, step by step from its target back to its start.
    struct RouteStep {
        int direction = 0;  // a `Dircs` number, towards the start
        int time = 0;       // milliseconds
    };
    std::vector<RouteStep> route;

    /// Tiles that other players' legions and forts block in the present search.
    std::array<bool, ShardLayout::kNumTiles> clientChainBlockingLayer{};
    std::array<bool, ShardLayout::kNumTiles>
        clientChainAIBlockingLayer{};  // the same for barbarians and their buildings

private:
    // Instead of clearing the numbers, each search has an ID, and each tile stores the ID of the search that reached it
    // last.
    std::array<std::array<uint16_t, ShardLayout::kNumTiles>, 3> m_spread{};
    std::array<uint16_t, ShardLayout::kNumTiles> m_reachedBy{};
    uint16_t m_spreadID = 0;
    bool m_isBusy = false;

    std::array<Node, ShardLayout::kNumTiles> m_nodes{};
    int m_nodeStart = 0;
    int m_nodeEnd = 0;
};
