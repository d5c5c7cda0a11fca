/*
 * Passes each tutorial action to guide() and turns any result other than kAccepted into the
 * reply's error.
 */
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/players/Guide.h"

void addTutorialCalls(CallTable& calls, World& world)
{
    calls.on<TutorialActionParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = guide(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
}
