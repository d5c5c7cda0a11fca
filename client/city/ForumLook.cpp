#include "client/city/ForumLook.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/ValueAt.h"
#include "model/rules/Skins.h"

#include <algorithm>
#include <initializer_list>

namespace {

struct Band {
    int start;
    int height;
};
/// Pillars by rank: from `start` on they have `height` drums. Only the first pillar grows, see pillarPieces().
constexpr Band kBands[] = {{0, 0},   {9, 6},   {16, 8},   {25, 10},  {36, 12},  {49, 14},  {64, 16},
                           {81, 18}, {99, 20}, {120, 22}, {141, 22}, {162, 22}, {183, 22}, {205, 22}};
constexpr int kDrum = 7;  // height of a drum in pixels

/// Returns the band of a rank, from 1.
int bandOf(int rank) { return countReached(kBands, std::max(0, rank), &Band::start); }

/// On the map, a topper has the same picture as in panels, but the names of four pictures differ.
std::string topperName(ForumTopperIDs topper)
{
    constexpr const char* kAlphas[] = {"alpha1_stone", "alpha1_bronze", "A_Silver", "A_gold"};
    const char* alpha = valueAt(kAlphas, toInt(topper) - toInt(ForumTopperIDs::alphaStone));
    return alpha ? std::string("forum-pillar_statue_") + alpha : pictureOfTopper(topper);
}

/// Stacks pieces from the ground up. `version` is the number of the band whose style a piece has.
class Pillar {
public:
    std::vector<SpritePiece> pieces;

    /// Replaces the first of `count` drums by the pillar's foot, unless the pillar has one. Returns how many drums are
    /// left.
    int addFoot(int count, int version)
    {
        if (count < 1 || !pieces.empty()) return count;
        add(version, "_base", kDrum);
        return count - 1;
    }

    void addDrums(int count, int version)
    {
        if (version <= 8) {  // some pictures show four or eight drums, so that fewer pieces are needed
            for (int i = 0; i < count % 4; ++i) add(version, "_middle-A", kDrum);
            if (count % 8 > 3) add(version, "_middle-ABAB", 4 * kDrum);
            for (int i = 0; i < count / 8; ++i) add(version, "_middle-ABABABAB", 8 * kDrum);
            return;
        }
        // The highest bands share their drums and differ only in the order.
        std::string_view pattern = "AAA";
        if (version == 13) pattern = "ABC";
        else if (version == 14) pattern = "ACC";
        else if (version == 15) pattern = "CCC";
        for (int i = 0; i < count; ++i) {
            add(version, std::string("_middle-") + pattern[m_numPatternDrums % pattern.size()], kDrum);
            ++m_numPatternDrums;
        }
    }

    void add(int version, const std::string& part, int height)
    {
        // Bands 9 to 11 use the foot of band 8.
        const bool isOldBase = part == "_base" && version >= 9 && version <= 11;
        put("forum-pillar_v" + std::to_string(isOldBase ? 8 : std::min(version, 12)) + part, 0, 0);
        m_height += height;
    }

    /// Adds a picture at the present height, moved by (x, y) pixels.
    void put(std::string name, int x, int y)
    {
        constexpr float kFootX = 98;  // from the forum's pivot
        constexpr float kFootY = 92.5f;
        pieces.push_back({.sprite = {SpriteCollection::ForumRankPillar, std::move(name)},
                          .x = kFootX + float(x),
                          .y = kFootY + float(m_height + y),
                          .depth = -2 - float(pieces.size()),
                          .keepsColour = true});
    }

private:
    int m_height = 0;
    size_t m_numPatternDrums = 0;
};

}

