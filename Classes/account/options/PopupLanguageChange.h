#pragma once

#include "account/options/TwoColumnPopup.h"
#include "app/LanguageManager.h"

/// Lets the player pick another language; the stage is then rebuilt in it.
class PopupLanguageChange : public TwoColumnPopup {
public:
    static PopupLanguageChange* create() { return engine::make<PopupLanguageChange>(); }
    PopupLanguageChange() : TwoColumnPopup({670, 830}, 0.5f) {}

    bool getRunning() const { return running_; }  ///< the player has yet to confirm the choice
    void setRunning(bool running);

protected:
    void createUI() override;

private:
    CustomUI* createLanguageSlot(LanguageManager::LanguageType language);
    void showNotiPopup(LanguageManager::LanguageType language);
    static void restartStage();

    bool onStage_ = false;  // anywhere else, the player has to pick a language
    bool running_ = false;
};
