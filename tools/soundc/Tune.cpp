/*
 * Turns a written score into notes with times in seconds. Score takes it line by line: settings
 * first, then parts, whose lines are only stored as text. A "play" line has them read by Line,
 * checks them against the part's chords and appends their notes at the present end of the tune. So
 * a part must be complete before it is played, and one part can be played several times.
 */
#include "tools/soundc/Tune.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace {

using enum Voice;

struct Instrument {
    Voice voice;
    int octave = 0;  // above the written one
    // If above 0, each note has this pitch, whatever degree is written.
    int pitch = 0;   // of a drum
};

const std::map<std::string, Instrument, std::less<>> kInstruments = {
    {"flute", {Flute}},         {"reed", {Reed}},          {"horn", {Horn, -1}},
    {"strings", {Strings, -1}}, {"choir", {Choir, -1}},    {"organ", {Organ, -1}},
    {"lute", {Lute, -1}},       {"harp", {Harp, -1}},      {"bass", {Bass, -2}},
    {"marimba", {Marimba}},     {"celesta", {Celesta, 1}}, {"glass", {Glass}},
    {"bell", {Bell}},           {"kick", {Kick, 0, 33}},   {"drum", {Drum, 0, 45}},
    {"tom", {Drum, 0, 52}},     {"snare", {Snare, 0, 54}}, {"shaker", {Shaker, 0, 60}},
    {"wood", {Wood, 0, 79}},
};

// The seven steps of a scale, in semitones above its key.
const std::map<std::string, std::array<int, 7>, std::less<>> kModes = {
    {"major", {0, 2, 4, 5, 7, 9, 11}},     // bright
    {"lydian", {0, 2, 4, 6, 7, 9, 11}},    // brighter, as if it floated
    {"dorian", {0, 2, 3, 5, 7, 9, 10}},    // an old tale
    {"minor", {0, 2, 3, 5, 7, 8, 10}},     // serious
    {"harmonic", {0, 2, 3, 5, 7, 8, 11}},  // its last step leads back to the key
    {"phrygian", {0, 1, 3, 5, 7, 8, 10}},  // threatening
    {"desert", {0, 1, 4, 5, 7, 8, 10}},    // a caravan
    {"rift", {0, 2, 3, 6, 7, 8, 11}},      // out of joint
};

/// "#4'" is the fourth step, raised, an octave higher; "2M" a chord with a major third.
struct Degree {
    // Can leave the range from 0 to 6: "8" is 7, the key an octave higher, and "1," is −7.
    int step = 0;  // 0 is the key
    int shift = 0;
    char third = 0;
};

/// Degrees that sound together, in steps of the bar.
struct Event {
    // Counted from the start of the line. In a line of chords, one step is a whole bar.
    double start = 0, length = 0;
    std::vector<Degree> degrees{};
    bool isStrong = false;
};

/// Reads one line, such as "1- 2 3 | (45) 1+3+5 . x".
class Line {
public:
    Line(std::string text, double bar) : text_(std::move(text)), bar_(bar)
    {
        std::erase(text_, ' ');
        read(text_.size(), 1);
    }

    const std::vector<Event>& getEvents() const { return events_; }
    double getLength() const { return length_; }

private:
    void read(std::size_t end, double step)
    {
        while (at_ < end) {
            switch (text_[at_]) {
                case '|':
                    if (std::abs(std::remainder(length_, bar_)) > 1e-6)
                        throw std::runtime_error("a bar isn't full before " + text_.substr(at_));
                    ++at_;
                    continue;
                case '(':
                    readGroup(step);
                    continue;
                case '-':
                    if (events_.empty()) throw std::runtime_error("there is nothing to hold");
                    events_.back().length += step;
                    [[fallthrough]];
                case '.':
                    ++at_;
                    break;
                default:
                    events_.push_back(readEvent(step));
            }
            // A note, a hold and a rest each take a step. A bar line takes none, and a group has
            // already added its own.
            length_ += step;
        }
    }

    /// Notes in brackets share one step.
    void readGroup(double step)
    {
        const std::size_t begin = ++at_, end = text_.find(')', begin);
        if (end == std::string::npos) throw std::runtime_error("a bracket stays open");
        // The group is read as if it were a line of its own, from 0 and with steps of 1, and then
        // shrunk into one step. After three steps, "(45)" gives events at 0 and 1; the share is
        // 0.5, so they start at 3 and 3.5 and last 0.5 each.
        const double before = std::exchange(length_, 0);
        const std::size_t first = events_.size();
        const double held = first > 0 ? events_[first - 1].length : 0;
        read(end, 1);
        const double share = step / std::exchange(length_, before + step);
        // A hold at the start of the group has lengthened the note before it, and only this
        // addition shrinks: in "1(-2)" the first note lasts 1 + 0.5, and the second starts at 1.5.
        if (first > 0) events_[first - 1].length = held + (events_[first - 1].length - held) * share;
        for (std::size_t i = first; i < events_.size(); ++i) {
            events_[i].start = before + events_[i].start * share;
            events_[i].length *= share;
        }
        ++at_;
    }

