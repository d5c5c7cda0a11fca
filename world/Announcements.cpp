#include "world/Announcements.h"

#include "base/Files.h"
#include "base/Find.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "world/Worlds.h"
#include "world/storage/OperatorFiles.h"

#include <string_view>

namespace fs = std::filesystem;

namespace {

/// These pages contain a player's own link or code, or are opened by one. A page elsewhere wouldn't know it.
constexpr std::string_view kPagesWithLink[] = {"letter-password", "new-password", "letter-erase", "erase",
                                               "invitation"};

/// Each message appears once, as the files are read every minute.
void complain(const fs::path& file, const std::string& need) { logOnce(LogLevel::Error, file.string() + " " + need); }

/// The file has two lines, the start and the end.
Worlds::Downtime readDowntime(const fs::path& file)
{
    const std::string text = readFromOperator(file);
    if (text.empty()) return {};  // without a file or in an empty one, none is planned
    const auto lines = split(text, '\n');
    const auto from = DateTime::fromText(lines.front());
    const auto until = DateTime::fromText(valueAt(lines, 1));
    if (from && until && *from < *until) return {*from, *until};
    complain(file, "needs two lines, the start and the end of the downtime, such as 2030-01-31T23:00:00Z.");
    return {};
}

decltype(Pages::addresses) readAddresses(const fs::path& file)
{
    decltype(Pages::addresses) addresses;
    Pages ownPages;
    const std::string text = readFromOperator(file);
    int number = 0;
    for (const std::string_view line : split(text, '\n')) {
        ++number;
        if (line.empty()) continue;
        const auto cells = split(line, '\t');
        const std::string name(cells.front());
        const std::string address(valueAt(cells, 1));
        const bool canBeReplaced = !ownPages.show("en", name).empty() && !contains(kPagesWithLink, name);
        if (!address.starts_with("https://"))
            complain(file, "needs a page's name, a tab and https://… in line " + std::to_string(number) + ".");
        else if (!canBeReplaced) complain(file, "can't replace a page called \"" + name + "\".");
        else addresses[name] = address;
    }
    return addresses;
}

DateTime lastChangeOf(const fs::path& file)
{
    std::error_code error;
    const auto written = fs::last_write_time(file, error);
    if (error) return {};
    const auto time = std::chrono::file_clock::to_sys(written).time_since_epoch();
    return DateTime::fromUnixSeconds(time / 1s);
}

}

void readAnnouncements(Worlds& worlds, const fs::path& folder)
{
    worlds.downtime = readDowntime(folder / "downtime.txt");
    worlds.newsPage = contentOf(folder / "news.html");
    worlds.playersMessage = {contentOf(folder / "message.html"), lastChangeOf(folder / "message.html")};
    worlds.pages.addresses = readAddresses(folder / "addresses.tsv");
    // Every request reads the table of codes again if it has changed. This one, for no code, names unreadable lines
    // before a player needs them.
    worlds.offerCodes.redeem(/*code=*/{}, /*accountID=*/0, worlds.machineNow());
}
