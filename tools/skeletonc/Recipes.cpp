// Reads the recipe files of content/skeletons. The README there describes their lines.
#include "tools/common/Output.h"
#include "tools/skeletonc/Figure.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace fs = std::filesystem;

namespace {

using Words = std::vector<std::string>;

constexpr int kDeepestUse = 16;
constexpr int kSmoothSteps = 6;

const std::map<std::string, Words> kProperties = {
    {"x", {"X"}},           {"y", {"Y"}},           {"turn", {"Rotation"}}, {"scale", {"ScaleX", "ScaleY"}},
    {"scalex", {"ScaleX"}}, {"scaley", {"ScaleY"}}, {"red", {"Red"}},       {"green", {"Green"}},
    {"blue", {"Blue"}},     {"alpha", {"Alpha"}},   {"show", {"Picture"}},
};

struct Line {
    fs::path file;
    int number = 0;
    Words words;

    std::string place() const { return file.string() + ":" + std::to_string(number); }
};

/// A ready-made rig or motion: lines in which $1 to $9 are replaced by its arguments.
struct Definition {
    Words defaults;
    std::vector<Line> lines;
};

void require(bool holds, const std::string& fault)
{
    if (!holds) throw std::runtime_error(fault);
}

std::string take(Words& words, const std::string& what)
{
    require(!words.empty(), what + " is missing");
    std::string first = std::move(words.front());
    words.erase(words.begin());
    return first;
}

bool takeFlag(Words& words, const std::string& flag) { return std::erase(words, flag) > 0; }

/// Removes the name and the word after it, anywhere in the line, and returns that word.
std::optional<std::string> takeOption(Words& words, const std::string& name)
{
    const auto found = std::ranges::find(words, name);
    if (found == words.end()) return std::nullopt;
    require(found + 1 != words.end(), name + " needs a value");
    std::string value = found[1];
    words.erase(found, found + 2);
    return value;
}

double numberOf(std::string word)
{
    if (word.starts_with("--")) word.erase(0, 2);  // "-$1" with a negative argument
    char* end = nullptr;
    const double number = std::strtod(word.c_str(), &end);
    require(!word.empty() && *end == '\0', "no number: " + word);
    return number;
}

Pair pairOf(const std::string& word, char between)
{
    const auto middle = word.find(between);
    require(middle != word.npos, word + " should be two numbers with " + between + " between them");
    return {numberOf(word.substr(0, middle)), numberOf(word.substr(middle + 1))};
}

std::vector<Key> smoothed(const std::vector<Key>& keys)
{
    std::vector<Key> steps{keys.front()};
    for (std::size_t i = 1; i < keys.size(); ++i) {
        for (int step = 1; step <= kSmoothSteps; ++step) {
            const double t = double(step) / kSmoothSteps;
            steps.push_back(
                {std::lerp(keys[i - 1].share, keys[i].share, t), std::lerp(keys[i - 1].value, keys[i].value, t * t * (3 - 2 * t))});
        }
    }
    return steps;
}

Words filledIn(Words words, const Words& arguments)
{
    for (std::string& word : words) {
        for (std::size_t at = 0; (at = word.find('$', at)) != word.npos;) {
            const auto number = std::size_t(word[at + 1] - '1');
            require(number < arguments.size(), "no word is given for " + word);
            word.replace(at, 2, arguments[number]);
            at += arguments[number].size();
        }
    }
    return words;
}

class Reader {
public:
    /// Collects the definitions first, so that every file can use those of all others.
    void addFile(const fs::path& file)
    {
        std::istringstream text(tools::readFile(file));
        lines_.push_back({file, 0, {"in", ""}});
        Definition* open = nullptr;
        int number = 0;
        for (std::string written; std::getline(text, written);) {
            Line line{file, ++number, wordsOf(written)};
            line.words.erase(std::ranges::find(line.words, "#"), line.words.end());
            if (line.words.empty()) continue;
            if (written[0] != ' ') open = nullptr;
            if (line.words[0] == "define")
                open = &define(line);
            else
                (open ? open->lines : lines_).push_back(std::move(line));
        }
    }

