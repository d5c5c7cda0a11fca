#pragma once

#include "client/politics/GloryDelivery.h"
#include "model/records/PoliticsCalls.h"
#include "ui/BehaviourPanel.h"
#include "ui/GodBanner.h"
#include "ui/PriceButton.h"
#include "ui/TimeLeft.h"
#include "ui/TradeSliderControl.h"

/// Delivers the city's glory to the gods' houses of its citizens. Only the city's leader can do so; others see the
/// amount and the current delivery. The log of deliveries opens beside it.
class PnlDeliverGloryToHouses : public ui::Panel<"politics/PnlDeliverGloryToHouses"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init();

private:
    void UpdatePanel();
    void showTexts(const DonateGloryInfo& info);
    void showBanners(const DonateGloryInfo& info);
    std::string whyNotDeliver(const DonateGloryInfo& info) const;
    DonateGloryToHouseParams request() const;
    void DoOnDeliverGloryButtonPress();
    void DoOnGloryLogButtonPress();

    int m_percentage = 100;  // share of the city's glory that is delivered
    int m_total = 0;         // glory that the chosen houses receive together
    bool m_isShowingGloryLog = false;

    ui::HouseBannersCont m_houses{content, "houseBannersCont"};
    ui::TradeSliderControl m_slider{content, "sliderCont"};
    ui::PriceButton m_deliver{content, "btnDeliverGlory"};
    Button m_log{content, "btnGloryLog"};
    Button m_rankings{content, "btnRace"};  // opens the screen with the glory of all houses
    Label m_instruction{content, "txtTop"};
    Label m_plannedDelivery{content, "txtMiddle"};  // stands below `m_note`, in spite of the names
    Label m_note{content, "txtBottom"};
    ui::TimeLeft m_time{content, "time"};
    Item m_logArea{content, "gloryLog"};
};
