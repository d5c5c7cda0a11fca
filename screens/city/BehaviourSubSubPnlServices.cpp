/*
 * Turns a house's services into the rows that the panel shows, and hands them to its root as one
 * list.
 */
#include "screens/city/BehaviourSubSubPnlServices.h"

#include "base/Share.h"
#include "client/Client.h"
#include "client/city/pages/UpgradePage.h"
#include "client/player/ClientUserData.h"
#include "loc/BuildingTexts.h"
#include "ui/IconNames.h"

void BehaviourSubSubPnlServices::UpdateValues(const std::vector<HouseService>& services)
{
    QVariantList rows;
    for (const HouseService& service : services) {
        // A service with `needed` at 0 keeps its row but shows "--/--" instead of its levels. The
        // help text is filled only for a missing service.
        const bool isNeeded = service.needed > 0;
        rows << QVariantMap{
            {"sprite", Text(ui::GetComIcon(service.service))},
            {"name", Text(getCommodityNameLocalized(service.service))},
            {"isNeeded", isNeeded},
            {"isEnough", !service.isMissing()},
            {"fill", shareOf(service.level, service.needed)},
            {"value", isNeeded ? Text(service.levels()) : Text("--/--")},
            {"help", service.isMissing() ? Text(explainService(client.user, service.service, service.level)) : Text()}};
    }
    root.setIfDifferent("rows", rows);
}
