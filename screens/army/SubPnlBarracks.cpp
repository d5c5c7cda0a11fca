/*
 * Runs the barracks panel: cards for the captain and the cohorts, a refill button and a picker
 * with other troops. Init builds the cards and subscribes to changes; UpdateInfo then redraws from
 * client.user, looking the legion up anew by m_legionID. A click on a cohort opens the picker,
 * whose offers lead to SetFormation, sometimes after a warning. Exchanges and refills are sent by
 * changeTroops, and a successful reply redraws the panel.
 */
#include "screens/army/SubPnlBarracks.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "loc/ArmyTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Buildings.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Cohorts.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"
#include "screens/army/TroopInfoPanel.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

#include <algorithm>

using namespace Loc::General;
using namespace Loc::Tooltips;

void SubPnlBarracks::Init(int buildingID, int legionID)
{
    m_buildingID = buildingID;
    m_legionID = legionID;
    heading.setText(legionID > 0 ? key_Legion() : Loc::Buildings::key_Barracks());
    // The cards must exist before the first UpdateInfo, because showCohort takes them from
    // m_cohortCards by index.
    for (int i = 0; i < kNumCohortCards; ++i) m_cohortCards.emplace_back(m_cohorts.add());
    m_picker.on("closed()", [this] { m_picker.set("shown", false); });
    m_resupply.onPay([this] { ResupplyClicked(); });
    onChange({Topic::Legions, Topic::Balances, Topic::Research}, [this] { UpdateInfo(); });
    UpdateInfo();
    refreshLegionsFromServer();
}

// Returns whether the picker was open, so the caller can tell if there was anything to close.
bool SubPnlBarracks::ClosePopup()
{
    const bool wasOpen = m_picker.value("shown").toBool();
    m_picker.set("shown", false);
    return wasOpen;
}

const Legion* SubPnlBarracks::legion() const { return findLegion(client.user, m_legionID); }

void SubPnlBarracks::UpdateInfo()
{
    // For a barracks, Init got -1 as the legion's ID, and the real one is read here. Reading it at
    // each update also follows a later change. If no building is found, the ID stays as it was.
    if (const auto barracks = client.shards.building(m_buildingID)) m_legionID = barracks->B4_LegionID();
    // This has to come before the cards are made, since cohortCards takes their levels from
    // m_levels.
    m_levels = getAttackerResearchesFromResearchList(client.user.researches);
    const Legion* legion = this->legion();
    m_title.setText(legion ? GetLegionName(legion->legionNameID) : "");
    m_icon.setSprite(legion ? ui::GetLegionIcon(legion->legionNameID) : "");
    m_coins.setText(ui::exactAmountWithIcon(Commodities::fakeCoin, int64_t(client.user.coinBase)));

    const std::vector<CohortCard> cards = cohortCards(legion, m_levels);
    for (int i = 0; i < kNumCohortCards; ++i) showCohort(i, cards[i]);
    showResupply();
    if (m_picker.value("shown").toBool()) showOffers();  // the legion may have lost men, which changes the prices
}

