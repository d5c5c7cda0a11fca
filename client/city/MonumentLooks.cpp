/*
 * Composes the picture of a monument from its level. lookOfMonument() hands over to one function
 * for each monument, which picks a picture of the building and lets a Site collect the loose
 * pieces: stones, wood, scaffolds and statues. Their places come from the tables, which are filled
 * from the front, so a table's order is the order in which pieces appear. A Site numbers its
 * pictures on from call to call, so the order of calls decides which picture a piece shows. A
 * piece with a smaller depth lies in front.
 */
#include "client/city/MonumentLooks.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/layer/IPoint.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <utility>

using enum SpriteCollection;

namespace {

// Pixels from the top left of a picture of 9 × 9 tiles.
constexpr FPoint kColumnStonesWest[] = {{185, 566}, {174, 611}, {130, 635}, {82, 607}, {128, 586}};
constexpr FPoint kColumnStonesNorth[] = {{289, 500}, {350, 529}, {311, 575}, {244, 523}, {295, 535}};
constexpr FPoint kColumnStonesEast[] = {{410, 576}, {501, 617}, {463, 649}, {403, 638}, {442, 607}};
constexpr FPoint kColumnStonesSouth[] = {{302, 678}, {350, 702}, {290, 740}, {241, 711}, {299, 712}};
// The four tables of stones and the four of scaffolds belong to the storeys from the ground up.
// Each has ten places, the number that coliseum() asks for when a storey is fully supplied.
constexpr FPoint kColiseumStones0[] = {{285, 555}, {355, 562}, {393, 595}, {398, 643}, {337, 670},
                                       {263, 682}, {198, 653}, {178, 612}, {227, 576}, {292, 623}};
constexpr FPoint kColiseumStones1[] = {{285, 555}, {339, 561}, {381, 582}, {393, 624}, {337, 637},
                                       {263, 645}, {203, 631}, {189, 596}, {236, 571}, {292, 605}};
constexpr FPoint kColiseumStones2[] = {{281, 508}, {335, 514}, {377, 535}, {389, 578}, {333, 590},
                                       {259, 598}, {199, 585}, {195, 549}, {232, 525}, {288, 558}};
constexpr FPoint kColiseumStones3[] = {{278, 477}, {332, 483}, {374, 504}, {386, 546}, {330, 559},
                                       {256, 567}, {196, 553}, {182, 518}, {229, 493}, {285, 528}};
constexpr FPoint kColiseumScaffolds0[] = {{291, 514}, {387, 532}, {473, 566}, {484, 639}, {405, 694},
                                          {287, 722}, {180, 693}, {96, 636},  {108, 568}, {193, 530}};
constexpr FPoint kColiseumScaffolds1[] = {{290, 482}, {389, 499}, {473, 534}, {484, 603}, {405, 660},
                                          {287, 683}, {182, 660}, {96, 603},  {109, 532}, {193, 496}};
constexpr FPoint kColiseumScaffolds2[] = {{291, 453}, {388, 468}, {472, 506}, {484, 573}, {404, 628},
                                          {288, 648}, {181, 628}, {97, 576},  {109, 504}, {191, 464}};
constexpr FPoint kColiseumScaffolds3[] = {{292, 416}, {389, 432}, {474, 484}, {484, 539}, {406, 597},
                                          {288, 616}, {181, 595}, {97, 543},  {109, 467}, {193, 432}};
// Place i gets the statue picture i + 1, so the order here must follow the numbers of the
// pictures.
constexpr FPoint kColiseumStatues[] = {{330, 383}, {397, 400}, {446, 426}, {468, 460}, {462, 496},
                                       {428, 527}, {337, 556}, {264, 558}, {196, 546}, {142, 522},
                                       {113, 488}, {110, 453}, {139, 420}, {190, 394}, {258, 381}};
// addWood() gives place i the picture i + 1, and addWoodFromBehind() relies on the same pairing.
constexpr FPoint kCircusWood[] = {{266, 608}, {298, 630}, {334, 577}, {370, 600}, {407, 546},
                                  {434, 569}, {469, 512}, {498, 538}, {537, 477}, {570, 499}};
constexpr FPoint kCircusBenches[] = {{214, 568}, {368, 640}, {288, 532}, {439, 610}, {366, 493},
                                     {504, 576}, {435, 459}, {569, 545}, {497, 425}, {642, 509}};
constexpr FPoint kCircusStones1[] = {{258, 597}, {308, 618}, {319, 569}, {374, 593}, {390, 531},
                                     {426, 569}, {465, 496}, {508, 534}, {539, 458}, {596, 490}};
// The places of kCircusStones1 again, 30 pixels higher in the picture, for the time when the
// building has grown.
constexpr FPoint kCircusStones2[] = {{258, 567}, {318, 588}, {319, 539}, {374, 563}, {390, 501},
                                     {426, 539}, {465, 466}, {508, 504}, {539, 428}, {596, 460}};
// The sixteen places match the directions in circus() one by one, and the choice of what stands
// behind the building goes by the same index. Reordering one table means reordering the others.
constexpr FPoint kCircusRingA[] = {{674, 387}, {770, 428}, {776, 518}, {691, 559}, {587, 613}, {502, 649},
                                   {401, 703}, {289, 725}, {169, 705}, {92, 646},  {127, 569}, {191, 524},
                                   {265, 492}, {357, 449}, {442, 418}, {510, 372}};
// The second tier of scaffolds: the same sequence as ring A, some 32 to 44 pixels higher.
constexpr FPoint kCircusRingB[] = {{676, 353}, {772, 395}, {776, 485}, {692, 526}, {587, 579}, {500, 617},
                                   {400, 668}, {289, 687}, {171, 672}, {92, 613},  {127, 535}, {191, 490},
                                   {265, 458}, {357, 415}, {442, 374}, {510, 338}};
constexpr FPoint kCircusStatues[] = {{766, 406}, {732, 422}, {698, 439}, {663, 456}, {628, 473}, {595, 490},
                                     {561, 507}, {526, 524}, {492, 541}, {458, 558}, {423, 575}, {389, 593},
                                     {342, 606}, {298, 611}, {256, 611}, {210, 603}, {167, 588}, {136, 566},
                                     {121, 544}, {120, 522}, {131, 501}, {158, 478}, {192, 461}, {226, 445},
                                     {260, 427}, {295, 410}, {466, 325}, {501, 309}, {535, 291}};
constexpr FPoint kCircusLargeStatues[] = {{577, 211}, {809, 325}};
constexpr FPoint kColumnScaffolds[] = {{248, 725}, {334, 724}, {250, 692}, {334, 690}, {249, 660},
                                       {332, 658}, {249, 627}, {334, 628}, {250, 597}, {334, 595},
                                       {249, 565}, {332, 563}, {249, 532}, {334, 533}, {250, 506},
                                       {334, 504}, {249, 474}, {332, 472}};  // alternately left and right

// The pivot of a picture of 9 × 9 tiles, in pixels from its upper left corner.
constexpr float kPivotX = 32;
constexpr float kPivotY = 645;

/// Places pieces on a building site. Kinds with several pictures use them in turn. If `count` exceeds the number of
/// places, all places are filled.
class Site {
public:
    std::vector<SpritePiece> pieces;

