// Reads the two files of a figure.
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/atlas_generated.h"
#include "engine/skeleton/skeleton_generated.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace engine {

namespace {

using Data = SkeletonData;

constexpr float kLargestNumber = 1e9f;
constexpr std::size_t kMostAttachments = 1 << 20;  // skins times pictures, so that a small file can't use gigabytes

// Ends the reading from any depth. SkeletonData::read() catches it and turns its text into
// `fault`.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

void require(bool holds, std::string_view fault, std::string_view name = {})
{
    if (!holds) throw Refusal(std::string(fault).append(name));
}

float number(float value)
{
    // The comparison is false for NaN too, so this refuses NaN, infinities and anything beyond the
    // limit.
    require(std::abs(value) <= kLargestNumber, "a number is not finite");
    return value;
}

std::string textOf(const flatbuffers::String* text) { return text ? text->str() : std::string(); }

/// A list that is missing in the file counts as empty.
template <class T>
std::vector<const T*> each(const flatbuffers::Vector<flatbuffers::Offset<T>>* list)
{
    // The pointers lead into the file's bytes and are valid only as long as those are.
    std::vector<const T*> items;
    for (flatbuffers::uoffset_t i = 0; list && i < list->size(); ++i) items.push_back(list->Get(i));
    return items;
}

// Builds one figure and is then used up, because read() moves the result out.
class Reader {
public:
    // The order matters: attachments look up regions, slots look up bones, and skins and curves
    // look up slots. Places of slot values also depend on the final number of bones, so all bones
    // must be in before a curve is read.
    Data read(const skeleton::Figure& figure, const skeleton::Atlas& atlas)
    {
        data_.declaredSize = {number(figure.width()), number(figure.height())};
        for (const auto* page : each(atlas.pages())) addPage(*page);
        for (const auto* bone : each(figure.bones())) addBone(*bone);
        for (const auto* slot : each(figure.slots())) addSlot(*slot);
        addSkins(each(figure.skins()));
        // A value that no curve touches keeps a range of zero width at its rest value;
        // addAnimation() widens the others.
        for (const float value : data_.rest) data_.ranges.push_back({value, value});
        for (const auto* animation : each(figure.animations())) addAnimation(*animation);
        data_.box = data_.reach(data_.ranges);
        // Scales of nested bones multiply, so numbers that passed number() can still overflow
        // together: five nested scales of 1e9 make 1e45, more than a float can hold.
        require(std::isfinite(data_.box.width) && std::isfinite(data_.box.height), "its size is not finite");
        return std::move(data_);
    }

private:
    void addPage(const skeleton::Page& page)
    {
        const std::string file = page.file()->str();
        require(file.find('/') == file.npos, "a picture lies outside the folder: ", file);
        const float width = page.width();
        const float height = page.height();
        // The sizes are divisors below, so 0 must not get through.
        require(width > 0 && height > 0, "a picture has no size: ", file);
        for (const auto* region : each(page.regions())) {
            const Rect pixels(region->x(), region->y(), region->width(), region->height());
            require(pixels.maxX() <= width && pixels.maxY() <= height, "a region leaves its picture: ", region->name()->str());
            // On a page 512 wide, a region at x 128 with width 64 gets x 0.25 and width 0.125.
            const Rect fractions(pixels.x / width, pixels.y / height, pixels.width / width, pixels.height / height);
            // The page isn't in the list yet, so the list's size is its index. The corners stay
            // blank until attach() sets them. If a region name occurs twice, the later one
            // replaces the earlier.
            regions_[region->name()->str()] = {int(data_.pages.size()), {}, fractions};
        }
        data_.pages.push_back(file);
    }

    int boneOf(const flatbuffers::String& name) const
    {
        const int bone = data_.findBone(name.str());
        require(bone >= 0, "a bone is unknown, or stands behind its child: ", name.str());
        return bone;
    }

    std::size_t slotOf(const flatbuffers::String& name) const
    {
        const auto found = std::ranges::find(data_.slots, name.str(), &Data::Slot::name);
        require(found != data_.slots.end(), "a slot is unknown: ", name.str());
        return std::size_t(found - data_.slots.begin());
    }

