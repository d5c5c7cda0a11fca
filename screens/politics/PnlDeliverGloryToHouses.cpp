/*
 * Lets the city's leader choose houses and a percentage, and sends that share of the glory as one
 * request. The house toggles, the slider, the end of the countdown and changes to city, politics
 * or empire all lead to UpdatePanel, which reads a fresh DonateGloryInfo and redraws everything
 * from it. The choice itself lives in m_houses and m_percentage, and request() turns both into the
 * parameters for the check as well as for the sending. Within an update, showBanners has to run
 * before showTexts.
 */
#include "screens/politics/PnlDeliverGloryToHouses.h"

#include "base/Find.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/epochs/EpochNow.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/DonateGloryToHouse.h"
#include "model/rules/GloryRules.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"

#include <algorithm>

using namespace Loc::General;

void PnlDeliverGloryToHouses::Init()
{
    heading.setText(key_DeliverGloryToHouseHeading());
    m_houses.Setup(ui::ParentPanelType::deliverGloryToHouses);
    m_houses.onToggle([this] { UpdatePanel(); });
    m_slider.SetDisplayMode(ui::TradeSliderControl::DisplayMode::percentage);
    // The listener is added after this, so m_percentage doesn't get its first value here but from
    // its initializer, 100.
    m_slider.SetToMax();
    m_slider.AddSliderEvent([this] {
        m_percentage = m_slider.TradeValue();
        UpdatePanel();
    });
    m_deliver.onPay([this] { DoOnDeliverGloryButtonPress(); });
    m_log.setText(Loc::Tooltips::key_CCCityForumGloryReportsTitle());
    m_log.setHint(Loc::Tooltips::key_CCCityForumGloryReportsTitle(), Loc::Tooltips::key_CCCityForumGloryReportsBody());
    m_log.onClick([this] { DoOnGloryLogButtonPress(); });
    // ShowGloryLog is a function that can be unset. Hiding the button in that case keeps
    // DoOnGloryLogButtonPress from calling an empty one.
    m_log.show(bool(canvas.to<ui::ways::Comms>().ShowGloryLog));
    m_rankings.setHint(Loc::Tooltips::key_MainUIGloryRankingsButtonTitle(),
                       Loc::Tooltips::key_MainUIGloryRankingsButtonBody());
    m_rankings.onClick([this] { client.scenes.OpenEpochsScreenScene(); });
    m_time.onEnd([this] { UpdatePanel(); });
    onChange({Topic::City, Topic::Politics, Topic::Empire}, [this] { UpdatePanel(); });
    UpdatePanel();
}

void PnlDeliverGloryToHouses::UpdatePanel()
{
    const DonateGloryInfo info = getDonateGloryInfo(client);
    root.set("gloryHeld", withColon(key_GloryHeld(), "<b>" + FormatNumberToStringWithCommas(info.gloryHeld) + "</b>"));
    root.set("capacity", withColon(key_GloryCapacity(), info.gloryCapacity));
    root.set("fillLevel", shareOf(info.gloryHeld, info.gloryCapacity));
    showBanners(info);  // also computes `m_total`, which the texts name
    showTexts(info);

    const std::string reason = info.inDelivery ? "" : whyNotDeliver(info);
    m_deliver.setText(info.inDelivery ? key_DeliveryInProgress() : key_DeliverGlory());
    m_deliver.setReason(reason);
    // A reason alone doesn't disable the button: it is only handed over with setReason. Just a
    // running delivery or a percentage of 0 disables it.
    m_deliver.enable(!info.inDelivery && m_percentage > 0);
    const std::string reasonInNote = info.inCooldown ? "" : reason;  // the countdown is reason enough
    root.set("isBlocked", !reasonInNote.empty());
    // The cooldown needs its own test here, because reasonInNote has been emptied for it and would
    // look like permission.
    const bool canDeliver = reasonInNote.empty() && !info.inDelivery && !info.inCooldown;
    // Before a delivery, the note says how long the next one will have to wait.
    std::string note = canDeliver ? Loc::AlliancesPanel::key_GloryPause() : reasonInNote;
    addPart(note, " ", describeRoundEnd(client));
    m_note.setText(note);
}

