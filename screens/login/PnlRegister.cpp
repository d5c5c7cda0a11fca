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
        // If the panel of the player's cities is still open, it would cover the shop.
        if (BehaviourPanel* citiesPanel = canvas.find("PnlSuburbMenu")) citiesPanel->DestroyPanel();
        canvas.to<ui::ways::Store>().OpenRegistrationForm();
        DestroyPanel();
    });
}
