/*
 * Tests how the client learns whether it is up to date: from a version file, from a list of files
 * with their checksums and from a change log. Answers come from a fake HTTP connection or are
 * passed as text. The parser keeps the last known version between calls, which makes the order of
 * its cases matter.
 */
#include "client/account/ChangeLog.h"
#include "client/account/Release.h"
#include "client/account/RuntimeVersionCodeParser.h"
#include "client/tests/LocalGame.h"
#include "net/tests/SameHttp.h"

#include <gtest/gtest.h>

namespace {

// Each line ends with end, the last one too, so that files can be joined.
std::string versionFile(int major, int minor, int patch, const char* end = "\n")
{
    return "VERSION_MAJOR_UPLOADED=" + std::to_string(major) + end + "VERSION_MINOR_UPLOADED=" + std::to_string(minor) +
           end + "VERSION_PATCH_UPLOADED=" + std::to_string(patch) + end;
}

TEST(RuntimeVersionCodeParser, refusesOutdatedClients)
{
    // One parser goes through all cases, so a failed answer is judged by the version before it:
    // 503 still meets 1.5.0 and is refused, while the failure after 0.9.99 is accepted. A client
    // newer than the file, such as 1.4.12 against 0.9.99, may log in.
    const struct {
        HttpAnswer answer;
        bool canLogIn;
    } cases[] = {
        {{0, {}, "no line"}, false},  // no version is known
        {{200, versionFile(1, 4, 12)}, true},
        {{200, versionFile(1, 5, 0, "\r\n")}, false},
        {{503, versionFile(1, 4, 12)}, false},  // the last known version counts
        {{200, versionFile(0, 9, 99)}, true},
        {{0, {}, "no line"}, true},
        {{200, "VERSION_MAJOR_UPLOADED=1\n"}, false},  // incomplete
        {{200, "=\n\nVERSION_MINOR_UPLOADED\n" + versionFile(1, 4, 12)}, true},
        {{200, versionFile(9, 0, 0) + versionFile(1, 0, 0)}, true},  // the last line counts
    };
    SameHttp http;
    FakeClock clock;
    ClientContext context(http, clock, {.clientVersion = "1.4.12"});
    RuntimeVersionCodeParser parser(context);
    for (const auto& [answer, canLogIn] : cases) {
        http.answer = answer;
        int accepted = 0;
        int refused = 0;
        parser.CheckIfClientCanLogin(
            Lifetime::forever(), [&] { ++accepted; }, [&] { ++refused; });
        EXPECT_EQ(accepted, canLogIn) << answer.status << answer.body;
        EXPECT_EQ(refused, !canLogIn) << answer.status << answer.body;
    }

    http.answer = {};
    http.numRequests = 0;
    parser.CheckIfClientCanLogin(Lifetime::forever(), {}, {});
    EXPECT_EQ(http.numRequests, 2) << "the first answer may have been lost";
    // A valid answer needs no second request, so the counts below show the interval alone.
    http.answer = {200, versionFile(1, 4, 12)};

    // The version is requested again every three minutes.
    http.numRequests = 0;
    // The counts add up: nothing is sent until minute 3, and minute 5 is only two minutes after
    // that request, so the second one waits for minute 6.
    for (const auto& [minute, numRequests] : {std::pair(0, 0), {2, 0}, {3, 1}, {5, 1}, {6, 2}}) {
        clock.now = minute * 1min;
        parser.CheckIfOutdated(Lifetime::forever(), {});
        EXPECT_EQ(http.numRequests, numRequests) << minute;
    }
}

TEST(Release, onlyAcceptsFilesInsideTheGamesFolder)
{
    const std::string md5(32, 'a');
    const std::string otherMd5(32, 'b');
    const std::string programLine = md5 + "\n";
    EXPECT_FALSE(readFileList("")) << "an empty answer is no list";
    // Each bad line follows a valid one, so a single one has to spoil the whole list, whether it
    // leaves the folder or lacks a full checksum.
    for (const std::string& invalid : {"../secret.txt\t" + md5, "/etc/passwd\t" + md5, "share\\..\\..\\x.txt\t" + md5,
                                       std::string("share/a.txt"), std::string("share/a.txt\tshort")})
        EXPECT_FALSE(readFileList(programLine + invalid)) << invalid;

    // Mixes both line ends, a date that is ignored, and a backslash that becomes a slash.
    const auto files =
        readFileList(programLine + "bin/pomerium\t" + md5 + "\t01/01/2030 00:00:00\r\na.db\t" + md5 +
                     "\nshare\\map.txt\t" + md5 + "\nPatcher/run\t" + md5 + "\nPatcher/data\t" + md5 + "\n");
    ASSERT_TRUE(files);
    // The list leaves out the program, and "a.db": no file of the game has a path of fewer than five characters.
    ASSERT_EQ(files->size(), 3u);
    EXPECT_EQ(files->front().path, "share/map.txt");

    const std::string patcherProgram = "Patcher/run";
    // The parameters are the checksums of the installed files; "" = the file is missing.
    const auto newsFor = [&](const std::string& map, const std::string& patcher, const std::string& data) {
        ReleaseNews news;
        addIfChanged((*files)[0], map, patcherProgram, news);
        addIfChanged((*files)[1], patcher, patcherProgram, news);
        addIfChanged((*files)[2], data, patcherProgram, news);
        return std::pair(news.needsToUpdate, news.patcherFiles.size());
    };
    EXPECT_EQ(newsFor(md5, md5, md5), std::pair(false, size_t{0}));
    EXPECT_EQ(newsFor(otherMd5, md5, md5), std::pair(true, size_t{0}));
    // A missing file counts as changed. The map isn't a file of the patcher, so just the program
    // and the data are counted in patcherFiles.
    EXPECT_EQ(newsFor("", "", otherMd5), std::pair(true, size_t{2}));

    // The server may be given with or without a slash at the end, or with the name of a file,
    // which is cut off.
    for (const char* paths :
         {"https://pomerium.example/", "https://pomerium.example\n", "https://pomerium.example/fileList.txt\r\n"})
        EXPECT_EQ(readReleaseServer(paths), "https://pomerium.example/") << paths;
    EXPECT_EQ(readReleaseServer("\n"), "");
}

TEST(ChangeLog, usesTheLanguageOfTheFileOrEnglish)
{
    const auto versionOf = [](std::string_view json) {
        const auto log = ChangeLog::ImportChangeLogJson(json);
        return log ? log->Version : "none";
    };
    // The first entry in the file's language counts, or else the last English one. A file without currentLang and an
    // entry without ISOCode are English.
    EXPECT_EQ(versionOf(R"({"langs":[{"ISOCode":"de","Version":"1"},{"ISOCode":"en","Version":"2"},{"Version":"3"}]})"),
              "2");
    EXPECT_EQ(versionOf(R"({"currentLang":"fr","langs":[{"Version":"1"},{"Version":"2"}]})"), "2");
    EXPECT_EQ(versionOf(R"({"currentLang":"fr","langs":[{"ISOCode":"fr","Version":"1"},{"Version":"2"}]})"), "1");
    for (const char* invalid : {"", "<html>", "{}", R"({"langs":[{"ISOCode":"fr"}]})"})
        EXPECT_EQ(versionOf(invalid), "none") << invalid;
}

}