    std::vector<Figure> read()
    {
        for (const Line& line : lines_) run(line, {});
        return std::move(figures_);
    }

private:
    Definition& define(const Line& line)
    {
        require(line.words.size() > 1 && !definitions_.contains(line.words[1]), line.place() + ": a definition needs a name of its own");
        return definitions_[line.words[1]] = {{line.words.begin() + 2, line.words.end()}, {}};
    }

    void run(const Line& line, const Words& arguments)
    {
        try {
            line_ = &line;
            run(filledIn(line.words, arguments));
        } catch (const std::exception& error) {
            throw std::runtime_error(line.place() + ": " + error.what());
        }
    }

    /// Words that a command leaves are read as another line.
    void run(Words words)
    {
        static const std::map<std::string, void (Reader::*)(Words&)> kCommands = {
            {"in", &Reader::setFolder},   {"skeleton", &Reader::addFigure}, {"size", &Reader::setSize}, {"bone", &Reader::addBone},
            {"part", &Reader::addPart},   {"picture", &Reader::addPicture}, {"skin", &Reader::addSkin}, {"anim", &Reader::openAnimation},
            {"event", &Reader::addEvent}, {"rename", &Reader::rename},      {"copy", &Reader::copy},    {"text", &Reader::setWrittenOut},
            {"layer", &Reader::addLayer},
        };
        while (!words.empty()) {
            const std::string command = take(words, "a command");
            if (kCommands.contains(command))
                (this->*kCommands.at(command))(words);
            else if (kProperties.contains(command))
                addCurves(kProperties.at(command), std::exchange(words, {}));
            else
                use(command, std::exchange(words, {}));
        }
    }

    void use(const std::string& name, Words arguments)
    {
        require(definitions_.contains(name), "unknown word " + name);
        require(++depth_ < kDeepestUse, name + " uses itself");
        const Definition& definition = definitions_.at(name);
        for (std::size_t i = arguments.size(); i < definition.defaults.size(); ++i) arguments.push_back(definition.defaults[i]);
        for (const Line& line : definition.lines) run(line, arguments);
        --depth_;
    }

    Figure& figure()
    {
        require(!figures_.empty(), "a skeleton line must come first");
        return figures_.back();
    }

    Animation& animation()
    {
        require(animation_ < figure().animations.size(), "an anim line must come first");
        return figure().animations[animation_];
    }

    template <class T>
    static std::size_t indexOf(const std::vector<T>& list, const std::string& name)
    {
        return std::size_t(std::ranges::find(list, name, &T::name) - list.begin());
    }

    template <class T>
    static std::size_t takeKnown(Words& words, const std::vector<T>& list)
    {
        const std::string name = take(words, "a name");
        require(indexOf(list, name) < list.size(), name + " is unknown here");
        return indexOf(list, name);
    }

    void setFolder(Words& words) { folder_ = take(words, "the folder"); }

    void addFigure(Words& words)
    {
        Figure added;
        added.folder = folder_ + take(words, "the folder");
        if (!added.folder.ends_with('/')) added.folder += '/';
        for (const Figure& other : figures_)
            require(other.folder != added.folder, added.folder + " is described in " + other.place + " already");
        added.place = line_->place();
        added.bones.emplace_back().name = "root";
        figures_.push_back(std::move(added));
    }

    void setSize(Words& words) { figure().size = pairOf(take(words, "the size"), 'x'); }

    void setWrittenOut(Words& words) { figure().writtenOut = line_->file.parent_path() / take(words, "the file"); }

    /// If the bone exists already, like "root" or one of a rig, it is changed.
    void addBone(Words& words)
    {
        auto& bones = figure().bones;
        const std::string name = take(words, "the name");
        if (indexOf(bones, name) == bones.size()) bones.push_back({name, "root", {}});
        Bone& bone = bones[indexOf(bones, name)];
        if (const auto word = takeOption(words, "on")) bone.parent = *word;
        if (const auto word = takeOption(words, "at")) bone.position = pairOf(*word, ',');
        if (const auto word = takeOption(words, "turn")) bone.rotation = numberOf(*word);
        if (const auto word = takeOption(words, "scale")) bone.scale = pairOf(*word, ',');
    }