void SubPnlBarracks::showCohort(int index, const CohortCard& cohort)
{
    // The handlers below hold copies of the cohort's index, troop type and state. They are set at
    // each redraw because old copies would act on the wrong cohort after a swap or an exchange.
    const Button& card = m_cohortCards[index];
    using enum ui::CardState;
    const bool hasTroops = cohort.state == Select;
    card.set("isLocked", cohort.state == Locked);
    card.set("emptyText", cohort.state == Recruit ? key_Recruit() : Text());
    card.setSprite(hasTroops ? ui::GetTroopPicture(cohort.troop) : Text());
    card.setText(hasTroops ? GetTroopNameLocalized(cohort.troop) : Text());
    card.set("troops", cohort.numTroops);
    card.set("maxTroops", hasTroops ? cohort.maxTroops : 0);
    // The first legion has troops that the player can't make yet. Their level 0 would look like a fault.
    card.set("footText", hasTroops && cohort.level > 0 ? levelText(cohort.level) : Text());
    // The captain has formationID -1, so his card shows troops but can't be moved.
    card.set("isMovable", hasTroops && cohort.formationID >= 0);
    card.set("hasInfo", hasTroops);
    card.set("infoHint", ui::hint(key_CohortUICohortInfoTitle(), key_CohortUICohortInfoBody()));
    if (cohort.state == Locked)
        card.setHint(Loc::Battles::key_ClosedCohortTitle(), Loc::Battles::key_ClosedCohortBody());
    else card.setHint(key_CohortUISelectCohortTitle(), key_CohortUISelectCohortBody());
    card.onTapped("infoRequested()", [this, troop = cohort.troop] { ShowTroopInfoPanel(troop, /*isOnOffer=*/false); });
    card.onClick([this, id = cohort.formationID, isLocked = cohort.state == Locked] {
        // A free place has a formationID too, so a click on it opens the picker just as for a
        // filled cohort. The captain's -1 makes the click do nothing.
        if (isLocked) ui::ShowError(canvas, Loc::Battles::key_ClosedCohortBody());
        else if (id >= 0) OpenBuyPanelScroller(id);
    });
    card.on("swapped()", [this, card, id = cohort.formationID] {
        // A drop on card 3 means cohort 2. A drop on the captain's card gives -1, which
        // SwapCohorts turns down.
        const int targetCohort = card.value("swapTarget").toInt() - 1;  // the first card is the captain's
        SwapCohorts(id, targetCohort);
    });
}

void SubPnlBarracks::ShowTroopInfoPanel(eTroopType troop, bool isOnOffer)
{
    std::vector<eTroopType> troops;
    // A type gets one page however many cohorts have it. A legate with cohorts of Legionary,
    // Sapper and Legionary makes three pages, and a tap on the Sapper opens the one at index 2.
    const auto add = [&troops](eTroopType type) { addOnce(troops, type); };
    if (isOnOffer)
        for (const TroopTypes type : allBuyableTroopTypes) add(eTroopType(type));
    else
        for (const CohortCard& card : cohortCards(legion(), m_levels))
            if (card.state == ui::CardState::Select) add(card.troop);
    std::vector<TroopInfoPanel::Page> pages;
    for (const eTroopType type : troops) pages.push_back({type, m_levels[size_t(type)]});
    canvas.open<TroopInfoPanel>(pages, indexIn(troops, troop));
}

void SubPnlBarracks::showResupply()
{
    const Legion* legion = this->legion();
    const Resupply missing = legion ? resupplyOf(*legion, client.user) : Resupply();
    // This is also true without a legion, because an empty Resupply has no cohorts to fill.
    const bool isFull = missing.cohorts == 0;
    // An empty refusal means that the order may be sent. The same text chooses the label below and
    // is given to the button as its reason.
    const std::string refusal = client.explain<ApplyFormations>(resupplyRequest());
    // The second text only says "Can't fill cohorts", which fits every refusal.
    const std::string buttonText = refusal.empty() ? key_FillXFormations() : key_NeedMoreDenariiToRefill();
    m_resupply.setText(isFull ? key_CohortsFull() : fill(buttonText, {std::to_string(missing.cohorts)}));
    m_resupply.setPrice(missing.cost, Commodities::fakeCoin, missing.cost > client.user.coinBase);
    m_resupply.setReason(refusal);
}

// ---- The choice of troops

void SubPnlBarracks::makeOffers()
{
    m_picker.set("note", Loc::Battles::key_CohortsCostInBattle());
    // The cards follow the order of allBuyableTroopTypes. showOffers relies on this when it uses
    // one index for both lists.
    for (const TroopTypes troop : allBuyableTroopTypes) {
        const Button& card = m_offerCards.emplace_back(m_offers.add());
        card.setHint(key_CohortUISwitchCohortsTitle(), key_CohortUISwitchCohortsBody());
        card.setText(GetTroopNameLocalized(eTroopType(troop)));
        card.setSprite(ui::GetTroopPicture(eTroopType(troop)));
    }
}

