#pragma once

#include <string>

class ClientContext;

/// Where the account server shows a page of its own in the player's language: "/terms".
std::string pageAddress(const ClientContext& context, const std::string& page);
