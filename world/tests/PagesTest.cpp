#include "base/PercentEncoding.h"
#include "world/tests/Empire.h"

#include <regex>

namespace {

struct PagesTest : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), DateTime::fromText("2030-01-01T00:00:00Z").value()};
    WebAnswer get(const std::string& path) { return world.serve({"GET", path, {}, {}}); }
    WebAnswer post(const std::string& path, const std::string& form) { return world.serve({"POST", path, {}, form}); }
};

TEST_F(PagesTest, areThereInEachLanguageAndMayLieElsewhere)
{
    std::vector<std::string> heard;
    world.worlds.hearPlayer = [&](const std::string& kind, const std::string& words) {
        heard.push_back(kind + ": " + words);
    };
    for (const std::string language : {"en", "de", "fr", "es", "pl", "ru", "tr"})
        for (const char* page : {"questions", "feedback", "contact", "report-player", "terms", "privacy", "password",
                                 "thanks", "letter-is-sent", "letter-password", "new-password", "password-is-kept",
                                 "link-is-dead", "letter-erase", "account-ends"}) {
            const std::string section = "<section id=\"" + std::string(page) + "\">";
            EXPECT_NE(world.worlds.pages.show(language, page).find(section), std::string::npos) << language << page;
        }
    EXPECT_EQ(get("/pages/de/terms").status, 200);
    EXPECT_NE(get("/pages/de/terms").body, get("/pages/en/terms").body);
    EXPECT_EQ(get("/pages/xx/terms").body, get("/pages/en/terms").body);
    for (const char* path : {"/pages/en/none", "/pages/../terms", "/pages/en/%22%3E"}) EXPECT_NE(get(path).status, 500);

    EXPECT_EQ(post("/pages/en/feedback", "text=Bread+%26+games%21").status, 200);
    post("/pages/en/feedback", "text=" + std::string(100'000, 'x'));
    post("/pages/en/terms", "text=x");
    EXPECT_EQ(heard, std::vector<std::string>{"feedback: Bread & games!"});

    world.worlds.pages.addresses["terms"] = "https://example.org/terms";
    EXPECT_NE(get("/pages/de/terms").body.find("url=https://example.org/terms"), std::string::npos);
}

TEST_F(PagesTest, aForgottenPasswordEndsInANewOne)
{
    std::vector<std::string> letters;
    world.worlds.sendLetter = [&](const Account&, const std::string& page) { letters.push_back(page); };
    ASSERT_EQ(world.accounts.create("Anna", "forgotten", "anna@example.org"), Accounts::Refusal::None);
    const auto known = post("/pages/en/password", "name=anna%40example.org"),
               unknown = post("/pages/en/password", "name=X");
    EXPECT_EQ(known.body, unknown.body) << "who is here is nobody's business";
    post("/pages/en/password", "name=Anna");
    ASSERT_EQ(letters.size(), 1u) << "one a minute";
    std::smatch link;
    ASSERT_TRUE(std::regex_search(letters[0], link, std::regex("(/pages/en/new-password/[0-9a-f]+)")));
    EXPECT_NE(get(link.str(1)).body.find("type=\"password\""), std::string::npos);
    post(link.str(1), "password=abc");
    EXPECT_TRUE(world.accounts.logIn("Anna", "forgotten")) << "too short a new one changes nothing";
    post(link.str(1), "password=better+one");
    EXPECT_TRUE(world.accounts.logIn("Anna", "better one"));
    post(link.str(1), "password=third+one");
    EXPECT_TRUE(world.accounts.logIn("Anna", "better one")) << "each link is good for one";
}

}
