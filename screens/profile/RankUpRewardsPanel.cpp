/*
 * Shows what the next rank gives and which researches later ranks open. Init() sets the fixed
 * texts and then fills the panel through UpdateRankPanel(), which runs again whenever the balances
 * change, since the stores' free room decides the counts that nextPrizes() returns.
 */
#include "screens/profile/RankUpRewardsPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "client/profile/ResearchOffers.h"
#include "loc/texts/General.h"
#include "model/rules/GameSettings.h"
#include "screens/profile/GiftPictures.h"
#include "screens/profile/ProfileFacts.h"
#include "ui/Prizes.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;

void RankUpRewardsPanel::Init()
{
    keepClearOfSenatePanel(client, root);
    heading.setText(key_RankUpRewardsPanelHeading());
    SetBackButtonListener([this] {
        canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({});
        DestroyPanel();
    });
    onChange({Topic::Balances}, [this] { UpdateRankPanel(); });
    UpdateRankPanel();
}

/// Returns the gifts of the next rank. Where the player's stores lack room, the count says how much will fit.
QVariantList RankUpRewardsPanel::nextPrizes() const
{
    // A rank of 0 is treated as 1, so the next rank is 2 in both cases.
    const int nextRank = std::max(1, client.user.rank) + 1;  // the lowest rank is 1
    const RankGifts gifts = giftsOfRank(nextRank, client.user.CurrentEpoch());
    // The loop pairs both lists by index, so giftsThatFit() has to keep the order and the number
    // of the gifts, even where nothing fits.
    const RankGifts fittingGifts = giftsThatFit(gifts, client.user.playerNow());
    QVariantList prizes;
    for (size_t i = 0; i < gifts.size(); ++i) {
        const auto& [gift, fittingAmount] = fittingGifts[i];
        QVariantMap prize = ui::prizeOf({gift, fittingAmount});
        // If a gift is 500 and there is room for 300, the prize shows 300 with the note that the
        // store is full.
        const bool isCut = fittingAmount < gifts[i].second;
        if (isCut) prize["count"] = prize["count"].toString() + ui::Text(" <size=75%>(" + key_Full() + ")</size>");
        prizes << prize;
    }
    return prizes;
}

void RankUpRewardsPanel::UpdateRankPanel()
{
    const int rank = client.user.rank;
    // At the highest rank there is no next one, so nextPrizes() isn't called and no gifts are
    // looked up beyond the maximum.
    const bool isHighest = rank >= GameSettings::MAXIMUM_RANK;
    txtNextRankRewardsHeading.setText(isHighest ? key_MaxRankReached() : key_NextRankRewardsHeading());
    m_gifts.set("prizes", isHighest ? QVariantList() : nextPrizes());

    QVariantList researches;
    for (const UpcomingResearch& upcoming : upcomingResearches(rank, client.user.researches)) {
        const ui::Option picture = pictureOf(upcoming.research, upcoming.rank);
        researches << QVariantMap{{"rank", upcoming.rank}, {"sprite", picture.sprite}, {"name", picture.text}};
    }
    std::string researchesHeading = key_NextResearchesHeading();
    // The highest ranks open no research, but there may be some left to study.
    if (researches.isEmpty()) researchesHeading = isAllResearched(client.research) ? key_AllResearchesComplete() : "";
    txtNextResearchesHeading.setText(researchesHeading);
    // Balances often change without touching the researches, so the list is set only if it
    // differs.
    root.setIfDifferent("researches", researches);
    root.set("rank", rank);
}
