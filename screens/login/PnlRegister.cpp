#include "screens/login/PnlRegister.h"

#include "loc/texts/General.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

using namespace Loc::General;

void PnlRegister::Init()
{
    heading.setText(key_Register());
    Label(content, "cardsObj/txt").setText(key_RegisterBelowCardsText());
    Label(content, "txtTop").setText(key_RegisterTopText());
    Label(content, "txtBottom").setText(key_RegisterBottomText());
    const Button registerNow(content, "btnRectangle");
    registerNow.setText(key_RegisterNow());
    registerNow.onClick([this] {
        // the panel of cities may have opened this one and would cover the shop
        if (BehaviourPanel* cities = canvas.find("PnlSuburbMenu")) cities->DestroyPanel();
        canvas.to<ui::ways::Store>().OpenShopPanel(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption,
                                                   /*goBack=*/{}, /*onLeave=*/{});
        DestroyPanel();
    });
}
