#pragma once

#include "hero/model/HeroData.h"
#include "ui/popups/PopupInterface.h"

class ItemInfoPanel;

/// The card, description, attributes and skills of any hero, owned or not. Its data can be set only once.
class PopupHeroBasicInfo : public PopupInterface {
public:
    static PopupHeroBasicInfo* create() { return engine::make<PopupHeroBasicInfo>(); }
    PopupHeroBasicInfo();

    void setBasicData(int category, int heroId);
    void setBasicData(const engine::Payload& row);  ///< a Hero::BasicData

protected:
    void createUI() override;
    void setAction() override;

private:
    void setAttributeSlots(const DB::Struct::Hero::UserData& hero);
    void setSkillSlots(const DB::Struct::Hero::UserData& hero);

    ItemInfoPanel* panel_ = nullptr;
    engine::Node* strip_ = nullptr;
};
