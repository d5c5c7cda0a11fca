#include "screens/profile/PnlRankUpUnlocks.h"

#include "loc/texts/General.h"
#include "model/rules/ResearchOrder.h"
#include "screens/profile/GiftPictures.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

void PnlRankUpUnlocks::Init(int rank, const RankGifts& gifts)
{
    heading.setText(key_RankUp());
    m_unlocked.setText(key_ResearchUnlocked());
    QVariantList goods;
    for (const ui::Prize& prize : prizesOf(gifts))
        goods << QVariantMap{{"sprite", prize.sprite}, {"name", prize.name}, {"count", prize.count}};
    std::vector<ui::AlbumFlow::Entry> researches;
    for (const Researches research : GetUnlockedResearchesAtRank(rank)) {
        const ResearchPicture picture = pictureOf(research, rank);
        researches.push_back({picture.name, picture.sprite});
    }
    root.set("rank", rank);
    root.set("goods", goods);
    root.set("numResearches", int(researches.size()));
    m_researches.UpdateData(researches);
    m_researches.ScrollToTargetIndex((int(researches.size()) - 1) / 2, true);
}
