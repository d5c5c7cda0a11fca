/*
 * Lets the player choose what a legion attacks a city for, whom it attacks and, for pillage or
 * capture, which goods or house bracket. Init() turns the reply into m_targets once; everything
 * shown later is worked out from m_targets and m_choice together with the player's present data. A
 * prize, then a target, then the goods or house are written to m_choice, and PopulateTargets()
 * redraws the lines, the explanation and the launch button after each step. The selection screen
 * works on m_pendingChoice, which replaces m_choice when the player confirms. Launching first
 * warns of an attack that would be in vain, then sends m_choice.
 */
#include "screens/battle/fort/PnlSelectInCityTargetToAttack.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "client/Client.h"
#include "client/Deeds.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "client/world/ServerClock.h"
#include "loc/BuildingTexts.h"
#include "loc/ConquestTexts.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/ResearchDescriptions.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Warehouse.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"
#include "ui/Dialogs.h"
#include "ui/GoodsTile.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/Losses.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"

#include <algorithm>

using namespace Loc::General;
using enum CityAttackPrizeTypes;

namespace {

// The texts are kept as functions and called when shown. The heading also serves as the launch
// button's reason while no target is chosen.
struct PrizeTexts {
    CityAttackPrizeTypes type;
    TextFunction heading;
    TextFunction description;
};
// The order counts twice: SetupAttackTypeButtons() adds one button per entry, so an entry and its
// button share an index, and the first entry that isn't refused becomes the initial prize. A
// selectable prize needs an entry here, because explainPrize() uses the entry it finds without a
// null check.
constexpr PrizeTexts kPrizeTexts[] = {
    {Glory, key_SelectAPlayerToGloryRaid, key_CityAttackGloryDescription},
    {ImperialPoints, key_SelectAPlayerToGrabImperialPointsFrom, key_CityAttackImperialPointsDescription},
    {Pillage, key_SelectAPlayerToPillage, key_CityAttackPillageDescription},
    {CaptureBuilding, key_SelectAPlayerToCaptureBuilding, key_CityAttackCaptureBuildingDescription},
    {Occupy, key_SelectAPlayerToOccupy, key_CityAttackOccupyDescription},
    {Raze, key_SelectAPlayerToRaze, key_CityAttackRazeDescription}};

// Has to be negative, as house brackets count from 0 and a choice is recognised by houseBand >= 0.
constexpr int kNoHouse = -1;

}

// The legion and the targets have to be stored before SetupAttackTypeButtons(), which selects the
// first possible prize and thereby fills the lines at once.
void PnlSelectInCityTargetToAttack::Init(int32_t legionID, const PreAttackCity_ReturnData& reply)
{
    m_legionID = legionID;
    m_targets = describeTargets(client, reply);
    heading.setText(key_AttackCity());
    m_heading.setText(key_CityAttackPanelRightMessage());
    m_info.setText(key_CityAttackPanelRightMessage());
    using namespace Loc::Tooltips;
    using ui::hint;
    root.set("hints", QVariantMap{{"arch", hint(key_CityAttackUIArchOnTitle(), key_CityAttackUIArchOnBody())},
                                  {"noArch", hint(key_CityAttackUIArchOffTitle(), key_CityAttackUIArchOffBody())},
                                  {"cost", hint(key_CityAttackUIAttackCostTitle(), key_CityAttackUIAttackCostBody())},
                                  {"glory", hint(key_Glory(), Loc::Battles::key_GloryOfRaidHint())}});
    m_launch.setText(key_LaunchAttack());
    m_launch.onPay([this] { DoOnBtnLaunchAttackPressed(); });
    // Reads m_choice when clicked, so this one handler explains whichever prize is chosen by then.
    Button(m_picture, "info/btnHelpSquare").onClick([this] {
        ui::CreateQuestionPanel(*this, {.heading = getCityAttackTypeLocalized(m_choice.type),
                                        .message = getCityAttackTypeExplanation(m_choice.type),
                                        .answers = {{key_Ok()}},
                                        .advisor = AdvType::milt});
    });
    m_lines.setEmptyText(key_NoTargets());
    // The target has to be set before the selection screen opens, because OpenSelectScreen() does
    // nothing without one. For prizes that need no further choice, the tap alone completes the
    // selection.
    m_lines.onTap([this](const CityAttackPlayerLine& line) {
        SetTargetUserID(line.id);
        if (needsChoice()) OpenSelectScreen();
    });
    m_lines.onAct([this](const CityAttackPlayerLine& line, const QString&) {
        SetTargetUserID(line.id);
        OpenSelectScreen();
    });
    m_confirm.setText(key_Select());
    // Up to this point m_choice is untouched, so closing the screen in another way drops the
    // pending goods or house. PopulateTargets() then brings the new choice into the line and the
    // launch button.
    m_confirm.onClick([this] {
        m_choice = m_pendingChoice;
        CloseSelectScreen();
        PopulateTargets();
    });
    SetupAttackTypeButtons();
    // If every prize is refused, nothing has called PopulateTargets() with a prize, so the button
    // needs this call to get its first state.
    UpdateLaunchAttackButton();
    // Coins decide whether a line is too expensive, and imperial points whether there is room for
    // more, so a changed balance needs new lines and texts.
    onChange({Topic::Balances}, [this] { PopulateTargets(); });
    every(1s, [this] { PopulateTargets(); });  // for the countdowns of protected players
}

