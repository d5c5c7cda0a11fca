// The result screen of a battle.

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/battle/ClientBattles.h"
#include "client/city/CityRecords.h"
#include "client/city/ShardHandling.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/GameTick.h"
#include "engine/AudioManager.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Warehouse.h"
#include "model/rules/Invasions.h"
#include "model/rules/TutorialStages.h"
#include "screens/battle/BattleRewards.h"
#include "screens/battle/PnlBattleMap.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"

namespace {

/// Adds the entries, which appear one after the other after `delay`.
void showEntries(const ui::Item& panel, const std::vector<BattleEndEntry>& entries, ui::Seconds delay)
{
    const ui::Group inlay(panel, "inlay");
    for (const BattleEndEntry& entry : entries) {
        const ui::Item item = inlay.add();
        item.set("sprite", entry.sprite);
        item.set("amount", entry.amount);
        item.set("description", entry.description);
        item.set("banner", entry.banner);
        item.set("hint", entry.hint);
        item.after(delay, [item] {
            item.tween("opacity", 1, 0.5s);
            item.tween("scale", 1, 0.5s, {}, QEasingCurve::OutBack);
        });
        delay += 0.06s;
    }
}

/// Lets the banner and the emblem appear first, and the rest after `delay`.
void animateVictory(const ui::Item& end, ui::Seconds delay)
{
    const ui::Item centre(end, "center");
    const ui::Item banner(end, "imgBarTop");
    const ui::Item subHeading(banner, "txtSubHeading");
    const ui::Item emblem(end, "imgHeading");
    for (const ui::Item& late : {centre, subHeading}) {
        late.set("opacity", 0);
        late.after(delay, [late] { late.tween("opacity", 1, 0.2s); });
    }
    emblem.set("scale", 0.5);
    emblem.tween("scale", 1.5, 0.4s, [emblem] { emblem.tween("scale", 1, 0.2s); });
    banner.set("opacity", 0);
    banner.tween("opacity", 1, 0.6s);
}

/// Returns whether the server has ended the battle before it knew of any troops, because the player was away for too
/// long. This happens when the player's computer sleeps, for example.
bool wasAwayForTooLong(const ClientBattles& battles)
{
    const auto& tacticals = battles.result()->tacticals;  // the player's inputs that the server knows
    return tacticals && tacticals->empty() && battles.currentBattle()->firstTroopPlaced();
}

}

/// Explains why there are no rewards, or not all of them.
std::string PnlBattleMap::explainMissingRewards(const BattleRewards& rewards, bool isVictory,
                                                bool hasDefeatedTroops) const
{
    using namespace Loc::Battles;
    const DoBattle_ReturnData& result = *m_battles.result();
    const BattleCostTypes enemy = m_battles.prebattleEnemyType();
    const bool wasInvasion = enemy == BattleCostTypes::EmpireArmy;
    const bool wasHut = enemy == BattleCostTypes::BarbHut;
    if (wasAwayForTooLong(m_battles)) return key_AwayForTooLong();
    if (rewards.wasForumFull) return Loc::General::key_UnableToStoreSomeRewardsForumAtCapacity();
    const bool wasRaidForPoints =
        result.attackerWins && enemy == BattleCostTypes::PlayerForum &&
        m_battles.currentSetupLegion().cityTargetPrize == CityAttackPrizeTypes::ImperialPoints;
    if (wasRaidForPoints && !isReplay() && roomForImperialPoints(client.user.playerNow()) < 1)
        return Loc::General::key_AtImperialPointCap();
    const bool paysCoins = isVictory && (wasInvasion || wasHut);
    if (paysCoins && !isReplay() && roomForCoins(client.user) < 1) return Loc::General::key_AtCoinCap();
    if (wasInvasion && isVictory && result.gloryReward < 1) return key_GloryForTheLast();
    return rewards.items.empty() ? explainNoRewards(isVictory, hasDefeatedTroops) : "";
}

std::string PnlBattleMap::explainNoRewards(bool isVictory, bool hasDefeatedTroops) const
{
    using namespace Loc::Battles;
    const DoBattle_ReturnData& result = *m_battles.result();
    const battle::SBattles& battle = *m_battles.currentBattle();
    const BattleCostTypes enemy = m_battles.prebattleEnemyType();
    if (const auto* army = findInvasion(client.things.places, m_battles.invasionID()))
        return fill(key_OnlyVictoriesCount(),
                    {std::to_string(countVictoriesLeft(army->StartingNumberArmies, army->NumberArmies))});
    if (enemy == BattleCostTypes::EmpireArmy) return Loc::General::key_None();
    if (isTutorialBattle() && findTutorialPrize(client.user.tutorial.CurrentTutorialState))
        return Loc::FTUE::key_PrizeInTheCity();
    // The attack may have ended during the battle.
    const Shard* city = client.shards.playingShard();
    const bool isOnTheWayToPrize = !isReplay() && enemy != BattleCostTypes::PlayerForum && !m_battles.isDefence() &&
                                   city && canStrikeForum(client.user, *city, client.gameTick.getCurrentGameTick());
    if (isVictory) return isOnTheWayToPrize ? key_PrizeIsInTheForum() : Loc::General::key_None();
    const bool wasAbandoned = !battle.firstTroopPlaced() && !m_battles.isDefence() && !m_battles.cityWatchBattle();
    if (!isReplay() && result.kickFromShard)
        return (wasAbandoned ? Loc::Reports::key_BattleBrokenOff() + "\n" : "") + Loc::EmpireMap::key_AttackEndedBody();
    if (wasAbandoned) return Loc::Reports::key_BattleBrokenOff();
    std::string hints = battle.areOutOfAmmunition() ? key_ArrowsAreSpent() : "";
    if (enemy == BattleCostTypes::BarbHut && !isReplay() && hasDefeatedTroops)
        addPart(hints, "\n", key_FallenStayFallen());
    return hints.empty() ? Loc::General::key_None() : hints;
}

