#include "screens/epochs/PnlEpochInfo.h"

#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/epochs/EpochNow.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/WorldManagement.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/Epochs.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "ui/Colours.h"
#include "ui/EpochBanner.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

using namespace Loc::General;

namespace {

constexpr int kLastEpoch = 7;
constexpr int kAfterTheLast = 8;  // the epoch of a world that has ended

/// Something that the epochs multiply, and its factor in each epoch.
struct Multiplier {
    std::string name;
    const char* sprite;
    double factors[kLastEpoch];
};
std::vector<Multiplier> multipliers()
{
    return {{key_BattleRewards(), "IcnSingleSword", {1, 2, 2, 2, 3, 4, 5}},
            {key_ForagerSpeed(), "IcnForager", {1, 1, 2, 3, 3, 3, 3}},
            {key_LegionSpeed(), "IcnMove", {1, 1, 1, 2, 2, 2, 2}},
            {key_TownProduction(), "IcnProduction", {1, 1, 1, 1, 2, 2, 2}},
            {withColon(key_ImperialPoints()) + " " + key_FromSenate(), "IcnSenate", {1, 1, 1, 1, 1, 2, 2}},
            {key_ResearchSpeed(), "IcnResearch", {1, 1, 2, 2, 3, 3, 4}},
            {key_BuildSpeed(), "IcnBuild", {1, 1, 2, 2, 3, 3, 4}},
            {withColon(key_CommandPoints()) + " " + key_Capacity(), "IcnCommandPoints", {1, 1.5, 2, 2, 2, 3, 3}},
            {withColon(key_UrbanPoints()) + " " + key_Multiplier(), "IcnHome", {1, 1, 1, 1, 2, 2, 2}}};
}

/// Returns the goods that each epoch adds to the spoils of battles against barbarians.
std::vector<std::vector<Commodities>> newLoot()
{
    using enum Commodities;
    return {{},
            {},
            {},
            {Furs, Salt, Glassware},
            {Lead, Silver},
            {Lemons, Marble, Spice, IvoryCarvings},
            {Amber, Cosmetics, Silk}};
}

std::string epochText(int epoch)
{
    switch (epoch) {
    case 1: return key_Epoch1Info();
    case 2: return key_Epoch2Info();
    case 3: return key_Epoch3Info();
    case 4: return key_Epoch4Info();
    case 5: return key_Epoch5Info();
    case 6: return key_Epoch6Info();
    case 7: return key_Epoch7Info();
    case kAfterTheLast: return key_WorldEndPanelContent();
    default: return {};
    }
}

}

void PnlEpochInfo::Init()
{
    const int epoch = client.user.settings().currentEpoch;
    const SenateGods leader = readEpoch(client.user, client.empire.alliances).leader;
    const std::string epochName = epoch < kAfterTheLast ? key_Epoch() + " " + ToRomanNumeral(epoch) + " – " : "";
    heading.setText(epochName + escaped(localizedWorldName(client.user.worldName)));
    const ui::EpochBanner banner(root);
    banner.SetEpochNumber(epoch);
    banner.SetBannerColorToGod(leader);
    root.set("message", epochText(epoch) + describeRace());
    SetupTable();
    m_info.onClick([this] { ShowEpochInfoTable(); });
    m_race.setText(Loc::Tooltips::key_MainUIGloryRankingsButtonTitle());
    m_race.show(client.scenes.CurrentScene() != SceneKind::Epochs && !client.game.isOnFeedInWorld());
    m_race.onClick([this] {
        canvas.to<ui::ways::Scenes>().OpenEpochsScreenScene();
        DestroyPanel();
    });
}

/// Returns the time until the glory round ends, and how many rounds win the epoch.
std::string PnlEpochInfo::describeRace() const
{
    const std::string roundsEnd = describeRoundEnd(client);
    if (roundsEnd.empty() || client.game.isOnFeedInWorld()) return {};
    const int rounds = client.user.GetNumGloryRoundsForCurrentEpoch();
    return "\n\n" + roundsEnd +
           (rounds > 0 ? " " + fill(Loc::Epochs::key_RoundsWinEpoch(), {std::to_string(rounds)}) : "");
}

void PnlEpochInfo::HideEpochInfoTable()
{
    root.set("isTableShown", false);
    ShouldShowBackButton(false);
}

void PnlEpochInfo::ShowEpochInfoTable()
{
    root.set("isTableShown", true);
    SetBackButtonListener([this] { HideEpochInfoTable(); });
}

void PnlEpochInfo::SetupTable() const
{
    QVariantList rows;
    for (const Multiplier& multiplier : multipliers()) {
        QStringList factors;
        for (const double factor : multiplier.factors) factors << Text(withoutZeros(factor));
        rows << QVariantMap{{"name", Text(multiplier.name)}, {"sprite", multiplier.sprite}, {"factors", factors}};
    }
    root.set("multipliers", rows);
    QVariantList loot;
    for (const std::vector<Commodities>& newGoods : newLoot()) {
        QStringList goods;
        QStringList names;
        for (const Commodities commodity : newGoods) {
            goods << Text(ui::GetComIcon(commodity));
            names << Text(getCommodityNameLocalized(commodity));
        }
        loot << QVariantMap{{"goods", goods}, {"names", names.join(", ")}};
    }
    root.set("newLootLabel", key_NewCommoditiesAddedToPVELootPool());
    root.set("newLoot", loot);
}
