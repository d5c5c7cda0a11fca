/*
 * Shows the seven gods as cards and sends the player's orders to activate, deactivate or bribe
 * them. UpdateOnce() rebuilds all that is shown after a notice about the senate, research or
 * balances: cardOf() describes one god, and the finished list goes both to the view and to
 * UpdateProcessTime(), which reads its numbers back. A tap returns as a position in kCardOrder and
 * reaches press(), which opens the research panel, sends an order or asks first. UpdateBribe()
 * also runs by itself when the pause after a bribe is over.
 */
#include "screens/senate/SenateGodsPanel.h"

#include "client/Act.h"
#include "client/player/PlayerResearch.h"
#include "client/politics/PlayerAlliance.h"
#include "client/politics/PlayerSenate.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Senate.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/SenateAction.h"
#include "model/politics/Senator.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchRules.h"
#include "screens/senate/SenateWords.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

#include <algorithm>

using namespace Loc::General;
using enum SenateGods;

namespace {

// From left to right
constexpr SenateGods kCardOrder[] = {Ceres, Mars, Mercury, Neptune, Vulcan, Jupiter, Venus};

}

void SenateGodsPanel::Init()
{
    using namespace Loc::Senate;
    heading.setText(key_TheGods());
    root.set("texts", QVariantMap{{"ruling", Text(key_CurrentPoliticalCause())},
                                  {"next", Text(key_UpNext())},
                                  {"rate", Text(withColon(key_DynamicPowerRate()))},
                                  {"active", Text(key_Active())},
                                  {"activate", Text(key_Activate())},
                                  {"bribe", Text(key_BribeAllActiveGods())}});
    // The position counts along kCardOrder, the same array from which UpdateOnce() builds the
    // cards, so 1 is Mars. If the two orders differed, a tap would reach the wrong god.
    root.onTapped("tapped(int)", [this](int index) { press(kCardOrder[index]); });
    m_processTime.setForm(kInSentence);
    m_sendBribe.setText(key_Bribe());
    m_sendBribe.onPay([this] { client.senate.DoSenateAction(SenateActions::Bribe, lifetime); });
    // The pause ends by the clock and not by a change of data, so the countdown itself has to
    // bring the button back.
    m_bribeTime.onEnd([this] { UpdateBribe(); });
    onChange({Topic::Senate, Topic::Research, Topic::Balances}, [this] { UpdateOnce(); });
    UpdateOnce();
}

void SenateGodsPanel::UpdateOnce()
{
    QVariantList cards;
    for (const SenateGods god : kCardOrder) cards << cardOf(god);
    root.setIfDifferent("gods", cards);
    root.set("ruling", toInt(client.senate.GetActiveGod()));
    // The next god is marked, so that the player can call on this god in time.
    if (client.senate.senateData) root.set("nextGod", toInt(client.senate.senateData->nextGod));
    UpdateProcessTime(cards);
    UpdateBribe();
}

/// Shows the time until midnight, when active gods give power up to its cap. If none is active, the text asks the
/// player to call on one.
void SenateGodsPanel::UpdateProcessTime(const QVariantList& cards)
{
    const bool hasActive = numActiveGods(client.user) > 0;
    // Only active gods give power. While none is active, all are considered, since the player may call on any of them.
    const bool canGrow = std::ranges::any_of(cards, [&](const QVariant& value) {
        const QVariantMap card = value.toMap();
        const bool isConsidered = card["active"].toBool() || !hasActive;
        return isConsidered && card["rate"].toInt() > 0 && card["power"].toInt() < card["cap"].toInt();
    });
    // The placeholder kTime marks the spot in the sentence where the running time is put.
    m_processTime.setSentence(
        fill(hasActive ? Loc::Senate::key_DynamicPowerRaisesIn() : Loc::Senate::key_CallOnAGodForPower(),
             {ui::TimeLeft::kTime}));
    m_processTime.setSeconds(double(client.senate.getSecondsUntilDailyProcessing()));
    m_processTime.show(canGrow && client.senate.IsUserInSenateOrAntechamber());
}

QVariantMap SenateGodsPanel::cardOf(SenateGods god) const
{
    using namespace Loc::Tooltips;
    const ClientUserData& user = client.user;
    QVariantMap card{{"god", toInt(god)}};
    // A god who is not yet opened gets a short card with only a reason and a hint. Code that reads
    // the cards must cope with the missing values, as UpdateProcessTime() does.
    if (!isOpenedBy(user.researches, god)) {
        // This list includes queued research. A god whom it opens, though the finished research
        // does not, is therefore under way.
        const bool isUnderWay = isOpenedBy(client.research.ResearchListPlusQueue(), god);
        card["reason"] = Text(isUnderWay ? key_ResearchInProgress() : key_ResearchRequired());
        card["hint"] = hint(key_SenateGodsGodsPanelResearchTitle(), key_SenateGodsGodsPanelResearchBody());
        return card;
    }
    const bool isActive = isGodActive(user, god);
    const SenateActions action = isActive ? SenateActions::DeactivateGod : SenateActions::ActivateGod;
    // Asks about the very order that a tap would send now: for an active god the deactivation,
    // otherwise the activation.
    card["isSent"] = client.deeds.isOnItsWay<SenateAction>(SenateAction::orderTo(action, god));
    const SenateGods house = client.alliance.getUserHouse();
    const int cap = getPowerCap(user, god, house, client.senate.GetActiveGod());
    card["active"] = isActive;
    card["power"] = getActivePower(user, god);
    card["cap"] = cap;
    card["rate"] = getDailyPower(user, god);
    // Works out the cap again without the player's house and the ruling god. A difference, such as
    // 100 against 50, means that one of them raises the cap, and the card then gets its note.
    const int capWithoutBonus = getPowerCap(user, god, /*house=*/none, /*rulingGod=*/none);
    if (cap != capWithoutBonus) card["note"] = Text(Loc::Senate::key_x2CapBonus());
    card["hint"] = isActive ? hint(key_SenateGodsGodsPanelActiveTitle(), key_SenateGodsGodsPanelActiveBody())
                            : hint(key_SenateGodsGodsPanelActivateTitle(), key_SenateGodsGodsPanelActivateBody());
    return card;
}