bool PnlSelectInCityTargetToAttack::ClosePopup()
{
    // Has to be read before the screen is hidden, or the result would no longer tell whether there
    // was a screen to close.
    const bool wasOpen = m_selectionScreen.isShown();
    CloseSelectScreen();
    return wasOpen;
}

// ---- The prize

void PnlSelectInCityTargetToAttack::SetupAttackTypeButtons()
{
    // If the legion isn't found, every prize counts as refused and no explanation is shown, since
    // whyNoPrize() needs a legion.
    const Legion* legion = findLegion(client.user, m_legionID);
    CityAttackPrizeTypes first = Invalid;
    m_types.clear();
    for (const auto& [type, heading, description] : kPrizeTexts) {
        const PrizeRefusal refusal = legion ? refusalOfPrize(client, *legion, type) : PrizeRefusal{.isRefused = true};
        const Item item = m_types.add();
        item.set("name", getCityAttackTypeLocalized(type));
        item.set("banner", ui::GetAttackTypeBannerImage(type));
        item.set("isLocked", refusal.isRefused);
        if (!refusal.isRefused && first == Invalid) first = type;
        // The handler keeps its own copy of the refusal found during set-up. The lock and its
        // explanation therefore stay the same until the buttons are set up again.
        Button(item).onClick([this, refusal, type = type] {
            if (refusal.isRefused) DisplayMessageWhyAttackTypeIsDisabled(type, refusal);
            else SelectCityAttackOption(type);
        });
    }
    // With no prize to select, the reason takes the place of the general request in m_info, and
    // the heading is emptied so that it doesn't ask for a choice the player can't make.
    if (first != Invalid) SelectCityAttackOption(first);
    else if (const std::string missing = legion ? whyNoPrize(client, *legion) : ""; !missing.empty()) {
        m_heading.setText({});
        m_info.setText(missing);
    }
}

