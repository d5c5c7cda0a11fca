/*
 * Builds a region's introduction from its row in a rule table. The row holds keys, which text()
 * translates, and welcomeTo() arranges them as a heading and two lessons.
 */
#include "client/epochs/RegionWelcome.h"

#include "base/Texts.h"
#include "loc/LocalizationManager.h"
#include "model/rules/RuleTables.h"

#include <sstream>

namespace {

RULE_ROW(Welcome, (ProvinceZones, region), (std::string, heading), (std::string, body1), (std::string, body2),
         (std::string, body3), (std::string, body4), (int, barbarianLevel), (std::string, firstPictures),
         (std::string, secondPictures))
const RuleTable<Welcome> kWelcomes("region-welcomes");

std::string text(const std::string& key)
{
    // An empty key stands for an omitted text and must not be looked up.
    return key.empty() ? "" : LocalizationManager::GetTranslation("AdvisorRegionGreetings/" + key);
}

/// `pictures`: names separated by spaces.
RegionWelcome::Lesson makeLesson(const std::string& pictures, const std::string& firstKey, const std::string& secondKey)
{
    RegionWelcome::Lesson lesson;
    std::istringstream names(pictures);
    // Reading by words skips repeated spaces, and an empty list gives no pictures.
    for (std::string name; names >> name;) lesson.pictures.push_back(name);
    lesson.words = text(firstKey);
    addPart(lesson.words, " ", text(secondKey));
    return lesson;
}

}

RegionWelcome welcomeTo(ProvinceZones region)
{
    RegionWelcome welcome;
    const Welcome* row = kWelcomes.find(region);
    if (!row) return welcome;
    welcome.heading = text(row->heading);
    welcome.lessons.push_back(makeLesson(row->firstPictures, row->body1, row->body2));
    // The first lesson must exist by now, and its own pictures come before this one.
    if (row->barbarianLevel > 0) welcome.lessons.front().pictures.push_back("barbarian");
    welcome.lessons.push_back(makeLesson(row->secondPictures, row->body3, row->body4));
    return welcome;
}
