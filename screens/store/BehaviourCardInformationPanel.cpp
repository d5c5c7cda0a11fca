/*
 * Shows one card with its effect and lets the player play it, either staying in the panel or
 * leaving it. Init() sets what doesn't change and subscribes to the topics that matter;
 * UpdateCard() then renews count, locks, reasons and effect after each change. play() refreshes
 * nothing itself and leaves that to the subscription.
 */
#include "screens/store/BehaviourCardInformationPanel.h"

#include "client/Act.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "model/actions/PlayCard.h"
#include "screens/store/CardPlay.h"
#include "ui/IconNames.h"

#include <cmath>

using namespace Loc::General;

void BehaviourCardInformationPanel::Init(Cards card)
{
    m_definition = getCardDefinition(card);
    // Leaves before the subscription, because UpdateCard() and the others use m_definition without
    // checking it.
    if (!m_definition) return DestroyPanel();
    openingOtherPanel = true;  // keeps the map blurred until this panel has faded away
    heading.setText(key_CardInfo());
    const CardRow row = cardRow(*m_definition, kNoCount, client.user.researches);
    m_card.show(row);
    Label(content, "txtName").setText(row.name);
    Label(content, "txtDescription").setText(row.hint);
    m_play.setText(key_PlayCard());
    m_playOnce.setText(key_PlayCardOnce());
    m_timeLeft.setSentence(fill(Loc::ShopPanel::key_WorksForAnother(), {ui::TimeLeft::kTime}));
    m_play.onPay([this] { play(AfterPlay::Stay); });
    m_playOnce.onPay([this] { play(AfterPlay::Close); });
    onChange({Topic::Cards, Topic::City, Topic::Balances, Topic::Research}, [this] { UpdateCard(); });
    UpdateCard();
}

void BehaviourCardInformationPanel::UpdateCard()
{
    const int count = client.cardCollection.GetCardCount(m_definition->cardType);
    // Closes the panel when the last card is gone, for instance after 1 became 0. A card that the
    // player never held can still be looked at, so a count of 0 from the start doesn't close it.
    if (count < 1 && m_wasHeld) return FadeAwayAndDestroyPanel();
    m_wasHeld |= count > 0;
    m_card.SetAmount(count > 0 ? count : kNoCount);
    const Text reason = whyNotPlayed(canvas, m_definition->cardType);
    m_card.lock(lockReason(canvas, *m_definition));
    m_play.setReason(reason);
    m_playOnce.setReason(reason);
    root.set("reason", reason);
    showEffect();
    m_play.show(count > 0);
    // With a single card this button would be no different: playing it brings the count to 0,
    // which closes the panel anyway.
    m_playOnce.show(count > 1);
}

void BehaviourCardInformationPanel::showEffect() const
{
    const Shard* city = client.shards.playingShard();
    if (!city) return;
    // An infinite cap is passed as an empty text, since there is no number to show.
    if (const auto filling = PlayCard::previewFilling(*city, client.user.playerNow(), m_definition->cardType))
        root.set("filling", QVariantMap{{"sprite", Text(ui::GetComIcon(filling->commodity))},
                                        {"before", Text(wholeNumber(filling->before))},
                                        {"after", Text(wholeNumber(filling->after))},
                                        {"cap", std::isinf(filling->cap) ? Text() : Text(wholeNumber(filling->cap))}});
    // The card in play may be another one, which this card would replace.
    const auto inPlay = PlayCard::findInPlay(*city, client.user, client.deeds.moment(), m_definition->cardType);
    // The time is shown only for this very card, and only if it is already running rather than
    // waiting for its use.
    const bool isRunning = inPlay && inPlay->card == m_definition->cardType && !waitsForUse(inPlay->timeLeft);
    // Turns the remaining time into an end on the server's clock; an empty DateTime stands for no
    // running card.
    m_timeLeft.setUntil(isRunning ? client.serverClock.getCurrentSystemTime() + inPlay->timeLeft : DateTime());
}

void BehaviourCardInformationPanel::play(AfterPlay afterPlay)
{
    // The callback uses this panel, so the request is bound to its lifetime.
    askAndPlay(canvas, m_definition->cardType, lifetime, [this, afterPlay](bool isPlayed) {
        // If the card wasn't played, the panel stays. UpdateCard() may have begun to close it
        // already, hence the last condition.
        if (afterPlay == AfterPlay::Close && isPlayed && !isPanelClosing()) FadeAwayAndDestroyPanel();
    });
}
