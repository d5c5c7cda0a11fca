#include "loc/ErrorTexts.h"

#include "loc/Loc.h"
#include "model/rules/CityEnums.h"
#include "model/rules/ErrorCodes.h"

namespace {

/// What a player meets daily while he builds; it helps him on. Empty for all other refusals.
std::string sentenceForBuilder(ErrorCodes code)
{
    using enum ErrorCodes;
    using namespace Loc::General;
    using namespace Loc::Error;
    switch (code) {
    case ERROR_CODE_PLACEBUILDING__NOT_ENOUGH_RESOURCES:
    case ERROR_CODE_MOVEBUILDING__CANT_AFFORD_UPGRADE:
    case ERROR_CODE_MANAGEROAD__NOT_ENOUGH_RESOURCES: return key_BuildGoodsReason();
    case ERROR_CODE_PLACEBUILDING__BUILDING_NOT_RESEARCHED: return key_ResearchRequired();
    case ERROR_CODE_PLACEBUILDING__NO_MORE_OF_THIS_BUILDINGTYPE_CAN_BE_PLACED: return key_BuildLimitReason();
    case ERROR_CODE_PLACEBUILDING__NO_AVAILABLE_BUILD_TEAM:
    case ERROR_CODE_MOVEBUILDING__NO_AVAILABLE_BUILD_TEAM: return key_BuildTeamsReason();
    case ERROR_CODE_PLACEBUILDING__CANT_PLACE_THERE_LOGIC:
    case ERROR_CODE_MOVEBUILDING__CANT_MOVE_TO_THIS_LOCATION_LOGIC:
    case ERROR_CODE_MANAGEROAD__CANT_PLACE_THERE: return key_IllegalLocation();
    case ERROR_CODE_PLACEBUILDING__NOT_PLACED_IN_OWN_ZONE:
    case ERROR_CODE_MANAGEROAD__NOT_PLACED_IN_OWN_ZONE:
    case ERROR_CODE_CREATE_WORKER_COMMAND__SCRUB_WRONG_AREA: return key_WrongZone();
    case ERROR_CODE_PLACEBUILDING__CANT_PLACE_THERE_UNIT:
    case ERROR_CODE_MOVEBUILDING__CANT_PLACE_THERE_UNIT: return key_EntityInWay();
    case ERROR_CODE_PLACEBUILDING__TOO_MANY_CLOSE_BARBS:
    case ERROR_CODE_MOVEBUILDING__TOO_NEAR_BARBS: return key_TooManyCloseBarbHuts();
    case ERROR_CODE_MOVEBUILDING__ALREADY_UPGRADING: return key_BuildersAtWorkReason();
    case ERROR_CODE_MOVEBUILDING__NOT_ENOUGH_COMMAND_POINTS:
    case ERROR_CODE_DELETE_BUILDING__NOT_ENOUGH_COMMAND_POINTS:
    case ERROR_CODE_CREATE_WORKER_COMMAND__NOT_ENOUGH_POINTS: return key_NotEnoughCommandPoints();
    case ERROR_CODE_DELETE_BUILDING__CANT_DELETE_FORT_DAMAGED: return key_CantVaultWhileFortIsDamaged();
    case ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES: return key_StorageFull();
    case ERROR_CODE_CREATE_WORKER_COMMAND__NO_ROAD_ROUTE:
        return Loc::Tooltips::key_SuburbBuildingUIRoadNotificationBody();
    default: return {};
    }
}

}

std::string GetErrorString(int32_t errorCode, bool addErrorCode)
{
    using namespace Loc::Error;
    switch (errorCode) {
    case 6: return key_USERNAME_OR_EMAIL_ALREADY_USED();
    case 20: return key_CLIENT_CONNECTION_FAILED();
    case 314: return key_MOVEBUILDING__UPGRADE_INVALID_LOGIC();
    case 908: return key_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATIO();
    case 1202: return key_PRE_BATTLE__INVALID_TARGET();
    case 1204: return key_PRE_BATTLE__TARGET_0_HPS();
    case 5204: return key_PLAY_CARD__CARD_TYPE_ALREADY_INPLAY();
    case 5207: return key_PLAY_CARD__NO_BUILDING_TO_COMPLETE();
    case 5208: return key_PLAY_CARD__NO_ONGOING_RESEARCH();
    case 5211: return key_PLAY_CARD__FORT_BUILD_NO_CONSTRUCTION();
    }
    if (const std::string sentence = sentenceForBuilder(ErrorCodes(errorCode)); !sentence.empty()) return sentence;
    const std::string name = getErrorCode(errorCode);
    return addErrorCode ? Loc::General::key_Error() + " " + std::to_string(errorCode) + ":\n" + name : name;
}

std::string GetPlacementErrorLocalized(PlacementErrors error)
{
    using enum PlacementErrors;
    using namespace Loc::Error;
    switch (error) {
    case NoError: return {};
    case OutOfBounds: return key_OutOfBounds();
    case IllegalLocation: return key_IllegalLocation();
    case WrongZone: return key_WrongZone();
    case TooFarFromOwnBuildings: return key_TooFarFromOwnBuildings();
    case NotOverResource: return key_NotOverResource();
    case EntityInWay: return key_EntityInWay();
    case CantPlaceInThisCity: return key_CantPlaceInThisCity();
    case BarbTownBarbHutsBlocking: return key_BarbTownBarbHutsBlocking();
    case TooManyCloseBarbHuts: return key_TooManyCloseBarbHuts();
    }
    return {};
}

std::string FormatContactUsURLString(std::string text)
{
    const std::string link = "<color=#72204f><link=\"ContactUs\">" + Loc::General::key_ContactUs() + "</link></color>";
    for (const std::string token : {"{Contact Us URL}", "{Contact Us}"}) {
        size_t at = text.find(token);
        if (at == std::string::npos) continue;
        for (; at != std::string::npos; at = text.find(token, at + link.size())) text.replace(at, token.size(), link);
        break;
    }
    return text;
}
