#include "screens/store/CardPlay.h"

#include "base/Texts.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "client/scenes/SceneUpdater.h"
#include "client/store/CardCollection.h"
#include "client/world/ServerClock.h"
#include "loc/CardTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Rewards.h"
#include "model/actions/PlayCard.h"
#include "ui/CardLooks.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/Losses.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"

using namespace Loc::General;
using enum ErrorCodes;

namespace {

PlayCardParams requestFor(Cards card)
{
    // Otherwise check() refuses a card that replaces one in play.
    return {.cardType = card, .playMode = CardPlayModes::replace};
}

/// Returns the message to show once a card is played: what the player has received, or what the card does from
/// then on. Call it before the card is played, as it computes what the player will receive.
std::string describeResult(Client& client, Cards card)
{
    const Shard* city = client.shards.playingShard();
    if (const auto filling = city ? PlayCard::previewFilling(*city, client.user.playerNow(), card) : std::nullopt)
        return "+" + ui::amountWithIcon(filling->commodity, filling->after - filling->before);
    const CardDefinitionData& played = *getCardDefinition(card);
    return headingOf(played) + "\n" + ui::describe(played, client.user.researches);
}

/// Explains why the card would have no effect in the city on the screen. Empty if it has one.
std::string whyNoEffect(const Client& client, Cards card)
{
    const Shard* city = client.shards.playingShard();
    if (!city) return {};
    switch (PlayCard::findLack(*city, client.user, client.deeds.moment(), card)) {
    case PlayCard::Lack::Store: return whyNoStorage(getCardDefinition(card)->commodity);
    case PlayCard::Lack::Producers: return Loc::Error::key_CardNeedsMakers();
    case PlayCard::Lack::Collectors: return Loc::Error::key_CardNeedsCollectors();
    case PlayCard::Lack::CollectorsInTime: return Loc::Error::key_CardNeedsCollectorsInTime();
    case PlayCard::Lack::BerthInTime: return Loc::Error::key_CardNeedsBerthInTime();
    case PlayCard::Lack::WayOffIsland: return Loc::Error::key_CardNeedsItaly();
    case PlayCard::Lack::BuildTeams: return Loc::Error::key_CardNeedsBuildTeams();
    case PlayCard::Lack::ResearchPoints: return Loc::Error::key_CardNeedsResearchPoints();
    case PlayCard::Lack::Weapon: return Loc::Error::key_CardNeedsWeapon();
    case PlayCard::Lack::UnlockedBuilding: return explainRefusal(ERROR_CODE_BUILDING_DONATE__NEEDS_TO_BE_UNLOCKED);
    default: return {};
    }
}

/// Returns the card in play that conflicts with a new one in the city on the screen.
std::optional<PlayCard::InPlay> findInPlay(const Client& client, Cards card)
{
    const Shard* city = client.shards.playingShard();
    return city ? PlayCard::findInPlay(*city, client.user, client.deeds.moment(), card) : std::nullopt;
}

/// Asks whether to play a card although another one is in play. Shows both, and whether the new one replaces, prolongs
/// or waits for the other.
void askAboutCardInPlay(ui::UICanvasManager& canvas, Cards card, const PlayCard::InPlay& inPlay,
                        const std::function<void(CardPlayModes)>& play)
{
    const bool isReplaced = inPlay.outcome == ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD;
    const bool isQueued = inPlay.outcome == ERROR_CODE__PLAY_CARD__WILL_QUEUE_INPLAY_CARD;
    std::string message = Loc::Error::key_CardWillExtendInPlayCard();
    // For the picture between the two cards: forceTimeExtend = the new one prolongs the other, replace = replaces it,
    // defaultMode = waits for its end.
    CardPlayModes shownMode = CardPlayModes::forceTimeExtend;
    if (isReplaced) {
        message = Loc::Error::key_CardWillReplaceInplayCard();
        addPart(message, "\n\n", whyNoEffect(canvas.client, card));
        shownMode = CardPlayModes::replace;
    } else if (isQueued) {
        message = Loc::Error::key_CardWillQueueInplayCard();
        shownMode = CardPlayModes::defaultMode;
    }
    // The server only has to know whether to replace the card. It decides by itself between prolonging and queueing.
    const CardPlayModes sentMode = isReplaced ? CardPlayModes::replace : CardPlayModes::defaultMode;
    // A neighbour may have played another card for the city since. The player hasn't agreed to replace that one.
    const auto playOrAskAgain = [&canvas, card, asked = inPlay.card, play, sentMode] {
        const auto current = findInPlay(canvas.client, card);
        if (current && current->card != asked) askAboutCardInPlay(canvas, card, *current, play);
        else play(sentMode);
    };
    auto& question = ui::CreateQuestionPanel(
        canvas,
        {.heading = key_PlayCardNotification(),
         .message = message,
         .answers = {{.text = key_PlayCard(), .action = playOrAskAgain, .isDangerous = isReplaced}, {key_Cancel()}},
         .advisor = AdvType::sntr});
    const DateTime end = canvas.client.serverClock.getCurrentSystemTime() + inPlay.timeLeft;
    question.ShowReplaceExtendCardContWithCards(
        cardRow(*getCardDefinition(card)), cardRow(*getCardDefinition(inPlay.card)), shownMode,
        [&clock = canvas.client.serverClock, end] { return clock.secondsUntil(end); });
}

}

