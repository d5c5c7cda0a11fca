#include "screens/profile/GiftPictures.h"

#include "loc/Labels.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "model/rules/ResearchRules.h"
#include "ui/IconNames.h"
#include "ui/Prizes.h"

QVariantList prizesOf(const RankGifts& gifts)
{
    QVariantList prizes;
    for (const auto& [gift, count] : gifts) prizes << ui::prizeOf({gift, count});
    return prizes;
}

ui::Option pictureOf(Researches research, int rank)
{
    if (research != Researches::Senate_Politics) {
        // Players have some troops without research, at level 0, so the text says that the rank opens level 1.
        const bool isTroop = getResearchGroup(research) == ResearchGroups::Troop;
        const std::string level = isTroop ? ", " + levelText(1) : "";
        return {getResearchName(research) + level, ui::GetResearchImage(research)};
    }
    const int level = getSenatePoliticsUnlockGod(rank);  // level 1 opens the first god, and so on
    return {GetUnlockSenateGodResearchString(SenateGods(level - 1)), ui::GetResearchImage(research, level)};
}
