#pragma once

#include "model/rules/Player.h"

// Whom a player writes to, and from whom he wants to hear nothing.

bool isBlocked(const Player& player, const std::string& userName);
/// In the order in which they came.
std::vector<std::string> contactsOf(const Player& player, UserConnections kind);

/// Once for each kind. Of those he wrote to last the oldest makes room; who is blocked is nothing else.
void addContact(Player& player, UserConnectionInfo contact);
void removeContact(Player& player, const std::string& userName, UserConnections kind);
