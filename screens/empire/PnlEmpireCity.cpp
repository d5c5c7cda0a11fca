/*
 * Fills and runs the panel that shows one place on the empire map. SetSelected() stores the
 * place's ID, and refresh() reads a new PlacePage for it, hands that to the QML side as "page" and
 * lets the update methods set ranges, prices and reasons for refusal. Clicks then send orders to
 * the server with the selected city and the shown place copied into the request. The answers can
 * arrive after the panel has closed or moved on to another place, so their handlers work from
 * those copies and touch the panel only after checking that it still exists.
 */
#include "screens/empire/PnlEmpireCity.h"

#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/MovementRules.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Collectors.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/NewHome.h"
#include "model/actions/TownClaims.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Explorers.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "model/shard/Shard.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/modes/ChooseHomeMode.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Hud.h"

using engine::SoundEffectTypes;
using ShardIdentifier::getXPos;
using ShardIdentifier::getYPos;
using namespace Loc::General;
using namespace Loc::EmpireMap;

namespace {

/// Returns the sound for selecting a place; none for strongholds.
std::optional<SoundEffectTypes> soundOf(std::string_view kind)
{
    using enum SoundEffectTypes;
    if (kind == "city") return SelectCity;
    if (kind == "capital") return SelectCapital;
    if (kind == "town") return SelectBarbTown;
    if (kind == "village") return SelectBarbVillage;
    if (kind == "sacred") return SelectSacredSpace;
    return {};
}

// Filled by position in helpFor() and unpacked by position in showHelp(), so the order of the
// fields matters: swapping title and text would still compile, but show each in the other's place.
struct Help {
    std::string title;
    std::string text;
    AdvType advisor;
};

// The last return has no test: a village ends up there, and so does any kind that isn't listed
// above. A new kind therefore needs its own line, or it gets the text about villages.
Help helpFor(std::string_view kind, int64_t shardID)
{
    if (kind == "city")
        return {key_City(), fill(key_CityHelp(), {std::to_string(countPlots(shardID))}) + " " + key_CityLevelHelp(),
                AdvType::bldr};
    if (kind == "capital") return {key_Capital(), key_CapitalHelp(), AdvType::sntr};
    if (kind == "stronghold") return {key_Stronghold(), key_StrongholdHelp(), AdvType::milt};
    if (kind == "town") return {key_Town(), key_TownHelp(), AdvType::milt};
    if (kind == "sacred") return {Loc::EmpireMap::key_SacredSpace(), key_SacredSpacesHelp(), AdvType::milt};
    return {key_BarbarianVillage(), key_BarbarianVillageHelp(), AdvType::milt};
}

/// `placeID` and `cityShardID` are those of the order, as the player may have selected another place or city since.
void onCaptured(ui::UICanvasManager& canvas, int64_t placeID, int64_t cityShardID)
{
    // Taken from the canvas and not from a panel, because the panel that sent the order may be
    // gone by now.
    Client& client = canvas.client;
    updateHostility(client, placeID, cityShardID);
    canvas.to<ui::ways::Hud>().ForgetNewsOfPlace(placeID);
    ui::ShowNote(canvas, key_CaptureSuccess());
    canvas.audio.PlaySoundEffect(SoundEffectTypes::SuccessfulCapture);
    // Compares with the shard that is loaded at this moment, not with cityShardID, since the
    // player may have opened another one while the order was on its way.
    const bool isLoaded = placeID == client.game.PlayingShardID;
    if (isLoaded) client.scenes.ForceShardToChange();  // the next visit then shows the new owner
}

}

