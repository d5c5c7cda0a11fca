/*
 * Opens the panels for special occasions: the end of a world, rewards, purchases, new regions and
 * invited friends. Most functions fill a ui::Reward and pass it to pnlReward; those that need an
 * answer first do so in its callback. watchOccasions() connects them to the running game. Its
 * Watch remembers the player, the world and the regions from earlier notices, so that a panel
 * appears on a change and not with every notice.
 */
#include "screens/store/Occasions.h"

#include "client/Client.h"
#include "client/Notices.h"
#include "client/account/AccountSession.h"
#include "client/account/Invitations.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/store/AccountGifts.h"
#include "client/store/CardCollection.h"
#include "engine/AudioManager.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/store/PnlInvitePopup.h"
#include "screens/store/Prizes.h"
#include "screens/store/pnlReward.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Login.h"

#include <set>

using namespace Loc::General;

namespace {

/// The first bundle for the place that his house has taken: that is what a world's end brings.
ui::Reward lastPrize(const ClientUserData& user)
{
    const auto& epochs = user.epochRewardsData;
    const auto* previous = epochs && epochs->previous_epoch ? &*epochs->previous_epoch : nullptr;
    // An empty reward stands for no prize, so callers needn't check for missing data themselves.
    // Positions start at 1.
    if (!previous || !previous->bundles || previous->position < 1) return {};
    const ZelcorEpochBundlesData& bundles = *previous->bundles;
    // Places 1 to 3 have bundles of their own, and all from 4 on share `stone`.
    const auto& tier = previous->position == 1   ? bundles.gold
                       : previous->position == 2 ? bundles.silver
                       : previous->position == 3 ? bundles.bronze
                                                 : bundles.stone;
    return tier && !tier->empty() ? rewardOf(tier->front()) : ui::Reward();
}

std::string coloured(SenateGods house)
{
    // A factor of 150 divides the brightness by 1.5, so a value of 240 becomes 160. name() returns
    // the colour in the form #rrggbb that the tag needs.
    const std::string colour = ui::GetGodColor(house).darker(150).name().toStdString();
    return "<color=" + colour + "><b>" + getHouseNameFull(house) + "</b></color>";
}

void show(ui::UICanvasManager& canvas, const ui::Reward& reward) { pnlReward::show(canvas, reward); }

void protectPurchase(ui::UICanvasManager& canvas)
{
    // Only guests are asked to register, so callers can call this after any purchase.
    if (!canvas.client.user.IsGuestAccount) return;
    const auto toForm = [&canvas] {
        canvas.to<ui::ways::Store>().OpenShopPanel(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption, {},
                                                   {});
    };
    ui::CreateQuestionPanel(canvas, {.heading = key_ProtectYourPurchase(),
                                     .message = key_ProtectYourPurchaseMessage(),
                                     .answers = {{key_Register(), toForm}, {key_Close()}}});
}

}

void showWorldEnd(ui::UICanvasManager& canvas, bool hasExit)
{
    askEpochDetails(canvas.client, Lifetime::forever(), [&canvas, hasExit](bool isThere) {
        if (!isThere) return;
        // Watch::lookAtWorld() reads this flag too. Once it is set, the world no longer counts as
        // running for this player.
        canvas.client.user.isWorldEnded = true;
        canvas.client.cardCollection.refresh();  // the last prize is his now
        const auto& previous = canvas.client.user.epochRewardsData->previous_epoch;
        const int house = previous ? previous->house : -1;
        // The valid houses are 0 up to the one before `none`, and -1 stands for no data. When this
        // is true, `previous` has a value, which the text below relies on.
        const bool hasHouse = house >= 0 && house < toInt(SenateGods::none);
        ui::Reward reward = hasHouse ? lastPrize(canvas.client.user) : ui::Reward();
        reward.advisor = AdvType::sntr;
        reward.heading = key_WorldEndPanelHeading();
        reward.text = key_WorldEndPanelContent();
        if (hasHouse)
            reward.text += "\n\n" + fill(key_YouWereAMemberOfHOUSEX(), {coloured(SenateGods(house))}) + " " +
                           GetWhichFinishedX(previous->position) + " " + key_ToCelebrateYourTriumphYouWereAwarded();
        reward.text += " " + key_WorldEndPanelTip();
        reward.closing = key_WorldEndPanelContent2();
        reward.button = key_JoinANewWorld();
        reward.deed = [&canvas] { canvas.to<ui::ways::Login>().SwitchWorlds(); };
        reward.hasExit = hasExit;
        show(canvas, reward);
    });
}

