#include "screens/trade/SuburbPanelPlanningPermissions.h"

#include "base/Texts.h"
#include "client/Act.h"
#include "client/world/CityMoves.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/NewHome.h"
#include "model/actions/PlanningPermissions.h"
#include "model/rules/Belongings.h"
#include "model/rules/Relocation.h"
#include "screens/trade/PnlSuburbMenu.h"
#include "ui/Colours.h"
#include "ui/Descriptions.h"
#include "ui/Dialogs.h"
#include "ui/Losses.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Login.h"

using namespace Loc::SuburbPanel;

namespace {

/// Returns one of the texts that each region has.
std::string textOf(int region, const std::string& name)
{
    return LocalizationManager::GetTranslation("SuburbPanel/key_Region" + std::to_string(region) + name);
}

/// Explains a permission that is for sale.
ui::TitledText explainPermission(int region, int cityID)
{
    std::string name = "Permission";
    if (region == kInnerEmpire) name = cityID == 0 ? "RelocatePermission" : "FoundPermission";
    return {fill(textOf(region, name + "Title"), {suburbNumeral(cityID)}), textOf(region, name + "Body")};
}

}

/// Returns the field's state by the name that the QML file uses.
const char* SuburbPanelPlanningPermissions::stateOf(Field field)
{
    switch (field) {
    case Field::Nothing: return "";
    case Field::Here: return "here";
    case Field::Permitted: return "permitted";
    case Field::Past: return "past";
    case Field::Bound: return "locked";
    case Field::Open: return "open";
    case Field::Guest:  // a guest sees the price, too
    case Field::Later: break;
    }
    return "later";
}

void SuburbPanelPlanningPermissions::Init(int cityID, int region)
{
    m_cityID = cityID;
    m_region = region;
    root.set("cityID", cityID);
    root.set("region", region);
    QVariantList regions;
    for (const auto each : allBetween(ProvinceZones::region0TutorialIsland, ProvinceZones::region5Rome)) {
        regions << QVariantMap{{"name", Text(ConvertProvinceZoneToName(each))},
                               {"colour", ui::GetProvinceZoneColor(each)}};
    }
    root.set("regions", regions);
    root.set("romeText", key_RomeSuburbInfoBox());
    root.onTapped("chosen()", [this] {
        m_cityID = root.value("cityID").toInt();
        m_region = root.value("region").toInt();
        if (m_region == kHomeland) client.game.migrationSigns.toItaly = false;  // the player has followed the sign
        UpdateFields();
    });
    root.onTapped("regionTapped(int)", [this](int region) { explainRegion(region); });
    m_confirm.onPay([this] { confirm(); });
    onChange({Topic::Balances, Topic::Cities, Topic::Empire}, [this] { UpdateFields(); });
    UpdateFields();
    every(1s, [this] {  // seconds, for the countdown to the next move
        if (!m_isBuying) explainChosen();
    });
}

SuburbPanelPlanningPermissions::Field SuburbPanelPlanningPermissions::fieldOf(const PlayerCityData& suburb,
                                                                              int region) const
{
    const Moment moment = client.deeds.moment();
    const int currentRegion = isFounded(suburb) ? moment.map.levelOf(suburb.thisShardID) : -1;
    if (currentRegion == region) return Field::Here;
    if (region < kInnerEmpire) {  // the newcomers' island or the homeland
        if (suburb.ID > 0) return Field::Nothing;
        if (region == kHomeland && client.game.isOnFeedInWorld()) return Field::Open;
        if (region < getLevelOfFirstCity(client.user, moment)) return Field::Past;
        // After a loss, the first city can be founded anywhere up to its permission.
        if (isPermittedIn(region, suburb)) return Field::Permitted;
        return Field::Later;
    }
    if (getRelocationPointCost(suburb.ID, region) < 0) return Field::Nothing;  // only the last city can be in Rome
    if (getLevelOfFirstCity(client.user, moment) < kInnerEmpire && (suburb.ID > 0 || region > kInnerEmpire))
        return Field::Bound;
    if (isPermittedIn(region, suburb)) return Field::Permitted;
    const bool isForSale = region == nextPermission(suburb) && getPermissionCost(client.user, moment, suburb.ID) >= 0;
    if (!isForSale) return Field::Later;
    const bool leavesHomeland = suburb.ID == 0 && region == kInnerEmpire;
    return leavesHomeland && mustRegister() ? Field::Guest : Field::Open;
}

