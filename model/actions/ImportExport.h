#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"
#include "model/rules/GameSettings.h"
#include "model/shard/Shard.h"

/// Orders whole cargoes of a capital's goods for the wharves of the player's city. Exports are a deed of their own,
/// DockExport. Each dock has one berth, later two; a berth is occupied until its ship has arrived.
struct ImportExport : DeedOf<ImportExportParams> {
    /// Returns the ID of the capital, or 0 if the request names another place.
    static int64_t marketOf(const Params& request) { return marketAt(request.capitalShardID); }
    static ErrorCodes check(const Shard& shard, const Player& player, const Market& market, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    /// Returns the price if the player can't pay it.
    static Figures figures(ErrorCodes refusal, const Shard& shard, const Moment& moment, const Params& request);
    static void grant(const Shard& shard, Player& player, Market& market, const Moment& moment, const Params& request,
                      ReturnData& reply);
    /// Occupies the berth, and gives the player a commission in goods. The ordered goods arrive later, with the ship.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
    /// Returns the ship that brings the goods.
    static TradeShipment shipOf(const ReturnData& granted);
    /// Returns whether a ship is on its way to the city with this commodity.
    static bool isBringing(const TradeShipment& ship, int64_t cityShardID, Commodities commodity);
    /// Uses up a card that speeds up one ship.
    static Undo predict(Player& player, const Params& request);

    static constexpr int kBerths = 2;  // of a dock of a high rank
    static constexpr int numBerths(int dockRank)
    {
        return dockRank < GameSettings::DOUBLE_DOCK_UPGRADE_RANK ? 1 : kBerths;
    }
    /// The state of a berth. Docks are numbered by their target, 1 … 4, and the berths of a dock from 0 (`subDock`).
    struct Berth {
        int rank = 0;         // of its dock; 0 = not built yet
        bool isOpen = false;  // the second berth needs a high rank of the dock
        int64_t freeAt = 0;   // game time
        std::chrono::milliseconds travelTime{};
        int cargoes = 0;  // capacity of its ship
    };
    static Berth berthAt(const Shard& shard, const Player& player, const Moment& moment, int64_t capitalShardID,
                         int dockTarget, int subDock);
    /// The number of cargoes that a ship could bring at present, regardless of imperial points.
    static int maxCargoes(const Shard& shard, const Market& market, const Berth& berth, Commodities commodity);
    /// The price in imperial points.
    static int priceOf(const Shard& shard, const Moment& moment, const Params& request);
};
