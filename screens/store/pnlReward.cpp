#include "screens/store/pnlReward.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"
#include "model/rules/BuildingTypes.h"
#include "ui/Advisor.h"
#include "ui/IconNames.h"
#include "ui/Prizes.h"
#include "ui/UICanvasManager.h"

namespace {

/// Returns the icon for a picture of a RegionWelcome: a building, a kind of town, goods, or the icon's own name.
std::string pictureOf(const std::string& name)
{
    constexpr std::string_view kTownPrefix = "RESOURCE_";
    if (const auto building = valueOf<buildingTypes>(name)) return ui::pictureOfBuilding(*building);
    if (name == "barbarian") return "Figures/barbarian";
    if (name.starts_with("world_level_barb_stronghold")) return "Figures/stronghold";
    if (name == "glory") return "IcnGlory";
    const std::string goods = name.starts_with(kTownPrefix) ? name.substr(kTownPrefix.size()) : name;
    const auto commodity = valueOf<Commodities>(goods);
    return commodity ? ui::GetComIcon(*commodity) : name;
}

}

void pnlReward::Init(const ui::Reward& reward)
{
    const bool hasText = !reward.text.empty() || !reward.closing.empty();
    heading.setText(reward.heading.empty() ? Loc::General::key_Reward() : reward.heading);
    root.set("advisor", ui::GetAdvisorSprite(reward.advisor, ui::Mood::Pleased));
    root.set("message", reward.text);
    root.set("closing", hasText ? reward.closing : Loc::General::key_CongratulateQuestPrizeCollection());
    root.set("prizes", prizesOf(reward, client.user.researches));
    m_claim.setText(reward.button.empty() ? Loc::General::key_Close() : reward.button);
    m_claim.onClick([this, buttonAction = reward.buttonAction] {
        if (buttonAction) onClose(buttonAction);
        FadeAwayAndDestroyPanel();
    });
    root.set("closable", reward.hasExit);
    if (reward.buttonAction && !reward.hasExit) SetCloseMaskButtonListener({});  // only the button closes the popup
    if (reward.onClosed) onClose(reward.onClosed);
    if (reward.region) welcome(*reward.region);
    m_claim.focus(Qt::TabFocusReason);
}

void pnlReward::welcome(const RegionWelcome& region)
{
    QVariantList lessons;
    for (const auto& [pictures, text] : region.lessons) {
        QStringList shown;
        for (const std::string& picture : pictures) shown << Text(pictureOf(picture));
        lessons << QVariantMap{{"pictures", shown}, {"text", Text(text)}};
    }
    root.set("lessons", lessons);
    root.set("closing", "");  // this popup has no prize to congratulate on
    root.set("enteringText", Loc::General::key_EnteringRegion());
    root.set("openingProgress", 0.0);
    SetCloseMaskButtonListener({});  // the popup can't be closed before the player has had time to read
    root.tween(
        "openingProgress", 1.0, region.timeBeforeClosing,
        [this] { SetCloseMaskButtonListener([this] { FadeAwayAndDestroyPanel(); }); }, QEasingCurve::Linear);
}

void pnlReward::show(ui::UICanvasManager& canvas, const ui::Reward& reward)
{
    if (auto* current = canvas.find<pnlReward>()) return current->onClose([&canvas, reward] { show(canvas, reward); });
    canvas.open<pnlReward>(reward);
}
