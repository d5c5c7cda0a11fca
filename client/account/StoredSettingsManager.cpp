/*
 * Wipes the settings through clearExcept(), whose list names what survives; ClearStoredSettings()
 * spares nothing and also removes three secrets from the credentials.
 */
#include "client/account/StoredSettingsManager.h"

#include "base/Credentials.h"
#include "base/Settings.h"

void ClearStoredSettings(Settings& settings, Credentials& credentials)
{
    settings.clearExcept({});
    for (const char* secret : {kPasswordName, kOwnPasswordName, kGuestKeyName}) credentials.remove(secret);
}

void ClearStoredSettingsExceptUsernamePassword(Settings& settings)
{
    // A new setting that has to outlive this wipe must be listed here.
    settings.clearExcept({kUserName, kStoresPassword, "GuestHasRegisteredAccount", "HasSentIOSAppTrackingResponse",
                          // The player's unfinished work.
                          kMailDrafts, kUnsavedFort, kUnansweredBattle});
}
