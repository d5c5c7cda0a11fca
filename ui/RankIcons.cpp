#include "ui/RankIcons.h"

#include "base/Log.h"
#include "base/ValueAt.h"
#include "engine/AssetFile.h"

#include <QFile>
#include <QXmlStreamReader>

#include <algorithm>
#include <vector>

namespace ui {
namespace {

std::vector<QStringList> readLevels()
{
    QFile file(engine::assetFile("icons/RankIconData.xml"));
    std::vector<QStringList> levels;
    if (file.open(QFile::ReadOnly))
        for (QXmlStreamReader xml(&file); !xml.atEnd(); xml.readNext()) {
            if (!xml.isStartElement()) continue;
            if (xml.name() == u"Icon") levels.emplace_back();
            else if (xml.attributes().hasAttribute("sprite_name") && !levels.empty())
                levels.back() << xml.attributes().value("sprite_name").toString();
        }
    if (levels.empty()) logWarning("No emblems of ranks in " + file.fileName().toStdString());
    return levels;
}

}

int rankLevel(int rank)
{
    constexpr int kRanksPerLevel = 10;
    constexpr int kHighestLevel = 52;
    return std::clamp(rank / kRanksPerLevel, 1, kHighestLevel);
}

QStringList rankLayers(int rank)
{
    static const auto kLevels = readLevels();
    if (!rank) return {};
    auto layers = valueAt(kLevels, rankLevel(rank) - 1);
    for (auto& name : layers) name.prepend("RankLevelIconsSheet/");
    return layers;
}

}