void PnlSelectInCityTargetToAttack::DisplayMessageWhyAttackTypeIsDisabled(CityAttackPrizeTypes type,
                                                                          const PrizeRefusal& refusal)
{
    using Reason = ReasonWhyCityAttackTypeIsInvalid;
    // Each matching reason below overwrites the text, so a specific reason wins over the general
    // one for Raze. A reason without a text leaves it empty, and no message appears. For a
    // province limit, level 2 leads to the key that ends in 3.
    std::string text;
    if (type == Raze) text = Loc::ResearchDescriptions::key_CityAttack_Raze();  // disabled for all players
    if (refusal.reason == Reason::research) text = explainMissingResearch(client, type);
    if (refusal.reason == Reason::LegionsCityCantMoveHere) text = Loc::Error::key_LegionsCityCantMoveHere();
    if (refusal.reason == Reason::noVaultSpace) text = Loc::Error::key_NoCaptureVaultSpace();
    // Province levels begin with 0, the numbers of these texts with 1. There is no text for Rome.
    if (refusal.reason == Reason::provincelevel && refusal.provinceLevel >= 0 && refusal.provinceLevel < kRome)
        text = LocalizationManager::GetTranslation("Error/key_NotifyCityAttackProvinceLevelLimit" +
                                                   std::to_string(refusal.provinceLevel + 1));
    if (!text.empty()) ui::ShowError(canvas, text);
}

void PnlSelectInCityTargetToAttack::SelectCityAttackOption(CityAttackPrizeTypes type)
{
    // Choosing the same prize again must keep the target and the goods, which the next line would
    // reset.
    if (m_choice.type == type) return;
    // Replaces the whole choice. The target, goods and house go back to their defaults, so a house
    // picked for a capture can't remain when the player changes to pillage.
    m_choice = {.type = type};
    // Runs through all entries, even after the match, so that the mark of the previously chosen
    // button is taken away.
    for (size_t i = 0; i < std::size(kPrizeTexts); ++i) {
        const PrizeTexts& texts = kPrizeTexts[i];
        m_types.at(int(i)).set("chosen", texts.type == type);
        if (texts.type != type) continue;
        m_heading.setText(texts.heading());
        m_heading.punch(0.1);
        m_banner.setSprite(ui::GetAttackTypeBannerImage(type));
    }
    root.set("isPrizeChosen", true);
    PopulateTargets();
}

// ---- The target

const PreAttackInfoClient* PnlSelectInCityTargetToAttack::target() const
{
    // Null if no target has the chosen ID, for example before the player has picked one. Callers
    // have to check for this or rely on a caller that did.
    return findIn(m_targets, m_choice.targetUserID, &PreAttackInfoClient::userID);
}

// Decides whether a tap opens the selection screen, whether a line shows its choice, and whether
// the launch button waits for goods or a house.
bool PnlSelectInCityTargetToAttack::needsChoice() const
{
    return m_choice.type == Pillage || m_choice.type == CaptureBuilding;
}

void PnlSelectInCityTargetToAttack::PopulateTargets()
{
    // Keeps the timer and balance changes from overwriting the request or refusal in m_info while
    // there is no prize. It also protects explainPrize(), which finds no table entry for Invalid.
    if (m_choice.type == Invalid) return;
    // Each line is computed anew from the stored target, so prices, countdowns and reasons follow
    // the current balance and time. The chosen line is then marked again by its ID.
    m_lines.show(partOfEach(m_targets, [this](const PreAttackInfoClient& target) { return lineOf(target); }));
    m_lines.choose(m_choice.targetUserID);
    m_info.setText(explainPrize());
    UpdateLaunchAttackButton();
}

/// Returns the store of the legion's home; nothing if it isn't known.
std::optional<Store> PnlSelectInCityTargetToAttack::storeAtHome() const
{
    const Legion* legion = findLegion(client.user, m_legionID);
    return legion ? client.deeds.storeIn(legion->homeShard) : std::nullopt;
}

/// Explains why the legion's home has no room for the goods, so that pillaging them would bring nothing. Returns an
/// empty text if it has room.
std::string PnlSelectInCityTargetToAttack::whyNotStored(Commodities commodity) const
{
    const auto store = storeAtHome();
    // An unknown store gives an empty text too, just like having room. The leading :: is needed
    // because the member of the same name would otherwise hide the free function.
    return store && commodity != Commodities::nothing ? ::whyNotStored(*store, commodity) : "";
}

