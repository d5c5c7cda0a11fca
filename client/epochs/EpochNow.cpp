/*
 * Gathers the epoch banner's data from the user, the houses and the latest glory round, and words
 * the time left in the round.
 */
#include "client/epochs/EpochNow.h"

#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireAlliances.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Epochs.h"
#include "model/politics/GloryRounds.h"

#include <algorithm>

EpochNow readEpoch(const ClientUserData& user, const EmpireAlliances& alliances)
{
    EpochNow banner{user.CurrentEpoch()};
    if (const House* leader = leadingHouse(user.things.alliances)) banner.leader = HouseIDForClient(leader->HouseID);
    const auto& lastRound = alliances.getLatestGloryRoundInfo();
    // After the world's end the winner of the last round counts, not the houses' points.
    if (user.isWorldEnded && lastRound) banner.leader = HouseIDForClient(lastRound->houseID);
    // Has to precede the limit on the epoch below: after a world of 3 epochs the number is 4 and
    // the last round's is 3, which would no longer differ once limited to 3.
    banner.hasJustBegun = lastRound && lastRound->currentEpoch < banner.epoch;
    const GameSettingsDataCore& settings = user.settings();
    // When the last epoch ends, the epoch's number still goes up by one.
    if (user.isWorldEnded) banner.epoch = std::min(banner.epoch, std::max(1, settings.numEpochs));
    banner.round = settings.currentRound;
    // If an epoch takes 3 rounds and the best house has won 2, then 3 == 2 + 1 holds.
    banner.isLastRound =
        banner.epoch == settings.numEpochs && user.GetNumGloryRoundsForCurrentEpoch() == alliances.mostRoundsWon() + 1;
    return banner;
}

std::string timeLeftInRound(const Client& client)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    return timeUntil(std::max(client.user.gloryRoundEndDate, now + 1min), now);
}

std::string describeRoundEnd(const Client& client)
{
    // An unset end must be caught here, since timeLeftInRound() would turn it into one minute.
    if (client.user.gloryRoundEndDate == DateTime() || client.user.isWorldEnded) return {};
    return fill(Loc::Epochs::key_RoundEndsIn(), {timeLeftInRound(client)});
}