void askAndPlay(ui::UICanvasManager& canvas, Cards card, const Lifetime& owner, std::function<void(bool isPlayed)> then)
{
    Client& client = canvas.client;
    const Shard* city = client.shards.playingShard();
    if (!city || client.cardCollection.GetCardCount(card) < 1) return;
    // The card is played even if the panel closes meanwhile. In that case `then` isn't called.
    const auto playAs = [&canvas, card, then = owner.guard(std::move(then))](CardPlayModes mode) {
        const auto showResult = [&canvas, result = describeResult(canvas.client, card), then](bool isPlayed) {
            // The message would cover the tutorial's advisor.
            if (isPlayed && !canvas.client.guide().isPresent()) ui::ShowNote(canvas, result, ui::NotePlace::Bottom);
            then(isPlayed);
        };
        canvas.client.cardCollection.PlayCard(card, mode, Lifetime::forever(), showResult);
    };
    const ui::Action play = [playAs] { playAs(CardPlayModes::defaultMode); };
    if (client.guide().isPresent()) return play();                             // the tutorial asks for this card
    if (client.check<PlayCard>(requestFor(card)) != kAccepted) return play();  // shows why the card isn't allowed
    const auto inPlay = findInPlay(client, card);
    const auto loss = PlayCard::findLoss(*city, client.user.playerNow(), card);
    const int64_t lostSeconds = PlayCard::findLostTime(*city, client.user, client.deeds.moment(), card);
    const std::string lackOfEffect = whyNoEffect(client, card);
    if (inPlay) askAboutCardInPlay(canvas, card, *inPlay, playAs);
    else if (!lackOfEffect.empty())
        ui::CreateQuestionPanel(canvas,
                                {key_PlayCardNotification(),
                                 lackOfEffect,
                                 {{.text = key_PlayCard(), .action = play, .isDangerous = true}, {key_Cancel()}},
                                 AdvType::sntr});
    else if (loss)
        ui::CreateQuestionPanel(canvas, ui::questionAboutLostGoods(key_WarningAboutLossOfCardReward(), {*loss}, play));
    else if (lostSeconds > 0)
        ui::CreateQuestionPanel(canvas, ui::questionAboutLoss(Loc::Rewards::key_WarningAboutLossOfCardTime(),
                                                              FormatTimeFromSeconds(lostSeconds, kInSentence), play));
    else play();
}

std::string whyNotPlayed(ui::UICanvasManager& canvas, Cards card)
{
    Client& client = canvas.client;
    const Shard* city = client.shards.playingShard();
    const auto filling = city ? PlayCard::previewFilling(*city, client.user.playerNow(), card) : std::nullopt;
    if (filling && filling->before >= filling->cap) {
        if (filling->commodity == Commodities::fakeCommandPoints)
            return Loc::Error::key_NoSpaceForCardsReward_CommandPoints();
        if (filling->commodity == Commodities::fakeTacticalPoints)
            return Loc::Error::key_NoSpaceForCardsReward_Tactical();
    }
    if (const auto* definition = getCardDefinition(card))
        if (const std::string lock = lockReason(canvas, *definition); !lock.empty()) return lock;
    // Without a store, "there is no room" would be misleading.
    if (filling && filling->cap < 1) return whyNoStorage(filling->commodity);
    return client.explain<PlayCard>(requestFor(card));
}

std::string explainRequiredRank(const Client& client, const CardDefinitionData& card)
{
    return client.user.rank < card.minimumRank ? fill(key_RankRequiredCard(), {std::to_string(card.minimumRank)}) : "";
}

std::string lockReason(ui::UICanvasManager& canvas, const CardDefinitionData& card)
{
    if (std::string rank = explainRequiredRank(canvas.client, card); !rank.empty()) return rank;
    if (card.affectsShards && canvas.client.scenes.IsInEmpireScene()) return key_CardCantBePlayedInLocation();
    switch (canvas.client.check<PlayCard>(requestFor(card.cardType))) {
    case ERROR_CODE__PLAY_CARD__INVALID_USER_FOR_SHARD:
    case ERROR_CODE__PLAY_CARD__CANT_PLAY_CARDS_ON_THIS_SHARD:
    case ERROR_CODE__PLAY_CARD__WRONG_COMMODITY_CARD:
    case ERROR_CODE_GENERIC_INVALID_SHARD: return key_CardCantBePlayedInLocation();
    default: return {};
    }
}
