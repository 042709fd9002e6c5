#pragma once

#include "hero/model/HeroData.h"
#include "ui/popups/PopupInterface.h"

/// Celebrates a hero's new grade and shows the skill that comes with it. Its data is the hero's record.
class PopupHeroUpgrade : public PopupInterface {
public:
    PopupHeroUpgrade() : PopupInterface({.dimming = 0.9f}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;
    void setAction() override;

private:
    void showCard(const DB::Struct::Hero::UserData& hero);
    void showNewSkill(const DB::Struct::Hero::UserData& hero);
    void addLine(std::string_view line, float size, float height, float y, std::string_view name);
};
