#pragma once

#include "base/Record.h"

class Client;

// Cells of a CellTable that consist of several values. Cells without a value stay empty.

// clang-format off

RECORD(PersonCell, Record,
    (int64_t, id),  // user ID of a person outside of a table; 0 = nobody. Tables use the row's ID.
    (std::string, seal),
    (std::string, text),  // the name, escaped
    (std::string, note),
    (int32_t, rank),        // on the seal; 0 = hidden
    (std::string, leader))  // mark on the seal: "prefectus", "deputy" or none

/// Returns a cell with the player's seal and this name, which it escapes.
PersonCell personCell(const Client& client, int64_t userID, const std::string& name);

/// A check box; disabled if there is a reason. `isSent`: the player's order is on its way.
RECORD(CheckBoxCell, Record, (bool, isOn), (std::string, reason), (std::string, hint), (bool, isSent))
RECORD(ButtonCell, Record, (std::string, text), (std::string, reason), (std::string, hint), (bool, isSent))

// clang-format on