    void addPart(Words& words) { add({}, words); }
    void addLayer(Words& words) { add({.isLayer = true}, words); }

    void add(Part part, Words& words)
    {
        part.name = words.empty() ? "" : words[0];
        require(indexOf(figure().parts, part.name) == figure().parts.size(), "there is a part " + part.name + " already");
        addBone(words);
        if (const auto word = takeOption(words, "pivot")) part.pivot = pairOf(*word, ',');
        if (const auto word = takeOption(words, "stretch")) part.stretch = pairOf(*word, 'x');
        if (const auto word = takeOption(words, "alpha")) part.alpha = numberOf(*word);
        part.light = takeFlag(words, "light");
        figure().parts.push_back(part);
        words.insert(words.begin(), part.name);
        addPicture(words);
    }

    void addPicture(Words& words)
    {
        const std::size_t part = takeKnown(words, figure().parts);
        addLook("default", part, figure().parts[part].pictures++, words);
    }

    void addSkin(Words& words)
    {
        const std::string skin = take(words, "the skin's name");
        if (words.empty()) {
            figure().skins[skin];
            return;
        }
        const std::size_t part = takeKnown(words, figure().parts);
        addLook(skin, part, 0, words);
    }

    /// A region is named after the first part that shows it. Identical pictures share a region.
    void addLook(const std::string& skin, std::size_t part, std::size_t picture, Words& words)
    {
        if (figure().parts[part].isLayer) words.insert(words.begin(), {"1x1", "drawing"});
        words.insert(words.begin(), "region");
        Recipe recipe = recipeOf(std::exchange(words, {}));
        auto& regions = figure().regions;
        auto region = std::ranges::find(regions, recipe.fingerprint, &Recipe::fingerprint);
        if (region == regions.end()) {
            recipe.name = figure().parts[part].name;
            if (indexOf(regions, recipe.name) < regions.size()) recipe.name += "." + std::to_string(regions.size());
            region = regions.insert(regions.end(), recipe);
        }
        figure().skins[skin].push_back({part, picture, region->name, {}});
    }

    void openAnimation(Words& words)
    {
        auto& animations = figure().animations;
        const std::string name = take(words, "the name");
        animation_ = indexOf(animations, name);
        if (animation_ == animations.size()) animations.emplace_back().name = name;
        animation().length = numberOf(take(words, "the length"));
    }

    void rename(Words& words)
    {
        animation_ = takeKnown(words, figure().animations);
        animation().name = take(words, "the new name");
    }

    void copy(Words& words)
    {
        auto& animations = figure().animations;
        animations.push_back(animations[takeKnown(words, animations)]);
        animation_ = animations.size() - 1;
        animation().name = take(words, "the new name");
    }

    void addEvent(Words& words)
    {
        Event event;
        event.share = numberOf(take(words, "the time")) / 100;
        event.name = take(words, "the name");
        for (const std::string& word : std::exchange(words, {})) {
            if (word[0] == '"')
                event.text = word.substr(1);
            else if (word.find('.') != word.npos)
                event.real = numberOf(word);
            else
                event.number = int(numberOf(word));
        }
        animation().events.push_back(event);
    }

    void addCurves(const Words& properties, Words words)
    {
        const std::string target = take(words, "the part");
        const bool smooth = takeFlag(words, "smooth");
        const bool held = takeFlag(words, "held");
        std::vector<Key> keys;
        for (const std::string& word : words) {
            const Pair key = pairOf(word, ':');
            keys.push_back({key.x / 100, key.y, held});
        }
        require(!keys.empty(), "keys are missing");
        for (const std::string& property : properties) animation().curves[{target, property}] = smooth ? smoothed(keys) : keys;
    }

    std::map<std::string, Definition> definitions_;
    std::vector<Line> lines_;
    std::vector<Figure> figures_;
    const Line* line_ = nullptr;
    std::string folder_;
    std::size_t animation_ = 0;
    int depth_ = 0;
};

}  // namespace

std::vector<Figure> readFigures(const fs::path& folder)
{
    Reader reader;
    for (const fs::path& file : tools::filesBelow(folder, ".txt")) reader.addFile(file);
    return reader.read();
}
