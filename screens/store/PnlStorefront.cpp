/*
 * Runs the shop: a main page divided into bays, a page of card packs and a page of daily cards.
 * The view's state lies in properties of the QML root, such as `page`, `shownBay` and
 * `isOpeningPacks`, which the methods set and read back. The data come from the card collection
 * and the user, and refresh() copies them to QML on changes and once a second. Taps come back as
 * indices of slots or packs, and are checked against the current data before a request is sent.
 * Cards just collected are kept in m_collected until they are put away or replaced.
 */
#include "screens/store/PnlStorefront.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "engine/AudioManager.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "model/rules/CommandPoints.h"
#include "screens/store/PacksOnSale.h"
#include "screens/store/PurchasePacks.h"
#include "screens/store/StorefrontInviteAFriendPanel.h"
#include "screens/store/StorefrontRegisterPanel.h"
#include "screens/store/StorefrontVavurodPanel.h"
#include "screens/store/SubPnlCardPacks.h"
#include "ui/CardRow.h"
#include "ui/Dialogs.h"
#include "ui/HeldInput.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

using namespace Loc::ShopPanel;
using ui::Text;

namespace {

/// A page of the shop, with a button on the panel's edge.
struct ShopPage {
    // Also identifies the page's button at the side, under which turnTo() and setUpTabs() find it
    // again.
    const char* name;
    TextFunction heading;
};
// In the order of Page, whose values serve as indices here.
constexpr ShopPage kPages[] = {{"Shop", Loc::General::key_Shop},
                               {"CardPacks", Loc::General::key_CardPacks},
                               {"Cards", Loc::General::key_DailyCards}};

constexpr TimeStyle kExactTime{.showColons = false, .numSignificantvalues = 3, .spaceAroundColons = true};

}

void PnlStorefront::Init(ui::ShopPanelSubPanels section, Action goBack, Action onLeave)
{
    if (onLeave) onClose(std::move(onLeave));
    if (goBack)
        SetBackButtonListener([this, goBack = std::move(goBack)] {
            ui::leaveSafely(*this, [this, goBack] {
                openingOtherPanel = true;  // keeps the map blurred for the panel that goBack shows
                FadeAwayAndDestroyPanel(goBack);
            });
        });
    root.set("collectText", key_Collect());
    root.set("collectNowText", Loc::General::key_ClickToCollect());
    root.set("readyText", Loc::General::key_Ready());
    root.set("readyInText", withColon(Loc::General::key_ReadyIn()));
    root.set("openOneText", Loc::General::key_OpenOne());
    root.set("openThreeText", Loc::General::key_OpenThree());
    root.set("buyMoreText", key_BuyMoreCardPacks());
    root.set("openPacksText", key_OpenCardPacks());
    Button(m_balance).onClick([this] { open(ui::ShopPanelSubPanels::storefront_Vavurod); });
    root.onTapped("slotTapped(int)", [this](int slot) { tapSlot(slot); });
    root.onTapped("packTapped(int)", [this](int pack) { OpenPurchase(pack); });
    root.on("oneOpened(int)", [this](int pack) { openPacks(pack, 1); });
    root.on("threeOpened(int)", [this](int pack) { openPacks(pack, 3); });
    // QML reports when it has built a bay. The panel inside is opened then, because its container
    // doesn't exist earlier.
    root.on("bayBuilt(int)", [this](int bay) { openPanelIn(Bay(bay)); });
    // The side buttons must exist before refresh(), which puts bubbles on them, and before open(),
    // which switches one on.
    setUpPages();
    onChange({Topic::Cards, Topic::Account}, [this] { refresh(); });
    refresh();
    // The slots' waiting times run down without an event from the server, so they are computed
    // anew each second.
    every(1s, [this] { refresh(); });
    open(section);
}

void PnlStorefront::openPanelIn(Bay bay)
{
    // "?" = the item may be missing: the bays of daily cards and card packs hold no panel.
    const Item container(content, ("?bay" + std::to_string(toInt(bay)) + "/panelInBay").c_str());
    if (bay == Bay::Registration) canvas.openIn<StorefrontRegisterPanel>(container);
    if (bay == Bay::Aurei) canvas.openIn<StorefrontVavurodPanel>(container);
    if (bay == Bay::InviteAFriend) canvas.openIn<StorefrontInviteAFriendPanel>(container);
}

