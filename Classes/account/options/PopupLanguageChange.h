#pragma once

#include "account/options/TwoColumnPopup.h"
#include "app/LanguageManager.h"

/// Lets the player pick another language; the stage is then built anew in it.
class PopupLanguageChange : public TwoColumnPopup {
public:
    static PopupLanguageChange* create() { return engine::make<PopupLanguageChange>(); }
    PopupLanguageChange() : TwoColumnPopup({670, 830}, 0.5f) {}

    bool getRunning() const { return running_; }  ///< a pick waits for its confirmation
    void setRunning(bool running);

protected:
    void createUI() override;

private:
    CustomUI* createLanguageSlot(LanguageManager::LanguageType language);
    void showNotiPopup(LanguageManager::LanguageType language);
    static void restartStage();

    bool onStage_ = false;  // elsewhere a language must be picked
    bool running_ = false;
};
