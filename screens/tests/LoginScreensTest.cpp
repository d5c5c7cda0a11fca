#include "client/Act.h"
#include "loc/texts/General.h"
#include "model/actions/ChangeContact.h"
#include "screens/login/PnlAfterLoginAdminMessage.h"
#include "screens/login/PnlGDPR.h"
#include "screens/login/PnlLogin.h"
#include "screens/login/PnlSettings.h"
#include "screens/login/WorldSelectionUI.h"
#include "screens/tests/AccountAtDesk.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/Dialogs.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Messages.h"
#include "world/tests/Visitor.h"

#include <gtest/gtest.h>

using AccountScreens = AccountAtDesk;

namespace {

/// A player enters the only world at once, unless the email address has to be verified.
TEST(LoginScreens, leadToTheWorlds)
{
    for (const bool mustVerify : {false, true}) {
        FakeClock clock;
        World world{kStart};
        ASSERT_TRUE(world.admit("Anna", "secret"));
        LocalClient anna(world, clock);
        FullDesk desk(&anna.client);
        if (mustVerify) anna.http.requireVerification();
        anna.client.scenes.OpenLoginScene();
        auto& panel = *desk.canvas.find<PnlLogin>();
        panel.Login("Anna", "secret");
        anna.update();
        EXPECT_EQ(anna.client.user.userID > 0, !mustVerify);
        EXPECT_EQ(desk.canvas.find<ui::BehaviourQuestionPanel>() != nullptr, mustVerify);
    }
}

/// A mistyped password must not replace the stored one, which the player may have forgotten.
TEST_F(AccountScreens, keepTheStoredPasswordWhenAnotherIsRefused)
{
    desk.settings.write(kUserName, "Anna");
    desk.settings.writeFlag(kStoresPassword, true);
    desk.credentials.write(kPasswordName, "secret");
    client.scenes.OpenLoginScene();
    EXPECT_EQ(ui::Label(&desk.canvas.find<PnlLogin>()->fader(), "form/txtNote").text().toStdString(),
              Loc::General::key_NoKeyring())
        << "the test has no keyring, and the form says so";
    const auto storedAfterLogin = [&](const char* password) {
        desk.canvas.find<PnlLogin>()->Login("Anna", password);
        update();
        std::string stored;
        desk.credentials.read(kPasswordName, [&](const StoredSecret& secret) { stored = secret.value_or(""); });
        return stored;
    };
    EXPECT_EQ(storedAfterLogin("secretx"), "secret");
    desk.credentials.write(kPasswordName, "former");
    EXPECT_EQ(storedAfterLogin("secret"), "secret") << "an accepted password replaces the stored one";
}

/// The answer to the first request was lost, so the player sends another one. Its refusal tells how the account stands.
TEST_F(AccountScreens, showADeletionWhoseAnswerWasLost)
{
    logIn("Anna");
    auto& panel = desk.canvas.open<PnlGDPR>();
    update();
    const ui::Item content(&panel.fader(), "mainPanel/Content");
    const ui::Button firstButton(content, "bottomButtons/btn1");
    firstButton.press();  // "Delete my account"
    for (const bool isAnswerLost : {true, false}) {
        if (isAnswerLost) http.loseAnswers();
        else http.keepAnswers();
        firstButton.press();  // "Yes"
        update();
    }
    ui::Button(content, "bottomButtons/btn2").press();  // "No" leads back
    EXPECT_EQ(panel.fader().property("sprite"), "IcnMail") << "the letter has been sent";
}

/// Otherwise the player might believe that the account is kept, or that it is deleted.
TEST_F(AccountScreens, tellThatARequestHasFailedThoughItsPanelHasClosed)
{
    logIn("Anna");
    auto& panel = desk.canvas.open<PnlGDPR>();
    update();
    const ui::Button firstButton(&panel.fader(), "mainPanel/Content/bottomButtons/btn1");
    firstButton.press();  // "Delete my account"
    http.loseAnswers();
    firstButton.press();  // "Yes"
    panel.DestroyPanel();
    EXPECT_EQ(messageText(desk.canvas), "");
    update();
    EXPECT_NE(messageText(desk.canvas), "");
}

/// The player confirms the deletion in the browser, and returns to the game.
TEST_F(AccountScreens, followADeletionThatWasConfirmedElsewhere)
{
    std::string letter;
    world.worlds.sendLetter = [&](const Account&, const std::string& page) { letter = page; };
    logIn("Anna");
    client.serverClock.setCurrentSystemTime(world.now());
    auto& panel = desk.canvas.open<PnlGDPR>();
    update();
    const ui::Button firstButton(&panel.fader(), "mainPanel/Content/bottomButtons/btn1");
    firstButton.press();  // "Delete my account"
    firstButton.press();  // "Yes"
    update();
    ASSERT_EQ(panel.fader().property("sprite"), "IcnMail");
    ASSERT_EQ(world.serve({"POST", findLink(letter, "/account/erase/")}).status, 200);
    Q_EMIT qGuiApp->applicationStateChanged(Qt::ApplicationActive);
    update();
    EXPECT_EQ(panel.fader().property("sprite"), "timer");
}

/// The player goes back before the world's server is known, then while its answer is awaited. Late answers are dropped.
TEST_F(AccountScreens, aWorldThatTakesLongToLoadCanBeLeft)
{
    client.scenes.OpenLoginScene();
    logIn("Anna");
    auto& login = *desk.canvas.find<PnlLogin>();
    const ui::Item panel(&login.fader());
    for (bool* isLate : {&http.isSlow, &http.holdsCalls}) {
        *isLate = true;
        login.EnterWorld(client.worlds.activeWorlds().front());
        update();
        ASSERT_EQ(panel.value("page"), "");
        panel.set("takesLong", true);
        ui::Button(panel, "btnBack").press();
        *isLate = false;
        update();
        EXPECT_EQ(panel.value("page"), "worlds");
        EXPECT_LT(client.user.userID, 1);
    }
}

/// A new account can take over the guest's city, so the player is asked. Closing the question returns to the form.
TEST_F(AccountScreens, returnToTheFormWithoutAnAnswer)
{
    credentials.write(kGuestKeyName, "somebody");
    client.scenes.OpenLoginScene();
    auto& login = *desk.canvas.find<PnlLogin>();
    login.CreateAccount({"Hannah", "hannah@example.org", "secret"});
    update();
    auto* question = desk.canvas.find<ui::BehaviourQuestionPanel>();
    ASSERT_TRUE(question);
    question->OnCustomClose();
    EXPECT_FALSE(login.fader().property("isWaiting").toBool());
}

/// Otherwise the new account would leave a guest's city behind without a word.
TEST(LoginScreens, warnBeforeANewAccountWhileTheKeyringIsLocked)
{
    struct LockedKeyring : MemoryCredentials {
        void read(const std::string&, Found found) override { found(StoredSecret::unreadable()); }
    } keyring;
    FakeClock clock;
    World world{kStart};
    LocalClient hannah(world, clock, {.credentials = &keyring});
    FullDesk desk(&hannah.client);
    hannah.client.scenes.OpenLoginScene();
    desk.canvas.find<PnlLogin>()->CreateAccount({"Hannah", "hannah@example.org", "secret"});
    hannah.update();
    EXPECT_TRUE(desk.canvas.find<ui::BehaviourQuestionPanel>());
    EXPECT_FALSE(world.accounts.exists("Hannah"));
}

TEST(LoginScreens, createTheAccountWhenTheReturnKeyIsPressed)
{
    FullDesk desk;
    desk.client.scenes.OpenLoginScene();
    auto& panel = *desk.canvas.find<PnlLogin>();
    panel.ShowCreateAccountLogin();
    const ui::Item form(&panel.fader(), "create");
    for (const auto& [field, text] : {std::pair("inpName", "Hannah"),
                                      {"inpEmail", "hannah@example.org "},  // phones add a blank to a suggestion
                                      {"inpEmailConfirm", "hannah@example.org"},
                                      {"inpPassword", "secret"},
                                      {"inpPasswordConfirm", "secret"}}) {
        ui::Input(form, field).focus();
        desk.type(text);
    }
    ASSERT_TRUE(waitUntilOpen(panel));
    desk.tap(ui::Item(form, "tglAcceptTOS"));
    ASSERT_TRUE(ui::Toggle(form, "tglAcceptTOS").isOn());
    desk.press(Qt::Key_Return);
    EXPECT_TRUE(panel.fader().property("isWaiting").toBool());
    EXPECT_FALSE(ui::Item(&panel.fader(), "txtFeedback").isShown()) << "the loading message lies there on a phone";
}

TEST_F(AccountScreens, tellThatAnAddressIsTakenBeforeTheAccountIsCreated)
{
    client.scenes.OpenLoginScene();
    auto& panel = *desk.canvas.find<PnlLogin>();
    panel.CreateAccount({"Hannah", "hannah@example.org", "secret"});
    update();
    panel.ShowCreateAccountLogin();
    const ui::Item form(&panel.fader(), "create");
    const ui::Input address(form, "inpEmail");
    for (const auto& [text, fault] : {std::pair("hannah@example.org", Loc::General::key_EmailAlreadyTaken()),
                                      {"livia@example.org", std::string()}}) {
        address.setText(text);
        address.call("textEdited");
        update();
        EXPECT_EQ(ui::Label(form, "txtInvalid").text().toStdString(), fault);
    }
}

/// Many account servers have no web page for the account.
TEST_F(AccountScreens, leadToTheAccountsPageIfThereIsOne)
{
    logInAndEnter();
    client.accounts.generalProfilePublicAddress = "https://friends.example.org";
    for (const bool hasPage : {false, true}) {
        if (hasPage)
            http.changeAnswer = [this](HttpAnswer& answer) {
                if (http.path.ends_with("/accountDetails"))
                    answer = {200, R"({"success": true, "url": "https://example.org/anna"})"};
            };
        auto& settings = desk.canvas.open<PnlSettings>();
        update();
        EXPECT_EQ(ui::Item(&settings.fader(), "mainPanel/Content/btnAccountDetails").isShown(), hasPage);
        settings.DestroyPanel();
    }
}

TEST(LoginScreens, keepWhatWasTypedWhenTheLanguageChanges)
{
    FullDesk desk;
    desk.client.scenes.OpenLoginScene();
    const QPointer<PnlLogin> former = desk.canvas.find<PnlLogin>();
    former->ShowCreateAccountLogin();
    ui::Input(&former->fader(), "create/inpEmail").setText("hannah@example.org");
    ui::Toggle(&former->fader(), "create/tglAcceptTOS").setOn(true);
    PnlLogin::reopen(desk.canvas);
    const auto* panel = desk.canvas.find<PnlLogin>();
    ASSERT_TRUE(panel && panel != former);
    EXPECT_EQ(ui::Input(&panel->fader(), "create/inpEmail").text(), "hannah@example.org");
    EXPECT_TRUE(ui::Toggle(&panel->fader(), "create/tglAcceptTOS").isOn());
    EXPECT_EQ(panel->fader().property("page"), "create");
}

TEST(LoginScreens, convertWebPagesToMarkup)
{
    const std::pair<const char*, const char*> cases[] = {
        {"<h3>News</h3><p>A <i>fine</i> day &amp; <a href='https://rome.example/a'>more</a></p>",
         "<b>News</b>\n\nA <i>fine</i> day & <u><link=\"https://rome.example/a\">more</link></u>"},
        {"<script>alert(1)</script><img src='file:///etc/passwd'>Hail", "Hail"},
        {"3 &lt; 4 &lt;b>", "3 <\u2060 4 <\u2060b>"},  // an invisible character after "<" keeps it from beginning a tag
        {"", ""},
    };
    for (const auto& [page, text] : cases) EXPECT_EQ(markupOfPage(page).toStdString(), text);
}

/// Recommended worlds come first, the last visited one at the top. The player's other worlds follow, then those to
/// join, then those that are offline.
TEST(LoginScreens, orderTheWorlds)
{
    const struct {
        const char* name;
        bool isOnline = true;
        bool isPlaying = true;
        bool isRecommended = false;
        int64_t lastSeen = 0;
    } samples[] = {{.name = "closed", .isOnline = false, .lastSeen = 9},
                   {.name = "new", .isPlaying = false},
                   {.name = "mine", .lastSeen = 5},
                   {.name = "old", .isRecommended = true, .lastSeen = 1},
                   {.name = "last", .isRecommended = true, .lastSeen = 8}};
    std::vector<WorldDefinition> worlds;
    for (const auto& sample : samples) {
        WorldDefinition& world = worlds.emplace_back();
        world.worldName = sample.name;
        world.online = sample.isOnline;
        world.playing = sample.isPlaying;
        world.recommended = sample.isRecommended;
        world.lastSeen = DateTime::fromUnixSeconds(sample.lastSeen);
    }
    const WorldGroups groups = groupWorlds(worlds);
    std::string order;
    for (const auto* group : {&groups.recommended, &groups.others})
        for (const WorldDefinition& entry : *group) order += entry.worldName + " ";
    EXPECT_EQ(order, "last old mine new closed ");
    EXPECT_TRUE(groups.isAnyOffline);
}

/// A guest's account is lost when the program ends, as there is no keyring. An unsaved plan of a fort is lost, too.
TEST_F(PlayerAtDesk, isWarnedOfLossesBeforeTheWindowCloses)
{
    openCity();
    for (const auto& [isGuest, isPlanning] : {std::pair(false, false), {true, false}, {false, true}}) {
        client.user.IsGuestAccount = isGuest;
        client.session.clicks.hasUnsavedWork = [isPlanning] { return isPlanning; };
        QCloseEvent close;
        QCoreApplication::sendEvent(&desk->view, &close);
        auto* question = desk->canvas.find<ui::BehaviourQuestionPanel>();
        EXPECT_EQ(close.isAccepted(), !isGuest && !isPlanning);
        EXPECT_EQ(question != nullptr, isGuest || isPlanning);
        if (question) question->DestroyPanel();
    }
    client.act<ChangeContact>({.otherUserName = "Bruno", .connectionType = UserConnections::Mail_Favourite});
    for (const bool isOnItsWay : {true, false}) {
        bool hasLeft = false;
        ui::LeaveGame(desk->canvas, [&hasLeft] { hasLeft = true; });
        EXPECT_EQ(hasLeft, !isOnItsWay) << "an order without an answer may be lost";
        player.update();
    }
    client.user.IsGuestAccount = true;
    client.scenes.OpenLoginScene(/*force=*/true);  // as after half an hour without a tap
    QCloseEvent close;
    QCoreApplication::sendEvent(&desk->view, &close);
    EXPECT_FALSE(close.isAccepted());
}

TEST_F(PlayerAtDesk, aNewReleaseWaitsForTheEndOfABattle)
{
    openHome();
    client.accounts.clientVersion = "0.1";
    player.http.changeAnswer = [this](HttpAnswer& answer) {
        if (player.http.path.ends_with("/current_version.txt"))
            answer = {200, "VERSION_MAJOR_UPLOADED=1\nVERSION_MINOR_UPLOADED=0\nVERSION_PATCH_UPLOADED=0\n"};
    };
    // The login would end the battle, which can go on without a connection.
    bool isFighting = true;
    client.isFightingBattle = [&isFighting] { return isFighting; };
    // The client looks for a new release every three minutes.
    tick(4min);
    EXPECT_TRUE(client.scenes.IsInShardScene());
    isFighting = false;
    player.update();
    EXPECT_TRUE(client.scenes.IsInLoginScene());
}

}
