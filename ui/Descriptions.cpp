#include "ui/Descriptions.h"

#include "base/Texts.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/Leaderboards.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Senate.h"
#include "loc/texts/SuburbPanel.h"
#include "model/city/CityHistory.h"
#include "model/records/Messages.h"
#include "model/rules/Relocation.h"
#include "model/rules/Reports.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "ui/Colours.h"
#include "ui/IconTags.h"

#include <algorithm>

namespace ui {
namespace {

/// The homeland is named only if no other region is open.
std::string allowedProvinces(int allowedLevel)
{
    std::string names;
    const int first = allowedLevel == kHomeland ? kHomeland : kInnerEmpire;
    for (int region = first; region <= std::min(allowedLevel, kRome); ++region)
        addPart(names, ", ", GetProvinceNameColoured(ProvinceZones(region)));
    return names;
}

/// Returns the name of a commodity or service in the keys of its tooltip; empty if it has none.
std::string nameInTooltipKeys(Commodities commodity)
{
    switch (commodity) {
    case Commodities::BasicFurniture: return "ComFurniture";
    case Commodities::Vegetables: return "ComVeg";
    case Commodities::Mosaics: return "ComMosaic";
    case Commodities::IvoryCarvings: return "ComIvory";
    case Commodities::Exotic_plants: return "ComExoticPlants";
    case Commodities::Exotic_Animals: return "ComExoticAnimals";
    case Commodities::Beauty: return "ComLandscaping";
    case Commodities::fakeCoin: return "ComDenarii";
    case Commodities::fortPoints: return "FortsPointsIndicator";
    default: break;
    }
    return isGoods(commodity) || isService(commodity) ? "Com" + wordOf(commodity) : "";
}

}

std::string ConvertShardHistoryToString(const ShardHistory& entry, bool withBuildingName)
{
    using namespace Loc::General;
    const std::string name = escaped(entry.userName);
    const std::string building = getBuildingName(entry.buildingType);
    const bool isHelpWithFire = entry.type == ShardHistoryTypes::FireDonated;  // such help is given in command points
    const Commodities given = isHelpWithFire ? Commodities::fakeCommandPoints : entry.Commodity;
    const std::string donation = GetRichTextCommodityString(given) + FormatNumberToStringWithCommas(entry.amount);
    switch (entry.type) {
    case ShardHistoryTypes::Donation: return fill(key_Donated(), {name, donation});
    case ShardHistoryTypes::Upgrade: return fill(key_Upgraded(), {name, building});
    case ShardHistoryTypes::FireExtinguished: return fill(key_FireExtinguished(), {name, building});
    case ShardHistoryTypes::FireDonated:
        return withBuildingName ? fill(key_FireDonatedTo(), {name, donation, building})
                                : fill(key_FireDonated(), {name, donation});
    case ShardHistoryTypes::Unlocked: return name + " " + HighlightText(key_Unlocked());
    default: return "MISSING DESC FOR: " + HighlightText(wordOf(entry.type));
    }
}

std::string describeDonation(const Report& report)
{
    return fill(Loc::Reports::key_City_DonationUsed_desc(),
                {escaped(report.otherUsername), getBuildingName(buildingTypes(report.reportData1)),
                 std::to_string(report.reportData2), escaped(report.dataString)});
}

std::string ConvertGloryLogToString(GloryCityInfoEventTypes type)
{
    if (type == GloryCityInfoEventTypes::steal) return Loc::Reports::key_GloryRaided();
    if (type == GloryCityInfoEventTypes::successfulDelivery) return Loc::Reports::key_GlorySent();
    return {};
}

std::string nameOfKind(int64_t shardID)
{
    using namespace Loc::General;
    if (ShardIdentifier::isResourceShard(shardID)) return key_Town();
    if (ShardIdentifier::isSettlement(shardID)) return key_Village();
    if (ShardIdentifier::isBarbarianStrongholdShard(shardID)) return key_Stronghold();
    if (ShardIdentifier::isSacredSpaceShard(shardID)) return key_SacredSpace();
    return ShardIdentifier::isCapitalShard(shardID) ? key_Capital() : key_City();
}

std::string GetProvinceNameColoured(ProvinceZones region)
{
    const std::string colour = forText(GetProvinceZoneColor(region)).name().toStdString();
    return "<b>" + HighlightText(ConvertProvinceZoneToName(region), colour) + "</b>";
}

std::string GetStringOfAllowedProvinceLevelsForFounding(int allowedLevel)
{
    return fill(Loc::SuburbPanel::key_FoundingExplaination(), {allowedProvinces(allowedLevel)});
}

std::string GetStringOfAllowedProvinceLevelsForRelocation(int allowedLevel)
{
    return fill(Loc::SuburbPanel::key_RelocationExplaination(), {allowedProvinces(allowedLevel)});
}

std::string tooltip(const std::string& name, const char* part)
{
    return LocalizationManager::GetTranslation("Tooltips/key_" + name + part);
}

Text wholeTooltip(const std::string& name) { return hint(tooltip(name, "Title"), tooltip(name, "Body")); }

TitledText GetTooltipForCommodity(Commodities commodity)
{
    const std::string name = nameInTooltipKeys(commodity);
    return name.empty() ? TitledText() : TitledText{tooltip(name, "Title"), tooltip(name, "Body")};
}

std::string GetReportsSectionString(ReportSections section)
{
    if (section == ReportSections::None) return "MISSING None";
    const std::string name(nameOf(section));
    if (name.empty()) return "MISSING ";
    // The sections from Alliances on have their names among the texts of reports.
    const char* table = section >= ReportSections::Alliances ? "Reports" : "General";
    return LocalizationManager::GetTranslation(std::string(table) + "/key_" + name);
}

std::string getSenatePositionName(ClientSenateLocation location)
{
    using namespace Loc::Senate;
    switch (location) {
    case ClientSenateLocation::antechamber: return key_Seat_Antechamber();
    case ClientSenateLocation::lowerChamber: return key_Seat_Lower();
    case ClientSenateLocation::upperChamber: return key_Seat_Upper();
    case ClientSenateLocation::ring4: return key_Seat_Ring4();
    case ClientSenateLocation::ring3: return key_Seat_Ring3();
    case ClientSenateLocation::ring2: return key_Seat_Ring2();
    case ClientSenateLocation::ring1: return key_Seat_Ring1();
    case ClientSenateLocation::emperor: return key_Seat_Emperor();
    default: return {};
    }
}

std::string ConvertLeaderboardTypeTostring(LeaderboardTypes type)
{
    switch (type) {
    case LeaderboardTypes::Rank: return Loc::Leaderboards::key_Rank();
    case LeaderboardTypes::BarbsKilled: return Loc::Leaderboards::key_BarbariansKilled();
    case LeaderboardTypes::Alpha_Glory: return Loc::Leaderboards::key_Glory();
    default: return wordOf(type);
    }
}

// Unused part of the agreed interface:

std::string ConvertCollectionHistoryToString(const std::string& userName, const std::string& otherUserName,
                                             Commodities commodity, int64_t amount)
{
    const std::string goods = GetRichTextCommodityString(commodity) + FormatNumberToStringWithCommas(amount);
    return otherUserName.empty()
               ? fill(Loc::General::key_Collected(), {escaped(userName), goods})
               : fill(Loc::General::key_CollectedFrom(), {escaped(userName), escaped(otherUserName), goods});
}

}
