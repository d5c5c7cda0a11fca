#include "screens/trade/SuburbPanelPlanningPermissions.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "client/world/CityMoves.h"
#include "client/world/Game.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/PlanningPermissions.h"
#include "model/rules/Relocation.h"
#include "ui/DomainTexts.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Login.h"

using namespace Loc::SuburbPanel;

namespace {

constexpr int kZones = 6, kRome = 5, kLastSuburb = 4;

}

void SuburbPanelPlanningPermissions::Init()
{
    QStringList zones;
    for (int zone = 0; zone < kZones; ++zone) zones << Text(ui::ConvertProvinceZoneToName(ProvinceZones(zone)));
    root.set("zones", zones);
    root.set("rome", Text(key_RomeSuburbInfoBox()));
    root.on("chosen()", [this] {
        m_suburb = root.value("suburb").toInt(), m_zone = root.value("zone").toInt();
        explainChosen();
    });
    m_confirm.setText(Loc::General::key_Confirm());
    m_confirm.onPay([this] {
        if (mustRegister()) return canvas.to<ui::ways::Login>().OpenRegisterPanel();
        if (leadsOffTheIsland()) return void(client.cityMoves.migrateOutOfFeedinAuto());
        SpendUrbanPointsParams request;
        request.cityID = client.cities.cityData.at(size_t(m_suburb)).ID;
        m_confirm.setSent(client.act<SpendUrbanPoints>(request, lifetime, [this](const auto&) {
            m_confirm.setSent(false);
            UpdateFields();
        }));
    });
    for (const Topic topic : {Topic::Balances, Topic::Cities, Topic::Empire})
        client.notices.listen(topic, lifetime, [this] { UpdateFields(); });
    UpdateFields();
}

bool SuburbPanelPlanningPermissions::leadsOffTheIsland() const
{
    return client.game.isOnFeedInWorld() && m_suburb == 0 && m_zone == 1;
}

SuburbPanelPlanningPermissions::Field SuburbPanelPlanningPermissions::fieldOf(int suburb, int zone) const
{
    if (client.game.isOnFeedInWorld())
        return suburb > 0 ? Field::Nothing : zone == 0 ? Field::Here : zone == 1 ? Field::Open : Field::Later;
    const PlayerCityData& city = client.cities.cityData[size_t(suburb)];
    const Moment moment = client.deeds.moment();
    const int stands = city.thisShardID > 0 ? moment.map.getProvinceLevel(int32_t(city.thisShardID)) : -1;
    if (stands == zone) return Field::Here;
    if (zone < 2) {  // only the first one comes through the homeland, and never goes back
        if (suburb > 0) return Field::Nothing;
        return zone < stands ? Field::Locked : zone <= city.allowedProvinceLevel ? Field::Permitted : Field::Later;
    }
    if (zone == kRome && suburb != kLastSuburb) return Field::Nothing;
    if (zone <= city.allowedProvinceLevel) return Field::Permitted;
    const int next = city.allowedProvinceLevel < 0 ? 2 : city.allowedProvinceLevel + 1;
    return zone == next && getPermissionCost(client.user, moment, city.ID) >= 0 ? Field::Open : Field::Later;
}

void SuburbPanelPlanningPermissions::UpdateFields()
{
    QVariantList suburbs;
    for (int suburb = 0; suburb < int(client.cities.cityData.size()); ++suburb) {
        QVariantList fields;
        for (int zone = 0; zone < kZones; ++zone) {
            constexpr const char* states[] = {"", "here", "yes", "lock", "open", "later"};
            const Field field = fieldOf(suburb, zone);
            const int price = getRelocationPointCost(suburb, zone);
            fields << QVariantMap{{"state", states[int(field)]},
                                  {"price", price},
                                  {"affordable", field == Field::Open && client.user.relocationPoints >= price}};
        }
        suburbs << QVariant(fields);
    }
    root.set("fields", suburbs);
    explainChosen();
}