    // The tables count y downwards from the picture's upper edge, but a piece's y grows upwards
    // from the pivot. The point (185, 566) becomes x = 185 - 32 = 153 and y = 645 - 566 = 79.
    void add(const std::string& name, FPoint point, float depth)
    {
        pieces.push_back(
            {.sprite = {BuildingsThree, name}, .x = point.x - kPivotX, .y = kPivotY - point.y, .depth = depth});
    }
    // The numbering goes on between piles. In the column at level 6, the western pile takes
    // pictures 1 to 5 and the northern one 6 to 9.
    void addStones(int count, std::span<const FPoint> places)
    {
        for (const FPoint point : first(count, places))
            add("Coliseum_stone_blocks-" + std::to_string(takeNext(m_stone, 10)), point, -2);
    }
    void addWood(int count, std::span<const FPoint> places)
    {
        for (const FPoint point : first(count, places))
            add("building-wood_" + std::to_string(takeNext(m_wood, 10)), point, -2);
    }
    /// Fills the last places, since the wood on the first ones is used first.
    void addWoodFromBehind(int count, std::span<const FPoint> places)
    {
        // Picture 10 lies on the last place, 9 on the one before, so the remaining pieces look as
        // addWood() had laid them. The count isn't clamped here and must not exceed the number of
        // places; circus() passes 8 down to 2.
        for (int i = 0; i < count; ++i)
            add("building-wood_" + std::to_string(10 - i), places[places.size() - 1 - size_t(i)], -2);
    }
    void addBenches(int count, std::span<const FPoint> places)
    {
        // The two kinds of bench alternate, as do the places on either side. Since the five
        // numbers run on across both, ten benches show each number once in each kind.
        bool isOdd = false;
        for (const FPoint point : first(count, places)) {
            add((isOdd ? "bench-nw_" : "bench-se_") + std::to_string(takeNext(m_bench, 5)), point, -2);
            isOdd = !isOdd;
        }
    }
    void addScaffold(int look, int direction, FPoint point, float depth)
    {
        add("Coliseum_Scaffolding_lvl_" + digits(look, 2) + "_dir_" + digits(direction, 2), point, depth);
    }
    int nextDirection() { return takeNext(m_direction, 5); }

