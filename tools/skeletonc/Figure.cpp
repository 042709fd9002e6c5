#include "tools/skeletonc/Figure.h"

#include "tools/common/Output.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

namespace {

using std::quoted;

void writeBones(std::ostream& out, const Figure& figure)
{
    out << "bones: [\n";
    for (const Bone& bone : figure.bones) {
        out << "{name: " << quoted(bone.name);
        if (!bone.parent.empty()) out << ", parent: " << quoted(bone.parent);
        out << ", x: " << bone.position.x << ", y: " << bone.position.y << ", rotation: " << bone.rotation;
        out << ", scale_x: " << bone.scale.x << ", scale_y: " << bone.scale.y << "},\n";
    }
    out << "],\n";
}

void writeSlots(std::ostream& out, const Figure& figure)
{
    out << "slots: [\n";
    for (const Part& part : figure.parts) {
        out << "{name: " << quoted(part.name) << ", bone: " << quoted(part.name) << ", alpha: " << part.alpha;
        out << ", light: " << part.light << ", pictures: [";
        for (std::size_t picture = 0; picture < part.pictures; ++picture) out << '"' << picture << "\",";
        out << "]},\n";
    }
    out << "],\n";
}

void writeSkins(std::ostream& out, const Figure& figure)
{
    out << "skins: [\n";
    for (const auto& [name, looks] : figure.skins) {
        out << "{name: " << quoted(name) << ", attachments: [\n";
        for (const Look& look : looks) {
            const Part& part = figure.parts[look.part];
            const Recipe& region = *std::ranges::find(figure.regions, look.region, &Recipe::name);
            const Pair size = part.stretch.x != 0 ? part.stretch : Pair{double(region.width), double(region.height)};
            out << "{slot: " << quoted(part.name) << ", picture: \"" << look.picture << "\", region: " << quoted(look.region);
            out << ", x: " << look.shift.x - part.pivot.x << ", y: " << look.shift.y - part.pivot.y << ", width: " << size.x
                << ", height: " << size.y << "},\n";
        }
        out << "]},\n";
    }
    out << "],\n";
}

void writeAnimation(std::ostream& out, const Animation& animation)
{
    out << "{name: " << quoted(animation.name) << ", length: " << animation.length << ", curves: [\n";
    for (const auto& [what, keys] : animation.curves) {
        out << "{target: " << quoted(what.first) << ", property: " << what.second << ", keys: [";
        for (const Key& key : keys)
            out << "{time: " << key.share * animation.length << ", value: " << key.value << ", held: " << key.held << "},";
        out << "]},\n";
    }
    out << "], events: [\n";
    for (const Event& event : animation.events) {
        out << "{time: " << event.share * animation.length << ", name: " << quoted(event.name);
        out << ", number: " << event.number << ", real: " << event.real << ", text: " << quoted(event.text) << "},\n";
    }
    out << "]},\n";
}

}  // namespace

std::string Figure::toText() const
{
    if (!writtenOut.empty()) return tools::readFile(writtenOut);
    std::ostringstream out;
    out << std::boolalpha << "{width: " << size.x << ", height: " << size.y << ",\n";
    writeBones(out, *this);
    writeSlots(out, *this);
    writeSkins(out, *this);
    out << "animations: [\n";
    for (const Animation& animation : animations) writeAnimation(out, animation);
    out << "]}\n";
    return std::move(out).str();
}