// Connects the controls once for the panel's whole life. The handlers read m_shardID and m_page
// when they run, not now, so they stay right when SetSelected() reuses the panel for another
// place.
void PnlEmpireCity::Init(int64_t shardID)
{
    Button(content, "btnHelp").onClick([this] { showHelp(); });
    Button(content, "BottomButtonsSection/btnView").onClick([this] { enter(); });
    m_join.onPay([this] { canvas.to<ui::ways::Empire>().OpenJoinCityPanel(m_shardID); });
    m_heading.onTapped("copied()", [this] {
        ui::copyText(canvas, QString::number(m_shardID), key_IDCopied(), ui::NotePlace::MiddleOfScreen);
    });
    m_viewOwner.onClick([this] { goTo(m_page.ownerShardID); });
    m_viewAttacker.onClick([this] { goTo(m_page.attackerShardID); });
    m_viewStronghold.onClick([this] { goTo(m_page.lockedBy); });
    m_marchToClaim.setHint(Loc::Tooltips::key_LegionUIMarchTitle(), Loc::Tooltips::key_MarchHereBody());
    m_marchToClaim.onClick([this] { march(); });
    m_marchToCity.setHint(Loc::Tooltips::key_LegionUIMarchTitle(), Loc::Tooltips::key_MarchHereBody());
    m_marchToCity.onClick([this] { march(); });
    m_marchToSacredSpace.onPay([this] { march(); });
    m_market.set("tableHeading", key_BuySellPrices());
    m_market.set("stockHint", key_Cargos());
    m_market.set("buyHeading", key_Buy());
    m_market.set("sellHeading", key_Sell());

    m_points.onMove([this](int) { updateClaim(); });
    m_sendPoints.onPay([this] { sendPoints(); });
    // Asks before it captures. With 120 points claimed against a defence of 100, the question
    // names 120 and then 120 - 100 = 20, the points that will hold the place afterwards.
    m_capture.onPay([this] {
        const auto points = [](int amount) { return ui::exactAmountWithIcon(Commodities::fakeImperialPoints, amount); };
        ui::CreateQuestionPanel(*this,
                                {.heading = key_Confirm(),
                                 .message = fill(key_ConfirmAttemptCapture(), {points(m_page.claimed)}) + " " +
                                            fill(key_PointsThatHold(), {points(m_page.claimed - m_page.defence)}),
                                 .answers = {{key_Capture(), [this] { capture(); }}, {key_Cancel()}}});
    });
    m_collectors.onMove([this](int) { updateCollectors(); });
    m_sendCollectors.setText(key_Dispatch());
    m_sendCollectors.onPay([this] { sendCollectors(); });

    // The topics report changes in the data, but time passes without one. Texts such as
    // protectionLeft come ready-made in the page, so they count down only if the page is read
    // again, here once a second.
    onChange({Topic::Empire, Topic::Explorers, Topic::Legions, Topic::Balances, Topic::Cities}, [this] { refresh(); });
    every(1s, [this] { refresh(); });
    // As the connection's context object, `this` ends the connection when the panel is destroyed,
    // so the lambda can't run on a panel that no longer exists.
    if (EmpireMap* map = EmpireMap::of(canvas))
        connect(map, &EmpireMap::moved, this, [this, map] {
            if (map->isCloseEnoughFor(m_shardID)) followPlace();
            else OnCustomClose();
        });
    // The first place takes the same path as later ones, so both start from the same state.
    SetSelected(shardID);
}

/// Sends points to claim the place, or to defend it.
void PnlEmpireCity::sendPoints()
{
    // Remembered now, because m_page may describe another place, or another owner, when the answer
    // comes.
    const bool isTopUp = m_page.isOwn;
    const SpendIPOnTownClaimParams request{
        .currentShardID = selectedCity(), .targetShardID = m_shardID, .numIPs = m_points.amount(), .topsUp = isTopUp};
    // With a defence of 100 and 25 points sent, the map gets 125 after a success. The value is
    // used only for a top-up; points sent as a claim leave the map's owner and defence alone.
    const int defenceAfterTopUp = m_page.defence + request.numIPs;
    // The map changes even if this page has closed meanwhile, as it does when the map moves.
    const auto onAnswer = [=, this, panel = lifetime.watch(), &canvas = canvas](const auto& reply) {
        if (reply.Success) ui::ShowNote(canvas, withColon(key_NumIPSent(), request.numIPs));
        if (reply.Success && isTopUp)
            canvas.client.empire.setOwner(request.targetShardID, request.currentShardID, defenceAfterTopUp);
        // Everything above uses only the canvas and the copied values. From here on members are
        // used, which is valid only while the panel exists, so new code that needs `this` belongs
        // below this line.
        if (panel.isOver()) return;
        m_sendPoints.setSent(false);
        refresh();
    };
    // Lifetime::forever() keeps the answer from being tied to the panel. That is why the handler
    // has to watch the panel's lifetime itself.
    m_sendPoints.setSent(client.act<SpendIPOnTownClaim>(request, Lifetime::forever(), onAnswer));
}

