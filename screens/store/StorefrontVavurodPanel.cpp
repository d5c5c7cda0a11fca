/*
 * Shows the bundles of aurei and a running sale, and sends the player to a payment page to buy
 * them. Init asks for the address of that page, and selling starts only if one is found. From then
 * on showPacks runs every second and compares the session's sale with the server's clock, so
 * amounts and banner follow a sale's beginning and end while the shop is open.
 */
#include "screens/store/StorefrontVavurodPanel.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/store/AccountGifts.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "ui/Dialogs.h"
#include "ui/RecordValues.h"
#include "ui/TimeLeft.h"
#include "ui/UICanvasManager.h"

#include <cmath>

using namespace Loc::ShopPanel;

namespace {

struct AureiPack {
    int amount;  // without a sale
    const char* sprite;
    TextFunction name;
};
// Keep the amounts ascending: showPacks takes the last entry as the largest and marks it as the
// best value.
constexpr AureiPack kPacks[] = {
    {60, "vevovo_tiny_pile", key_VevovoPackName3},    {120, "vevovo_small_pile", key_VevovoPackName4},
    {240, "vevovo_medium_pile", key_VevovoPackName5}, {525, "vevovo_urn", key_VevovoPackName6},
    {900, "vevovo_urns", key_VevovoPackName7},        {1500, "vevovo_chest", key_VevovoPackName8},
    {3150, "vevovo_chests", key_VevovoPackName9}};

struct Banner {
    const char* sale;  // name that the account server uses
    const char* sprite;
    TextFunction name;
};
// Looked up by the exact sale name. A sale that isn't listed still appears, with a general name
// and the blue banner.
constexpr Banner kBanners[] = {{"Flash Sale", "Shop_Banner_blue", key_FlashSale},
                               {"Easter Sale", "Shop_Banner_Cyan", key_EasterSale},
                               {"Summer Sale", "Shop_Banner_blue", key_SummerSale},
                               {"Halloween Sale", "Shop_Banner_Orange_pumpkin", key_HalloweenSale},
                               {"Thanksgiving Sale", "Shop_Banner_Orange", key_ThanksgivingSale},
                               {"Christmas Sale", "Shop_Banner_Cyan_Snow", key_ChristmasSale},
                               {"Chinese New Year Sale", "Shop_Banner_blue", key_ChineseNewYearSale},
                               {"Vevovo Sale", "Shop_Banner_blue", key_VavurodSale}};

}

void StorefrontVavurodPanel::Init()
{
    root.set("title", key_VavurodSectionHeading());
    root.set("message", Loc::Error::key_IAPPurchasingUnavailable());
    root.set("bestText", key_BestValue());
    root.on("chosen(int)", [this](int) {  // all packs are sold on the same page
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::SelectVevovoBundle);
        // The session is told only if the link could be opened.
        if (ui::OpenLink(canvas, m_page)) client.session.openedPaymentPage();
    });
    findPage(client, ProfileCommands::GetPaymentURL, lifetime, [this](const std::string& page) {
        if (!page.empty()) startSelling(page);
    });
}

void StorefrontVavurodPanel::startSelling(const std::string& page)
{
    // Stored before the packs appear, so that a click on one already has a page to open.
    m_page = page;
    showPacks();
    every(1s, [this] { showPacks(); });
}

void StorefrontVavurodPanel::showPacks()
{
    const AccountSession::Sale& sale = client.session.sale();
    const bool isSaleOn = sale.isOn(client.serverClock.getCurrentSystemTime());
    const int largestAmount = std::rbegin(kPacks)->amount;
    QVariantList shown;
    for (const auto& [amount, sprite, name] : kPacks) {
        const double bonus = isSaleOn ? double(sale.bonusMultiplier) : 0;  // 0.2 = 20 % more aurei
        // Rounded to whole aurei: a bonus of 0.2 turns 525 into 630, and 0.25 gives 656.25, shown
        // as 656. Without a sale the bonus is 0 and the amount stays as it is.
        const auto withBonus = int64_t(std::lround(amount * (1 + bonus)));
        shown << QVariantMap{{"sprite", sprite},
                             {"name", Text(name())},
                             {"amount", Text(FormatNumberToStringWithCommas(withBonus))},
                             {"before", Text(isSaleOn ? FormatNumberToStringWithCommas(amount) : "")},
                             {"isBest", amount == largestAmount}};
    }
    // This runs every second, but the list is set only when it differs from the one shown, for
    // example when a sale starts.
    root.setIfDifferent("packs", shown);
    if (isSaleOn) showSale(sale);
    else root.set("sale", QVariant());
}

void StorefrontVavurodPanel::showSale(const AccountSession::Sale& sale) const
{
    const auto* banner = findIn(kBanners, sale.type, &Banner::sale);
    // A multiplier of 0.2 becomes 20 percent. One that rounds to 0, such as 0.004, leaves the text
    // about the bonus empty.
    const auto percent = std::lround(double(sale.bonusMultiplier) * 100);
    const QVariantMap shown{
        {"name", Text(banner ? banner->name() : key_GenericSale())},
        {"banner", banner ? banner->sprite : "Shop_Banner_blue"},
        {"more", percent > 0 ? Text(fill(Loc::General::key_More(), {withPercentSign(percent)})) : Text()},
        {"endText", Text(fill(key_SaleEndsIn(), {ui::TimeLeft::kTime}))},
        {"until", ui::milliseconds(sale.end)}};
    // The end is given as a fixed time and the text holds a placeholder for the time left, so the
    // map stays equal from second to second during a sale and isn't set again.
    root.setIfDifferent("sale", shown);
}