    Event readEvent(double step)
    {
        Event event{length_, step};
        if (text_[at_] == 'x' || text_[at_] == 'X') {
            event.isStrong = text_[at_++] == 'X';
            // One degree, so that add() makes one note.
            event.degrees.emplace_back();
            return event;
        }
        // The reading functions may look one character past the end, where a string gives a null
        // character that matches nothing here.
        do event.degrees.push_back(readDegree());
        while (text_[at_] == '+' && ++at_);
        return event;
    }

    Degree readDegree()
    {
        Degree degree;
        for (; text_[at_] == '#' || text_[at_] == 'b'; ++at_) degree.shift += text_[at_] == '#' ? 1 : -1;
        if (text_[at_] < '1' || text_[at_] > '9') throw std::runtime_error("can't read " + text_.substr(at_));
        degree.step = text_[at_++] - '1';
        for (; text_[at_] == '\'' || text_[at_] == ','; ++at_) degree.step += text_[at_] == '\'' ? 7 : -7;
        if (text_[at_] == 'M' || text_[at_] == 'm') degree.third = text_[at_++];
        return degree;
    }

    std::string text_;
    double bar_;
    std::size_t at_ = 0;
    std::vector<Event> events_;
    double length_ = 0;
};

/// The line of each instrument, by its name.
using Part = std::map<std::string, std::string, std::less<>>;

class Score {
public:
    Tune tune;

    // Once a part has begun, each word other than "part" and "play" counts as the name of an
    // instrument, so settings must come before the first part. Mistakes in the line of an
    // instrument are found when the part is played, and are reported for the line with "play".
    void readLine(const std::string& line)
    {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word) || word[0] == '#') return;
        if (word == "part") return beginPart(words);
        if (word == "play") {
            for (std::string name; words >> name;) play(parts_.at(name));
        } else if (part_) {
            std::getline(words >> std::ws, (*part_)[word]);
        } else {
            set(word, words);
        }
    }

