/*
 * Leads from the places of the houses to the bundles for one place, then to the contents of one
 * bundle, where the player can claim it. While a prize is due, the bundles and the epoch in the
 * heading are those of the previous epoch, otherwise those of the current one. m_tier and the page
 * value "view" record where the player is, and the two later views set the back button to the view
 * before them. Bundles are handed on as copies, so a claim under way doesn't depend on the panel
 * or on the client's data.
 */
#include "screens/epochs/PnlEpochRewards.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/epochs/EpochBundles.h"
#include "client/player/ClientUserData.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "model/politics/GloryRounds.h"
#include "ui/CardLooks.h"
#include "ui/CardRow.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/Prizes.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"

#include <ranges>

using namespace Loc::General;

namespace {

constexpr size_t kMaxDrawn = 3;  // greatest number of cards, and of packs, in a bundle's picture

/// Returns the name in the player's language, unless the server calls the bundle otherwise than the game does.
std::string nameOf(const ZelcorEpochRewardBundle& bundle)
{
    // Bundle 12 is looked up as Epochs/key_Bundle_12. The server's name is compared with the
    // English text, so even a different spelling there makes the server's name appear in all
    // languages.
    const std::string key = "Epochs/key_Bundle_" + std::to_string(bundle.bundleID);
    const bool isKnown = LocalizationManager::GetTranslation(key, "en") == bundle.bundleName;
    return isKnown ? LocalizationManager::GetTranslation(key) : bundle.bundleName;
}

/// Returns what the picture of a bundle shows.
QVariantMap pictureOf(const ZelcorEpochRewardBundle& bundle)
{
    const ui::Reward reward = ui::rewardOf(bundle);
    QStringList packs;
    QStringList smallThings;
    QVariantList cards;
    // `take` stops at the end of a shorter list, so a bundle with one pack, or with none, needs no
    // test.
    for (const auto& pack : reward.packs | std::views::take(kMaxDrawn)) packs << ui::Text(ui::lookOf(pack.kind).sprite);
    for (const auto& prize : reward.cards | std::views::take(kMaxDrawn))
        cards << ui::valuesOf(cardRow(*getCardDefinition(prize.card)));
    if (bundle.cardPoints > 0) smallThings << "IcnCardPoints";
    // The first topper stands for all toppers in the bundle.
    if (!reward.toppers.empty()) smallThings << ui::Text(ui::GetSpriteFromToppersSheet(reward.toppers.front()));
    if (bundle.vavurod > 0) smallThings << "vevovo_medium_pile";
    return {
        {"text", ui::Text(escaped(nameOf(bundle)))}, {"packs", packs}, {"cards", cards}, {"smallThings", smallThings}};
}

}

void PnlEpochRewards::Init()
{
    m_advisor.setAdvisor(AdvType::sntr, client.user.hasEpochRewardToClaim ? ui::Mood::Pleased : ui::Mood::Calm);
    m_advisor.say(key_EpochRewardsAdvisorText());
    root.set("viewBundleText", key_ViewPrizeBundle());
    // The page sends the tier as a number, so the page relies on the order of Tier: 0 is Gold, 3
    // is Stone.
    root.onTapped("tierTapped(int)", [this](int tier) { ShowBundleOptions(Tier(tier)); });
    root.onTapped("bundleTapped(int)", [this](int bundle) { ShowBundleContents(size_t(bundle)); });
    // This makes the places the first view, which is why show(View::Tiers) has nothing to do.
    ShowRewardTiers();
}

void PnlEpochRewards::show(View view)
{
    Tier tier = Tier::Gold;  // the earned one, or else stone
    while (tier < Tier::Stone && !isEarned(tier)) tier = Tier(toInt(tier) + 1);
    // Contents needs this step too: it sets m_tier, from which ShowBundleContents takes its
    // bundles, and fills the album to which the back button returns.
    if (view != View::Tiers) ShowBundleOptions(tier);
    if (view == View::Contents) ShowBundleContents(0);
}

// The flag alone is not enough, as the data of the previous epoch must be there too. Other methods
// rely on this test before they dereference previous_epoch.
bool PnlEpochRewards::isPrizeDue() const
{
    const auto& epochs = client.user.epochRewardsData;
    return client.user.hasEpochRewardToClaim && epochs && epochs->previous_epoch;
}

bool PnlEpochRewards::isEarned(Tier tier) const
{
    // isPrizeDue has to come first, since it guards the access to previous_epoch. The server gives
    // the tier as a name, so kEpochTiers must have the same order as Tier: for Silver, the name at
    // index 1 is compared.
    return isPrizeDue() && client.user.epochRewardsData->previous_epoch->tier == kEpochTiers[size_t(tier)];
}

std::vector<ZelcorEpochRewardBundle> PnlEpochRewards::bundlesOf(Tier tier) const
{
    const auto& epochs = client.user.epochRewardsData;
    // Without data for the epoch in question the list is empty, so callers can treat "not
    // received" and "no bundles" alike.
    if (!epochs || (!isPrizeDue() && !epochs->current)) return {};
    const auto& bundles = isPrizeDue() ? epochs->previous_epoch->bundles : epochs->current->bundles;
    if (!bundles) return {};
    return vectorOf(memberOfTier(*bundles, size_t(tier)));
}

/// Returns the houses in this place: of the previous epoch while its prize can be claimed, otherwise as they stand now.
std::vector<int> PnlEpochRewards::housesOf(Tier tier) const
{
    // If the previous epoch's prize is due but its houses were not sent, the present ranking below
    // is used.
    if (isPrizeDue() && client.user.epochRewardsData->previous_epoch->houses)
        return vectorOf(memberOfTier(*client.user.epochRewardsData->previous_epoch->houses, size_t(tier)));
    const std::vector<SenateGods> ranked = rankHouses(client.things.alliances);
    std::vector<int> gods;
    for (size_t place = 0; place < ranked.size(); ++place)
        if (tierOfPlace(place) == size_t(tier)) gods.push_back(toInt(ranked[place]));
    return gods;
}