void SubPnlBarracks::OpenBuyPanelScroller(int formationID)
{
    const Legion* legion = this->legion();
    // The cast turns a negative index into a huge number, so one comparison covers both ends of
    // the list.
    if (!legion || size_t(formationID) >= elementsOf(legion->formations).size()) return;
    // The offer cards are made at the first opening and reused afterwards; only their prices and
    // handlers are set again.
    if (m_offerCards.empty()) makeOffers();
    // The choice must be stored before showOffers, which looks the cohort up by this ID.
    m_chosenCohort = (*legion->formations)[formationID].setupID;
    showOffers();
    m_picker.set("shown", true);
}

/// Shows what each kind of troops costs in place of the chosen cohort.
void SubPnlBarracks::showOffers()
{
    const Cohort_FormationSetup* cohort = chosenCohort();
    // An update can come after the cohort has gone. Then there is nothing to price, and the picker
    // closes.
    if (!cohort) return m_picker.set("shown", false);
    for (size_t i = 0; i < m_offerCards.size(); ++i) {
        const TroopTypes troop = allBuyableTroopTypes[i];
        const TroopOffer offer = troopOffer(*cohort, troop, client.user.researches, client.user.rank);
        const Button& card = m_offerCards[i];
        // A negative cost is money back: -40 is shown as 40 with a plus sign, in the other colour.
        const bool isRefund = offer.cost < 0;
        std::string footText =
            (isRefund ? "+" : "") + ui::exactAmountWithIcon(Commodities::fakeCoin, std::abs(offer.cost));
        // Both texts replace the price, which troopOffer leaves at 0 for troops that the player
        // can't make yet.
        if (offer.action == TroopOffer::Research) footText = key_Research();
        if (offer.rankNeeded > 0) footText = rankText(offer.rankNeeded);
        card.set("footText", footText);
        card.set("footColour", QColor(isRefund ? ui::kLeaf : ui::kInk));
        // The way to the research panel may not be set. Then a Research offer can't be taken, and
        // a click on it opens the troop's info page instead.
        const bool hasResearchPanel = bool(canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory);
        const bool canTake =
            offer.action == TroopOffer::Buy || (offer.action == TroopOffer::Research && hasResearchPanel);
        card.set("canTake", canTake);
        // The mark is looked up with the request that SetFormation sends. Both come from
        // formationRequest, so they match as long as the chosen cohort is the same.
        card.setSent(client.deeds.isOnItsWay<::SetFormation>(formationRequest(troop)));
        const auto type = eTroopType(troop);
        card.set("hasInfo", true);
        card.set("infoHint", ui::hint(key_CohortUISwitchingCohortInfoTitle(), key_CohortUISwitchingCohortInfoBody()));
        card.onTapped("infoRequested()", [this, type] { ShowTroopInfoPanel(type, /*isOnOffer=*/true); });
        card.onClick([this, type, troop, canTake, action = offer.action] {
            if (!canTake) return ShowTroopInfoPanel(type, /*isOnOffer=*/true);
            if (action == TroopOffer::Buy) return askBeforeExchange(troop);
            // The way is fetched before the panel starts to close, so nothing after that call
            // reads a member of the panel.
            const auto& openResearchPanel = canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory;
            FadeAwayAndDestroyPanel();
            openResearchPanel(GetResearchFromTroopType(troop));
        });
    }
}

const Cohort_FormationSetup* SubPnlBarracks::chosenCohort() const { return findCohort(legion(), m_chosenCohort); }

/// Asks before exchanging troops that the player hasn't researched, because they can't be bought back. A legion can
/// have such troops from the start.
void SubPnlBarracks::askBeforeExchange(TroopTypes troop)
{
    const Cohort_FormationSetup* cohort = chosenCohort();
    // Three things must hold: the cohort has troops, the new type differs, and the player can't
    // make the old one. Topping up a cohort with its own type therefore never warns.
    const bool isIrreversible = cohort && hasTroopType(*cohort) && cohort->troopType != troop &&
                                !canMakeTroop(client.user.researches, cohort->troopType);
    const bool isRefused = client.check<::SetFormation>(formationRequest(troop)) != kAccepted;
    // A refused order skips the question, since the player would otherwise confirm a loss that
    // can't happen. Past this line `cohort` isn't null, because isIrreversible includes that test.
    if (!isIrreversible || isRefused) return SetFormation(troop);
    const std::string name = GetTroopNameLocalized(eTroopType(cohort->troopType));
    ui::warnFirst(*this, fill(Loc::Battles::key_TroopsCantBeBoughtBack(), {name}),
                  [this, troop] { SetFormation(troop); });
}

