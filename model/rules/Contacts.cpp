/*
 * Keeps favourites, recent correspondents and blocked players in one list, player.contacts, told
 * apart by connectionType. New entries go to the end, so within a kind the oldest comes first.
 */
#include "model/rules/Contacts.h"

using enum UserConnections;

namespace {

bool matches(const UserConnectionInfo& contact, const std::string& userName, UserConnections kind)
{
    return contact.connectionType == kind && contact.userName == userName;
}

}

bool isBlocked(const Player& player, const std::string& userName)
{
    return std::ranges::any_of(
        player.contacts, [&](const UserConnectionInfo& contact) { return matches(contact, userName, Mail_Blocked); });
}

std::vector<std::string> contactsOf(const Player& player, UserConnections kind)
{
    std::vector<std::string> names;
    for (const UserConnectionInfo& contact : player.contacts)
        if (contact.connectionType == kind) names.push_back(contact.userName);
    return names;
}

void removeContact(Player& player, const std::string& userName, UserConnections kind)
{
    std::erase_if(player.contacts, [&](const UserConnectionInfo& contact) { return matches(contact, userName, kind); });
}

void addContact(Player& player, UserConnectionInfo contact)
{
    const UserConnections kind = contact.connectionType;
    // Dropping the old entry first moves a repeated name to the end and frees its place, so that
    // it can't push out another contact below.
    removeContact(player, contact.userName, kind);
    if (kind == Mail_Blocked) {
        removeContact(player, contact.userName, Mail_Favourite);
        removeContact(player, contact.userName, Mail_Recent);
    }
    // Checked before the new entry goes in, so a full list stays at the maximum. The first match
    // is the oldest.
    if (kind == Mail_Recent && int(contactsOf(player, kind).size()) >= toInt(SETTINGS_Max_Mail_Recent))
        player.contacts.erase(std::ranges::find(player.contacts, kind, &UserConnectionInfo::connectionType));
    player.contacts.push_back(std::move(contact));
}
