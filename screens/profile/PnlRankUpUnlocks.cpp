/*
 * Fills the panel once for the new rank. The opened researches go as pictures to `m_researches`
 * and as a copy of the list into the tap handler, so that a tapped index finds its research there.
 */
#include "screens/profile/PnlRankUpUnlocks.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "loc/texts/General.h"
#include "loc/texts/Rewards.h"
#include "screens/profile/GiftPictures.h"
#include "screens/profile/PnlPlayerInfoAndRankUp.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;

void PnlRankUpUnlocks::Init(int rank, const RankGifts& gifts)
{
    heading.setText(Loc::Rewards::key_NewRank());
    Label(content, "txtUnlocked").setText(key_ResearchUnlocked());
    root.set("prizes", prizesOf(gifts));
    const std::vector<Researches> unlocked = researchesOpenedBy(rank, client.user.researches);
    const auto researches = partOfEach(unlocked, [rank](Researches research) { return pictureOf(research, rank); });
    root.set("rank", rank);
    root.set("numResearches", int(researches.size()));
    m_researches.UpdateData(researches);
    // With 4 researches this gives (4 - 1) / 2 = 1, the first of the two in the middle. With none,
    // -1 / 2 is cut to 0.
    const int middle = (int(researches.size()) - 1) / 2;
    m_researches.ScrollToTargetIndex(middle, /*instant=*/true);
    m_researches.onChoose([this, unlocked](int index) {
        // A negative index turns into a huge number as size_t, so this one test covers both ends
        // of the list.
        if (size_t(index) >= unlocked.size()) return;
        if (client.guide().isRunning()) return;  // the guide leads the player: no other panel opens
        // The profile would lie above the research panel.
        if (auto* profile = canvas.find<PnlPlayerInfoAndRankUp>()) profile->DestroyPanel();
        DestroyPanel();
        canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory(unlocked[index]);
    });
}