void PnlEpochRewards::ShowRewardTiers()
{
    const std::string names[] = {Loc::ShopPanel::key_TierGold(), Loc::ShopPanel::key_TierSilver(),
                                 Loc::ShopPanel::key_TierBronze(), Loc::ShopPanel::key_TierStone()};
    // A due prize belongs to the epoch before: in epoch 5 the heading names epoch IV.
    const int epoch = client.user.CurrentEpoch() - (isPrizeDue() ? 1 : 0);
    heading.setText(fill(key_Rewards(), {ToRomanNumeral(epoch)}));
    QVariantList tiers;
    for (const Tier tier : allBetween(Tier::Gold, Tier::Stone)) {
        QVariantList gods;
        for (const int god : housesOf(tier)) gods << god;
        // A place can be opened if it has houses and bundles. While a prize is due, this is
        // further limited to the earned place; at other times the player can look at the others
        // too.
        const bool isOpen = !gods.isEmpty() && !bundlesOf(tier).empty() && (!isPrizeDue() || isEarned(tier));
        tiers << QVariantMap{
            {"name", Text(names[size_t(tier)])}, {"gods", gods}, {"isOpen", isOpen}, {"isEarned", isEarned(tier)}};
    }
    root.set("tiers", tiers);
    root.set("view", "tiers");
    ShouldShowBackButton(false);
}

void PnlEpochRewards::ShowBundleOptions(Tier tier)
{
    const std::string headings[] = {key_GoldTierRewards(), key_SilverTierRewards(), key_BronzeTierRewards(),
                                    key_StoneTierRewards()};
    const std::string descriptions[] = {key_EpochRewardGoldTierDesc(), key_EpochRewardSilverTierDesc(),
                                        key_EpochRewardBronzeTierDesc(), key_EpochRewardStoneTierDesc()};
    // This must be read before m_tier and "view" change below, as both still describe the view the
    // player comes from.
    const bool isReturning = tier == m_tier && root.value("view").toString() == "contents";
    m_tier = tier;
    heading.setText(headings[size_t(tier)]);
    const bool hasChoice = bundlesOf(tier).size() > 1;  // not in a world's last epoch
    root.set("tierText", descriptions[size_t(tier)] + (hasChoice ? " " + key_YouMayOnlySelectOneBundleToClaim() : ""));
    // After a look at a bundle's contents, the album still shows that bundle.
    if (!isReturning) {
        QVariantList bundles;
        for (const ZelcorEpochRewardBundle& bundle : bundlesOf(tier)) bundles << pictureOf(bundle);
        root.set("bundles", bundles);
        // The bundles of a newly opened tier start with the first one, whatever the album showed
        // before.
        m_album.ScrollToTargetIndex(0, /*instant=*/true);
    }
    root.set("view", "bundles");
    SetBackButtonListener([this] { ShowRewardTiers(); });
}

void PnlEpochRewards::ShowBundleContents(size_t index)
{
    const auto bundles = bundlesOf(m_tier);
    // This covers a tier without bundles when show() asks for the first one. A negative number
    // from the page has become a huge size_t and is refused here too.
    if (index >= bundles.size()) return;
    const ZelcorEpochRewardBundle& bundle = bundles[index];
    heading.setText(escaped(nameOf(bundle)));
    root.set("contents", bundlePrizesOf(ui::rewardOf(bundle), client.user.researches));
    m_claim.setText(isEarned(m_tier) ? key_ClaimBundle() : key_NoBundleToClaim());
    m_claim.enable(isEarned(m_tier));
    // The lambda holds its own copy of the bundle, since `bundles` ends with this method and the
    // click comes later.
    m_claim.onClick([this, bundle] { askToClaim(bundle); });
    root.set("view", "contents");
    SetBackButtonListener([this] { ShowBundleOptions(m_tier); });
}

void PnlEpochRewards::askToClaim(const ZelcorEpochRewardBundle& bundle)
{
    // The name is escaped before it is highlighted; in the reverse order the markup of the
    // highlight would be escaped as well.
    const std::string name = HighlightText(escaped(nameOf(bundle)));
    ui::CreateQuestionPanel(*this, {.heading = key_Confirm(),
                                    .message = fill(key_ClaimBundleConfirmationMessage(), {name}),
                                    .answers = {{key_Claim(), [this, bundle] { claim(bundle); }}, {key_Cancel()}}});
}

void PnlEpochRewards::claim(const ZelcorEpochRewardBundle& bundle)
{
    m_claim.setSent();
    // The player sees the prize even if this panel has closed meanwhile.
    const auto onAnswer = [this, panel = lifetime.watch(), &canvas = canvas, bundle](bool isGranted) {
        if (!panel.isOver()) m_claim.setSent(false);
        // After a refusal the contents stay in view and the button is released, so the player can
        // try again.
        if (!isGranted) return;
        if (!panel.isOver()) ShowRewardTiers();
        canvas.to<ui::ways::Store>().OpenRewardPanel(ui::rewardOf(bundle));
        // This panel was raised above all others when it opened, and would cover the reward.
        if (const auto* prize = canvas.find("pnlReward")) canvas.raise(*prize);
    };
    // The answer is not bound to the life of this panel; that is why onAnswer has to watch it.
    claimEpochBundle(client, bundle.bundleID, Lifetime::forever(), onAnswer);
}