// Translates a section into a bay of the main page. Sections not named below, such as
// storefront_DailyCardPacks, lead to the daily cards.
void PnlStorefront::open(ui::ShopPanelSubPanels section)
{
    using enum ui::ShopPanelSubPanels;
    Bay bay = Bay::DailyCards;
    if (section == storefront_RegisterAndCodeRedemption) bay = Bay::Registration;
    else if (section == storefront_Vavurod) bay = Bay::Aurei;
    else if (section == storefront_InviteAFriend) bay = Bay::InviteAFriend;
    else if (section == storefront_CardPacks || section == openCardPacks) bay = Bay::CardPacks;
    turnTo(Page::Storefront);
    // storefront_CardPacks and openCardPacks share a bay; this flag decides whether it offers
    // packs for sale or the player's own for opening.
    root.set("isOpeningPacks", section == openCardPacks);
    root.set("shownBay", toInt(bay));
}

/// Closes the purchase of packs, or else the list of packs to open.
bool PnlStorefront::ClosePopup()
{
    // The purchase is closed first and on its own, so a second call is needed to close the list of
    // packs.
    if (canvas.find<PurchasePacks>()) {
        canvas.closeIn(m_purchase);
        return true;
    }
    // `isOpeningPacks` may still be true while another bay or page is in view. The list isn't
    // visible then, so there is nothing to close.
    const bool showsPacks =
        root.value("isStorefront").toBool() && root.value("shownBay").toInt() == toInt(Bay::CardPacks);
    if (!showsPacks || !root.value("isOpeningPacks").toBool()) return false;
    root.set("isOpeningPacks", false);
    return true;
}

// Called by each refresh(), so the bubbles follow the collection, and the first tab changes from
// registering to redeeming a code when the player is no longer a guest.
void PnlStorefront::setUpTabs()
{
    const int ready = client.cardCollection.GetNumFinishedDailyCards();
    const int packs = client.cardCollection.numUnopenedPacks();
    GetToggleButtonFromSide("Cards").setBubble(ui::bubbleText(ready));
    GetToggleButtonFromSide("CardPacks").setBubble(ui::bubbleText(packs));
    const auto showBay = [this](Bay bay) { return [this, bay] { root.set("shownBay", toInt(bay)); }; };
    m_tabs.Setup(  // in the order of Bay
        {{.text = client.user.IsGuestAccount ? key_RegisterSectionHeading() : key_RedeemCodeHeading(),
          .action =
              [this] {
                  root.set("shownBay", toInt(Bay::Registration));
                  // The form is missing until QML has built its bay; then the tab just shows the
                  // bay.
                  if (auto* form = canvas.find<StorefrontRegisterPanel>()) form->focusOnCode();
              }},
         {.text = key_DailyCardsSectionHeading(), .action = showBay(Bay::DailyCards), .bubble = ui::bubbleText(ready)},
         {.text = key_CardPacksSectionHeading(), .action = showBay(Bay::CardPacks), .bubble = ui::bubbleText(packs)},
         {.text = key_VavurodSectionHeading(), .action = showBay(Bay::Aurei)},
         {.text = key_InviteAFriend(), .action = showBay(Bay::InviteAFriend)}});
    // The tabs have just been set up anew, so the pressed one is marked again from the bay in
    // view.
    m_tabs.SetTabPressed(root.value("shownBay").toInt());
}

void PnlStorefront::setUpPages()
{
    for (size_t page = 0; page < std::size(kPages); ++page) {
        const Toggle toggle = AddToggleButtonToSide(kPages[page].name, [this, page](bool isOn) {
            // The toggle also reports when it is switched off, which must not turn the page.
            if (isOn) turnTo(Page(page));
        });
        toggle.setHint(kPages[page].heading());
    }
}

// Reached from the side buttons as well as from open(), so it switches the page's button on itself
// to keep the two in step.
void PnlStorefront::turnTo(Page page)
{
    const auto& [name, title] = kPages[size_t(page)];
    GetToggleButtonFromSide(name).setOn(true);
    heading.setText(title());
    if (page == Page::DailyCards) root.set("shownBay", toInt(Bay::DailyCards));  // the page shows this bay as a table
    // The list of packs is created on the first visit to its page and found again on later ones.
    if (page == Page::CardPacks && !canvas.find<SubPnlCardPacks>()) {
        // Leads from this page back to the main one, with the player's own packs ready for
        // opening.
        const Action showPacksToOpen = [this] { open(ui::ShopPanelSubPanels::openCardPacks); };
        auto& packs = canvas.openIn<SubPnlCardPacks>(Item(content, "subPnlCardPacks"), showPacksToOpen);
        packs.UnHidePanel(/*instant=*/true);  // a page doesn't fade in
    }
    root.set("page", toInt(page));
}

