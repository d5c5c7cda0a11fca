#include "ui/Samples.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "model/shard/Shard.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/panels/BehaviourPerformanceLogPanel.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/panels/BlackBackgroundLoadingScreen.h"
#include "ui/panels/CornerLoadingImage.h"

void ui::makeHome(UICanvasManager& canvas)
{
    Client& client = canvas.client;
    const Shard& city = *client.shards.playingShard();
    client.game.PlayingShardID = city.ShardID;
    client.user.cities.importUserShardEntries(
        {{.ShardID = city.ShardID, .thisPlayerID = toInt(city.findPlayer(client.user.userID))}});
    client.user.cityData = {{.thisShardID = city.ShardID}};
}

void ui::addCitizen(Shard& city, int slot, const std::string& name, int rank)
{
    Building forum = *city.getBuildingPtr(slot);  // has the same ID as its owner's slot
    forum.set_Type(buildingTypes::Forum);
    forum.set_Player(PlayerID(slot));
    ShardResources citizen = *city.getShardResourcePtr(slot);
    citizen.set_SR8_UserID(500 + slot);
    citizen.set_SR80_Username(name);
    citizen.set_SR2_Rank(int16_t(rank));
}

void samples_ui(ui::Samples& samples)
{
    using namespace ui;
    const Question question{.heading = "Demolish",
                            .message = "Its workers lose their bread, and half of the stone is lost.",
                            .answers = {{.text = "Demolish", .isDangerous = true}, {"Leave it"}}};
    samples.add("Question", [question](UICanvasManager& canvas) { CreateQuestionPanel(canvas, question); });
    samples.add("Question of an advisor", [question](UICanvasManager& canvas) {
        auto advised = question;
        advised.advisor = AdvType::bldr;
        advised.message =
            "The granary is full, governor. If we sell what lies there, the merchants of Ostia will pay a good price, "
            "and the harvest of this year will find its place.";
        CreateQuestionPanel(canvas, advised);
    });
    samples.add("Question about cards", [](UICanvasManager& canvas) {
        constexpr int64_t kSecondsLeft = 7384;
        auto& panel =
            CreateQuestionPanel(canvas, {.heading = "Play card",
                                         .message = "The card in play is lost.",
                                         .answers = {{.text = "Play card", .isDangerous = true}, {"Cancel"}}});
        panel.ShowReplaceExtendCardContWithCards(
            {.sprite = "CardsSheet/Army_Speed_Boost", .name = "Quick march", .tier = 3},
            {.sprite = "CardsSheet/Command_Point_Boost", .name = "Command", .tier = 2}, CardPlayModes::replace,
            [] { return kSecondsLeft; });
    });
    samples.add("Question for an e-mail address", [](UICanvasManager& canvas) {
        CreateQuestionPanel(canvas, {}).ShowEmailVerification("aurelia@example.org", [] {});
    });
    samples.add("Information", [](UICanvasManager& canvas) {
        CreateInformationPanel(canvas, "News", "The road to Capua is open again.");
    });
    samples.add("Message queue", [](UICanvasManager& canvas) {
        CreateMessageQueuePanel(canvas, "News", "Games in the circus tonight.", "5/5", {}, /*isLast=*/true);
    });
    samples.add("Loading", [](UICanvasManager& canvas) {
        constexpr bool kInstantly = true;
        auto& cover = canvas.openOnce<BehaviourLoadingScreen>();
        cover.SetStatusText("Hanging the lanterns");
        cover.Show(true, {}, kInstantly);
        // The timer belongs to the panel, so it stops if the panel closes earlier.
        Item(&cover.fader()).after(1s, [&cover] { cover.Show(false, {}, kInstantly); });
    });
    samples.add("Waiting", [](UICanvasManager& canvas) {
        canvas.open<CornerLoadingImage>().StartLoading(/*asBig=*/true, /*inCenterOfScreen=*/true);
    });
    samples.add("Black cover", [](UICanvasManager& canvas) {
        auto& cover = canvas.open<BlackBackgroundLoadingScreen>("Fetching the scrolls …");
        // The panel doesn't close by itself.
        Item(&cover.fader()).after(1s, [&cover] { cover.FadeAwayAndDestroyPanel(); });
    });
    samples.add("Toast",
                [](UICanvasManager& canvas) { ShowError(canvas, "Too little stone", NotePlace::MiddleOfScreen); });
    samples.add("Performance", [](UICanvasManager& canvas) { canvas.open<BehaviourPerformanceLogPanel>(); });
}
