/*
 * Shows the player's own profile and carries out the rise to the next rank. SetPlayerInfo() draws
 * everything again from the client's data when one of the watched topics changes, and ends with
 * CanRankUpTest() for the progress bar and the rank button. A press on that button goes to
 * askAndRankUp(), which may first ask about goods that would be lost, and then to DoRankUp(),
 * which sends the action and opens the panel of gifts after a success. Leaving the senate also
 * passes through a question.
 */
#include "screens/profile/PnlPlayerInfoAndRankUp.h"

#include "client/Act.h"
#include "client/Guide.h"
#include "client/hud/TopBar.h"
#include "client/politics/PlayerSenate.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Rewards.h"
#include "loc/texts/Senate.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/PlanningPermissions.h"
#include "model/actions/RankUp.h"
#include "model/politics/Senator.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/RankUp.h"
#include "screens/profile/PnlRankUpUnlocks.h"
#include "screens/profile/ProfileFacts.h"
#include "screens/profile/RankUpRewardsPanel.h"
#include "screens/profile/SubPnlHallOfConquests.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/Losses.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;
using namespace Loc::Tooltips;

void PnlPlayerInfoAndRankUp::Init(Action goBack)
{
    keepClearOfSenatePanel(client, root);
    if (goBack) SetBackButtonListener([this, goBack = std::move(goBack)] { FadeAwayAndDestroyPanel(goBack); });
    btnRankUp.setHint(key_PlayerInfoRankUpButtonBody());
    btnRankUp.onPay([this] { askAndRankUp(); });
    btnRankRewards.setText(key_PlayerInfoUpcomingResearchButtonTitle());
    btnRankRewards.setHint(key_PlayerInfoUpcomingResearchButtonBody());
    btnRankRewards.onClick([this] {
        canvas.open<RankUpRewardsPanel>();
        DestroyPanel();
    });
    btnEditForumTopper.setText(key_PlayerInfoChangeTopperButtonTitle());
    btnEditForumTopper.setHint(key_PlayerInfoChangeTopperButtonBody());
    btnEditForumTopper.onClick([this] {
        canvas.open<SubPnlHallOfConquests>();
        DestroyPanel();
    });
    const auto& openEditor = canvas.to<ui::ways::Profile>().OpenShieldEditorPanel;
    // The editor opens above this panel and returns to it.
    const auto editSeal = [&openEditor] { openEditor(/*fromPanel=*/true); };
    // The seal can be edited only where an editor is available and the world is still running.
    const bool canEditSeal = openEditor && !client.user.isWorldEnded;
    btnEditSeal.show(canEditSeal);
    btnEditSeal.setText(key_EditSeal());
    btnEditSeal.setHint(key_PlayerInfoEditSealButtonBody());
    btnEditSeal.onClick(editSeal);
    btnResignSenate.setText(key_ResignFromSenate());
    btnResignSenate.onClick([this] { ResignFromSenate(); });
    // The seal itself is a second way to the editor. It gets an empty action when editing isn't
    // possible, to match the hidden button.
    m_seal.SetBtnListener(canEditSeal ? Action(editSeal) : Action());

    onChange({Topic::Balances, Topic::Account, Topic::Empire, Topic::Alliance, Topic::Senate},
             [this] { SetPlayerInfo(); });
    // The first drawing doesn't wait for the place in the ranking. That place is added by another
    // drawing when it is known.
    SetPlayerInfo();
    findPlaceInRanking(*this, client.user.userID, [this](int placeInRanking) {
        m_placeInRanking = placeInRanking;
        SetPlayerInfo();
    });
}

void PnlPlayerInfoAndRankUp::SetPlayerInfo()
{
    const ClientUserData& user = client.user;
    const auto ownSlot = client.shards.citizen(user.userID);
    // ownSlot may be empty, so it is tested before the statue is read. Without a slot hasTopper is
    // false, and the picture below falls back to the example without touching the slot.
    const bool hasTopper = ownSlot && isTopper(ownSlot->SR2_ForumTopper());
    constexpr auto kExample = ForumTopperIDs::shieldGold;  // shown while the forum has no statue
    btnEditForumTopper.show(ownSlot && !user.isWorldEnded);
    btnEditForumTopper.setSprite(ui::GetSpriteFromToppersSheet(hasTopper ? ownSlot->SR2_ForumTopper() : kExample));
    m_seal.UpdateToMySeal();
    m_seal.SetTxtAndSurroundRank(user.rank);
    m_seal.ShowLeaderIconFromShardResources(ownSlot);
    txtName.setText(escaped(user.m_userName));
    m_facts.setLines(profileFacts(
        *this,
        {.userID = user.userID, .numCities = user.cities.NumPlayerCities(), .placeInRanking = m_placeInRanking}));
    btnResignSenate.show(!user.isWorldEnded && client.senate.IsUserInSenateOrAntechamber());
    CanRankUpTest();  // updates the progress bar and the button to rank up
}