void PnlDeliverGloryToHouses::showBanners(const DonateGloryInfo& info)
{
    // During a delivery the houses come from the delivery itself, so the player's selection has no
    // effect on the numbers shown.
    const std::vector<SenateGods> chosen = info.inDelivery ? info.houses : m_houses.selected();
    const auto isChosen = [&](SenateGods god) { return contains(chosen, god); };
    // Counts only houses that are also in info.houses. If A and D are selected but info lists A, B
    // and C, there is one receiver.
    const int numReceivers = int(std::ranges::count_if(info.houses, isChosen));
    const int amountPerHouse =
        info.inDelivery ? info.amountPerHouse
                        : GetNumGloryToGivePerHouseBasedOnPercentage(info.gloryHeld, m_percentage, numReceivers);
    // Marks a house that isn't chosen, and so stays distinct from a chosen house whose amount is
    // 0.
    constexpr int kNoAmount = -1;
    std::map<SenateGods, int> amounts;
    for (const SenateGods god : info.houses) amounts[god] = isChosen(god) ? amountPerHouse : kNoAmount;
    m_houses.UpdateAllGodBannerNumbers(amounts);
    m_houses.show(!info.houses.empty());
    m_houses.enable(!info.inDelivery);
    m_slider.show(!info.houses.empty() && !info.inDelivery);
    // Multiplied up from the amount per house, so the total in the texts agrees with the banners:
    // 33 for each of 3 houses gives 99, even if the percentage of the glory held would be 100.
    m_total = amountPerHouse * numReceivers;
}

/// Fills the instruction above the houses, and below them the current or the planned delivery.
void PnlDeliverGloryToHouses::showTexts(const DonateGloryInfo& info)
{
    if (info.houses.empty()) m_instruction.setText(key_NoCitizensInAHouse());
    else if (info.inDelivery) m_instruction.setText(key_GloryIsVulnurableToRaidsUntilDelivered());
    else m_instruction.setText(key_SelectWhichHousesShouldReceiveGlory());
    const std::string amount = FormatNumberToStringWithCommas(m_total);
    m_time.show(info.inDelivery || info.inCooldown);
    if (info.inDelivery) m_time.setSentence(fill(key_XGloryDeliveredInTIME(), {amount, ui::TimeLeft::kTime}));
    // Comes after the delivery sentence and so replaces it if both flags are set. The same endTime
    // serves for either.
    if (info.inCooldown) m_time.setSentence(fill(key_DeliverGloryAvailableIn(), {ui::TimeLeft::kTime}));
    if (info.inDelivery || info.inCooldown) m_time.setUntil(info.endTime);

    std::string plannedDelivery;
    if (!info.inDelivery && !info.inCooldown && m_total > 0) {
        // Multiplying by 1h makes a duration, and dividing by 1s turns it into a plain count: 2
        // hours become 7200.
        const int64_t seconds = getGloryDurationFromPercentInHours(m_percentage) * 1h / 1s;
        plannedDelivery = fill(key_XGloryDeliveredInTIME(), {amount, FormatTimeFromSeconds(seconds, kPlannedTime)});
    }
    m_plannedDelivery.setText(plannedDelivery);
}

// Returns the first obstacle found, or an empty text if there is none. The cheap checks of office,
// houses and selection come first, so the rule is only asked about a request that names at least
// one house and a percentage other than 0.
std::string PnlDeliverGloryToHouses::whyNotDeliver(const DonateGloryInfo& info) const
{
    // The panel is for the leader alone, though the rule accepts deputies, too.
    const auto ownSlot = client.shards.citizen(client.user.userID);
    // A player without a slot in this city is treated like a citizen who isn't the leader.
    if (!ownSlot || !ownSlot->SR1_Status_IsLeader()) return key_OnlyAPraefectusMayDeliverGlory();
    if (info.houses.empty()) return key_NoCitizensInAHouse();
    if (m_houses.selected().empty()) return key_DeliverGloryBlocked_NoHousesSelected();
    if (m_percentage == 0) return {};  // the button is disabled instead
    return client.explain<DonateGloryToHouse>(request());
}

DonateGloryToHouseParams PnlDeliverGloryToHouses::request() const
{
    // Used by both whyNotDeliver and the button, so what is checked and what is sent are built in
    // the same way.
    return {.percent = m_percentage, .houseByte = createGloryDonationByte(m_houses.selected())};
}

void PnlDeliverGloryToHouses::DoOnDeliverGloryButtonPress()
{
    // The button's sent state is taken from the result of act, and the callback clears it again.
    m_deliver.setSent(
        client.act<DonateGloryToHouse>(request(), lifetime, [this](const auto&) { m_deliver.setSent(false); }));
}

void PnlDeliverGloryToHouses::DoOnGloryLogButtonPress()
{
    // The flag is flipped first, so the branch below acts on the new state. Opening and closing
    // must use the same m_logArea.
    m_isShowingGloryLog = !m_isShowingGloryLog;
    if (m_isShowingGloryLog) canvas.to<ui::ways::Comms>().ShowGloryLog(m_logArea);
    else canvas.closeIn(m_logArea);
}
