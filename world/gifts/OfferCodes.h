#pragma once

#include "world/gifts/Gift.h"
#include "world/storage/Database.h"

#include <filesystem>

/// Gift codes of the operator. They stand in a table, codes.tsv in the worlds' folder, which is read again after each
/// change:
///     code	from	until	uses	aurei	cardPoints	cards	packs	toppers
///     SATURNALIA	2026-12-17	2026-12-24	100	50	0	1330 2	Random 5	1016
/// An empty cell stands for no limit or no gift; days begin at 00:00. Each account redeems a code once.
class OfferCodes {
public:
    explicit OfferCodes(Database& database);

    std::filesystem::path file;

    struct Answer {
        /// The client answers with its text "code_redeem_<message>". "unknown" has none: it may be a friend's code.
        const char* message;
        std::optional<Gift> gift;
    };
    /// Redeems a code. `now` is the machine's time, which the dates in the table refer to.
    Answer redeem(const std::string& code, int64_t accountID, DateTime now);

private:
    struct Code {
        std::string code;
        DateTime from;
        DateTime until = DateTime::maximum();
        int64_t uses = INT64_MAX;
        Gift gift;
    };
    void readFile();
    static std::optional<Code> readLine(const std::vector<std::string>& cells);

    Database& m_database;
    std::filesystem::file_time_type m_written{};
    std::vector<Code> m_codes;
};
