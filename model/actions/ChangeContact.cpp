#include "model/actions/ChangeContact.h"

#include "base/Find.h"
#include "model/rules/Contacts.h"

using enum UserConnections;
using enum ErrorCodes;

namespace {

constexpr int kMaxBlocked = 300;  // limits the size of the player's record, which holds the list

}

ErrorCodes ChangeContact::check(const Player& player, const Params& request)
{
    if (!isBetween(request.connectionType, Mail_Favourite, Mail_Blocked))
        return ERROR_CODE_CONNECTION_ENTRY__INVALID_TYPE;
    if (request.removeEntry) return kAccepted;
    if (request.connectionType == Mail_Recent) return kAccepted;  // replaces the oldest one when the list is full
    const int maximum = request.connectionType == Mail_Blocked ? kMaxBlocked : toInt(SETTINGS_Max_Mail_Favourites);
    const bool isFull = int(contactsOf(player, request.connectionType).size()) >= maximum;
    return isFull ? ERROR_CODE_CONNECTION_ENTRY__NO_MORE_SLOTS_AVAILABLE : kAccepted;
}

void ChangeContact::apply(Player& player, const Params& request, const ReturnData& granted)
{
    // The reply has the other player's present name, which may differ.
    removeContact(player, request.otherUserName, request.connectionType);
    if (!granted.removeEntry)
        addContact(player, {.userName = granted.otherUserName, .connectionType = granted.connectionType});
}

Undo ChangeContact::predict(Player& player, const Params& request)
{
    const auto isAboutOther = [name = request.otherUserName](const UserConnectionInfo& contact) {
        return contact.userName == name;
    };
    const std::vector<UserConnectionInfo> previousEntries = allWhere(player.contacts, isAboutOther);
    apply(player, request,
          {.otherUserName = request.otherUserName,
           .connectionType = request.connectionType,
           .removeEntry = request.removeEntry});
    return [isAboutOther, previousEntries](Player& player) {
        std::erase_if(player.contacts, isAboutOther);
        append(player.contacts, previousEntries);
    };
}