void SuburbPanelPlanningPermissions::UpdateFields()
{
    QVariantList cities;
    for (const PlayerCityData& suburb : client.user.cityData) {
        QVariantList fields;
        for (int region = 0; region <= kRome; ++region) {
            const Field field = fieldOf(suburb, region);
            // Also shown before the permission is for sale
            const int price = getRelocationPointCost(suburb.ID, region);
            const bool isAffordable = field == Field::Open && client.user.relocationPoints >= price;
            fields << QVariantMap{
                {"state", stateOf(field)},
                {"price", price},
                {"affordable", isAffordable},
                {"bubble", isAffordable && region == kHomeland && client.game.migrationSigns.toItaly ? "!" : ""}};
        }
        cities << QVariant(fields);
    }
    root.set("fields", cities);
    explainChosen();
}

void SuburbPanelPlanningPermissions::explainChosen()
{
    const PlayerCityData* suburb = findSuburb(client.user, m_cityID);  // nullptr until a field is chosen
    const Field field = suburb ? fieldOf(*suburb, m_region) : Field::Nothing;
    m_isBuying = field == Field::Open || field == Field::Guest;
    // offerHome() also sets up the button.
    const bool canMove = (field == Field::Here || field == Field::Permitted) && offerHome(*suburb);
    // In a single call, since a button that is hidden even for a moment misses a press.
    m_confirm.show(m_isBuying || canMove);
    const auto showTexts = [this](const std::string& heading, const std::string& body) {
        m_heading.setText(heading);
        m_body.setText(body);
    };
    switch (field) {
    case Field::Nothing:
    case Field::Past:
        return showTexts(key_YourCitySuburbsPlanningPermissionsTitle(), key_YourCitySuburbsPlanningPermissionsBody());
    case Field::Here:
        return showTexts(fill(key_SuburbX(), {suburbNumeral(m_cityID)}),
                         textOf(m_region, "CurrentSuburbPermissionBody") +
                             (canMove && m_region > kHomeland ? " " + key_AnotherCityThere() : ""));
    case Field::Permitted:
        return isFounded(*suburb)
                   ? showTexts(key_RelocationPermissionUnlockedTitle(), key_RelocationPermissionUnlockedBody())
                   : showTexts(key_FoundingPermissionUnlockedTitle(), key_FoundingPermissionUnlockedBody());
    case Field::Bound: return showTexts(key_PermissionLockedTitle(), key_PermissionLockedBody());
    case Field::Later: return showTexts(key_PermissionNotYetAvailableTitle(), key_PermissionNotYetAvailableBody());
    case Field::Guest:
    case Field::Open: break;  // the permission is for sale
    }
    const ui::TitledText permission = explainPermission(m_region, m_cityID);
    showTexts(permission.title, permission.body);
    if (field == Field::Open) return offerPermission();
    // Guests get a button that leads to the registration.
    m_confirm.setText(Loc::General::key_Register());
    m_confirm.setPrice({});
    m_confirm.setReason({});
}

void SuburbPanelPlanningPermissions::offerPermission()
{
    const SpendUrbanPointsParams request{.cityID = m_cityID};
    const int price = getRelocationPointCost(m_cityID, m_region);
    const bool hasTooFewPoints = client.user.relocationPoints < price;
    m_confirm.setText(m_region == kHomeland ? Loc::General::key_MigrateSuburb() : Loc::General::key_Confirm());
    m_confirm.setPrice(price, Commodities::fakeRelocationPoints, hasTooFewPoints);
    // The move to the homeland isn't a SpendUrbanPoints. Only a lack of points prevents it.
    if (m_region == kHomeland)
        m_confirm.setReason(
            hasTooFewPoints ? explainRefusal(ErrorCodes::ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_RELOCATION_POINTS) : "");
    else m_confirm.setReason(client.explain<SpendUrbanPoints>(request));
}

