/*
 * Requests for web pages and their forms are handed straight to World::serve, without a network,
 * and the tests compare the answers with other pages or search them for a telling piece of text.
 * Messages and letters go to callbacks that the tests put in place, so they can count what would
 * be kept or sent. The password test depends on the order of its steps, since the letters, the
 * thief's session and the links build on one another.
 */
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

struct PagesTest : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    WebAnswer get(const std::string& path) { return world.serve({"GET", path}); }
    // The form is the raw body in URL encoding, so a test has to write spaces as + and special
    // characters as % codes.
    WebAnswer post(const std::string& path, const std::string& form) { return world.serve({"POST", path, {}, form}); }
};

TEST_F(PagesTest, existInEachLanguageAndCanBeReplaced)
{
    std::vector<std::string> messages;
    world.worlds.keepMessage = [&](const std::string& kind, const std::string& text) {
        messages.push_back(kind + ": " + text);
        // The size is checked after the message is added: the first call gives 1 < 2 and succeeds,
        // the second gives 2 and is refused.
        return messages.size() < 2;  // the second message finds no room
    };
    for (const std::string language : {"en", "de", "fr", "es", "pl", "ru", "tr"})
        for (const char* page : {"questions", "feedback", "contact", "report-player", "terms", "privacy", "password",
                                 "thanks", "letter-is-sent", "letter-password", "new-password", "password-is-kept",
                                 "link-is-dead", "letter-erase", "account-ends", "erase", "invitation", "not-now"}) {
            // The section's ID carries the page's name, so another page shown in its place would
            // not pass.
            const std::string section = "<section id=\"" + std::string(page) + "\">";
            EXPECT_THAT(world.worlds.pages.show(language, page), HasSubstr(section)) << language << page;
        }
    EXPECT_EQ(get("/pages/de/terms").status, 200);
    EXPECT_NE(get("/pages/de/terms").body, get("/pages/en/terms").body);
    // An unknown language falls back to English.
    EXPECT_EQ(get("/pages/xx/terms").body, get("/pages/en/terms").body);
    for (const char* path : {"/pages/en/none", "/pages/../terms", "/pages/en/%22%3E"}) EXPECT_NE(get(path).status, 500);

    EXPECT_EQ(post("/pages/en/feedback", "text=Bread+%26+games%21").body, get("/pages/en/thanks").body);
    post("/pages/en/feedback", "text=" + std::string(100'000, 'x'));  // too long
    post("/pages/en/terms", "text=x");                                // a page without a form
    // Neither the overlong text nor the one sent to a page without a form has reached the
    // callback. So the next message is its second call, the one it refuses.
    EXPECT_THAT(messages, testing::ElementsAre("feedback: Bread & games!"));
    EXPECT_EQ(post("/pages/en/feedback", "text=More").body, get("/pages/en/not-now").body)
        << "the message can't be kept";

    world.worlds.pages.addresses["terms"] = "https://example.org/terms";
    EXPECT_THAT(get("/pages/de/terms").body, HasSubstr("url=https://example.org/terms"));
}

TEST_F(PagesTest, aForgottenPasswordCanBeReplaced)
{
    std::vector<std::string> links;
    // Each letter adds one link, so the number of links is the number of letters sent.
    world.worlds.sendLetter = [&](const Account&, const std::string& page) {
        links.push_back(findLink(page, "/pages/en/new-password/"));
    };
    ASSERT_TRUE(world.admit("Anna", "forgotten"));
    Account account = *world.accounts.findByName("Anna");
    account.email = "anna@example.org";
    world.accounts.save(account);
    // This session is opened with the old password and stays open until the password really
    // changes.
    Visitor thief(world);
    thief.logIn("Anna", "forgotten");
    // The first request names Anna by her e-mail address and sends the first letter; the second
    // names nobody known. Both answers must be the same.
    EXPECT_EQ(post("/pages/en/password", "name=anna%40example.org").body, post("/pages/en/password", "name=X").body)
        << "the answer doesn't tell whether an account exists";
    post("/pages/en/password", "name=Anna");
    ASSERT_EQ(links.size(), 1u) << "one a minute";
    for (int minute = 0; minute < 20; ++minute) {
        // Steps of 70 seconds get past the limit of one a minute. Twenty of them take 23 minutes
        // and 20 seconds, so the hourly limit stops the letters at 5: the first one and four from
        // this loop.
        tick(world, 70s);
        post("/pages/x#y/password", "name=anna");  // an unknown language must not break the link
    }
    EXPECT_EQ(links.size(), 5u) << "five an hour, however many are requested";

    EXPECT_THAT(get(links[0]).body, HasSubstr("type=\"password\"")) << "later letters don't end the first link";
    // The refused attempt must not use up the link, because the same link sets the valid password
    // below.
    post(links[0], "password=abc");
    EXPECT_TRUE(world.accounts.logIn("Anna", "forgotten")) << "a password that is too short is refused";
    EXPECT_TRUE(thief.call(GetUserCurrenciesParams()).Success);
    post(links[0], "password=better+one");
    EXPECT_TRUE(world.accounts.logIn("Anna", "better one"));
    EXPECT_FALSE(thief.call(GetUserCurrenciesParams()).Success) << "sessions with the old password end";
    // Link 0 has been used and link 1 has not, yet neither may change the password any more.
    post(links[0], "password=third+one");
    post(links[1], "password=third+one");
    EXPECT_TRUE(world.accounts.logIn("Anna", "better one")) << "a new password ends all links";
}

}