/// Hides the controls of the battle, and closes panels that would cover the result.
void PnlBattleMap::putAwayControls()
{
    for (const char* name : {"PnlSettings", "BehaviourTooltipFloat"})
        if (auto* panel = canvas.find(name)) panel->FadeAwayAndDestroyPanel();
    canvas.SetCinematicModeOn(false);
    m_troops.select({});
    m_powers.DeselectTacticalPowers();
    m_view->showsDeploymentArea = false;
    m_flyingPoints.clear();
    m_main.tween("opacity", 0, 0.3s);
}

/// Returns what the player has paid, after a title; empty for a replay.
std::string PnlBattleMap::priceOfBattle() const
{
    if (isReplay()) return {};
    // If the server has ended the battle because the player was away, it knew of no cohorts and charged only for the
    // legate.
    const int coins = wasAwayForTooLong(m_battles) ? m_battles.price().min : m_battles.getCurrentCost();
    std::string price;
    for (const auto& [commodity, amount] :
         {std::pair(Commodities::fakeCoin, coins), {Commodities::fakeImperialPoints, m_battles.attackIPCost()}})
        if (amount > 0) price += "   <b>-" + ui::exactAmountWithIcon(commodity, amount) + "</b>";
    return price.empty() ? price : Loc::Tooltips::key_BattleUIBattleCostTitle() + price;
}

void PnlBattleMap::setUpResultButtons()
{
    const Button leave(m_end, "center/imgBarBottom/btnReturn");
    leave.setText(Loc::Battles::key_Return());
    leave.setHint(Loc::Tooltips::key_BattleUICloseBattleTitle());
    leave.onClick([this] { m_battles.leave(); });
    leave.focus(Qt::TabFocusReason);  // so that Enter leaves the battle
    const Button replay(m_end, "center/imgBarBottom/btnReplay");
    replay.show(isReplay());
    replay.setText(Loc::Battles::key_Replay());
    replay.onClick([this] { openBattleReport(client, m_battles.reportID(), client.scenes.battle().cameFromShard); });
}

void PnlBattleMap::ShowBattleResult()
{
    const DoBattle_ReturnData& result = *m_battles.result();
    const bool isVictory = m_battles.isVictory(result);
    putAwayControls();
    canvas.audio.PlaySoundEffect(isVictory ? engine::SoundEffectTypes::SuccessfulBattle
                                           : engine::SoundEffectTypes::FailedBattle);

    using namespace Loc::Battles;
    m_end.show();
    m_end.set("isVictory", isVictory);
    const Item centre(m_end, "center");
    const Item rewardsPanel(centre, "RewardsPanel");
    const Item fallenPanel(centre, "AttackerCasualtiesPanel");  // the player's troops, also in a defence
    const Item defeatedPanel(centre, "DefenderCasualtiesPanel");
    const Label heading(m_end, "imgBarTop/txtHeading");
    const Label subHeading(m_end, "imgBarTop/txtSubHeading");
    // Also true after a defeat by the barbarians beside a newcomer's forum, who leave the city in any case.
    const bool isEnemyGone = result.defeatedEntityID > 0;
    if (isVictory) heading.setText(key_Victory());
    else if (!isEnemyGone && !m_battles.isDefence()) heading.setText(key_TheEnemyStillStands());
    else heading.setText(key_Defeat());
    subHeading.setText(isVictory ? desc_BattleVictory() : "");
    rewardsPanel.set("heading", key_Rewards());
    fallenPanel.set("heading", key_Casualties());
    defeatedPanel.set("heading", key_EnemiesDefeated());
    m_end.set("emptyText", Loc::General::key_None());

    const BattleRewards rewards = rewardsOf(result);
    const bool wasAway = wasAwayForTooLong(m_battles);
    rewardsPanel.set("cost", priceOfBattle());
    auto fallen = wasAway ? std::vector<BattleEndEntry>() : lossesOf(m_battles.map.attackerResults);
    auto defeated = wasAway ? std::vector<BattleEndEntry>() : lossesOf(m_battles.map.defenderResults);
    if (m_battles.isDefence()) std::swap(fallen, defeated);  // the player is the defender
    Label(rewardsPanel, "txtNoRewards").setText(explainMissingRewards(rewards, isVictory, !defeated.empty()));
    fallenPanel.set("isEmpty", fallen.empty());
    defeatedPanel.set("isEmpty", defeated.empty());
    const bool wasInvasion = m_battles.prebattleEnemyType() == BattleCostTypes::EmpireArmy;
    const bool hasPlacedTroops = !wasAway && m_battles.currentBattle()->firstTroopPlaced();
    // An attack on another player counts even if no troops were placed, as it kept the legion or fort locked.
    const bool countsAsDefeat =
        !isVictory && !wasInvasion && !isEnemyGone && (m_battles.isAgainstPlayer() || hasPlacedTroops);
    if (const int increase = m_battles.priceOfDefeat(); countsAsDefeat && increase > 0 && !isReplay())
        subHeading.setText(fill(key_NextAttackCostsMore(), {ui::exactAmountWithIcon(Commodities::fakeCoin, increase)}));

    const ui::Seconds rewardsDelay = isVictory ? 1.1s : 0s;
    if (isVictory) animateVictory(m_end, rewardsDelay);
    showEntries(rewardsPanel, rewards.items, rewardsDelay + 0.1s);
    showEntries(fallenPanel, fallen, rewardsDelay + 0.3s);
    showEntries(defeatedPanel, defeated, rewardsDelay + 0.5s);
    setUpResultButtons();
}
