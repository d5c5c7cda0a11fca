/*
 * Explains the epoch now running, or the end of the world, and holds a table that compares the
 * epochs. Init writes the texts and builds the table in advance, so that opening it later just
 * switches the page value isTableShown and the back button. The client state is read once, in
 * Init, so a panel that stays open keeps the values of that moment.
 */
#include "screens/epochs/PnlEpochInfo.h"

#include "base/Texts.h"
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
#include "model/city/BattleLoot.h"
#include "model/rules/Epochs.h"
#include "ui/Colours.h"
#include "ui/EpochBanner.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

namespace {

// There are texts for epochs 1 to 7. Another number gives an empty string, and the message then
// consists of describeRace's part alone.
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
    default: return {};
    }
}

}

void PnlEpochInfo::Init()
{
    const EpochNow now = readEpoch(client.user, client.empire.alliances);
    const bool hasEnded = client.user.isWorldEnded;
    // A world that has ended is introduced by its name alone. Otherwise epoch 6 in a world shown
    // as Aquila gives the word for epoch, followed by "VI – Aquila".
    const std::string epochName = hasEnded ? "" : key_Epoch() + " " + ToRomanNumeral(now.epoch) + " – ";
    heading.setText(epochName + escaped(localizedWorldName(client.user.worldName)));
    const ui::EpochBanner banner(root);
    banner.SetEpochNumber(now.epoch);
    banner.SetBannerColorToGod(now.leader);
    root.set("message", (hasEnded ? key_WorldEndPanelContent() : epochText(now.epoch)) + describeRace());
    SetupTable();
    Button(content, "btnInfoRound").onClick([this] { ShowEpochInfoTable(); });
    m_race.setText(Loc::Tooltips::key_MainUIGloryRankingsButtonTitle());
    // The button leads to the epochs screen, so it is hidden if the player is already there.
    m_race.show(!client.scenes.IsInEpochsScreenScene() && !client.game.isOnFeedInWorld());
    m_race.onClick([this] {
        // DestroyPanel comes last, because the lambda reaches the client through this panel.
        client.scenes.OpenEpochsScreenScene();
        DestroyPanel();
    });
}

/// Returns the time until the glory round ends, and how many rounds win the epoch.
std::string PnlEpochInfo::describeRace() const
{
    // The blank line before the text is part of the result, so a round without an announced end
    // adds no gap to the message.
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
    // The back button is there while the table is shown; HideEpochInfoTable takes it away again.
    SetBackButtonListener([this] { HideEpochInfoTable(); });
}

void PnlEpochInfo::SetupTable() const
{
    const int numEpochs = client.user.settings().numEpochs;
    QVariantList rows;
    // `factor` points to a member of EpochRules, so the same lambda can read another rule for each
    // row. Entry 0 of `factors` belongs to epoch 1, entry 1 to epoch 2, and so on.
    const auto addRow = [&rows, numEpochs](const std::string& name, const char* sprite, auto factor) {
        QStringList factors;
        for (int epoch = 1; epoch <= numEpochs; ++epoch) factors << Text(withoutZeros(epochRules(epoch).*factor));
        rows << QVariantMap{{"name", Text(name)}, {"sprite", sprite}, {"factors", factors}};
    };
    using Rules = EpochRules;
    addRow(key_BattleRewards(), "IcnSingleSword", &Rules::battleRewardFactor);
    addRow(key_ForagerSpeed(), "IcnForager", &Rules::explorerTimeDivisor);
    addRow(key_LegionSpeed(), "IcnMove", &Rules::legionSpeedFactor);
    addRow(key_TownProduction(), "IcnProduction", &Rules::townProductionFactor);
    addRow(withColon(key_ImperialPoints(), key_FromSenate()), "IcnSenate", &Rules::senateRewardFactor);
    addRow(key_ResearchSpeed(), "IcnResearch", &Rules::researchTimeDivisor);
    addRow(key_BuildSpeed(), "IcnBuild", &Rules::buildTimeDivisor);
    addRow(withColon(key_CommandPoints(), key_Capacity()), "IcnCommandPoints", &Rules::commandPointCapFactor);
    addRow(withColon(key_UrbanPoints(), key_Multiplier()), "IcnHome", &Rules::relocationPointFactor);
    root.set("multipliers", rows);
    QVariantList loot;
    // An epoch without new goods still adds an entry, with empty lists, so that the position in
    // `loot` keeps matching the columns of the table above.
    for (int epoch = 1; epoch <= numEpochs; ++epoch) {
        QStringList goods;
        std::string names;
        for (const Commodities commodity : newLootOf(epoch)) {
            goods << Text(ui::GetComIcon(commodity));
            addPart(names, ", ", getCommodityNameLocalized(commodity));
        }
        loot << QVariantMap{{"goods", goods}, {"names", Text(names)}};
    }
    root.set("newLootLabel", key_NewCommoditiesAddedToPVELootPool());
    root.set("newLoot", loot);
}