// The first obstacle found replaces the description: no room for imperial points, then no room for
// the goods, then a reduced share. The additions for occupying and pillaging follow when none of
// these applies.
std::string PnlSelectInCityTargetToAttack::explainPrize() const
{
    if (m_choice.type == ImperialPoints && roomForImperialPoints(client.user.playerNow()) < 1)
        return key_AtImperialPointCap();
    if (const std::string reason = whyNotStored(m_choice.commodity); !reason.empty()) return reason;
    // Without a target the share counts as 100, so the plain description is shown. A target that
    // offers 50 percent gets the text about the reduced share instead.
    const PreAttackInfoClient* chosen = target();
    // The room in the vault makes no difference to the percentage.
    const int percent = chosen ? offerOf(client, *chosen, m_choice.type, /*hasVaultSpace=*/true).percent : 100;
    if (percent < 100) return fill(Loc::Battles::key_RobbedLately(), {withPercentSign(percent)});
    std::string description = findIn(kPrizeTexts, m_choice.type, &PrizeTexts::type)->description();
    const Legion* legion = findLegion(client.user, m_legionID);
    if (m_choice.type == Occupy && legion) {  // the suburb of the legion's home moves to the occupied place
        description += " " + Loc::EmpireMap::key_SuburbThenStays() + " " + Loc::EmpireMap::key_MovingEndsOffice();
        addPart(description, " ", ui::describeLossesOfMove(client, legion->homeShard, placeOf(*legion)));
    }
    // Full stores have already returned above, so this tells how much of the chosen goods still
    // fits.
    if (const auto store = storeAtHome();
        m_choice.type == Pillage && m_choice.commodity != Commodities::nothing && store) {
        const double room = store->roomFor(m_choice.commodity);
        return description + " " + fill(Loc::EmpireMap::key_StoreTakesOnly(), {wholeNumber(room)});
    }
    return description;
}

/// Explains why a target can't be attacked for the next `seconds`. Newcomers are protected for days, and every player
/// for an hour after an attack. If the chosen prize has to wait for longer, the text only speaks of the prize.
std::string PnlSelectInCityTargetToAttack::explainWait(const PreAttackInfoClient& target, int64_t seconds) const
{
    using namespace Loc::Battles;
    // Compares the player's own protection with the whole wait. With 600 seconds of protection and
    // a wait of 3000, the prize is what rests. If both are 3000, the player is protected after an
    // attack, as that is within the hour; if both are two days, the player is a newcomer.
    const int64_t protectedFor = client.serverClock.secondsUntil(target.targetCooldownEndTime);
    std::string text;
    if (protectedFor < seconds) text = key_PrizeRests();
    else if (seconds * 1s > kPeaceAfterAttack) text = key_NewcomerIsProtected();
    else text = key_PlayerIsProtected();
    return fill(text, {FormatTimeFromSeconds(seconds, kInSentence)});
}