// The chosen cohort's ID is copied when the order is sent and compared when the reply arrives. A
// failed order closes the picker too, but only a successful one redraws the panel.
void SubPnlBarracks::SetFormation(TroopTypes troop)
{
    changeTroops<::SetFormation>(formationRequest(troop),
                                 [this, cohort = m_chosenCohort](const SetFormation_ReturnData& reply) {
                                     // The player may have opened the choice for the next cohort.
                                     if (m_chosenCohort == cohort) m_picker.set("shown", false);
                                     if (reply.Success) UpdateInfo();
                                 });
}

void SubPnlBarracks::ResupplyClicked()
{
    const auto onReply = [this](const ApplyFormations_ReturnData& reply) {
        // The mark is removed before the result is checked, so that a failed refill frees the
        // button as well.
        m_resupply.setSent(false);
        if (!reply.Success) return;
        UpdateInfo();
        client.guide().happened(GuideEvent::LegionRefilled);
    };
    // The button is only marked as sent if changeTroops returns true.
    m_resupply.setSent(changeTroops<ApplyFormations>(resupplyRequest(), onReply));
}

SetFormationParams SubPnlBarracks::formationRequest(TroopTypes troop) const
{
    return {.thisShardID = client.game.PlayingShardID,
            .legionID = m_legionID,
            .setupID = m_chosenCohort,
            .troopType = troop};
}

ApplyFormationsParams SubPnlBarracks::resupplyRequest() const
{
    return {.thisShardID = client.game.PlayingShardID, .legionID = m_legionID};
}

// Takes indexes into the legion's formations, but sends setupIDs. Equal indexes and those outside
// the list are dropped without a message; -1 becomes a huge size_t and fails the same comparison.
void SubPnlBarracks::SwapCohorts(int from, int to)
{
    const Legion* legion = this->legion();
    const size_t numCohorts = legion ? elementsOf(legion->formations).size() : 0;
    if (from == to || size_t(from) >= numCohorts || size_t(to) >= numCohorts) return;
    const SwapCohortsParams request{.thisShardID = client.game.PlayingShardID,
                                    .legionID = m_legionID,
                                    .setupID1 = (*legion->formations)[from].setupID,
                                    .setupID2 = (*legion->formations)[to].setupID};
    // No reply is handled here. The new order of the cards appears through the subscription to
    // Topic::Legions in Init.
    client.act<::SwapCohorts>(request);
}

template <class Deed>
bool SubPnlBarracks::changeTroops(const typename Deed::Params& request,
                                  std::function<void(const typename Deed::ReturnData&)> then)
{
    // The order outlives the panel, so this lambda must not capture `this`. It holds the client by
    // reference and the legion's ID by value, while `then`, which does use the panel, is wrapped
    // by the panel's lifetime.
    const auto onReply = [&client = client, legionID = request.legionID,
                          then = lifetime.guard(std::move(then))](const typename Deed::ReturnData& reply) {
        // The strength is updated before `then` runs, so a redraw in `then` comes after it.
        if (reply.Success) client.user.legions.showStrength(legionID, reply.updateID);
        then(reply);
    };
    return client.act<Deed>(request, Lifetime::forever(), onReply);
}

void SubPnlBarracks::refreshLegionsFromServer()
{
    // If no refresh is allowed now, the gleam is left out too, so it only accompanies a real
    // request.
    if (!client.user.legions.canRefreshLegions()) return;
    client.user.legions.forceLegionRefillRefresh();
    // A gleam crosses the cards, from beyond the left edge to beyond the right one.
    m_shine.set("position", -0.2);
    m_shine.tween("position", 1.2, 0.6s);
}
