#pragma once

#include "engine/core/Format.h"
#include "engine/scene/Scene.h"

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Label;
}

/// One line of the on-screen log.
struct screenLogMessage {
    int level = 0;
    std::string text;
    std::int64_t changedAt = 0;  ///< nanoseconds of the steady clock
    bool dirty = true;           ///< the label doesn't show the text yet
    engine::Hold<engine::Label> label;
};

/// Lines above every scene, for developers: the newest at the bottom, each disappearing after a while. Lines may come from any thread.
/// Nothing writes to it yet.
class ScreenLog : public engine::Layer {
public:
    using Message = std::shared_ptr<screenLogMessage>;

    /// Colours of the lines, and bits of the level mask.
    enum Level : int { Error = 1, Warning = 2, Notice = 4, Good = 8, Plain = 16, Faint = 32 };

    static ScreenLog* getInstance();
    bool init() override;

    /// Null if the level is masked out.
    template <class... A>
    Message directLog(int level, std::string_view pattern, const A&... a)
    {
        return add(level, engine::format(pattern, a...));
    }
    template <class... A>
    void setMessageText(const Message& message, std::string_view pattern, const A&... a)
    {
        change(message, engine::format(pattern, a...));
    }
    template <class... A>
    void log(int, std::string_view, const A&...)
    {
    }
    void clearEntries();

    void setFontFile(std::string_view name, float size);
    void setLevelMask(int mask) { levelMask_ = mask; }
    void setTimeoutSeconds(float seconds) { timeout_ = seconds; }

    void update(float seconds) override;

private:
    Message add(int level, std::string text);
    void change(const Message& message, std::string text);
    bool checkLabel(screenLogMessage& message);
    void createLabel(screenLogMessage& message);
    void moveLabelsUp(std::size_t count);
    void removeOldLines();

    std::string font_;
    float fontSize_ = 20;
    int levelMask_ = 63;
    float timeout_ = 10;
    std::vector<Message> messages_;  ///< oldest first
    std::vector<Message> removed_;   ///< their labels are removed in the next frame
    std::mutex mutex_;
};
