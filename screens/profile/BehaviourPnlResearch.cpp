#include "screens/profile/BehaviourPnlResearch.h"

#include "client/Act.h"
#include "client/player/PlayerResearch.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "model/actions/StartResearch.h"

using namespace Loc::General;

void BehaviourPnlResearch::Init()
{
    heading.setText(key_Research());
    m_researches.setEmptyText(key_AllResearchesComplete());
    m_researches.onTap([this](const ResearchOffer& offer) {
        StartResearchParams request;
        request.researchType = Researches(offer.id);
        client.act<StartResearch>(request);
    });
    client.notices.listen(Topic::Research, lifetime, [this] { refresh(); });
    client.notices.listen(Topic::Balances, lifetime, [this] { refresh(); });
    refresh();
}

void BehaviourPnlResearch::refresh()
{
    const ClientUserData& user = client.user;
    const bool isRunning = user.currentResearch != Researches::NONE;
    m_current.setText(isRunning ? fill(key_ScholarsAtWork(), {getResearchName(user.currentResearch)})
                                : key_ScholarsAreIdle());
    m_timeLeft.show(isRunning);
    if (isRunning) m_timeLeft.setUntil(user.researchEndTime);
    m_researches.show(researchOffers(user, client.research, client.deeds));
}