void SuburbPanelPlanningPermissions::explainChosen()
{
    const bool hasChosen = m_suburb >= 0 && m_suburb < int(client.cities.cityData.size());
    const Field field = hasChosen ? fieldOf(m_suburb, m_zone) : Field::Nothing;
    const std::string numeral = ToRomanNumeral(m_suburb + 1);
    const auto say = [this](const std::string& heading, const std::string& body) {
        m_heading.setText(heading), m_body.setText(body);
    };
    const bool isFounded = hasChosen && client.cities.cityData[size_t(m_suburb)].thisShardID > 0;
    m_confirm.show(field == Field::Open);
    const auto here = [this] {
        switch (m_zone) {
        case 1: return key_Region1CurrentSuburbPermissionBody();
        case 2: return key_Region2CurrentSuburbPermissionBody();
        case 3: return key_Region3CurrentSuburbPermissionBody();
        case 4: return key_Region4CurrentSuburbPermissionBody();
        case 5: return key_Region5CurrentSuburbPermissionBody();
        default: return key_Region0CurrentSuburbPermissionBody();
        }
    };
    switch (field) {
    case Field::Nothing:
        return say(key_YourCitySuburbsPlanningPermissionsTitle(), key_YourCitySuburbsPlanningPermissionsBody());
    case Field::Here: return say(fill(key_SuburbX(), {numeral}), here());
    case Field::Permitted:
        return isFounded ? say(key_RelocationPermissionUnlockedTitle(), key_RelocationPermissionUnlockedBody())
                         : say(key_FoundingPermissionUnlockedTitle(), key_FoundingPermissionUnlockedBody());
    case Field::Locked: return say(key_PermissionLockedTitle(), key_Region1TutorialInfoBody());
    case Field::Later: {
        const bool isFirstBound = m_suburb > 0 && client.cities.cityData[0].allowedProvinceLevel < 2;
        return isFirstBound ? say(key_PermissionLockedTitle(), key_PermissionLockedBody())
                            : say(key_PermissionNotYetAvailableTitle(), key_PermissionNotYetAvailableBody());
    }
    case Field::Open: break;
    }
    if (leadsOffTheIsland()) {
        say(key_Region1PermissionTitle(), key_Region1PermissionBody());
        const int price = getRelocationPointCostForInitialMigration();
        const bool canPay = client.cityMoves.canMigrateOffWorld();
        m_confirm.setPrice(ShortenValString(price, true), ui::GetComIcon(Commodities::fakeRelocationPoints), !canPay);
        return m_confirm.setReason(canPay ? std::string() : Loc::General::key_NotEnoughUrbanPoints());
    }
    if (m_zone == 2) {
        if (m_suburb == 0)
            say(fill(key_Region2RelocatePermissionTitle(), {numeral}), key_Region2RelocatePermissionBody());
        else say(fill(key_Region2FoundPermissionTitle(), {numeral}), key_Region2FoundPermissionBody());
    }
    if (m_zone == 3) say(fill(key_Region3PermissionTitle(), {numeral}), key_Region3PermissionBody());
    if (m_zone == 4) say(fill(key_Region4PermissionTitle(), {numeral}), key_Region4PermissionBody());
    if (m_zone == 5) say(fill(key_Region5PermissionTitle(), {numeral}), key_Region5PermissionBody());

    SpendUrbanPointsParams request;
    request.cityID = client.cities.cityData[size_t(m_suburb)].ID;
    const int price = getPermissionCost(client.user, client.deeds.moment(), request.cityID);
    m_confirm.setPrice(ShortenValString(price, true), ui::GetComIcon(Commodities::fakeRelocationPoints),
                       client.user.relocationPoints < price);
    m_confirm.setReason(mustRegister() ? std::string() : client.explain<SpendUrbanPoints>(request));
}

/// Rome wants to know who leaves the homeland.
bool SuburbPanelPlanningPermissions::mustRegister() const
{
    const int64_t home = client.cities.cityData[0].thisShardID;
    return client.user.IsGuestAccount && home > 0 &&
           client.deeds.moment().map.getProvinceLevel(int32_t(home)) == toInt(ProvinceZones::region1Homeland);
}
