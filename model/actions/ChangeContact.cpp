#include "model/actions/ChangeContact.h"

#include "model/rules/Contacts.h"

using enum UserConnections;
using enum ErrorCodes;

static constexpr int kMaxBlocked = 300;  // limits the size of the player's record, which holds the list

ErrorCodes ChangeContact::check(const Player& player, const Params& request)
{
    if (request.connectionType < Mail_Favourite || request.connectionType > Mail_Blocked)
        return ERROR_CODE_CONNECTION_ENTRY__INVALID_TYPE;
    if (request.removeEntry) return kAccepted;
    if (request.connectionType == Mail_Recent) return kAccepted;  // replaces the oldest one when the list is full
    const int maximum = request.connectionType == Mail_Blocked ? kMaxBlocked : toInt(SETTINGS_Max_Mail_Favourites);
    const bool isFull = int(contactsOf(player, request.connectionType).size()) >= maximum;
    return isFull ? ERROR_CODE_CONNECTION_ENTRY__NO_MORE_SLOTS_AVAILABLE : kAccepted;
}

Undo ChangeContact::predict(Player& player, const Params& request)
{
    const auto previousContacts = player.contacts;
    UserConnectionInfo contact{.userName = request.otherUserName, .connectionType = request.connectionType};
    if (request.removeEntry) removeContact(player, request.otherUserName, request.connectionType);
    else addContact(player, contact);
    return [previousContacts](Player& player) { player.contacts = previousContacts; };
}