void PnlPlayerInfoAndRankUp::CanRankUpTest()
{
    const ClientUserData& user = client.user;
    // Both numbers go through the same conversion for display, so the text compares like with
    // like. The progress bar works from the user's data directly.
    const int stored = DisplayPrestigeValue(user.prestigeLevel);
    const int cost = DisplayPrestigeValue(getRankupPrestigeCost(user.rank));
    rankProgressBar.setFill(rankUpProgress(user));
    txtToNextLevel.setText(outOf(stored, cost));

    const bool isAllowedHere = canRankUpInLocation(user, client.deeds.moment());
    // This asks the rules of the action itself, so the sign that a new rank is due appears only
    // when the action would be accepted now. isAllowedHere covers just the limit of the region.
    root.set("isRankUpDue", !user.isWorldEnded && client.check<RankUp>({}) == kAccepted);
    rankProgressBar.show(isAllowedHere && !user.isWorldEnded);
    btnRankRewards.show(user.rank < GameSettings::MAXIMUM_RANK && !user.isWorldEnded);
    btnRankUp.show(!user.isWorldEnded);
    // The texts about a limit are named after the region to which the player has to move.
    if (isAllowedHere) btnRankUp.setText(key_RankUp());
    else if (user.rank >= GameSettings::MAXIMUM_RANK) btnRankUp.setText(key_MaxRankReached());
    else if (client.game.isOnFeedInWorld())
        btnRankUp.setText(fill(key_ProvinceLevelLimitedHomeland(), {std::to_string(user.rank)}));
    else btnRankUp.setText(fill(key_ProvinceLevelLimitedInnerEmpire(), {std::to_string(user.rank)}));
    // A player who has to leave the island sees that as the reason, whatever else may be missing,
    // since nothing else helps before the move. In other cases the action explains itself.
    const bool mustLeaveIsland = !isAllowedHere && client.game.isOnFeedInWorld();
    btnRankUp.setReason(mustLeaveIsland ? Loc::SuburbPanel::key_MoveToItalyFirst() : client.explain<RankUp>({}));
}

void PnlPlayerInfoAndRankUp::askAndRankUp()
{
    // Losses are worked out only for an action that would be accepted. If it is refused, the list
    // stays empty and DoRankUp() follows without a question about goods that wouldn't be lost.
    const auto losses =
        client.check<RankUp>({}) == kAccepted ? RankUp::findLosses(client.user.playerNow()) : std::vector<Loss>();
    const bool isGuided = client.guide().isPresent();  // the guide asks for the new rank, and no question interrupts it
    if (losses.empty() || isGuided) return DoRankUp();
    // One coin is the smallest gift, so this tests whether the city fund would take anything from
    // the player at the moment. The warning mentions the fund only if it would.
    const bool canSaveCoins = client.check<DonateDenariiToCityfund>({.amount = 1}) == kAccepted;
    const std::string warning = canSaveCoins ? Loc::Rewards::key_WarningAboutLossThatTheFundTakes()
                                             : Loc::Rewards::key_WarningAboutLossOfRankUpCoins();
    ui::CreateQuestionPanel(*this, ui::questionAboutLostGoods(warning, losses, [this] { DoRankUp(); }));
}

void PnlPlayerInfoAndRankUp::DoRankUp()
{
    const RankUpParams request{.thisShardID = client.game.PlayingShardID};
    // This is a copy, made before the action is sent, because client.user changes with the new
    // rank. On a rise from rank 4 to 5, the copy still has 4 when the answer comes, and
    // giftsBetween() can compare the two states.
    const Player playerBefore = client.user;
    // The player learns about the gifts even if this panel has closed meanwhile.
    const auto onAnswer = [this, panel = lifetime.watch(), &canvas = canvas,
                           playerBefore](const RankUp_ReturnData& reply) {
        // The panel may be gone by now, so its members are touched only inside this block. What
        // follows uses the captured canvas instead.
        if (!panel.isOver()) {
            // The button is released after a failure too, so that the player can try again.
            btnRankUp.setSent(false);
            SetPlayerInfo();
        }
        if (!reply.Success) return;
        const ClientUserData& user = canvas.client.user;
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::RankUp);
        canvas.client.guide().happened(GuideEvent::RankedUp, /*tile=*/{}, user.rank);
        canvas.open<PnlRankUpUnlocks>(user.rank, giftsBetween(playerBefore, user, reply.coinsAdded));
    };
    // The lifetime is unlimited so that closing the panel doesn't drop the answer. That is why
    // onAnswer has to check for the panel itself.
    btnRankUp.setSent(client.act<RankUp>(request, Lifetime::forever(), onAnswer));
}

void PnlPlayerInfoAndRankUp::ResignFromSenate()
{
    // The same action serves for a seat in the senate and for a place in the antechamber. Only the
    // message below differs.
    const auto leave = [this] { client.senate.DoSenateAction(SenateActions::Leave, lifetime); };
    std::string message = client.senate.IsUserInSenate() ? GetLeaveSenateMessage() : GetLeaveAntechamberMessage();
    // A player who leaves now can't return before the next action is allowed.
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // The extra line appears only if the next action lies in the future. With now at 15:00 and
    // next at 18:00 it gives a wait of three hours. If next is now or earlier, the message stays
    // as it is.
    if (const DateTime next = nextSenateAction(client.user); next > now)
        message += "\n" + fill(Loc::Senate::key_BackAtTheEarliest(), {timeUntil(next, now)});
    // Nothing is sent until the player chooses to leave. The answer to stay has no action.
    ui::CreateQuestionPanel(
        *this,
        {.message = message, .answers = {{.text = key_Leave(), .action = leave, .isDangerous = true}, {key_Stay()}}});
}
