#pragma once

#include "model/rules/Player.h"

// A player's contacts: favourites, recent correspondents and blocked players.

bool isBlocked(const Player& player, const std::string& userName);
/// In the order in which they were added.
std::vector<std::string> contactsOf(const Player& player, UserConnections kind);

/// Adds a contact to the end of its kind, or moves it there. If there are too many recent correspondents, the oldest is
/// removed. A player who gets blocked is removed from the favourites and the recent correspondents.
void addContact(Player& player, UserConnectionInfo contact);
void removeContact(Player& player, const std::string& userName, UserConnections kind);
