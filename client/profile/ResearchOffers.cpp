#include "client/profile/ResearchOffers.h"

#include "client/Act.h"
#include "client/player/PlayerResearch.h"
#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/actions/StartResearch.h"
#include "model/rules/ResearchOrder.h"

std::vector<ResearchOffer> researchOffers(const ClientUserData& user, const PlayerResearch& research, Deeds& deeds)
{
    std::vector<ResearchOffer> offers;
    for (const Researches what : getResearchOrder(user.rank, research.ResearchListPlusQueue(), false, false)) {
        const int level = research.GetResearchLevelPlusQueue(what) + 1;
        const int number = research.GetNumResearchesCompletedPlusQueue(-1);
        StartResearchParams request;
        request.researchType = what;
        const ErrorCodes refusal = deeds.check<StartResearch>(request);

        ResearchOffer& offer = offers.emplace_back();
        offer.id = toInt(what);
        offer.name = getResearchName(what);
        offer.sprite = "ResearchesSheets/" + GetResearchNameForResearchImage(what);
        offer.level = Loc::General::key_Level() + " " + std::to_string(level);
        offer.time = FormatTimeFromSeconds(research.GetResearchDurationInMS(number, level, what) / 1000);
        if (refusal != kAccepted) offer.reason = explainRefusal(refusal);
    }
    return offers;
}