void PnlStorefront::refresh()
{
    m_balance.setText(FormatNumberToStringWithCommas(client.user.vavurod));  // the aurei
    UpdateDailyCards();
    UpdateCardPacks();
    setUpTabs();
}

// ---- Daily cards

void PnlStorefront::UpdateDailyCards()
{
    const std::vector<int> secondsLeft = client.cardCollection.secondsUntilDailyCards();
    const int numOpen = client.cardCollection.numOpenDailySlots();
    // The texts below slots that can be bought. The first two slots are free and have none.
    const std::string notes[] = {"", "", key_FreeCardSlot3BottomText(), key_FreeCardSlot4BottomText(),
                                 key_FreeCardSlot5BottomText()};
    QVariantList slots;
    // Slots are opened in order, so numOpen is also the index of the next one for sale. With 3
    // open, slots 0 to 2 show times, slot 3 shows its price and can be bought, and slot 4 is
    // locked.
    for (int slot = 0; slot < kNumDailySlots; ++slot) {
        QVariantMap shown{{"hasTwoCards", getNumDailyCards(slot) == 2},
                          {"isOpen", slot < numOpen},
                          {"isSent", client.cardCollection.isSlotOrdered(slot)}};
        QVariantList cards;
        for (const Cards card : m_collected[slot])
            if (const auto* definition = getCardDefinition(card))
                cards << ui::valuesOf(cardRow(*definition, kNoCount, client.user.researches));
        shown["cards"] = cards;
        if (slot < numOpen) {
            const int seconds = secondsLeft[slot];
            // A slot whose collected cards still lie there doesn't count as ready, even if its
            // time is up.
            shown["isReady"] = seconds == 0 && cards.isEmpty();
            shown["time"] = Text(FormatTimeFromSeconds(seconds, kInSentence));
            shown["exactTime"] = Text(FormatTimeFromSeconds(seconds, kExactTime));
        } else {
            shown["price"] = Text(FormatNumberToStringWithCommas(GetVevovoCostForFreeCardSlot(slot)));
            shown["note"] = Text(notes[slot]);
            shown["isLocked"] = slot > numOpen;  // another slot has to be bought first
        }
        slots << shown;
    }
    // This runs every second, so QML gets the slots just when something in them has changed.
    root.setIfDifferent("slots", slots);
    // The advice concerns the next slot to buy; once that is no longer one of these three cases,
    // it is emptied.
    if (numOpen == 2) root.set("advice", key_UnlockMoreDailyCardSlots1());
    else if (numOpen == 3) root.set("advice", key_UnlockMoreDailyCardSlots2());
    else if (numOpen == 4) root.set("advice", key_UnlockMoreDailyCardSlots3());
    else root.set("advice", "");
}

// Decides what a tap means, in this order: put collected cards away, ignore a slot already
// ordered, offer to unlock, ignore one still waiting, or collect.
void PnlStorefront::tapSlot(int slot)
{
    const std::vector<int> secondsLeft = client.cardCollection.secondsUntilDailyCards();
    // The cast turns a negative index into a huge one, so a single comparison rejects both ends.
    if (size_t(slot) >= secondsLeft.size()) return;
    // On the page of daily cards, a tap puts the collected cards away.
    if (root.value("page").toInt() == toInt(Page::DailyCards) && !m_collected[slot].empty()) {
        // This tap does no more than clear the slot; collecting the next cards takes another one.
        // On the main page the cards don't stand in the way.
        m_collected[slot].clear();
        return refresh();
    }
    if (client.cardCollection.isSlotOrdered(slot)) return;
    // A negative time marks a slot that isn't open yet, 0 one that is ready, and a positive number
    // the seconds still to wait.
    if (secondsLeft[slot] < 0) return askToUnlock(slot);
    if (secondsLeft[slot] > 0) return;
    // The player sees the card even if the shop has closed meanwhile.
    const auto onAnswer = [this, slot, panel = lifetime.watch(), &canvas = canvas](const std::vector<Cards>& cards) {
        // Without cards there is nothing to show, and the sound is left out too.
        if (cards.empty()) return;
        // `this` may be gone when the answer arrives, so this branch uses the captured canvas and
        // shows the cards in a reward panel instead.
        if (panel.isOver()) {
            ui::Reward reward{.heading = key_DailyCardsSectionHeading()};
            for (const Cards card : cards) reward.cards.push_back({.card = card, .count = 1});
            return canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
        }
        m_collected[slot] = cards;
        // Each slot has a sound of its own.
        const int firstSound = toInt(engine::SoundEffectTypes::CollectFreeCardSlot1);
        // Slot 2 plays the sound two places after the first, so the sounds of the slots must stay
        // consecutive in the enum.
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes(firstSound + slot));
        refresh();
    };
    client.cardCollection.OpenDailyCard(slot, Lifetime::forever(), onAnswer);
}

