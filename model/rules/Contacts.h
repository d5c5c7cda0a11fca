#pragma once

#include "model/rules/Player.h"

// A player's contacts: favourites, recent correspondents and blocked players.

bool isBlocked(const Player& player, const std::string& userName);
/// In the order in which they were added.
std::vector<std::string> contactsOf(const Player& player, UserConnections kind);

/// Adds a contact, once for each kind. The oldest recent correspondent makes room for a new one; blocking a player
/// removes the other kinds.
void addContact(Player& player, UserConnectionInfo contact);
void removeContact(Player& player, const std::string& userName, UserConnections kind);
