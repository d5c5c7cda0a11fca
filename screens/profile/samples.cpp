#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "screens/profile/BehaviourPnlResearch.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

void samples_profile(ui::Samples& samples)
{
    samples.add("BehaviourPnlResearch", [](ui::UICanvasManager& canvas) {
        canvas.client.user.rank = 12;
        canvas.client.user.researchPoints = 3;
        canvas.open<BehaviourPnlResearch>();
    });
}