void PnlStorefront::offerAurei()
{
    // The panel may be missing, because it is opened only when its bay is built. The answer then
    // bears the section's name instead of promising a purchase.
    const auto* aureiPanel = canvas.find<StorefrontVavurodPanel>();
    const bool canBuyAurei = aureiPanel && aureiPanel->isSelling();  // otherwise the panel tells how else to get some
    const std::string answer = canBuyAurei ? key_BuyMoreVavurod() : key_VavurodSectionHeading();
    ui::CreateQuestionPanel(*this, {.heading = key_ConfirmPurchaseHeading(),
                                    .message = key_YouDontHaveEnoughVavurodMessage(),
                                    .answers = {{.text = answer,
                                                 .action = [this] { root.set("shownBay", toInt(Bay::Aurei)); },
                                                 .costsNothing = true},
                                                {Loc::General::key_Cancel()}},
                                    .advisor = AdvType::prsts});
}

// The balance is checked before the question, so a player with too few aurei is led to the aurei
// instead of being asked to confirm.
void PnlStorefront::askToUnlock(int slot)
{
    const int cost = GetVevovoCostForFreeCardSlot(slot);
    if (client.user.vavurod < cost) return offerAurei();
    ui::CreateQuestionPanel(*this,
                            {.heading = key_ConfirmPurchaseHeading(),
                             .message = fill(getNumDailyCards(slot) == 2 ? key_ConfirmPurchaseSubheading2()
                                                                         : key_ConfirmPurchaseSubheading1(),
                                             {GetNumberStringFromNumber(getHoursBetweenDailyCards(slot))}),
                             .answers = {{key_BuyNow() + "   " + aureiText(cost), [this, slot] { unlock(slot); }},
                                         {Loc::General::key_Cancel()}},
                             .advisor = AdvType::prsts});
}

// Runs after the player has confirmed, perhaps long after the question was put, so the slot and
// the balance are both checked again.
void PnlStorefront::unlock(int slot)
{
    // Another device may have opened the slot while the question was open. The next one has another price.
    if (slot != client.cardCollection.numOpenDailySlots()) return refresh();
    if (client.user.vavurod < GetVevovoCostForFreeCardSlot(slot)) return offerAurei();
    // The result is ignored because refresh() shows the slots as they are after either answer.
    // Since the callback uses `this`, it is bound to the panel's lifetime.
    client.cardCollection.UnlockNextDailyCardSlot(lifetime, [this](bool) { refresh(); });
}

// ---- Packs

void PnlStorefront::UpdateCardPacks()
{
    root.setIfDifferent("packs", packsOnSale(client.cardCollection));
    const int held = client.cardCollection.numUnopenedPacks();
    root.set("packsHeld", held);
    // When the last pack has been opened, the bay returns to the packs for sale instead of showing
    // an empty list.
    if (!held) root.set("isOpeningPacks", false);
}

void PnlStorefront::OpenPurchase(int pack)
{
    const auto& catalogue = client.cardCollection.cardPackCatalogue();
    // The index comes from QML and refers to the catalogue as it was last shown. An index outside
    // the current one opens nothing.
    if (size_t(pack) < catalogue.size()) canvas.openIn<PurchasePacks>(m_purchase, catalogue[pack]);
}

void PnlStorefront::openPacks(int pack, int count)
{
    const auto& catalogue = client.cardCollection.cardPackCatalogue();
    // Without `::` the name would find this method instead of the function from PacksOnSale. That
    // function needs the pack's id, while QML sends its position.
    if (size_t(pack) < catalogue.size()) ::openPacks(canvas, catalogue[pack].id, count);
}
