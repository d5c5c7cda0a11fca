/*
 * Fills the priestess's page with what other citizens collected the day before and lets the player
 * claim command points for it. PnlQuests calls Update() on each refresh while this page is chosen;
 * it stores the data in m_collectionData, which the taps and the reply to a claim read later. The
 * claim button goes by the same check as the bubble on the priestess's button, so the two agree.
 */
#include "screens/tutorial/WomanAdvisorPanel.h"

#include "client/Act.h"
#include "client/world/Game.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/CollectDailyCP.h"
#include "screens/tutorial/PnlQuests.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Profile.h"

#include <ranges>

using namespace Loc::General;
using enum ErrorCodes;

namespace {

// Limited by the room on the page
constexpr int kMaxCommodities = 5;
constexpr int kMaxSeals = 3;

}

// Runs while PnlQuests is still constructing its members, so it only sets fixed texts and
// registers callbacks; the panel itself is first used in Update() or by a tap.
WomanAdvisorPanel::WomanAdvisorPanel(PnlQuests& panel, const ui::Item& page) : m_panel(panel), m_page(page)
{
    m_page.set("texts", QVariantMap{{"goods", ui::Text(key_WomanAdvisorQuestsPanelHeading1())},
                                    {"collectors", ui::Text(key_WomanAdvisorQuestsPanelHeading2())},
                                    {"share", ui::Text(key_WomanAdvisorQuestsPanelHeading3())},
                                    {"nobody", ui::Text(key_NoCollectors())},
                                    {"noReward", ui::Text(key_NoReward())},
                                    {"byOthers", ui::Text(key_CollectedByOtherCitizens())},
                                    {"cargoes", ui::Text(key_Cargos())},
                                    {"pointsSprite", ui::Text(ui::GetComIcon(Commodities::fakeCommandPoints))}});
    m_page.onTapped("collectorTapped(int)", [this](int index) {
        if (size_t(index) < m_collectionData.topCollectors.size())
            m_panel.canvas.to<ui::ways::Profile>().OpenPlayer(m_collectionData.topCollectors[index].userID);
    });
    m_claim.onClick([this] { PressClaimRewardButton(); });
}

void WomanAdvisorPanel::Update()
{
    Client& client = m_panel.client;
    m_collectionData = client.quests.getYesterdaysCollectionData();
    QVariantList goods;
    QVariantList collectors;
    // Of eight kinds of goods, the first five are shown in the order of the data; with fewer than
    // five, take() simply ends earlier.
    for (const auto& [commodity, amount] : m_collectionData.commodities | std::views::take(kMaxCommodities))
        goods << QVariantMap{{"sprite", ui::Text(ui::GetComIcon(commodity))},
                             {"amount", ui::Text(ShortenValString(amount))}};
    for (const auto& [userID, cargoes] : m_collectionData.topCollectors) {
        const auto slot = client.shards.citizen(userID);
        if (slot && collectors.size() < kMaxSeals)
            collectors << QVariantMap{{"seal", ui::Text(ui::sealOf(client, userID))},
                                      {"name", ui::Text(escaped(slot->SR80_Username()))},
                                      {"rank", slot->SR2_Rank()},
                                      {"cargoes", cargoes}};
    }
    // The lists are rebuilt at every refresh, so setIfDifferent() keeps an unchanged page from
    // being set again.
    m_page.setIfDifferent("commodities", goods);
    m_page.set("noGoods", client.game.isOnFeedInWorld() ? Loc::SuburbPanel::key_EverybodyHisOwn()
                                                        : key_NoCommoditiesCollectedByOtherCitizens());
    m_page.setIfDifferent("collectors", collectors);
    m_page.set("cargoes", m_collectionData.totalCargoes);
    m_page.set("award", m_collectionData.cpAward());
    UpdateCollectButton();
}

void WomanAdvisorPanel::UpdateCollectButton() const
{
    const ErrorCodes refusal = m_panel.client.check<CollectDailyCP>({});
    if (refusal == ERROR_CODE_COLLECTDAILYCP__ALREADY_COLLECTED) m_claim.setText(key_AlreadyClaimedForToday());
    else if (refusal == ERROR_CODE_COLLECTDAILYCP__NO_CARGOES_COLLECTED)
        m_claim.setText(key_NoCargosCollectedYesterday());
    else if (refusal == ERROR_CODE_COLLECTDAILYCP__BONUSATCAP) m_claim.setText(key_NoBonusCommandPointsAtCap());
    else m_claim.setText(key_ClaimReward());
    // Refusals without a text of their own leave the usual caption, but the button is still
    // disabled, as only kAccepted enables it.
    m_claim.enable(refusal == kAccepted);
}

void WomanAdvisorPanel::PressClaimRewardButton()
{
    // Middle of the button's top edge: at a width of 200 it is the point (100, 0), turned into
    // scene coordinates. It is taken now because the list is closed before the animation starts.
    const QPointF start = m_claim.get()->mapToScene({m_claim.get()->width() / 2, 0});
    m_claim.setSent(m_panel.client.act<CollectDailyCP>({}, m_panel.lifetime, [this, start](const auto& reply) {
        m_claim.setSent(false);
        // A refusal leaves the list as it is, and the button shows the current reason.
        if (!reply.Success) return UpdateCollectButton();
        // The list may have been closed while the reply was awaited; then this does nothing.
        m_panel.TryToCloseAdvisorsPanel();
        m_panel.canvas.flights().GoToUIAnimation(Commodities::fakeCommandPoints, m_collectionData.cpAward(), start);
    }));
}
