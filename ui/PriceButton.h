#pragma once

#include "loc/Numbers.h"
#include "ui/Controls.h"
#include "ui/IconNames.h"

namespace ui {

/// A button with a price: `PriceButton { objectName: "btnClaim" }`.
///     m_claim.setPrice(500, Commodities::fakeCoin, !hasEnough);
///     m_claim.setReason(mayClaim ? "" : explainRefusal(code));
///     m_claim.onPay([this] { m_claim.setSent(client.act<…>(…, lifetime, [this](…) { m_claim.setSent(false); })); });
struct PriceButton : Kind<"paid()"> {
    using Kind::Kind;
    void setText(const Text& text) const { set("text", text); }
    /// Sets an exact price in goods or points. 0 shows none.
    void setPrice(int64_t price, Commodities currency, bool isTooExpensive = false) const
    {
        setPrice(price ? FormatNumberToStringWithCommas(price) : "", GetComIcon(currency), isTooExpensive);
    }
    /// Sets a price in another currency, or a text such as "Free". Empty shows none.
    void setPrice(const Text& amount, const Text& sprite = {}, bool isTooExpensive = false) const
    {
        set("amount", amount);
        set("sprite", sprite);
        set("isTooExpensive", isTooExpensive);
    }
    /// Sets the reason why the action isn't possible: the button is grey then, and a tap shows the reason. An empty one
    /// means that it is possible.
    void setReason(const Text& reason) const { set("reason", reason); }
    /// Shows that the server's answer is awaited; the button takes no taps meanwhile.
    void setSent(bool isSent = true) const { set("sent", isSent); }
    bool isSent() const { return value("sent").toBool(); }
    void setHint(const Text& title, const Text& body = {}) const { set("hint", hint(title, body)); }
    /// Runs when the button is tapped and there is no reason against it.
    void onPay(Action action) const { onTapped("paid()", std::move(action)); }
};

}
