#pragma once

#include "hero/model/HeroData.h"
#include "ui/popups/ReportingPopup.h"

/// Asks whether the stones of all common heroes shall become level stones. After the answer it reports UpType::Remove and closes.
class PopupHeroExtractAll : public ReportingPopup {
public:
    PopupHeroExtractAll();

    void setExtracatAry(const std::vector<DB::Struct::Hero::UserData*>& heroes);  ///< for the preview; the server takes its own pick

protected:
    void createUI() override;

private:
    void extractAll();

    engine::Text* question_ = nullptr;
    CustomButton* yield_ = nullptr;
};
