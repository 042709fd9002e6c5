#pragma once

#include "engine/core/Object.h"

#include <string>

/// The phone's own dialog with up to three buttons. The pressed button arrives later, as the number of the event "AlertViewNotification".
/// Nothing opens one yet.
class AlertView : public engine::Object {
public:
    enum Button : int { Positive = 2, Neutral = 4, Negative = 8 };

    static AlertView* create() { return engine::make<AlertView>(); }
    bool init() { return true; }

    void show();

    const std::string& getTitle() const { return title_; }
    void setTitle(std::string text) { title_ = std::move(text); }
    const std::string& getMessage() const { return message_; }
    void setMessage(std::string text) { message_ = std::move(text); }
    const std::string& getNegative() const { return negative_; }
    void setNegative(std::string text) { negative_ = std::move(text); }
    const std::string& getPositive() const { return positive_; }
    void setPositive(std::string text) { positive_ = std::move(text); }
    const std::string& getNeutral() const { return neutral_; }
    void setNeutral(std::string text) { neutral_ = std::move(text); }

    // Called by the phone, on the main thread.
    static void onNegative() { pressed(Negative); }
    static void onNeutral() { pressed(Neutral); }
    static void onPositive() { pressed(Positive); }

private:
    static void pressed(Button button);

    std::string title_, message_, negative_, positive_, neutral_;
};
