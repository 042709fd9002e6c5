#pragma once

#include "hero/model/HeroData.h"
#include "ui/popups/ReportingPopup.h"

/// Asks whether to turn the stones of all common heroes into level stones. After the answer it reports UpType::Remove and closes.
class PopupHeroExtractAll : public ReportingPopup {
public:
    PopupHeroExtractAll();

    void setExtracatAry(const std::vector<DB::Struct::Hero::UserData*>& heroes);  ///< only for the preview; the server decides itself

protected:
    void createUI() override;

private:
    void extractAll();

    engine::Text* question_ = nullptr;
    CustomButton* yield_ = nullptr;
};
