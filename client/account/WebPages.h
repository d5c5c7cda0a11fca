#pragma once

#include <string>

class ClientContext;

/// Returns the address of a page of the account server, for example "/terms", in the player's language.
std::string pageAddress(const ClientContext& context, const std::string& page);