void showEndOfWorldRewards(ui::UICanvasManager& canvas)
{
    // The answer isn't needed here: without data lastPrize() returns an empty reward, and no panel
    // opens.
    askEpochDetails(canvas.client, Lifetime::forever(), [&canvas](bool) {
        ui::Reward reward = lastPrize(canvas.client.user);
        canvas.client.user.hasEpochRewardToClaim = false;
        canvas.client.cardCollection.refresh();
        if (reward.goods.empty() && reward.cards.empty() && reward.packs.empty() && reward.toppers.empty()) return;
        reward.advisor = AdvType::milt;
        reward.heading = key_EpochRewards();
        show(canvas, reward);
    });
}

void showRegistrationRewards(ui::UICanvasManager& canvas, bool wasGuest)
{
    using enum CardPacksEnum;
    ui::Reward reward;
    reward.advisor = AdvType::sntr;
    // Both cases come to five packs: one of each kind for a former guest, or five of the same
    // kind.
    if (wasGuest) reward.packs = {{Random, 1}, {Premium, 1}, {SuperRandom, 1}, {UltimateRandom, 1}, {Military, 1}};
    else reward.packs = {{Random, 5}};
    reward.closing = key_RegisterBelowCardsText();  // he has won nothing yet
    show(canvas, reward);
}

void showPurchase(ui::UICanvasManager& canvas, int32_t aurei)
{
    const std::string here = Loc::Extras::key_HereLinkText();
    std::string words = key_VevovoPurchaseSuccessMessage();
    // The last match is taken, as the word may also occur earlier in the sentence. If it is
    // missing, the message stays without a link. An empty word has to be excluded, because rfind()
    // would find it at the end of the text.
    if (const size_t at = words.rfind(here); at != words.npos && !here.empty())
        words.replace(at, here.size(), "<color=#24506e><u><link=\"BugReport\">" + here + "</link></u></color>");
    ui::Reward reward;
    reward.heading = key_PurchaseSuccessful();
    reward.closing = words;
    reward.goods = {{Commodities::fakeVavurod, aurei}};
    reward.button = key_Ok();
    reward.then = [&canvas] { protectPurchase(canvas); };
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::VevovoPurchaseSuccessfulPanelPopup);
    show(canvas, reward);
}

void greetInRegion(ui::UICanvasManager& canvas, ProvinceZones zone)
{
    const RegionWelcome welcome = welcomeTo(zone);
    // Not every zone has a welcome. An empty heading means that there is none.
    if (welcome.heading.empty()) return;
    ui::Reward reward;
    reward.advisor = AdvType::milt;
    reward.heading = welcome.heading;
    reward.button = key_EnterRegion();
    if (zone == ProvinceZones::region1Homeland) reward.then = [&canvas] { ui::ShowGameFeedbackPanel(canvas); };
    pnlReward::show(canvas, reward, welcome);
}

void tellAboutFriends(ui::UICanvasManager& canvas)
{
    // Used in two ways: at once if no friend has joined, otherwise handed to the panel that names
    // the friends.
    const auto claim = [&canvas] { canvas.to<ui::ways::Store>().OpenYouHaveFreeVavurodPanel(); };
    askJoinedFriends(canvas.client, Lifetime::forever(), [&canvas, claim](const std::vector<std::string>& names) {
        if (names.empty()) claim();
        else canvas.to<ui::ways::Store>().OpenYourFriendHasJoinedPanel(names, claim);
    });
}

