#pragma once

#include "world/gifts/Gift.h"
#include "world/storage/Database.h"

#include <filesystem>

/// Codes that whoever runs these worlds gives away. They stand in a table, codes.tsv beside the worlds, which is read
/// again when it changes:
///     code	from	until	uses	aurei	cardPoints	cards	packs	toppers
///     SATURNALIA	2026-12-17	2026-12-24	100	50	0	1330 2	Random 5	1016
/// Empty cells are no limit and no gift; days begin at 00:00. Each account redeems a code once.
class OfferCodes {
public:
    explicit OfferCodes(Database& database);

    std::filesystem::path file;

    struct Answer {
        const char* message;  // behind "code_redeem_"
        std::optional<Gift> gift{};
    };
    /// "unknown" for a code that isn't in the table. `now` by the machine's clock, as whoever writes the table means
    /// it.
    Answer redeem(const std::string& code, int64_t accountID, DateTime now);

private:
    struct Code {
        std::string code;
        DateTime from, until = DateTime::maximum();
        int64_t uses = 0;  // 0 = as many as want it
        Gift gift;
    };
    void readFile();
    static std::optional<Code> readLine(const std::vector<std::string>& cells);

    Database& m_database;
    std::filesystem::file_time_type m_written{};
    std::vector<Code> m_codes;
};
