#pragma once

#include "ui/Controls.h"

namespace ui {

/// A deed and its price: `PriceButton { objectName: "btnClaim" }`.
///     m_claim.setPrice("500", GetComIcon(Commodities::money), !hasEnough);
///     m_claim.setReason(mayClaim ? "" : explainRefusal(code));
///     m_claim.onPay([this] { m_claim.setSent(client.act<…>(…, lifetime, [this](…) { m_claim.setSent(false); })); });
struct PriceButton : Kind<"paid()"> {
    using Kind::Kind;
    void setText(const Text& text) const { set("text", text); }
    /// An empty amount: it costs nothing.
    void setPrice(const Text& amount, const Text& sprite = {}, bool lacks = false) const
    {
        set("amount", amount);
        set("sprite", sprite);
        set("lacks", lacks);
    }
    /// Why it can't be had; it looks grey and says so when it is tapped. Empty: it can.
    void setReason(const Text& reason) const { set("reason", reason); }
    /// While the answer is awaited there is no second tap.
    void setSent(bool isSent = true) const { set("sent", isSent); }
    void setHint(const Text& text) const { set("hint", text); }
    /// Only when nothing speaks against it.
    void onPay(Action action) const { onTapped("paid()", std::move(action)); }
};

}