    void addBone(const skeleton::Bone& bone)
    {
        // The parent is looked up before the bone is added, so a parent always has a smaller index
        // than its child and cycles can't arise. reach() depends on this.
        data_.bones.push_back({bone.name()->str(), bone.parent() ? boneOf(*bone.parent()) : -1});
        // Must follow the order of BoneValue, as placeOf() computes places from it.
        for (const float value : {bone.x(), bone.y(), bone.rotation(), bone.scale_x(), bone.scale_y()}) data_.rest.push_back(number(value));
    }

    static float pictureOf(const Data::Slot& slot, float picture)
    {
        // With three pictures, -1 to 2 is allowed, where -1 means no picture.
        require(picture >= -1 && picture < float(slot.pictures.size()), "no such picture in slot ", slot.name);
        return picture;
    }

    void addSlot(const skeleton::Slot& source)
    {
        Data::Slot slot{source.name()->str(), boneOf(*source.bone()), source.light(), {}};
        for (const auto* picture : each(source.pictures())) slot.pictures.push_back(picture->str());
        for (const float value : {source.red(), source.green(), source.blue(), source.alpha()}) data_.rest.push_back(number(value));
        // Without pictures the file's value is ignored, since even 0 would be refused. This is the
        // fifth value of the slot, after the four colour values, as in SlotValue.
        data_.rest.push_back(slot.pictures.empty() ? -1 : pictureOf(slot, float(source.picture())));
        data_.slots.push_back(std::move(slot));
    }

    void attach(Data::Skin& skin, const skeleton::Attachment& source) const
    {
        const std::size_t slot = slotOf(*source.slot());
        const auto& pictures = data_.slots[slot].pictures;
        const auto picture = std::ranges::find(pictures, source.picture()->str());
        require(picture != pictures.end(), "no such picture in slot ", source.slot()->str());
        const auto region = regions_.find(source.region()->str());
        require(region != regions_.end(), "a region is unknown: ", source.region()->str());

        const Affine place =
            Affine::translation({number(source.x()), number(source.y())}) * Affine::rotation(float(radians(number(source.rotation()))));
        const float right = number(source.width()) / 2;
        const float top = number(source.height()) / 2;
        // Brings the page and the region; the corners are specific to this attachment. Unrotated
        // at x 5 with width 40, they lie at x -15 and 25.
        Data::Attachment attachment = region->second;
        attachment.corners = {place(Vec2{-right, top}), place(Vec2{right, top}), place(Vec2{right, -top}), place(Vec2{-right, -top})};
        // Replaces what the skin may have inherited from the first one.
        skin.attachments[slot][std::size_t(picture - pictures.begin())] = attachment;
    }

    void addSkins(std::vector<const skeleton::Skin*> sources)
    {
        // The first skin is the base of all others, so "default" has to be in front; the rest keep
        // their order. If there is none of that name, the file's first skin becomes the base.
        std::ranges::stable_partition(sources, [](const auto* skin) { return skin->name()->str() == "default"; });
        Data::Skin bare;
        std::size_t places = 0;
        for (const Data::Slot& slot : data_.slots) {
            // The extra 1 makes slots without pictures count as well, because they too take up
            // memory in each skin. Slots with 3 and 0 pictures make 5 places.
            places += slot.pictures.size() + 1;
            bare.attachments.emplace_back(slot.pictures.size());
        }
        // Has to come before the loop, which makes a full copy for each skin.
        require(places * sources.size() <= kMostAttachments, "too many skins");

        for (const auto* source : sources) {
            Data::Skin skin = data_.skins.empty() ? bare : data_.skins.front();
            skin.name = source->name()->str();
            for (const auto* attachment : each(source->attachments())) attach(skin, *attachment);
            data_.skins.push_back(std::move(skin));
        }
        // Guarantees at least one skin, here without name or attachments.
        if (data_.skins.empty()) data_.skins.push_back(std::move(bare));
    }

