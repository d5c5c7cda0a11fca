#include "model/actions/ChangeContact.h"

#include "model/rules/Contacts.h"

using enum UserConnections;
using enum ErrorCodes;

ErrorCodes ChangeContact::check(const Player& player, const Params& request)
{
    if (request.connectionType < Mail_Favourite || request.connectionType > Mail_Blocked)
        return ERROR_CODE_CONNECTION_ENTRY__INVALID_TYPE;
    constexpr size_t kMostBlocked = 500;  // the list is part of the player's record
    const size_t most =
        request.connectionType == Mail_Favourite ? size_t(toInt(SETTINGS_Max_Mail_Favourites)) : kMostBlocked;
    const bool isFull = !request.removeEntry && contactsOf(player, request.connectionType).size() >= most;
    return isFull ? ERROR_CODE_CONNECTION_ENTRY__NO_MORE_SLOTS_AVAILABLE : kAccepted;
}

Undo ChangeContact::foretell(Player& player, const Params& request)
{
    const auto before = player.contacts;
    UserConnectionInfo contact{.userName = request.otherUserName, .connectionType = request.connectionType};
    if (request.removeEntry) removeContact(player, request.otherUserName, request.connectionType);
    else addContact(player, contact);
    return [before](Player& player) { player.contacts = before; };
}