/// Guests have to register before they leave the homeland, so that they can't lose their account.
bool SuburbPanelPlanningPermissions::mustRegister() const
{
    return client.user.IsGuestAccount && canvas.to<ui::ways::Login>().OpenRegisterPanel;
}

void SuburbPanelPlanningPermissions::explainRegion(int region)
{
    ui::CreateQuestionPanel(*this, {textOf(region, "TutorialInfoTitle"),
                                    textOf(region, "TutorialInfoBody"),
                                    {{Loc::General::key_Ok()}},
                                    AdvType::bldr});
}

/// Sets up the button that lets the player choose a place on the empire map. If the city has moved lately, the button
/// shows how long the player has to wait. Returns false when there is nothing to offer.
bool SuburbPanelPlanningPermissions::offerHome(const PlayerCityData& suburb)
{
    const bool isFounded = ::isFounded(suburb);
    // Within the homeland only the player's first move is possible.
    const bool staysInHomeland = m_region == kHomeland || suburb.allowedProvinceLevel == kHomeland;
    const bool hasNoMoveLeft = isFounded && staysInHomeland && !hasFreeMove(client.user, suburb.thisShardID);
    if (!canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound || client.game.isOnFeedInWorld() || hasNoMoveLeft)
        return false;
    m_confirm.setPrice({});
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const DateTime nextMove = nextMoveOf(suburb);
    if (isFounded && nextMove > now) {
        const std::string timeToMove = fill(Loc::General::key_RelocationLocked(), {timeUntil(nextMove, now)});
        m_confirm.setText(timeToMove);
        m_confirm.setReason(timeToMove);
        return true;
    }
    m_confirm.setReason({});
    if (!isFounded) m_confirm.setText(fill(key_FoundSuburbX(), {suburbNumeral(suburb.ID)}));
    else if (m_region == kHomeland) m_confirm.setText(key_FreeRelocationAvailable());
    else if (m_region == kInnerEmpire) m_confirm.setText(key_RelocateToInnerEmpire());
    else if (m_region == kOuterEmpire) m_confirm.setText(key_RelocateToOuterEmpire());
    else if (m_region == kFrontier) m_confirm.setText(key_RelocateToFrontier());
    else m_confirm.setText(key_RelocateToRome());
    return true;
}

void SuburbPanelPlanningPermissions::confirm()
{
    if (!m_isBuying) {
        auto& canvas = this->canvas;  // still exists when the menu has closed, unlike this page
        if (auto* menu = canvas.find<PnlSuburbMenu>())
            menu->FadeAwayAndDestroyPanel({}, [&canvas, cityID = m_cityID, region = ProvinceZones(m_region)] {
                canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound(cityID, region);
            });
        return;
    }
    if (m_region == kHomeland) {
        const auto leave = [this] {
            auto* menu = canvas.find<PnlSuburbMenu>();
            const bool isMoving = client.cityMoves.migrateOutOfFeedinAuto();
            if (isMoving && menu) menu->FadeAwayAndDestroyPanel();
        };
        std::string message = explainPermission(m_region, m_cityID).body;
        addPart(message, " ",
                ui::describeLossesOfMove(client, client.game.FeedInHomeShardID, /*newShardID=*/-1));  // still unknown
        using namespace Loc::General;
        ui::CreateQuestionPanel(
            *this, {.heading = key_Confirmation(),
                    .message = message,
                    .answers = {{.text = key_MigrateSuburb(), .action = leave, .isDangerous = true}, {key_Stay()}}});
        return;
    }
    const PlayerCityData& suburb = *findSuburb(client.user, m_cityID);
    if (fieldOf(suburb, m_region) == Field::Guest) return canvas.to<ui::ways::Login>().OpenRegisterPanel();
    m_confirm.setSent(client.act<SpendUrbanPoints>({.cityID = m_cityID}, lifetime, [this](const auto&) {
        m_confirm.setSent(false);
        UpdateFields();
    }));
}
