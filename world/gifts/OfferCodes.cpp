/*
 * Redeems gift codes from a table that is read again when its file changes. redeem() has
 * readFile() bring the list in memory up to date, then looks for the code and checks its dates,
 * the account and the number of uses. Who has redeemed a code stands in the database, so a new
 * reading of the table forgets no redemption. The gift is only returned; handing it out is left to
 * the caller.
 */
#include "world/gifts/OfferCodes.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/SetIfDifferent.h"
#include "base/Texts.h"
#include "model/rules/TextFilter.h"
#include "world/storage/OperatorFiles.h"

#include <algorithm>
#include <utility>

namespace {

/// The columns of the table.
enum Column { kCode, kFrom, kUntil, kUses, kAurei, kCardPoints, kCards, kPacks, kToppers, kNumColumns };

// An empty cell leaves `number` at its default. Text that is no number becomes -1 and is refused
// together with negative numbers.
template <class Number> bool readNumber(const std::string& cell, Number& number)
{
    if (cell.empty()) return true;
    number = numberIn<Number>(cell).value_or(-1);
    return number >= 0;
}

bool readDay(const std::string& cell, DateTime& day)
{
    if (cell.empty()) return true;
    const auto midnight = DateTime::fromText(cell + "T00:00:00Z");
    if (midnight) day = *midnight;
    return midnight.has_value();
}

std::vector<std::string> cellsOf(std::string_view line)
{
    const std::vector<std::string_view> parts = split(line, '\t');
    std::vector<std::string> cells(parts.begin(), parts.end());
    // Rows may end early: missing cells become empty and surplus ones are dropped, so that each
    // column is a valid index.
    cells.resize(kNumColumns);
    return cells;
}

}

OfferCodes::OfferCodes(Database& database) : m_database(database)
{
    m_database.run("CREATE TABLE IF NOT EXISTS redeemedCodes (code TEXT COLLATE NOCASE, accountID INTEGER,"
                   " PRIMARY KEY (code, accountID))");
    // This is the same expression as in the queries of redeem(); an index on an expression serves
    // only queries that use that expression.
    m_database.run(
        "CREATE INDEX IF NOT EXISTS redeemedCodesBySmallCode ON redeemedCodes (smallLetters(code), accountID)");
}

std::optional<OfferCodes::Code> OfferCodes::readLine(const std::vector<std::string>& cells)
{
    Code offer{.code = cells[kCode]};
    const auto givenCards = readCards(cells[kCards]);
    const auto givenPacks = readPacks(cells[kPacks]);
    const auto givenToppers = readToppers(cells[kToppers]);
    const bool isValid =
        !offer.code.empty() && readDay(cells[kFrom], offer.from) && readDay(cells[kUntil], offer.until) &&
        readNumber(cells[kUses], offer.uses) && readNumber(cells[kAurei], offer.gift.vavurod) &&
        readNumber(cells[kCardPoints], offer.gift.cardPoints) && givenCards && givenPacks && givenToppers;
    if (!isValid) return {};
    offer.gift.cards = *givenCards;
    offer.gift.packs = *givenPacks;
    offer.gift.toppers = *givenToppers;
    // A code until 2026-12-24 ends at 00:00 on the 25th, because redeem() refuses from `until` on.
    // Without a date it stays at the maximum, to which nothing may be added.
    if (!cells[kUntil].empty()) offer.until += 24h;  // the code still works on its last day
    return offer;
}

void OfferCodes::readFile()
{
    std::error_code error;
    const auto written = std::filesystem::last_write_time(file, error);
    if (error) {  // without a file there are no codes
        m_codes.clear();
        // Forgets the time, so that the same file is read again if it comes back unchanged.
        m_written = {};
        return;
    }
    if (!setIfDifferent(m_written, written)) return;
    m_codes.clear();
    const std::string text = readFromOperator(file);
    const auto lines = split(text, '\n');
    for (size_t i = 1; i < lines.size(); ++i) {  // the first line has the column names
        if (lines[i].empty()) continue;
        if (auto offer = readLine(cellsOf(lines[i]))) m_codes.push_back(std::move(*offer));
        else logError(file.string() + ":" + std::to_string(i + 1) + " isn't a valid code.");
    }
}

OfferCodes::Answer OfferCodes::redeem(const std::string& code, int64_t accountID, DateTime now)
{
    readFile();
    const std::string wanted = inSmallLetters(code);
    const auto* offer = findWhere(m_codes, [&](const Code& entry) { return inSmallLetters(entry.code) == wanted; });
    if (!offer) return {"unknown"};
    if (now < offer->from) return {"inactive"};
    if (now >= offer->until) return {"expired"};
    if (m_database.rows("SELECT 1 FROM redeemedCodes WHERE smallLetters(code) = ? AND accountID = ?", wanted, accountID)
            .next())
        return {"redeemed"};
    const int64_t numUses =
        m_database.number("SELECT COUNT(*) FROM redeemedCodes WHERE smallLetters(code) = ?", wanted);
    // With 100 uses, the hundredth account finds 99 rows and is let in, the next one finds 100.
    // Without a limit the count would have to reach INT64_MAX.
    if (numUses >= offer->uses) return {"used"};
    m_database.run("INSERT INTO redeemedCodes (code, accountID) VALUES (?, ?)", offer->code, accountID);
    return {"success", offer->gift};
}
