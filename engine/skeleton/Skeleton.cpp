/*
 * Plays keyed animations on a figure made of bones and slots, and draws it. Each track has a lane,
 * and Player::step moves the lanes from report to report, calling the handlers in between. The
 * pose is computed only when it is drawn or read, from the rest pose, the lanes in track order and
 * the fixed values. Once per frame, advanceAll steps the figures that are registered on the shared
 * Stage. A figure joins by entering the scene, playing or resuming, and drops out when nothing
 * moves.
 */
#include "engine/skeleton/Skeleton.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/skeleton/SkeletonLibrary.h"
#include "engine/skeleton/Track.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

namespace engine {

namespace {

using Data = SkeletonData;

// Valid track numbers are 0 to 7.
constexpr int kTracks = 8;
constexpr float kFastest = 1000;
constexpr float kShortestLoop = 0.001f;  // shorter ones complete once per frame
constexpr float kLongestStep = 3600;
constexpr double kRounding = 1e-6;  // so that three steps of 0.1 s reach a key at 0.3 s
constexpr double kNever = std::numeric_limits<double>::infinity();
constexpr Blend kLight{1, 1};

/// The figures on the scene that play something. All others take no time.
struct Stage {
    std::map<std::uint64_t, Skeleton*> playing;  ///< in the order in which they entered
    std::uint64_t entries = 0;
    std::uint64_t frame = 0;
    bool stepping = false;
    float spent = 0;
};

Stage& stage()
{
    // Never destroyed, so that a figure that outlives main can still remove itself in its
    // destructor.
    static auto& one = *new Stage;
    return one;
}

/// A track, and when it began.
struct Lane {
    Track track;
    std::uint64_t firstFrame = 0;  ///< the frame in which it shows its beginning; 0 before that
    float spent = 0;               ///< how long that frame had lasted by then
    bool inStep = false;           ///< takes part in the current step
    double delay = 0;              ///< seconds of the current step that don't count for it
};

}  // namespace

// The state behind a Skeleton. folder keeps the data alive into which data, skin, the tracks and
// the keys of blends point.
struct Skeleton::Player {
    std::shared_ptr<SkeletonFolder> folder;
    const Data* data = nullptr;
    const Data::Skin* skin = nullptr;
    std::vector<Lane> lanes;
    // By the animations before and after the change. The order counts: a blend from walk to run
    // doesn't apply from run to walk.
    std::map<std::pair<const Data::Animation*, const Data::Animation*>, float> blends;
    std::map<std::size_t, float> fixedValues;  ///< by index in the pose
    Rect box;

    float timeScale = 1;
    bool paused = false;
    bool stepping = false;
    bool interrupted = false;  ///< by a handler in the current step
    std::uint64_t entry = 0;   ///< 0 while it is not on the scene

    Callback<void(const Playback&)> onStart;
    Callback<void(const Playback&)> onComplete;
    Callback<void(const SkeletonEvent&)> onEvent;

    bool posed = false;
    Data::Pose pose;
    std::vector<Affine> bones;

    // The lane must hold an animation.
    Playback playbackOf(std::size_t number) const
    {
        const Track& track = lanes[number].track;
        return {track.getAnimation()->name, int(number), track.isLooping(), track.getAnimation()->length, true};
    }

    bool isMoving() const
    {
        return !paused && std::ranges::any_of(lanes, [](const Lane& lane) { return lane.track.isMoving(); });
    }

    // Does nothing if the figure is off the scene, paused or without movement, or is already
    // registered.
    void joinStage(Skeleton* node)
    {
        if (entry && isMoving()) stage().playing.emplace(entry, node);
    }

    void dropFrozen()
    {
        // Lanes are emptied, not removed, because their index is the track number.
        for (Lane& lane : lanes)
            if (lane.track.isFrozen()) lane = {};
        posed = false;
    }

    // The step of a frame covers the time since the previous one, which an animation begun in
    // between must not receive in full. It shows its beginning for one frame. In the next, the
    // part that had passed before it began is left out: begun 0.010 s into a frame, it advances
    // 0.006 s in a following step of 0.016 s.
    void stepFrame(float seconds)
    {
        const Stage& now = stage();
        for (Lane& lane : lanes) {
            // play() has already given such a lane the current frame number.
            lane.inStep = lane.firstFrame != now.frame;  // an animation that a handler has just started waits
            lane.delay = lane.firstFrame + 1 == now.frame ? lane.spent : 0;
            // Still 0 if play() was called outside advanceAll. Frame numbers start at 1, so 0 is
            // free for this.
            if (lane.firstFrame != 0) continue;
            lane.firstFrame = now.frame;
            lane.spent = now.spent;
            // No time passes for the lane in this step, but reports that are due at its very
            // beginning still come.
            lane.delay = kNever;
        }
        step(seconds);
    }

