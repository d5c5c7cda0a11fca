#include "screens/profile/RankUpRewardsPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"
#include "model/rules/RankUp.h"
#include "screens/profile/GiftPictures.h"
#include "screens/profile/ProfileFacts.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;

void RankUpRewardsPanel::Init()
{
    leaveRoomForSenate(client, root);
    heading.setText(key_RankUpRewardsPanelHeading());
    SetBackButtonListener([this] {
        canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({});
        DestroyPanel();
    });
    onNews({Topic::Balances}, [this] { UpdateRankPanel(); });
    UpdateRankPanel();
}

void RankUpRewardsPanel::UpdateRankPanel()
{
    const int rank = client.user.rank;
    const bool isHighest = rank >= kHighestRank;
    txtNextRankRewardsHeading.setText(isHighest ? key_MaxRankReached() : key_NextRankRewardsHeading());
    m_gifts.setPrizes(isHighest ? std::vector<ui::Prize>()
                                : prizesOf(giftsOfRank(std::max(rank, 1) + 1, client.user.CurrentEpoch())));

    QVariantList researches;
    for (const UpcomingResearch& coming : upcomingResearches(rank)) {
        const ResearchPicture picture = pictureOf(coming.research, coming.rank);
        researches << QVariantMap{{"rank", coming.rank}, {"sprite", picture.sprite}, {"name", picture.name}};
    }
    txtNextResearchesHeading.setText(researches.isEmpty() ? key_AllResearchesComplete() : key_NextResearchesHeading());
    root.set("researches", researches);
    root.set("rank", rank);
}