// The reply has two separate flags: Success means that the server carried out the attempt, and
// captureSucceeded that the place changed hands. Only an attempt that was carried out but didn't
// win the place shows key_CaptureFailed() here.
void PnlEmpireCity::capture()
{
    const AttemptTownCaptureParams request{.currentShardID = selectedCity(), .targetShardID = m_shardID};
    // The player learns the result even if this page has closed meanwhile.
    const auto onAnswer = [this, panel = lifetime.watch(), &canvas = canvas,
                           request](const AttemptTownCapture_ReturnData& reply) {
        const bool isCaptured = reply.Success && reply.captureSucceeded;
        if (isCaptured) onCaptured(canvas, request.targetShardID, request.currentShardID);
        else if (reply.Success) ui::ShowError(canvas, key_CaptureFailed());
        if (panel.isOver()) return;
        m_capture.setSent(false);
        // The comparison protects the amount that the player may have set for another place in the
        // meantime.
        if (isCaptured && m_shardID == request.targetShardID) m_points.setAmount(1);  // it now tops up the defence
        refresh();
    };
    m_capture.setSent(client.act<AttemptTownCapture>(request, Lifetime::forever(), onAnswer));
}

void PnlEmpireCity::sendCollectors()
{
    const SendExplorersParams request{
        .thisShardID = selectedCity(), .targetSettlement = collectorsTarget(), .numToSend = m_collectors.amount()};
    // Both numbers are kept as the player saw them when sending. The answer is compared with them,
    // and by then the page may have been refreshed or show another place.
    const int shownUnits = unitsToCollect();
    const int shownCargoes = m_page.cargoes;
    const auto onAnswer = [=, this, panel = lifetime.watch(), &canvas = canvas,
                           target = m_shardID](const SendExplorers_ReturnData& reply) {
        const bool isOpen = !panel.isOver();
        if (isOpen) m_sendCollectors.setSent(false);
        // A successful reply with an empty list is treated like a failure, since back() below
        // needs at least one party.
        if (!reply.Success || elementsOf(reply.shardExplorers).empty()) {
            if (isOpen) refresh();
            return;
        }
        canvas.audio.PlaySoundEffect(SoundEffectTypes::DispatchForagers);
        const Explorer& party = reply.shardExplorers->back();  // the one that has just left
        const int units = party.AmountRemaining;
        const bool wereOthersQuicker = units < shownUnits;  // then the party has taken all that was left
        ui::ShowNote(canvas, wereOthersQuicker
                                 ? fill(key_OthersWereQuicker(), {ui::amountWithIcon(party.CommodityType, units)})
                                 : key_CollectorsOnTheirWay());
        // If a cargo were 100 units, 10 shown cargoes and a party bringing 300 units would leave
        // 10 - 300 / 100 = 7. If the party brings less than was shown, nothing is left, so the
        // limit becomes 0.
        if (!isNewcomersVillage(request.targetSettlement))  // these always have the same number of cargoes
            canvas.client.empire.limitCargoes(
                target, wereOthersQuicker ? 0 : shownCargoes - units / getCargoSizes(party.CommodityType));
        if (isOpen && m_shardID == target) OnCustomClose();
    };
    m_sendCollectors.setSent(client.act<SendExplorers>(request, Lifetime::forever(), onAnswer));
}

/// Returns how much the chosen number of collectors will bring.
int PnlEmpireCity::unitsToCollect() const
{
    // This party exists only for the calculation. sendCollectors() compares the result with what
    // the real party brings, so a wrong estimate here would produce a false message that others
    // were quicker.
    const Explorer party{.CommodityType = getCollectedGoods(collectorsTarget()), .NumExplorers = m_collectors.amount()};
    return SendExplorers::unitsFor(client.user, party, m_page.cargoes);
}