// Decides by the player's state at the time of the tap, not by the card as it was drawn.
// Activation is sent at once, while deactivation waits for the player's consent.
void SenateGodsPanel::press(SenateGods god)
{
    if (!isOpenedBy(client.user.researches, god)) return PressResearchRequired(god);
    // Captures the audio manager and not the panel, because the orders below are sent with
    // Lifetime::forever() and the answer may come after the panel has closed.
    const auto playSound = [&audio = canvas.audio] {
        audio.PlaySoundEffect(engine::SoundEffectTypes::ActivateDeactivateGod);
    };
    if (!isGodActive(client.user, god)) {
        client.senate.DoSenateAction(SenateActions::ActivateGod, Lifetime::forever(), playSound, god);
        return;
    }
    const auto deactivate = [this, god, playSound] {
        client.senate.DoSenateAction(SenateActions::DeactivateGod, Lifetime::forever(), playSound, god);
    };
    ui::CreateQuestionPanel(*this, {.heading = getHouseGodNameShort(god),
                                    .message = getHouseDeactivateGodString(god),
                                    .answers = ui::yesOrNo(deactivate, /*isDangerous=*/true)});
}

/// Opens the research panel: its queue if the research is under way, else the category in which to begin it.
void SenateGodsPanel::PressResearchRequired(SenateGods god)
{
    const auto& profile = canvas.to<ui::ways::Profile>();
    const bool isUnderWay = isOpenedBy(client.research.ResearchListPlusQueue(), god);
    if (isUnderWay) profile.OpenResearchPanel();
    else profile.OpenResearchPanelInCategory(Researches::Senate_Politics);
}

// Shows one of four states: the research is missing, the pause is running, no god is active to be
// bribed, or the bribe is on offer. The button appears only in the last one, the countdown only in
// the second.
void SenateGodsPanel::UpdateBribe()
{
    // Waiting in the antechamber is not enough here, unlike for the time shown by
    // UpdateProcessTime().
    m_bribe.show(client.senate.IsUserInSenate());
    m_sendBribe.setSent(client.deeds.isOnItsWay<SenateAction>(SenateAction::orderTo(SenateActions::Bribe)));
    const int price = bribePrice(client.user);
    const bool isResearched = getResearchLevel(client.user.researches, Researches::Senate_Bribery) > 0;
    const DateTime next = nextBribe(client.user);
    // Without the research this is false whatever the time of the next bribe, so the text that
    // names the research stays visible.
    const bool mustWait = isResearched && next > client.serverClock.getCurrentSystemTime();
    m_sendBribe.show(isResearched && !mustWait && price > 0);
    m_bribeTime.show(mustWait);
    m_bribeTime.setUntil(next);
    m_powerForDenarii.show(!mustWait);
    if (!isResearched)
        m_powerForDenarii.setText(withColon(key_ResearchRequired(), getResearchName(Researches::Senate_Bribery)));
    else if (price < 1) m_powerForDenarii.setText(Loc::Senate::key_ActivateGodsToBribe());
    else {
        // Gods whose power is nearly full grant less. If all are full, the text shows the usual amount, and the button
        // says that they are full.
        const int benefit = bribeBenefit(client.things.senate, client.user, client.things.alliances);
        // Dividing the pause by 1s turns it into a plain number of seconds: 8 hours become 28800.
        m_powerForDenarii.setText(
            fill(Loc::Senate::key_XPowerForXDenarii(), {std::to_string(benefit > 0 ? benefit : SENATE_BRIBERY_BENEFIT),
                                                        FormatNumberToStringWithCommas(price)}) +
            " · " +
            fill(Loc::Senate::key_BribeAgainAfter(),
                 {FormatTimeFromSeconds(pauseAfterBribe(client.user) / 1s, kShortTime)}));
    }
    // The last argument is true only while the player has less than the price. Having exactly the
    // price is enough.
    m_sendBribe.setPrice(price, Commodities::fakeCoin, client.user.coinBase < price);
    m_sendBribe.setReason(client.explain<SenateAction>(SenateAction::orderTo(SenateActions::Bribe)));
}
