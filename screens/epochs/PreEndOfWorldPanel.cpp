/*
 * Fills a warning about the last epoch, once, from the client state.
 */
#include "screens/epochs/PreEndOfWorldPanel.h"

#include "client/Client.h"
#include "client/epochs/EpochNow.h"
#include "client/player/ClientUserData.h"
#include "loc/Markup.h"
#include "loc/texts/Epochs.h"
#include "loc/texts/General.h"

using namespace Loc::General;

void PreEndOfWorldPanel::Init()
{
    heading.setText(key_WelcomeToTheFinalAge());
    root.set("epoch", client.user.CurrentEpoch());
    // The time left becomes part of a fixed text, so it doesn't count down while the panel is
    // open.
    const std::string mayBeLast = fill(Loc::Epochs::key_RoundMayBeLast(), {timeLeftInRound(client)});
    root.set("message", key_EndOfWorldEnteredFinalEpoch() + " " + mayBeLast + "\n\n" + key_EndOfWorldChanges());
}
