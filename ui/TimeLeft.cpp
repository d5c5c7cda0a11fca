#include "ui/TimeLeft.h"

#include "ui/RecordValues.h"

namespace ui {

void TimeLeft::setUntil(DateTime moment) const { set("until", milliseconds(moment)); }

void TimeLeft::setForm(const TimeStyle& style) const
{
    set("form", QVariantMap{{"humanReadable", style.humanReadable},
                            {"leadingZero", style.leadingZero},
                            {"shortendedHrs", style.shortendedHrs},
                            {"showColons", style.showColons},
                            {"numSignificantvalues", style.numSignificantvalues},
                            {"ignoreAnyZero", style.ignoreAnyZero},
                            {"spaceAroundColons", style.spaceAroundColons}});
}

}
