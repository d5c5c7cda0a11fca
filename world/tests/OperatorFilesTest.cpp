#include "base/Files.h"
#include "base/Find.h"
#include "world/storage/OperatorFiles.h"

#include <gmock/gmock.h>

#include <QTemporaryDir>

#include <chrono>

using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

/// However much players send, the latest is kept, and the files stay few.
struct OperatorFilesTest : testing::Test {
    static constexpr int kMaxFiles = 3;
    const QTemporaryDir directory;
    const fs::path folder = directory.path().toStdString();

    /// Returns the texts of the files with these names; nothing for a missing one.
    std::vector<std::string> read(const std::vector<std::string>& names) const
    {
        return partOfEach(names, [this](const std::string& name) { return contentOf(folder / name); });
    }
};

TEST_F(OperatorFilesTest, newMessagesReplaceTheOldestFullFile)
{
    constexpr int kMaxBytes = 8;  // two short messages fill a file, or a single long one
    for (const char* text : {"One. ", "Two. ", "A long message. ", "Four. ", "Five. ", "Six. "})
        EXPECT_TRUE(appendForOperator(folder / "feedback.txt", text, kMaxBytes, kMaxFiles)) << text;
    EXPECT_THAT(read({"feedback.txt", "feedback-1.txt", "feedback-2.txt", "feedback-3.txt"}),
                testing::ElementsAre("Six. ", "Four. Five. ", "A long message. ", ""));
}

TEST_F(OperatorFilesTest, aNewReportReplacesTheOldestFile)
{
    const auto makeOlder = [&](const char* name, std::chrono::seconds age) {
        fs::last_write_time(folder / name, fs::file_time_type::clock::now() - age);
    };
    for (const char* name : {"7.json", "8.json", "9.json"})
        EXPECT_TRUE(writeForOperator(folder / name, name, kMaxFiles));
    makeOlder("7.json", 1min);
    makeOlder("8.json", 3min);
    makeOlder("9.json", 2min);
    EXPECT_TRUE(writeForOperator(folder / "7.json", "again", kMaxFiles)) << "the same report needs no room";
    EXPECT_TRUE(writeForOperator(folder / "3.json", "an old battle", kMaxFiles));
    EXPECT_THAT(read({"3.json", "7.json", "8.json", "9.json"}),
                testing::ElementsAre("an old battle", "again", "", "9.json"));
}

}
