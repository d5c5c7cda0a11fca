#pragma once

#include "base/Lifetime.h"
#include "model/records/TradeCalls.h"

#include <functional>

class Client;

/// Has a ship loaded in a capital; returns whether the order is on its way. The capital has less and the ship is at sea
/// as soon as the answer comes, also when nobody waits for it any more: the world's next file would tell it ten seconds
/// later.
bool importGoods(Client& client, const ImportExportParams& request, const Lifetime& owner,
                 std::function<void(const ImportExport_ReturnData&)> then);
