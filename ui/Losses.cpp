#include "ui/Losses.h"

#include "loc/Labels.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "ui/IconTags.h"

using namespace Loc::General;

namespace ui {

Question questionAboutLosses(const std::string& warning, const std::vector<Loss>& losses, Action goOn)
{
    std::string message = withColon(warning) + "\n\n";
    for (const auto& [commodity, amount] : losses)
        message += GetRichTextCommodityString(commodity) + " " + FormatNumberToStringWithCommas(amount) + "  ";
    return {.heading = key_Warning(),
            .message = message + "\n\n" + key_AreYouSureYouWantToContinue(),
            .answers = {{key_Yes(), std::move(goOn)}, {key_No()}},
            .advisor = AdvType::sntr};
}

}