// Serves both the list and the launch button, so a reason given here appears in the line and also
// on the button once that target is chosen.
CityAttackPlayerLine PnlSelectInCityTargetToAttack::lineOf(const PreAttackInfoClient& target) const
{
    const Legion* legion = findLegion(client.user, m_legionID);
    // Without a known legion there is no home to look at, and the vault counts as full.
    const bool hasVaultSpace = legion && client.user.vault.HasVaultSpaceForCapturedBuilding(legion->homeShard);
    const CityAttackOffer offer = offerOf(client, target, m_choice.type, hasVaultSpace);
    CityAttackPlayerLine line;
    line.id = target.userID;
    // The name comes from a player, so characters in it must not act as markup.
    line.name = escaped(target.username);
    line.seal = ui::sealOf(client, target.userID);
    line.rank = target.rank;
    line.cost = FormatNumberToStringWithCommas(offer.cost);
    line.isTooExpensive = client.user.coinBase < offer.cost;
    line.hasArch = target.hasArch;
    if (m_choice.type == Glory && offer.reward > 0) {
        line.prize = FormatNumberToStringWithCommas(offer.reward);
        line.prizeSprite = ui::GetComIcon(Commodities::fakeGlory);
    }
    // The countdown gets a percentage only for a partial prize: 50 is added, while 0 and 100 are
    // left out. At 0 the reason below explains the wait.
    if (offer.seconds > 0) {
        line.note = FormatTimeFromSeconds(offer.seconds, kClock);
        if (offer.percent > 0 && offer.percent < 100) line.note += " · " + withPercentSign(offer.percent);
    }
    // A missing prize is reported before a missing sum, because saving coins wouldn't help. Among
    // these reasons the wait comes first, as it applies to any prize.
    if (!offer.hasPrize) {
        if (offer.percent < 1) line.reason = explainWait(target, offer.seconds);
        else if (m_choice.type == ImperialPoints) line.reason = key_NoImperialPoints();
        else if (m_choice.type == Pillage) line.reason = key_NoCommodities();
        else if (m_choice.type == CaptureBuilding && !hasVaultSpace) line.reason = key_NoVaultSpace();
        else if (m_choice.type == CaptureBuilding)
            line.reason = target.hasHousesToResearch ? key_ResearchRequired() : key_NoTargets();
        else line.reason = key_NoReward();
    } else if (line.isTooExpensive) {
        // Tells a temporary lack from a lasting one. With 500 coins and a purse that holds 1000, a
        // cost of 900 can be saved up for, but a cost of 1200 can't be reached with this purse.
        const bool canSaveUp = offer.cost <= getPurseCap(client.user);
        line.reason = canSaveUp ? key_NotEnoughCoin() : Loc::Battles::key_TreasuryTooSmall();
    } else if (m_choice.type == ImperialPoints && line.note.empty()) {
        line.note = key_ImperialPointsAvailable();
    }
    if (!needsChoice()) return line;

    // The goods or house belong to one target, so the other lines keep the general request to
    // select something.
    const bool isChosen = target.userID == m_choice.targetUserID;
    line.choice = m_choice.type == Pillage ? key_SelectCommodity() : key_SelectBuilding();
    if (isChosen && m_choice.commodity != Commodities::nothing) {
        line.choice = getCommodityNameLocalized(m_choice.commodity);
        line.choiceSprite = ui::GetComIcon(m_choice.commodity);
    }
    if (isChosen && m_choice.houseBand >= 0) line.choice = GetHousingBracketName(m_choice.houseBand);
    return line;
}

void PnlSelectInCityTargetToAttack::SetTargetUserID(int64_t userID)
{
    // What one target has, another may lack, so a new target drops the goods or house but keeps
    // the prize. Tapping the chosen target again keeps them.
    if (m_choice.targetUserID != userID) m_choice = {.type = m_choice.type, .targetUserID = userID};
    PopulateTargets();
}

void PnlSelectInCityTargetToAttack::UpdateLaunchAttackButton()
{
    const PreAttackInfoClient* chosen = target();
    // Either goods or a house completes the choice, since choose() sets one and clears the other.
    // Bracket 0 is a valid house.
    const bool isComplete =
        chosen && (!needsChoice() || m_choice.commodity != Commodities::nothing || m_choice.houseBand >= 0);
    // Without a target the default line empties the price and the name, seal and rank that a
    // former target left behind.
    const CityAttackPlayerLine line = chosen ? lineOf(*chosen) : CityAttackPlayerLine();
    m_launch.setPrice(line.cost, ui::GetComIcon(Commodities::fakeCoin), line.isTooExpensive);
    // The order follows the player's steps: prize, target, an obstacle at that target, then goods
    // or house. An obstacle comes before the missing choice, so nobody is asked to pick goods from
    // a target that can't be attacked.
    if (m_choice.type == Invalid) m_launch.setReason(key_CityAttackPanelRightMessage());
    else if (!chosen) m_launch.setReason(m_heading.text());  // asks the player to select a target
    else if (!line.reason.empty()) m_launch.setReason(line.reason);
    else if (!isComplete)
        m_launch.setReason(m_choice.type == Pillage ? key_SelectACommodityToPillage() : key_SelectABuildingToCapture());
    else m_launch.setReason({});
    m_chosenTarget.set("name", line.name);
    m_chosenTarget.set("seal", line.seal);
    m_chosenTarget.set("rank", line.rank);
    if (!needsChoice()) m_chosenTarget.set("prize", line.prize);
    else m_chosenTarget.set("prize", isComplete ? line.choice : "");
}

