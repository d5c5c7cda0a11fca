#pragma once

#include "base/Lifetime.h"
#include "model/records/TradeCalls.h"

#include <functional>

class Client;

/// Orders goods from a capital. Returns whether the order is being sent. After the answer the capital's stock and the
/// ship are updated at once, even if `owner` has ended; the empire's next file would show them ten seconds later.
bool importGoods(Client& client, const ImportExportParams& request, const Lifetime& owner,
                 std::function<void(const ImportExport_ReturnData&)> then);
