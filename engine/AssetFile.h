#pragma once

#include <QString>

#include <string_view>

namespace engine {

/// Returns the path of a file in `assets/`, such as "empire/places.png", for Qt's classes. A missing file is logged and
/// gives an empty path.
QString assetFile(std::string_view name);

}