/// Lets Escape close the cargo table first. While the player chooses a place on the map, Escape closes this page and
/// doesn't end the choice.
bool PnlEmpireCity::ClosePopup()
{
    if (m_trade.closeCargoTable()) return true;
    // A panel that is already closing isn't closed a second time.
    if (isPanelClosing() || !canvas.modes.current()) return false;
    OnCustomClose();
    return true;
}

void PnlEmpireCity::OnCustomClose()
{
    if (EmpireMap* map = EmpireMap::of(canvas)) map->select(-1);
    FadeAwayAndDestroyPanel();
}

void PnlEmpireCity::goTo(int64_t shardID)
{
    // Closing comes first because it clears the map's selection. Done after show(), it could undo
    // a selection made there.
    OnCustomClose();
    if (EmpireMap* map = EmpireMap::of(canvas)) map->show(shardID);
}

int64_t PnlEmpireCity::selectedCity() const { return client.game.PlayingShardID; }

/// Returns the village as the server identifies it: by its shard ID, but on the newcomers' island by a number.
int64_t PnlEmpireCity::collectorsTarget() const
{
    // 0 means that there is no such number, so only values above 0 replace the shard ID: 3 gives
    // 3, while 0 gives m_shardID.
    const int villageID = client.game.isOnFeedInWorld()
                              ? client.empire.map()->getFeedInSettlementID(getXPos(m_shardID), getYPos(m_shardID))
                              : 0;
    return villageID > 0 ? villageID : m_shardID;
}

// The order matters. Clearing m_page makes any known place differ from it, so refresh() passes the
// new page on. The buttons are released because an answer still awaited belongs to the former
// place. setUpTabs() and the sound need the kind that refresh() has read, and the amounts are set
// once the ranges are known. The last two updates then make prices and texts match those amounts.
void PnlEmpireCity::SetSelected(int64_t shardID)
{
    m_shardID = shardID;
    m_page = {};
    m_sendPoints.setSent(false);
    m_capture.setSent(false);
    m_sendCollectors.setSent(false);
    refresh();
    setUpTabs();
    m_points.setAmount(1);
    m_collectors.setAmount(1);
    updateClaim();
    updateCollectors();
    followPlace();
    if (const auto sound = soundOf(m_page.kind)) canvas.audio.PlaySoundEffect(*sound);
}

void PnlEmpireCity::setUpTabs()
{
    const std::string& kind = m_page.kind;
    const bool hasControlTab =  // newcomers can't claim places yet
        ShardIdentifier::isClaimableShard(m_shardID) && !client.game.isOnFeedInWorld();
    // The panel is reused, so the tabs of the former place have to go even if this one gets none.
    m_tabs.Setup({});  // a place without a second tab shows no tabs at all
    std::string firstTab = key_EmpireCityPanelForagingTab();
    if (kind == "capital") firstTab = key_CapitalPanelTradeTab();
    if (kind == "stronghold") firstTab = key_Status();
    if (hasControlTab) m_tabs.Setup({{.text = firstTab}, {.text = key_Control()}});
    m_tabs.SetTabPressed(0);
}

void PnlEmpireCity::refresh()
{
    // A closing panel still exists while it fades, and the timer or a topic can call this again.
    // Without the check, a place that has vanished could start the closing anew.
    if (isPanelClosing()) return;
    PlacePage page = readPlace(client, m_shardID);
    if (page.kind.empty()) return OnCustomClose();  // the map has changed
    // The page is passed on only when something in it has changed, which spares most ticks the
    // conversion. `page` may have been moved from here, so the code below reads m_page.
    if (setIfDifferent(m_page, std::move(page))) root.set("page", ui::valuesOf(m_page));
    m_viewOwner.setHint(client.empire.nameOf(m_page.ownerShardID));
    m_viewAttacker.setHint(client.empire.nameOf(m_page.attackerShardID));
    m_viewStronghold.setHint(client.empire.nameOf(m_page.lockedBy));
    if (m_page.kind == "stronghold") m_timeUntilRaid.setUntil(m_page.nextRaid);
    if (m_page.kind == "sacred") {
        m_timeUntilOpen.setUntil(m_page.opens);
        updateMarchToSacredSpace();
    }
    if (m_page.kind == "capital") {
        m_wares.show(readMarket(client, m_shardID));
        m_trade.show(m_shardID);
    }
    // A legion in the city first leaves it. The question about the march opens when the server has answered.
    const bool isLegionOrdered = client.deeds.isOnItsWay(Topic::Legions);
    m_marchToClaim.enable(!isLegionOrdered);
    m_marchToCity.enable(!isLegionOrdered);
    m_marchToSacredSpace.setSent(isLegionOrdered);
    // These run even if the page is unchanged, because they also depend on the player's points,
    // free collectors and offers of a home, which aren't part of it.
    updateClaim();
    updateCollectors();
    updateJoin();
}

