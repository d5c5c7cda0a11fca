#include "screens/epochs/EpochTutorialPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"

using namespace Loc::General;

void EpochTutorialPanel::Init()
{
    heading.setText(key_RomanEpochsHeading());
    root.set("race", key_EpochTutorialLine1());
    root.set("win", key_EpochTutorialLine2());
    root.set("rounds", client.user.isWorldEnded ? 0 : client.user.GetNumGloryRoundsForCurrentEpoch());
}