std::vector<SpritePiece> forumPieces(int forumRank)
{
    const int rank = std::clamp(forumRank, 1, 50);
    std::vector<SpritePiece> pieces;
    // Adds a part of the forum, whose picture changes at each of these ranks.
    const auto add = [&](const char* bit, std::initializer_list<int> ranks, float depth) {
        const int picture = countReached(ranks, rank);
        if (picture == 0) return;
        const std::string name = std::string("forum_3x3_bit_") + bit + "_" + std::to_string(picture);
        pieces.push_back({.sprite = {SpriteCollection::Buildings, name}, .depth = depth});
    };
    add("ground", {1, 10, 20, 21, 26, 50}, 0);
    if (rank == 50) return pieces;  // a single picture of the whole building
    add("N", {2, 6, 12, 16, 22, 27, 31, 35, 39, 43, 47}, -1);
    add("E", {3, 7, 13, 17, 23, 28, 32, 36, 40, 44, 48}, -16);
    if (rank <= 48) add("S", {4, 8, 14, 18, 24, 29, 33, 37, 41, 45}, -45);  // rank 49 has no such part
    add("W", {5, 9, 15, 19, 25, 30, 34, 38, 42, 46, 49}, -16);
    if (rank <= 25) add("middles", {11, 21}, -44);  // later the ground has a mosaic there
    return pieces;
}

std::vector<SpritePiece> pillarPieces(int rank, ForumTopperIDs topper)
{
    // At each rank of a band, a drum of the next style replaces an old one, from the bottom up.
    const int band = bandOf(rank);
    const int start = kBands[band - 1].start;
    const int height = kBands[band - 1].height;
    int numNewDrums = rank - start;
    int numOldDrums = height - numNewDrums;
    if (const Band& highest = *std::rbegin(kBands); rank > highest.start) {
        numNewDrums = highest.height;  // the last style replaces the whole pillar at once
        numOldDrums = 0;
    }
    if (band == 1) {  // the pillar first grows to four drums, which the next four ranks replace
        constexpr int kFirstHeight = 4;
        numNewDrums = std::max(0, rank - kFirstHeight);
        numOldDrums = std::clamp(rank, 0, kFirstHeight) - numNewDrums;
    }

    Pillar pillar;
    pillar.addDrums(pillar.addFoot(numNewDrums, band + 1), band + 1);
    pillar.addDrums(pillar.addFoot(numOldDrums, band), band);
    pillar.add(band, "_top", kDrum);
    if (toInt(topper) > 0) {                                             // also for unknown ones, which are reported
        const bool isStatue = topper <= ForumTopperIDs::communityDelta;  // the other toppers have larger pictures
        const int x = isStatue ? 0 : -32;
        const int y = isStatue ? -7 : -46;
        if (std::string name = topperName(topper); !name.empty()) pillar.put(std::move(name), x, y);
        else logOnce(LogLevel::Warning, "Missing forum topper for ID: " + wordOf(topper));
    }
    return std::move(pillar.pieces);
}

std::string pictureOfTopper(ForumTopperIDs topper)
{
    constexpr const char* kMetals[] = {"Stone", "Bronze", "Silver", "Gold"};
    constexpr const char* kShapes[] = {"A_", "BarbHelm-", "Shield-", "Fox-", "B_"};
    if (isBetween(topper, ForumTopperIDs::alphaStone, ForumTopperIDs::betaGold)) {
        const auto index = size_t(toInt(topper) - toInt(ForumTopperIDs::alphaStone));
        // Each shape exists in all metals.
        return std::string("forum-pillar_statue_") + kShapes[index / std::size(kMetals)] +
               kMetals[index % std::size(kMetals)];
    }
    if (topper == ForumTopperIDs::communityDelta) return "forum-pillar_statue_Triangle_Purple";
    const auto prize = worldTopper(topper);
    if (!prize) return {};
    return "Forum-Pillar_Topper_World_" + prize->metal + (prize->world.size() < 2 ? "_0" : "_") + prize->world;
}

// Unused part of the agreed interface:

int GetHeightLimit(int rank) { return kBands[bandOf(rank) - 1].height; }
