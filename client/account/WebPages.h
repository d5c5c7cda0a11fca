#pragma once

#include <string>

class ClientContext;

/// Returns the address of a page of the account server in the player's language. `page` is its path, such as "/terms".
std::string pageAddress(const ClientContext& context, const std::string& page);
