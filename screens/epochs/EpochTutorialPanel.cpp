/*
 * Fills the panel with localized texts and the number of glory rounds taken from the client's user
 * data.
 */
#include "screens/epochs/EpochTutorialPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"

using namespace Loc::General;

void EpochTutorialPanel::Init()
{
    heading.setText(key_RomanEpochsHeading());
    root.set("raceText", key_EpochTutorialLine1());
    root.set("winText", key_EpochTutorialLine2());
    // Read during Init(), so the user's epoch data must be there before.
    root.set("roundsToWin", client.user.GetNumGloryRoundsForCurrentEpoch());
}