    /// The keys of the result have absolute values, not relative to the rest pose.
    Data::Curve readCurve(const skeleton::Curve& source) const
    {
        using skeleton::Property;
        const Property property = source.property();
        // Verifying the buffer doesn't check enum values, and an unknown one would lead to a place
        // outside the slot's five values.
        require(property <= Property::MAX, "a curve has an unknown property");
        // Bone properties come before Red and slot properties from Red on, in the same order as
        // BoneValue and SlotValue, which the casts below rely on.
        const bool ofBone = property < Property::Red;
        const std::size_t target = ofBone ? std::size_t(boneOf(*source.target())) : slotOf(*source.target());

        Data::Curve curve;
        // With two bones, Alpha of slot 1 is at (2 + 1) * 5 + 3 = 18.
        curve.place = ofBone ? data_.placeOf(target, Data::BoneValue(property))
                             : data_.placeOf(target, Data::SlotValue(int(property) - int(Property::Red)));
        const float rest = data_.rest[curve.place];
        for (const auto* key : each(source.keys())) {
            const float earliest = curve.keys.empty() ? 0 : curve.keys.back().time;
            // layOver() searches by time and needs sorted keys. Equal times are allowed and make a
            // jump.
            require(number(key->time()) >= earliest, "keys are out of order for ", source.target()->str());
            float value = number(key->value());
            if (property == Property::Picture) value = pictureOf(data_.slots[target], value);
            // Positions and rotations add to the rest pose, scales multiply it: rest x 10 and key
            // 5 give 15, rest scale 2 and key 0.5 give 1. Slot values are already absolute.
            if (ofBone) value = property < Property::ScaleX ? rest + value : rest * value;
            // Pictures are always held, as a value between 0 and 2 would pass through an unrelated
            // picture.
            curve.keys.push_back({key->time(), value, key->held() || property == Property::Picture});
        }
        return curve;
    }

    void addAnimation(const skeleton::Animation& source)
    {
        Data::Animation animation{source.name()->str(), number(source.length()), {}, {}};
        require(animation.length >= 0, "an animation has a negative length: ", animation.name);
        for (const auto* written : each(source.curves())) {
            const Data::Curve& curve = animation.curves.emplace_back(readCurve(*written));
            Data::Range& range = data_.ranges[curve.place];
            // Values between two keys lie between the keys' values, so looking at the keys is
            // enough.
            for (const Data::Key& key : curve.keys) range = {std::min(range.low, key.value), std::max(range.high, key.value)};
        }
        for (const auto* event : each(source.events())) {
            // Track passes all events before it reports completion, so none may lie behind the
            // end.
            require(event->time() >= 0 && event->time() <= animation.length, "an event lies outside of ", animation.name);
            animation.events.push_back(
                {event->name()->str(), event->number(), number(event->real()), textOf(event->text()), event->time()});
        }
        // Track walks through the events by index, so they must be in order of time; the stable
        // sort keeps the file's order for equal times.
        std::ranges::stable_sort(animation.events, {}, &SkeletonEvent::time);
        data_.animations.push_back(std::move(animation));
    }

    Data data_;
    std::map<std::string, Data::Attachment> regions_;
};

}  // namespace

std::optional<SkeletonData> SkeletonData::read(std::span<const std::uint8_t> skeletonFile, std::span<const std::uint8_t> atlasFile,
                                               std::string& fault)
{
    try {
        flatbuffers::Verifier figure(skeletonFile.data(), skeletonFile.size());
        flatbuffers::Verifier atlas(atlasFile.data(), atlasFile.size());
        // Must precede GetFigure(), which follows offsets in the bytes without checking them. The
        // same goes for the atlas.
        require(!skeletonFile.empty() && skeleton::VerifyFigureBuffer(figure), "skeleton.skel is missing or damaged");
        require(!atlasFile.empty() && skeleton::VerifyAtlasBuffer(atlas), "skeleton.atlas is missing or damaged");
        return Reader().read(*skeleton::GetFigure(skeletonFile.data()), *skeleton::GetAtlas(atlasFile.data()));
    } catch (const Refusal& refusal) {
        fault = refusal.what();
        return std::nullopt;
    }
}

}  // namespace engine
