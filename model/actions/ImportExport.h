#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"
#include "model/rules/GameSettings.h"
#include "model/shard/Shard.h"

/// The player loads a ship with a capital's goods: whole cargoes, for the wharves of his city. Each dock has one berth,
/// later two; a berth is empty until its ship is there.
struct ImportExport : DeedOf<ImportExportParams> {
    static int64_t marketOf(const Params& request);
    static ErrorCodes check(const Shard& shard, const Player& player, const Market& market, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static void grant(const Shard& shard, Player& player, Market& market, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
    /// A card that hurries one ship is used up.
    static Undo foretell(Player& player, const Params& request);

    static constexpr int kBerths = 2;  // of a dock
    static constexpr int kRankOfSecondBerth = GameSettings::DOUBLE_DOCK_UPGRADE_RANK;
    /// What a player finds at a berth. Docks go by their target, 1 … 4.
    struct Berth {
        int rank = 0;          // of its dock; 0: not upgraded yet
        bool isOpen = false;   // the second one comes late
        int64_t freeAt = 0;    // game time
        int64_t sailsFor = 0;  // milliseconds
        int cargoes = 0;       // that its ship carries
    };
    static Berth berthAt(const Shard& shard, const Player& player, const Moment& moment, int64_t capitalShardID,
                         int dockTarget, int subDock);
    /// Cargoes that a ship could bring just now, points aside.
    static int mostOf(const Shard& shard, const Market& market, const Berth& berth, Commodities commodity);
    /// Imperial points.
    static int priceOf(const Shard& shard, const Moment& moment, const Params& request);
};