/// Returns why the legion couldn't fight for the prize after the player has paid for the attack; empty if it can.
std::string PnlSelectInCityTargetToAttack::explainVainAttack() const
{
    const Legion* legion = findLegion(client.user, m_legionID);
    const PreAttackInfoClient* chosen = target();
    // Without a legion or target there is nothing to judge, so no warning is raised.
    if (!legion || !chosen) return {};
    if (!hasTroops(*legion)) return explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY);
    // After entering the city, the player also has to pay the battle at the target's forum.
    const int entryCost = CalculatePvPCost(client.user.rank, chosen->rank, m_choice.type);
    const UnaffordablePrices unaffordable = unaffordablePricesOfForumBattle(client, *legion, *chosen, entryCost);
    // Collects just the prices the player can't pay. If 200 coins and nothing else are lacking,
    // the text names the coins alone; if nothing is lacking, it stays empty and so does the
    // result.
    std::string price;
    for (const auto& [commodity, amount] : {std::pair(Commodities::fakeCoin, unaffordable.coins),
                                            {Commodities::fakeImperialPoints, unaffordable.imperialPoints},
                                            {Commodities::fakeCommandPoints, unaffordable.commandPoints}})
        if (amount > 0) addPart(price, " ", ui::exactAmountWithIcon(commodity, amount));
    return price.empty() ? price : fill(Loc::Battles::key_ForumCostsMore(), {price});
}

void PnlSelectInCityTargetToAttack::DoOnBtnLaunchAttackPressed()
{
    // A doubt is a warning and not a refusal: the player can still launch the attack from the
    // dialog.
    const std::string doubt = explainVainAttack();
    if (doubt.empty()) return launchAttack();
    ui::CreateQuestionPanel(
        *this, {.heading = key_Warning(),
                .message = doubt,
                .answers = {{.text = key_LaunchAttack(), .action = [this] { launchAttack(); }, .isDangerous = true},
                            {key_Cancel()}},
                .advisor = AdvType::milt});
}

void PnlSelectInCityTargetToAttack::launchAttack()
{
    // The reply releases the button in either case. After a failure the panel stays open with its
    // choice, so the player can try again; after a success it is destroyed, which has to be the
    // last step here.
    m_launch.setSent(attackCity(client, m_legionID, m_choice, lifetime, [this](const AttackCity_ReturnData& reply) {
        m_launch.setSent(false);
        if (reply.Success) DestroyPanel();
    }));
}

// ---- The choice of goods or a house

void PnlSelectInCityTargetToAttack::OpenSelectScreen()
{
    // fillGoods() and fillHouses() use target() without a null check and rely on this one.
    if (!target()) return;
    const bool isHouse = m_choice.type == CaptureBuilding;
    // Starting from the present choice marks the goods or house picked earlier and lets the player
    // confirm them again at once.
    m_pendingChoice = m_choice;
    m_selectionScreen.set("showsHouses", isHouse);
    m_selectionScreen.set("title", isHouse ? key_SelectABuildingToCapture() : key_SelectACommodityToPillage());
    if (isHouse) fillHouses();
    else fillGoods();
    m_confirm.enable(m_pendingChoice.commodity != Commodities::nothing || m_pendingChoice.houseBand >= 0);
    m_selectionScreen.show();
}

void PnlSelectInCityTargetToAttack::CloseSelectScreen() { m_selectionScreen.hide(); }