    // Time given by hand counts in full, also for an animation that has just begun.
    void stepByHand(float seconds)
    {
        for (Lane& lane : lanes) {
            lane.inStep = true;
            lane.delay = 0;
        }
        step(seconds);
    }

    /// Time advances from report to report, so that each handler sees the figure at its key frame.
    void step(float seconds)
    {
        // Makes advance() do nothing when a handler calls it, so that steps don't nest.
        stepping = true;
        interrupted = false;
        // A negative or NaN step becomes 0, which still delivers reports that are due.
        double left = seconds > 0 ? std::min(seconds, kLongestStep) : 0;
        while (!interrupted) {
            // Searched anew in each round, because a handler may have replaced or added lanes. If
            // two are due at the same time, the lower track reports first.
            const auto first = std::ranges::min_element(lanes, {}, [this](const Lane& lane) { return secondsToReport(lane); });
            const double wait = first == lanes.end() ? kNever : secondsToReport(*first);
            const bool isDue = wait <= left + kRounding;
            // With a step of 0.5 s and an event after 0.2 s, the lanes run 0.2 s, the handler is
            // called, and 0.3 s are left for the next round.
            const double passing = std::min(wait, left);
            run(passing);
            left -= passing;
            // Nothing more is due, and the rest of the time has just been used up.
            if (!isDue) break;
            report(std::size_t(first - lanes.begin()));
        }
        stepping = false;
    }

    double secondsToReport(const Lane& lane) const
    {
        if (!lane.inStep || lane.track.getNextReport() == Track::Report::None) return kNever;
        const double time = lane.track.getTimeToReport();
        // Comes before the test of the time scale, so a due report is delivered even at scale 0 or
        // during a delay.
        if (time <= 0) return 0;
        // The delay is in real seconds and the track's time is scaled: 1 s to go at scale 2 after
        // a delay of 0.1 s makes 0.6 s.
        return timeScale > 0 ? lane.delay + time / timeScale : kNever;
    }

    void run(double seconds)
    {
        for (Lane& lane : lanes) {
            if (!lane.inStep || !lane.track.isMoving()) continue;
            // Uses up the delay first. It shrinks across the rounds of a step, so it is not
            // subtracted twice.
            const double skipped = std::min(lane.delay, seconds);
            lane.delay -= skipped;
            lane.track.run((seconds - skipped) * timeScale);
            posed = false;
        }
    }

    void report(std::size_t number)
    {
        Lane& lane = lanes[number];
        const Track::Report report = lane.track.getNextReport();
        // Taken before passReport, which moves on to the next report.
        const SkeletonEvent* event = report == Track::Report::Event ? &lane.track.getNextEvent() : nullptr;
        // A loop of length 0 would otherwise be due again at once and step would never end.
        if (report == Track::Report::Complete && lane.track.isLooping() && lane.track.getAnimation()->length < kShortestLoop)
            lane.inStep = false;
        lane.track.passReport();

        // After this call, the lane may be a different one or deleted.
        if (event) onEvent(*event);
        // A report has one type, so at most one handler runs here, and playbackOf reads the lane
        // before that handler can change it.
        if (report == Track::Report::Start && onStart) onStart(playbackOf(number));
        if (report == Track::Report::Complete && onComplete) onComplete(playbackOf(number));
    }

    /// Called when the pose is drawn or read. The result is kept until time advances.
    void computePose()
    {
        if (std::exchange(posed, true)) return;
        pose = data->rest;
        // Higher tracks are laid over lower ones.
        for (const Lane& lane : lanes) lane.track.layOver(pose, *data);
        // Last, so that they win over any animation.
        for (const auto& [place, value] : fixedValues) pose[place] = value;

        bones.resize(data->bones.size());
        // A parent must stand before its children in the data, since its finished transform is
        // used here.
        for (std::size_t bone = 0; bone < bones.size(); ++bone) {
            const float* own = &pose[data->placeOf(bone, Data::X)];
            // Scales first, then rotates, then moves to the place on the parent.
            const Affine onParent = Affine::translation({own[Data::X], own[Data::Y]}) *
                                    Affine::rotation(float(radians(own[Data::Rotation]))) *
                                    Affine::scaling(own[Data::ScaleX], own[Data::ScaleY]);
            const int parent = data->bones[bone].parent;
            bones[bone] = parent < 0 ? onParent : bones[parent] * onParent;
        }
    }