void tellAboutInviter(ui::UICanvasManager& canvas)
{
    askInviter(canvas.client, Lifetime::forever(), [&canvas](const std::string& name) {
        canvas.to<ui::ways::Store>().OpenInviterNameWelcomesYouPanel(name);
    });
}

// ---- What happens while he plays

namespace {

// Compares each notice with what was seen before. Both listeners share m_player and m_regions:
// lookAtWorld() prepares them for a player without cities, and lookAtHome() keeps them up to date
// afterwards.
class Watch : public QObject {
public:
    explicit Watch(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas), m_client(canvas.client)
    {
        m_client.notices.listen(Topic::Empire, m_lifetime, [this] { lookAtWorld(); });
        m_client.notices.listen(Topic::CityShown, m_lifetime, [this] { lookAtHome(); });
    }

private:
    void lookAtWorld()
    {
        const bool isHere = m_client.user.userID > 0;
        const bool hasEnded = m_client.user.isWorldEnded;
        // The end is shown only to a player who was seen here while the world was running. Player
        // 7 sets m_runningFor to 7; the notice of the end then opens the panel and resets it to 0,
        // so the next notice doesn't open it again. Whoever logs in to a world that has already
        // ended sees nothing from here.
        if (isHere && hasEnded && m_runningFor == m_client.user.userID) showWorldEnd(m_canvas, false);
        m_runningFor = isHere && !hasEnded ? m_client.user.userID : 0;
        // Only a player who is new to this watch and has no city goes on. Storing him now makes
        // lookAtHome() greet him in his first city. A player who already has cities isn't stored
        // here, so his first visit home only records his regions.
        if (!isHere || m_player == player() || !m_client.user.cities.getUserShardIDs().empty()) return;
        m_player = player();
        m_regions.clear();
        for (const PlayerCityData& lost : m_client.user.cities.getLostCityInfo())  // he knows his way there
            m_regions.insert(regionOf(ShardIdentifier::getType(lost.lostShardID)));
    }

    // The same account in another world counts as another player.
    std::pair<int64_t, int64_t> player() const { return {m_client.user.profileAccountID, m_client.user.worldID}; }

    /// Whoever comes from the newcomers' island, or moves to where none of his cities lay, is greeted there.
    void lookAtHome()
    {
        const ClientUserData& user = m_client.user;
        const Shard* city = m_client.shards.playingShard();
        // Visits to the cities of others neither greet nor change what is remembered.
        if (!city || !user.cities.isUserShard(city->ShardID)) return;
        std::set<ProvinceZones> regions;
        for (const int64_t shardID : user.cities.getUserShardIDs())
            regions.insert(regionOf(ShardIdentifier::getType(shardID)));
        const ProvinceZones here = regionOf(ShardIdentifier::getType(city->ShardID));
        // The exchange stores the current player in any case, but only one who was stored before
        // can be greeted. This has to come before m_regions is replaced, because the new set
        // already contains this region. If his cities lay in region A and he now opens one in B, B
        // is missing from the old set and he is greeted.
        const bool isNew = std::exchange(m_player, player()) == player() && !m_regions.contains(here);
        m_regions = std::move(regions);
        if (isNew) greetInRegion(m_canvas, here);
    }

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    int64_t m_runningFor = 0;  // the player who saw this world alive
    std::pair<int64_t, int64_t> m_player;
    // Where his cities lay at the last look, or where he lost them.
    std::set<ProvinceZones> m_regions;
    // Declared last and therefore destroyed first, before the members that the listeners use.
    Lifetime m_lifetime;
};

}

void watchOccasions(ui::UICanvasManager& canvas)
{
    new Watch(canvas);  // it ends with the canvas
    canvas.client.session.purchased = [&canvas](int32_t aurei) { showPurchase(canvas, aurei); };
}