private:
    /// "part A2 from A" begins as a copy of A; its lines are added or replace others.
    void beginPart(std::istringstream& words)
    {
        std::string name, from, other;
        words >> name >> from >> other;
        // Pointers into a map stay valid when other parts are added. A name used before opens the
        // same part again.
        part_ = &parts_[name];
        if (from == "from") *part_ = parts_.at(other);
    }

    void set(const std::string& word, std::istringstream& words)
    {
        if (word == "key") {
            std::string mode;
            words >> key_ >> mode;
            scale_ = kModes.at(mode);
        } else if (word == "bar") {
            // "bar 8 2" means eight steps in two seconds.
            words >> steps_ >> bar_;
        } else if (word == "swing") {
            words >> swing_;
        } else if (word == "room") {
            words >> tune.room.echo >> tune.room.size;
        } else if (word == "mix") {
            for (std::string name; words >> name;) words >> volumes_[name];
        } else {
            throw std::runtime_error("can't read " + word);
        }
    }

    void play(const Part& part)
    {
        // With a bar of 1, each chord takes a bar, and two in brackets share one.
        const Line chords(part.at("chords"), 1);
        for (const auto& [name, text] : part) {
            if (name == "chords") continue;
            const bool isFigure = text.starts_with(':');  // repeated for each chord
            const Line line(text.substr(isFigure), steps_);
            const double bars = line.getLength() / steps_;
            if (!isFigure && std::abs(bars - chords.getLength()) > 1e-6)
                throw std::runtime_error(name + " ends before or after its chords");
            const double rounds = chords.getLength() / bars;
            // For an empty figure, rounds is infinite and the difference not a number. Comparing
            // that gives false, so the test has to be a negated "less than".
            if (isFigure && !(std::abs(rounds - std::round(rounds)) < 1e-6))  // also true for an empty one
                throw std::runtime_error(name + " doesn't fill its chords in whole rounds");
            // follow() takes the last chord that has begun, so there must be one at 0.
            if (isFigure && (chords.getEvents().empty() || chords.getEvents().front().start > 0))
                throw std::runtime_error("a figure needs a chord from the start");
            // Without the tolerance, rounding errors could add a round at the end. A line that
            // isn't a figure is as long as its chords and goes through once.
            for (double bar = 0; bar < chords.getLength() - 1e-6; bar += bars)
                for (const Event& event : line.getEvents()) isFigure ? follow(name, event, bar, chords) : add(name, event, bar, nullptr);
        }
        // Added last, so that all instruments of the part start together.
        tune.length += chords.getLength() * bar_;
    }

    /// When the chord changes while a figure holds a note, the note is struck again.
    void follow(const std::string& name, Event event, double bar, const Line& chords)
    {
        // Cuts the note at each change of chord. With eight steps to the bar and a new chord in
        // bar 1, a note from step 6 that lasts 4 becomes one of 2 steps at 6 and another of 2 at
        // 8.
        for (double left = event.length; left > 1e-6; left -= event.length, event.start += event.length) {
            // Finds the next chord; the one before it sounds now. Chords count in bars and events
            // in steps, hence the division. The tolerance lets a chord that starts at this very
            // moment count as begun.
            const auto next = std::ranges::upper_bound(chords.getEvents(), bar + event.start / steps_ + 1e-6, {}, &Event::start);
            const double change = next == chords.getEvents().end() ? chords.getLength() : next->start;
            event.length = std::min(left, (change - bar) * steps_ - event.start);
            add(name, event, bar, &std::prev(next)->degrees.front());
        }
    }

    void add(const std::string& name, const Event& event, double bar, const Degree* chord)
    {
        const Instrument& instrument = kInstruments.at(name);
        const double step = bar_ / steps_, inBar = std::fmod(event.start, steps_);
        // The first step of a bar is the strongest; those between the beats are weaker, and may wait a little.
        const bool isBetween = std::fmod(inBar, 2) != 0;
        // With steps of 0.25 s and a swing of 0.2, step 3 waits 0.05 s. The wait is also taken off
        // its length, so that it ends no later.
        const double accent = (inBar == 0 ? 1.12 : isBetween ? 0.88 : 1) * (event.isStrong ? 1.5 : 1), wait = isBetween ? swing_ * step : 0;
        const auto volume = volumes_.find(name);
        for (const Degree& degree : event.degrees) {
            tune.notes.push_back({
                .start = tune.length + bar * bar_ + event.start * step + wait,
                .length = event.length * step * 0.96 - wait,
                .pitch = instrument.pitch > 0 ? instrument.pitch : pitchOf(degree, chord) + 12 * instrument.octave,
                .voice = instrument.voice,
                .volume = 0.12 * accent * (volume == volumes_.end() ? 1 : volume->second),
            });
        }
    }

    /// The steps of a figure count from the root of its chord.
    double pitchOf(const Degree& degree, const Degree* chord) const
    {
        if (!chord) return pitchOf(degree.step) + degree.shift;
        // Adding 70 keeps the remainder from being negative: −2 gives 5, the sixth step an octave
        // lower.
        const int inChord = (degree.step + 70) % 7;
        // A marked third is counted in semitones from the chord's root, not taken from the scale.
        // In C major at 60, the third of "2M" is 62 + 4 = 66, where the scale has 65. Taking away
        // 2 leaves the root in the octave of the written step.
        if (inChord == 2 && chord->third) return pitchOf(chord->step + degree.step - 2) + chord->shift + (chord->third == 'M' ? 4 : 3);
        // A raised or lowered chord moves its root; the other steps stay in the scale.
        return pitchOf(chord->step + degree.step) + degree.shift + (inChord == 0 ? chord->shift : 0);
    }

    double pitchOf(int step) const
    {
        // Rounds down for negative steps too: −1 is octave −1 and step 6, so 60 − 12 + 11 = 59 in
        // C major.
        const int octave = int(std::floor(step / 7.0));
        return key_ + 12 * octave + scale_[std::size_t(step - 7 * octave)];
    }

    std::map<std::string, Part> parts_;
    Part* part_ = nullptr;
    int key_ = 60;
    std::array<int, 7> scale_ = kModes.at("major");
    double steps_ = 8, bar_ = 2, swing_ = 0;
    std::map<std::string, double> volumes_;
};

}  // namespace

Tune readTune(const std::string& text)
{
    Score score;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            score.readLine(line);
        } catch (const std::out_of_range&) {
            // Comes from the at() of the maps, whose own message would tell the writer of a score
            // nothing.
            throw std::runtime_error(std::to_string(number) + ": there is no such mode, part or instrument, or a part has no chords");
        } catch (const std::exception& error) {
            throw std::runtime_error(std::to_string(number) + ": " + error.what());
        }
    }
    return score.tune;
}