// Callers pass either goods with kNoHouse or a bracket with Commodities::nothing, so both are
// never set together. The list is rebuilt to move the mark, which replaces the tile or item that
// was clicked.
void PnlSelectInCityTargetToAttack::choose(Commodities commodity, int houseBand)
{
    m_pendingChoice.commodity = commodity;
    m_pendingChoice.houseBand = houseBand;
    m_confirm.enable();
    if (m_choice.type == CaptureBuilding) fillHouses();
    else fillGoods();
}

void PnlSelectInCityTargetToAttack::fillGoods()
{
    const int level = getResearchLevel(client.user.researches, Researches::CityAttack_Pillaging);
    m_goods.clear();
    // Shows every rank, even those not yet researched. At level 2 the groups 1 and 2 are open,
    // while the goods of higher ranks appear disabled.
    for (int rank = 1; rank <= getNumResearchLevels(Researches::CityAttack_Pillaging); ++rank) {
        const Item group = m_goods.add();
        const bool isOpen = level >= rank;
        group.set("heading", LocalizationManager::GetTranslation("General/key_PillageRank" + std::to_string(rank)));
        group.set("isUnlocked", isOpen);
        const Group tiles(group, "resourcesGrid");
        for (const Commodities commodity : getCityAttackPillageCommodities(rank)) {
            const ui::GoodsTile tile(tiles.add());
            const bool isAvailable = isOpen && target()->HasThisCommodity(commodity);
            tile.SetCommodity(commodity);
            // In an open group, goods the target lacks say so. Otherwise the hint tells whether
            // the legion's home has no room, which doesn't disable the tile: such goods can still
            // be chosen.
            tile.setHint(getCommodityNameLocalized(commodity),
                         isOpen && !isAvailable ? Loc::Battles::key_NoneToPillage() : whyNotStored(commodity));
            if (!isAvailable) tile.ShowAsDisabled();
            tile.enable(isAvailable);
            tile.set("chosen", isAvailable && commodity == m_pendingChoice.commodity);
            // choose() replaces this tile, so it has to wait until the click has been handled.
            tile.SetButtonListener(
                [this, commodity] { root.after(0s, [this, commodity] { choose(commodity, kNoHouse); }); });
        }
    }
}

/// Lists the best available house first.
void PnlSelectInCityTargetToAttack::fillHouses()
{
    // A negative bracket means that the target has no house to capture; the list then simply runs
    // from the highest bracket down.
    const int highestAvailable = target()->GetHighestAvailableHouseBracket();
    std::vector<int> brackets;
    if (highestAvailable >= 0) brackets.push_back(highestAvailable);
    // The best available bracket is skipped here as it is already in front. If the highest is 5
    // and the best available 3, the order is 3, 5, 4, 2, 1, 0.
    for (int bracket = highestHouseBracket(client); bracket >= 0; --bracket)
        if (bracket != highestAvailable) brackets.push_back(bracket);
    m_houses.clear();
    for (const int bracket : brackets) {
        // A target without houseBrackets offers no house, so every item then shows the reason.
        const bool isAvailable = target()->houseBrackets && valueAt(*target()->houseBrackets, bracket);
        const HouseLevels levels = GetHouseCaptureBracketLevels(bracket);
        const Item house = m_houses.add();
        house.set("name", GetHousingBracketName(bracket));
        house.set("levels", fill(key_BetweenLevelXAndX(),
                                 {std::to_string(levels.lowerLevel), std::to_string(levels.upperLevel)}));
        house.set("sprite", ui::pictureOfBuilding(houseOfLevel(levels.upperLevel)));
        house.set("best", bracket == highestAvailable ? key_HighestAvailable() : Text());
        house.set("chosen", isAvailable && bracket == m_pendingChoice.houseBand);
        // Leaving the loop body here means that an unavailable house gets no click handler and
        // can't become the pending choice.
        if (!isAvailable) {
            house.set("reason", key_NoBuildingsAtThisLevelAvailableFromTarget());
            continue;
        }
        // choose() replaces this item, so it has to wait until the click has been handled.
        Button(house).onClick(
            [this, bracket] { root.after(0s, [this, bracket] { choose(Commodities::nothing, bracket); }); });
    }
}
