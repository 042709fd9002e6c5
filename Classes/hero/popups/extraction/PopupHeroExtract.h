#pragma once

#include "ui/popups/ReportingPopup.h"

/// One hero's stones and their yield, with a button for choosing how many to extract. Its map holds the hero's "Id".
/// It passes every report of an extraction on to its opener.
class PopupHeroExtract : public ReportingPopup, public UpdateUIDelegate {
public:
    PopupHeroExtract() : ReportingPopup({.dimming = 0.75f}) {}

    void updateUI(UpType kind, const engine::Payload& data) override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;
    void setAction() override;

private:
    void reloadUI();

    int heroId_ = 0;
    engine::Text* extractLine_ = nullptr;
    engine::Text* owned_ = nullptr;
    CustomButton* extractButton_ = nullptr;
    CustomButton* yield_ = nullptr;
};