    /// Calls back with the slot, attachment and colour of everything that the current pose draws, in drawing order.
    template <class F>
    void forEachShown(F visit)
    {
        computePose();
        for (std::size_t slot = 0; slot < data->slots.size(); ++slot) {
            const float* own = &pose[data->placeOf(slot, Data::Red)];
            // A negative picture means that the slot is empty. Otherwise the number is an index
            // into the skin's attachments for this slot.
            if (own[Data::Picture] < 0 || own[Data::Alpha] <= 0) continue;
            // The skin may have nothing for this picture.
            if (const auto& attachment = skin->attachments[slot][std::size_t(own[Data::Picture])])
                visit(data->slots[slot], *attachment, ColorF(own[Data::Red], own[Data::Green], own[Data::Blue], own[Data::Alpha]));
        }
    }
};

Skeleton::Skeleton() : player_(std::make_unique<Player>()) {}

// Without this, the stage would keep a dangling pointer. Off the scene the entry is 0, which is
// never a key.
Skeleton::~Skeleton() { stage().playing.erase(player_->entry); }

Skeleton* Skeleton::create(std::string_view folder) { return make<Skeleton>(folder); }

bool Skeleton::init(std::string_view folder)
{
    Player& player = *player_;
    player.folder = SkeletonLibrary::load(folder);
    if (!player.folder) return false;
    player.data = &player.folder->getData();
    // The first skin is the default one, so the data must have at least one.
    player.skin = &player.data->skins.front();
    player.box = player.data->box;
    return true;
}

Playback Skeleton::play(std::string_view name, bool loop, int track)
{
    Player& player = *player_;
    const auto& all = player.data->animations;
    // An empty name means the first animation.
    const Data::Animation* animation = name.empty() && !all.empty() ? &all.front() : player.data->findAnimation(name);
    // The empty result tells the caller that nothing has changed.
    if (!animation || track < 0 || track >= kTracks) return {};

    // Before the old track is read, so that the new animation doesn't blend from a cleared one.
    player.dropFrozen();
    // Must come before the reference to the replaced track, which a resize would invalidate.
    if (track >= std::ssize(player.lanes)) player.lanes.resize(track + 1);
    Lane lane{Track(*animation, loop)};
    const Track& replaced = player.lanes[track].track;
    if (const auto blend = player.blends.find({replaced.getAnimation(), animation}); blend != player.blends.end() && blend->second > 0)
        lane.track.blendFrom(replaced, blend->second);
    // Started by a handler during advanceAll: the current frame is its first, and the lane waits
    // for the next one.
    if (stage().stepping) {
        lane.firstFrame = stage().frame;
        lane.spent = stage().spent;
    }
    player.lanes[track] = std::move(lane);
    player.joinStage(this);
    return player.playbackOf(track);
}

void Skeleton::clearTracks()
{
    // Frozen lanes stay, so the figure keeps its last pose until the next play() or toRestPose().
    for (Lane& lane : player_->lanes) lane.track.freeze();
}

void Skeleton::toRestPose() { player_->dropFrozen(); }

void Skeleton::pause()
{
    // The figure stays on the stage until advanceAll finds that it no longer moves.
    player_->paused = true;
    player_->interrupted = true;
}

void Skeleton::resume()
{
    if (!std::exchange(player_->paused, false)) return;
    // A handler that pauses and resumes lets the current step go on, unless the figure has left
    // the scene.
    player_->interrupted = !isOnScene();
    player_->joinStage(this);
}

void Skeleton::advance(float seconds)
{
    if (!player_->stepping) player_->stepByHand(seconds);
}

// NaN becomes 1 and a negative scale becomes 0, so time never runs backwards.
void Skeleton::setTimeScale(float scale) { player_->timeScale = std::isnan(scale) ? 1 : std::clamp(scale, 0.f, kFastest); }

float Skeleton::getTimeScale() const { return player_->timeScale; }

void Skeleton::setBlend(std::string_view from, std::string_view to, float seconds)
{
    const std::pair pair(getData().findAnimation(from), getData().findAnimation(to));
    // Unknown names are ignored. play() skips a blend of 0 seconds or less.
    if (pair.first && pair.second) player_->blends[pair] = seconds;
}

void Skeleton::onStart(Callback<void(const Playback&)> listener) { player_->onStart = std::move(listener); }

void Skeleton::onComplete(Callback<void(const Playback&)> listener) { player_->onComplete = std::move(listener); }

void Skeleton::onEvent(Callback<void(const SkeletonEvent&)> listener) { player_->onEvent = std::move(listener); }

BonePose Skeleton::getBone(std::string_view name) const
{
    const Data& data = getData();
    const int bone = data.findBone(name);
    if (bone < 0) return {};
    player_->computePose();
    const Affine& place = player_->bones[bone];
    // The place and angle include the parents and are relative to the figure, but the scales are
    // the bone's own values from the pose.
    return {place.tx, place.ty, float(degrees(std::atan2(place.b, place.a))), player_->pose[data.placeOf(bone, Data::ScaleX)],
            player_->pose[data.placeOf(bone, Data::ScaleY)]};
}

bool Skeleton::hasBone(std::string_view name) const { return getData().findBone(name) >= 0; }

float Skeleton::getSlotOpacity(std::string_view name) const
{
    const Data& data = getData();
    const auto slot = std::ranges::find(data.slots, name, &Data::Slot::name);
    // An unknown slot counts as invisible.
    if (slot == data.slots.end()) return 0;
    player_->computePose();
    return player_->pose[data.placeOf(std::size_t(slot - data.slots.begin()), Data::Alpha)];
}

void Skeleton::setBoneScaleX(std::string_view name, float scale)
{
    Player& player = *player_;
    const int bone = player.data->findBone(name);
    if (bone < 0 || !std::isfinite(scale)) return;
    player.fixedValues[player.data->placeOf(bone, Data::ScaleX)] = scale;
    player.posed = false;

    // A copy, because the data belongs to the folder. Each fixed place shrinks to a single value,
    // and the box is computed again from what the figure can then reach.
    std::vector<Data::Range> ranges = player.data->ranges;
    for (const auto& [place, value] : player.fixedValues) ranges[place] = {value, value};
    player.box = player.data->reach(ranges);
    markChanged();
}

void Skeleton::setSkin(std::string_view name)
{
    // An unknown name keeps the current skin.
    const Data::Skin* skin = name == "default" ? &getData().skins.front() : getData().findSkin(name);
    if (skin && !name.empty()) player_->skin = skin;
}

Size Skeleton::getDeclaredSize() const { return getData().declaredSize; }

const SkeletonData& Skeleton::getData() const { return *player_->data; }

Rect Skeleton::getBoundingBox() const
{
    const Affine toParent = toParentTransform();
    std::optional<Rect> box;
    // forEachShown computes the pose before its first callback, so the bones used here are up to
    // date.
    player_->forEachShown([&](const Data::Slot& slot, const Data::Attachment& attachment, ColorF) {
        const Affine place = toParent * player_->bones[slot.bone];
        for (const Vec2 corner : attachment.corners) {
            const Rect point(place(corner), {});
            box = box ? box->merged(point) : point;
        }
    });
    // If nothing is shown, an empty rectangle is transformed instead.
    return box.value_or(toParent(Rect()));
}

// Made from ranges of values, not from the current pose, so it needs no update while an animation
// runs.
Rect Skeleton::drawnBox() const { return player_->box; }

void Skeleton::draw(Renderer& renderer)
{
    player_->forEachShown([&](const Data::Slot& slot, const Data::Attachment& attachment, ColorF tint) {
        Texture* texture = player_->folder->getTexture(attachment.page);
        // The slot is left out; the others are still drawn.
        if (!texture) return;
        Paint paint = paintWith(texture);
        if (slot.light) paint.blend = kLight;

        const Affine& bone = player_->bones[slot.bone];
        const Rect& region = attachment.region;
        const Color color(tint);
        // The corners must go around the region in this order to match the texture coordinates.
        const Vertex quad[] = {{bone(attachment.corners[0]), {region.minX(), region.minY()}, color},
                               {bone(attachment.corners[1]), {region.maxX(), region.minY()}, color},
                               {bone(attachment.corners[2]), {region.maxX(), region.maxY()}, color},
                               {bone(attachment.corners[3]), {region.minX(), region.maxY()}, color}};
        renderer.add(paint, quad);
    });
}

void Skeleton::onEnter()
{
    // A new number for each entry, so a figure that leaves and returns moves to the end of the
    // order.
    player_->entry = ++stage().entries;
    player_->joinStage(this);
}

void Skeleton::onExit()
{
    // Ends the current step too, if a handler removes the figure.
    stage().playing.erase(std::exchange(player_->entry, 0));
    player_->interrupted = true;
}

void Skeleton::advanceAll(float seconds, float spent)
{
    Stage& now = stage();
    // Increased before any step, so that the first frame is 1.
    ++now.frame;
    now.spent = spent;
    now.stepping = true;
    // A copy of the list, because handlers add and remove figures. None is destroyed before the end of the frame.
    const std::vector<std::pair<std::uint64_t, Skeleton*>> figures(now.playing.begin(), now.playing.end());
    for (const auto& [entry, figure] : figures) {
        Player& player = *figure->player_;
        // The figure has left since the copy was made. If it has also returned, its number is new
        // and it waits for the next frame.
        if (player.entry != entry) continue;
        if (!player.paused) player.stepFrame(seconds);
        // Asked after the step, so a figure whose handler has started something new stays.
        if (!player.isMoving()) now.playing.erase(entry);
    }
    now.stepping = false;
}

void frame::runSkeletons(float seconds, float spent) { Skeleton::advanceAll(seconds, spent); }

}  // namespace engine