/// Offers a plot in the city, unless the player already lives there.
void PnlEmpireCity::updateJoin()
{
    const HomeOffer offer = currentOffer(canvas);
    const bool isOffered = m_page.kind == "city" && offer.cityID >= 0 && !client.user.cities.isUserShard(m_shardID);
    root.set("canJoin", isOffered);
    if (!isOffered) return;
    m_join.setText(offer.isMove() ? key_RelocateCurrentForum() : key_FoundANewForumHere());
    // whyNoHome() returns a finished sentence and no error code, so the lack of money is
    // recognised by comparing it with the sentence for that code.
    const std::string refusal = whyNoHome(client, offer, m_shardID);
    const bool lacksMoney =  // then the button stays enabled, so that the player can see how much is missing
        refusal == explainRefusal(ErrorCodes::ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_DENARII_IN_FUND);
    m_join.setReason(lacksMoney ? "" : refusal);
}

/// Offers to march to the sacred space, or to enter it if the legion waits there. Only legions of its province can.
void PnlEmpireCity::updateMarchToSacredSpace() const
{
    using namespace Loc::Tooltips;
    m_marchToSacredSpace.setText(m_page.isLegionThere ? key_LegionUIEnterLocationTitle() : key_LegionUIMarchTitle());
    m_marchToSacredSpace.setHint(m_page.isLegionThere ? key_LegionUIEnterLocationBody() : key_MarchHereBody());
    const MapDefinition& map = *client.empire.map();
    const auto refusal = ErrorCodes::ERROR_CODE_MOVE_LEGION__SACRED_SPACES_LEGION_FROM_OTHER_PROVINCE;
    // The province is checked first, as it rules out both marching and entering. Whether the space
    // can be entered is asked only when the legion is already there, so it doesn't hold back a
    // march. The last branch clears a reason left from an earlier state.
    if (map.provinceOf(selectedCity()) != map.provinceOf(m_shardID))
        m_marchToSacredSpace.setReason(explainRefusal(refusal));
    else if (m_page.isLegionThere) m_marchToSacredSpace.setReason(whyNotToSacredSpace(client.user, m_shardID));
    else m_marchToSacredSpace.setReason({});
}

void PnlEmpireCity::march()
{
    if (EmpireMap* map = EmpireMap::of(canvas)) map->sendLegion(m_shardID);
    // Shows at once that an order is on its way, which locks the march buttons, instead of waiting
    // for the next tick.
    refresh();
}

void PnlEmpireCity::updateClaim()
{
    const int numPoints = int(client.user.ImperialPoints());
    // With 50 points the range is 1 to 50. With none it is 0 to 0, as a lower end of 1 would then
    // lie above the upper end.
    m_points.setRange(std::min(1, numPoints), numPoints);
    // The request asks about at least 1 point even when the stepper stands at 0, so the rules
    // judge a real order and the price never reads 0.
    const SpendIPOnTownClaimParams request{
        .currentShardID = selectedCity(), .targetShardID = m_shardID, .numIPs = std::max(1, m_points.amount())};
    m_sendPoints.setText(m_page.isOwn ? key_TopUp() : key_Send());
    m_sendPoints.setPrice(request.numIPs, Commodities::fakeImperialPoints);
    // Comes before the reasons of the rules, so that a player who can't have points yet sends no legion in vain.
    const std::string reason =
        m_page.isOwn ? adviseToRaiseLimit(ErrorCodes::ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP, client.user)
                     : whyNoClaim(client, m_shardID);
    m_sendPoints.setReason(reason.empty() ? client.explain<SpendIPOnTownClaim>(request) : reason);

    // The remaining time matters only to a claim that is already large enough. As long as points
    // are missing, the button keeps its usual text and its reason names the missing number, for
    // example 30.
    const bool mustWait = m_page.missing < 1 && !m_page.protectionLeft.empty();
    m_capture.setText(mustWait ? key_LocationInCooldown() + " (" + m_page.protectionLeft + ")" : key_Capture());
    const AttemptTownCaptureParams capture{.currentShardID = request.currentShardID, .targetShardID = m_shardID};
    m_capture.setReason(m_page.missing > 0
                            ? fill(key_SendMorePointsFirst(), {FormatNumberToStringWithCommas(m_page.missing)})
                            : client.explain<AttemptTownCapture>(capture));
}

