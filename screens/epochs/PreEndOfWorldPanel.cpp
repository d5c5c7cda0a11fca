#include "screens/epochs/PreEndOfWorldPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"

using namespace Loc::General;

void PreEndOfWorldPanel::Init(Action afterwards)
{
    heading.setText(key_WelcomeToTheFinalAge());
    root.set("epoch", client.user.CurrentEpoch());
    root.set("words", key_EndOfWorldEnteredFinalEpoch() + "\n\n" + key_EndOfWorldChanges());
    if (afterwards) onClose(std::move(afterwards));
}
