#include "model/rules/SkinEnums.h"
#include "screens/store/pnlReward.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

void samples_store(ui::Samples& samples)
{
    samples.add("pnlReward", [](ui::UICanvasManager& canvas) {
        ui::Reward reward;
        reward.advisor = AdvType::milt;
        reward.heading = "Code redeemed";
        reward.closing = "Well done. Here is your prize.";
        reward.button = "Claim prize";
        reward.packs = {{CardPacksEnum::Premium, 2}};
        reward.cards = {{Cards(1349), 1}, {Cards(641), 3, true}};
        reward.toppers = {toInt(ForumTopperIDs::alphaGold)};
        reward.goods = {{Commodities::fakeCardpoints, 120}, {Commodities::fakeVavurod, 40}};
        canvas.open<pnlReward>(reward);
    });
    samples.add("pnlReward, goods", [](ui::UICanvasManager& canvas) {
        ui::Reward reward;
        reward.advisor = AdvType::bldr;
        reward.heading = "Fresh water quest";
        reward.text = "The wells are full again, governor, and so are the taverns. Take this for your trouble.";
        reward.goods = {{Commodities::Wood, 1250}, {Commodities::Stone, 800}, {Commodities::Prestige, 60}};
        canvas.open<pnlReward>(reward);
    });
}