void PnlEmpireCity::updateCollectors()
{
    const int64_t city = selectedCity();
    const int64_t target = collectorsTarget();
    const Commodities commodity = getCollectedGoods(target);
    const int numFree = client.user.explorers.NumAvailableExplorers(city);
    // Works like the range of points: 4 free collectors give 1 to 4, none give 0 to 0.
    m_collectors.setRange(std::min(1, numFree), numFree);
    const SendExplorersParams request{
        .thisShardID = city, .targetSettlement = target, .numToSend = std::max(1, m_collectors.amount())};
    const bool canCollect = m_page.lockedBy < 0 && m_page.cargoes > 0;  // else the page's hint explains why not
    const std::string refusal = canCollect ? client.explain<SendExplorers>(request) : m_page.hint;
    m_sendCollectors.setReason(refusal);
    const int units = unitsToCollect();
    std::string warning;  // empty when the section already shows the hint
    // There are three cases: an allowed order shows a warning if goods would be lost, a refused
    // one shows the refusal, and a place without anything to collect shows nothing here, though
    // the button still gets the hint as its reason.
    if (canCollect) warning = refusal.empty() ? warnOfLosses(m_page, units) : refusal;
    m_collect.set("refusal", warning);
    // This is a whole-number division, so an incomplete cargo isn't counted: at 100 units to a
    // cargo, 250 units would show as 2.
    m_collect.set("cargoes", QString::number(units / getCargoSizes(commodity)));
    m_collect.set("unitsText", units > 0 ? "+" + FormatNumberToStringWithCommas(units) : "");
    m_collect.set(
        "duration",
        withColon(key_Collection(), FormatTimeFromSeconds(getCollectorTime(client.user, city, target) / 1s, kClock)));
}

/// Moves the ring and the line to where the map shows the place now.
void PnlEmpireCity::followPlace() const
{
    const EmpireMap* map = EmpireMap::of(canvas);
    const auto position = map ? map->placeOnCanvas(m_shardID) : std::nullopt;
    // Leaves the ring where it was if the map doesn't give a position. It also guarantees that
    // `map` isn't null below, since a position can only come from a map.
    if (!position) return;
    const QPointF middle = root.get()->mapFromScene(*position);
    // A length can't be mapped directly, so a second point on the ring's edge is mapped too and
    // the distance is taken. At half scale, a middle at x = 400 with a radius of 60 gives 200 and
    // 230, hence a radius of 30.
    const QPointF edgeOfRing = root.get()->mapFromScene(*position + QPointF(map->ringRadiusOnCanvas(), 0));
    root.set("markedPoint", middle);
    root.set("ringRadius", edgeOfRing.x() - middle.x());
}

/// Opens the place's own map. The newcomers' island is a single place on the empire map: it opens the player's city.
void PnlEmpireCity::enter()
{
    const bool isNewcomersIsland = ShardIdentifier::isSamePlace(client.game.FakeRazuzivShardID, m_shardID);
    const int64_t target = isNewcomersIsland ? client.game.FeedInHomeShardID : m_shardID;
    OnCustomClose();
    client.scenes.OpenShardScene(target);
}

void PnlEmpireCity::showHelp()
{
    // The const reference keeps the returned Help alive until the end of the method, so the three
    // names stay valid.
    const auto& [title, text, advisor] = helpFor(m_page.kind, m_shardID);
    ui::CreateQuestionPanel(*this, {title, text, {{key_Ok()}}, advisor});
}
