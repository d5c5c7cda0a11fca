#pragma once

#include "base/Lifetime.h"
#include "ui/Search.h"

#include <functional>
#include <string>
#include <vector>

class Client;

/// Asks the server which players have the field's text in their names. `show` runs unless the player has changed the
/// text meanwhile. A repeated question gets the same answer for a minute.
void searchNames(Client& client, const ui::Search& field, const Lifetime& owner,
                 std::function<void(std::vector<std::string>)> show);
