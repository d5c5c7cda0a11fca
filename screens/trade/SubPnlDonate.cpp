#include "screens/trade/SubPnlDonate.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/Refusals.h"
#include "loc/texts/General.h"
#include "ui/IconNames.h"
#include "ui/Prizes.h"
#include "ui/RecordValues.h"
#include "ui/SubSubPnlResourceTrade.h"

#include <algorithm>

using namespace Loc::General;

void SubPnlDonate::Init(const Describe& describe, Donate donate, Action leave)
{
    m_back.onClick(leave);
    m_back.show(bool(leave));
    m_donate.setText(key_Donate());
    m_donate.onPay([this, donate = std::move(donate), leave = std::move(leave)] {
        // The player may have left this form before the answer, and opened another one.
        const OnAnswer onAnswer = lifetime.guard([this, leave](bool isAccepted) {
            m_donate.setSent(false);
            if (isAccepted && leave) leave();
        });
        m_donate.setSent(donate(m_amount, onAnswer));
    });
    m_slider.AddSliderEvent([this] {
        m_amount = m_slider.TradeValue();
        UpdateTradeButtonInteractability();
    });
    m_slider.SetDonate(0);  // show() sets the real limit
    onChange({Topic::Balances, Topic::Cities, Topic::City}, [this, describe] {
        // Until the server has answered, the figures already contain the gift, and the panel would add it again.
        if (m_donate.isSent()) return;
        if (const auto purpose = describe()) show(*purpose);
    });
    const auto purpose = describe();
    if (!purpose) return;
    show(*purpose);
    if (purpose->isAllOrNothing) return;
    m_slider.SetToMax();  // the slider's event sets m_amount
    if (purpose->suggested && *purpose->suggested < m_amount) m_slider.SetToValue(int(*purpose->suggested));
}

void SubPnlDonate::show(const Purpose& purpose)
{
    m_purpose = purpose;
    m_title.setText(purpose.title);
    m_note.setText(purpose.note);
    root.set("canChooseAmount", !purpose.isAllOrNothing);
    root.set("sprite", ui::GetComIcon(purpose.gift));
    const ui::TradeStore giver{
        {}, ui::nameOfGood(purpose.gift), ui::GetComIcon(purpose.gift), purpose.owned, purpose.capacity};
    const ui::TradeStore receiver{{}, purpose.name, purpose.sprite, double(purpose.held), double(purpose.needed)};
    root.set("giver", valuesOf(giver));
    root.set("receiver", valuesOf(receiver));
    const int64_t maxGift = std::max<int64_t>(0, purpose.needed - purpose.held);
    if (purpose.isAllOrNothing) m_amount = maxGift;
    else m_slider.SetMaxBuyAndSell(0, std::min(maxGift, int64_t(purpose.owned)));
    UpdateTradeButtonInteractability();
}

void SubPnlDonate::UpdateTradeButtonInteractability()
{
    // Only imperial points can be too few: the slider for other gifts ends at what the player has.
    constexpr ErrorCodes kTooFewPoints = ErrorCodes::ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_IP;
    const bool isTooMuch = double(m_amount) > m_purpose.owned;
    root.set("gift", int(isTooMuch ? 0 : m_amount));  // the stores show no change if the player can't pay
    m_donate.setPrice(m_amount, m_purpose.gift, isTooMuch);
    if (!isTooMuch) return m_donate.setReason(m_amount < 1 ? whyNoGift() : "");
    m_donate.setReason(explain(kTooFewPoints, client.user, {Figure::number(double(m_amount))}));
}

std::string SubPnlDonate::whyNoGift() const
{
    using enum ErrorCodes;
    if (m_purpose.held >= m_purpose.needed) return key_Full();
    if (m_purpose.owned >= 1) return key_NoTrade();
    return explainRefusal(m_purpose.gift == Commodities::fakeCoin ? ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_COIN
                                                                  : ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_RESOURCES);
}
