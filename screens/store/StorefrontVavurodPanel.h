#pragma once

#include "client/account/AccountSession.h"
#include "ui/BehaviourPanel.h"

/// The shop's bay with aurei for real money. Where none are sold, it explains how else players get some.
class StorefrontVavurodPanel : public ui::Panel<"store/StorefrontVavurodPanel"> {
public:
    using Panel::Panel;
    void Init();
    /// Offers aurei that are sold on this web page.
    void startSelling(const std::string& page);
    bool isSelling() const { return !m_page.empty(); }

private:
    void showPacks();
    void showSale(const AccountSession::Sale& sale) const;

    std::string m_page;  // address of the payment page; empty = no aurei are sold
};
