#include "screens/epochs/PreEndOfWorldPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Epochs.h"
#include "loc/texts/General.h"

#include <algorithm>

using namespace Loc::General;

void PreEndOfWorldPanel::Init(Action afterwards)
{
    heading.setText(key_WelcomeToTheFinalAge());
    root.set("epoch", client.user.CurrentEpoch());
    const int64_t left = (client.user.gloryRoundEndDate.ticks - client.serverClock.getCurrentSystemTime().ticks) /
                         DateTime::ticksPerSecond;
    const std::string mayBeLast =
        fill(Loc::Epochs::key_RoundMayBeLast(), {FormatTimeFromSeconds(std::max<int64_t>(60, left), kInSentence)});
    root.set("words", key_EndOfWorldEnteredFinalEpoch() + " " + mayBeLast + "\n\n" + key_EndOfWorldChanges());
    if (afterwards) onClose(std::move(afterwards));
}
