/*
 * Shows how the soldiers of a sprite sheet walk, seen from eight sides. Init() offers the sheets
 * found in the battle folder, and show() passes the image and the frames of the chosen one to the
 * scene, at first those of the first sheet.
 */
#include "tools/gallery/AnimationDirectionTestScript.h"

#include "base/Resources.h"
#include "engine/AssetFile.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonObject>
#include <QUrl>

namespace {

QDir sheets() { return {Resources::defaultFolder() / "battle"}; }

}

void AnimationDirectionTestScript::Init()
{
    QStringList names;
    for (const QString& file :
         sheets().entryList({"Roman*.json", "German*.json", "Pirate*.json"}, QDir::Files, QDir::Name))
        names << file.chopped(int(qstrlen(".json")));
    root.set("sheets", names);
    root.on("sheetChosen(int)", [this, names](int index) { show(names.value(index)); });
    show(names.value(0));
}

void AnimationDirectionTestScript::show(const QString& sheet)
{
    const QJsonObject sprites = engine::readJson(sheets().filePath(sheet + ".json"))["sprites"].toObject();
    // An unreadable or empty sheet leaves the previous one on display.
    if (sprites.isEmpty()) return;
    QVariantList sides;
    constexpr int kSides = 8;  // the soldier faces right in the first one, the others follow counter-clockwise
    for (int side = 0; side < kSides; ++side) {
        QVariantList frames;  // each with x, y, width, height, pivot x, pivot y
        while (true) {
            // Frames count from 0, and the first gap ends the side: the third frame of side 5 ends
            // in _Walk_2_v5.
            const auto frame = sprites[sheet + QString("_Walk_%1_v%2").arg(frames.size()).arg(side)];
            if (!frame.isArray()) break;
            frames.push_back(frame.toArray().toVariantList());
        }
        sides.push_back(frames);
    }
    root.set("source", QUrl::fromLocalFile(sheets().filePath(sheet + ".png")));
    root.set("sides", sides);
}
