#include "ui/Losses.h"

#include "loc/Labels.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "ui/IconTags.h"

using namespace Loc::General;

namespace ui {

Question questionAboutLostGoods(const std::string& warning, const std::vector<Loss>& losses, Action goOn)
{
    std::string goods;
    for (const auto& [commodity, amount] : losses)
        goods += GetRichTextCommodityString(commodity) + " " + FormatNumberToStringWithCommas(amount) + "  ";
    return questionAboutLoss(warning, goods, std::move(goOn));
}

Question questionAboutLoss(const std::string& warning, const std::string& loss, Action goOn)
{
    return {.heading = key_Warning(),
            .message = withColon(warning) + "\n\n" + loss + "\n\n" + key_AreYouSureYouWantToContinue(),
            .answers = {{key_Yes(), std::move(goOn)}, {key_No()}},
            .advisor = AdvType::sntr};
}

}
