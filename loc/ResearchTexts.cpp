/*
 * Builds the names, descriptions and links of research, and the sentences about missing or full
 * storage. nameOfText() turns an enum value into the part of the key that names, images and
 * descriptions have in common. If it is empty, the research has no text, and the callers return a
 * fixed English marker instead of looking up a key. The sentences about storage first find the
 * research that belongs to the goods and then insert its name, either highlighted or as a link.
 */
#include "loc/ResearchTexts.h"

#include "base/Find.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Store.h"

namespace {

/// The part of the key after "Research/key_", which is also the name of the image. Some still contain an earlier name.
std::string nameOfText(Researches research)
{
    // These values are spelled differently in the keys. If a value of the enum or a key is
    // renamed, the entry here has to follow, or the text is no longer found.
    switch (research) {
    case Researches::CityAttack_Pillaging: return "CityAttack_Pillage";
    case Researches::CityAttack_Capture: return "CityAttack_Occupy";
    case Researches::Troop_Legionary: return "Troop_HeavyInfantry";
    case Researches::Troop_RangedVelite: return "Troop_RangedJavaliner";
    case Researches::Fortification_Firepots: return "Fortification_Firepot";
    case Researches::Fortification_Stake_Traps: return "Fortification_Caltrops";
    case Researches::Fortification_Towers: return "Fortification_Arrow_Tower";
    case Researches::Fortification_FireTowers: return "Fortification_Fire_Tower";
    case Researches::Imperial_Points_Cap: return "ImperialPoints_Cap";
    case Researches::Commercial_Commission: return "ImportExport_Commission";
    case Researches::Explorers_MaxPerCity: return "Collectors_MaxPerCity";
    case Researches::Explorers_Speed: return "Collectors_Speed";
    case Researches::Explorers_CarryCapacity:
    case Researches::NONE:
    case Researches::Dummy:
    case Researches::Senate_Fake_Last_Senate: return {};  // these have no text
    default: break;
    }
    std::string name(nameOf(research));
    // Storage research has a regular pattern instead of entries above: X_Warehouse_storage becomes
    // X_Forum_Storage.
    if (constexpr std::string_view kEnding = "_Warehouse_storage"; name.ends_with(kEnding)) {
        name.resize(name.size() - kEnding.size());
        // The ending must already be cut off here, so that the name ends with the goods.
        // Exotic_plants becomes ExoticPlants, and any other name starting with Exotic_ becomes
        // ExoticAnimals.
        if (name.starts_with("Exotic_")) name = name.ends_with("plants") ? "ExoticPlants" : "ExoticAnimals";
        name += "_Forum_Storage";
    }
    return name;
}

/// Returns whether the levels after the first have a description of their own.
bool hasImprovementText(Researches research)
{
    using enum Researches;
    // Research that isn't listed shows the same description at every level. A new entry needs a
    // translation whose key ends with _Improve, because getResearchDescription() doesn't check
    // whether there is one.
    constexpr Researches kImprovable[] = {CityAttack_Pillaging,
                                          CityAttack_ImperialPointRaid,
                                          CityAttack_CaptureBuilding,
                                          Troop_LightInfantry,
                                          Troop_Legionary,
                                          Troop_LightCavalry,
                                          Troop_HeavyCavalry,
                                          Troop_RangedArcher,
                                          Troop_RangedVelite,
                                          Troop_PraetorianGuard,
                                          Troop_Sapper,
                                          TacticalPower_CatapultVolley,
                                          TacticalPower_Rally,
                                          TacticalPower_Heal,
                                          TacticalPower_Sabotage,
                                          Fortification_Firepots,
                                          Fortification_Stake_Traps,
                                          Fortification_FireTowers,
                                          Fortification_Scorpio,
                                          Fortification_Onager,
                                          Fortification_Ballista};
    return contains(kImprovable, research);
}

}

std::string GetResearchNameForResearchImage(Researches researchType)
{
    // Tested first because nameOfText() is empty for NONE too, which would then be reported as a
    // missing key.
    if (researchType == Researches::NONE) return "NONE";
    const std::string name = nameOfText(researchType);
    return name.empty() ? "MISSING RESEARCH KEY: " + wordOf(researchType) : name;
}

std::string getResearchName(Researches researchType)
{
    const std::string name = nameOfText(researchType);
    // Without a text this gives "NONE" or the marker for a missing key, neither of which is sent
    // through the translation.
    return name.empty() ? GetResearchNameForResearchImage(researchType)
                        : LocalizationManager::GetTranslation("Research/key_" + name);
}

std::string linkToResearch(Researches research)
{
    // The target contains the number of the research, so it is the same in all languages, while
    // the visible name is translated.
    return linked(getResearchName(research), "Research:" + std::to_string(toInt(research)));
}

std::string getResearchDescription(Researches researchType, int researchLevel)
{
    if (researchType == Researches::NONE) return "NONE";
    // The description of pillaging has another key than its name.
    std::string name =
        researchType == Researches::CityAttack_Pillaging ? "CityAttack_Pillaging" : nameOfText(researchType);
    if (name.empty()) return "MISSING RESEARCH DESCRIPTION KEY: " + wordOf(researchType);
    // Level 0 asks for the first level, which introduces the effect. Troop_Legionary uses
    // key_Troop_HeavyInfantry at level 0 and key_Troop_HeavyInfantry_Improve at level 3.
    if (researchLevel != 0 && hasImprovementText(researchType)) name += "_Improve";
    return LocalizationManager::GetTranslation("ResearchDescriptions/key_" + name);
}

// Inserts `research` as it is, so the caller chooses its markup: whyNoStorage() passes a
// highlighted name, explainSmallStore() a link.
static std::string explainMissingStorage(const std::string& research)
{
    return Loc::General::key_NoStorageYet() + " " + fill(Loc::General::key_PageResearchFirst(), {research});
}

std::string whyNoStorage(Commodities commodity)
{
    return explainMissingStorage(HighlightText(getResearchName(getCentralStorageResearchTypeFromCommodity(commodity))));
}

std::string whyNotStored(const Store& store, Commodities commodity)
{
    // Has to come before the test for room: a store without any capacity needs the research, and
    // calling it full would mislead the player.
    if (store.capOf(commodity) < 1) return whyNoStorage(commodity);
    // Room for less than one whole unit, such as 0.5, counts as full.
    return store.roomFor(commodity) < 1 ? Loc::General::key_StorageFull() : "";
}

// Doesn't compare the cap with an amount; the caller has to know already that the space is too
// small. A cap below 1 is worded as missing storage, since there is no useful size to name.
std::string explainSmallStore(Commodities commodity, double cap)
{
    const std::string research = linkToResearch(getCentralStorageResearchTypeFromCommodity(commodity));
    return cap < 1 ? explainMissingStorage(research)
                   : fill(Loc::General::key_PageStoreTooSmall(), {ShortenValString(cap), research});
}

std::string GetUnlockSenateGodResearchString(SenateGods god)
{
    // The test keeps SenateGods::none from being looked up as if it were the name of a god.
    return isGod(god) ? LocalizationManager::GetTranslation("Research/key_Senate_Politics_" + wordOf(god)) : "";
}
