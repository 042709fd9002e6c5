#pragma once

#include "hero/model/SkinData.h"
#include "menu/MenuDelegates.h"
#include "ui/widgets/CustomButton.h"

/// One skin in the wardrobe. If it is chosen but not worn, it has a button that puts it on.
class HeroSkinSlot : public CustomUI {
public:
    static constexpr engine::Size kSize{170, 216};

    static HeroSkinSlot* create(const DB::Struct::ItemSkinData& skin, SelectDelegate* wardrobe);
    void selectHeroSkinSlot(int chosenSkinId);

private:
    void createUI();
    void createEquipButton();
    void choose();

    const DB::Struct::ItemSkinData* skin_ = nullptr;
    engine::Weak<SelectDelegate> wardrobe_;
    engine::Node* wornMark_ = nullptr;
    engine::Node* chosenMark_ = nullptr;
    CustomButton* wear_ = nullptr;
};