    // Clamping lets callers pass formulas that run past the table: 2 * level - 12 is 64 at level
    // 38, and all ten benches are placed. A negative count gives an empty span instead of a huge
    // size.
    static std::span<const FPoint> first(int count, std::span<const FPoint> places)
    {
        return places.first(size_t(std::clamp(count, 0, int(places.size()))));
    }

private:
    /// Returns the number and increases it; after `last` follows 1.
    static int takeNext(int& number, int last) { return std::exchange(number, number % last + 1); }
    int m_stone = 1;
    int m_wood = 1;
    int m_bench = 1;
    int m_direction = 1;
};

// Builds the column on its base: four piles of stones, the corner parts made from them, then
// scaffolds and drums that rise together. Level 0 has an empty look, and the complete monument is
// one picture without pieces.
MonumentLook column(int level)
{
    if (level < 1) return {};
    if (level >= kCompleteMonument) return {{BuildingsThree, "column_building_9x9_full"}, {}};
    MonumentLook look{{BuildingsThree, "column_building_9x9_Base"}, {}};

    Site site;
    const auto pile = [&](int start, int end, std::span<const FPoint> places) {
        // A pile gets 2, 4 and then 5 stones. The western one starts at level 2 and is full at
        // level 4, just before the northern one starts at 5.
        if (level >= start && level < end) site.addStones(std::min(5, 2 * (level - start + 1)), places);
    };
    pile(2, 14, kColumnStonesWest);
    pile(5, 15, kColumnStonesNorth);
    pile(8, 16, kColumnStonesEast);
    pile(11, 17, kColumnStonesSouth);

    // Each part appears at the level where the pile on its side ends, 14 to 17, so the stones seem
    // to be built in. Change these levels and the ends of the piles together.
    constexpr struct {
        const char* name;
        int from;  // level
        FPoint point;
    } kCornerParts[] = {{"column_building_W", 14, {146, 596}},
                        {"column_building_N", 15, {299, 520}},
                        {"column_building_E", 16, {451, 613}},
                        {"column_building_S", 17, {311, 666}}};
    for (const auto& part : kCornerParts)
        if (level >= part.from) site.add(part.name, part.point, -1);

    constexpr struct {
        int from;  // level
        int look;  // number of the picture
    } kScaffolds[] = {{18, 1}, {19, 2}, {20, 3}, {24, 4}, {27, 2}, {32, 3}, {37, 4}, {42, 2}, {47, 3}};
    // Pair i stands on places 2i and 2i + 1, so a new row in kScaffolds needs two more places in
    // kColumnScaffolds. Higher pairs get a smaller depth and cover the ones beneath.
    for (int pair = 0; pair < int(std::size(kScaffolds)); ++pair) {
        if (level < kScaffolds[pair].from) continue;
        const float depth = -2.1f - 0.1f * float(pair);
        constexpr int kLeftDirection = 2;
        constexpr int kRightDirection = 5;
        site.addScaffold(kScaffolds[pair].look, kLeftDirection, kColumnScaffolds[2 * pair], depth);
        site.addScaffold(kScaffolds[pair].look, kRightDirection, kColumnScaffolds[2 * pair + 1], depth);
    }

    // A drum is blank from the first level on and shows its relief from the second. At level 27,
    // the two lowest drums are carved, the third is blank, and the others aren't set yet.
    constexpr struct {
        int from;    // level at which the drum is set
        int carved;  // level at which its relief is finished
    } kDrums[] = {{21, 23}, {22, 26}, {25, 29}, {28, 31}, {30, 34}, {33, 36},
                  {35, 39}, {38, 41}, {40, 44}, {43, 46}, {45, 49}, {48, 49}};
    // Twelve drums share six pictures, so the seventh looks like the first. Each sits 20 pixels
    // above the one before and lies in front of it.
    for (int i = 0; i < int(std::size(kDrums)); ++i)
        if (level >= kDrums[i].from)
            site.add((level < kDrums[i].carved ? "column_blank_" : "column_relief_") + std::to_string(i % 6 + 1),
                     {289, 644 - 20 * float(i)}, -1.1f - 0.1f * float(i));
    look.pieces = std::move(site.pieces);
    return look;
}

/// Each storey takes eleven levels: stones are delivered, scaffolding is put up, then the storey is complete.
MonumentLook coliseum(int level)
{
    // Only four storeys have stones and scaffolds. Storey 4, the roof, must not be used as an
    // index here.
    constexpr std::span<const FPoint> kStones[] = {kColiseumStones0, kColiseumStones1, kColiseumStones2,
                                                   kColiseumStones3};
    constexpr std::span<const FPoint> kScaffolds[] = {kColiseumScaffolds0, kColiseumScaffolds1, kColiseumScaffolds2,
                                                      kColiseumScaffolds3};
    constexpr int kFarSide[] = {25, 40, 70, 150};  // by storey: from this height on, scaffolds stand on the far side
    Site site;
    const auto scaffolding = [&](int storey, int count) {
        for (const FPoint point : Site::first(count, kScaffolds[storey])) {
            // The height is measured from the pivot. On the lowest storey, a scaffold at y = 514
            // is 131 pixels up and stands on the far side; one at y = 694 is 49 below and stands
            // in front. Near scaffolds also cover the stones at depth -2, and those of a higher
            // storey cover the lower ones.
            const bool isOnFarSide = kPivotY - point.y >= kFarSide[storey];
            site.addScaffold(storey + 1, site.nextDirection(), point, isOnFarSide ? -0.5f : -10 - 5.0f * float(storey));
        }
    };
    constexpr int kLevelsOfStorey = 11;
    int picture = 0;  // none until the first storey is complete, which picture 2 shows
    // Level 12 gives 1 + 11 / 11 = 2, level 23 gives 3, and level 45 gives 5. Subtracting 1 keeps
    // the eleventh level of a storey, such as 22, with the picture before.
    if (level > kLevelsOfStorey) picture = 1 + (level - 1) / kLevelsOfStorey;
    if (level >= kCompleteMonument) picture = 6;
    // The building itself is the first piece here, while column() and circus() put it into `main`,
    // which this function returns empty.
    if (picture > 0) site.pieces.push_back({.sprite = {BuildingsThree, "Coliseum_9x9_" + digits(picture, 4)}});
    if (level >= 1 && level < kCompleteMonument) {
        // Storeys count from 0 and steps from 1 to 11. Level 18 is storey 17 / 11 = 1 and step 18
        // - 11 = 7.
        const int storey = (level - 1) / kLevelsOfStorey;
        const int step = level - kLevelsOfStorey * storey;
        const bool isRoof = storey == 4;  // only statues are added there
        // The first step has no stones, the second has 2, the fifth 8, and from the sixth on all
        // ten lie there.
        if (!isRoof) site.addStones(step <= 5 ? 2 * step - 2 : 10, kStones[storey]);
        if (isRoof) {
            // Level 45 has no statue yet, level 46 has 4 and level 48 has 12. Level 49 asks for 16
            // and gets the 15 that exist.
            const auto places = Site::first(4 * level - 180, kColiseumStatues);  // four more at each level
            for (size_t i = 0; i < places.size(); ++i)
                site.add("Coliseum_statues_" + std::to_string(i + 1), places[i], -2);
        }
        // Finished storeys keep all ten scaffolds and come before the current one. Ten are two
        // full rounds of the five directions, so each storey starts again with direction 1, and a
        // scaffold doesn't turn when the level rises.
        for (int finished = 0; finished < storey; ++finished) scaffolding(finished, 10);
        // Step 7 puts up the first two scaffolds and step 11 the last two, after which the next
        // level shows the storey as complete.
        if (!isRoof && step >= 7) scaffolding(storey, std::min(10, 2 * step - 12));
    }
    return {{}, std::move(site.pieces)};
}

// Shows the building in five stages and adds the supplies for the next one. The stone piles leave
// out levels 25, 39 and 45, at which the picture of the building changes.
MonumentLook circus(int level)
{
    MonumentLook look;
    if (level < 1) return look;
    constexpr int kStageLevels[] = {1, 25, 39, 45, 50};
    // Counts the thresholds reached: level 30 has passed 1 and 25, so the picture is number 2.
    // Levels below 1 have returned already, hence the stage is at least 1.
    const int stage = countReached(kStageLevels, level);
    look.main = {BuildingsThree, "circus_bld_" + std::to_string(stage)};
    Site site;
    // Most kinds grow by two pieces a level and disappear when they have been built in.
    const auto isIn = [level](int first, int last) { return level >= first && level <= last; };
    const auto ring = [&](int count, std::span<const FPoint> places) {
        constexpr int kDirections[] = {2, 2, 5, 5, 5, 5, 5, 1, 2, 3, 4, 5, 5, 5, 5, 5};
        for (int i = 0; i < std::min(count, int(places.size())); ++i) {
            // From level 25 on, the first two and the last six scaffolds stand behind the building.
            const bool isBehind = level >= 25 && (i < 2 || i > 9);
            site.addScaffold(1, kDirections[i], places[i], isBehind ? 1 : -1);
        }
    };
    // Wood grows from 2 pieces at level 2 to 10 at level 6. From level 7 to 10 it shrinks by two a
    // level while the benches grow by two, so that there are ten pieces in all.
    if (isIn(2, 6)) site.addWood(2 * level - 2, kCircusWood);
    if (isIn(7, 38)) site.addBenches(2 * level - 12, kCircusBenches);
    if (isIn(7, 10)) site.addWoodFromBehind(22 - 2 * level, kCircusWood);
    if (isIn(12, 24)) site.addStones(2 * level - 22, kCircusStones1);
    // Ring A starts with 2 scaffolds at level 17 and is complete with 16 at level 24. Ring B does
    // the same from level 31 to 38, and both stay until level 49.
    if (isIn(17, 49)) ring(2 * level - 32, kCircusRingA);
    if (isIn(26, 38)) site.addStones(2 * level - 50, kCircusStones1);
    if (isIn(31, 49)) ring(2 * level - 60, kCircusRingB);
    if (isIn(40, 44)) site.addStones(2 * level - 78, kCircusStones2);
    // This last pile breaks the rule of two a level: five stones at level 46, then all ten.
    if (isIn(46, 49)) site.addStones(level == 46 ? 5 : 10, kCircusStones2);
    if (isIn(48, 49))
        for (const FPoint point : kCircusStatues) site.add("statue-small", point, -2);
    if (level == 49)
        for (const FPoint point : kCircusLargeStatues) site.add("statue-large", point, -2);
    look.pieces = std::move(site.pieces);
    return look;
}

}

// Each type other than the column and the Coliseum is drawn as the circus, so callers have to make
// sure that the building is a monument.
MonumentLook lookOfMonument(buildingTypes type, int level)
{
    if (type == buildingTypes::Vavurod_column) return column(level);
    return type == buildingTypes::Coliseum ? coliseum(level) : circus(level);
}
