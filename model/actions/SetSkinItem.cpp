#include "model/actions/SetSkinItem.h"

#include "base/Find.h"
#include "model/rules/Skins.h"

using enum ErrorCodes;

ErrorCodes SetSkinItem::check(const Player& player, const Params& request)
{
    if (request.itemType != SkinTypes::ForumToppers) return ERROR_CODE_SETSKINITEM__INVALID_SKIN_TYPE;
    if (request.itemName.empty()) return kAccepted;
    if (validateSkinItemString(request.itemName, request.itemType) < 0)
        return ERROR_CODE_SETSKINITEM__INVALID_SKIN_NAME;
    const bool isOwned = contains(player.skins, request.itemName);
    return isOwned ? kAccepted : ERROR_CODE_SETSKINITEM__ITEM_NOT_OWNED;
}

void SetSkinItem::grant(Player& player, const Params& request, ReturnData& reply)
{
    reply.skinType = request.itemType;
    reply.skinName = request.itemName;
    apply(player, reply);
}

void SetSkinItem::apply(Player& player, const ReturnData& granted)
{
    if (granted.skinType == SkinTypes::ForumToppers)  // without a name it becomes -1 = none
        player.forumTopper = ForumTopperIDs(validateSkinItemString(granted.skinName, granted.skinType));
}
